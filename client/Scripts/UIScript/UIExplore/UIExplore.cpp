#include "client/Scripts/UIScript/UIExplore/UIExplore.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(UIExplore, UIBase, FIELD(TeamCountTxt), FIELD(ContentTrans), FIELD(MemberBtn))

static constexpr int32_t stageCount = 5;

void UIExplore::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(MemberBtn, [] { UIManager::Instance().ShowUIForms("UIExploreMember"); });
}

void UIExplore::SetViewToControl() { ExploreController::Instance().UIExplore = this; }

void UIExplore::Refresh() { ExploreController::Instance().Reload(); }

void UIExplore::RefreshView() {
  SetExploreStageData();
  RefreshTeamView();
}

void UIExplore::RefreshTeamView() {
  TeamCountTxt->SetText(Localization::Get("ExploreTeamCount", Explorers().AllTeamsDic.size(), stageCount));
}

std::vector<ExploreStage*> UIExplore::Stages() const { return ContentTrans->GetAllInChildren<ExploreStage>(true); }

void UIExplore::SetExploreStageData() {
  if (ContentTrans->ChildCount() == 0) CreateStages();
  const auto& teams = Explorers().AllTeamsDic;
  uint32_t teamID = 0;
  for (ExploreStage* stage : Stages()) {
    stage->InitStageData(++teamID);
    if (const auto team = teams.find(teamID); team != teams.end()) stage->SetStageTeamData(team->second);
  }
}

void UIExplore::CreateStages() {
  const std::string& path = ConfigHelper::General(QuenmarkConfig::GeneralType::Explore).String_Arg0;
  exploreStageItem = quor::Loaded<engine::Template>(path);
  if (!exploreStageItem) return;
  for (int32_t id = 1; id <= stageCount; ++id) {
    exploreStageItem->Instantiate(ContentTrans)->name = FormatText("Stage{0}", id);
  }
}
