#include "server/player/Players.h"

#include <openssl/evp.h>

#include <array>
#include <iostream>
#include <iterator>
#include <stdexcept>

#include "server/files/Files.h"

namespace server {

// An identity is a secret and may be any text, so neither the name nor the content of a file tells it.
static std::string FileName(const std::string& uuid) {
  std::array<unsigned char, 32> digest{};
  EVP_Digest(uuid.data(), uuid.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
  std::string name;
  for (size_t i = 0; i < 12; ++i) {
    name += "0123456789abcdef"[digest[i] >> 4];
    name += "0123456789abcdef"[digest[i] & 15];
  }
  return name + ".json";
}

void SavedPlayer::Load() {
  text = ReadFile(file);
  try {
    player.Load(nlohmann::json::parse(text));
  } catch (const std::exception& error) {
    std::clog << error.what() << std::endl;  // the player is shown only the short form
    throw std::runtime_error(file.string() + " can't be read");
  }
}

void SavedPlayer::Save() {
  std::string now = player.Save().dump(1);
  if (now == text) return;
  try {
    WriteFile(file, now);
  } catch (const std::exception&) {
    if (!text.empty()) player.Load(nlohmann::json::parse(text));
    throw;
  }
  text = std::move(now);
}

std::shared_ptr<SavedPlayer> Players::Get(const std::string& uuid) {
  const std::filesystem::path file = folder / FileName(uuid);
  const auto found = known.find(file);
  if (found != known.end()) return found->second;
  const auto saved = std::make_shared<SavedPlayer>(file);
  if (std::filesystem::exists(file)) {
    saved->Load();
  } else {
    std::filesystem::create_directories(folder);
    const auto others = std::distance(std::filesystem::directory_iterator(folder), {});
    saved->player.id = 10001 + static_cast<uint32_t>(others);
    saved->Save();
  }
  return known[file] = saved;
}

}  // namespace server
