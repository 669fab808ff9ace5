#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/scene/Node.h"

// What forms do with their buttons, pictures and nodes. A missing argument is an error line and changes nothing.
class UIUtils {
 public:
  // Of letters, whose outline sets them off.
  static constexpr engine::Color gainColor{0, 1, 0, 1};
  static constexpr engine::Color lossColor{1, 0, 0, 1};

  static void TransSetParent(engine::Node* node, engine::Node* target, bool worldStays);
  static void GameObjectSetParent(engine::Node* node, engine::Node* parent, bool worldPositionStays);
  static void SetFXEffectToEffectLayer(engine::Node* effect);
  static void ChangeSpriteToImage(engine::Image* image, std::shared_ptr<const engine::Sprite> sprite);
  static void TransformReset(engine::Node* node);  // in its parent's middle, upright and in full size
  static void ClearAllChildren(engine::Node* node);
  static void SetActive(bool isActive, std::initializer_list<engine::Node*> nodes) {
    for (engine::Node* node : nodes) node->SetActive(isActive);
  }

  // `func` becomes the control's only listener from code. It is skipped once `btn` is destroyed.
  static void ButtonAddListener(MyButton* btn, std::function<void()> func);
  static void ButtonAddListener(MyButton* btn, std::function<void(MyButton*)> func);
  static void ButtonRemoveListener(MyButton* btn);
  static void ToggleAddListener(MyToggle* tgl, std::function<void(bool)> func);

  // Pauses every button that could be pressed now, and allows just those again.
  static void TutorialPauseAllButtonClick();
  static void TutorialAllowAllButtonClick();

 private:
  static std::vector<engine::Ref<MyButton>>& ButtonsCache();
  static std::vector<engine::Ref<MyButton>>& PauseButtonCache();
};
