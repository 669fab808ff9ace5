/*
 * Keeps a row of numbered dots and two arrows in step with the page nearest the middle of a list.
 * Follow hooks the list's events and then builds the dots. A click on a dot or the end of a drag
 * only asks the list to snap; the dots change when the list reports a new nearest page.
 */
#include "client/Scripts/UIScript/UICommon/PageDots.h"

#include <cmath>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "engine/widgets/ListView.h"

COMPONENT(PageDots, engine::Component, FIELD(dotRootObj), FIELD(itemDot), FIELD(leftArrow), FIELD(rightArrow))

void PageDots::Follow(engine::ListView& list) {
  // Without this, following the same list again would leave two subscriptions, or an old list
  // would go on updating the dots.
  if (pages) pages->onNearestChange.Remove(this);
  pages = &list;
  list.snaps = true;
  list.onNearestChange.Add(this, [this](int) { UpdateAllDots(); });
  list.onEndDrag = [self = engine::Ref<PageDots>(this)] {
    if (self) self->OnEndDrag();
  };
  InitDots();
  UpdateAllDots();
}

void PageDots::InitDots() {
  if (std::ssize(dotElemList) == pages->Count()) return;
  dotRootObj->ClearChildren();
  dotElemList.clear();
  for (int page = 0; page < pages->Count(); ++page) {
    engine::Node* dot = itemDot->Clone(dotRootObj);
    dot->name = "Dot" + std::to_string(page + 1);
    dot->SetActive(true);
    dotElemList.push_back(
        {dot, dot->Find("dot_disable"), dot->Find("dot_enable"), dot->Find("Text")->Get<engine::Label>()});
    dotElemList.back().dotText->SetText(std::to_string(page + 1));
    UIUtils::ButtonAddListener(dot->Get<MyButton>(), [this, page] { OnDotClicked(page); });
  }
}

void PageDots::UpdateAllDots() {
  const int current = pages->NearestItem();
  const auto count = static_cast<int>(dotElemList.size());
  if (current < 0 || current >= count) return;
  leftArrow->SetActive(current > 0);
  rightArrow->SetActive(current == 0 || current < count - 1);
  for (int page = 0; page < count; ++page) {
    dotElemList[page].dotEnable->SetActive(page == current);
    dotElemList[page].dotDisable->SetActive(page != current);
  }
}

void PageDots::OnDotClicked(int index) {
  if (pages && pages->NearestItem() >= 0 && index != pages->NearestItem()) pages->SnapTo(index);
}

// A flick goes on to the next page in its direction, which may be the nearest one already.
void PageDots::OnEndDrag() {
  constexpr float slowestFlick = 50;
  const int current = pages->NearestItem();
  const engine::ListItem* page = pages->Shown(current);
  if (!page) return pages->ClearSnap();
  const float velocity = pages->Velocity().x;
  const float offset = pages->DistanceFromMiddle(*page);
  // With an offset of 80 and a velocity of 300 the page is already leaving the middle, so the page
  // before it is next. With an offset of -80 it is still coming in and is itself the target.
  if (std::abs(velocity) < slowestFlick || offset * velocity < 0) return pages->SnapTo(current);
  pages->SnapTo(velocity > 0 ? current - 1 : current + 1);
}
