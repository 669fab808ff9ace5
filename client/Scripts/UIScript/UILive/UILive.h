#pragma once

#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Pool.h"
#include "engine/widgets/ScrollView.h"

class Carousel;
class UILiveBarrage;
class UILiveEnter;
class UILiveProps;
namespace QuenmarkConfig {
struct LinesDefine;
}

// The window of a running show. It only presents what LiveModel tells it, and the settlement closes it.
class UILive : public UIBase {
 public:
  engine::Ref<engine::Image> BGImage_1;
  engine::Ref<engine::Figure> skeletonGraphic;  // the host
  engine::Ref<engine::Label> UiTimeTxt;
  engine::Ref<engine::Label> finalCountTxt;  // the last seconds once more, in large
  engine::Ref<engine::Label> peopleNumTxt;

  engine::Ref<engine::ClipPlayer> dialogueAni;
  engine::Ref<engine::Label> dialogueTxt;
  float dialogueSpeed = 1;  // seconds in which a line is typed
  engine::Ease dialogueEase = engine::Ease::Linear;

  engine::Ref<engine::ScrollView> scrollRect;  // the barrage
  engine::Ref<engine::Pool> spawnPool;
  engine::Ref<engine::Node> contentNode;
  engine::Ref<UILiveEnter> uiLiveEnter;

  engine::Ref<engine::Label> riskValueTxt;  // the chance of success
  engine::Ref<engine::ClipPlayer> curRiskAnimation;
  engine::Ref<engine::Pool> riskTxtPool;  // a gift's gain flies from reduceRiskTxt to endPosRect
  engine::Ref<engine::Node> reduceRiskTxt;
  engine::Ref<engine::Node> endPosRect;

  std::vector<engine::Ref<UILiveProps>> livePropsList;
  engine::Ref<engine::Node> spineParent;  // of the gifts' effects
  engine::Ref<engine::Node> Hand;
  engine::Ref<MyButton> adsBtn;

  engine::Ref<Carousel> uiLiveCarousel;
  engine::Ref<engine::Node> uiliveSpecialtyPrefab;

  static constexpr const char* handSetting = "LiveHand";  // present once a gift was tapped

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnExit() override;
  void OnClosing() override;
  void OnClosed() override;

  void RefreshTime(int32_t time);
  void ShowFinalCount(int32_t time);
  void RefreshDialogueTxt(const QuenmarkConfig::LinesDefine& line);
  void SendBarrage(const std::string& usrName, const std::string& contentTxt, const std::string& usrNameColor);
  void SendGift(const std::string& giftName);
  void EnterLive(const std::string& usrName);
  void RefreshPeopleNumber(int32_t curValue, int32_t targetValue);
  void FlyReduceRiskValue(float value);  // the chance is redrawn when it arrives
  void RefreshRisk();
  void ShowHand();

  void DiamondCallBack();  // a boost was paid
  void AdsCallBack();      // the server has granted one

 private:
  void LoadLiveProps();
  void RefreshLiveSpecialtyList();
  void ShowHost();
  UILiveBarrage* LoadBarrage();
  engine::Job RefreshScrollRect();
  engine::Job PlayExitAni();
  void OnSpvsrSkinChanged(int32_t spvsrID);

  quor::Loaded<engine::Sprite> background;
  float _curValue = 0;  // the chance that the count has reached
};
