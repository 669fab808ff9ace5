#include "client/Tessaly/Update/Download.h"

#include <stdexcept>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "client/Tessaly/Runtime/Utility/Utility.h"

namespace quor {

namespace fs = std::filesystem;

int64_t Download::Stored() const {
  std::error_code missing;
  const auto length = fs::file_size(tempPath(), missing);
  return missing ? 0 : static_cast<int64_t>(length);
}

void Download::Start() {
  if (_request) return;
  error.clear();
  finished = false;
  try {
    Open(std::ios::app);
    position = Stored();
    if (position < len) {
      _request = std::make_unique<WebDownload>(url, position,
                                               [this](std::string_view bytes, int64_t from) { Receive(bytes, from); });
      return MyLog::Log("[Download]Start Download：" + url);
    }
  } catch (const std::exception& failure) {
    error = failure.what();
  }
  Complete(false);
}

void Download::Retry() {
  Complete(true);
  Start();
}

// Without a buffer, so that a full disk shows at once.
void Download::Open(std::ios::openmode mode) {
  _stream = std::ofstream();
  _stream.rdbuf()->pubsetbuf(nullptr, 0);
  _stream.open(tempPath(), std::ios::binary | mode);
  if (!_stream) throw std::runtime_error(tempPath().string() + ": cannot be written");
}

void Download::Receive(std::string_view bytes, int64_t from) {
  if (from != position) {  // The server sends all of it anew.
    Open(std::ios::trunc);
    position = from;
  }
  if (!_stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
    throw std::runtime_error(tempPath().string() + ": cannot be written");
  }
  position += static_cast<int64_t>(bytes.size());
  if (position > len) throw std::length_error("下载文件长度异常:" + std::to_string(position));
}

void Download::Update() {
  if (!_request || !_request->IsDone()) return;
  error = _request->Error();
  // What is there belongs to some other file, so the next try has to begin anew.
  if (_request->LacksPart() || position > len) Open(std::ios::trunc);
  if (error.empty() && position < len) error = "unknown error: downloadedBytes < len";
  Complete(false);
}

void Download::Complete(bool stop) {
  _request.reset();
  _stream.close();
  finished = true;
  if (!stop) CheckError();
}

void Download::CheckError() {
  try {
    if (error.empty()) Verify();
    if (!error.empty()) return;
    fs::rename(tempPath(), savePath);
    completed = true;
    MyLog::Log("[Download]Complete Download：" + url);
  } catch (const std::exception& failure) {
    error = failure.what();
  }
}

void Download::Verify() {
  if (!fs::exists(tempPath())) {
    error = "文件不存在";
    return;
  }
  const int64_t length = Stored();
  if (length != len) error = "下载文件长度异常:" + std::to_string(length);
  if (Versions::verifyBy == VerifyBy::Hash) {
    std::ifstream stream(tempPath(), std::ios::binary);
    if (!Utility::SameHash(Utility::GetCrc32Hash(stream), hash)) error = "下载文件哈希异常:" + hash;
  }
  if (error.empty()) return;
  fs::remove(tempPath());
  position = 0;
}

std::string Download::ToText() const { return FormatText("{0}, size:{1}, hash:{2}", url, len, hash); }

}  // namespace quor
