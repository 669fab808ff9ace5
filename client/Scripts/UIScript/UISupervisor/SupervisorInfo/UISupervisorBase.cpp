/*
 * Shows one supervisor's name and figure in a form and dresses the figure again when a skin change
 * is broadcast. ShowSupervisor must run first, as it sets the supervisor that the listener
 * compares with.
 */
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISupervisorBase.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "engine/scene/Type.h"

COMPONENT(UISupervisorBase, UIBase, FIELD(spvsrName), OPTIONAL_FIELD(silhouette), FIELD(spineRoot))

void UISupervisorBase::Awake() {
  UIBase::Awake();
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UISupervisorBase::OnSpvsrSkinChanged>(this);
}

void UISupervisorBase::ShowSupervisor(Supervisor& shown) {
  // Only a pointer is kept, so the supervisor must outlive its display here.
  supervisor = &shown;
  spvsrName->SetText(shown.Name);
  const engine::Node* copy = SpineAnimationTool::ChangeSpinePrefab(*shown.aniPrefab, spineRoot);
  // The tint goes to the copy under spineRoot, so the supervisor's own prefab keeps its colours.
  ShowAsOwned(*copy->GetInChildren<engine::Figure>(), shown.Owned());
  if (silhouette) silhouette->node->SetActive(!shown.Owned());
}

void UISupervisorBase::OnSpvsrSkinChanged(int32_t spvsrID) {
  // The listener exists from Awake on, so an event can arrive before a supervisor is shown.
  if (!supervisor) return;
  if (supervisor->ID != spvsrID) {
    constexpr const char* line = "{0}:换装主管ID与刷新不符！换装主管id:{1}, 刷新页面主管ID:{2}";
    return MyLog::LogColor(FormatText(line, ClassName(), spvsrID, supervisor->ID), DebugColorType::Yellow);
  }
  SpineAnimationTool::ChangeSkin(*spineRoot->GetInChildren<engine::Figure>(), supervisor->CurSkinId);
}
