#include "server/Server.h"

#include <openssl/ssl.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <iostream>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <thread>
#include <utility>

#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "server/files/Files.h"
#include "server/net/Certificates.h"
#include "server/net/Content.h"
#include "server/net/Session.h"
#include "server/player/Feature.h"
#include "server/player/Players.h"
#include "server/player/Random.h"

namespace server {

using asio::ip::tcp;

namespace {

constexpr double longestSilence = 180;  // clients send a heartbeat each minute

double SystemTime() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void PrepareTls(asio::ssl::context& tls, const Certificates& certificates) {
  SSL_CTX* context = tls.native_handle();
  SSL_CTX_set_min_proto_version(context, TLS1_2_VERSION);
  SSL_CTX_set_max_proto_version(context, TLS1_2_VERSION);
  SSL_CTX_set1_groups_list(context, "X25519:P-256:P-384");
  tls.use_certificate_chain_file(certificates.server.string());
  tls.use_private_key_file(certificates.serverKey.string(), asio::ssl::context::pem);
  tls.load_verify_file(certificates.authority.string());
  tls.set_verify_mode(asio::ssl::verify_peer | asio::ssl::verify_fail_if_no_peer_cert);
}

struct Ports {
  int game = 0;
  int content = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Ports, game, content)
};

Ports ReadPorts(const std::filesystem::path& file) {
  try {
    return nlohmann::json::parse(ReadFile(file));
  } catch (const nlohmann::json::exception&) {
    return {};
  }
}

// Port 0 is any free one.
void OpenAgainOrAnywhere(int lastPort, const std::function<void(int port)>& open) {
  try {
    open(lastPort);
  } catch (const std::runtime_error&) {
    open(0);
  }
}

// So that a restart needs no room on the disk.
void WriteIfChanged(const std::filesystem::path& file, const std::string& text) {
  if (ReadFile(file) != text) WriteFile(file, text);
}

}  // namespace

// All of it lives on the server's thread, but for the making and the end.
struct Server::Work {
  Work(const QuenmarkConfig::TableConfig& tables, Options options)
      : tables(tables), options(std::move(options)), certificates(Certificates::In(this->options.folder)) {
    if (this->options.seed) Random::Seed(this->options.seed);
    PrepareTls(tls, certificates);
    OpenPorts();
    WriteClientSettings();
    Accept();
    WatchForSilence();
    thread = std::thread([this] { context.run(); });
  }

  ~Work() {
    asio::post(context, [this] {
      acceptor.close();
      DropAll();
      context.stop();
    });
    thread.join();
  }

  std::filesystem::path ClientSettings() const { return options.folder / "client.json"; }

