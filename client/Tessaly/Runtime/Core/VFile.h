#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string>

namespace quor {

// Reads the asset system's own files: little-endian numbers, texts behind their length. Throws std::runtime_error,
// which names the file, when that ends too early or holds what can't be.
class FileReader {
 public:
  explicit FileReader(const std::filesystem::path& file);
  int32_t ReadInt32() { return static_cast<int32_t>(ReadNumber(4)); }
  int64_t ReadInt64() { return static_cast<int64_t>(ReadNumber(8)); }
  std::string ReadText();
  // A number of records that take at least so many bytes each.
  int32_t ReadCount(int64_t recordSize);
  int64_t Position() const { return position; }
  int64_t Length() const { return length; }
  [[noreturn]] void Fail(const std::string& why) const;

 private:
  uint64_t ReadNumber(int size);
  void Read(char* bytes, int64_t count);
  const std::filesystem::path file;
  std::ifstream stream;
  int64_t position = 0;
  int64_t length = 0;
};

void WriteInt32(std::string& to, int32_t value);
void WriteInt64(std::string& to, int64_t value);
void WriteText(std::string& to, const std::string& text);

// A file of the downloadable content.
struct VFile {
  std::string name;  // its path below the folder of the list or disk that names it
  int64_t len = 0;
  std::string hash;
  int64_t offset = -1;  // of its bytes in a loaded disk

  static constexpr int64_t minSize = 10;  // as a record
  void Serialize(std::string& to) const;
  // Refuses names that lead out of the folder, and hashes that are none: lists come from outside.
  static VFile Deserialize(FileReader& from);
  static bool IsSafeName(const std::string& name);
  static bool IsHash(const std::string& hash);

  // Whether the file at the path is this one.
  bool Matches(const std::filesystem::path& file, bool byHash = true) const;
  static VFile Of(const std::filesystem::path& folder, const std::string& name);
};

}  // namespace quor
