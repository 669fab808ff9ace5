#include "client/Tessaly/Runtime/Core/VFile.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "client/Tessaly/Runtime/Utility/Utility.h"

namespace quor {

FileReader::FileReader(const std::filesystem::path& file) : file(file), stream(file, std::ios::binary) {
  if (!stream) Fail("cannot be opened");
  length = static_cast<int64_t>(std::filesystem::file_size(file));
}

void FileReader::Fail(const std::string& why) const { throw std::runtime_error(file.string() + ": " + why); }

void FileReader::Read(char* bytes, int64_t count) {
  if (count > length - position || !stream.read(bytes, count)) Fail("ends too early");
  position += count;
}

uint64_t FileReader::ReadNumber(int size) {
  unsigned char bytes[8];
  Read(reinterpret_cast<char*>(bytes), size);
  uint64_t value = 0;
  for (int i = size; i-- > 0;) value = value << 8 | bytes[i];
  return value;
}

std::string FileReader::ReadText() {
  uint64_t size = 0;
  for (int shift = 0;; shift += 7) {
    const uint64_t group = ReadNumber(1);
    size |= (group & 0x7f) << shift;
    if (!(group & 0x80)) break;
    if (shift == 28) Fail("holds a text of an impossible length");
  }
  if (size > static_cast<uint64_t>(length - position)) Fail("ends within a text");
  std::string text(size, 0);
  Read(text.data(), static_cast<int64_t>(size));
  return text;
}

int32_t FileReader::ReadCount(int64_t recordSize) {
  const int32_t count = ReadInt32();
  if (count < 0 || count > (length - position) / recordSize) Fail("promises more than it holds");
  return count;
}

void WriteInt32(std::string& to, int32_t value) {
  for (int shift = 0; shift < 32; shift += 8) to += static_cast<char>(static_cast<uint32_t>(value) >> shift);
}

void WriteInt64(std::string& to, int64_t value) {
  for (int shift = 0; shift < 64; shift += 8) to += static_cast<char>(static_cast<uint64_t>(value) >> shift);
}

void WriteText(std::string& to, const std::string& text) {
  size_t size = text.size();
  for (; size >= 0x80; size >>= 7) to += static_cast<char>(size | 0x80);
  to += static_cast<char>(size);
  to += text;
}

void VFile::Serialize(std::string& to) const {
  WriteText(to, name);
  WriteInt64(to, len);
  WriteText(to, hash);
}

VFile VFile::Deserialize(FileReader& from) {
  VFile file;
  file.name = from.ReadText();
  file.len = from.ReadInt64();
  file.hash = from.ReadText();
  if (!IsSafeName(file.name)) from.Fail("names a file that content may not have: \"" + file.name + "\"");
  if (file.len < 0) from.Fail("gives \"" + file.name + "\" a negative length");
  if (!IsHash(file.hash)) from.Fail("gives \"" + file.name + "\" a hash that is none");
  return file;
}

bool VFile::IsSafeName(const std::string& name) {
  const auto forbidden = [](unsigned char letter) {
    return letter < 0x20 || letter == 0x7f || letter == '\\' || letter == ':';
  };
  if (name.empty() || name == "ver" || name == "ver.tmp" || std::any_of(name.begin(), name.end(), forbidden))
    return false;
  for (size_t start = 0; start <= name.size();) {
    const size_t end = std::min(name.find('/', start), name.size());
    const std::string part = name.substr(start, end - start);
    if (part.empty() || part == "." || part == "..") return false;
    start = end + 1;
  }
  return true;
}

bool VFile::IsHash(const std::string& hash) {
  return hash.size() == 8 &&
         std::all_of(hash.begin(), hash.end(), [](unsigned char digit) { return std::isxdigit(digit); });
}

bool VFile::Matches(const std::filesystem::path& file, bool byHash) const {
  if (static_cast<int64_t>(std::filesystem::file_size(file)) != len) return false;
  if (!byHash) return true;
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error(file.string() + ": cannot be opened");
  return Utility::SameHash(Utility::GetCrc32Hash(stream), hash);
}

VFile VFile::Of(const std::filesystem::path& folder, const std::string& name) {
  std::ifstream stream(folder / name, std::ios::binary);
  if (!stream) throw std::runtime_error((folder / name).string() + ": cannot be opened");
  return {name, static_cast<int64_t>(std::filesystem::file_size(folder / name)), Utility::GetCrc32Hash(stream)};
}

}  // namespace quor
