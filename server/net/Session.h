#pragma once

#include <array>
#include <asio.hpp>
#include <asio/ssl.hpp>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace server {

class SavedPlayer;

// One client's connection. Lives on the server's thread.
class Session : public std::enable_shared_from_this<Session> {
 public:
  struct Events {
    std::function<void(Session& session, uint16_t id, std::string_view payload)> received;
    std::function<void(Session& session)> ended;
  };
  Session(asio::ip::tcp::socket socket, asio::ssl::context& tls, Events events)
      : stream(std::move(socket), tls), events(std::move(events)) {}

  std::shared_ptr<SavedPlayer> player;  // once it has logged in
  bool plays = false;                   // the game itself has asked for something
  double lastHeard = 0;                 // Unix time of its last request
  uint64_t bytesReceived = 0;
  uint64_t bytesSent = 0;

  bool IsOpen() const { return !closed; }
  void Start();
  // Each text leaves in a record of its own.
  void Send(std::string bytes);
  void Close();

 private:
  void Read();
  void Received(size_t count);
  void Write();

  asio::ssl::stream<asio::ip::tcp::socket> stream;
  Events events;
  bool closed = false;
  std::array<char, 16 * 1024> buffer{};
  std::string received;
  std::deque<std::string> outgoing;
};

}  // namespace server
