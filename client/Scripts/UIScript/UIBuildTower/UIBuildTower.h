#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"

class MyButton;
class Timer;
struct TowerFriend;
namespace engine {
class Image;
class Label;
class ListItem;
class ListView;
}  // namespace engine

// The tower screen: a list of floors in front of a list of background strips, with one set of panels for the own tower
// and one for the friends'. BuildTowerModel opens it and tells it what to show.
class UIBuildTower : public UIBase {
 public:
  engine::Ref<MyButton> closeBtn, explainBtn, friendBtn, buildTowerBtn, friendTowerBtn, selfTowerBtn, helpBtn;
  engine::Ref<engine::Label> txtTowerTitle, txtTowerCount, txtFriendTowerCount, txtCurEarningMsg, helpNumTxt;
  engine::Ref<engine::ListView> mLoopListView, mLoopListViewBG;
  engine::Ref<engine::Image> maskImg;  // keeps a low tower from being dragged
  engine::Ref<engine::Node> topSelfGo, bottomSelfGo, topFriendGo, bottomFriendGo;
  engine::Ref<engine::Node> topFriendContent;
  engine::Ref<engine::Node> buildTowerEffectStartTrans, buildTowerEffectEndTrans, earningTrans;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void Update() override;
  void OnDisable() override;
  void OnClosed() override;

  void SetTopActive(bool isActive);  // true: the panels of the own tower
  void SetLoopListView();            // shows the model's tower, a tall one at its top

  void RefreshTowerCount(int32_t tower);
  void SetCurAddition();
  void SetBuildBtnActive(bool isActive);
  void ShowBuild();                // on the floor under construction
  void SetBuildTowerEffectData();  // the bonus flies from the new floor to its label

  void SetFriendData(engine::Node& friendGo, const TowerFriend& data, int32_t index);  // fills a head
  void InitFriendData(const TowerFriend& data, int32_t index);  // points marker, title and help button at this friend
  void ScrollToFirstHead();
  void SetHelpNum(int32_t helpNum);
  void SetHelpBtnActive(bool isActive);

 private:
  void ClickFriendBtn();
  void ClickSelfTowerBtn();
  void ClickBuildTowerBtn();
  void RefreshTower();
  void BuildTowerShake();
  engine::ListItem* OnGetItemByIndex(int index);
  engine::ListItem* OnGetItemBGByIndex(int index);
  void SetTowerData(engine::Node& itemTower, int towerIndex);
  engine::Node* MakeConstruction(engine::Node& itemTower);

  std::shared_ptr<Timer> soundTimer;
  quor::Loaded<engine::Template> _assetRequestTower;  // the construction animation
  int cacheIndex = 0;                                 // of the cell filled last
};
