#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"

// An endless strip of cells, which are its children: the finger draws it on, and it comes to rest with a cell on the
// middle (its own pivot). Whenever one end shows, the cell at the other end moves over. A strip that isn't longer than
// its window stands still.
class Carousel : public engine::Component, public engine::PointerDrag {
 public:
  enum class Axis { Horizontal, Vertical };

  engine::Vector2 CellSize;
  engine::Vector2 Spacing;
  Axis MoveAxis = Axis::Horizontal;
  int TweenStepCount = 10;  // frames that a glide takes
  bool AutoLoop = false;    // moves on by itself,
  float LoopSpace = 1;      // after so many seconds,
  int LoopDir = 1;          // by so many cells
  bool Drag = true;
  std::function<void(int)> OnIndexChange;

  void AddChild(engine::Node* cell);  // as the last one
  void MoveToIndex(int index);        // glides there; does nothing during another glide
  void resizeChildren();              // lays the cells out anew, the first one on the middle
  // The cell on the middle, counted from the first one that was there.
  int CurrentIndex() const { return index; }
  int CellCount() const;

  // What each frame is made of.
  bool ContentIsLongerThanRect() const;
  bool EnsureListCanAdjust() const { return !dragging && ContentIsLongerThanRect(); }
  int GetBoundaryState() const;                 // which end shows: -1 the low one, 1 the high one, 0 none
  void LoopCell(int dir);                       // moves the cell at the other end to that one
  engine::Vector2 CalcCorrectDeltaPos() const;  // where the cell nearest to the middle is; of two the later one
  void TweenToCorrect(engine::Vector2 delta);   // moves all cells

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  bool TakesDrag(const engine::PointerEvent&) const override;
  void OnBeginDrag(const engine::PointerEvent&) override;
  void OnDrag(const engine::PointerEvent&) override;
  void OnEndDrag(const engine::PointerEvent&) override;

 private:
  float Along(engine::Vector2 v) const { return MoveAxis == Axis::Horizontal ? v.x : v.y; }
  engine::Vector2 Pitch() const;
  void Glide();
  void Advance();
  void ShowIndex();
  void GlideBy(engine::Vector2 way);
  void EndGlide() { gliding = false; }
  engine::Vector2 ToLocal(const engine::PointerEvent& event) const;

  engine::Ref<engine::Node> header;  // the cell with the number 0
  bool dragging = false;
  bool gliding = false;
  int step = 0;
  engine::Vector2 glide;  // the whole way of the present one
  engine::Vector2 lastPoint;
  int index = 0;
  float waited = 0;
};
