#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "protocol/ProtoBufType.h"
#include "protocol/public.pb.h"
#include "server/net/Content.h"

namespace QuenmarkConfig {
class TableConfig;
}

namespace server {

class Context;

struct Options {
  std::filesystem::path folder;   // for certificates, players and the client's settings; made on the first run
  std::filesystem::path content;  // what clients can download; empty: nothing
  int port = 0;                   // 0: any free one
  uint64_t seed = 0;              // of its chance; 0: another in each run
  // Called on the server's thread whenever it keeps an answer back, so that a client can stop waiting for it.
  std::function<void()> keptBack = {};
};

// The game's server for one machine: answers over TLS on the loopback address, on a thread of its own, from the making
// of this object to its end. All operations may be called from any thread.
class Server {
 public:
  // `tables` has to outlive it.
  Server(const QuenmarkConfig::TableConfig& tables, Options options);
  ~Server();
  Server(const Server&) = delete;
  Server& operator=(const Server&) = delete;

  int Port() const;
  // The settings by which a client finds this server, as Deployment reads them.
  std::filesystem::path ClientSettings() const;

  // From then on time stands still between the calls of this. Unix time in seconds.
  void SetTime(double now);
  // The same, but the clients count as having sent something all the while.
  void SkipTime(double now);

  // How far the newest connection has come. Waits until all earlier calls of this class have had their effect.
  struct Traffic {
    bool isOpen = false;
    uint64_t received = 0;  // bytes of requests that were handled
    uint64_t sent = 0;      // bytes of answers, without those that are kept back
  };
  Traffic NewestTraffic();

  // `prepare` gets each new player before the first login is answered; see player/Village.h. Empty: nobody does.
  void PrepareNewPlayers(std::function<void(Context&)> prepare);
  // Lets `use` read or change the player who logged in last, and waits for it; what it sends is pushed. Throws when
  // nobody has logged in.
  void WithPlayer(const std::function<void(Context&)>& use);

  // For trying what a client does when not all goes well.
  void Delay(double seconds);  // of all answers to come
  void Swallow(ProtoBufType request);
  void Refuse(ProtoBufType request, protoDef::errCode code);
  void AnswerAgain(ProtoBufType request);
  void Drop();  // all connections
  // Ends the connection that brings the next such request: before it is carried out, or after that without an answer.
  void DropAt(ProtoBufType request, bool afterwards);
  void Push(const google::protobuf::Message& message);
  void PushBytes(std::string bytes);
  void InjectFault(const Fault& fault);  // of the transfers of content

 private:
  struct Work;
  template <class Step>
  void Do(Step step);
  std::unique_ptr<Work> work;
};

}  // namespace server
