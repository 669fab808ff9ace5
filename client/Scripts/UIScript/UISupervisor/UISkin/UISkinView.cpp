/*
 * Runs a carousel of one supervisor's skins, with a preview figure and buttons to buy or wear the
 * selected skin. Refresh takes the supervisor from SkinController, loads its skins and starts a
 * job that selects the worn one. Drags and taps both lead to ShowSelection, which redraws preview
 * and buttons from curSkinIndex. The buttons only send requests; OnUnlockSkinSuccess and
 * OnSkinChangedSuccess apply the answers. List indices include offsetLeft blank cells at each end,
 * whereas curSkinIndex counts skins alone.
 */
#include "client/Scripts/UIScript/UISupervisor/UISkin/UISkinView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UISupervisor.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/scene/Type.h"

COMPONENT(SkinItem, engine::Component, FIELD(contentRootObj), FIELD(mask), FIELD(selfBtn), FIELD(skinSkeleton),
          FIELD(SkinPropertyObj), FIELD(SkinPropertyTxt), FIELD(redDotImage))
COMPONENT(UISkinView, UIBase, FIELD(backBtn), FIELD(buyBtn), FIELD(changeBtn), FIELD(spineRoot), FIELD(wearedReminder),
          FIELD(loopListView), FIELD(costImage), FIELD(cost), OPTIONAL_FIELD(curtainSkeleton), FIELD(txtDiamond),
          FIELD(txtPiece), FIELD(BgImage))

void SkinItem::AddListener(int slot) {
  // The list index, blank cells included. OnJumpBtnClicked takes off offsetLeft itself.
  index = slot;
  UIUtils::ButtonAddListener(selfBtn, [this] { OnSelfBtnClicked(); });
}

void SkinItem::RemoveListener() { UIUtils::ButtonRemoveListener(selfBtn); }

void SkinItem::OnSelfBtnClicked() const {
  MyLog::Log("按钮{0}被点击", index);
  SkinController::Instance().SkinView->OnJumpBtnClicked(index);
}

void SkinItem::SetSkeleton(std::shared_ptr<const engine::FigureData> data, const std::string& skinName,
                           int32_t skinID) {
  skinSkeleton->data = std::move(data);
  // The figure is rebuilt from the new data first; the skin and the cleared slot are set on the
  // result and would be lost the other way round.
  skinSkeleton->Initialize(true);
  SpineAnimationTool::RefreshSpineSkin(*skinSkeleton, skinName);
  skinSkeleton->ClearSlot("shadow");
  const auto* row = SkinController::Instance().GetSupervisorSkinDefine(skinID);
  // Normal skins and ids without a row show no bonus.
  const bool hasBonus = row && row->SkinType != QuenmarkConfig::SkinType::normal;
  SkinPropertyObj->SetActive(hasBonus);
  if (hasBonus) SkinPropertyTxt->SetText(Localization::Get("SkinBonus", row->PropertyAdd));
}

void UISkinView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(backBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(buyBtn, [this] { OnBuyBtnClicked(); });
  UIUtils::ButtonAddListener(changeBtn, [this] { OnChangeBtnClicked(); });
  loopListView->onEndDrag = [this] { OnEndDrag(); };
  // A change in diamonds touches only the titles, while one in fragments also refreshes the cells
  // and buttons.
  EventCenter::AddListener<EventMsgType::DiamondChange, &UISkinView::TitleRefresh>(this);
  EventCenter::AddListener<EventMsgType::IslandFragment, &UISkinView::Redraw>(this);
}

void UISkinView::SetViewToControl() { SkinController::Instance().SkinView = this; }

