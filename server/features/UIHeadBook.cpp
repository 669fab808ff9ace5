#include <algorithm>
#include <set>

#include "protocol/achievement.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

struct HeadBook {
  static constexpr const char* saveName = "headBook";
  std::set<uint32_t> claimed;  // rows of buildings
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(HeadBook, claimed)
};

}  // namespace

static void GetAchievementBook(Context& context, const protoDef::getAchievementBook&) {
  const HeadBook& book = context.player.Get<HeadBook>();
  protoDef::resGetAchievementBook answer;
  for (const auto& row : context.tables.Building) {
    if (row.Type != QuenmarkConfig::BuildingType::Product) continue;
    auto& levels = *answer.mutable_achievementbookinfo();
    const auto level = static_cast<uint32_t>(row.buildLevel);
    auto info = std::ranges::find(levels, level, &protoDef::achievementBookInfo::buildinglevel);
    if (info == levels.end()) {
      levels.Add()->set_buildinglevel(level);
      info = levels.end() - 1;
    }
    protoDef::achievementBookDetail& detail = *info->add_detail();
    detail.set_buildingid(static_cast<uint32_t>(row.typeID));
    detail.set_reward(book.claimed.contains(static_cast<uint32_t>(row.Id)));
  }
  context.Send(answer);
}

static void AchievementBookReward(Context& context, const protoDef::achievementBookReward& request) {
  const Building* building = context.player.Get<City>().Find(request.buildingid());
  const uint32_t id = request.buildingid() + request.buildinglevel();
  const auto* row = context.tables.GetBuildingById(static_cast<int32_t>(id));
  if (!building || !row || !request.buildinglevel() || building->level < request.buildinglevel()) {
    return context.Refuse(protoDef::paramError, "not reached");
  }
  if (!context.player.Get<HeadBook>().claimed.insert(id).second) {
    return context.Refuse(protoDef::paramError, "claimed before");
  }
  Give(context, row->BookHeadRewardList);
  context.Send(protoDef::resAchievementBookReward());
}

static const Answers headBookAnswers{GetAchievementBook, AchievementBookReward};

}  // namespace server
