#include "client/Scripts/Network/NetWorkMgr.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/Connection.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/TimeSystem/DateTime.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "protocol/public.pb.h"

COMPONENT(NetWorkMgr, engine::Component)

namespace {

constexpr float timeToReconnect = 2;
constexpr double longestSilence = 15;     // while the player waits for an answer, and for login and heartbeat
constexpr double longestFrameWait = 0.5;  // real seconds
constexpr double longestTimeLost = 5;     // by countdowns, which run on game time

ProtoBufType IdOf(const google::protobuf::Message& message) {
  return static_cast<ProtoBufType>(ProtoBufConfigUtil::GetTypeByProtoBuf(message).value_or(0));
}

bool IsAnswer(const google::protobuf::Message& message, ProtoBufType request) {
  const auto number = static_cast<uint16_t>(request);
  if (const auto* error = dynamic_cast<const protoDef::error*>(&message)) return error->reqmsgid() == number;
  if (request == ProtoBufType::GetGuide) return IdOf(message) == ProtoBufType::ResGetGuide;
  return IdOf(message) == static_cast<ProtoBufType>(number & 0x7FFF);
}

double ClockLead() { return DateTime::UnixNow() - engine::Time::Now(); }

}  // namespace

NetWorkMgr::NetWorkMgr() = default;
NetWorkMgr::~NetWorkMgr() = default;

void NetWorkMgr::Awake() {
  MonoSingleton::Awake();
  if (Alive()) RegisterCallBack();
}

void NetWorkMgr::RegisterCallBack() {
  engine::Log("注册回调");
  UIManager::Instance().hooks.isAnswerAwaited = [] { return Instance() && Instance()->isLoading; };
  OnConnectSuccess.Add(this, NetWorkRequest::ReqLoginGame);
  OnReConnectSuccess.Add(this, [this] { ReConnectToServerSuccessCallBack(); });
  OnConnectFail.Add(this, [] { engine::LogError("连接服务器失败"); });
  OnDisConnectToServer.Add(this, [this] { DisConnectToServerCallBack(); });
}

void NetWorkMgr::ConnectToServer() {
  Timer::Cancel(reconnectionTimer);
  IsReConnect = false;
  Connect();
}

void NetWorkMgr::ReConnectToServer() {
  if (isLoggedIn) return ReceiveMsg();
  if (IsCanLoading) ShowLoading();
  if (isConnected) return;  // its login is under way
  Timer::Cancel(reconnectionTimer);
  IsReConnect = true;
  // One that is under way goes on: over a slow line it takes longer than the player's patience.
  if (Connection::NewestTraffic().state == Connection::Traffic::State::Closed) Connect();
  reconnectionTimer = Timer::Register(this, timeToReconnect, [this] { CheckReconnection(); });
  engine::Log("重新连接服务器...");
}

// An attempt that is still under way ends here, so that there is never more than one.
void NetWorkMgr::Connect() {
  CloseConnection();
  connection = std::make_unique<Connection>(
      Deployment::Current(), Connection::Events{
                                 .opened = [this] { OnOpened(); },
                                 .received = [this](const google::protobuf::Message& message) { OnReceived(message); },
                                 .unreadable = [this] { OnUnreadable(); },
                                 .lost = [this](const std::string& why) { OnLost(why); },
                             });
}

void NetWorkMgr::CloseConnection() {
  connection.reset();
  isConnected = isLoggedIn = false;
  awaited.reset();
  std::vector<Request> lost = std::exchange(unanswered, {});
  std::ranges::move(std::exchange(postponed, {}), std::back_inserter(lost));
  for (Request& request : lost) Postpone(std::move(request));
}

void NetWorkMgr::CheckReconnection() {
  Timer::Cancel(reconnectionTimer);
  if (isConnected) return;
  if (IsCanLoading) {
    HideLoading();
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
  IsReConnect ? OnReConnectSuccess() : OnConnectSuccess();
}

void NetWorkMgr::ReConnectToServerSuccessCallBack() {
  engine::Log("断线重连成功");
  Timer::Cancel(reconnectionTimer);
  if (heartBeatTimer) heartBeatTimer->Resume();
  NetWorkRequest::ReqLoginGame();
}

void NetWorkMgr::OnReceived(const google::protobuf::Message& message) {
  lastSign = engine::Time::Now();
  const auto answered = std::ranges::find_if(unanswered, [&](const Request& one) { return IsAnswer(message, one.id); });
  if (answered != unanswered.end()) {
    if (answered + 1 == unanswered.end()) awaited.reset();
    unanswered.erase(answered);
  }
  NetWorkRespond::Dispatch(message);
  const ProtoBufType id = IdOf(message);
  if (isConnected && id == ProtoBufType::ResLogin) OnLoggedIn();
  EventCenter::Broadcast(id, message);
}

// It may be what the player waits for, so the wait ends as a failure.
void NetWorkMgr::OnUnreadable() {
  std::erase_if(unanswered, [this](const Request& one) {
    if (one.options.isShowLoading) failed.push_back(one.id);
    return one.options.isShowLoading;
  });
  HideLoading();
}

// What the reactions ask for is postponed too: so it follows the repeated requests, and equal questions leave once.
void NetWorkMgr::OnLoggedIn() {
  ReportFailures();
  AskAgain();
  isLoggedIn = true;
  for (Request& request : std::exchange(postponed, {})) Transmit(std::move(request));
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
    OnConnectFail();
  }
}

