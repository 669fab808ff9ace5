#include "server/net/Content.h"

#include <httplib.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "server/files/Files.h"
#include "server/net/Certificates.h"

namespace server {

struct Content::Work {
  Work(const std::filesystem::path& folder, const Certificates& certificates)
      : folder(folder), server(certificates.server.c_str(), certificates.serverKey.c_str()) {}

  void Change(const std::function<void()>& change) {
    const std::lock_guard guard(lock);
    change();
    changed.notify_all();
  }

  // Called before the part that was asked for is taken out of the answer. The library has made sure that the path names
  // a file within the folder.
  void Answer(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock guard(lock);
    changed.wait(guard, [this] { return !fault.silent || ending; });
    const auto bytes = std::make_shared<const std::string>(ReadFile(folder.string() + request.path));
    // Older versions of the library don't check a range against the file's length. Such a request gets the whole file.
    const auto size = static_cast<ssize_t>(bytes->size());
    const auto isBeyondTheEnd = [&](const httplib::Range& range) { return range.first > size || range.second >= size; };
    auto& ranges = const_cast<httplib::Request&>(request).ranges;
    if (fault.wholeFiles || std::ranges::any_of(ranges, isBeyondTheEnd)) ranges.clear();
    response = {};  // the library's versions differ in what they have put there
    response.set_content_provider(bytes->size(), "application/octet-stream",
                                  [this, bytes, sent = int64_t{0}, suffered = fault](size_t offset, size_t length,
                                                                                     httplib::DataSink& to) mutable {
                                    return Send(std::string_view(*bytes).substr(offset, length), suffered, sent, to);
                                  });
  }

  // False ends the connection.
  bool Send(std::string_view bytes, const Fault& suffered, int64_t& sent, httplib::DataSink& to) {
    if (suffered.cutAfter) {
      if (sent >= suffered.cutAfter) return false;
      bytes = bytes.substr(0, static_cast<size_t>(suffered.cutAfter - sent));
    }
    if (suffered.bytesPerSecond) {
      bytes = bytes.substr(0, static_cast<size_t>(std::max<int64_t>(1, suffered.bytesPerSecond / 20)));
      std::unique_lock guard(lock);
      changed.wait_for(guard, std::chrono::milliseconds(50), [this] { return ending; });
      if (ending) return false;
    }
    sent += static_cast<int64_t>(bytes.size());
    bytesSent += static_cast<int64_t>(bytes.size());
    return to.write(bytes.data(), bytes.size());
  }

  const std::filesystem::path folder;
  httplib::SSLServer server;
  int port = 0;
  std::thread thread;
  std::atomic<int64_t> bytesSent = 0;
  std::mutex lock;  // over what follows
  std::condition_variable changed;
  Fault fault;
  bool ending = false;
};

Content::Content(const std::filesystem::path& folder, const Certificates& certificates, int port)
    : work(std::make_unique<Work>(folder, certificates)) {
  httplib::SSLServer& server = work->server;
  if (!server.set_mount_point("/", folder.string())) throw std::runtime_error(folder.string() + ": no folder");
  server.set_file_request_handler([this](const auto& request, auto& response) { work->Answer(request, response); });
  // The library's own options would let two servers share a port.
  server.set_socket_options([](socket_t socket) {
    const int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  const bool bound = port == 0 || server.bind_to_port("127.0.0.1", port);
  work->port = port == 0 ? server.bind_to_any_port("127.0.0.1") : port;
  if (!bound || work->port < 0) throw std::runtime_error("no port for the content");
  work->thread = std::thread([this] { work->server.listen_after_bind(); });
}

Content::~Content() {
  while (!work->server.is_running()) std::this_thread::yield();
  work->Change([this] { work->ending = true; });
  work->server.stop();
  work->thread.join();
}

std::string Content::Address() const { return "https://localhost:" + std::to_string(work->port); }

int Content::Port() const { return work->port; }

int64_t Content::BytesSent() const { return work->bytesSent; }

void Content::InjectFault(const Fault& fault) {
  work->Change([&] { work->fault = fault; });
}

}  // namespace server
