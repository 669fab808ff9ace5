#pragma once

#include <functional>
#include <optional>

#include "client/Scripts/UIScript/UICommon/UIPurchase.h"
#include "client/Scripts/UIScript/UIECom/Specialty/Specialty.h"

// Buys a number of one good for gold. Opened with the offer, a Specialty.
class UISpecialtyPurchase : public UIPurchase {
 public:
  engine::Ref<engine::Label> spcNameTxt;
  engine::Ref<engine::Node> tutorialHand;
  std::function<void()> AddSpecialtyCallBack;  // completes the last purchase when the server has granted it

  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;
  void ShowTutorialHand();  // until the slider moves

 private:
  void OnSliderChanged(float value) override;
  void OnPurchaseBtnClicked() override;
  void Close() override;
  TokenNum CalculateCost() const;

  std::optional<Specialty> specialty;
};