void NetWorkMgr::DisConnectToServer() {
  wasLoggingIn = isConnected && !isLoggedIn;
  CloseConnection();
  if (heartBeatTimer) heartBeatTimer->Pause();
  if (!IsPause) OnDisConnectToServer();
}

void NetWorkMgr::DisConnectToServerCallBack() {
  if (!wasLoggingIn) return ReConnectToServer();
  // A server that hangs up on every login would else be called many times a second.
  Timer::Cancel(reconnectionTimer);
  reconnectionTimer = Timer::Register(this, timeToReconnect, [this] { ReConnectToServer(); });
}

void NetWorkMgr::HeartBeatAction() {
  Timer::Cancel(heartBeatTimer);
  heartBeatTimer = Timer::RegisterInterval(this, Timer::Endless, nullptr, ConstDefine::DEFAULT_BEAT_DURATION,
                                           NetWorkRequest::ReqHeartBeat);
}

void NetWorkMgr::SendToServer(const google::protobuf::Message& message, SendOptions options) {
  Request request{IdOf(message), options};
  try {
    request.frame = Frames::Make(message);
  } catch (const std::exception& error) {
    engine::LogError(error.what());
    return failed.push_back(request.id);
  }
  const bool isGreeting = request.id == ProtoBufType::OnConnect || request.id == ProtoBufType::Login;
  if (isLoggedIn || (isConnected && isGreeting)) return Transmit(std::move(request));
  Postpone(std::move(request));
}

void NetWorkMgr::Transmit(Request request) {
  if (request.options.isShowLoading) ShowLoading();
  connection->Send(request.frame);
  if (request.id == ProtoBufType::OnConnect) return;  // is never answered
  request.sentAt = engine::Time::Now();
  unanswered.push_back(std::move(request));
  awaited = Awaited{engine::Time::RealNow()};
}

// Only a repeatable request outlives its connection.
void NetWorkMgr::Postpone(Request request) {
  if (request.options.isRepeatable) {
    const auto earlier = std::ranges::find(postponed, request.frame, &Request::frame);
    if (earlier != postponed.end()) {
      request.options.isShowLoading |= earlier->options.isShowLoading;
      postponed.erase(earlier);
    }
  } else if (!isConnected) {
    return failed.push_back(request.id);
  }
  postponed.push_back(std::move(request));
}

void NetWorkMgr::ReportFailures() {
  if (failed.empty()) return;
  Balances::ReadAgain();
  NetWorkRespond::DispatchLosses(std::exchange(failed, {}));
}

bool NetWorkMgr::IsAwaiting(ProtoBufType request) {
  const NetWorkMgr* network = Instance();
  return network && std::ranges::find(network->unanswered, request, &Request::id) != network->unanswered.end();
}

void NetWorkMgr::ShowLoading() {
  isLoading = true;
  lastSign = engine::Time::Now();
  UIManager::Instance().ShowUIForms("UILoadingView");
}

void NetWorkMgr::ReceiveMsg() {
  if (std::ranges::none_of(unanswered, [](const Request& one) { return one.options.isShowLoading; })) HideLoading();
}

void NetWorkMgr::HideLoading() {
  isLoading = false;
  UIManager::Instance().CloseUIForms("UILoadingView");
}

bool NetWorkMgr::IsChangeUnderWay() const {
  return std::ranges::any_of(unanswered, [](const Request& one) { return !one.options.isRepeatable; });
}

bool NetWorkMgr::IsServerSilent() const {
  const double limit = engine::Time::Now() - longestSilence;
  if (isLoading && lastSign < limit) return true;
  return std::ranges::any_of(unanswered, [&](const Request& request) {
    return (request.id == ProtoBufType::HeartBeat || request.id == ProtoBufType::Login) && request.sentAt < limit;
  });
}

void NetWorkMgr::Update() {
  if (awaited && engine::Time::RealNow() - awaited->since > longestFrameWait) awaited.reset();
  if (isConnected && IsServerSilent()) {
    engine::LogWarning("the server has gone silent");
    DisConnectToServer();
    if (wasLoggingIn) CheckReconnection();
  }
  if (!isLoggedIn) return;
  ReportFailures();
  clockLead = std::min(clockLead, ClockLead());
  if (ClockLead() - clockLead > longestTimeLost) AskAgain();
  Balances::Update();
}

// Game time stands still while the game is in the background or the machine sleeps.
void NetWorkMgr::AskAgain() {
  clockLead = ClockLead();
  engine::Guard("stale data", [] { EventCenter::Broadcast<EventMsgType::ServerDataStale>(); });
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
  CloseConnection();
  MonoSingleton::OnDestroy();
}