void UISkinView::Refresh() {
  // A request that is still held means the background is loaded; OnClosed drops it, so the next
  // opening loads it again.
  if (!bgAssetRequest) {
    BgImage->SetSprite(quor::Assets::LoadAsset<engine::Sprite>(ConstDefine::UISkinViewBG, bgAssetRequest));
  }
  // With -1 even the first skin counts as a change, so the jump to the worn skin isn't skipped on
  // reopening.
  curSkinIndex = -1;
  ClearBtnState();
  TitleRefresh();
  OpenCurtain();
  _supervisor = SkinController::Instance().Supervisor;
  if (!_supervisor) return MyLog::LogError("没有主管信息！无法读取皮肤！");
  LoadSkinsData();
  SpineAnimationTool::ChangeSpinePrefab(*_supervisor->aniPrefab, spineRoot);
  // The blank cells let the first and the last skin reach the middle. If offsetLeft were 2, three
  // skins would make 7 cells, with the skins at indices 2 to 4.
  loopListView->Init(SkinCount() + 2 * offsetLeft, [this](auto&, int index) { return OnGetItemByIndex(index); });
  StartJob(DelaySetSelected());
}

void UISkinView::Redraw() {
  // The events can also arrive while the form is closed or has no supervisor.
  if (!ActiveAndEnabled() || !_supervisor) return;
  loopListView->RefreshShown();
  SetBtnState();
  TitleRefresh();
}

// Cells shrink with their distance from the middle.
void UISkinView::LateUpdate() {
  for (const auto& item : loopListView->ShownItems()) {
    const float distance = std::abs(loopListView->DistanceFromMiddle(*item));
    // A cell in the middle has scale 1, one 90 away has 0.8, and from 135 on it stays at 0.7.
    item->node->Get<SkinItem>()->contentRootObj->SetScale(std::clamp(1 - distance / 450, 0.7f, 1.0f));
  }
}

void UISkinView::OnClosed() {
  UIBase::OnClosed();
  // The image lets go of the sprite before the request behind it is released.
  BgImage->SetSprite(nullptr);
  if (const auto request = std::exchange(bgAssetRequest, nullptr)) request->Release();
}

void UISkinView::OpenCurtain() {
  if (!curtainSkeleton) return MyLog::LogError("未找到窗帘组件");
  curtainSkeleton->Initialize(true);
  // Without a mix time the animation starts at once instead of blending in from the previous pose.
  curtainSkeleton->SetAnimation(0, "animation", false)->mix = 0;
}

// The carousel shows the third skin before the second.
void UISkinView::LoadSkinsData() {
  // This is a copy, so the swap leaves the table alone. Cells, selection and requests all go
  // through this order, and the first skin keeps its place.
  skinIDs = SkinController::Instance().SkinModel->GetSkinsIDBySpvsrID(_supervisor->ID);
  if (skinIDs.size() >= 3) std::swap(skinIDs[1], skinIDs[2]);
}

engine::Job UISkinView::DelaySetSelected() {
  // Init has only just run, so the selection waits for the next frame before it moves the list.
  co_await engine::NextFrame();
  const auto worn = std::ranges::find(skinIDs, _supervisor->CurSkinId);
  // OnJumpBtnClicked expects a list index, hence the added offsetLeft. If the worn skin isn't in
  // the list, nothing is selected yet.
  if (worn != skinIDs.end()) OnJumpBtnClicked(static_cast<int>(worn - skinIDs.begin()) + offsetLeft);
  TutorialController& guide = TutorialController::Instance();
  if (!guide.isWeakGuide) co_return;
  co_await engine::Seconds(0.2f);
  // This is a list index too, so the chosen skin is 3 minus offsetLeft, clamped to the skins there
  // are. The jump precedes OnStart because it decides which buttons are visible.
  OnJumpBtnClicked(3);
  guide.OnStart(changeBtn, {});
  guide.weakGuideFinish = true;
}

// Cells are reused, so whatever an earlier index may have changed is set again in both directions.
engine::ListItem* UISkinView::OnGetItemByIndex(int index) {
  engine::ListItem* item = loopListView->NewItem("SkinItem");
  SkinItem& cell = *item->node->Get<SkinItem>();
  const bool isSkin = index >= offsetLeft && index < offsetLeft + SkinCount();
  // A blank cell turns transparent instead of inactive, so it still takes up its place in the row.
  cell.contentRootObj->SetOpacity(isSkin ? 1 : 0);
  cell.selfBtn->node->SetActive(isSkin);
  if (!isSkin) {
    cell.RemoveListener();
    return item;
  }
  const SkinController& skins = SkinController::Instance();
  const int32_t skinID = skinIDs[index - offsetLeft];
  cell.AddListener(index);
  cell.SetSkeleton(_supervisor->aniPrefab->GetInChildren<engine::Figure>()->data,
                   skins.SkinModel->GetSkinNameBySkinID(skinID), skinID);
  cell.mask->SetActive(!_supervisor->OwnsSkin(skinID));
  // Only a swimsuit can get the dot, so it is cleared first for a cell that showed one before.
  cell.redDotImage->SetActive(false);
  const auto type = SupervisorController::Instance().supervisorModel->GetSkinTypeBySkinID(skinID);
  if (type == QuenmarkConfig::SkinType::swim) skins.CheckTargetBuySkinState(cell, *_supervisor);
  return item;
}

