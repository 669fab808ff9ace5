/*
 * Runs values, callbacks and sequences over time. Make registers a shared State with the Runner,
 * which keeps it alive even if the handle is dropped. StepAll adds the frame's time to each
 * running tween and calls Seek, which applies the eased progress or, in a sequence, seeks the
 * parts by their start times. A tween put into a sequence is marked as nested and moved by that
 * sequence alone. Ending a tween only sets `over`; the next Step sweeps it out and releases its
 * callbacks.
 */
#include "engine/motion/Tween.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Label.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {
// Of a turn or a second: sums of frames never meet an end exactly.
constexpr double tolerance = 1e-6;
}  // namespace

struct Tween::State {
  struct Part {
    double at = 0;
    std::shared_ptr<State> tween;
    std::function<void()> call = nullptr;  // instead of a tween
    bool called = false;
  };

  // Tells a tween made without a target from one whose target is gone; in both cases `target` is
  // null.
  bool owned = false;
  Ref<Object> target;
  std::function<void()> begin;
  std::function<void(float)> apply;
  std::function<void()> from;
  std::function<void()> onUpdate;
  std::function<void()> onComplete;
  double seconds = 0;
  double delay = 0;
  int loops = 1;
  bool backAndForth = false;
  Ease ease = Ease::OutQuad;

  std::vector<Part> parts;  // of a sequence, in order of time
  double lastStart = 0;

  double elapsed = 0;
  uint64_t bornIn = 0;
  // The turn shown last; a different one in Seek means that a sequence has to start over.
  int loop = 0;
  bool begun = false;
  bool paused = false;
  bool over = false;
  bool completing = false;
  bool nested = false;  // a part of a sequence, which moves it

  // An endless part counts once.
  double TotalSeconds() const { return delay + seconds * std::max(loops, 1); }

  // Over, or a destroyed object keeps it from going on.
  bool Stopped() const { return over || Orphaned(); }
  // One destroyed target among the parts stops the whole sequence, but parts that are over no
  // longer count.
  bool Orphaned() const {
    if (over) return false;
    if (owned && !target) return true;
    return std::any_of(parts.begin(), parts.end(),
                       [](const Part& part) { return part.tween && part.tween->Orphaned(); });
  }

  // A node also matches tweens of its components, and a sequence matches through its parts, so
  // KillAll on one part's target ends the entire sequence.
  bool Concerns(const Object* object) const {
    if (over) return false;
    if (const Object* mine = target) {
      const auto* component = dynamic_cast<const Component*>(mine);
      if (mine == object || (component && component->node == object)) return true;
    }
    return std::any_of(parts.begin(), parts.end(),
                       [&](const Part& part) { return part.tween && part.tween->Concerns(object); });
  }

  // The answer of Guard is ignored, so a failing callback doesn't end the tween, whereas a failure
  // in `begin` or `apply` reaches the Guard in Advance and does.
  static void Call(const std::function<void()>& call) {
    if (call) Guard("tween", call);
  }

  // Shows the state at a time since it was made; later calls never go back. Any callback may kill the tween.
  void Seek(double time) {
    time -= delay;
    if (time < -tolerance || Stopped()) return;
    if (!begun) {
      begun = true;
      // Runs before `begin`, which reads the start value, so that From can still set that value.
      // Both run once; later turns reuse the same start.
      Call(from);
      if (Stopped()) return;
      if (begin) begin();
    }
    // Without a length it counts as having done all its turns at once.
    const double turns = seconds > 0 ? std::max(time, 0.0) / seconds : std::max(loops, 1);
    const bool ended = loops > 0 && turns + tolerance >= loops;
    // With 0.5 seconds and 3 loops, time 1.2 makes 2.4 turns: turn 2, progress 0.4. At the end the
    // last turn is kept with progress 1, not a new one with 0.
    const int present = ended ? loops - 1 : ToInteger<int>(turns);
    float progress = ended || seconds <= 0 ? 1 : static_cast<float>(turns - present);
    if (apply) {
      // Odd turns run backwards, so two loops back and forth end at the start value.
      if (backAndForth && present % 2 == 1) progress = 1 - progress;
      apply(Apply(ease, progress));
    } else {
      if (present != loop) {
        // Finishes the old turn first, so that callbacks near its end aren't skipped when a frame
        // steps over them.
        SeekParts(seconds);
        RewindParts();
      }
      SeekParts(seconds * Apply(ease, progress));
    }
    loop = present;
    if (!Stopped()) Call(onUpdate);
    if (!ended || Stopped()) return;
    // Set before the callback, so that Running is false in it and a Kill from there does nothing.
    over = true;
    Call(onComplete);
  }

