#pragma once

#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"

namespace QuenmarkConfig {
struct ItemDefine;
}

// A gift button of the show's window: a tap spends one of its item to raise the chance of success.
class UILiveProps : public engine::Component {
 public:
  engine::Ref<MyButton> btn;
  engine::Ref<engine::Image> specialtyImage;
  engine::Ref<engine::Label> specialtyPrice;  // the gain that it promises
  engine::Ref<engine::Label> num;

  void Awake() override;
  void SetDefine(const QuenmarkConfig::ItemDefine& define);
  void CloseUI();  // lets go of the effect

 private:
  void RefreshNum();
  void OnButtonClicked();
  void ShowGiftEffect();

  const QuenmarkConfig::ItemDefine* itemDefine = nullptr;
  float curRisk = 0;
  quor::Loaded<engine::Template> effect;
  engine::Ref<engine::Node> livePropObj;  // the effect while it plays
};
