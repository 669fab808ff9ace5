#pragma once

#include <memory>
#include <string>

namespace quor {

// Gets a file over https into memory, while IsDone is asked again and again.
class WebDownload {
 public:
  explicit WebDownload(const std::string& url);
  ~WebDownload();

  bool IsDone();
  float Progress() const;
  const std::string& Error() const { return error; }  // empty when all went well
  std::string& Body() { return body; }

 private:
  static size_t Write(char* bytes, size_t size, size_t count, void* download);
  void Finish(int result);

  struct Transfer;
  std::unique_ptr<Transfer> transfer;  // null once it is over
  std::string body;
  std::string error;
  bool tooLong = false;
};

}  // namespace quor