// The window's pivot lies on the left edge of the cell that rests in the middle.
void UISkinView::OnEndDrag() {
  const float velocity = loopListView->Velocity().x;
  const engine::ListItem* nearest = loopListView->Shown(loopListView->NearestItem());
  // Without a visible cell or a skin there is nothing to snap to. The test also keeps the clamp
  // below valid, whose upper bound would be -1 for an empty list.
  if (!nearest || skinIDs.empty()) return loopListView->ClearSnap();
  const bool isFast = std::abs(velocity) >= 50;
  const float x = loopListView->Corner(*nearest).x;
  int target = nearest->index;
  // A quick swipe to the left moves on one cell once the nearest has reached the middle. With cell
  // 4 nearest at x = -30, a velocity of -200 targets cell 5, and one of -20 stays at 4.
  if (isFast && velocity < 0 && x <= 0) ++target;
  if (isFast && velocity > 0 && x == 0) --target;
  loopListView->SnapTo(target);
  // A slow drag that falls back to the same skin needs no redraw.
  if (!isFast && target - offsetLeft == curSkinIndex) return;
  // The target can be a blank cell at either end, so the selection is limited to real skins.
  curSkinIndex = std::clamp(target - offsetLeft, 0, SkinCount() - 1);
  MyLog::Log("切换后当前皮肤index：{0}", curSkinIndex);
  ShowSelection();
}

// The list jumps to just before the cell, and its snapping does the rest.
void UISkinView::OnJumpBtnClicked(int itemIndex) {
  if (skinIDs.empty()) return;
  // A tap on list index 4 with an offsetLeft of 2 would mean skin 2.
  const int index = std::clamp(itemIndex - offsetLeft, 0, SkinCount() - 1);
  if (index == curSkinIndex) return MyLog::Log("皮肤没有切换，当前皮肤index：{0}", curSkinIndex);
  // The sign of the offset follows the direction of travel: 80 towards a higher index, -80 towards
  // a lower one. curSkinIndex must still hold the old selection here, and an unset -1 counts as
  // lower than every skin.
  loopListView->MoveTo(index, curSkinIndex < index ? 80 : -80);
  curSkinIndex = index;
  MyLog::Log("点击后当前皮肤index：{0}", curSkinIndex);
  ShowSelection();
}

// 0 stands for no selection, which keeps -1 from being used as an index; SetBtnState then leaves
// everything hidden.
int32_t UISkinView::CurrentSkin() const { return curSkinIndex < 0 ? 0 : skinIDs[curSkinIndex]; }

void UISkinView::ShowSelection() {
  RefreshCurrentSpine(CurrentSkin());
  SetBtnState();
}

void UISkinView::RefreshCurrentSpine(int32_t skinID) {
  // This changes only the preview. What the supervisor wears stays the same until the server has
  // confirmed it.
  SpineAnimationTool::RefreshSpineSkin(*spineRoot->GetInChildren<engine::Figure>(), skinID);
}

void UISkinView::ClearBtnState() {
  UIUtils::SetActive(false, {wearedReminder, cost->node, costImage->node, buyBtn->node, changeBtn->node});
}

