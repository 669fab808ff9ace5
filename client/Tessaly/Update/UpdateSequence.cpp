#include <cctype>
#include <filesystem>
#include <stdexcept>
#include <string_view>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "client/Tessaly/Runtime/Utility/WebDownload.h"
#include "client/Tessaly/Update/Downloader.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "client/Tessaly/Update/PackagedCopy.h"
#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"

namespace quor {

namespace fs = std::filesystem;
using engine::Guard;

namespace {

bool IsLoggedIn() {
  const NetWorkMgr* network = NetWorkMgr::Instance();
  return network && network->IsConnected() && network->SetPlayerDataSuccess;
}

std::string PackagedFolder() { return (engine::App::Options().packageFolder / Assets::AssetBundles / "").string(); }

// A start without news needs no room on the disk.
void WriteIfChanged(const std::string& file, const std::string& text) {
  if (engine::ReadFile(file) != text) engine::WriteFile(file, text);
}

std::string Escape(const std::string& name) {
  constexpr char digits[] = "0123456789ABCDEF";
  std::string escaped;
  for (const unsigned char letter : name) {
    if (std::isalnum(letter) || std::string_view("/-_.~").find(static_cast<char>(letter)) != std::string_view::npos) {
      escaped += static_cast<char>(letter);
    } else {
      escaped += {'%', digits[letter >> 4], digits[letter & 15]};
    }
  }
  return escaped;
}

}  // namespace

engine::Job UpdateManager::Checking() {
  Log("UpdateManager Go Checking");
  if (_step == Step::Wait) _step = Step::Copy;
  if (_step == Step::Copy && !Guard("packaged list", [this] { RequestCopy(); })) _step = Step::Versions;
  if (_step == Step::Coping) {
    stage = StartJob(UpdateCopy());
    co_await engine::Finished(stage);
    _step = Step::Versions;
  }
  if (_step == Step::Versions) {
    stage = StartJob(RequestTCPStage());
    co_await engine::Finished(stage);
    stage = StartJob(RequestVersions());
    co_await engine::Finished(stage);
  }
  if (_step == Step::Prepared) AskToDownload();
}

// Looks whether the program came with newer content than was downloaded last.
void UpdateManager::RequestCopy() {
  const int32_t saved = Versions::LoadVersion(_savePath + Versions::Filename);
  const auto list = engine::ReadFile(PackagedFolder() + Versions::Filename);
  if (!list) throw std::runtime_error("the packaged version list is missing");
  const std::string copy = _savePath + "ver.tmp";
  WriteIfChanged(copy, *list);
  const bool isNewer = Versions::LoadVersion(copy) > saved;
  if (!isNewer) Versions::LoadVersions(copy);
  _step = isNewer ? Step::Coping : Step::Versions;
}

engine::Job UpdateManager::UpdateCopy() {
  std::vector<VFile> versions = Versions::LoadVersions(_savePath + "ver.tmp");
  const bool isDisk = !versions.empty() && versions.front().name == Versions::Dataname;
  if (isDisk) versions.resize(1);  // The disk holds the others.
  for (size_t i = 0; i < versions.size(); ++i) {
    PackagedCopy copy(PackagedFolder() + versions[i].name, _savePath + versions[i].name, versions[i]);
    while (copy.Go()) {
      if (isDisk) {
        OnMessage("正在复制文件");
        OnProgress(copy.Progress());
      }
      co_await engine::NextFrame();
    }
    if (isDisk) continue;
    OnMessage(FormatText("正在复制文件：{0}/{1}", i, versions.size()));
    OnProgress(static_cast<float>(i) / static_cast<float>(versions.size()));
  }
}

// Ends when the player is logged in.
engine::Job UpdateManager::RequestTCPStage() {
  constexpr double patience = 10;
  constexpr double pause = 2;  // between two attempts
  if (!IsLoggedIn()) OnMessage("正在连接服务器...");
  double end = engine::Time::Now() + patience;
  double nextTry = engine::Time::Now() + pause;
  while (!IsLoggedIn()) {
    co_await engine::NextFrame();
    NetWorkMgr* network = NetWorkMgr::Instance();
    if (network && network->IsOffline() && engine::Time::Now() >= nextTry) {
      network->ConnectToServer();
      nextTry = engine::Time::Now() + pause;
    }
    if (engine::Time::Now() < end || (network && network->IsLoginRefused())) continue;  // a refusal has its own box
    const auto box = MessageBox::Show("提示", "连接失败，请检查网络状态！", "重试", "退出");
    while (box->IsOpen()) co_await engine::NextFrame();
    if (box->answer == MessageBox::EventId::No) {
      MyLog::LogStackInfo("检查网络连接状态  退出");
      Quit();
    }
    end = engine::Time::Now() + patience;
    if (network && network->IsOffline()) network->ConnectToServer();  // one that is under way goes on
  }
}

engine::Job UpdateManager::RequestVersions() {
  constexpr size_t longestList = 4 << 20;
  constexpr double timeShare = 0.02;  // seconds of a frame that go into comparing files
  OnMessage("正在获取版本信息...");
  if (_downloadUrl.empty()) {
    OnComplete();
    co_return;
  }
  if (NetworkMonitor::Reachability() == ReachabilityState::Offline) {
    AskAgain("请检查网络连接状态", "检查网络连接状态  退出");
    co_return;
  }
  const std::string url = _downloadUrl + Versions::Filename;
  Log("获取服务器版本信息 url:" + url);
  WebDownload request(url, longestList);
  while (!request.IsDone()) co_await engine::NextFrame();
  if (!request.Error().empty()) {
    AskAgain("获取服务器版本失败：" + request.Error(), "获取服务器版本失败  退出");
    co_return;
  }
  bool isGood = Guard("version list", [&] { LoadVersions(request.Body()); });
  double end = engine::Time::RealNow() + timeShare;
  for (size_t i = 1; isGood && i < _versions.size(); ++i) {
    isGood = Guard("version list", [&] { PrepareDownload(_versions[i]); });
    if (engine::Time::RealNow() < end) continue;
    co_await engine::NextFrame();
    end = engine::Time::RealNow() + timeShare;
  }
  if (!isGood) {
    AskAgain("版本文件加载失败", "版本文件加载失败  退出");
  } else if (_versions.empty()) {
    OnComplete();
  } else {
    _step = Step::Prepared;
  }
}

// The saved list is replaced only by one that can be read.
void UpdateManager::LoadVersions(const std::string& list) {
  _downloader->Clear();
  const std::string saved = _savePath + Versions::Filename;
  const std::string unread = engine::ReadFile(saved) == list ? saved : _savePath + "ver.new";
  WriteIfChanged(unread, list);
  _versions = Versions::LoadVersions(unread, true);
  fs::rename(unread, saved);
  if (!enableVFS || _versions.empty()) return;
  const std::string disk = _savePath + Versions::Dataname;
  if (Versions::LoadDisk(disk)) return;
  _versions.resize(1);
  AddDownload(_versions.front());
}

void UpdateManager::PrepareDownload(const VFile& item) {
  const std::string path = _savePath + item.name;
  if (!Versions::IsNew(path, item.len, item.hash)) return;
  fs::remove(path);  // It would hide the packaged file, which may be the right one.
  if (Versions::IsNew(path, item.len, item.hash)) AddDownload(item);
}

void UpdateManager::AddDownload(const VFile& item) {
  _downloader->AddDownload(_downloadUrl + Escape(item.name), item.name, _savePath + item.name, item.hash, item.len);
}

void UpdateManager::AskToDownload() {
  OnMessage("正在检查版本信息...");
  const auto download = [this] {
    _step = Step::Download;
    _mayDownload = true;
    _downloader->StartDownload();
  };
  if (_downloader->size == 0 || _mayDownload) return download();
  Ask({.content = FormatText("发现内容更新，总计需要下载 {0} 内容", Downloader::GetDisplaySize(_downloader->size)),
       .ok = "下载",
       .quitLog = "发现内容更新，总计需要下载   退出"},
      download);
}

void UpdateManager::OnComplete() {
  if (enableVFS && !Guard("virtual disk", [this] { RefreshDisk(); })) {
    return AskAgain("版本文件加载失败", "版本文件加载失败  退出");
  }
  _handedOver = true;
  if (_versions.empty()) Assets::updatePath.clear();  // Nothing says whether older downloads are still right.
  OnProgress(1);
  OnMessage("更新完成");
  Log("更新完成");
  StartJob(LoadGameScene());
}

void UpdateManager::RefreshDisk() {
  const std::string disk = _savePath + Versions::Dataname;
  std::vector<VFile> files;
  for (const auto& download : _downloader->downloads())
    files.push_back({download->name, download->len, download->hash});
  if (!files.empty() && fs::exists(disk)) {
    OnMessage("更新本地版本信息");
    if (files.front().name != Versions::Dataname) Versions::UpdateDisk(disk, files);
  }
  Versions::LoadDisk(disk);
}

}  // namespace quor
