#include "tables/TableFile.h"

#include <openssl/evp.h>

#include <array>
#include <cstring>
#include <exception>
#include <future>
#include <stdexcept>

#include "tables/Schema.h"
#include "tables/TableConfig.h"
#include "tables/Utf8.h"

namespace QuenmarkConfig {
namespace {

constexpr std::string_view magic = "TT";
constexpr int32_t version = 4;
constexpr int32_t endOfData = -1;

std::string Digest(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
  std::string text;
  for (unsigned int i = 0; i < size; ++i) {
    text += "0123456789abcdef"[digest[i] >> 4];
    text += "0123456789abcdef"[digest[i] & 15];
  }
  return text;
}

// Reads values one after another and never past the end of its bytes.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : rest(bytes) {}

  template <class Value>
  Value Read() {
    Value value;
    std::memcpy(&value, Take(sizeof(Value)).data(), sizeof(Value));
    return value;
  }

  int32_t ReadTag() { return rest.size() < sizeof(int32_t) ? endOfData : Read<int32_t>(); }

  std::string_view ReadText() { return Take(ReadLength()); }

  // A record that claims to be longer than what is left of the one around it ends there.
  std::string_view ReadRecord() {
    size_t length = ReadLength();
    return Take(std::min(length, rest.size()));
  }

  void Skip(Kind kind) {
    switch (kind) {
      case Kind::Int32:
      case Kind::UInt32:
      case Kind::Float:
      case Kind::Enumeration: Take(4); break;
      case Kind::Int64:
      case Kind::UInt64: Take(8); break;
      case Kind::Bool: Take(1); break;
      case Kind::String: ReadText(); break;
      case Kind::Record:
      case Kind::Row: ReadRecord(); break;
      default: throw std::runtime_error("Unknown kind of value: " + std::to_string(static_cast<int32_t>(kind)));
    }
  }

  std::string_view Rest() const { return rest; }

 private:
  size_t ReadLength() {
    auto length = Read<int32_t>();
    if (length < 0) throw std::runtime_error("Negative length: " + std::to_string(length));
    return length;
  }

  std::string_view Take(size_t size) {
    if (size > rest.size()) throw std::runtime_error("Out of struct bound");
    std::string_view taken = rest.substr(0, size);
    rest.remove_prefix(size);
    return taken;
  }

