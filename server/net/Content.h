#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

namespace server {

struct Certificates;

// What goes wrong with the transfers to come, for trying how a client stands it.
struct Fault {
  bool silent = false;         // nothing is ever answered
  bool wholeFiles = false;     // also where a part was asked for
  int64_t cutAfter = 0;        // so many bytes and the connection is gone; 0: no
  int64_t bytesPerSecond = 0;  // 0: as fast as it goes
};

// Serves a folder over https, whole files and parts of them. All operations may be called from any thread.
class Content {
 public:
  // `port` 0: any free one.
  Content(const std::filesystem::path& folder, const Certificates& certificates, int port = 0);
  ~Content();
  std::string Address() const;
  int Port() const;
  int64_t BytesSent() const;  // of files, since the start
  void InjectFault(const Fault& fault);

 private:
  struct Work;
  std::unique_ptr<Work> work;
};

}  // namespace server
