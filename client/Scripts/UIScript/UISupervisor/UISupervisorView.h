#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"

class PageDots;
class Supervisor;
class UISpvsrCharacter;

// The roster, four cards a page. Opened with a purpose it is a picker, whose data is the building's type id or the id
// of the supervisor who is chosen at present:
//
//   UIManager::Instance().ShowUIForms("UISupervisorView", hostID, IdentityType::Anchor);
class UISupervisorView : public UIBase {
 public:
  engine::Ref<MyButton> backBtn;
  engine::Ref<MyButton> buyBtn;  // to the secret shop
  engine::Ref<engine::ListView> loopListView;
  engine::Ref<PageDots> pageDots;
  engine::Ref<engine::Label> totalUnlock;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;  // sorts anew and shows the first page

  void UpdateScrollViews();    // redraws the counter and the shown page
  void ResetScrollViewData();  // redraws and shows the first page
  void RefreshPage() { loopListView->RefreshShown(); }
  int GetSpvsrPage(int32_t id) const;  // 0 for one that isn't listed
  void JumpPage(int index) { loopListView->MoveTo(index); }
  UISpvsrCharacter* GetUISpvsrCharacterByID(int32_t id) const;  // null unless its page is shown

 private:
  void GetSpvsrList();
  void UpdateUnlockNumber();
  void RefreshForHiddenSpvsr();
  void OnSpvsrSkinChanged(int32_t) { ResetScrollViewData(); }
  engine::ListItem* OnGetItemByIndex(int pageIndex);
  void FillCard(UISpvsrCharacter& card, Supervisor& supervisor);
  void OnMultiFuncBtnClicked(int32_t dataID, int32_t spvsrID);
  void OnEntered();

  IdentityType idType = IdentityType::None;
  int32_t isOnID = -1;
  std::vector<Supervisor*> supervisorList;  // in the order of the cards
};
