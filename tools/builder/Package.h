#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <utility>

namespace builder {

// An asset that can be packed. Making it may take long, so it is only done when its fingerprint has changed.
struct Entry {
  std::string fingerprint;
  std::function<std::string()> make;
  std::set<std::string> uses;  // paths of other assets, a picture of a set behind a colon

  std::string bytes = {};  // once it is made

  const std::string& Bytes() {
    if (make) bytes = std::exchange(make, nullptr)();
    return bytes;
  }
};

// The assets of one archive, by path.
struct Package {
  std::string name;
  std::map<std::string, std::shared_ptr<Entry>> entries;
};

}  // namespace builder
