#include "client/Scripts/UIScript/UIIslandDevelopment/IslandPanels.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

COMPONENT(LockTipsWindow, engine::Component, FIELD(buildName), FIELD(buildMask), FIELD(GDPText), FIELD(GDPMask),
          FIELD(chapterName), FIELD(chapterMask))
COMPONENT(UIIslandInfoPanel, engine::Component, FIELD(_name), FIELD(level), FIELD(fragment),
          FIELD(cumulativeConsumption), FIELD(curlevel), FIELD(nextLevel), FIELD(curProfit), FIELD(nextProfit),
          FIELD(curfragment), FIELD(nextFragment), FIELD(CloseBtn))

std::string DailyFragmentsText(const QuenmarkConfig::IslandLevelDefine& level) {
  return std::to_string(level.PiecesNum.front().ItemNumber);
}

void LockTipsWindow::Init(const UIIslandDevelopmentModel& model) {
  const auto& names = ConfigHelper::General(QuenmarkConfig::GeneralType::IslandUnlock).stringList_Arg0;
  const std::string secret = "?????";
  const bool hasCommittee = model.IsCondition1Unlocked();
  const bool hasGdp = hasCommittee && model.IsCondition3Unlocked();
  buildName->SetText(names[0]);
  buildMask->SetActive(hasCommittee);
  GDPText->SetText(hasCommittee ? names[2] : secret);
  GDPMask->SetActive(hasGdp);
  chapterName->SetText(hasGdp ? names[1] : secret);
  chapterMask->SetActive(hasGdp && model.IsCondition2Unlocked());
}

static void ShowLevelColumn(const QuenmarkConfig::IslandLevelDefine* row, engine::Label* level, engine::Label* profit,
                            engine::Label* fragments) {
  const std::string beyondTop = Localization::Get("IslandMax");
  level->SetText(row ? std::to_string(row->CurrentLevel) : beyondTop);
  profit->SetText(row ? FloatTools::PercentText(row->AdditionalNum) + "%" : beyondTop);
  fragments->SetText(row ? DailyFragmentsText(*row) : beyondTop);
}

void UIIslandInfoPanel::Awake() {
  UIUtils::ButtonAddListener(CloseBtn, [this] { node->SetActive(false); });
}

void UIIslandInfoPanel::OnEnable() {
  const UIIslandDevelopmentModel& model = UIIslandDevelopmentController::Instance().model;
  const auto* curDefine = model.GetCurIslandLevelDefine();
  if (!curDefine) return;
  _name->SetText(Localization::Get("IsLandName"));
  level->SetText(std::to_string(model.Level));
  fragment->SetText(DailyFragmentsText(*curDefine));
  cumulativeConsumption->SetText(std::to_string(model.cumulativeConsumption));
  ShowLevelColumn(curDefine, curlevel, curProfit, curfragment);
  ShowLevelColumn(model.GetNextIslandLevelDefine(), nextLevel, nextProfit, nextFragment);
}
