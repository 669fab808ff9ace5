#include "server/features/UISceneUnlockTalk.h"

#include <algorithm>
#include <vector>

#include "protocol/guide.pb.h"
#include "server/features/Rewards.h"
#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/StoryTables.h"
#include "tables/TableConfig.h"
#include "tables/TokenNum.h"

// The client adds the rewards of talks and steps by itself and then saves the record, so the server
// pays for whatever a save has passed.
namespace server {
namespace {

using QuenmarkConfig::SceneUnlockTalkDefine;

const SceneUnlockTalkDefine* FindTalk(const Context& context, uint32_t id) {
  return context.tables.GetSceneUnlockTalkByTypeID(id == 0 ? 1 : static_cast<int32_t>(id));
}

// The talks that the player hasn't heard yet, in their order.
std::vector<const SceneUnlockTalkDefine*> TalksToCome(const Context& context, const Guide& guide) {
  std::vector<const SceneUnlockTalkDefine*> talks;
  const auto* talk = guide.talksFinished ? nullptr : FindTalk(context, guide.talk);
  while (talk && std::ranges::count(talks, talk) == 0) {
    talks.push_back(talk);
    talk = context.tables.GetSceneUnlockTalkByTypeID(talk->nextTypeID);
  }
  return talks;
}

// Pays the reward boxes on the way from the stored step to a later one of its chain. Returns whether there was one.
bool PayPassedSteps(Context& context, Guide& guide, int32_t reached) {
  std::vector<const QuenmarkConfig::TutorialConfigDefine*> passed;
  for (auto id = static_cast<int32_t>(guide.step); id != reached; id = passed.back()->nextID) {
    const auto* step = context.tables.GetTutorialConfigByID(id);
    if (!step || std::ranges::count(passed, step) > 0) return false;
    passed.push_back(step);
  }
  bool hasPaid = false;
  for (const auto* step : passed) {
    if (!step->isPopForm || !guide.paidSteps.insert(step->ID).second) continue;
    Give(context, step->RewardList);
    hasPaid = true;
  }
  return hasPaid;
}

void SetGuide(Context& context, const protoDef::setGuide& request) {
  const SceneUnlockTalkDefine* named = FindTalk(context, request.scencetalkid());
  const auto step = static_cast<int32_t>(request.guideid());
  if (!named || (step > 0 && !context.tables.GetTutorialConfigByID(step))) return context.Refuse(protoDef::paramError);

  Guide& guide = context.player.Get<Guide>();
  auto passed = TalksToCome(context, guide);
  if (!request.finish()) {
    const auto next = std::ranges::find(passed, named);
    if (next == passed.end()) return context.Send(protoDef::resSetGuide());  // an earlier save, sent again
    passed.erase(next, passed.end());
  }
  const TokenNum gdp = ConvertTokenTools::UlongConverToTokenNum(context.player.Count(Player::GDP));
  const auto isReached = [&](const SceneUnlockTalkDefine* talk) { return gdp >= TokenNum(talk->limitGDP); };
  if (!std::ranges::all_of(passed, isReached)) return context.Refuse(protoDef::GDPNotEnough);

  bool hasPaid = PayPassedSteps(context, guide, step);
  for (const SceneUnlockTalkDefine* talk : passed) {
    Give(context, talk->RewardList);
    hasPaid |= !talk->RewardList.empty();
  }
  guide.talk = request.scencetalkid();
  guide.talksFinished = request.finish();
  guide.step = request.guideid();
  guide.chainFinished = request.guidefinish();
  context.Send(protoDef::resSetGuide());
  if (hasPaid) SendCoin(context);
}

void GetGuide(Context& context, const protoDef::getGuide&) {
  const Guide& guide = context.player.Get<Guide>();
  protoDef::resGetGuide answer;
  answer.set_scencetalkid(guide.talk);
  answer.set_finish(guide.talksFinished);
  answer.set_guideid(guide.step);
  answer.set_guidefinish(guide.chainFinished);
  context.Send(answer);
}

const Answers guideAnswers{GetGuide, SetGuide};

// As after the last talk and its chain, without their rewards.
void FinishGuide(Context& context, Village) {
  const SceneUnlockTalkDefine& last = context.tables.SceneUnlockTalk.back();
  context.player.Get<Guide>() = {static_cast<uint32_t>(last.TypeID), true,
                                 static_cast<uint32_t>(last.tutorialID.front()), true};
}
const VillageShare guideShare(Village::New, FinishGuide);

}  // namespace
}  // namespace server
