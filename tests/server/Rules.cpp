/*
 * Runs the server's rules in the test process, without a connection. A request goes to a fresh
 * context over one player, the tables and a clock the tests move by hand; the frames it writes are
 * decoded into a Reply.
 */
#include "tests/server/Rules.h"

#include <filesystem>

#include "protocol/Frames.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "server/files/Files.h"
#include "server/player/Random.h"
#include "tables/TableFile.h"
#include "tests/Clock.h"

std::string Reply::ToString() const {
  std::string text;
  for (const auto& message : messages) text += message->GetTypeName() + " {" + message->ShortDebugString() + "} ";
  return text.empty() ? "nothing" : text;
}

Rules::Rules() : now(TestClock::Start()) {
  // Found from the program's own place, so the working directory does not matter.
  const auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content/Table.bytes";
  if (QuenmarkConfig::ReadTableFile(server::ReadFile(file), tables) != QuenmarkConfig::TableFileCheck::Accepted) {
    throw std::runtime_error(file.string() + ": no table file of this version");
  }
  // A fixed seed makes random results repeat from run to run.
  server::Random::Seed(1);
  Begin(Village::New);
}

void Rules::Begin(Village village) {
  player = Player();
  player.id = 10001;
  server::PrepareVillage(context(), village);
  LogIn();
}

protoDef::resLogin Rules::Restart() {
  // Going through text leaves only what Save really writes.
  const auto saved = nlohmann::json::parse(player.Save().dump());
  player = Player();
  player.Load(saved);
  return LogIn();
}

protoDef::resLogin Rules::LogIn() { return Ask<protoDef::resLogin>(protoDef::login()); }

Reply Rules::Send(const google::protobuf::Message& request) {
  uint16_t requestId = 0;
  // Packs the request just to learn the id it would travel under.
  Frames::Take(Frames::Make(request), [&](uint16_t id, std::string_view) { requestId = id; });
  current.emplace(player, tables, now, requestId).Answer(request);
  return Sent();
}

std::optional<protoDef::errCode> Rules::Refusal(const google::protobuf::Message& request) {
  const Reply reply = Send(request);
  const auto* error = reply.Find<protoDef::error>();
  return error ? std::optional(error->code()) : Granted;
}

// Replaces the current context, so references to an earlier one no longer hold.
server::Context& Rules::context() { return current.emplace(player, tables, now); }

Reply Rules::Sent() const {
  Reply reply;
  Frames::Take(current->frames, [&](uint16_t id, std::string_view payload) {
    reply.messages.emplace_back(ProtoBufConfigUtil::GetProtoBufByType(id, payload));
  });
  return reply;
}

void Rules::Wait(double seconds) {
  now += seconds;
  // Moves along with the clock, so waiting does not look like absence.
  player.lastSeen = now;
}

void Rules::NextDay(int days) { Wait(days * TestClock::day); }

void Rules::SetHour(double hour) { Wait(TestClock::SecondsUntil(hour, now)); }