  void SeekParts(double time) {
    // The parts are sorted by time, so the first later one ends the loop. Stopped is asked before
    // each part, because the one before may have killed the sequence.
    for (size_t i = 0; i < parts.size() && parts[i].at <= time + tolerance && !Stopped(); ++i) {
      Part& part = parts[i];
      if (part.tween) {
        part.tween->Seek(time - part.at);
      } else if (!std::exchange(part.called, true)) {
        Call(part.call);
      }
    }
  }

  // The last part first, so that each value ends at its first start.
  void RewindParts() {
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
      part->called = false;
      // A part that never began has no start value to go back to.
      if (part->tween && part->tween->begun) part->tween->Rewind();
    }
  }

  // Leaves `begun` set, so `from` and `begin` don't run again. An orphaned tween isn't applied,
  // since its setter would touch the destroyed object.
  void Rewind() {
    over = false;
    loop = 0;
    RewindParts();
    if (apply && !Orphaned()) apply(0);
  }

  void Complete() {
    // An endless tween is completed at the end of its present turn.
    if (loops < 0) loops = loop + 1;
    Seek(TotalSeconds());
  }

  void Add(Part part) {
    const double at = part.at = std::max(part.at, 0.0);
    // The part's length is taken now; a delay or loops set on it afterwards don't lengthen the
    // sequence.
    seconds = std::max(seconds, at + (part.tween ? part.tween->TotalSeconds() : 0));
    const auto place =
        std::upper_bound(parts.begin(), parts.end(), at, [](double t, const Part& p) { return t < p.at; });
    parts.insert(place, std::move(part));
  }

  // Callbacks often hold the tween's own handle: let go of them, or neither is ever freed.
  void Release() {
    over = true;
    begin = from = onUpdate = onComplete = nullptr;
    apply = nullptr;
    for (const Part& part : parts) {
      if (part.tween) part.tween->Release();
    }
    parts.clear();
  }
};

struct Tween::Runner {
  std::vector<std::shared_ptr<State>> tweens;

  static Runner& Instance() {
    // Never destroyed, so tweens can still be reached while other static objects are torn down.
    static auto& runner = *new Runner;
    return runner;
  }

  void Step() {
    // Those made by the callbacks of others begin in the next frame.
    const size_t count = tweens.size();
    // Goes by index, because callbacks may add tweens and move the vector's storage. Nothing is
    // removed before the loop is done.
    bool anyOver = false;
    for (size_t i = 0; i < count; ++i) {
      State& tween = *tweens[i];
      // Ends it without onComplete, also when it is paused.
      if (!tween.nested && tween.Orphaned()) tween.over = true;
      if (!tween.nested && !tween.over && !tween.paused) Advance(tween);
      anyOver |= tween.nested || tween.over;
    }
    if (anyOver) Sweep();
  }

  static void Advance(State& tween) {
    // In the frame it was made no time is added, so its first step shows the start.
    if (tween.bornIn != Time::Frame()) tween.elapsed += Time::Delta();
    if (!Guard("tween", [&] { tween.Seek(tween.elapsed); })) tween.over = true;
  }

