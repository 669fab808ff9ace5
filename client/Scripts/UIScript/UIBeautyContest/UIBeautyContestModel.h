#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "tables/ContestTables.h"

namespace QuenmarkConfig {
struct LinesDefine;
}

// What raises a contestant's popularity: a cheer, a boost, or a gift or a shot's gain.
enum class PopType : int32_t { Call, Ads, Present };

// A rival's weights: whether it acts in a frame (keys 1 and 0), and what it does then (ConstDefine::DoAds …).
struct RivalTemperament {
  std::map<int32_t, int32_t> actionWeights;
  std::map<int32_t, int32_t> typeWeights;
};

// The day's entries and the state of the present or last match. Contestants are copies of the roster's records, and
// their `Popularity` is their score.
class UIBeautyContestModel : public BaseModel {
 public:
  using Lines = std::vector<const QuenmarkConfig::LinesDefine*>;
  static constexpr int32_t NoPiece = 99;  // as `BeautyIndex`: all supervisors of the stage are at the top

  UIBeautyContestModel();  // needs the tables, the red dots and the menu

  // From the tables. Range and cheer are those of stage 1, whatever stage is played.
  QuenmarkConfig::RangeIntValue popularity;
  int32_t cheerAddition = 0;
  int32_t adsAddition = 0;
  int32_t leftTimeLimit = 0;  // the clock ticks aloud from so many seconds on
  Lines linesResult;
  Lines linesNormal;
  Lines linesAds;
  Lines linesGift;
  Lines linesSupport;

  // As the server has told them.
  int32_t ContestTime = 0;  // entries left today
  int32_t AdTime = 0;       // entries that can still be bought today
  int32_t BeautyIndex = 0;  // of the piece that was won, in its reward row

  // A bar shows its `slider` value, which moves towards the `preSlider` value: the score.
  Supervisor player;
  int32_t slider = 0;
  int32_t preSlider = 0;
  std::vector<Supervisor> AIBeautyList;  // by slot; addresses hold until the next draw
  std::vector<int32_t> AISliders;
  std::vector<int32_t> AIPreSliders;
  int32_t rank = 0;
  std::vector<QuenmarkConfig::RewardItem> RewardList;

  // Without their row these give 0 or an empty list.
  int32_t GetCheerAddition(int32_t stage) const;
  QuenmarkConfig::RangeIntValue GetPopularity(int32_t stage) const;
  int32_t GetContestTime(int32_t stage) const;
  int32_t GetAdsCount() const;  // boosts in a match
  int32_t GetRandomPresentID() const;
  std::vector<RivalTemperament> GetTemperaments(int32_t stage) const;
  std::vector<uint32_t> GetPieceListByStage(int32_t stage) const;

  void SetContestTime(int32_t times);
  void CheckDot();

  // The line-up.
  void GetRandomBeauties(int32_t enteredID, int32_t slots);
  void GetPlayer(const Supervisor& entered);

  // The scores. `value` counts only for `Present`.
  void AddPlayerPop(PopType type, int32_t value);
  void AddAIPop(Supervisor& rival, PopType type, int32_t value);
  int32_t MinusAIPopularity(Supervisor& rival, int32_t power);  // `power` is negative; returns what was taken
  int32_t GetAIPopularityMax() const;
  int32_t GetRank();  // a tie goes to the player

  void GetRewardListByRank(int32_t stage);  // fills `RewardList` for `rank` and `BeautyIndex`

 private:
  std::vector<int32_t> GetAvailableKeys() const;
  Supervisor GetAIBeautyByIndex(int32_t id) const;
  int32_t GainOf(PopType type, int32_t value) const;
  void SetAIPreSlider(const Supervisor& rival);

  std::string _fullPath;  // of the red dot
};

// The popularity with which a supervisor enters a match: that of its level, times the worn skin's factor.
int32_t StartingPopularity(const Supervisor& supervisor);
