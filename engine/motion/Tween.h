#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

namespace engine {

class Graphic;
class Label;
class Node;

enum class Ease {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InSine,
  OutSine,
  InOutSine,
  InBack,
  OutBack,
  InOutBack,
  OutBounce,
  OutElastic
};
const char* const* EnumNames(Ease);
// From 0 at the start to 1 at the end, exactly; some go beyond in between.
float Apply(Ease ease, float progress);

// A value on its way to another. The start is read when the tween first runs, after its delay. It runs on game
// time, also while its target is hidden, and ends by itself and without its callbacks when the target is
// destroyed. Of several tweens on one value the one made last wins. Copies refer to the same tween; all calls are
// harmless when it is over. What a callback throws is logged, and the tween goes on.
class Tween {
 public:
  Tween() = default;

  // `set` gets the way from the start to `to`. `target` null: belongs to nobody.
  template <class Value>
  static Tween To(Object* target, std::function<Value()> get, std::function<void(Value)> set, Value to, float seconds) {
    auto start = std::make_shared<Value>();
    return Make(
        target, seconds, [start, get] { *start = get(); },
        [start, set, to](float t) { set(t == 1 ? to : Blend(*start, to, t)); });
  }
  static Tween Move(Node* node, Vector2 anchoredPosition, float seconds);
  static Tween MoveX(Node* node, float anchoredX, float seconds);
  static Tween MoveY(Node* node, float anchoredY, float seconds);
  static Tween MoveLocal(Node* node, Vector2 localPosition, float seconds);
  static Tween MoveWorld(Node* node, Vector2 worldPosition, float seconds);
  static Tween Scale(Node* node, Vector2 scale, float seconds);
  static Tween Rotate(Node* node, float degrees, float seconds);          // through all turns
  static Tween RotateShortWay(Node* node, float degrees, float seconds);  // by half a turn at most
  static Tween Fade(Node* node, float opacity, float seconds);            // the node and all below it
  static Tween Fade(Graphic* graphic, float alpha, float seconds);        // keeps the colour
  static Tween Colorize(Graphic* graphic, Color color, float seconds);
  static Tween Type(Label* label, const std::string& text, float seconds);  // letter by letter, evenly

  // A sequence: begins empty, ends with its last part. It ends without its callbacks when `owner`, or the target
  // of a part that isn't over, is destroyed.
  static Tween Sequence(Object* owner = nullptr);
  Tween& Append(Tween next);
  Tween& Join(Tween beside);  // begins with the part appended last
  Tween& Insert(float at, Tween part);
  Tween& AppendCallback(std::function<void()> call);
  Tween& InsertCallback(float at, std::function<void()> call);
  Tween& AppendInterval(float seconds);

  Tween& SetEase(Ease ease);  // unless set, OutQuad, and Linear for a whole sequence
  Tween& SetDelay(float seconds);
  // -1: without end. Each begins again from the first start value, or leads back (but for sequences).
  Tween& SetLoops(int count, bool backAndForth = false);
  Tween& From(std::function<void()> begin);  // called when it first runs, before the start is read
  Tween& OnUpdate(std::function<void()> call);
  Tween& OnComplete(std::function<void()> call);  // after the step with exactly the end value

  bool Running() const;              // until it is over, also while it waits or is paused
  void Kill(bool complete = false);  // the value stays where it is, unless it is to be completed
  void Pause();
  void Resume();
  // Of all tweens of a node with its components, or of one component; sequences that hold them included.
  static void KillAll(const Object* target);
  static void PauseAll(const Object* target);
  static void ResumeAll(const Object* target);

 private:
  struct State;
  struct Runner;
  friend class App;
  static void StepAll();  // once a frame
  static Tween Make(Object* target, float seconds, std::function<void()> begin, std::function<void(float)> apply);
  static float Blend(float a, float b, float t) { return Lerp(a, b, t); }
  static Vector2 Blend(Vector2 a, Vector2 b, float t) { return Lerp(a, b, t); }
  static Color Blend(Color a, Color b, float t) { return Lerp(a, b, t); }
  static int Blend(int a, int b, float t) { return static_cast<int>(std::lround(Lerp(float(a), float(b), t))); }
  std::shared_ptr<State> state;
};

}  // namespace engine