  void Sweep() {
    std::vector<std::shared_ptr<State>> done;
    std::erase_if(tweens, [&](const auto& tween) {
      // Nested ones leave the list without being released, since their sequence still holds them.
      // The others are released after the erasing, because freeing callbacks can run destructors
      // that come back to this list.
      if (tween->over && !tween->nested) done.push_back(tween);
      return tween->over || tween->nested;
    });
    for (const auto& tween : done) tween->Release();
  }

  template <class Call>
  static void ForAll(const Object* target, Call call) {
    if (!target) return;
    const auto present = Instance().tweens;
    for (const auto& tween : present) {
      // A nested tween is skipped here and reached through its sequence.
      if (!tween->nested && tween->Concerns(target)) call(*tween);
    }
  }
};

// Each call adds the frame's time, so it belongs in a frame once.
void Tween::StepAll() { Runner::Instance().Step(); }

Tween Tween::Make(Object* target, float seconds, std::function<void()> begin, std::function<void(float)> apply) {
  Tween tween;
  tween.state = std::make_shared<State>();
  State& state = *tween.state;
  state.owned = target != nullptr;
  state.target = target;
  state.seconds = seconds;
  state.begin = std::move(begin);
  state.apply = std::move(apply);
  state.bornIn = Time::Frame();
  // Nothing is shown before the next step, so settings chained after this still count from the
  // beginning.
  Runner::Instance().tweens.push_back(tween.state);
  return tween;
}

Tween Tween::Move(Node* node, Vector2 to, float seconds) {
  return To<Vector2>(
      node, [node] { return node->AnchoredPosition(); }, [node](Vector2 v) { node->SetAnchoredPosition(v); }, to,
      seconds);
}

Tween Tween::MoveX(Node* node, float to, float seconds) {
  return To<float>(
      node, [node] { return node->AnchoredPosition().x; },
      [node](float x) {
        // Reads y anew at each step, so that a MoveY can run beside it.
        node->SetAnchoredPosition({x, node->AnchoredPosition().y});
      },
      to, seconds);
}

Tween Tween::MoveY(Node* node, float to, float seconds) {
  return To<float>(
      node, [node] { return node->AnchoredPosition().y; },
      [node](float y) {
        node->SetAnchoredPosition({node->AnchoredPosition().x, y});
      },
      to, seconds);
}

Tween Tween::MoveLocal(Node* node, Vector2 to, float seconds) {
  return To<Vector2>(
      node, [node] { return node->LocalPosition(); }, [node](Vector2 v) { node->SetLocalPosition(v); }, to, seconds);
}

Tween Tween::MoveWorld(Node* node, Vector2 to, float seconds) {
  return To<Vector2>(
      node, [node] { return node->WorldPosition(); }, [node](Vector2 v) { node->SetWorldPosition(v); }, to, seconds);
}

Tween Tween::Scale(Node* node, Vector2 to, float seconds) {
  return To<Vector2>(
      node, [node] { return node->Scale(); }, [node](Vector2 v) { node->SetScale(v); }, to, seconds);
}

Tween Tween::Rotate(Node* node, float to, float seconds) {
  return To<float>(
      node, [node] { return node->Rotation(); }, [node](float v) { node->SetRotation(v); }, to, seconds);
}

Tween Tween::RotateShortWay(Node* node, float to, float seconds) {
  return To<float>(
      node, [node, to] { return to - std::remainder(to - node->Rotation(), 360.0f); },
      [node](float v) { node->SetRotation(v); }, to, seconds);
}

Tween Tween::Fade(Node* node, float to, float seconds) {
  return To<float>(
      node, [node] { return node->Opacity(); }, [node](float v) { node->SetOpacity(v); }, to, seconds);
}

Tween Tween::Fade(Graphic* graphic, float to, float seconds) {
  return To<float>(
      graphic, [graphic] { return graphic->Color().a; },
      [graphic](float alpha) {
        Color color = graphic->Color();
        color.a = alpha;
        graphic->SetColor(color);
      },
      to, seconds);
}

