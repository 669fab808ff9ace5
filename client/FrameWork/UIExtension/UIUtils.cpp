/*
 * Helpers for nodes, images and listeners, and a pause across many buttons at once.
 * ButtonAddListener puts a button on a shared list at its first listener.
 * TutorialPauseAllButtonClick walks that list, shuts the gate of each button that could be pressed
 * and remembers it; TutorialAllowAllButtonClick opens the remembered ones. A button that never got
 * a listener here is therefore not paused. Both lists hold references that read as null once a
 * button is destroyed, so entries are checked before use.
 */
#include "client/FrameWork/UIExtension/UIUtils.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"

void UIUtils::TransSetParent(engine::Node* node, engine::Node* target, bool worldStays) {
  if (!node || !target) {
    MyLog::LogError("trans or target is null!! please check");
    return;
  }
  node->SetParent(target, worldStays);
}

void UIUtils::GameObjectSetParent(engine::Node* node, engine::Node* parent, bool worldPositionStays) {
  if (!node || !parent) {
    MyLog::LogError("GameObjectSetParent  obj or parent is null!");
    return;
  }
  TransSetParent(node, parent, worldPositionStays);
}

void UIUtils::SetFXEffectToEffectLayer(engine::Node* effect) {
  if (!effect) {
    MyLog::LogError("SetFXEffectToEffectLayer  obj  is null!");
    return;
  }
  // Without a UIRoot the effect stays where it is, with no error line.
  if (const UIRoot* root = UIRoot::Instance()) TransSetParent(effect, root->effectRoot, false);
}

void UIUtils::ChangeSpriteToImage(engine::Image* image, std::shared_ptr<const engine::Sprite> sprite) {
  if (!image) {
    MyLog::LogError("Change Image image is null~~");
  } else if (!sprite) {
    MyLog::LogError("Change Image sprite is null~~");
  } else {
    image->SetSprite(std::move(sprite));
  }
}

// Unlike its neighbours this does not check for null, so the caller must pass a node.
void UIUtils::TransformReset(engine::Node* node) {
  node->SetLocalPosition({});
  node->SetRotation(0);
  node->SetScale(1);
}

void UIUtils::ClearAllChildren(engine::Node* node) {
  if (node) node->ClearChildren();
}

// Most listed buttons are cells of lists that are long gone, so dead entries leave as new ones come.
std::vector<engine::Ref<MyButton>>& UIUtils::ButtonsCache() {
  static auto& cache = *new std::vector<engine::Ref<MyButton>>;
  return cache;
}

// Kept apart from the full list so that buttons which were already paused for reasons of their own
// stay paused afterwards.
std::vector<engine::Ref<MyButton>>& UIUtils::PauseButtonCache() {
  static auto& cache = *new std::vector<engine::Ref<MyButton>>;
  return cache;
}

void UIUtils::ButtonAddListener(MyButton* btn, std::function<void()> func) {
  if (!btn || !func) {
    MyLog::LogError("btn or func is null!!");
    return;
  }
  // Copied first, because `func` is moved into the listener below.
  btn->clickAction = func;
  btn->onClick.Clear();
  btn->onClick.Add(btn, std::move(func));
  auto& buttons = ButtonsCache();
  // Forms may set their listeners again and again; the flag keeps the button from being listed
  // each time.
  if (btn->isListed) return;
  btn->isListed = true;
  std::erase_if(buttons, [](const auto& button) { return !button; });
  buttons.emplace_back(btn);
}

void UIUtils::ButtonAddListener(MyButton* btn, std::function<void(MyButton*)> func) {
  std::function<void()> call;
  // The closure ends up stored in the button, so it holds only a reference to it. A null `func`
  // leaves `call` empty, and the other overload then logs the error.
  if (func) call = [func = std::move(func), button = engine::Ref<MyButton>(btn)] { func(button); };
  ButtonAddListener(btn, std::move(call));
}

void UIUtils::ButtonRemoveListener(MyButton* btn) {
  if (!btn) {
    MyLog::LogError("btn is null!!");
    return;
  }
  btn->onClick.Clear();
}

void UIUtils::ToggleAddListener(MyToggle* tgl, std::function<void(bool)> func) {
  if (!tgl || !func) {
    MyLog::LogError("toggle or func is null!!");
    return;
  }
  tgl->onChange.Clear();
  tgl->onChange.Add(tgl, std::move(func));
}

// A second pause before the buttons are allowed again adds to the first.
void UIUtils::TutorialPauseAllButtonClick() {
  MyLog::Log("TutorialPauseAllButtonClick buttonsCache Count:{0}", ButtonsCache().size());
  for (const auto& button : std::vector(ButtonsCache())) {
    // Whatever is already paused, selected or hidden is passed over, or the later allow would open
    // it too. This also keeps a second pause from remembering a button twice.
    if (!button || !button->selfInteractable || button->selfSelectedState || !button->node->ActiveInHierarchy())
      continue;
    PauseButtonCache().push_back(button);
    button->selfInteractable = false;  // for a moment only, so it keeps its look
  }
}

void UIUtils::TutorialAllowAllButtonClick() {
  // The list is emptied before the first button is allowed, so the next pause starts afresh. A
  // button that was selected meanwhile is skipped, as AllowClick would clear its selection.
  for (const auto& button : std::exchange(PauseButtonCache(), {})) {
    if (button && !button->selfSelectedState) button->AllowClick();
  }
}
