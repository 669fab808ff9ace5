#include "client/Tessaly/Update/UpdateManager.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "client/Tessaly/Runtime/Utility/WebDownload.h"
#include "client/Tessaly/Update/Downloader.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "client/Tessaly/Update/PackagedCopy.h"
#include "engine/App.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/Type.h"

using quor::UpdateManager;
COMPONENT(UpdateManager, engine::Component, OPTIONAL_FIELD(enableVFS), OPTIONAL_FIELD(development))

namespace quor {

namespace fs = std::filesystem;
using engine::Guard;

namespace {

void Log(const std::string& text) { MyLog::Log("[UpdateManager]" + text); }

bool IsLoggedIn() {
  const NetWorkMgr* const network = NetWorkMgr::Instance();
  return network && network->IsConnected() && network->SetPlayerDataSuccess;
}

std::string PackagedFolder() { return (engine::App::Options().packageFolder / Assets::AssetBundles / "").string(); }

// Empty when there is no newer content anywhere. Throws std::invalid_argument for what is no address of a folder.
std::string DownloadAddress() {
  std::string address = Deployment::Current().contentAddress;
  const char* const blanks = " \t\r\n";
  address.erase(address.find_last_not_of(blanks) + 1);
  address.erase(0, address.find_first_not_of(blanks));
  if (address.empty()) return address;
  const bool isClean =
      std::ranges::all_of(address, [](unsigned char letter) { return letter > 0x20 && letter != 0x7f; });
  if (!isClean || !address.starts_with("https://"))
    throw std::invalid_argument("no address to download from: " + address);
  return address.ends_with('/') ? address : address + "/";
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

void UpdateManager::Start() {
  if (NetWorkMgr* const network = NetWorkMgr::Instance()) network->ConnectToServer();
  _downloader = node->Get<Downloader>();
  NetworkMonitor* const monitor = node->Get<NetworkMonitor>();
  Log("获取下载地址");
  const bool isReady = Guard("address", [this] { _downloadUrl = DownloadAddress(); }) && _downloader && monitor;
  if (!isReady) return QuitBecause("游戏安装不完整，请重新安装游戏。");
  Log(_downloadUrl);
  _downloader->onUpdate = [this](int64_t position, int64_t size, float speed) { OnUpdate(position, size, speed); };
  _downloader->onFinished = [this] { OnComplete(); };
  _downloader->onFailed = [this](const std::string& error) { AskAgain("下载失败：" + error, "下载失败  退出"); };
  monitor->listener = [this](ReachabilityState state) { OnReachablityChanged(state); };
  _savePath = (engine::App::Options().dataFolder / Assets::AssetBundles / "").string();
  Log("_savePath :" + _savePath);
  Assets::updatePath = _savePath;
  Log("Assets.updatePath :" + Assets::updatePath);
  StartUpdate();
}

void UpdateManager::OnDestroy() { MessageBox::Dispose(); }

void UpdateManager::StartUpdate() {
  if (_handedOver) return;
  engine::Log("StartUpdate.Development:" + ToText(development));
  if (Listener) Listener->OnStart();
  stage.Stop();
  checking.Stop();
  checking = StartJob(Checking());
}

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
  engine::WriteFile(copy, *list);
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
  if (!IsLoggedIn()) OnMessage("正在连接服务器...");
  double end = engine::Time::Now() + patience;
  while (!IsLoggedIn()) {
    co_await engine::NextFrame();
    if (engine::Time::Now() < end) continue;
    const auto box = MessageBox::Show("提示", "连接失败，请检查网络状态！", "重试", "退出");
    while (box->IsOpen()) co_await engine::NextFrame();
    if (box->answer == MessageBox::EventId::No) {
      MyLog::LogStackInfo("检查网络连接状态  退出");
      Quit();
    }
    end = engine::Time::Now() + patience;
    NetWorkMgr* const network = NetWorkMgr::Instance();
    if (network && !IsLoggedIn()) network->ConnectToServer();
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
  const std::string unread = _savePath + "ver.new";
  engine::WriteFile(unread, list);
  _versions = Versions::LoadVersions(unread, true);
  fs::rename(unread, _savePath + Versions::Filename);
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
    _downloader->StartDownload();
  };
  if (_downloader->size == 0) return download();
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

engine::Job UpdateManager::LoadGameScene() {
  // A long download can outlast the connection, and the game asks the server for much while it starts.
  const engine::JobHandle connected = StartJob(RequestTCPStage());
  co_await engine::Finished(connected);
  Log("Assets初始化");
  OnMessage("正在初始化");
  const auto manifest = Assets::Initialize();
  while (!manifest->IsDone()) co_await engine::NextFrame();
  if (manifest->error.empty()) {
    OnProgress(0);
    OnMessage("加载游戏场景");
    Log("加载游戏场景");
    StartJob(LoadGameSceneAsync());
    co_return;
  }
  const auto box = MessageBox::Show("提示", "初始化异常错误：" + manifest->error + "请联系技术支持");
  Log("初始化错误 " + manifest->error);
  while (box->IsOpen()) co_await engine::NextFrame();
  MyLog::LogStackInfo("初始化错误  退出");
  Quit(1);
}

engine::Job UpdateManager::LoadGameSceneAsync() {
  constexpr float heldProgress = 0.9f;
  co_await engine::NextFrame();
  Log("loadGameData（Action） 执行");
  for (const auto& load : std::exchange(loadGameData, {})) Guard("loadGameData", load);
  co_await engine::NextFrame();
  const Loaded<engine::Template> scene{gameScene};
  if (!scene) {
    QuitBecause(std::string("初始化异常错误：") + gameScene);
    co_return;
  }
  OnProgress(heldProgress);
  while (!loadGameSceneAsync || !loadGameSceneAsync()) co_await engine::NextFrame();
  OnProgress(1);
  co_await engine::NextFrame();
  GameScene::Open(*scene);
  engine::Log("GameScene  Enter");
}

void UpdateManager::OnReachablityChanged(ReachabilityState reachability) {
  if (_step == Step::Wait || _handedOver) return;
  _reachabilityChanged = true;
  if (_step == Step::Download) _downloader->Stop();
  if (reachability != ReachabilityState::Offline) return GoOn();
  Ask({.content = "找不到网络，请确保手机已经联网",
       .ok = "确定",
       .quitLog = "找不到网络，请确保手机已经联网 退出",
       .title = "提示！"},
      [this] { GoOn(); });
}

void UpdateManager::OnApplicationPause(bool paused) {
  if (_reachabilityChanged || _step == Step::Wait || _handedOver) return;
  if (!paused) return GoOn();
  if (_step == Step::Download) _downloader->Stop();
}

void UpdateManager::GoOn() {
  _reachabilityChanged = false;
  MessageBox::CloseAll();  // Their questions are asked anew.
  if (_step == Step::Download) {
    _downloader->Restart();
  } else {
    StartUpdate();
  }
}

void UpdateManager::Ask(const Question& question, std::function<void()> onOk) {
  const auto box = MessageBox::Show(question.title, question.content, question.ok, "退出");
  box->onComplete.push_back([onOk = std::move(onOk), quitLog = question.quitLog](MessageBox::EventId id) {
    if (id == MessageBox::EventId::Ok) return onOk();
    MyLog::LogStackInfo(quitLog);
    Quit();
  });
}

void UpdateManager::AskAgain(const std::string& content, const std::string& quitLog) {
  Ask({.content = content, .ok = "重试", .quitLog = quitLog}, [this] { GoOn(); });
}

void UpdateManager::QuitBecause(const std::string& reason) {
  engine::LogError(reason);
  MessageBox::Show("提示", reason, "退出", "")->onComplete.push_back([](MessageBox::EventId) { Quit(1); });
}

void UpdateManager::Quit(int status) {
  MyLog::LogStackInfo("UpdateManager Quit");
  engine::App::Quit(status);
}

void UpdateManager::OnClear() {
  OnMessage("数据清除完毕");
  OnProgress(0);
  _versions.clear();
  _downloader->Clear();
  _step = Step::Wait;
  _reachabilityChanged = false;
  Assets::Clear();
  if (Listener) Listener->OnClear();
  const fs::path data = engine::App::Options().dataFolder;
  if (!data.empty() && fs::path(_savePath).parent_path().parent_path() == data) fs::remove_all(_savePath);
}

void UpdateManager::OnUpdate(int64_t progress, int64_t size, float speed) {
  OnMessage(FormatText("下载中...{0}/{1}, 速度：{2}", Downloader::GetDisplaySize(progress),
                       Downloader::GetDisplaySize(size), Downloader::GetDisplaySpeed(speed)));
  OnProgress(size > 0 ? static_cast<float>(progress) / static_cast<float>(size) : 1);
}

void UpdateManager::OnMessage(const std::string& msg) {
  if (Listener) Listener->OnMessage(msg);
}

void UpdateManager::OnProgress(float progress) {
  if (Listener) Listener->OnProgress(progress);
}

void UpdateManager::OnVersion(const std::string& ver) {
  if (Listener) Listener->OnVersion(ver);
}

}  // namespace quor