Tween Tween::Colorize(Graphic* graphic, Color to, float seconds) {
  return To<Color>(
      graphic, [graphic] { return graphic->Color(); }, [graphic](Color v) { graphic->SetColor(v); }, to, seconds);
}

Tween Tween::Type(Label* label, const std::string& text, float seconds) {
  const auto show = [label](float t) {
    // With 20 letters, t = 0.25 gives 5; a sum slightly short, such as 4.9999, still gives 5.
    const float letters = t * static_cast<float>(label->CharacterCount());
    // A letter isn't to come a frame late because sums of frames fall a little short.
    label->SetVisibleCharacters(t == 1 ? -1 : ToInteger<int>(letters + 0.001f));
  };
  return Make(
             label, seconds, [label, text] { label->SetText(text); }, show)
      .SetEase(Ease::Linear);
}

// Has no length until parts are added. Linear, because another ease would distort the time of the
// parts.
Tween Tween::Sequence(Object* owner) { return Make(owner, 0, nullptr, nullptr).SetEase(Ease::Linear); }

Tween& Tween::Append(Tween next) {
  // Noted before Insert lengthens the sequence. After appending 1 and then 2 seconds it is 1, and
  // a Join starts there. Callbacks and intervals leave it as it is.
  state->lastStart = state->seconds;
  return Insert(static_cast<float>(state->seconds), std::move(next));
}

Tween& Tween::Join(Tween beside) { return Insert(static_cast<float>(state->lastStart), std::move(beside)); }

Tween& Tween::Insert(float at, Tween part) {
  // An empty handle or a tween already over is left out.
  if (!part.state || part.state->over) return *this;
  part.state->nested = true;
  state->Add({at, part.state});
  return *this;
}

Tween& Tween::AppendCallback(std::function<void()> call) {
  return InsertCallback(static_cast<float>(state->seconds), std::move(call));
}

Tween& Tween::InsertCallback(float at, std::function<void()> call) {
  state->Add({at, nullptr, std::move(call)});
  return *this;
}

Tween& Tween::AppendInterval(float seconds) {
  state->seconds += seconds;
  return *this;
}

Tween& Tween::SetEase(Ease ease) {
  state->ease = ease;
  return *this;
}

Tween& Tween::SetDelay(float seconds) {
  state->delay = seconds;
  return *this;
}

Tween& Tween::SetLoops(int count, bool backAndForth) {
  state->loops = count == 0 ? 1 : count;
  state->backAndForth = backAndForth;
  return *this;
}

Tween& Tween::From(std::function<void()> begin) {
  state->from = std::move(begin);
  return *this;
}

Tween& Tween::OnUpdate(std::function<void()> call) {
  state->onUpdate = std::move(call);
  return *this;
}

Tween& Tween::OnComplete(std::function<void()> call) {
  state->onComplete = std::move(call);
  return *this;
}

bool Tween::Running() const { return state && !state->Stopped(); }

void Tween::Kill(bool complete) {
  if (!Running()) return;
  // Holding the state also keeps it alive through the callbacks.
  const std::shared_ptr<State> killed = state;  // OnComplete may assign or clear this handle
  if (complete) {
    // OnUpdate may kill with `complete` again while Complete is running; this stops the recursion.
    if (std::exchange(killed->completing, true)) return;
    Guard("tween", [&] { killed->Complete(); });
  }
  killed->over = true;
}

void Tween::Pause() {
  // Read only in Runner::Step, so it holds a whole tween or sequence, not a single part.
  if (state) state->paused = true;
}

void Tween::Resume() {
  if (state) state->paused = false;
}

void Tween::KillAll(const Object* target) {
  // Only sets the mark, so onComplete isn't called.
  Runner::ForAll(target, [](State& tween) { tween.over = true; });
}

void Tween::PauseAll(const Object* target) {
  Runner::ForAll(target, [](State& tween) { tween.paused = true; });
}

void Tween::ResumeAll(const Object* target) {
  Runner::ForAll(target, [](State& tween) { tween.paused = false; });
}

}  // namespace engine
