#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/motion/Tween.h"

class UIPVEFindPath;
namespace engine {
class ScrollView;
}

// The form of the chapter map. It holds all maps and shows that of the current chapter.
class UIPVEView : public UIBase {
 public:
  std::vector<engine::Ref<UIPVEFindPath>> maps;  // by a stage's mapPath, from 1
  engine::Ref<UIPVEFindPath> curFindPath;        // null until the progress is known
  engine::Ref<engine::ScrollView> Scroll;
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<MyButton> TypeBtn;
  engine::Ref<engine::Node> Player;  // the marker, which all maps share
  engine::Ref<engine::Node> Hand;
  engine::Ref<engine::Label> TitleName;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

  void ShowTutorialHand();     // until the first tap on a map
  void DismissTutorialHand();  // for good
  void ShowWalking(bool isMove);
  void DragScrollView(engine::Vector2 position);  // scrolls to a position of the map

 private:
  engine::Tween _tweener;
};
