#include "client/Tessaly/Runtime/Utility/WebDownload.h"

#include <curl/curl.h>

#include <algorithm>

#include "client/FrameWork/FrameTools/Deployment.h"

namespace quor {
namespace {

constexpr size_t longest = size_t{64} << 20;

}  // namespace

struct WebDownload::Transfer {
  CURLM* multi = curl_multi_init();
  CURL* easy = curl_easy_init();
  ~Transfer() {
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_multi_cleanup(multi);
  }
};

WebDownload::WebDownload(const std::string& url) : transfer(std::make_unique<Transfer>()) {
  CURL* easy = transfer->easy;
  curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, 10L);
  curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 20L);
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &WebDownload::Write);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  const std::string authority = Deployment::Current().certificateAuthority.string();
  if (!authority.empty()) curl_easy_setopt(easy, CURLOPT_CAINFO, authority.c_str());
  curl_multi_add_handle(transfer->multi, easy);
}

WebDownload::~WebDownload() = default;

size_t WebDownload::Write(char* bytes, size_t size, size_t count, void* download) {
  auto& self = *static_cast<WebDownload*>(download);
  self.tooLong = size * count > longest - self.body.size();
  if (self.tooLong) return 0;
  self.body.append(bytes, size * count);
  return size * count;
}

bool WebDownload::IsDone() {
  if (!transfer) return true;
  int running = 0;
  curl_multi_perform(transfer->multi, &running);
  int left = 0;
  const CURLMsg* message = curl_multi_info_read(transfer->multi, &left);
  if (message && message->msg == CURLMSG_DONE) Finish(message->data.result);
  return !transfer;
}

void WebDownload::Finish(int result) {
  if (tooLong) {
    error = "the file is too long";
  } else if (result != CURLE_OK) {
    error = curl_easy_strerror(static_cast<CURLcode>(result));
  }
  if (!error.empty()) body.clear();
  transfer.reset();
}

float WebDownload::Progress() const {
  if (!transfer) return 1;
  curl_off_t whole = 0;
  curl_easy_getinfo(transfer->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
  return whole > 0 ? std::min(1.0f, static_cast<float>(body.size()) / static_cast<float>(whole)) : 0;
}

}  // namespace quor
