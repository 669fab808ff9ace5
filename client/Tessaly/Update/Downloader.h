#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/Tessaly/Update/Download.h"
#include "engine/scene/Component.h"

namespace quor {

// Runs the downloads of one update, a few at a time.
class Downloader : public engine::Component {
 public:
  int32_t maxDownloads = 3;  // at the same time
  float sampleTime = 0.5f;   // seconds between two calls of onUpdate

  std::function<void(int64_t position, int64_t size, float speed)> onUpdate;
  std::function<void()> onFinished;                        // all files are there
  std::function<void(const std::string& error)> onFailed;  // one can't be had; the queue has stopped

  int64_t size = 0;      // bytes to fetch when the downloads were added
  int64_t position = 0;  // how many of them are there
  float speed = 0;       // bytes a second
  const std::vector<std::unique_ptr<Download>>& downloads() const { return _downloads; }

  void AddDownload(const std::string& url, const std::string& filename, const std::string& savePath,
                   const std::string& hash, int64_t len);
  void StartDownload();
  // Goes on with what isn't there yet.
  void Restart();
  void Stop();
  void Clear();
  int64_t GetDownloadSize() const;

  static std::string GetDisplaySpeed(float speed);
  static std::string GetDisplaySize(int64_t bytes);

  void Update() override;

 private:
  void StartNext();
  bool MayStart(const Download& download) const;
  void Advance();
  void CountFailure(Download& download);
  void Measure();

  std::vector<std::unique_ptr<Download>> _downloads;
  std::vector<Download*> _tostart;
  std::vector<Download*> _progressing;
  int32_t _finishedIndex = 0;  // how many are completed
  double _startTime = 0;
  float _lastTime = 0;
  int64_t _lastSize = 0;
  bool _started = false;
};

}  // namespace quor
