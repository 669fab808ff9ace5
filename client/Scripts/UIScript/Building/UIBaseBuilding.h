#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"

class MyButton;
namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

// A building as it stands in the city, with what can be done to it. It is opened with the id of its row.
class UIBaseBuilding : public UIBase {
 public:
  engine::Node* parentRectTransform() const { return node->Parent(); }  // the place in the city
  int32_t buildId = 0;
  int32_t buildTypeId = 0;
  engine::Ref<engine::Label> buildingName;
  engine::Ref<MyButton> updateBtn;    // shown while the next step is allowed
  engine::Ref<engine::Node> topMark;  // in its place at the last stage
  std::shared_ptr<const engine::Sprite> normalSprite;
  std::shared_ptr<const engine::Sprite> transferSprite;  // for a stage change
  engine::Ref<engine::Image> buildingImage;
  engine::Ref<engine::Node> baseInfo;  // covers the picture

  // From a stage change on until its rewards are shown.
  static bool UpgradeAnimationState();
  static void SetUpgradeAnimationState(bool state);

  void Awake() override;
  void Refresh() override;

  virtual void UpdateView(MyButton* myButton) = 0;  // the upgrade button was pressed
  virtual void BuildTransfomistion(int32_t id);     // it has a new row
  virtual void BuildTransfomistionUpdateUI();

  void RefreshUpGradeBtnView();
  void GDPRefreshUpGradeBtnView();
  void ChangedSpine();                // shows the picture of the present row
  void ChangedSpine(bool isBuildUp);  // the same with smoke, or with the effect of the whole town
  void TransferBtnSetActive(bool isTransfer);
  void SetSizeDelta();

 private:
  void ShowTownUpdate();
};
