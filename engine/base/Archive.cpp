#include "engine/base/Archive.h"

#include <zlib.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {

namespace {

// The file: "VPK1", the length of the index, the index, the packed entries. The index has, for each entry, the
// length of its name, the name, the offset of its bytes behind the index, their packed and their full length.
constexpr std::string_view mark = "VPK1";

std::vector<Archive*>& OpenArchives() {
  static auto& open = *new std::vector<Archive*>;
  return open;
}

std::map<std::string, Decoder>& Decoders() {
  static auto& decoders = *new std::map<std::string, Decoder>;
  return decoders;
}

template <class Integer>
void Put(std::string& to, Integer value) {
  for (size_t i = 0; i < sizeof value; ++i) to += static_cast<char>(value >> (8 * i));
}

class IndexReader {
 public:
  IndexReader(const std::string& bytes, const std::string& file) : bytes(bytes), file(file) {}
  bool AtEnd() const { return position == bytes.size(); }
  std::string_view Take(size_t length) {
    if (length > bytes.size() - position) throw std::runtime_error(file + ": the archive is damaged");
    position += length;
    return std::string_view(bytes).substr(position - length, length);
  }
  template <class Integer>
  Integer Number() {
    Integer value = 0;
    const auto raw = Take(sizeof value);
    for (size_t i = 0; i < sizeof value; ++i) value |= static_cast<Integer>(static_cast<uint8_t>(raw[i])) << (8 * i);
    return value;
  }

 private:
  const std::string& bytes;
  const std::string& file;
  size_t position = 0;
};

std::string Ending(const std::string& name) {
  const size_t dot = name.rfind('.');
  return dot == std::string::npos || name.find('/', dot) != std::string::npos ? "" : name.substr(dot);
}

}  // namespace

bool RegisterDecoder(const std::string& ending, Decoder decoder) {
  Decoders()[ending] = std::move(decoder);
  return true;
}

std::shared_ptr<const Asset> Decode(const std::string& name, std::string bytes) {
  const auto decoder = Decoders().find(Ending(name));
  std::shared_ptr<Asset> asset = decoder == Decoders().end() ? std::make_shared<TextAsset>(std::move(bytes))
                                                             : decoder->second(name, std::move(bytes));
  if (asset) asset->name = name;
  return asset;
}

std::shared_ptr<Archive> Archive::Open(const std::filesystem::path& file) {
  std::shared_ptr<Archive> archive(new Archive(file));
  OpenArchives().push_back(archive.get());
  return archive;
}

Archive::Archive(const std::filesystem::path& path) : file(path), stream(path, std::ios::binary) {
  std::string head(mark.size() + 4, 0);
  if (!stream) throw std::runtime_error(file.string() + ": there is no such archive");
  stream.read(head.data(), static_cast<std::streamsize>(head.size()));
  const std::string name = file.string();
  IndexReader start(head, name);
  const uint64_t size = std::filesystem::file_size(file);
  if (start.Take(mark.size()) != mark) throw std::runtime_error(name + ": this is no archive");
  std::string index;
  const uint32_t length = start.Number<uint32_t>();
  if (length > size) throw std::runtime_error(name + ": the archive is damaged");
  index.resize(length);
  if (!stream.read(index.data(), length)) throw std::runtime_error(name + ": the archive is damaged");
  const uint64_t behind = head.size() + length;
  for (IndexReader reader(index, name); !reader.AtEnd();) {
    const std::string entryName(reader.Take(reader.Number<uint16_t>()));
    Entry entry{};
    entry.offset = behind + reader.Number<uint64_t>();
    entry.packed = reader.Number<uint32_t>();
    entry.length = reader.Number<uint32_t>();
    if (entry.offset > size || entry.packed > size - entry.offset) {
      throw std::runtime_error(name + ": the archive is damaged");
    }
    entries[entryName] = entry;
  }
}

Archive::~Archive() { std::erase(OpenArchives(), this); }

std::vector<std::string> Archive::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, entry] : entries) names.push_back(name);
  return names;
}

std::string Archive::Read(const std::string& name) const {
  const auto found = entries.find(name);
  if (found == entries.end()) throw std::runtime_error(file.string() + " has no \"" + name + "\"");
  const Entry& entry = found->second;
  // Deflate packs at most 1032 bytes into one. Checked first, as a wrong length would take gigabytes of memory.
  if (entry.length > uint64_t{entry.packed} * 1032) {
    throw std::runtime_error(file.string() + ": the archive is damaged");
  }
  stream.clear();
  stream.seekg(static_cast<std::streamoff>(entry.offset));
  std::string bytes(entry.length, 0);
  z_stream zip{.next_out = reinterpret_cast<Bytef*>(bytes.data()), .avail_out = entry.length};
  int result = inflateInit(&zip);
  char piece[32 << 10];
  for (uint32_t left = entry.packed; result == Z_OK;) {
    zip.next_in = reinterpret_cast<Bytef*>(piece);
    zip.avail_in = std::min<uint32_t>(left, sizeof piece);
    left -= zip.avail_in;
    result = stream.read(piece, zip.avail_in) ? inflate(&zip, Z_NO_FLUSH) : Z_ERRNO;
  }
  inflateEnd(&zip);
  if (result != Z_STREAM_END || zip.avail_out != 0) {
    throw std::runtime_error(file.string() + ": the archive is damaged");
  }
  return bytes;
}

std::shared_ptr<const Asset> Archive::Load(const std::string& name) {
  if (const auto found = loaded.find(name); found != loaded.end()) return found->second;
  if (!Has(name)) return nullptr;
  // An asset that needs itself, by whatever way round, finds nothing there.
  loaded[name] = nullptr;
  try {
    return loaded[name] = Decode(name, Read(name));
  } catch (...) {
    loaded.erase(name);
    throw;
  }
}

std::shared_ptr<const Asset> FindAsset(const std::string& name) {
  auto& open = OpenArchives();
  for (size_t i = open.size(); i-- > 0;) {
    if (open[i]->Has(name)) return open[i]->Load(name);
  }
  return nullptr;
}

void WriteArchive(const std::filesystem::path& file, const std::map<std::string, std::string>& entries) {
  std::string index;
  std::string body;
  for (const auto& [name, bytes] : entries) {
    uLongf length = compressBound(bytes.size());
    std::string packed(length, 0);
    // Pictures are compressed already; a second time would gain little and slow their loading.
    const bool isPicture = name.ends_with(".png") || name.ends_with(".atlas");
    compress2(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(bytes.data()),
              bytes.size(), isPicture ? Z_NO_COMPRESSION : Z_DEFAULT_COMPRESSION);
    packed.resize(length);
    Put(index, static_cast<uint16_t>(name.size()));
    index += name;
    Put(index, static_cast<uint64_t>(body.size()));
    Put(index, static_cast<uint32_t>(packed.size()));
    Put(index, static_cast<uint32_t>(bytes.size()));
    body += packed;
  }
  std::string whole(mark);
  Put(whole, static_cast<uint32_t>(index.size()));
  WriteFile(file, whole + index + body);
}

}  // namespace engine
