#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/Widgets.h"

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
// is hidden and copied when an item of its name is asked for.
class ListView : public ScrollView {
 public:
  // Gives the item for an index through NewItem; null shows nothing there. May be asked for indexes outside the
  // list, also while the list is hidden.
  using Fill = std::function<ListItem*(ListView&, int index)>;

  void Init(int count, Fill fill);
  bool Initialised() const { return fill != nullptr; }
  // An item from the template of that name: a returned one, or a new one.
  ListItem* NewItem(const std::string& templateName);
  int Count() const { return count; }
  // Unchanged counts change nothing. With `toStart` the list begins at its first item again.
  void SetCount(int count, bool toStart = true);
  void RefreshShown();            // asks for each shown item again
  void Refresh(int index);        // that one alone, if it is shown
  void MoveTo(int index, float offset = 0);  // held to the list and its ends
  ListItem* Shown(int index) const;          // null when it isn't shown
  const std::vector<Ref<ListItem>>& ShownItems() const { return shown; }  // in order

  // Snapping: the item nearest to the middle glides there when the list comes to rest.
  bool snaps = false;
  float snapVelocity = 99999;  // below it snapping begins
  int NearestItem() const { return nearest; }  // -1 before there is any
  Event<int> onNearestChange;
  void SnapTo(int index, float speed = -1);  // -1: the usual speed
  void ClearSnap();
  // The distance of an item's middle from the middle of the window.
  float DistanceFromMiddle(const ListItem& item) const;
  std::function<void()> onBeginDrag;
  std::function<void()> onDragging;
  std::function<void()> onEndDrag;  // a target that is set here holds

  void Awake() override;
  void LateUpdate() override;
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnEndDrag(const PointerEvent&) override;

 private:
  template <class>
  friend struct Fields;
  void Arrange();
  int count = 0;
  Fill fill;
  float spacing = 0;
  float padding = 0;
  int columns = 1;  // more than 1: a grid, filled row by row
  std::vector<Ref<ListItem>> shown;
  std::map<std::string, std::vector<Ref<ListItem>>> idle;
  int nearest = -1;
  int snapTarget = -1;
};

}  // namespace engine
