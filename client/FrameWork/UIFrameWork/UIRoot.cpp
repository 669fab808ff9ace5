#include "client/FrameWork/UIFrameWork/UIRoot.h"

COMPONENT(UIRoot, engine::Component, FIELD(OpenMask), FIELD(normalRoot), FIELD(normalCanvas), FIELD(fixedRoot),
          FIELD(fixedCanvas), FIELD(popupRoot), FIELD(menuRoot), FIELD(pageRoot), FIELD(pageCanvas),
          FIELD(tutorialRoot), FIELD(netWorkRoot), FIELD(effectRoot), FIELD(canvas), FIELD(popMask))

void UIRoot::Awake() {
  MonoSingleton::Awake();
  if (!Alive()) return;
  MyLog::LogColor("UIRoot 初始化", DebugColorType::Yellow);
  engine::Scene::KeepAlive(node);
}

void UIRoot::Start() {
  EnableNormalAndFixedCanvas(true);
  EnablePageCanvas(true);
}

void UIRoot::EnableNormalAndFixedCanvas(bool enable) {
  normalCanvas->SetEnabled(enable);
  fixedCanvas->SetEnabled(enable);
}

void UIRoot::EnablePageCanvas(bool enable) { pageCanvas->SetEnabled(enable); }
