#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailView.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/UISupervisor.h"
#include "client/Scripts/RedDotOptimized/ReddotUI.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UISpvsrDetailView, UISupervisorBase, FIELD(backBtn), FIELD(levelUpBtn), FIELD(skinBtn), FIELD(levelUpTxt),
          FIELD(hint), FIELD(lvList), FIELD(additions), FIELD(risks), FIELD(building), FIELD(pieceSprite),
          FIELD(numProgress), FIELD(picProgress), FIELD(rank), FIELD(_reddotUI))

void UISpvsrDetailView::Awake() {
  UISupervisorBase::Awake();
  UIUtils::ButtonAddListener(backBtn, [this] { Close(); });
  UIUtils::ButtonAddListener(levelUpBtn, [this] { NetWorkRequest::UpGradeSupervisor(supervisor->ID); });
  UIUtils::ButtonAddListener(skinBtn, [this] { OnSkinChangeBtnClicked(); });
  onEnteredAction = [this] {
    if (TutorialController::Instance().isWeakGuide) TutorialController::Instance().OnStart(skinBtn, {});
  };
}

void UISpvsrDetailView::SetViewToControl() { UISpvsrDetailController::Instance().spvsrView = this; }

void UISpvsrDetailView::Refresh() {
  const int32_t id = UISpvsrDetailController::Instance().spvsrModel->spvsrID;
  Supervisor* shown = SupervisorController::Instance().GetSupervisor(id);
  skinBtn->node->SetActive(shown && shown->Owned());
  if (!shown) return levelUpBtn->node->SetActive(false);

  _reddotUI->Path = "Supervisor/Skin" + ToText(id);
  _reddotUI->RegisterPath();
  ShowSupervisor(*shown);
  rank->SetSprite(shown->rankImage);
  SetCharData();
  SetOnWork();
  UIUtils::ChangeSpriteToImage(pieceSprite, shown->PieceSprite);
  ShowPieceProgress(*shown, *numProgress, *picProgress);
  SetLevelUpBtn();
}

void UISpvsrDetailView::OnClosed() {
  UISupervisorBase::OnClosed();
  _reddotUI->UnRegisterPath();
}

void UISpvsrDetailView::SetCharData() {
  const UISpvsrDetailModel& model = *UISpvsrDetailController::Instance().spvsrModel;
  for (size_t row = 0; row < std::min({lvList.size(), additions.size(), risks.size()}); ++row) {
    const size_t level = static_cast<size_t>(supervisor->Level) + row;
    if (level == 0 || level > model.Levels.size()) {
      const std::string text = Localization::Get(level == 0 ? "SpvsrLocked" : "MaxLevel");
      for (const auto& label : {lvList[row], additions[row], risks[row]}) label->SetText(text);
      continue;
    }
    lvList[row]->SetText(ToText(model.Levels[level - 1]));
    additions[row]->SetText(FloatTools::StandardizedPercentValue(model.Additions[level - 1]));
    risks[row]->SetText(FloatTools::StandardizedPercentValue(model.Risks[level - 1]));
  }
}

void UISpvsrDetailView::SetOnWork() {
  const int32_t typeID = supervisor->BuildingTypeID;
  building->SetText(typeID ? Buildings().GetPbNameByTypeId(typeID) : Localization::Get("Idle"));
}

void UISpvsrDetailView::SetLevelUpBtn() {
  const SupervisorController& roster = SupervisorController::Instance();
  const bool isAtTop = supervisor->Level >= roster.MaxLevel;
  const bool canUpgrade = !isAtTop && roster.CanThisSpvsrUpgrade(*supervisor);
  const std::string action = Localization::Get(supervisor->Owned() ? "SpvsrLevelUp" : "SpvsrUnlock");
  levelUpBtn->node->SetActive(canUpgrade);
  levelUpTxt->SetText(action);
  hint->node->SetActive(!canUpgrade);
  const int32_t missing = supervisor->PieceMax - supervisor->PieceNum;
  hint->SetText(isAtTop ? Localization::Get("LevelMax") : Localization::Get("SpvsrPiecesMissing", missing, action));
}

void UISpvsrDetailView::OnSkinChangeBtnClicked() {
  MyLog::Log("换装按钮点击");
  SkinController::Instance().Supervisor = supervisor;
  UIManager::Instance().ShowUIForms("UISkinView");
}

void UISpvsrDetailView::Close() {
  MyLog::Log("Back clicked!");
  CloseUIBase();
}
