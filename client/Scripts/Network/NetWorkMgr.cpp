#include "client/Scripts/Network/NetWorkMgr.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Connection.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "protocol/public.pb.h"

COMPONENT(NetWorkMgr, engine::Component)

namespace {

constexpr float timeToReconnect = 2;
constexpr double longestSilence = 15;     // while the player waits for an answer
constexpr double longestFrameWait = 0.5;  // real seconds

uint16_t IdOf(const google::protobuf::Message& message) {
  return ProtoBufConfigUtil::GetTypeByProtoBuf(message).value_or(0);
}

bool IsAnswer(const google::protobuf::Message& message, uint16_t request) {
  if (const auto* error = dynamic_cast<const protoDef::error*>(&message)) return error->reqmsgid() == request;
  if (request == static_cast<uint16_t>(ProtoBufType::GetGuide)) {
    return IdOf(message) == static_cast<uint16_t>(ProtoBufType::ResGetGuide);
  }
  return IdOf(message) == (request & 0x7FFF);
}

}  // namespace

NetWorkMgr::NetWorkMgr() = default;
NetWorkMgr::~NetWorkMgr() = default;

void NetWorkMgr::ConnectToServer() {
  Timer::Cancel(reconnectionTimer);
  IsReConnect = false;
  Connect();
}

void NetWorkMgr::ReConnectToServer() {
  if (isConnected) {
    ReceiveMsg();
    return;
  }
  if (IsCanLoading) ShowLoading();
  Timer::Cancel(reconnectionTimer);
  IsReConnect = true;
  Connect();
  reconnectionTimer = Timer::Register(this, timeToReconnect, [this] { CheckReconnection(); });
  engine::Log("重新连接服务器...");
}

// An attempt that is still under way ends here, so that there is never more than one.
void NetWorkMgr::Connect() {
  isConnected = false;
  connection = std::make_unique<Connection>(
      Deployment::Current(), Connection::Events{
                                 .opened = [this] { OnOpened(); },
                                 .received = [this](const google::protobuf::Message& message) { OnReceived(message); },
                                 .unreadable = [this] { ReceiveMsg(); },
                                 .lost = [this](const std::string& why) { OnLost(why); },
                             });
}

void NetWorkMgr::CheckReconnection() {
  if (isConnected) return;
  if (IsCanLoading) {
    ReceiveMsg();
    UIManager::Instance().ShowUIForms("UIReconnection");
  } else if (connection) {
    reconnectionTimer = Timer::Register(this, timeToReconnect, [this] { CheckReconnection(); });
  } else {
    ReConnectToServer();  // nobody can be asked yet
  }
}

void NetWorkMgr::OnOpened() {
  isConnected = true;
  lastSign = engine::Time::Now();
  if (IsReConnect) {
    engine::Log("断线重连成功");
    Timer::Cancel(reconnectionTimer);
    UIManager::Instance().CloseUIForms("UIReconnection");
    if (heartBeatTimer) heartBeatTimer->Resume();
  }
  NetWorkRequest::ReqLoginGame();
}

void NetWorkMgr::OnReceived(const google::protobuf::Message& message) {
  lastSign = engine::Time::Now();
  if (awaited && IsAnswer(message, awaited->request)) awaited.reset();
  NetWorkRespond::Dispatch(message);
}

void NetWorkMgr::OnLost(const std::string& why) {
  connection.reset();
  if (isConnected) {
    engine::Log("与服务器断开连接: " + why);
    DisConnectToServer();
  } else if (IsReConnect) {
    engine::Log("重新连接服务器失败..." + why);
  } else {
    engine::LogError("连接服务器失败!" + why);
  }
}

void NetWorkMgr::DisConnectToServer() {
  connection.reset();
  isConnected = false;
  awaited.reset();
  if (heartBeatTimer) heartBeatTimer->Pause();
  if (!IsPause) ReConnectToServer();
}

void NetWorkMgr::HeartBeatAction() {
  Timer::Cancel(heartBeatTimer);
  heartBeatTimer = Timer::RegisterInterval(this, Timer::Endless, nullptr, ConstDefine::DEFAULT_BEAT_DURATION,
                                           NetWorkRequest::ReqHeartBeat);
}

void NetWorkMgr::SendToServer(const google::protobuf::Message& message, bool isShowLoading) {
  if (!isConnected) return;
  std::string frame;
  try {
    frame = Frames::Make(message);
  } catch (const std::exception& error) {
    engine::LogError(error.what());
    return;
  }
  if (isShowLoading) ShowLoading();
  connection->Send(std::move(frame));
  awaited = Awaited{IdOf(message), engine::Time::RealNow()};
}

void NetWorkMgr::ShowLoading() {
  isLoading = true;
  lastSign = engine::Time::Now();
  UIManager::Instance().ShowUIForms("UILoadingView");
}

void NetWorkMgr::ReceiveMsg() {
  isLoading = false;
  UIManager::Instance().CloseUIForms("UILoadingView");
}

void NetWorkMgr::Update() {
  if (awaited && engine::Time::RealNow() - awaited->since > longestFrameWait) awaited.reset();
  if (isConnected && isLoading && engine::Time::Now() - lastSign > longestSilence) {
    engine::LogWarning("the server has gone silent");
    DisConnectToServer();
  }
}

void NetWorkMgr::OnApplicationPause(bool paused) {
  if (IsFirstFocus) return;
  IsPause = paused;
  MyLog::Log("focus:{0},IsConnected:{1}", paused, isConnected);
  if (paused) {
    if (heartBeatTimer) heartBeatTimer->Pause();
    MyLog::Log("暂停心跳");
  } else if (isConnected) {
    if (heartBeatTimer) heartBeatTimer->Resume();
    MyLog::Log("恢复心跳");
  } else {
    DisConnectToServer();
    MyLog::Log("切出后台时间太久与服务器失去连接,尝试重新登录");
  }
}

void NetWorkMgr::OnDestroy() {
  connection.reset();
  isConnected = false;
  MonoSingleton::OnDestroy();
}
