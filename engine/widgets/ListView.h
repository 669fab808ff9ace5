#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"

namespace engine {

class ListView;

// One shown row, or column, of a list.
class ListItem : public Component {
 public:
  int index = -1;
  bool fresh = true;  // false once the item was filled before
  std::string templateName;
};

// A list that has only as many items as fit on the screen. Its templates are the children of its content: each
// is hidden and copied when an item of its name is asked for. All places are as large as the first of them.
class ListView : public ScrollView {
 public:
  // Gives the item for an index through NewItem; null shows nothing there. Items come with their old content, and
  // may be asked for while the list is hidden.
  using Fill = std::function<ListItem*(ListView&, int index)>;

  void Init(int count, Fill fill);
  bool Initialised() const { return fill != nullptr; }
  // An item from the template of that name: a returned one, or a new one. Throws when there is no such template.
  ListItem* NewItem(const std::string& templateName);
  int Count() const { return count; }
  // Unchanged counts change nothing. With `toStart` the list begins at its first item again.
  void SetCount(int count, bool toStart = true);
  void RefreshShown();                       // asks for each shown item again
  void Refresh(int index);                   // that one alone, if it is shown
  void MoveTo(int index, float offset = 0);  // puts it so far from the window's start; held to the list and its ends
  ListItem* Shown(int index) const;          // null when it isn't shown
  const std::vector<Ref<ListItem>>& ShownItems() const { return shown; }  // in order

  // Snapping: the item nearest to the middle glides there when the list comes to rest.
  bool snaps = false;
  float snapVelocity = 99999;                // below it snapping begins
  int NearestItem() const;                   // -1 before there is any
  Event<int> onNearestChange;                // told once a frame, the first one included
  void SnapTo(int index, float speed = -1);  // -1: the usual speed
  void ClearSnap() { snapTarget = -1; }
  // The distance of an item's middle from the middle of the window.
  float DistanceFromMiddle(const ListItem& item) const;
  // The top left corner of an item's place in the window's space; exactly on its edge when a page rests there.
  Vector2 Corner(const ListItem& item) const;
  std::function<void()> onBeginDrag;
  std::function<void()> onDragging;
  std::function<void()> onEndDrag;  // a target that is set here holds

  void Awake() override;
  void LateUpdate() override;
  void Stop() override;
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnEndDrag(const PointerEvent&) override;
  void OnWheel(float lines) override;

 protected:
  void Moved() override;
  void Glide(float seconds) override;

 private:
  template <class>
  friend struct Fields;
  // Distances run along the list, from the end where its first item lies.
  float Along(Vector2 v) const { return horizontal ? v.x : v.y; }
  float Step() const { return Along(cell) + spacing; }
  float StartOf(int index) const;
  float Position() const;
  void SetPosition(float value);
  void JumpTo(float position);  // held to the list, and at rest there
  float RestPosition(int index) const;
  int RowCount() const { return (count + columns - 1) / columns; }
  Rect CellRect(int index) const;  // in the content's space
  Rect CellInWindow(int index) const;

  void TakeTemplates();
  void Resize();
  void Arrange();
  void Ask(int index);
  void TakeBack(ListItem* item);
  void TakeBackAll();
  void HideIdle();

  int count = 0;
  Fill fill;
  float spacing = 0;
  float padding = 0;
  int columns = 1;       // more than 1: a grid, filled row by row
  bool upwards = false;  // the first item lies at the bottom
  std::vector<Ref<Node>> templates;
  Vector2 cell;
  std::vector<Ref<ListItem>> shown;
  std::vector<Ref<ListItem>> idle;
  Ref<ListItem> taken;  // by the call of `fill` that is running
  int asked = -1;       // by the same
  Vector2 arrangedFor;  // the window's size
  int toldNearest = -1;
  int snapTarget = -1;
  float snapSpeed = -1;
};

}  // namespace engine
