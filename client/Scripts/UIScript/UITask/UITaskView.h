#pragma once

#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;
namespace engine {
class ClipPlayer;
class Figure;
class Image;
class Label;
class ListView;
class Particles;
}  // namespace engine

// The task page of the task window: the day's list, its chest, and the hidden task.
class UITaskView : public UIBase {
 public:
  engine::Ref<engine::ListView> viewList;
  engine::Ref<MyButton> closeButton;

  // The chest above the list.
  engine::Ref<engine::Label> chestText;
  engine::Ref<engine::Image> chestProgressImage;
  engine::Ref<engine::Label> progressText;
  engine::Ref<MyButton> chestButton;
  engine::Ref<engine::Node> showGetedChest;      // once all tasks are claimed
  engine::Ref<engine::Figure> revertGetedChest;  // asleep until then
  engine::Ref<engine::Particles> effectObj;
  engine::Ref<engine::Label> txtBoxMsg;
  engine::Ref<engine::Image> boxImg;
  engine::Ref<engine::ClipPlayer> boxAniamtion;
  engine::Ref<engine::ClipPlayer> boxWordAniamtion;

  // The panel that offers the chest, and the layer in which it opens.
  engine::Ref<engine::Node> showChestGo;
  engine::Ref<MyButton> highChestButton;
  engine::Ref<engine::Node> hightBoxGo;
  engine::Ref<engine::Node> showBoxGo;
  engine::Ref<engine::Figure> mHighSkg;

  // The hidden task.
  engine::Ref<engine::Node> HideTaskBG;
  engine::Ref<engine::Image> imgPicture;
  engine::Ref<engine::Image> imgHideTaskProgress;
  engine::Ref<engine::Label> txtHideTaskInfo;
  engine::Ref<engine::Label> txtHideTaskProgress;
  engine::Ref<MyButton> btnGetHideRewards;
  std::vector<engine::Ref<engine::Node>> imgRewardsPictureLst;  // each covers a part of the prize until its stage
  engine::Ref<engine::Node> finishHideTaskGo;
  engine::Ref<engine::Label> txtHideTaskEnd;

  void Awake() override;
  void OnEnable() override;
  void SetViewToControl() override;
  void Refresh() override {}

  void Redraw();                // sorts the list and shows it from its start
  void ShowClaimed(int index);  // the row keeps its place, and its rewards fly off
  void RefreshChest();
  void RefreshHideTaskView();

 private:
  void ClickChest();
  void HighRewards();
  void GetHighReward();
  void CloseShowBox();
};