// Hides everything, then shows one of three states: worn, owned or for sale. Worn is tested first,
// because the change button would make no sense for that skin.
void UISkinView::SetBtnState() {
  ClearBtnState();
  const int32_t skinID = CurrentSkin();
  if (skinID == 0) return;
  if (skinID == _supervisor->CurSkinId) return wearedReminder->SetActive(true);
  const bool isOwned = _supervisor->OwnsSkin(skinID);
  MyLog::Log("皮肤{0}是否拥有：{1}", skinID, isOwned);
  if (isOwned) return changeBtn->node->SetActive(true);
  UIUtils::SetActive(true, {buyBtn->node, cost->node, costImage->node});
  const QuenmarkConfig::RewardItem price = SkinController::Instance().SkinModel->GetCostItemBySkinID(skinID);
  cost->SetText(ToText(price.ItemNumber));
  costImage->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(price.ItemID));
}

void UISkinView::TitleRefresh() {
  const PlayerData& player = *NetWorkRespond::CachePlayerData();
  txtDiamond->SetText(ToText(player.diamond));
  txtPiece->SetText(ToText(player.FragmentNum));
}

void UISkinView::OnBuyBtnClicked() {
  // Nothing is paid or unlocked yet; that happens in OnUnlockSkinSuccess.
  NetWorkRequest::UnlockSupervisorSkin(_supervisor->ID, CurrentSkin());
  MyLog::Log("购买皮肤{0}点击!", CurrentSkin());
}

void UISkinView::OnChangeBtnClicked() {
  MyLog::Log("皮肤{0}换装按钮点击！", CurrentSkin());
  NetWorkRequest::SetSupervisorSkin(_supervisor->ID, CurrentSkin());
}

void UISkinView::OnUnlockSkinSuccess(int32_t resSpvsrID, int32_t resSkinID) {
  if (!_supervisor || resSpvsrID != _supervisor->ID) return LogMismatch(resSpvsrID, resSkinID);
  const QuenmarkConfig::RewardItem price = SkinController::Instance().SkinModel->GetCostItemBySkinID(CurrentSkin());
  // The server has already agreed to the purchase, so a ledger that can't cover the price doesn't
  // stop the unlocking. It only means that the local balance is out of step, and the diamonds are
  // requested again.
  if (Ledger().ConsumeItem(price.ItemID, price.ItemNumber)) {
    MyLog::Log("购买皮肤成功");
  } else {
    MyLog::LogError("确认购买时,前端显示钻石不足，重新获取钻石");
    NetWorkRequest::GetPlayerDiamond();
  }
  SupervisorController::Instance().supervisorModel->UnlockSKin(*_supervisor, CurrentSkin());
  // Redrawn after the unlocking, so that masks and buttons see the new ownership.
  Redraw();
  EventCenter::Broadcast<EventMsgType::SpvsrSkinUnlocked>();
}

void UISkinView::OnSkinChangedSuccess(int32_t resSpvsrID, int32_t resSkinID) {
  if (!_supervisor || resSpvsrID != _supervisor->ID || resSkinID != CurrentSkin()) {
    return LogMismatch(resSpvsrID, resSkinID);
  }
  const UISupervisorModel& roster = *SupervisorController::Instance().supervisorModel;
  // The skin is set before the broadcasts, because listeners such as UISupervisorBase read
  // CurSkinId from the supervisor. SetBtnState depends on it as well to show the reminder.
  roster.SetSkin(*_supervisor, resSkinID);
  // The first skin is left out; LoadSkinsData never moves it from the front.
  if (resSkinID != skinIDs.front()) roster.SetWearSkinState(*_supervisor, resSkinID);
  RefreshCurrentSpine(resSkinID);
  EventCenter::Broadcast<EventMsgType::SpvsrSkinChanged>(_supervisor->ID);
  EventCenter::Broadcast<EventMsgType::RefreshTotalIncome>();
  SetBtnState();
  auto& figure = *spineRoot->GetInChildren<engine::Figure>();
  figure.SetAnimation(0, "win", false);
  // Queued on the same track, so the figure returns to its idle loop after one "win".
  figure.AddAnimation(0, "idle", true);
}

void UISkinView::LogMismatch(int32_t resSpvsrID, int32_t resSkinID) const {
  MyLog::LogError(
      "服务端返回主管ID或皮肤ID与前端不一致！\nresSpvsrID:{0}, _supervisor.ID:{1}\n"
      "resSkinID:{2}, skinIDs[curSkinIndex]:{3}",
      resSpvsrID, _supervisor ? _supervisor->ID : 0, resSkinID, CurrentSkin());
}
