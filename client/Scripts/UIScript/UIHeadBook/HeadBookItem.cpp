#include "client/Scripts/UIScript/UIHeadBook/HeadBookItem.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/BuildingRow.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

COMPONENT(HeadBookItem, engine::Component, FIELD(Avater), FIELD(Name), FIELD(rewardCount), FIELD(RewardBtn))

static const QuenmarkConfig::BuildingDefine* RowOf(const PetItemInfo& info) {
  return FindBuildingRow(*ConfigHelper::tableConfig, info.BuildTypeID, info.BuildLevel);
}

void HeadBookItem::Awake() {
  UIUtils::ButtonAddListener(RewardBtn, [this] { GetReward(); });
}

void HeadBookItem::SetData(std::shared_ptr<PetItemInfo> info) {
  cellInfo = std::move(info);
  const auto* row = RowOf(*cellInfo);
  const ProductBuildingModel* model = Buildings().FindPbModel(cellInfo->BuildTypeID);
  const bool isReached = row && model && model->curLevel >= cellInfo->BuildLevel;
  Avater->SetSprite(row ? AtlasMgr::Instance().LoadSpriteByAtlas(row->BookHeadAvater) : nullptr);
  Avater->SetColor(isReached ? engine::Color{} : engine::Color{0, 0, 0, 1});
  Name->SetText(isReached ? row->buildName : "???");
  const bool hasReward = row && !row->BookHeadRewardList.empty();
  rewardCount->SetText(hasReward ? std::to_string(row->BookHeadRewardList.front().ItemNumber) : "");
  RewardBtn->node->SetActive(isReached && !cellInfo->isGetReward);
}

// By the time of the answer this cell may show another entry.
void HeadBookItem::GetReward() {
  const auto claim = [info = cellInfo, cell = engine::Ref<HeadBookItem>(this),
                      from = RewardBtn->node->WorldPosition()] {
    const auto* row = RowOf(*info);
    if (!row) return;
    info->isGetReward = true;
    Ledger().AddItem(row->BookHeadRewardList);
    if (FXManager* effects = FXManager::Instance()) effects->ShowRewardEffect(row->BookHeadRewardList, from);
    if (cell && cell->cellInfo == info) cell->RewardBtn->node->SetActive(false);
  };
  UIHeadBookController::Instance().model.AchievementBookReward(cellInfo->BuildTypeID, cellInfo->BuildLevel, claim);
}
