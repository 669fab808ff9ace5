#include "client/FrameWork/UIFrameWork/UIManager.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Json/JsonUtil.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"

namespace {

template <class Forms>
UIBase* Find(const Forms& forms, const std::string& name) {
  const auto found = forms.find(name);
  return found == forms.end() ? nullptr : found->second.get();
}

template <class Forms>
bool Holds(const Forms& forms, const UIBase& view) {
  return std::any_of(forms.begin(), forms.end(), [&](const auto& entry) { return entry.second.get() == &view; });
}

}  // namespace

void UIManager::Init() {
  MyLog::LogColor("UIManager 初始化", DebugColorType::Yellow);
  quor::Assets::InstantiateGameObjectByResources(ConstDefine::UICanvas);
  const quor::Loaded<engine::TextAsset> paths(ConstDefine::UIConfig);
  engine::Guard("UIConfig.json", [&] {
    if (paths) UIPathDic = JsonUtil::ReadJsonToDictionary(paths->bytes).value_or(UIPathDic);
  });
  if (UIPathDic.empty()) MyLog::LogError("UIConfig.json加载有误 请检查!!");
}

std::string UIManager::PathOf(const std::string& name) const {
  const auto found = UIPathDic.find(name);
  if (found != UIPathDic.end() && !found->second.empty()) return found->second;
  MyLog::LogError("加载的UI路径为空  UIName:" + name);
  return "";
}

std::shared_ptr<quor::AssetRequest> UIManager::LoadUIBaseAsync(const std::string& name) const {
  const std::string path = PathOf(name);
  return path.empty() ? nullptr : quor::Assets::LoadAsset(path, typeid(engine::Template));
}

// Null and the reasons in the log when there is no such form.
UIBase* UIManager::MakeUIBase(const std::string& name) {
  const std::string path = PathOf(name);
  std::shared_ptr<quor::AssetRequest> request;
  engine::Node* const made = path.empty() ? nullptr : quor::Assets::InstantiateAssets(path, request);
  if (!made) {
    MyLog::LogError("UIPrefab is null PrefabName:" + path + "  UIBaseName:" + name);
    return nullptr;
  }
  UIBase* view = made->Get<UIBase>();
  if (!view) {
    MyLog::LogError("UIBase is null! 请先确认窗体预设对象上是否加载了UIBase的子类脚本！ UIBaseName:" + name);
    made->Destroy();
    request->Release();
    return nullptr;
  }
  view->assetRequest = std::move(request);
  return view;
}

engine::Node* UIManager::LayerOf(UIBaseType type) const {
  const UIRoot* root = UIRoot::Instance();
  if (!root) return nullptr;
  switch (type) {
    case UIBaseType::Normal: return root->normalRoot;
    case UIBaseType::Fixed: return root->fixedRoot;
    case UIBaseType::PopUp: return root->popupRoot;
    case UIBaseType::Menu: return root->menuRoot;
    case UIBaseType::Page: return root->pageRoot;
    case UIBaseType::Tutorial: return root->tutorialRoot;
    case UIBaseType::NetWork: return root->netWorkRoot;
    case UIBaseType::NonFixed: break;
  }
  return nullptr;
}

UIBase* UIManager::LoadUIForm(const std::string& name) {
  UIBase* view = MakeUIBase(name);
  if (!view) return nullptr;
  ScreenAdaptation(*view);
  view->node->SetActive(false);
  UIUtils::TransSetParent(view->node, LayerOf(view->uiBaseType), false);
  allUICacheDic[name] = view;
  return view;
}

UIBase* UIManager::GetUIBase(const std::string& name, std::any data, std::any type) {
  UIBase* view = Find(allUICacheDic, name);
  if (!view) {
    view = LoadUIForm(name);
    if (view) view->InitDoneAction();
  }
  if (!view) {
    MyLog::LogError("加载的UI不存在 请检查:" + name);
    return nullptr;
  }
  view->myName = name;
  view->type = std::move(type);
  view->data = std::move(data);
  return view;
}