  std::string_view rest;
};

// Texts of the tables write a line break as a backslash and the letter n.
std::string ReadableText(std::string_view bytes) {
  // Most texts are paths, names and numbers, which are known in one quick pass.
  unsigned special = 0;
  for (char byte : bytes) special |= (byte & 0x80) | (byte == '\\');
  if (special == 0) return std::string(bytes);
  std::string text = RepairUtf8(bytes);
  for (size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
  return text;
}

void ReadMembers(const Schema& schema, std::string_view bytes, void* record);

void ReadValue(const Member& member, Reader& reader, void* value) {
  switch (member.kind) {
    case Kind::String: *static_cast<std::string*>(value) = ReadableText(reader.ReadText()); break;
    case Kind::Bool: *static_cast<bool*>(value) = reader.Read<uint8_t>() != 0; break;
    case Kind::UInt64: *static_cast<uint64_t*>(value) = reader.Read<uint64_t>(); break;
    case Kind::Record:
      if (member.reset) member.reset(value);
      ReadMembers(*member.record, reader.ReadRecord(), value);
      break;
    default: {
      auto bits = reader.Read<uint32_t>();
      std::memcpy(value, &bits, sizeof(bits));
    }
  }
}

void ReadMembers(const Schema& schema, std::string_view bytes, void* record) {
  Reader reader(bytes);
  for (int32_t tag; (tag = reader.ReadTag()) != endOfData;) {
    size_t place = tag & 0xffff;
    if (place >= schema.members.size() || schema.members[place].tag != tag) {
      reader.Skip(static_cast<Kind>(tag >> 16));
      continue;
    }
    const Member& member = schema.members[place];
    void* value = member.In(record);
    ReadValue(member, reader, member.list ? member.list->Append(value) : value);
  }
}

// Finds all rows before it reads the first, so that each list takes its memory once and no row ever moves.
void ReadTables(std::string_view body, TableConfig& tables) {
  const auto& members = TableSchema().members;
  std::vector<std::vector<std::string_view>> rows(members.size());
  Reader reader(body);
  for (int32_t tag; (tag = reader.ReadTag()) != endOfData;) {
    size_t place = tag & 0xffff;
    if (place < members.size() && members[place].tag == tag) {
      rows[place].push_back(reader.ReadRecord());
    } else {
      reader.Skip(static_cast<Kind>(tag >> 16));
    }
  }

  for (size_t place = 0; place < members.size(); ++place) {
    const Member& table = members[place];
    void* list = table.In(&tables);
    table.list->resize(list, rows[place].size());
    for (size_t i = 0; i < rows[place].size(); ++i) {
      try {
        ReadMembers(*table.record, rows[place][i], table.list->At(list, i));
      } catch (const std::runtime_error& error) {
        throw std::runtime_error(std::string(error.what()) + " (table " + std::string(table.name) + ", row " +
                                 std::to_string(i + 1) + ")");
      }
    }
  }
}

template <class Value>
void Append(std::string& bytes, Value value) {
  bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

void AppendText(std::string& bytes, std::string_view text) {
  Append(bytes, static_cast<int32_t>(text.size()));
  bytes += text;
}

std::string WriteMembers(const Schema& schema, const void* record);

std::string WriteValue(const Member& member, const void* value) {
  std::string bytes;
  switch (member.kind) {
    case Kind::String: AppendText(bytes, *static_cast<const std::string*>(value)); break;
    case Kind::Record:
    case Kind::Row: AppendText(bytes, WriteMembers(*member.record, value)); break;
    default:
      bytes.assign(static_cast<const char*>(value), member.kind == Kind::Bool     ? 1
                                                    : member.kind == Kind::UInt64 ? 8
                                                                                  : 4);
  }
  return bytes;
}

std::string WriteMembers(const Schema& schema, const void* record) {
  std::string bytes;
  for (const Member& member : schema.members) {
    const void* value = member.In(record);
    if (member.list) {
      for (size_t i = 0; i < member.list->size(value); ++i) {
        Append(bytes, member.tag);
        bytes += WriteValue(member, member.list->at(value, i));
      }
      continue;
    }
    std::string single = WriteValue(member, value);
    // What is zero or empty is so without being written.
    if (single.find_first_not_of('\0') == single.npos) continue;
    Append(bytes, member.tag);
    bytes += single;
  }
  return bytes;
}

}  // namespace

TableFileCheck ReadTableFile(std::string_view bytes, TableConfig& tables, std::string_view expectedBuildID) {
  tables.Clear();
  Reader header(bytes);
  if (header.ReadText() != magic) return TableFileCheck::WrongMagic;
  if (header.Read<int32_t>() != version) return TableFileCheck::UnsupportedVersion;
  std::string_view buildID = header.ReadText();
  if (!expectedBuildID.empty() && buildID != expectedBuildID) return TableFileCheck::OtherBuild;
  std::string_view digest = header.ReadText();

  // The digest takes as long as all the rest: it is reckoned while the rows are read.
  auto actual = std::async(std::launch::async, Digest, header.Rest());
  std::exception_ptr error;
  try {
    ReadTables(header.Rest(), tables);
    tables.BuildIndexes();
  } catch (const std::exception&) {
    error = std::current_exception();
  }
  bool isIntact = actual.get() == digest;
  if (error || !isIntact) tables.Clear();
  if (!isIntact) return TableFileCheck::DigestMismatch;
  if (error) std::rethrow_exception(error);
  return TableFileCheck::Accepted;
}

std::string WriteTableFile(const TableConfig& tables) {
  std::string body = WriteMembers(TableSchema(), &tables);
  std::string bytes;
  AppendText(bytes, magic);
  Append(bytes, version);
  AppendText(bytes, TableConfig::GetBuildID());
  AppendText(bytes, Digest(body));
  return bytes + body;
}

static void AppendLayout(std::string& layout, const Schema& schema) {
  for (const Member& member : schema.members) {
    layout += member.name;
    layout += std::to_string(member.tag);
    if (member.record) AppendLayout(layout, *member.record);
  }
}

std::string TableConfig::GetBuildID() {
  std::string layout;
  AppendLayout(layout, TableSchema());
  return Digest(layout);
}

}  // namespace QuenmarkConfig
