#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"
#include "tables/Values.h"

class PageDots;

// The secret shop: its conditions while it is locked, then its goods in pages.
class UISecretShopView : public UIBase {
 public:
  engine::Ref<MyButton> closeBtn;
  engine::Ref<MyButton> buyBtn;
  engine::Ref<engine::Node> lockScene;
  engine::Ref<engine::Node> unlcokScene;
  engine::Ref<engine::Image> LockSceneBGImage;
  engine::Ref<engine::Image> UnlockSceneBGImage;
  engine::Ref<engine::Label> txtDiamond;

  // The selected goods and their supervisor.
  engine::Ref<engine::Node> InfoPanel;
  engine::Ref<engine::Label> desName;
  engine::Ref<engine::Label> cost;
  engine::Ref<engine::Image> PieceIcon;
  engine::Ref<engine::Label> LV;
  engine::Ref<engine::Label> ProgressText;
  engine::Ref<engine::Image> PieceSlider;

  engine::Ref<engine::ToggleGroup> toggleGroup;
  engine::Ref<engine::ListView> loopListView;
  engine::Ref<PageDots> pageDots;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

  void RefreshDisplay(int32_t id);  // a row of SecretShopItem; -1 hides the panel

 private:
  void ShowScene(bool unlock);
  void TitleRefresh();
  void SetInfoPanel(int32_t itemID);
  void RefreshPieces();
  void OnBuyBtnClicked();
  void OnCloseBtnClicked();

  void RefreshShopItemLst();
  int PageCount() const;
  void LoopListViewInit();
  void RefreshShopPages();
  engine::ListItem* OnGetItemByIndex(int pageIndex);

  std::vector<QuenmarkConfig::RewardItem> _shopItems;
  quor::Loaded<engine::Sprite> background;  // of the shown scene, while the form is open
};