  // A folder keeps its ports while they are free, so that a running client finds the server again after a restart.
  void OpenPorts() {
    const std::filesystem::path file = options.folder / "ports.json";
    const Ports last = ReadPorts(file);
    const auto listen = [this](int number) {
      acceptor = tcp::acceptor(context, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(number)});
    };
    options.port ? listen(options.port) : OpenAgainOrAnywhere(last.game, listen);
    port = acceptor.local_endpoint().port();
    if (!options.content.empty()) {
      OpenAgainOrAnywhere(last.content, [this](int number) { content.emplace(options.content, certificates, number); });
    }
    WriteIfChanged(file, nlohmann::json(Ports{port, content ? content->Port() : 0}).dump());
  }

  void WriteClientSettings() const {
    nlohmann::ordered_json settings;
    settings["host"] = "localhost";
    settings["port"] = port;
    settings["certificateAuthority"] = certificates.authority.filename().string();
    settings["clientCertificate"] = certificates.client.filename().string();
    settings["pfxKey"] = ReadFile(certificates.clientPassword);
    settings["contentAddress"] = content ? content->Address() : "";
    WriteIfChanged(ClientSettings(), settings.dump(1));
  }

  void Accept() {
    acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
      if (!acceptor.is_open()) return;
      if (error) return AcceptLater(error);
      const auto session = std::make_shared<Session>(
          std::move(socket), tls,
          Session::Events{
              .received = [this](Session& from, uint16_t id, std::string_view payload) { Take(from, id, payload); },
              .ended = [this](Session& ended) { End(ended); },
          });
      sessions.insert(session);
      newest = session;
      session->Start();
      Accept();
    });
  }

  // The cause, such as too many open files, may last a while.
  void AcceptLater(std::error_code error) {
    std::clog << "a connection can't be accepted: " << error.message() << std::endl;
    acceptTimer.expires_after(std::chrono::milliseconds(500));
    acceptTimer.async_wait([this](std::error_code) { Accept(); });
  }

  void Take(Session& session, uint16_t id, std::string_view payload) {
    if (IsSilent(session)) return session.Close();  // its machine has slept; the next login counts that
    session.lastHeard = Now();
    if (id == static_cast<uint16_t>(ProtoBufType::OnConnect) || swallowed.contains(id)) return;
    const auto drop = drops.extract(id);
    if (drop && !drop.mapped()) return session.Close();
    std::string frames;
    try {
      frames = Answer(session, id, payload);
    } catch (const std::exception& error) {
      std::clog << error.what() << std::endl;
      frames = Refusal(id, protoDef::unknownError, error.what());
    }
    if (drop) return session.Close();
    SendInOrder(session, std::move(frames));
  }

  // Throws when the player's file can't be read or written.
  std::string Answer(Session& session, uint16_t id, std::string_view payload) {
    std::string whyNot;
    const auto request = ProtoBufConfigUtil::GetProtoBufByType(id, payload, &whyNot);
    if (const auto* login = dynamic_cast<const protoDef::login*>(request.get())) {
      Admit(session, login->uuid());
    }
    if (!session.player) return Refusal(id, protoDef::unLogin);
    Context context(session.player->player, tables, Now(), id);
    TellNewDay(session, context, id);
    const std::string news = std::exchange(context.frames, {});  // sent first, as the answer belongs to the new day
    const auto refusal = refused.find(id);
    if (refusal != refused.end()) {
      context.Refuse(refusal->second, "as told");
    } else if (!request) {
      context.Refuse(protoDef::paramError, whyNot);
    } else {
      context.Answer(*request);
    }
    session.player->Save();
    return news + context.frames;
  }

  std::string Refusal(uint16_t request, protoDef::errCode code, std::string_view why = {}) const {
    Player nobody;
    Context context(nobody, tables, Now(), request);
    context.Refuse(code, why);
    return std::move(context.frames);
  }

  // While the client still updates its content, nothing there would notice.
  static void TellNewDay(Session& session, Context& context, uint16_t request) {
    const auto type = static_cast<ProtoBufType>(request);
    session.plays |= type != ProtoBufType::Login && type != ProtoBufType::HeartBeat;
    if (!session.plays || context.player.day == context.Today()) return;
    if (context.player.day) context.Send(protoDef::newDay());
    context.player.day = context.Today();
  }

  void Admit(Session& session, const std::string& uuid) {
    session.player.reset();
    lastPlayer = session.player = players.Get(uuid);
    if (!prepare || lastPlayer->player.lastSeen != 0) return;
    Context unheard(lastPlayer->player, tables, Now());
    prepare(unheard);
  }

  void WithPlayer(const std::function<void(Context&)>& use) {
    if (!lastPlayer) throw std::logic_error("nobody has logged in");
    Context context(lastPlayer->player, tables, Now());
    use(context);
    lastPlayer->Save();
    for (const auto& session : sessions) {
      if (session->player == lastPlayer && !context.frames.empty()) SendInOrder(*session, context.frames);
    }
  }

  // Everything leaves in its order, now or when its time has come.
  void SendInOrder(Session& session, std::string bytes) {
    if (delay <= 0 && keptBack.empty()) return session.Send(std::move(bytes));
    keptBack.push_back({Now() + delay, session.weak_from_this(), std::move(bytes)});
    Release();
  }

  void Release() {
    while (!keptBack.empty() && keptBack.front().due <= Now()) {
      if (const auto session = keptBack.front().session.lock()) session->Send(std::move(keptBack.front().bytes));
      keptBack.pop_front();
    }
    if (keptBack.empty()) return;
    if (options.keptBack) options.keptBack();
    if (time) return;
    timer.expires_after(std::chrono::duration_cast<std::chrono::steady_clock::duration>(
        std::chrono::duration<double>(keptBack.front().due - Now())));
    timer.async_wait([this](std::error_code stopped) {
      if (!stopped) Release();
    });
  }

  void End(Session& session) {
    if (session.player) SaveLeaving(*session.player, IsSilent(session) ? session.lastHeard : Now());
    sessions.erase(session.shared_from_this());
  }

  // The player may be back on another connection.
  void SaveLeaving(SavedPlayer& leaving, double lastSign) const {
    leaving.player.lastSeen = std::max(leaving.player.lastSeen, lastSign);
    try {
      leaving.Save();
    } catch (const std::exception& error) {
      std::clog << error.what() << std::endl;
    }
  }

  bool IsSilent(const Session& session) const { return session.player && Now() > session.lastHeard + longestSilence; }

  void WatchForSilence() {
    silenceTimer.expires_after(std::chrono::seconds(20));
    silenceTimer.async_wait([this](std::error_code) {
      const auto present = sessions;
      for (const auto& session : present) {
        if (!time && IsSilent(*session)) session->Close();
      }
      WatchForSilence();
    });
  }

  void DropAll() {
    const auto present = sessions;
    for (const auto& session : present) session->Close();
  }

  double Now() const { return time.value_or(SystemTime()); }

  const QuenmarkConfig::TableConfig& tables;
  const Options options;
  const FolderLock lock{options.folder};
  const Certificates certificates;
  std::optional<Content> content;
  Players players{options.folder / "players"};
  std::shared_ptr<SavedPlayer> lastPlayer;  // who logged in last
  std::function<void(Context&)> prepare;

  asio::io_context context{1};
  asio::ssl::context tls{asio::ssl::context::tls_server};
  tcp::acceptor acceptor{context};
  int port = 0;
  asio::steady_timer acceptTimer{context};
  asio::steady_timer silenceTimer{context};
  asio::steady_timer timer{context};
  std::set<std::shared_ptr<Session>> sessions;
  std::weak_ptr<Session> newest;

  struct KeptBack {
    double due;
    std::weak_ptr<Session> session;
    std::string bytes;
  };
  std::deque<KeptBack> keptBack;
  std::optional<double> time;
  double delay = 0;
  std::set<uint16_t> swallowed;
  std::map<uint16_t, bool> drops;  // whether the request is carried out first
  std::map<uint16_t, protoDef::errCode> refused;

  std::thread thread;
};

