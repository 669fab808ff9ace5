#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/Scripts/Network/LocalServer.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

// The whole game with its server, on a new player's device, played as a player would. A step that doesn't work out ends
// the test and says which it was; the last picture is kept beside the test's program then.
//
//   TEST_F(Play, TheGiftIsOnlyGivenOnce) {
//     EnterGame();
//     Press("GiftBtn");
//     RunUntilShown("UIGift");
//     Press("UIGift/Panel/SureBtn");
//     RunUntil("the gold has come", [] { return Player().goldNum > 0; });
//   }
class Play : public testing::Test {
 protected:
  // In a folder of the test's own the game goes on where another process ended it, and the folder stays.
  explicit Play(const std::filesystem::path& shared = {});
  ~Play() override;

  // From the logo to the first screens.
  void EnterGame();
  // Up to there only; a player who is new sees the opening comic before the game.
  void OpenLogo(bool isNew);

  // Nodes are told by their name or by the end of their path, such as "Panel/SureBtn".
  void Press(const std::string& node);
  void RunUntilShown(const std::string& node);
  void RunUntilGone(const std::string& node);
  void RunUntil(const std::string& what, const std::function<bool()>& isSo);
  static void Run(double seconds);  // of game time

  static engine::Node* Find(const std::string& node);  // the active one in front; null when there is none
  static std::string TextOf(const std::string& node);  // of its label
  bool HasLogged(const std::string& text) const;

  const std::filesystem::path folder;
  std::unique_ptr<LocalServer> local;
  std::vector<std::string> log;

 private:
  const bool isShared;
  std::function<void()> stopListening;
};
