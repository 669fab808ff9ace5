#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

class MyButton;
namespace engine {
class Image;
class Label;
}  // namespace engine
namespace QuenmarkConfig {
struct AtlasStructure;
struct PlotPeopleDefine;
}  // namespace QuenmarkConfig

// The form of the dialogue player: one speaker at a time, on the left or on the right, whose line is typed out.
class UITalkView : public UIBase {
 public:
  static constexpr float clickInterval = 0.5f;  // seconds between two accepted steps

  engine::Ref<engine::Node> Content;
  engine::Ref<engine::Node> leftNode, rightNode;
  engine::Ref<engine::Image> leftImage, rightImage;         // still portraits
  engine::Ref<engine::Node> leftSpineNode, rightSpineNode;  // hold the moving ones
  engine::Ref<engine::Label> leftNameText, rightNameText;
  engine::Ref<engine::Label> leftContentText, rightContentText;
  engine::Ref<MyButton> nextBtn;
  engine::Ref<MyButton> skipBtn;
  float talkSpeed = 1;  // seconds for a whole line
  engine::Ease talkEase = engine::Ease::Linear;
  double nextClickTime = -1;  // steps until then are refused

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosing() override;

  // Starts to type a line, or completes the one that is being typed. `stateID` is the side: 0 left, 1 right.
  void TalkLogic(int32_t stateID, const std::string& roleName, const std::string& talkStr, int32_t plotPeopleID);
  void TalkLogic(int32_t stateID, const std::string& roleName, const std::string& talkStr,
                 const QuenmarkConfig::AtlasStructure& spritePath);
  void ResetTime();
  engine::Node* FindCachePrefab(const QuenmarkConfig::PlotPeopleDefine& speaker) const;  // null until it is loaded

 private:
  struct Side {
    engine::Node* node;
    engine::Image* image;
    engine::Node* spineNode;
    engine::Label* nameText;
    engine::Label* contentText;
  };
  struct Portrait {
    engine::Ref<engine::Node> object;
    std::shared_ptr<quor::AssetRequest> request;
  };

  Side SideOf(bool isLeft) const;
  void ShowLine(int32_t stateID, const std::string& roleName, const std::string& talkStr,
                const QuenmarkConfig::PlotPeopleDefine* speaker);
  void SetContentText(const Side& side, const std::string& roleName, const std::string& talkStr);
  void DoTextDone();
  void ChangeIsSkip();

  void ChangeImage(const Side& side, const QuenmarkConfig::PlotPeopleDefine* speaker);
  void ShowStill(const Side& side, const QuenmarkConfig::AtlasStructure& spritePath);
  engine::Node* GetPrefabSpine(const QuenmarkConfig::PlotPeopleDefine& speaker);
  void DestroyPortraits();

  engine::Tween tween;                        // runs while a line is being typed
  std::map<std::string, Portrait> portraits;  // kept while the form is open
};
