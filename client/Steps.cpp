#include "client/Steps.h"

#include <map>
#include <sstream>
#include <stdexcept>

#include "client/Screen.h"
#include "engine/app/App.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Time.h"
#include "engine/widgets/Pointer.h"

namespace {

const std::map<std::string, PlayStep::Kind> stepKinds = {{"--tap", PlayStep::Kind::Tap},
                                                         {"--hold", PlayStep::Kind::Hold},
                                                         {"--drag", PlayStep::Kind::Drag},
                                                         {"--wait", PlayStep::Kind::Wait},
                                                         {"--save", PlayStep::Kind::Save}};

}  // namespace

bool PlayStep::IsOption(const std::string& option) { return stepKinds.contains(option); }

PlayStep PlayStep::Read(const std::string& option, const std::string& value) {
  PlayStep step{stepKinds.at(option), value};
  if (step.kind == Kind::Tap || step.kind == Kind::Save) return step;
  std::istringstream text(value);
  if (step.kind != Kind::Wait) std::getline(text, step.name, ':');
  char comma = ',';
  if (step.kind == Kind::Drag) {
    text >> step.way.x >> comma >> step.way.y;
  } else {
    text >> step.seconds;
  }
  if (text.fail() || !text.eof() || comma != ',' || step.seconds < 0) {
    throw std::invalid_argument("not understood: " + option + " " + value);
  }
  return step;
}

Steps::Steps(std::vector<PlayStep> steps) : steps(std::move(steps)), job(engine::Job::StartNextFrame(Run())) {}

engine::Job Steps::Run() {
  constexpr double patience = 60;
  for (; done < steps.size(); ++done) {
    const PlayStep& step = steps[done];
    const engine::Node* node = nullptr;
    const bool needsNode = step.kind != PlayStep::Kind::Wait && step.kind != PlayStep::Kind::Save;
    const double end = engine::Time::Now() + patience;
    while (needsNode && !(node = Screen::FindPressable(step.name))) {
      if (engine::Time::Now() > end) co_return;
      co_await engine::NextFrame();
    }
    engine::JobHandle gesture;
    switch (step.kind) {
      case PlayStep::Kind::Tap: engine::Pointer::Tap(*node); break;
      case PlayStep::Kind::Hold: gesture = Screen::Hold(*node, step.seconds); break;
      case PlayStep::Kind::Drag: gesture = Screen::Drag(*node, step.way); break;
      case PlayStep::Kind::Wait: co_await engine::Seconds(step.seconds); break;
      case PlayStep::Kind::Save:  // when tweens and layouts have run, as the player sees it
        engine::MainQueue::Post([&step] { engine::App::SaveScreenshot(step.name); });
        co_await engine::NextFrame();
        break;
    }
    co_await engine::Finished(gesture);
  }
}

std::string Steps::Failure() const {
  if (done == steps.size()) return {};
  const PlayStep& step = steps[done];
  if (step.kind == PlayStep::Kind::Wait) return "the game ended during --wait " + step.name;
  if (step.kind == PlayStep::Kind::Save) return step.name + " wasn't saved";
  return "nothing called \"" + step.name + "\" could be pressed; these can: " + Screen::ListPressable();
}
