/*
 * Run starts a timer whose updates go through Show, and shown keeps the last number written, so
 * the label's text is set only when the whole second changes.
 */
#include "client/Scripts/UIScript/UICommon/CountdownLabel.h"

#include <algorithm>

#include "client/FrameWork/Timer/Timer.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(CountdownLabel, engine::Component)

void CountdownLabel::Run(float seconds, std::function<void()> onEnd) {
  Stop();
  const auto end = [this, onEnd = std::move(onEnd)] {
    // Without a timer SecondsLeft gives 0, so Show writes the zero text before onEnd is called.
    timer.reset();
    Show();
    if (onEnd) onEnd();
  };
  timer = Timer::Register(this, std::max(seconds, 0.0f), end, {.onUpdate = [this](float) { Show(); }});
  shown = -1;
  Show();
}

void CountdownLabel::Stop() {
  Timer::Cancel(timer);
  timer.reset();
}

int32_t CountdownLabel::SecondsLeft() const { return timer ? timer->SecondsLeft() : 0; }

void CountdownLabel::Show() {
  if (shown == SecondsLeft()) return;
  shown = SecondsLeft();
  if (auto* label = node->Get<engine::Label>()) label->SetText(format(shown));
}
