#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;
class RuneCell;
class SpineAnimationTool;
class Timer;
namespace engine {
class Image;
class Label;
}  // namespace engine

// Covers the rune page while the eight runes melt into the ninth.
class UIComposePanel : public engine::Component {
 public:
  engine::Ref<MyButton> ComposeBtn;  // only keeps taps from the page

  // Shows the panel, and calls back when its animation is over, even if the window has closed by then.
  void Play(std::function<void()> callBack);
};

// The rune page of the task window: a cell for each rune, and the combined rune above them.
class UIRuneView : public UIBase {
 public:
  engine::Ref<engine::Node> HandObj;
  engine::Ref<RuneCell> cell;  // copied for each rune
  engine::Ref<engine::Node> parent;
  engine::Ref<MyButton> CellBtn;
  engine::Ref<engine::Image> progress;
  engine::Ref<engine::Label> progressText;
  engine::Ref<engine::Label> effectText;
  engine::Ref<engine::Node> isGetObj;
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<UIComposePanel> ComposePanel;
  engine::Ref<SpineAnimationTool> guard;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void SetViewToControl() override;
  void Refresh() override {}

  void UpdateData();
  void HideHandForGood();

 private:
  void CreateCells();
  void GuardEats();

  std::vector<engine::Ref<RuneCell>> runeCells;
  std::shared_ptr<Timer> registerIntervalTimer;
};
