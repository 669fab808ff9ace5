/*
 * Compares the balances that the client shows with those that the server has saved, item by item,
 * and fails a test in which they differ. TearDown first lets outstanding requests finish through
 * RunUntilAnswered, because an answer still under way would look like a difference.
 * DifferingBalances then walks the item table, takes one number from the client's cached player
 * data and the other from the server's record of this device, and returns the differences as text,
 * empty when both sides agree.
 */
#include <algorithm>
#include <cmath>
#include <optional>

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "server/player/Players.h"
#include "tables/ItemTables.h"
#include "tests/client/Play.h"

// What every played test is held to at its end.

namespace {

// The unit is a power of ten thousand: a tokenValue of 2.5 with a tokenUnit of 2 is 2.5 * 10000^2
// = 250000000.
double AsDouble(const TokenNum& amount) { return amount.tokenValue * std::pow(10000.0, amount.tokenUnit); }

// Pieces aren't counted at the top level.
std::optional<double> PiecesOf(const PlayerData& player, int32_t supervisorID) {
  const auto found = player.spvsrDic.find(supervisorID);
  // A PieceNum of -1 gives no value at all instead of a balance of -1, so DifferingBalances skips
  // the item.
  if (found == player.spvsrDic.end() || found->second->PieceNum == -1) return std::nullopt;
  return found->second->PieceNum;
}

// Nothing for a kind that the client doesn't count.
std::optional<double> ClientBalance(const PlayerData& player, const QuenmarkConfig::ItemDefine& item) {
  using enum QuenmarkConfig::ItemType;
  const auto countIn = [&](const std::map<int32_t, int32_t>& counts) {
    // An item missing from the map counts as 0 and not as uncounted, so one that only the server
    // holds is still reported.
    return counts.contains(item.Id) ? counts.at(item.Id) : 0;
  };
  if (item.Id == server::Player::Gold) return AsDouble(player.goldNum);
  if (item.Id == server::Player::GDP) return AsDouble(player.gdpNum);
  if (item.Id == server::Player::Diamond) return player.diamond;
  switch (item.ItemTypeID) {
    case Popularity: return countIn(player.PopularityItemDic);
    case LiveProp: return countIn(player.LivePropDic);
    case RaffleProp: return player.RaffleNum;
    case IslandProp: return player.IslandProp;
    case ClothingPieces: return player.FragmentNum;
    case Hire: return player.HireNum;
    case Arena: return player.ArenaNum;
    // Supervisors are keyed by MapID in spvsrDic, not by the item's own Id.
    case Supervisor: return PiecesOf(player, item.MapID);
    default: return std::nullopt;
  }
}

// Big numbers have single precision, and each sum rounds anew.
double ToleranceFor(int32_t item, double amount) {
  const bool isBigNumber = item == server::Player::Gold || item == server::Player::GDP;
  // For 5000000 gold this allows 1 + 500 = 501 either way. Everything else must match exactly.
  return isBigNumber ? 1 + amount * 1e-4 : 0;
}

}  // namespace

void Play::RunUntilAnswered() {
  for (const double end = engine::Time::Now() + 10; engine::Time::Now() < end;) {
    Run(0.05);  // two frames: balances are asked for in the frame after their cause
    if (NetWorkMgr::Instance()->IsIdle() && !Find("UILoadingView")) return;
  }
  // Reached only after ten seconds. If requests are still open then, the method returns without a
  // failure, so a caller that depends on the answers has to check again.
  EXPECT_FALSE(NetWorkMgr::Instance()->IsIdle()) << "The loading view stays, and nothing is left to wait for.";
}

std::string Play::DifferingBalances() const {
  const auto saved = server::Players(folder / "server/players").Get(GetDeviceInfo::UUID());
  std::string differences;
  for (const QuenmarkConfig::ItemDefine& item : local->tables.Item) {
    const std::optional<double> shown = ClientBalance(*NetWorkRespond::CachePlayerData(), item);
    const uint64_t held = saved->player.Count(static_cast<uint32_t>(item.Id));
    if (!shown || std::abs(*shown - static_cast<double>(held)) <= ToleranceFor(item.Id, *shown)) continue;
    differences += "item " + std::to_string(item.Id) + ": client " + std::to_string(std::llround(*shown)) +
                   ", server " + std::to_string(held) + "; ";
  }
  return differences;
}

void Play::TearDown() {
  if (HasFailure() || balancesMayDiffer || !local || engine::App::Quitting() || Balances::IsRewardPending()) return;
  RunUntilAnswered();
  // Asked a second time, as the answers just awaited may have brought a new reward.
  if (Balances::IsRewardPending()) return;
  EXPECT_EQ(DifferingBalances(), "") << "If that is intended, the test says why with BalancesMayDiffer.";
}

void Play::ReportUnexpectedErrors() {
  // The list is emptied as it is read, so a second call doesn't report the same errors again.
  for (const std::string& error : std::exchange(errors, {})) {
    const auto matches = [&](const std::string& text) { return error.find(text) != std::string::npos; };
    if (std::ranges::none_of(expectedErrors, matches)) ADD_FAILURE() << "logged without ExpectError: " << error;
  }
}
