#pragma once

#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;
struct PetItemInfo;
namespace engine {
class ListView;
}

class UIHeadBookView : public UIBase {
 public:
  engine::Ref<engine::ListView> handScrollView;
  engine::Ref<MyButton> CloseBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void Redraw();  // after a change of the book; the list stays where it is

 private:
  void ListPlaces();
  std::vector<std::shared_ptr<PetItemInfo>> places;  // null where a level's last row has none
};
