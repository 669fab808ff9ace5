/*
 * Puts the text on a pooled notice, fades it over vanishTime and gives the node back to the pool.
 */
#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"

#include "engine/scene/Type.h"
#include "engine/widgets/Pool.h"

COMPONENT(RemindMessage, engine::Component, FIELD(content), FIELD(vanishTime))

void RemindMessage::SetMessage(const std::string& text) {
  content->SetText(text);
  node->SetActive(true);
}

void RemindMessage::MoveAndVanish() {
  // A reused node may still have the 0.1 that its last fade ended on.
  node->SetOpacity(1);
  mySequence =
      engine::Tween::Fade(node, 0.1f, vanishTime).SetEase(engine::Ease::InQuad).OnComplete([this] { OnComplete(); });
}

void RemindMessage::OnComplete() {
  if (engine::Pool* pool = engine::Pool::Find("RemindMessage")) pool->Despawn(node);
}
