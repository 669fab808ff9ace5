/*
 * Declares a list row that shows one daily task and sends its claim; its widgets are registered in
 * UITaskItem.cpp.
 */
#pragma once

#include "engine/scene/Component.h"

class MyButton;
struct UITaskItemData;
// Declared without its values, which is enough to pass it by value; the enumerators are in
// UITaskModel.h.
enum class MyButtonFlag;
namespace engine {
class Image;
class Label;
}  // namespace engine

// A row of the list of daily tasks.
class UITaskItem : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Label> desc;
  engine::Ref<engine::Image> progress;
  engine::Ref<engine::Label> progressText;
  engine::Ref<MyButton> myButton;
  engine::Ref<engine::Label> btnText;
  engine::Ref<engine::Label> txtRewardsNum;
  engine::Ref<engine::Node> redPoint;

  void InitTaskItem(const UITaskItemData& data);

 private:
  void ChangeButtonFlag(MyButtonFlag flag);
};
