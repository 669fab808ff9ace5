#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "tables/Record.h"

// Where this copy of the game finds its servers, and how both sides prove who they are. Comes from a JSON file with
// these members, which lies outside of the program's sources.
struct Deployment {
  std::string host = "localhost";
  int32_t port = 7103;
  // In PEM form; empty: whom the system trusts.
  std::filesystem::path certificateAuthority;
  // In PKCS#12 form, and its password in base64.
  std::filesystem::path clientCertificate;
  std::string pfxKey;
  // The https folder with newer content; empty: there is none.
  std::string contentAddress;
  RECORD_MEMBERS(host, port, certificateAuthority, clientCertificate, pfxKey, contentAddress)

  // The one that is in force. Main thread; the network takes what it needs from here when it connects.
  static Deployment& Current();
  // Relative paths start at the file's folder. Throws std::runtime_error, which names file and member.
  static Deployment Read(const std::filesystem::path& file);
};
