#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "engine/scene/Component.h"
#include "engine/scene/Job.h"

namespace engine {
class Animator;
}
namespace quor {
class AssetRequest;
}

namespace Framework {

// Where a form lies and how it takes its place there.
enum class UIBaseType : int32_t { Normal, Fixed, PopUp, NonFixed, Menu, Page, Tutorial, NetWork };
const char* const* EnumNames(UIBaseType);

// A form: the component at the root of a template of the same name. UIManager opens and closes it by that name.
//
// Opening runs OnEnter, and OnShowed when the clip "Enter" has ended; closing runs OnExit, and OnClosed when "Exit"
// has ended. Whoever overrides one of these, or Awake or OnDestroy, calls the base's.
class UIBase : public engine::Component {
 public:
  UIBaseType uiBaseType = UIBaseType::Normal;
  bool isFirstView = false;  // a pop-up that waits for its turn instead of lying above the others
  std::string myName;        // the name that it was opened by
  std::any data;             // what it was opened with
  std::any type;
  std::function<void()> onClosedAction;
  std::function<void()> onEnteredAction;
  std::shared_ptr<quor::AssetRequest> assetRequest;  // of its template; released by whoever destroys it

  virtual void Refresh() = 0;         // shows the model's present state
  virtual void SetViewToControl() {}  // tells the controller about itself
  virtual void InitDoneAction() {}    // once, when UIManager has made it

  void Awake() override;
  void OnDestroy() override;
  virtual void OnEnter();
  virtual void OnExit();
  virtual void OnHide();
  virtual void OnShow();
  virtual void OnShowed();
  virtual void OnClosing() {}
  virtual void OnClosed();

  void CloseBase() { CloseUIBase(); }
  void DestroySelf();

  // An opening or closing that still plays its clip ends now.
  void FinishEntering();
  void FinishClosing();

  // The argument, when it is a T; else null, which is an error line unless there is none at all.
  template <class T>
  const T* Data() const {
    return Argument<T>(data, "data");
  }
  template <class T>
  const T* Type() const {
    return Argument<T>(type, "type");
  }

 protected:
  void CloseUIBase();
  engine::Ref<engine::Animator> animator;

 private:
  template <class T>
  const T* Argument(const std::any& argument, const char* which) const {
    const T* value = std::any_cast<T>(&argument);
    if (!value && argument.has_value()) {
      MyLog::LogError("{0} was opened with another type of {1}: {2}", ClassName(), which, argument.type().name());
    }
    return value;
  }
  float ClipLength(const char* clip) const;

  engine::JobHandle enterCoroutine;
  engine::JobHandle exitCoroutine;
};

// Open, and neither it nor what it lies in is hidden.
bool IsShown(const UIBase* form);

}  // namespace Framework

using Framework::IsShown;
using Framework::UIBase;
using Framework::UIBaseType;
