#include "client/Scripts/UIScript/Rune/RuneCell.h"

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/Rune/UIRuneView.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"

COMPONENT(RuneCell, engine::Component, FIELD(AvaterBtn), FIELD(Avater), FIELD(Name), FIELD(ProgressSlider),
          FIELD(ProgressText), FIELD(Desc), FIELD(Effe), FIELD(isGetImage), FIELD(CellBtn), FIELD(reddot))
COMPONENT(Rune_HDView, UIBase, FIELD(image), FIELD(button))

void ShowRuneProgress(const RuneInfo& rune, engine::Image& bar, engine::Label& counter) {
  bar.SetFillAmount(static_cast<float>(rune.Num) / static_cast<float>(rune.RuneDefine->TargetNum));
  counter.SetText(FormatText("{0} / {1}", rune.Num, rune.RuneDefine->TargetNum));
}

void RuneCell::SetData(const RuneInfo& info) {
  rune = &info;
  const QuenmarkConfig::RuneDefine& define = *rune->RuneDefine;
  UIUtils::ButtonAddListener(AvaterBtn, [this] { OnAvaterBtnClick(); });
  UIUtils::ButtonAddListener(CellBtn, [this] { UIRuneController::Instance().model.RuneComplete(rune->Order); });
  Avater->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(define.ID));
  Name->SetText(define.Name);
  Desc->SetText(define.TargetExplain);
  Effe->SetText(define.RewardExplain);
}

void RuneCell::UpdateData() {
  ShowRuneProgress(*rune, *ProgressSlider, *ProgressText);
  isGetImage->SetActive(rune->IsClaimed());
  CellBtn->node->SetActive(rune->IsComplete());
  reddot->SetActive(rune->IsComplete());
}

void RuneCell::OnAvaterBtnClick() const {
  if (UIRuneView* page = UIRuneController::Instance().view) page->HideHandForGood();
  std::shared_ptr<quor::AssetRequest> request;  // never released: a picture that was looked at stays loaded
  const auto picture = quor::Assets::LoadAsset<engine::Sprite>(rune->RuneDefine->HD_Path, request);
  UIManager::Instance().ShowUIForms("Rune_HDView", picture ? std::any(picture) : std::any());
}

void Rune_HDView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(button, [this] { CloseUIBase(); });
}

void Rune_HDView::Refresh() {
  if (const auto* picture = Data<std::shared_ptr<const engine::Sprite>>()) image->SetSprite(*picture);
}
