#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "client/FrameWork/Timer/Timer.h"
#include "engine/base/MainQueue.h"

class Connection;
namespace google::protobuf {
class Message;
}

// Keeps the one connection to the game server: opens it, logs in, finds back after a loss, sends the heartbeat.
// Features send through NetWorkRequest.
class NetWorkMgr : public MonoSingleton<NetWorkMgr> {
 public:
  NetWorkMgr();
  ~NetWorkMgr() override;

  // From the moment when onConnect and login are on their way.
  bool IsConnected() const { return isConnected; }
  bool IsReConnect = false;           // the present connection, or attempt, follows a lost one
  bool IsCanLoading = false;          // forms can be shown
  bool IsFirstFocus = false;          // from the start of the program to the first login answer
  bool SetPlayerDataSuccess = false;  // the first login answer has filled the player's record
  bool IsPause = false;

  // The first connection, or another try at it.
  void ConnectToServer();
  void ReConnectToServer();
  // Does what follows a loss.
  void DisConnectToServer();
  void HeartBeatAction();

  // `isShowLoading` keeps the player from pressing anything until ReceiveMsg.
  void SendToServer(const google::protobuf::Message& message, bool isShowLoading);
  // Takes the loading view away.
  void ReceiveMsg();

  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnDestroy() override;

 private:
  void Connect();
  void OnOpened();
  void OnReceived(const google::protobuf::Message& message);
  void OnLost(const std::string& why);
  void CheckReconnection();
  void ShowLoading();

  std::unique_ptr<Connection> connection;
  bool isConnected = false;
  std::shared_ptr<Timer> reconnectionTimer;
  std::shared_ptr<Timer> heartBeatTimer;

  bool isLoading = false;  // the player waits for an answer
  double lastSign = 0;     // when the wait began or the server last said something

  // Where game time doesn't follow the real one, frames wait for the answer to the last request.
  struct Awaited {
    uint16_t request;
    double since;
    engine::MainQueue::Pending pending{};
  };
  std::optional<Awaited> awaited;
};
