#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <string_view>

#include "client/Tessaly/Runtime/Utility/WebDownload.h"

namespace quor {

// Fetches one file of the content. What has arrived lies beside its place, named by the hash, until all of it is there
// and right; a later start goes on from there, also in another run of the game.
class Download {
 public:
  std::string url;
  std::string name;
  std::string savePath;
  std::string hash;
  int64_t len = 0;

  int64_t position = 0;  // bytes that are there
  std::string error;     // of the last try; empty when nothing went wrong
  bool finished = false;
  bool completed = false;  // the right file is in its place

  // The queue's own: tries that brought nothing new, how far it ever came, and when the next try may begin.
  int32_t failures = 0;
  int64_t furthest = 0;
  double nextTry = 0;

  std::filesystem::path tempPath() const { return std::filesystem::path(savePath).parent_path() / hash; }
  int64_t Stored() const;  // the length of what an earlier try left
  void Start();
  void Retry();
  void Update();  // once a frame, until it is finished
  // Ends it; with `stop` it is not looked at what has arrived.
  void Complete(bool stop);
  std::string ToText() const;

 private:
  void Open(std::ios::openmode mode);
  void Receive(std::string_view bytes, int64_t from);
  void CheckError();
  void Verify();

  std::unique_ptr<WebDownload> _request;
  std::ofstream _stream;
};

}  // namespace quor
