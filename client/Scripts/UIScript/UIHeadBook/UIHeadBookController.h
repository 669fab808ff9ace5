#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookModel.h"
#include "engine/base/Object.h"

class UIHeadBookView;

// The book of all buildings that the player has raised so far, with a reward for each.
class UIHeadBookController : public BaseController<UIHeadBookController> {
 public:
  UIHeadBookModel model;
  engine::Ref<UIHeadBookView> view;

  void Init() { model.GetAchievementBook(nullptr); }
};
