#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "server/player/Player.h"

namespace server {

// A player and the file that keeps it.
class SavedPlayer {
 public:
  explicit SavedPlayer(std::filesystem::path file) : file(std::move(file)) {}
  Player player;
  // Both throw an error that names the file.
  void Load();
  void Save();  // writes only when something has changed; when that fails, the player is again what the file holds

 private:
  std::filesystem::path file;
  std::string text;  // what the file holds
};

class Players {
 public:
  explicit Players(std::filesystem::path folder) : folder(std::move(folder)) {}
  // The one who shows this identity, or else a new one. Throws when the player's file can't be understood.
  std::shared_ptr<SavedPlayer> Get(const std::string& uuid);

 private:
  std::filesystem::path folder;
  std::map<std::filesystem::path, std::shared_ptr<SavedPlayer>> known;
};

}  // namespace server
