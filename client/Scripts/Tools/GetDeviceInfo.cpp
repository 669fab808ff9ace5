/*
 * Gives the player's lasting id and a few facts about the device. The id is read from the data
 * store or, failing that, made at random and stored; the rest is asked of the system at each call.
 */
#include "client/Scripts/Tools/GetDeviceInfo.h"

#include <openssl/rand.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <array>
#include <stdexcept>

#include "client/FrameWork/FrameTools/DataStore/DataStore.h"

namespace {

struct UserUniqueID {
  std::string uuid;
  RECORD_MEMBERS(uuid)
};

std::string MakeId() {
  std::array<unsigned char, 16> bytes{};
  // Fails loudly rather than going on with the zeroed bytes, which would give every such device
  // the same id.
  if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1) throw std::runtime_error("no random numbers");
  std::string id;
  for (const unsigned char byte : bytes) {
    // High half first, so the byte 0xa7 becomes "a7" and 16 bytes make 32 characters.
    id += "0123456789abcdef"[byte >> 4];
    id += "0123456789abcdef"[byte & 15];
  }
  return id;
}

UserUniqueID LoadOrMake() {
  auto saved = DataStore::Read<UserUniqueID>(DS_Identifier::UUID);
  // A record with an empty id counts as none.
  if (saved && !saved->uuid.empty()) {
    MyLog::Log("UUID: loaded");
    return *saved;
  }
  DataStore::SetAside(DS_Identifier::UUID);  // whoever can read it has the player's village back
  const UserUniqueID made{MakeId()};
  DataStore::Write(DS_Identifier::UUID, made);
  MyLog::Log("UUID: made");
  return made;
}

}  // namespace

const std::string& GetDeviceInfo::UUID() {
  // Made at the first call and kept for the run. If making it throws, the next call tries again.
  static const UserUniqueID identity = LoadOrMake();
  return identity.uuid;
}

std::string GetDeviceInfo::Model() {
  utsname system{};
  return uname(&system) == 0 ? system.machine : "";
}

std::string GetDeviceInfo::OperatingSystem() {
  utsname system{};
  return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "";
}

uint32_t GetDeviceInfo::Megabytes() {
  // Widened before multiplying, as the bytes can exceed 32 bits: 1,048,576 pages of 4096 bytes
  // give 4096.
  return static_cast<uint32_t>(static_cast<uint64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
}
