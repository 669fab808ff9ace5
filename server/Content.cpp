#include "server/Content.h"

#include <httplib.h>

#include <stdexcept>
#include <thread>

#include "server/Certificates.h"

namespace server {

struct Content::Work {
  explicit Work(const Certificates& certificates)
      : server(certificates.server.c_str(), certificates.serverKey.c_str()) {}
  httplib::SSLServer server;
  int port = 0;
  std::thread thread;
};

Content::Content(const std::filesystem::path& folder, const Certificates& certificates)
    : work(std::make_unique<Work>(certificates)) {
  if (!work->server.set_mount_point("/", folder.string())) throw std::runtime_error(folder.string() + ": no folder");
  work->port = work->server.bind_to_any_port("127.0.0.1");
  if (work->port < 0) throw std::runtime_error("no port for the content");
  work->thread = std::thread([this] { work->server.listen_after_bind(); });
}

Content::~Content() {
  while (!work->server.is_running()) std::this_thread::yield();
  work->server.stop();
  work->thread.join();
}

std::string Content::Address() const {
  return "https://localhost:" + std::to_string(work->port);
}

}  // namespace server
