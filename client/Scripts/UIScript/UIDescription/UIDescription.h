#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

// One of the help texts. Opened with its DescriptionType; a std::string as the form's type takes the place of the
// table's text, but for `EcomDes`.
class UIDescription : public UIBase {
 public:
  engine::Ref<MyButton> confirmBtn;
  engine::Ref<engine::Label> contentTxt;
  engine::Ref<engine::Label> titleTxt;
  engine::Ref<engine::Node> Panel;

  void Awake() override;
  void Refresh() override;

 private:
  void FitWindow();
  float tallest = 0;  // the window in its template
};
