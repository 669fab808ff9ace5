#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"

class UIHiddenSpvsr;

// The contest's page of the business hub: three stages, and below them the wins towards the hidden supervisor.
class UIBeautyStageView : public UIBase {
 public:
  // By stage. A locked stage's cover takes the touches of its button.
  std::vector<engine::Ref<MyButton>> enrollBtn;
  std::vector<engine::Ref<engine::Label>> stageGdpTxtList;
  std::vector<engine::Ref<engine::Label>> stageTitleTxtList;
  std::vector<engine::Ref<engine::Node>> stageMaskList;
  std::vector<engine::Ref<engine::Node>> stagePieces;  // each holds the icons of its stage's pieces

  engine::Ref<MyButton> hiddenBtn;  // holds the next three; hidden until the server has told the wins
  engine::Ref<engine::Label> spvsrDes;
  engine::Ref<engine::Label> spvsrProgress;
  engine::Ref<engine::Image> imgProgress;
  engine::Ref<UIHiddenSpvsr> spvsrInfo;
  engine::Ref<engine::ScrollView> scrollView;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

  void SetHiddenSpvsrBtn(int32_t winTimes, bool reward);

 private:
  void SetPieceDisplay(int32_t index);
  void SetEnrollBtnState();
  void SetSpvsrDisplay(int32_t winTimes);
  void OnEnrollBtnClicked(int32_t index);
  void OnHiddenBtnClicked();
};
