#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/widgets/ListView.h"

class Supervisor;

// A cell of the wardrobe's carousel.
class SkinItem : public engine::Component {
 public:
  engine::Ref<engine::Node> contentRootObj;
  engine::Ref<engine::Node> mask;  // over a skin that isn't owned
  engine::Ref<MyButton> selfBtn;
  engine::Ref<engine::Figure> skinSkeleton;
  engine::Ref<engine::Node> SkinPropertyObj;
  engine::Ref<engine::Label> SkinPropertyTxt;
  engine::Ref<engine::Node> redDotImage;
  int index = 0;  // its slot in the carousel

  void AddListener(int slot);
  void RemoveListener();
  void SetSkeleton(std::shared_ptr<const engine::FigureData> data, const std::string& skinName, int32_t skinID);
  void OnSelfBtnClicked() const;
};

// The wardrobe of SkinController's supervisor: a carousel of its three skins, of which the one in the middle is tried
// on, bought or worn. A blank slot at either end lets each skin reach the middle.
class UISkinView : public UIBase {
 public:
  engine::Ref<MyButton> backBtn;
  engine::Ref<MyButton> buyBtn;
  engine::Ref<MyButton> changeBtn;
  engine::Ref<engine::Node> spineRoot;
  engine::Ref<engine::Node> wearedReminder;
  engine::Ref<engine::ListView> loopListView;
  engine::Ref<engine::Image> costImage;
  engine::Ref<engine::Label> cost;
  engine::Ref<engine::Figure> curtainSkeleton;
  engine::Ref<engine::Label> txtDiamond;
  engine::Ref<engine::Label> txtPiece;
  engine::Ref<engine::Image> BgImage;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void LateUpdate() override;
  void OnClosed() override;

  void Redraw();  // cells, buttons and balances, if it is open; the selection stays
  void OnJumpBtnClicked(int itemIndex);

  // The server's answers, which have to be for the selection.
  void OnUnlockSkinSuccess(int32_t resSpvsrID, int32_t resSkinID);
  void OnSkinChangedSuccess(int32_t resSpvsrID, int32_t resSkinID);

 private:
  static constexpr int offsetLeft = 1;  // blank slots before the first skin

  void OpenCurtain();
  void LoadSkinsData();
  engine::Job DelaySetSelected();
  engine::ListItem* OnGetItemByIndex(int index);
  void OnEndDrag();
  void ShowSelection();
  void RefreshCurrentSpine(int32_t skinID);
  void ClearBtnState();
  void SetBtnState();
  void TitleRefresh();
  void OnBuyBtnClicked();
  void OnChangeBtnClicked();
  void LogMismatch(int32_t resSpvsrID, int32_t resSkinID) const;
  int SkinCount() const { return static_cast<int>(skinIDs.size()); }
  int32_t CurrentSkin() const;  // 0 before the first selection

  Supervisor* _supervisor = nullptr;
  std::vector<int32_t> skinIDs;  // in the carousel's order
  int curSkinIndex = -1;
  std::shared_ptr<quor::AssetRequest> bgAssetRequest;
};
