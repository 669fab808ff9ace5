#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "client/FrameWork/Timer/Timer.h"
#include "engine/base/Event.h"
#include "engine/base/MainQueue.h"
#include "protocol/ProtoBufType.h"

class Connection;
namespace google::protobuf {
class Message;
}

struct SendOptions {
  bool isShowLoading = false;  // keeps the player from pressing anything until ReceiveMsg
  bool isRepeatable = false;   // may reach the server twice
};

// Keeps the one connection to the game server: opens it, logs in, reconnects after a loss, sends the heartbeat, and
// follows each request until it is answered or has failed. Features send through NetWorkRequest.
class NetWorkMgr : public MonoSingleton<NetWorkMgr> {
 public:
  NetWorkMgr();
  ~NetWorkMgr() override;

  // From the moment when onConnect and login are on their way.
  bool IsConnected() const { return isConnected; }
  // Nor is an attempt under way.
  bool IsOffline() const { return !connection; }
  // Logged in, and every request has its answer.
  bool IsIdle() const { return isLoggedIn && unanswered.empty(); }
  static bool IsAwaiting(ProtoBufType request);  // its answer is still to come
  bool IsChangeUnderWay() const;                 // a request that must not reach the server twice has no answer yet
  bool IsLoginRefused() const { return isConnected && !isLoggedIn && unanswered.empty(); }
  bool IsReConnect = false;           // the present connection, or attempt, follows a lost one
  bool IsCanLoading = false;          // forms can be shown
  bool IsFirstFocus = false;          // from the start of the program to the first login answer
  bool SetPlayerDataSuccess = false;  // the first login answer has filled the player's record
  bool IsPause = false;

  // The manager's own reaction is the first listener of each.
  engine::Event<> OnConnectSuccess;
  engine::Event<> OnReConnectSuccess;
  engine::Event<> OnConnectFail;         // of a first connection
  engine::Event<> OnDisConnectToServer;  // not while the game is in the background

  // The first connection, or another try at it.
  void ConnectToServer();
  void ReConnectToServer();
  // Does what follows a loss.
  void DisConnectToServer();
  void HeartBeatAction();

  void SendToServer(const google::protobuf::Message& message, SendOptions options);
  // Takes the loading view away, unless another request still needs it.
  void ReceiveMsg();

  void Awake() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnDestroy() override;

 private:
  struct Request {
    ProtoBufType id;
    SendOptions options;
    std::string frame;
    double sentAt = 0;
  };

  void RegisterCallBack();
  void ReConnectToServerSuccessCallBack();
  void DisConnectToServerCallBack();
  void Connect();
  void CloseConnection();
  void OnOpened();
  void OnReceived(const google::protobuf::Message& message);
  void OnUnreadable();
  void OnLoggedIn();
  void OnLost(const std::string& why);
  void CheckReconnection();
  void Transmit(Request request);
  void Postpone(Request request);
  void ReportFailures();
  void ShowLoading();
  void HideLoading();
  bool IsServerSilent() const;
  void AskAgain();

  std::unique_ptr<Connection> connection;
  bool isConnected = false;
  bool isLoggedIn = false;    // on the present connection
  bool wasLoggingIn = false;  // when the last connection was lost
  std::shared_ptr<Timer> reconnectionTimer;
  std::shared_ptr<Timer> heartBeatTimer;

  std::vector<Request> unanswered;   // sent on the present connection, oldest first
  std::vector<Request> postponed;    // to be sent when a login has been answered
  std::vector<ProtoBufType> failed;  // lost or never sent, and their features don't know yet

  bool isLoading = false;  // the player waits for an answer
  double lastSign = 0;     // when the wait began or the server last said something
  double clockLead = 0;    // how far the clock was ahead of game time when the server was last asked for everything

  // Where game time doesn't follow the real one, frames wait for the answer to the last request.
  struct Awaited {
    double since;
    engine::MainQueue::Pending pending{};
  };
  std::optional<Awaited> awaited;
};
