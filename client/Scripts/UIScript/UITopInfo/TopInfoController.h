#pragma once

#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "engine/base/Object.h"

class Timer;
class UITopInfoView;
namespace engine {
class Sprite;
}
namespace QuenmarkConfig {
struct PlotDefine;
}

// Keeps the top bar up to date, and judges the present main task.
class TopInfoController : public BaseController<TopInfoController> {
 public:
  engine::Ref<::UITopInfoView> UITopInfoView;  // null until the first screens are opened
  bool plotResult = false;                     // the present task can be settled
  std::shared_ptr<Timer> successAniTimer;

  void Init();
  void InitTopInfoView();
  void TopInfoFormRefresh();
  void UpdateCommitteeHead(std::shared_ptr<const engine::Sprite> buildingSprite);  // null: that of its level
  void ShowTitleImage(bool isShow);  // the village button and the currencies, which a purchase covers

  static bool IsDone(const QuenmarkConfig::PlotDefine& plot);
  // Judges a task and shows it; null at the end of all tasks. `isReward`: the one before was just settled.
  void UpdateTipsText(const QuenmarkConfig::PlotDefine* plot, bool isReward);
  // The same for the present task, after something has changed that it may wait for.
  void JudgePlot();

 private:
  void GoldChange();
  void DiamondChange();
  void GdpChange();
  void TitleChange();
};