Server::Server(const QuenmarkConfig::TableConfig& tables, Options options)
    : work(std::make_unique<Work>(tables, std::move(options))) {}
Server::~Server() = default;

template <class Step>
void Server::Do(Step step) {
  asio::post(work->context, [work = work.get(), step = std::move(step)] { step(*work); });
}

int Server::Port() const { return work->port; }
std::filesystem::path Server::ClientSettings() const { return work->ClientSettings(); }

void Server::SetTime(double now) {
  Do([now](Work& work) {
    work.time = now;
    work.Release();
  });
}

void Server::SkipTime(double now) {
  SetTime(now);
  Do([now](Work& work) {
    for (const auto& session : work.sessions) session->lastHeard = now;
  });
}

Server::Traffic Server::NewestTraffic() {
  const auto traffic = std::make_shared<std::promise<Traffic>>();
  Do([traffic](Work& work) {
    const auto session = work.newest.lock();
    traffic->set_value(session ? Traffic{session->IsOpen(), session->bytesReceived, session->bytesSent} : Traffic{});
  });
  return traffic->get_future().get();
}

void Server::PrepareNewPlayers(std::function<void(Context&)> prepare) {
  Do([prepare = std::move(prepare)](Work& work) { work.prepare = prepare; });
}

void Server::WithPlayer(const std::function<void(Context&)>& use) {
  const auto task = std::make_shared<std::packaged_task<void()>>([&] { work->WithPlayer(use); });
  std::future<void> done = task->get_future();
  Do([task](Work&) { (*task)(); });
  done.get();
}

void Server::Delay(double seconds) {
  Do([seconds](Work& work) { work.delay = seconds; });
}

void Server::Swallow(ProtoBufType request) {
  Do([request](Work& work) { work.swallowed.insert(static_cast<uint16_t>(request)); });
}

void Server::Refuse(ProtoBufType request, protoDef::errCode code) {
  Do([=](Work& work) { work.refused[static_cast<uint16_t>(request)] = code; });
}

void Server::AnswerAgain(ProtoBufType request) {
  Do([request](Work& work) {
    work.swallowed.erase(static_cast<uint16_t>(request));
    work.refused.erase(static_cast<uint16_t>(request));
  });
}

void Server::Drop() {
  Do([](Work& work) { work.DropAll(); });
}

void Server::DropAt(ProtoBufType request, bool afterwards) {
  Do([=](Work& work) { work.drops[static_cast<uint16_t>(request)] = afterwards; });
}

void Server::InjectFault(const Fault& fault) {
  if (work->content) work->content->InjectFault(fault);
}

void Server::Push(const google::protobuf::Message& message) { PushBytes(Frames::Make(message)); }

void Server::PushBytes(std::string bytes) {
  Do([bytes = std::move(bytes)](Work& work) {
    for (const auto& session : work.sessions) work.SendInOrder(*session, bytes);
  });
}

}  // namespace server
