#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIHeadBook/HeadBookItem.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "engine/scene/Type.h"
#include "engine/widgets/ListView.h"

COMPONENT(UIHeadBookView, UIBase, FIELD(handScrollView), FIELD(CloseBtn))

void UIHeadBookView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
}

void UIHeadBookView::SetViewToControl() { UIHeadBookController::Instance().view = this; }

void UIHeadBookView::ListPlaces() {
  constexpr size_t columns = 4;  // of the template
  places.clear();
  for (const HandBookLevel& level : UIHeadBookController::Instance().model.HandBookInfoList) {
    places.insert(places.end(), level.PetCellInfoList.begin(), level.PetCellInfoList.end());
    while (places.size() % columns) places.push_back(nullptr);
  }
}

void UIHeadBookView::Refresh() {
  ListPlaces();
  handScrollView->Init(static_cast<int>(places.size()), [this](engine::ListView& list, int index) {
    if (!places[index]) return static_cast<engine::ListItem*>(nullptr);
    engine::ListItem* item = list.NewItem("HeadBookItem");
    item->node->Get<HeadBookItem>()->SetData(places[index]);
    return item;
  });
}

void UIHeadBookView::Redraw() {
  if (!ActiveAndEnabled()) return;
  ListPlaces();
  handScrollView->SetCount(static_cast<int>(places.size()), false);
  handScrollView->RefreshShown();
}
