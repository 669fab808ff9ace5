#pragma once

#include <filesystem>
#include <memory>
#include <string>

namespace server {

struct Certificates;

// Serves a folder over https, whole files and parts of them.
class Content {
 public:
  Content(const std::filesystem::path& folder, const Certificates& certificates);
  ~Content();
  std::string Address() const;

 private:
  struct Work;
  std::unique_ptr<Work> work;
};

}  // namespace server
