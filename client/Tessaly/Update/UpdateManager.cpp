#include "client/Tessaly/Update/UpdateManager.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <utility>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Update/Downloader.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"

using quor::UpdateManager;
COMPONENT(UpdateManager, engine::Component, OPTIONAL_FIELD(enableVFS), OPTIONAL_FIELD(development))

namespace quor {

namespace fs = std::filesystem;

namespace {

// Empty when there is no newer content anywhere. Throws std::invalid_argument for what is no address of a folder.
std::string DownloadAddress() {
  std::string address = Deployment::Current().contentAddress;
  const char* blanks = " \t\r\n";
  address.erase(address.find_last_not_of(blanks) + 1);
  address.erase(0, address.find_first_not_of(blanks));
  if (address.empty()) return address;
  const bool isClean =
      std::ranges::all_of(address, [](unsigned char letter) { return letter > 0x20 && letter != 0x7f; });
  if (!isClean || !address.starts_with("https://"))
    throw std::invalid_argument("no address to download from: " + address);
  return address.ends_with('/') ? address : address + "/";
}

}  // namespace

void UpdateManager::Start() {
  try {
    GetDeviceInfo::UUID();
  } catch (const std::exception& error) {
    return QuitBecause(std::string("无法读写玩家身份，请检查磁盘空间和文件权限。\n") + error.what());
  }
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->ConnectToServer();
  _downloader = node->Get<Downloader>();
  NetworkMonitor* monitor = node->Get<NetworkMonitor>();
  Log("获取下载地址");
  const bool isReady = engine::Guard("address", [this] { _downloadUrl = DownloadAddress(); }) && _downloader && monitor;
  if (!isReady) return QuitBecause("游戏安装不完整，请重新安装游戏。");
  Log(_downloadUrl);
  _downloader->onUpdate = [this](int64_t position, int64_t size, float speed) { OnUpdate(position, size, speed); };
  _downloader->onFinished = [this] { OnComplete(); };
  _downloader->onFailed = [this](const std::string& error) {
    _step = Step::Versions;  // the server may have published something else meanwhile
    AskAgain("下载失败：" + error, "下载失败  退出");
  };
  monitor->listener = [this](ReachabilityState state) { OnReachablityChanged(state); };
  _savePath = (engine::App::Options().dataFolder / Assets::AssetBundles / "").string();
  Log("_savePath :" + _savePath);
  Assets::updatePath = _savePath;
  Log("Assets.updatePath :" + Assets::updatePath);
  StartUpdate();
}

void UpdateManager::Log(const std::string& text) { MyLog::Log("[UpdateManager]" + text); }

void UpdateManager::OnDestroy() { MessageBox::Dispose(); }

void UpdateManager::StartUpdate() {
  if (_handedOver) return;
  engine::Log("StartUpdate.Development:" + ToText(development));
  if (Listener) Listener->OnStart();
  stage.Stop();
  checking.Stop();
  checking = StartJob(Checking());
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
  if (NetWorkMgr* network = NetWorkMgr::Instance(); network && network->IsLoginRefused()) network->ConnectToServer();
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

std::shared_ptr<MessageBox> UpdateManager::ShowFatalError(const std::string& reason) {
  engine::LogError(reason);
  auto box = MessageBox::Show("提示", reason, "退出", "");
  box->onComplete.push_back([](MessageBox::EventId) { Quit(1); });
  if (engine::App::Options().headless) Quit(1);  // Nobody is there to press the only button.
  return box;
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
  _reachabilityChanged = _mayDownload = false;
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
