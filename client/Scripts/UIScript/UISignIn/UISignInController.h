#pragma once

#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UISignIn/UISignInModel.h"
#include "engine/base/Object.h"

class UISignInView;

// The sign-in: one reward a day, from a calendar of four weeks.
class UISignInController : public BaseController<UISignInController> {
 public:
  UISignInModel model;
  engine::Ref<UISignInView> view;
  bool isSignIn = false;  // today's reward is claimed

  void Init();
  void CheckDot() const;
  // The server has granted the claim: closes the calendar and shows the day's rewards.
  void GetSignInRewards(uint32_t signinDay) const;
  std::string GetSaberLine();  // what the first week's figure says next; never the same twice in a row

 private:
  std::string _fullPath;  // of the red dot
  int32_t lastLineIndex = 0;
};
