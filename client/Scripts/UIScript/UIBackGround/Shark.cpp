/*
 * A touch swaps the shark for a speech bubble for three seconds, and SetTalking switches all parts
 * between these two states. The button is a node of its own, so Update moves it along each frame.
 */
#include "client/Scripts/UIScript/UIBackGround/Shark.h"

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/scene/Type.h"
#include "tables/StoryTables.h"

COMPONENT(Shark, engine::Component, FIELD(bubbleImg), FIELD(clickSharkBtn), FIELD(bubbleTxt))

void Shark::Start() {
  SetTalking(false);
  UIUtils::ButtonAddListener(clickSharkBtn, [this] { ShowTalkBubble(); });
}

void Shark::Update() { clickSharkBtn->node->SetAnchoredPosition(node->AnchoredPosition()); }

void Shark::SetTalking(bool isTalking) {
  node->Get<engine::Image>()->SetEnabled(!isTalking);
  node->Child(0)->SetActive(!isTalking);
  // Locked while the bubble shows, so a second touch can't start a second timer.
  clickSharkBtn->SetInteractable(!isTalking);
  bubbleImg->node->SetActive(isTalking);
  bubbleTxt->SetText("");
}

void Shark::ShowTalkBubble() {
  constexpr int32_t lines = 4;
  index = index % lines + 1;
  // Clears the text, so it has to come before SetText; a missing row leaves the bubble empty.
  SetTalking(true);
  if (const auto* row = ConfigHelper::tableConfig->GetSharkTalkByIndex(index)) bubbleTxt->SetText(row->Des);
  bubbleImg->node->SetAnchoredPosition(node->AnchoredPosition() + engine::Vector2{3, 24});
  Timer::Register(this, 3, [this] {
    SetTalking(false);
    PlayShortSound("Shark");
  });
}
