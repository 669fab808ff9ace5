#pragma once

#include <filesystem>
#include <string>

namespace server {

// What server and client prove themselves with, in a folder of this machine's own.
struct Certificates {
  std::filesystem::path authority;  // signed the other two; its key was thrown away
  std::filesystem::path server;     // for "localhost"
  std::filesystem::path serverKey;
  std::filesystem::path client;          // with its key, in PKCS#12 form
  std::filesystem::path clientPassword;  // in base64

  // Makes all of them where the folder lacks one.
  static Certificates In(const std::filesystem::path& folder);
};

}  // namespace server
