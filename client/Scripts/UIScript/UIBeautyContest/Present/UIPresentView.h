#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "tables/Values.h"

// A gift's cell. Switching it on sends the gift; it takes no second tap until it is filled again.
class UIPresentItem : public engine::Component {
 public:
  engine::Ref<MyToggle> selfToggle;
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> number;
  engine::Ref<engine::Label> popValue;
  QuenmarkConfig::RewardItem Data;

  void Awake() override;
  void SetItemDisplay(const QuenmarkConfig::RewardItem& item);

 private:
  void OnPresentSelected(bool isOn);
};

// The gift panel of a match, which goes on meanwhile.
class UIPresentView : public UIBase {
 public:
  engine::Ref<MyButton> backBtn;
  std::vector<engine::Ref<UIPresentItem>> presentItems;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void ShowPresents();  // also switches all cells off, without sending
  void Close();
};
