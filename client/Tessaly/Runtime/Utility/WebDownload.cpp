#include "client/Tessaly/Runtime/Utility/WebDownload.h"

#include <curl/curl.h>

#include <algorithm>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"

namespace quor {
namespace {

constexpr double patience = 20;     // seconds of game time without a byte
constexpr double timeShare = 0.01;  // seconds of a frame that may go into one transfer
constexpr int longestWait = 500;    // milliseconds that a frame waits for the server where it needn't follow real time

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

WebDownload::WebDownload(const std::string& url, size_t longest)
    : WebDownload(url, 0, [this, longest](std::string_view bytes, int64_t) {
        if (bytes.size() > longest - body.size()) throw std::runtime_error("the file is too long");
        body.append(bytes);
      }) {
  curl_easy_setopt(transfer->easy, CURLOPT_RANGE, nullptr);
}

WebDownload::WebDownload(const std::string& url, int64_t start, Receiver receiver)
    : transfer(std::make_unique<Transfer>()),
      receiver(std::move(receiver)),
      start(start),
      lastSign(engine::Time::Now()) {
  CURL* easy = transfer->easy;
  curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "https");
  curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(easy, CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(easy, CURLOPT_RANGE, (std::to_string(start) + "-").c_str());
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &WebDownload::Write);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
  // The system's proxy doesn't lead back to this machine.
  if (url.starts_with("https://localhost:")) curl_easy_setopt(easy, CURLOPT_PROXY, "");
  const std::string authority = Deployment::Current().certificateAuthority.string();
  if (!authority.empty()) curl_easy_setopt(easy, CURLOPT_CAINFO, authority.c_str());
  curl_multi_add_handle(transfer->multi, easy);
}

WebDownload::~WebDownload() = default;

// Nothing may be thrown through the library that calls this.
size_t WebDownload::Write(char* bytes, size_t size, size_t count, void* download) {
  auto& self = *static_cast<WebDownload*>(download);
  try {
    self.Take({bytes, size * count});
    return size * count;
  } catch (const std::exception& error) {
    self.error = error.what();
    return CURL_WRITEFUNC_ERROR;
  }
}

void WebDownload::Take(std::string_view bytes) {
  if (next < 0) next = FirstPosition();
  receiver(bytes, next);
  next += static_cast<int64_t>(bytes.size());
  received += static_cast<int64_t>(bytes.size());
}

// As the answer says, which need not be what was asked for.
int64_t WebDownload::FirstPosition() const {
  long status = 0;
  curl_easy_getinfo(transfer->easy, CURLINFO_RESPONSE_CODE, &status);
  if (status == 200) return 0;
  curl_header* range = nullptr;
  const bool isPart =
      status == 206 && curl_easy_header(transfer->easy, "Content-Range", 0, CURLH_HEADER, -1, &range) == CURLHE_OK;
  if (!isPart || !std::string_view(range->value).starts_with("bytes " + std::to_string(start) + "-")) {
    throw std::runtime_error("the server sent something else");
  }
  return start;
}

bool WebDownload::IsDone() {
  if (!transfer) return true;
  if (engine::App::Options().fast) curl_multi_poll(transfer->multi, nullptr, 0, longestWait, nullptr);
  // One call reads little, so that a frame makes many.
  const double end = engine::Time::RealNow() + timeShare;
  while (Advance() && engine::Time::RealNow() < end) {
  }
  if (transfer && engine::Time::Now() - lastSign > patience) Finish(CURLE_OPERATION_TIMEDOUT);
  return !transfer;
}

// False when there is nothing more to read for now.
bool WebDownload::Advance() {
  const int64_t before = received;
  int running = 0;
  curl_multi_perform(transfer->multi, &running);
  if (received != before) lastSign = engine::Time::Now();
  int left = 0;
  const CURLMsg* message = curl_multi_info_read(transfer->multi, &left);
  if (message && message->msg == CURLMSG_DONE) Finish(message->data.result);
  return transfer && received != before;
}

void WebDownload::Finish(int result) {
  long status = 0;
  curl_easy_getinfo(transfer->easy, CURLINFO_RESPONSE_CODE, &status);
  lacksPart = status == 416;
  if (result != CURLE_OK && error.empty()) error = curl_easy_strerror(static_cast<CURLcode>(result));
  if (!error.empty()) body.clear();
  transfer.reset();
}

float WebDownload::Progress() const {
  if (!transfer) return 1;
  curl_off_t whole = 0;
  curl_easy_getinfo(transfer->easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
  return whole > 0 ? std::min(1.0f, static_cast<float>(received) / static_cast<float>(whole)) : 0;
}

}  // namespace quor
