#pragma once

#include <any>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

class UIRoot;

// What the form manager asks of features above it; they take the place of these functions when they start.
struct UIManagerHooks {
  std::function<bool()> isTutorialShown = [] { return false; };
  std::function<bool()> isAnswerAwaited = [] { return false; };  // behind the loading view
};

// Opens and closes forms by the name of their class. A form is made when it is first asked for and kept for the
// whole run.
//
//   UIManager::Instance().ShowUIForms("UIBuildingDetails", buildingID);
class UIManager : public Singleton<UIManager> {
 public:
  std::map<std::string, std::string> UIPathDic;  // from the form's name to its template
  UIManagerHooks hooks;

  void Init();

  void ShowUIForms(const std::string& name, std::any data = {}, std::any type = {});
  void CloseUIForms(const std::string& name);
  // Makes the form without showing it; one that exists already stays as it is.
  void PreloadUIForms(const std::string& name, std::any data = {}, std::any type = {});

  // Puts a form below a node of the caller's, who manages it from there on. A page is made once. Null when it can't
  // be made.
  template <class View>
  View* ShowUIPrefabs(engine::Node* parent, std::any data = {}, bool isPage = false) {
    return dynamic_cast<View*>(ShowUIPrefabs(engine::TypeOf<View>().name, parent, std::move(data), isPage));
  }
  UIBase* ShowUIPrefabs(const std::string& name, engine::Node* parent, std::any data = {}, bool isPage = false);

  // The form's template, without a form made of it; the caller releases it. Null when the form is unknown.
  std::shared_ptr<quor::AssetRequest> LoadUIBaseAsync(const std::string& name) const;

  // Pop-ups: those that wait for their turn stand in a queue, the others lie above one another.
  void MaskClose();
  void CloseAllUIToPopShow();
  int GetPopUpCount() const;  // of the queue
  void PopUIForm();           // without effect: nothing fills the stack that it reopens pop-ups from
  void CloseMask(bool isShow);
  void ForgetPopUp(UIBase& view);  // that is destroyed while it is open

  void CloseUIToAllPage();

 private:
  using Forms = std::map<std::string, engine::Ref<UIBase>>;
  struct UIPopStackInfo {
    std::string UIBaseName;
    std::any UIData;
  };

  UIBase* GetUIBase(const std::string& name, std::any data, std::any type);
  UIBase* LoadUIForm(const std::string& name);
  UIBase* LoadUIPrefab(const std::string& name, engine::Node* parent, bool isPage);
  UIBase* MakeUIBase(const std::string& name);
  std::string PathOf(const std::string& name) const;
  engine::Node* LayerOf(UIBaseType type) const;
  void ScreenAdaptation(UIBase& view) const;

  void AddUIToShowCache(UIBase& view);
  void RemoveUIToShowCache(UIBase& view);
  void AddUIToPopShowCache(UIBase& view);
  void ShowPopCache();
  void ResetPopMask(UIBase& view);
  void RemoveUIToPopShowCache(UIBase& view);
  void TakeOutPopUp(UIBase& view);
  void AddUIToPageShowCache(UIBase& view);
  void AddUIToNetWorkShowCache(UIBase& view);
  void ForgetDestroyedPopUps();

  Forms allUICacheDic;
  Forms pageCacheDic;
  Forms showUICacheDic;
  Forms showPageCacheDic;
  Forms netWorkCacheDic;
  std::deque<engine::Ref<UIBase>> popShowUICacheList;
  std::vector<engine::Ref<UIBase>> popStackCacheList;
  std::vector<UIPopStackInfo> uiPopFormStack;
};
