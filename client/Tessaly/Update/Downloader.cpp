#include "client/Tessaly/Update/Downloader.h"

#include <algorithm>
#include <charconv>

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

using quor::Downloader;
COMPONENT(Downloader, engine::Component, OPTIONAL_FIELD(maxDownloads), OPTIONAL_FIELD(sampleTime))

namespace quor {
namespace {

constexpr int64_t KB = 1 << 10;
constexpr int64_t MB = 1 << 20;
constexpr int32_t tries = 3;
constexpr double pause = 1;  // seconds between them

std::string TwoDecimals(float value) {
  char text[64];
  return {text, std::to_chars(text, std::end(text), value, std::chars_format::fixed, 2).ptr};
}

}  // namespace

void Downloader::AddDownload(const std::string& url, const std::string& filename, const std::string& savePath,
                             const std::string& hash, int64_t len) {
  auto download = std::make_unique<Download>();
  download->url = url;
  download->name = filename;
  download->savePath = savePath;
  download->hash = hash;
  download->len = len;
  download->position = download->Stored();
  size += std::max<int64_t>(0, len - download->position);
  _downloads.push_back(std::move(download));
}

void Downloader::StartDownload() {
  _lastSize = 0;
  Restart();
}

void Downloader::Restart() {
  Stop();
  for (const auto& download : _downloads) {
    if (download->completed) continue;
    download->failures = 0;
    download->nextTry = 0;
    _tostart.push_back(download.get());
  }
  _startTime = engine::Time::Now();
  _lastTime = 0;
  _started = true;
}

void Downloader::Stop() {
  _tostart.clear();
  for (Download* download : _progressing) download->Complete(true);
  _progressing.clear();
  _started = false;
}

void Downloader::Clear() {
  Stop();
  _downloads.clear();
  _finishedIndex = 0;
  size = position = _lastSize = 0;
  _lastTime = 0;
}

int64_t Downloader::GetDownloadSize() const {
  int64_t fetched = size;
  for (const auto& download : _downloads) fetched += download->position - download->len;
  return std::clamp<int64_t>(fetched, 0, size);
}

void Downloader::Update() {
  if (!_started) return;
  StartNext();
  Advance();
  if (!_started) return;
  position = GetDownloadSize();
  if (_finishedIndex < static_cast<int32_t>(_downloads.size())) return Measure();
  _started = false;
  if (onFinished) onFinished();
}

void Downloader::StartNext() {
  for (size_t i = 0; i < _tostart.size() && static_cast<int32_t>(_progressing.size()) < maxDownloads;) {
    Download* next = _tostart[i];
    if (!MayStart(*next)) {
      ++i;
      continue;
    }
    _tostart.erase(_tostart.begin() + static_cast<std::ptrdiff_t>(i));
    _progressing.push_back(next);
    next->Start();
  }
}

// Two files with the same content would write over each other while they arrive.
bool Downloader::MayStart(const Download& download) const {
  return engine::Time::Now() >= download.nextTry && std::ranges::none_of(_progressing, [&](const Download* other) {
           return other->tempPath() == download.tempPath();
         });
}

void Downloader::Advance() {
  for (Download* download : std::vector(_progressing)) {
    if (!download->finished) download->Update();
    if (!download->finished) continue;
    std::erase(_progressing, download);
    if (download->completed) {
      engine::Log(FormatText("OnFinished:{0}, {1}", ++_finishedIndex, _downloads.size()));
    } else {
      CountFailure(*download);
    }
    if (!_started) return;
  }
}

void Downloader::CountFailure(Download& download) {
  MyLog::LogWarning("[Download]{0}: {1}", download.ToText(), download.error);
  if (download.position > download.furthest) {
    download.furthest = download.position;
    download.failures = 0;
  }
  if (++download.failures < tries) {
    download.nextTry = engine::Time::Now() + pause;
    _tostart.push_back(&download);
    return;
  }
  Stop();
  if (onFailed) onFailed(download.error);
}

void Downloader::Measure() {
  const auto elapsed = static_cast<float>(engine::Time::Now() - _startTime);
  if (elapsed - _lastTime < sampleTime) return;
  speed = std::max(0.0f, static_cast<float>(position - _lastSize) / (elapsed - _lastTime));
  _lastTime = elapsed;
  _lastSize = position;
  if (onUpdate) onUpdate(position, size, speed);
}

std::string Downloader::GetDisplaySpeed(float speed) {
  if (speed >= MB) return TwoDecimals(speed / MB) + "MB/s";
  if (speed >= KB) return TwoDecimals(speed / KB) + "KB/s";
  return TwoDecimals(speed) + "B/s";
}

std::string Downloader::GetDisplaySize(int64_t bytes) {
  if (bytes >= MB) return TwoDecimals(static_cast<float>(bytes) / MB) + "MB";
  if (bytes >= KB) return TwoDecimals(static_cast<float>(bytes / KB)) + "KB";  // whole ones
  return TwoDecimals(static_cast<float>(bytes)) + "B";
}

}  // namespace quor
