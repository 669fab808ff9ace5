/*
 * Shows the frame rate, renewed about once a second by real time, and a panel with the latest log
 * lines. The console collects lines while hidden too, so Toggle can show what came before it was
 * opened.
 */
#include "client/Scripts/GameEnter/DebugConsole.h"

#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(FrameRate, engine::Component, FIELD(text))
COMPONENT(DebugConsole, engine::Component, FIELD(panel), FIELD(lines))

void FrameRate::Begin() {
  since = engine::Time::RealNow();
  frames = 0;
}

void FrameRate::OnEnable() { Begin(); }

void FrameRate::Update() {
  ++frames;
  const double passed = engine::Time::RealNow() - since;
  if (passed < 1) return;
  // Adding 0.5 rounds to the nearest number: 61 frames in 1.02 seconds are 59.8 and show as 60.
  text->SetText(std::to_string(static_cast<int>(frames / passed + 0.5)) + " FPS");
  Begin();
}

void DebugConsole::Awake() {
  engine::App::OnDebugGesture().Add(this, [this] { Toggle(); });
  const auto listen = [this](const engine::LogEntry& entry) {
    constexpr size_t kept = 24;
    // Keeps the first line of a message, escaped so that the label does not read it as markup.
    last.push_back(engine::Label::Escape(entry.message.substr(0, entry.message.find('\n'))));
    if (last.size() > kept) last.pop_front();
    if (panel && panel->ActiveSelf()) ShowLines();
  };
  stopListening = engine::ListenToLog(listen, false);
}

void DebugConsole::OnDestroy() {
  // The listener holds `this`, so it must be gone before the console is.
  if (stopListening) stopListening();
}

void DebugConsole::Toggle() {
  const bool open = !panel->ActiveSelf();
  panel->SetActive(open);
  if (frameRate) frameRate->node->SetActive(open);
  if (open) ShowLines();
}

void DebugConsole::ShowLines() {
  std::string text;
  for (const std::string& line : last) text += line + "\n";
  lines->SetText(text);
}
