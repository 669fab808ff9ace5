#pragma once

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;
struct RuneInfo;
namespace engine {
class Image;
class Label;
}  // namespace engine

// One rune on the rune page: its goal, its effect and the button that claims it.
class RuneCell : public engine::Component {
 public:
  engine::Ref<MyButton> AvaterBtn;
  engine::Ref<engine::Image> Avater;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Image> ProgressSlider;
  engine::Ref<engine::Label> ProgressText;
  engine::Ref<engine::Label> Desc;
  engine::Ref<engine::Label> Effe;
  engine::Ref<engine::Node> isGetImage;
  engine::Ref<MyButton> CellBtn;
  engine::Ref<engine::Node> reddot;

  void SetData(const RuneInfo& info);  // the model's own record
  void UpdateData();

 private:
  void OnAvaterBtnClick() const;

  const RuneInfo* rune = nullptr;
};

// A rune's large picture. Opened with a shared_ptr<const Sprite>; without one it keeps the picture that it has.
class Rune_HDView : public UIBase {
 public:
  engine::Ref<engine::Image> image;
  engine::Ref<MyButton> button;

  void Awake() override;
  void Refresh() override;
};

void ShowRuneProgress(const RuneInfo& rune, engine::Image& bar, engine::Label& counter);