// The form fills the safe part of the screen, but for half of the margin at the bottom.
void UIManager::ScreenAdaptation(UIBase& view) const {
  engine::Rect safe = engine::App::SafeArea();
  const engine::Vector2 screen = engine::App::ScreenPixels();
  engine::Vector2 min{0, 0};
  engine::Vector2 max{1, 1};
  if (safe.width > 0 && safe.height > 0 && screen.x > 0 && screen.y > 0) {
    if (safe.y > 0) safe.y *= 0.5f;
    min = {safe.x / screen.x, safe.y / screen.y};
    max = {(safe.x + safe.width) / screen.x, (safe.y + safe.height) / screen.y};
  }
  view.node->SetAnchors(min, max);
  view.node->SetAnchoredPosition({});
  view.node->SetSizeDelta({});
}

void UIManager::ShowUIForms(const std::string& name, std::any data, std::any type) {
  // A form may destroy itself at the end of its closing, so that comes before it is looked up.
  if (UIBase* known = Find(allUICacheDic, name)) known->FinishClosing();
  UIBase* view = GetUIBase(name, std::move(data), std::move(type));
  if (!view) return;
  switch (view->uiBaseType) {
    case UIBaseType::Normal:
    case UIBaseType::Fixed:
    case UIBaseType::NonFixed:
    case UIBaseType::Menu: AddUIToShowCache(*view); return;
    case UIBaseType::PopUp: AddUIToPopShowCache(*view); return;
    case UIBaseType::Page: AddUIToPageShowCache(*view); return;
    case UIBaseType::NetWork: AddUIToNetWorkShowCache(*view); return;
    case UIBaseType::Tutorial: view->OnEnter(); return;
  }
  MyLog::LogError("未知的UI类型");
}

void UIManager::CloseUIForms(const std::string& name) {
  UIBase* view = Find(allUICacheDic, name);
  if (!view) return;
  switch (view->uiBaseType) {
    case UIBaseType::Normal:
    case UIBaseType::Fixed:
    case UIBaseType::NonFixed:
    case UIBaseType::Menu: RemoveUIToShowCache(*view); return;
    case UIBaseType::PopUp: RemoveUIToPopShowCache(*view); return;
    case UIBaseType::Page:
      if (Holds(showPageCacheDic, *view)) view->OnHide();
      return;
    case UIBaseType::NetWork:
      if (Holds(netWorkCacheDic, *view)) view->OnHide();
      return;
    case UIBaseType::Tutorial: view->OnHide(); return;
  }
  MyLog::LogError("未知的UI类型");
}

void UIManager::PreloadUIForms(const std::string& name, std::any data, std::any type) {
  if (!Find(allUICacheDic, name)) GetUIBase(name, std::move(data), std::move(type));
}

UIBase* UIManager::ShowUIPrefabs(const std::string& name, engine::Node* parent, std::any data, bool isPage) {
  UIBase* view = LoadUIPrefab(name, parent, isPage);
  if (!view) {
    MyLog::LogError("加载的baseView 为空！");
    return nullptr;
  }
  view->myName = name;
  view->data = std::move(data);
  view->OnEnter();
  return view;
}

UIBase* UIManager::LoadUIPrefab(const std::string& name, engine::Node* parent, bool isPage) {
  if (isPage) {
    if (UIBase* known = Find(pageCacheDic, name)) return known;
  }
  UIBase* view = MakeUIBase(name);
  if (!view) return nullptr;
  if (view->uiBaseType == UIBaseType::NonFixed) UIUtils::TransSetParent(view->node, parent, false);
  if (isPage) pageCacheDic[name] = view;
  return view;
}

void UIManager::AddUIToShowCache(UIBase& view) {
  if (Holds(showUICacheDic, view)) {
    view.OnShow();
    return;
  }
  showUICacheDic[view.ClassName()] = &view;
  view.OnEnter();
}

void UIManager::RemoveUIToShowCache(UIBase& view) {
  if (!Holds(showUICacheDic, view)) return;
  showUICacheDic.erase(view.ClassName());
  view.OnExit();
}

void UIManager::ForgetDestroyedPopUps() {
  std::erase_if(popShowUICacheList, [](const auto& view) { return !view; });
  std::erase_if(popStackCacheList, [](const auto& view) { return !view; });
}

