#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/Scripts/Network/LocalServer.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "server/player/Village.h"

class TempFolder;
using server::Village;

// The whole game with its server, on a new player's device, played as a player would. A step that doesn't work out ends
// the test and says which it was; the last picture is kept beside the test's program then. Only errors are printed,
// unless the variable VERBOSE is set.
//
//   TEST_F(Play, TheGiftIsOnlyGivenOnce) {
//     EnterGame();
//     Press("GiftBtn");
//     RunUntilShown("UIGift");
//     Press("UIGift/Panel/SureBtn");
//     RunUntil("the gold has come", [] { return Player().goldNum > 0; });
//   }
class Play : public testing::Test {
  const std::unique_ptr<TempFolder> ownFolder;  // null in a shared one

 protected:
  // In a folder of the test's own the game goes on where another process ended it, and the folder stays.
  explicit Play(const std::filesystem::path& shared = {}, engine::Vector2 window = {540, 960});
  ~Play() override;
  void TearDown() override;

 public:
  using ServerCall = std::function<void(server::Context&)>;  // its user includes server/player/Feature.h

  // From the logo to the first screens, as a new player whose guide is done. The clock begins at ten in the morning.
  void EnterGame();
  // The same with a prepared village, which `change` may alter before the login. A player who was here before stays as
  // he is.
  void EnterGame(Village village, const ServerCall& change = {});
  // Called first, it leaves the new player unprepared, so that the guide begins.
  void MeetGuide();
  // Up to there only; a player who is new sees the opening comic before the game.
  void OpenLogo(bool isNew);

  // Nodes are told by their name or by the end of their path, such as "Panel/SureBtn".
  void Press(const std::string& node);
  void Hold(const std::string& node, double seconds);
  void Drag(const std::string& node, engine::Vector2 way);  // in canvas units, y upwards
  void Drag(const std::string& node, const engine::Node& target);
  void RunUntilShown(const std::string& node);
  void RunUntilGone(const std::string& node);
  void RunUntil(const std::string& what, const std::function<bool()>& isSo);
  static void Run(double seconds);  // of game time

  // Reads or changes the player on the server. The client hears only what the call sends.
  void OnServer(const ServerCall& call) { local->server->WithPlayer(call); }
  // Moves the date and time of server and client, and sends a heartbeat, whose answer brings the news of a new day.
  // The server takes it for time in which the game ran.
  void JumpClock(double seconds);
  void JumpToNextDay() { JumpClock(24 * 3600); }
  void JumpToHour(double hour);  // when the local clock shows it next
  // Time goes by while the game doesn't run. Where nothing ends the connection, it still stands on the return.
  enum class Absence { InBackground, Disconnected, Asleep };
  void LeaveFor(double seconds, Absence how);     // and waits until the return's questions are answered
  void ReturnAfter(double seconds, Absence how);  // the same without the wait

  static engine::Node* Find(const std::string& node);  // the active one in front; null when there is none
  static std::string TextOf(const std::string& node);  // of its label
  bool HasLogged(const std::string& text) const;

  // A test fails if an error or an exception is logged that contains no text announced here.
  void ExpectError(const std::string& text) { expectedErrors.push_back(text); }
  // A test fails if it ends with other balances than the server's, unless a reward is unclaimed or it says why here.
  void BalancesMayDiffer(const char* /*why*/) { balancesMayDiffer = true; }
  std::string DifferingBalances() const;  // empty when they agree
  static void RunUntilAnswered();         // all requests; gives up after ten seconds

  const std::filesystem::path folder;
  std::unique_ptr<LocalServer> local;
  std::vector<std::string> log;

 protected:
  void ReportUnexpectedErrors();

 private:
  engine::Node& WaitUntilPressable(const std::string& node);
  void SaveClock() const;

  std::vector<std::string> errors;
  std::vector<std::string> expectedErrors;
  bool balancesMayDiffer = false;
  std::function<void()> stopListening;
};

// Plays in a process of its own, because a game has only one life in each. For restarts there is Restarts.h.
void InAnotherLife(const std::function<void()>& play);
