#include <algorithm>
#include <optional>
#include <utility>

#include "protocol/policy.pb.h"
#include "protocol/secretShop.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UIPVE.h"
#include "server/features/UISupervisor.h"
#include "tables/ItemTables.h"
#include "tables/SecretShopCondition.h"
#include "tables/StoreTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

namespace server {
namespace {

using QuenmarkConfig::SecretShopCondition;

void PolicyBuy(Context& context, const protoDef::policyBuy& request) {
  const auto* policy = context.tables.GetPolicyById(static_cast<int32_t>(request.policyid()));
  if (!policy) return context.Refuse(protoDef::paramError, "no such policy");
  if (!Pay(context, Player::Diamond, policy->Cost)) return;
  const QuenmarkConfig::RewardItem& first = policy->RewardList.at(0);
  const auto* item = context.tables.GetItemById(first.ItemID);
  if (item && item->ItemTypeID == QuenmarkConfig::ItemType::Ratio) {
    Give(context, first);
  } else if (item && item->ItemTypeID == QuenmarkConfig::ItemType::Income) {
    Give(context, policy->RewardList);
  } else {
    return context.Refuse(protoDef::paramError, "the policy has no effect");
  }
  protoDef::resPolicyBuy answer;
  answer.set_policyid(request.policyid());
  context.Send(answer);
}

bool IsConditionMet(Context& context, SecretShopCondition condition) {
  const int64_t threshold = context.tables.SecretShopUnlock.at(static_cast<size_t>(condition)).UnlockValues;
  switch (condition) {
    case SecretShopCondition::Committee:
      return City::committee + context.player.Get<City>().CommitteeLevel() >= threshold;
    case SecretShopCondition::Chapter: return LastClearedOrder(context) + 1 > threshold;
    case SecretShopCondition::Gdp: return std::cmp_greater_equal(context.player.Count(Player::GDP), threshold);
  }
  return false;
}

std::optional<protoDef::errCode> WhyNoPieces(const Context& context, int32_t pieceID) {
  const auto& supervisors = context.tables.Supervisor;
  const auto row = std::ranges::find(supervisors, pieceID, &QuenmarkConfig::SupervisorDefine::PieceID);
  if (row == supervisors.end()) return protoDef::supervisorNotExist;
  if (row->hidden && !OwnsSupervisor(context, row->Id)) return protoDef::supervisorNotExist;
  if (IsSupervisorAtTop(context, row->Id)) return protoDef::supervisorMaxLevel;
  return {};
}

// The request counts pieces, the answer purchases.
void SecretShopBuy(Context& context, const protoDef::secretShopBuy& request) {
  const auto isMet = [&](SecretShopCondition condition) { return IsConditionMet(context, condition); };
  if (!std::ranges::all_of(QuenmarkConfig::secretShopConditions, isMet)) {
    return context.Refuse(protoDef::secretShopNotUnlocked);
  }
  const auto* row = context.tables.GetSecretShopItemByID(static_cast<int32_t>(request.secretshopitemid()));
  if (!row) return context.Refuse(protoDef::paramError, "no such goods");
  const int64_t pieces = request.number();
  const int64_t bundle = row->RewardItem.ItemNumber;
  if (pieces == 0 || bundle <= 0 || pieces % bundle != 0)
    return context.Refuse(protoDef::paramError, "no whole bundles");
  if (const auto why = WhyNoPieces(context, row->RewardItem.ItemID)) return context.Refuse(*why);
  const int64_t purchases = pieces / bundle;
  if (!Pay(context, Player::Diamond, purchases * row->Cost)) return;
  Give(context, row->RewardItem.ItemID, pieces);
  protoDef::ResSecretShopBuy answer;
  answer.set_secretshopitemid(request.secretshopitemid());
  answer.set_number(static_cast<uint32_t>(purchases));
  context.Send(answer);
}

}  // namespace

static const Answers policyAnswers{PolicyBuy, SecretShopBuy};

}  // namespace server