void UIManager::AddUIToPopShowCache(UIBase& view) {
  ForgetDestroyedPopUps();
  if (!popShowUICacheList.empty() && popShowUICacheList.front().get() == &view) {
    view.OnShow();
    return;
  }
  if (view.isFirstView) {
    popShowUICacheList.emplace_back(&view);
    if (popShowUICacheList.size() == 1) ShowPopCache();
    return;
  }
  if (std::find(popStackCacheList.begin(), popStackCacheList.end(), &view) != popStackCacheList.end()) {
    view.OnShow();
    return;
  }
  popStackCacheList.emplace_back(&view);
  ResetPopMask(view);
  view.OnEnter();
}

void UIManager::ShowPopCache() {
  UIBase& head = *popShowUICacheList.front();
  ResetPopMask(head);
  head.OnEnter();
}

void UIManager::ResetPopMask(UIBase& view) {
  UIRoot* root = UIRoot::Instance();
  if (!root) return;
  if (!root->popMask->ActiveSelf()) {
    root->popMask->SetActive(true);
    EventCenter::Broadcast<EventMsgType::BackGroundMove>(true);
  }
  root->popMask->SetAsLastSibling();
  view.node->SetAsLastSibling();
}

void UIManager::RemoveUIToPopShowCache(UIBase& view) {
  view.OnExit();
  TakeOutPopUp(view);
}

void UIManager::ForgetPopUp(UIBase& view) {
  if (!UIRoot::Instance()) return;
  TakeOutPopUp(view);
  MaskClose();
}

void UIManager::TakeOutPopUp(UIBase& view) {
  ForgetDestroyedPopUps();
  std::erase(popStackCacheList, engine::Ref<UIBase>(&view));
  const auto waiting = std::find(popShowUICacheList.begin(), popShowUICacheList.end(), &view);
  if (waiting == popShowUICacheList.end()) return;
  const bool wasShown = waiting == popShowUICacheList.begin();
  popShowUICacheList.erase(waiting);
  if (wasShown && !popShowUICacheList.empty()) ShowPopCache();
}

void UIManager::MaskClose() {
  UIRoot* root = UIRoot::Instance();
  if (!root) return;
  ForgetDestroyedPopUps();
  if (!popStackCacheList.empty()) {
    root->popMask->SetAsLastSibling();
    popStackCacheList.back()->node->SetAsLastSibling();
    return;
  }
  root->popMask->SetAsFirstSibling();
  if (!popShowUICacheList.empty()) {
    popShowUICacheList.front()->node->SetAsLastSibling();
    return;
  }
  root->popMask->SetActive(false);
  if (hooks.isTutorialShown()) return;
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(false);
}

// What is called by a closing form may open others: those that stand here now are closed, and no more.
void UIManager::CloseAllUIToPopShow() {
  for (const auto& view : std::vector(popStackCacheList)) {
    if (view) RemoveUIToPopShowCache(*view);
  }
  for (const auto& view : std::exchange(popShowUICacheList, {})) {
    if (view) RemoveUIToPopShowCache(*view);
  }
}

int UIManager::GetPopUpCount() const {
  return static_cast<int>(
      std::count_if(popShowUICacheList.begin(), popShowUICacheList.end(), [](const auto& view) { return view.get(); }));
}

void UIManager::PopUIForm() {
  if (GetPopUpCount() > 0 || uiPopFormStack.empty()) return;
  const UIPopStackInfo info = std::move(uiPopFormStack.back());
  uiPopFormStack.pop_back();
  ShowUIForms(info.UIBaseName, info.UIData);
}

void UIManager::CloseMask(bool isShow) {
  if (UIRoot* root = UIRoot::Instance()) root->popMask->SetActive(isShow);
}

void UIManager::AddUIToPageShowCache(UIBase& view) {
  CloseUIToAllPage();
  view.OnEnter();
  showPageCacheDic[view.ClassName()] = &view;
  view.node->SetAsLastSibling();
}

void UIManager::CloseUIToAllPage() {
  for (const auto& [name, view] : Forms(showPageCacheDic)) {
    if (view) view->node->SetActive(false);
  }
}

void UIManager::AddUIToNetWorkShowCache(UIBase& view) {
  view.OnEnter();
  netWorkCacheDic[view.ClassName()] = &view;
  view.node->SetAsLastSibling();
}
