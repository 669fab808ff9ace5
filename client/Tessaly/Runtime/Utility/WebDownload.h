#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace quor {

// Gets a file over https, while IsDone is asked again and again. To destroy it ends the transfer.
class WebDownload {
 public:
  // Takes a piece that begins at `position` of the file. What it throws is the download's error.
  using Receiver = std::function<void(std::string_view bytes, int64_t position)>;

  // All of it into memory, as long as it isn't longer than that.
  explicit WebDownload(const std::string& url, size_t longest = size_t{64} << 20);
  // From `start` on; or from 0 when the server doesn't know how to send a part.
  WebDownload(const std::string& url, int64_t start, Receiver receiver);
  ~WebDownload();

  bool IsDone();
  float Progress() const;
  const std::string& Error() const { return error; }  // empty when all went well
  bool LacksPart() const { return lacksPart; }        // the server's file isn't longer than `start`
  std::string& Body() { return body; }

 private:
  static size_t Write(char* bytes, size_t size, size_t count, void* download);
  void Take(std::string_view bytes);
  int64_t FirstPosition() const;
  bool Advance();
  void Finish(int result);

  struct Transfer;
  std::unique_ptr<Transfer> transfer;  // null once it is over
  Receiver receiver;
  int64_t start = 0;
  int64_t received = 0;
  int64_t next = -1;    // where the next piece begins; unknown before the first
  double lastSign = 0;  // when the server last sent something
  std::string body;
  std::string error;
  bool lacksPart = false;
};

}  // namespace quor
