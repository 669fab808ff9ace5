#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

enum class ManoType : int32_t;

// The business hub: three tabs, each with the page of another feature. Opened with the ManoType of the first tab to
// show.
//
// A page is a NonFixed form that stretches to `parent`, has no close button and sends its own requests. The hub owns
// its onEnteredAction and onClosedAction. When the player leaves by the menu, a page only gets OnDisable.
class UIManoView : public UIBase {
 public:
  engine::Ref<MyButton> econBtn;
  engine::Ref<MyButton> beautyBtn;
  engine::Ref<MyButton> merchantBtn;
  engine::Ref<engine::Node> eComLockObj;
  engine::Ref<engine::Node> beautyLockObj;
  engine::Ref<engine::Node> explorLockObj;
  engine::Ref<engine::Node> parent;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  struct Tab {
    ManoType type;
    MyButton* button;
    engine::Node* lock;
    const char* page;
    bool isBuilt;  // the building that it belongs to
  };

  std::vector<Tab> Tabs() const;  // in the order of ManoType
  void OnEcomBuilding();
  void SwitchTo(ManoType tab);
  void RefreshTabs();
  void ShowPage();

  engine::Ref<UIBase> cacheUIBase;  // the page last shown; it may be closing
  ManoType curUIBaseState{};        // the tab last chosen
  bool isTabChosen = false;
};
