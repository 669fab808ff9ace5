// From the sealed bytes of an answer to its handler, beside the least that can be done with the same bytes: one thread
// that unseals and parses them. And how long it takes to be logged in.

#include <algorithm>
#include <asio.hpp>
#include <asio/ssl.hpp>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Scripts/Network/ClientTls.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "engine/app/App.h"
#include "engine/base/MainQueue.h"
#include "protocol/Frames.h"
#include "protocol/explore.pb.h"
#include "server/Server.h"
#include "tables/TableConfig.h"
#include "tests/TempFolder.h"

namespace {

using Clock = std::chrono::steady_clock;

constexpr int messages = 20000;

double MicrosecondsSince(Clock::time_point start) {
  return std::chrono::duration<double, std::micro>(Clock::now() - start).count();
}

// A request plays the answer, because the game handles all answers itself.
protoDef::startExplore Answer() {
  protoDef::startExplore answer;
  for (uint32_t member = 1; member <= 60; ++member) answer.add_teammembers(member * 1000);
  return answer;
}

int handled = 0;
// Counts only answers that arrive with members, so an answer parsed as empty would leave
// PerMessage waiting.
void Handle(const protoDef::startExplore& answer) { handled += answer.teammembers_size() > 0; }
const NetWorkRespond::Handlers handlers{Handle};

// Asks before the first wait, so a condition that already holds returns at once, and asks again
// after every drain of the queue.
void WaitFor(const auto& done) {
  const engine::MainQueue::Pending pending;
  while (!done()) {
    engine::MainQueue::WaitForPending();
    engine::MainQueue::Drain();
  }
}

double LogIn(NetWorkMgr& network) {
  // Cleared first, because the flag left by an earlier round would end the wait before the new
  // login is through.
  network.SetPlayerDataSuccess = false;
  const auto start = Clock::now();
  network.ConnectToServer();
  WaitFor([&] { return network.SetPlayerDataSuccess; });
  return MicrosecondsSince(start);
}

// Pushes the whole batch at once and divides the time until the last answer is handled by their
// number: 200 ms for 20000 messages is 10 us each. It needs a client that is already logged in.
double PerMessage(server::Server& server, const std::string& frames) {
  handled = 0;
  const auto start = Clock::now();
  server.PushBytes(frames);
  WaitFor([] { return handled == messages; });
  return MicrosecondsSince(start) / messages;
}

// Opens its own connection and finishes the handshake before the clock starts, so that only
// reading, unsealing and parsing are counted.
double PerMessageBare(server::Server& server, const std::string& frames) {
  const Deployment& where = Deployment::Current();
  asio::io_context context;
  asio::ssl::context tls(asio::ssl::context::tls_client);
  PrepareTls(tls, where);
  asio::ssl::stream<asio::ip::tcp::socket> stream(context, tls);
  stream.lowest_layer().connect({asio::ip::address_v4::loopback(), static_cast<uint16_t>(where.port)});
  stream.handshake(asio::ssl::stream_base::client);

  // Has room for the whole batch, so nothing is moved or overwritten while reading. Bytes up to
  // taken are parsed, those from there up to held have arrived but are still waiting.
  std::string bytes(frames.size(), '\0');
  size_t held = 0;
  size_t taken = 0;
  const auto start = Clock::now();
  server.PushBytes(frames);
  for (int parsed = 0; parsed < messages;) {
    held += stream.read_some(asio::buffer(bytes.data() + held, bytes.size() - held));
    for (;;) {
      const auto* frame = reinterpret_cast<const unsigned char*>(bytes.data()) + taken;
      // The first two bytes, low one first, count what follows them, including two bytes of type.
      // With 44 and 1 the count is 300: the frame takes 302 bytes and its payload 298. An
      // incomplete frame stays in the buffer until the next read brings more.
      if (held - taken < 4 || held - taken < frame[0] + 256u * frame[1] + 2) break;
      const int length = frame[0] + 256 * frame[1] - 2;
      protoDef::startExplore answer;
      if (!answer.ParseFromArray(frame + 4, length)) std::abort();
      taken += static_cast<size_t>(length) + 4;
      ++parsed;
    }
  }
  return MicrosecondsSince(start) / messages;
}

template <class Measure>
double Best(int rounds, const Measure& measure) {
  // Starts above any real time, so the first round always replaces it. The minimum leaves out
  // rounds that were disturbed by other work.
  double best = 1e18;
  for (int round = 0; round < rounds; ++round) best = std::min(best, measure());
  return best;
}

}  // namespace

int main() {
  const TempFolder folder("bench");
  engine::AppOptions app;
  app.headless = true;
  app.dataFolder = folder;
  engine::App::Start(app);
  const QuenmarkConfig::TableConfig tables;
  server::Options options;
  options.folder = app.dataFolder / "server";
  server::Server server(tables, options);
  // The client's settings come from the running server, so this must precede the first login;
  // PerMessageBare takes its port from them too.
  Deployment::Current() = Deployment::Read(server.ClientSettings());
  NetWorkMgr& network = *NetWorkMgr::Instance();

  std::string frames;
  for (int i = 0; i < messages; ++i) frames += Frames::Make(Answer());
  // The order matters: the message rounds use the connection that the last login round leaves
  // behind.
  const double login = Best(20, [&] { return LogIn(network); });
  const double game = Best(20, [&] { return PerMessage(server, frames); });
  network.OnDestroy();
  const double bare = Best(20, [&] { return PerMessageBare(server, frames); });
  std::printf("network.login %.2f ms\n", login / 1000);
  std::printf("network.message %.3f us\n", game);
  std::printf("network.message.bare %.3f us\n", bare);
  std::printf("network.message.of_bare %.2f times\n", game / bare);
  engine::App::End();
}
