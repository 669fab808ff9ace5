/*
 * Defines the game's events once, in a macro list, and derives from it both their numbers and the
 * argument types their listeners must take. EventCenter compares those types with a listener's
 * signature at compile time, so a change to an event's arguments stops the build at each listener
 * that no longer fits.
 */
#pragma once

#include <cstdint>

namespace protoDef {
// A declaration is enough, as the type is only named as an argument of the empty CallBack; whoever
// broadcasts or reads one needs the full definition.
class pvpTarget;
}
// The underlying type has to be the same as in the enum's definition, or the two declarations
// conflict.
enum class AdsType : int32_t;

// What a listener takes.
template <class... Arguments>
struct CallBack {};

// Each event of the game, with what it tells its listeners. A new one comes last, as their numbers are fixed.
#define GAME_EVENTS(EVENT)            \
  EVENT(DragonIcon)                   \
  EVENT(GoldChange)                   \
  EVENT(DiamondChange)                \
  EVENT(GDPChange)                    \
  EVENT(ItemChange)                   \
  EVENT(TitleChange)                  \
  EVENT(IncomeChange)                 \
  EVENT(SpvsrWorkChanged)             \
  EVENT(SpvsrSkinChanged, int32_t)    \
  EVENT(SpvsrSkinUnlocked)            \
  EVENT(SpvsrTimerRenew)              \
  EVENT(UnlockHiddenSpvsr)            \
  EVENT(PlayerDataChanged)            \
  EVENT(AIDataChanged)                \
  EVENT(PlayerPreLoadSlider)          \
  EVENT(PlayerSlider)                 \
  EVENT(BeautyContestOver)            \
  EVENT(AISlider)                     \
  EVENT(AIPreSlider)                  \
  EVENT(ProductBuildingUnlock)        \
  EVENT(ProductBuildingUpdate)        \
  EVENT(FunctionBuidlingUpgrade)      \
  EVENT(BuildingTransition, int32_t)  \
  EVENT(SpvrUpRefreshPbGold, int32_t) \
  EVENT(NewBuilding, int32_t)         \
  EVENT(UpgradeBuilding)              \
  EVENT(CommitteeUpgrade)             \
  EVENT(EcomBuilding)                 \
  EVENT(GameInitDone)                 \
  EVENT(NextDayNotify)                \
  EVENT(CounterSystemRefresh)         \
  EVENT(RefreshTotalIncome)           \
  EVENT(ClickedEvent, bool)           \
  EVENT(BackGroundMove, bool)         \
  EVENT(UFOEnd)                       \
  EVENT(FindHideTaskItem)             \
  EVENT(SignIn)                       \
  EVENT(CompleteDailyTask, int32_t)   \
  EVENT(PlotTalkEnd)                  \
  EVENT(TutorialStatus, bool)         \
  EVENT(BuffTimeRefresh)              \
  EVENT(ExploreInterval)              \
  EVENT(ExploreDiamondCountIsDone)    \
  EVENT(ExploreIsDone, uint32_t)      \
  EVENT(HireChange)                   \
  EVENT(LivePropsChange)              \
  EVENT(IslandProp)                   \
  EVENT(IslandFragment)               \
  EVENT(IslandUpgrade)                \
  EVENT(IslandBuildUpgrade)           \
  EVENT(TaskRedPoint)                 \
  EVENT(HideTaskRedPoint)             \
  EVENT(BuildTowerRedPoint)           \
  EVENT(ChapterChanged)               \
  EVENT(RaffleChanged)                \
  EVENT(ArenaChanged)                 \
  EVENT(SpvsrActive)                  \
  EVENT(TrainingTimeUp, int32_t)      \
  EVENT(TrainingRedDot)               \
  EVENT(PKID, protoDef::pvpTarget)    \
  EVENT(IntegralChange, uint32_t)     \
  EVENT(RankChange, uint32_t)         \
  EVENT(ChallengeNumChange, uint32_t) \
  EVENT(AdsPlayFailed, AdsType)       \
  EVENT(AdsGetRewardsSuccess)         \
  EVENT(LuckDrawInterval, int32_t)    \
  EVENT(TowerBuilding, float, float)  \
  EVENT(WinMaxTimes, int32_t)         \
  EVENT(ServerDataStale)

// Numbers count up from 0 in list order: DragonIcon is 0, GoldChange 1, DiamondChange 2. An entry
// put in the middle would shift all that follow. EventCenter uses the number as an array index, so
// no entry may be given a value of its own.
enum class EventMsgType : int32_t {
// The argument types are taken in and dropped here; only the name matters for the enum.
#define EVENT(name, ...) name,
  GAME_EVENTS(EVENT)
#undef EVENT
};

// Left undefined in general, so a value outside the list fails to compile instead of getting an
// empty signature.
template <EventMsgType>
struct CallBackOf;
// TowerBuilding becomes CallBack<float, float>, and GoldChange, which names no types, becomes
// CallBack<>. The types are written without const or reference, because a listener's own
// parameters are decayed before the two are compared.
#define EVENT(name, ...)                  \
  template <>                             \
  struct CallBackOf<EventMsgType::name> { \
    using Type = CallBack<__VA_ARGS__>;   \
  };
GAME_EVENTS(EVENT)
#undef EVENT
