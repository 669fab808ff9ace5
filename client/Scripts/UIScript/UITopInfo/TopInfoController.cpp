/*
 * Passes changes of currency, GDP and title to the top bar, and judges whether the present main
 * task is reached. Init ties each event to a handler that reads the value afresh from its system,
 * and InitTopInfoView calls three of these handlers for the first display. A GDP change also leads
 * through JudgePlot to UpdateTipsText, which judges the task, writes the tip, picks its animation
 * and sets the red dot. While the view is null, the handlers leave the display alone.
 */
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoView.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/StoryTables.h"

void TopInfoController::Init() {
  EventCenter::AddListener<EventMsgType::GDPChange, &TopInfoController::GdpChange>(this);
  EventCenter::AddListener<EventMsgType::GoldChange, &TopInfoController::GoldChange>(this);
  EventCenter::AddListener<EventMsgType::DiamondChange, &TopInfoController::DiamondChange>(this);
  EventCenter::AddListener<EventMsgType::TitleChange, &TopInfoController::TitleChange>(this);
}

void TopInfoController::InitTopInfoView() {
  GoldChange();
  DiamondChange();
  GdpChange();
}

void TopInfoController::TopInfoFormRefresh() {
  TitleChange();
  UpdateCommitteeHead(nullptr);
}

void TopInfoController::GoldChange() {
  if (UITopInfoView) UITopInfoView->RefreshGoldText(SystemControl::Get<PlayerSystem>()->GetGold());
}

void TopInfoController::DiamondChange() {
  if (UITopInfoView) UITopInfoView->RefreshDiamondText(SystemControl::Get<PlayerSystem>()->GetDiamond());
}

void TopInfoController::GdpChange() {
  if (UITopInfoView) UITopInfoView->RefreshGdpText(SystemControl::Get<PlayerSystem>()->GetGdp());
  // GDP counts towards each main task through IsDone, so the tip is judged again here.
  JudgePlot();
}

void TopInfoController::TitleChange() {
  if (!UITopInfoView) return;
  const std::string& name = SystemControl::Get<PlayerSystem>()->Player()->PlayerName;
  // Without a player name the current title stands in, or a blank; the village panel is then left
  // alone.
  if (name.empty()) {
    const auto* title = SystemControl::Get<TitleSystem>()->GetCurTitleDefine();
    return UITopInfoView->RefreshVillageName(title ? title->desc : "");
  }
  UITopInfoView->RefreshVillageName(name);
  if (auto* panel = UIVillageInfoController::Instance().UIVillageInfoView.get()) panel->SetVillageTitle(name, "");
}

void TopInfoController::UpdateCommitteeHead(std::shared_ptr<const engine::Sprite> buildingSprite) {
  if (!UITopInfoView) return;
  if (!buildingSprite) {
    const auto* row = Buildings().GetCurCommitteeDefine();
    if (row) buildingSprite = AtlasMgr::Instance().LoadSpriteByAtlas(row->CommitteeIcon);
  }
  UITopInfoView->RefreshVillageImage(buildingSprite);
}

void TopInfoController::ShowTitleImage(bool isShow) {
  if (!UITopInfoView) return;
  UITopInfoView->villageInfoBtn->node->SetActive(isShow);
  UITopInfoView->tokenObj->SetActive(isShow);
}

void TopInfoController::JudgePlot() {
  const auto& plots = PlotsController::Instance().uiPlotInfoModel;
  if (plots) UpdateTipsText(plots->CurPlotDefine, false);
}

namespace {

struct Judgement {
  bool isTarget = false;  // what the tip counts is reached
  std::string progress;
};

// Compares only what the tip counts and words it as have/need; IsDone adds the GDP condition.
Judgement Judge(const QuenmarkConfig::PlotDefine& plot, const TokenNum& gdp) {
  const BuildingController& buildings = Buildings();
  const QuenmarkConfig::LimitCondition& limit = plot.LimitCond;
  switch (plot.triggerLimit) {
    case QuenmarkConfig::PlotTriggerType::gdp: {
      const TokenNum target = std::to_string(limit.TargetGDP);
      return {gdp >= target, "<sprite index=0>:" + gdp.TokenCountText() + "/" + target.TokenCountText()};
    }
    case QuenmarkConfig::PlotTriggerType::gdpAndProductID: {
      const bool isBuilt = buildings.IsPlotTarget(limit.BuildingID, limit.BuildingLevel);
      return {isBuilt, isBuilt ? "1/1" : "0/1"};
    }
    case QuenmarkConfig::PlotTriggerType::gdpAndProductNumber: {
      const int32_t count = buildings.GetCurUnlockPbNum();
      // A count of 3 against 5 gives 3/5 and is not reached; 5 or more is.
      return {count >= limit.BuildingNumber, std::to_string(count) + "/" + std::to_string(limit.BuildingNumber)};
    }
  }
  // Any other trigger counts as not reached and has no progress text, so IsDone is false for it.
  return {};
}

}  // namespace

bool TopInfoController::IsDone(const QuenmarkConfig::PlotDefine& plot) {
  const TokenNum gdp = SystemControl::Get<PlayerSystem>()->GetGdp();
  // Both have to hold. A building goal at 1/1 with a GDP of 50 against a target of 80 is not done;
  // for a plain GDP goal the two tests are the same.
  return Judge(plot, gdp).isTarget && gdp >= std::to_string(plot.LimitCond.TargetGDP);
}

void TopInfoController::UpdateTipsText(const QuenmarkConfig::PlotDefine* plot, bool isReward) {
  if (!UITopInfoView) return;
  // The old loop goes first, also when no task is left: otherwise it would play on over a finished
  // task, and each judgement could add another one.
  Timer::Cancel(successAniTimer);
  // Reset before the early return, so that no finished state outlives the last task.
  plotResult = false;
  UIPlotInfoModel& plots = *PlotsController::Instance().uiPlotInfoModel;
  if (!plot) {
    UITopInfoView->plotsInfoObj->SetActive(false);
    return plots.CheckRedDot(false);
  }

  const TokenNum gdp = SystemControl::Get<PlayerSystem>()->GetGdp();
  const Judgement judgement = Judge(*plot, gdp);
  // The colour follows the counted goal alone, so the tip can be green while plotResult is still
  // false for want of GDP.
  const std::string colour = judgement.isTarget ? "#00ff1e" : "#ff5a5a";
  const std::string text = plot->uiTargetSketch + "<color=" + colour + ">(" + judgement.progress + ")</color>";
  // A new task squeezes the old text away; a mere recount writes straight over it.
  if (isReward) {
    UITopInfoView->effect->Clear();
    UITopInfoView->ChangeText(text);
  } else {
    UITopInfoView->UpdateText(text);
  }

  plotResult = IsDone(*plot);
  if (plotResult) {
    UITopInfoView->OnPlayPlotTaskAniLoop();
    if (!UITopInfoView->effect->Playing()) UITopInfoView->effect->Play();
  } else {
    UITopInfoView->StopPlotTaskAni();
    // Until the task is done, a looped timer repeats the single animation; the next judgement
    // cancels it.
    successAniTimer =
        Timer::Register(UITopInfoView, 10, [this] { UITopInfoView->OnPlayPlotTaskAniOnce(); }, {.isLooped = true});
  }
  plots.CheckRedDot(plotResult);
}
