#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

struct Deployment;

// One attempt to reach the server, and the connection that comes of it. All work is done on a thread of its own; the
// events come to the main thread, and none comes after the destructor.
class Connection {
 public:
  struct Events {
    std::function<void()> opened;
    std::function<void(const google::protobuf::Message& message)> received;
    std::function<void()> unreadable;                  // a message came that no one can read; it is logged by then
    std::function<void(const std::string& why)> lost;  // or never opened; the last event
  };

  Connection(const Deployment& where, Events events);
  ~Connection();
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  // Frames leave in the order of these calls.
  void Send(std::string frame);

  // How far the newest connection has come, for a game that keeps in step with its server.
  struct Traffic {
    enum class State { Opening, Open, Closed } state = State::Closed;
    int port = 0;
    uint64_t sent = 0;      // bytes given to Send
    uint64_t received = 0;  // bytes whose messages are in the main queue, or through it
  };
  static Traffic NewestTraffic();

 private:
  std::shared_ptr<class ConnectionWork> work;
};
