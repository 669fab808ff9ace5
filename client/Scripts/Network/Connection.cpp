#include "client/Scripts/Network/Connection.h"

#include <openssl/ssl.h>

#include <asio.hpp>
#include <asio/ssl.hpp>
#include <atomic>
#include <exception>
#include <optional>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Scripts/Network/ClientTls.h"
#include "client/Scripts/Network/MainThreadCall.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"

namespace {

using asio::ip::tcp;
using TrafficState = Connection::Traffic::State;

std::weak_ptr<ConnectionWork> newestWork;

constexpr auto timeToConnect = std::chrono::seconds(10);
constexpr size_t readSize = 16 * 1024;  // what one record of TLS holds

// All connections share one thread. It ends before OpenSSL tidies up after itself.
asio::io_context& NetworkThread() {
  static auto& context = *new asio::io_context(1);
  static const auto work = asio::make_work_guard(context);
  OPENSSL_init_ssl(0, nullptr);
  struct Thread {
    std::thread thread{[] { context.run(); }};
    ~Thread() {
      context.stop();
      thread.join();
    }
  };
  static Thread thread;
  return context;
}

}  // namespace

class ConnectionWork : public std::enable_shared_from_this<ConnectionWork> {
 public:
  ConnectionWork(const Deployment& where, Connection::Events events)
      : where(where), events(std::move(events)), context(NetworkThread()) {}

  // From the main thread.
  void Start() {
    opening.emplace();
    Do([](ConnectionWork& work) { work.Connect(); });
  }
  Connection::Traffic Traffic() const {
    return {wanted ? state.load() : TrafficState::Closed, where.port, bytesSent, bytesReceived};
  }
  void Send(std::string frame) {
    bytesSent += frame.size();
    Do([frame = std::move(frame)](ConnectionWork& work) {
      work.waiting += frame;
      work.Write();
    });
  }
  void Abandon() {
    wanted = false;
    opening.reset();
    Do([](ConnectionWork& work) { work.Close(); });
  }

 private:
  // On the network's thread, where a mistake must not end the program.
  template <class Step>
  void Do(Step step) {
    asio::post(context, [self = shared_from_this(), step = std::move(step)] { self->Try([&] { step(*self); }); });
  }
  template <class Step>
  void Try(const Step& step) {
    if (closed) return;
    try {
      step();
    } catch (const std::exception& error) {
      Fail(error.what());
    }
  }
  // Goes on with `next` when an asynchronous operation went well.
  template <class... Results>
  auto Then(void (ConnectionWork::*next)(Results...)) {
    return [self = shared_from_this(), next](std::error_code error, Results... results) {
      self->Try([&] { error ? self->Fail(error.message()) : (*self.*next)(results...); });
    };
  }

  void Connect() {
    deadline.emplace(context, timeToConnect);
    deadline->async_wait([self = shared_from_this()](std::error_code stopped) {
      if (!stopped && !self->closed) self->Fail("no answer in time");
    });
    tls.emplace(asio::ssl::context::tls_client);
    PrepareTls(*tls, where);
    stream.emplace(context, *tls);
    ExpectServer(*stream, where.host);
    resolver.async_resolve(where.host, std::to_string(where.port), Then(&ConnectionWork::Resolved));
  }

  void Resolved(tcp::resolver::results_type addresses) {
    asio::async_connect(stream->lowest_layer(), addresses, Then(&ConnectionWork::Connected));
  }

  void Connected(tcp::endpoint) {
    NoticeDeadPeer(stream->lowest_layer());
    stream->async_handshake(asio::ssl::stream_base::client, Then(&ConnectionWork::Opened));
  }

  void Opened() {
    deadline->cancel();
    Post([](ConnectionWork& work) {
      work.opening.reset();
      work.events.opened();
    });
    state = TrafficState::Open;
    Read();
  }

  void Read() {
    received.resize(held + readSize);
    stream->async_read_some(asio::buffer(received.data() + held, readSize), Then(&ConnectionWork::Received));
  }

  void Received(size_t count) {
    held += count;
    TakeFrames();
    bytesReceived += count;
    Read();
  }

  // What one read completes goes to the main thread together, also when nonsense follows.
  void TakeFrames() {
    size_t whole = 0;
    std::exception_ptr nonsense;
    try {
      Frames::Take({received.data(), held}, [&](uint16_t, std::string_view payload) { whole += payload.size() + 4; });
    } catch (const std::runtime_error&) {
      nonsense = std::current_exception();
    }
    if (whole) {
      Post([frames = received.substr(0, whole)](ConnectionWork& work) { work.HandOver(frames); });
      received.erase(0, whole);
      held -= whole;
    }
    if (nonsense) std::rethrow_exception(nonsense);
  }

  void HandOver(std::string_view frames) {
    Frames::Take(frames, [this](uint16_t id, std::string_view payload) {
      if (!wanted) return;
      std::string whyNot;
      const auto message = ProtoBufConfigUtil::GetProtoBufByType(id, payload, &whyNot);
      if (!message) engine::Log(engine::LogKind::Error, whyNot);
      engine::Guard("message", [&] { message ? events.received(*message) : events.unreadable(); });
    });
  }

  void Write() {
    if (!writing.empty() || waiting.empty()) return;
    writing.swap(waiting);
    asio::async_write(*stream, asio::buffer(writing), Then(&ConnectionWork::Written));
  }

  void Written(size_t) {
    writing.clear();
    Write();
  }

  void Fail(const std::string& why) {
    Close();
    Post([why](ConnectionWork& work) {
      work.opening.reset();
      work.wanted = false;
      work.events.lost(why);
    });
    state = TrafficState::Closed;
  }

  void Close() {
    closed = true;
    resolver.cancel();
    if (deadline) deadline->cancel();
    std::error_code ignored;
    if (stream) stream->lowest_layer().close(ignored);
  }

  template <class Event>
  void Post(Event event) {
    MainThreadCall::SafeCallback([self = shared_from_this(), event = std::move(event)] {
      if (self->wanted) event(*self);
    });
  }

  const Deployment where;
  // Both change only after their event was posted.
  std::atomic<TrafficState> state = TrafficState::Opening;
  std::atomic<uint64_t> bytesReceived = 0;

  // The main thread's.
  const Connection::Events events;
  bool wanted = true;
  uint64_t bytesSent = 0;
  std::optional<engine::MainQueue::Pending> opening;

  // The network thread's.
  asio::io_context& context;
  tcp::resolver resolver{context};
  std::optional<asio::steady_timer> deadline;
  std::optional<asio::ssl::context> tls;
  std::optional<asio::ssl::stream<tcp::socket>> stream;
  bool closed = false;
  std::string received;  // the first `held` bytes are no whole frame yet
  size_t held = 0;
  std::string writing;
  std::string waiting;
};

Connection::Connection(const Deployment& where, Events events)
    : work(std::make_shared<ConnectionWork>(where, std::move(events))) {
  newestWork = work;
  work->Start();
}

Connection::Traffic Connection::NewestTraffic() {
  const auto work = newestWork.lock();
  return work ? work->Traffic() : Traffic{};
}

Connection::~Connection() { work->Abandon(); }

void Connection::Send(std::string frame) { work->Send(std::move(frame)); }
