#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentView.h"

void UIIslandDevelopmentController::AskOpenIslandView() {
  RedDotController::Instance().ChangeValue(model.GetRedDotIslandUnlockPath(), 0);
  UIManager::Instance().ShowUIForms("UIIslandDevelopmentView", model.isUnlock);
}

void UIIslandDevelopmentController::RedrawOpenIsland(bool isFirstInfo) {
  if (!view || !view->ActiveAndEnabled()) return;
  if (isFirstInfo) {
    view->ShowLockScene(model.isUnlock);
  } else if (view->UnlockScene->ActiveSelf()) {
    view->OnReset();
  }
}
