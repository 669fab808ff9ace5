/*
 * Sets up the city view and looks after its places, scenery and short effects. Awake hides what
 * appears only later, and Start then loads the buildings and fits out the signs, each step guarded
 * on its own. The link between them is _dicBuildBtn, which leads from a building type to its sign,
 * whose parent node is the building's place. ChangedBgSprite can run again at any change of the
 * committee's look, because it first gives back the pictures it holds.
 */
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIBackGround.h"
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/TyphonView.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"

COMPONENT(UIBackGround, UIBase, FIELD(bg_front), FIELD(bg_last), FIELD(topImage), FIELD(downImage),
          FIELD(committeeNode), FIELD(buildBtnList), FIELD(smook), FIELD(hideTaskItem), FIELD(fireEffect),
          FIELD(handObj), FIELD(buildingUpgradeEffectObj), FIELD(buildingSpverEffectObj), FIELD(statueGo),
          FIELD(statueBtn), FIELD(txtState), FIELD(typhonParentTrans), FIELD(villagers))

void UIBackGround::SetViewToControl() {
  MyLog::Log("UiBackGorund 中设置 SetViewToControl");
  BackGroundController::Instance().uiBackGround = this;
}

void UIBackGround::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(statueBtn, [] { NetWorkRequest::HideTaskReward(); });
  for (const auto& hidden : {smook, buildingUpgradeEffectObj, buildingSpverEffectObj, handObj, hideTaskItem}) {
    hidden->SetActive(false);
  }
  txtState->node->SetActive(false);
}

// Not earlier, because loudspeakers and statue have to be active when they are set up.
void UIBackGround::Start() {
  // Whatever one of these lacks, the rest of the city has to stand.
  BackGroundController& city = BackGroundController::Instance();
  // GetBuildBtnByTypeId and GetBuildParentNodeById find nothing until this has filled the
  // dictionary, so it comes before any building is loaded.
  engine::Guard("places", [&] { AddPbButtonToDic(); });
  // Comes before the ShowHand below, which removes these listeners again if all production
  // buildings are already unlocked.
  engine::Guard("hand", [&] { TutorialListener(); });
  engine::Guard("committee", [&] { city.LoadCommitteeObj(); });
  engine::Guard("production buildings", [&] { city.LoadProductBuildingObj(); });
  engine::Guard("other buildings", [&] { city.LoadFunctionBuildingObj(); });
  engine::Guard("villagers", [&] { ShowVillagers(); });
  // Passes over signs that are switched off, so it waits until the standing buildings have been
  // loaded.
  engine::Guard("signs", [&] { ButtonInfoAssignment(); });
  engine::Guard("scenery", [&] { ChangedBgSprite(); });
  engine::Guard("animal calls", [&] { engine::Job::Start(city.RandomTimeAnimalCalls()); });
  engine::Guard("hand", [&] { ShowHand(); });
  engine::Guard("hidden figure", [] { HideTaskController::Instance().RefreshHideTask(); });
  engine::Guard("statue", [&] { UpdateStatueImage(); });
  EventCenter::AddListener<EventMsgType::NextDayNotify, &UIBackGround::RefreshStatueBtnActive>(this);
}

void UIBackGround::Refresh() { NetWorkRequest::ReqOfflineIncome(); }

void UIBackGround::ShowVillagers() {
  const int32_t houses = Buildings().GetCurUnlockPbNum();
  // With 3 production buildings the children 0 to 2 are shown and the rest hidden; a count beyond
  // the last child just shows them all.
  for (int i = 0; i < villagers->ChildCount(); ++i) villagers->Child(i)->SetActive(i < houses);
}

void UIBackGround::AddPbButtonToDic() {
  const auto& rows = BackGroundController::Instance().uiBackGroundModel->PbloadOrderCfgList();
  if (rows.size() != buildBtnList.size()) {
    MyLog::LogError(" 配置生产建筑信息和界面按钮数量不对应！配置数量：{0} 界面按钮数量：{1}", rows.size(),
                    buildBtnList.size());
  }
  // Rows and signs are paired by position as far as both lists reach. With 12 rows and 10 signs,
  // the last 2 rows get no entry and later lookups for them log an error.
  for (size_t i = 0; i < std::min(rows.size(), buildBtnList.size()); ++i) {
    _dicBuildBtn.emplace(Buildings().GetBuildTypeIdById(rows[i].ID), buildBtnList[i]);
  }
}

void UIBackGround::ButtonInfoAssignment() {
  const auto& rows = BackGroundController::Instance().uiBackGroundModel->PbloadOrderCfgList();
  for (size_t i = 0; i < std::min(rows.size(), buildBtnList.size()); ++i) {
    BuildButton* sign = buildBtnList[i];
    if (!sign->node->ActiveSelf()) continue;
    // The callback holds the row by reference, so the table's vector must stay in place as long as
    // the sign can be pressed.
    sign->SetInfo(rows[i].ID, [this, sign, &row = rows[i]] { OnNewBuildBtnClicked(sign, row); });
  }
}

void UIBackGround::SetPbBuildingBtnActive(int32_t buildid, bool isActive) {
  BuildButton* sign = GetBuildBtnByTypeId(Buildings().GetBuildTypeIdById(buildid));
  if (sign) sign->node->SetActive(isActive);
}

BuildButton* UIBackGround::GetBuildBtnByTypeId(int32_t buildingTypeId) const {
  const auto found = _dicBuildBtn.find(buildingTypeId);
  if (found != _dicBuildBtn.end()) return found->second;
  MyLog::LogError("获取生产建筑相应按钮为空！ 建筑ID为{0}", buildingTypeId);
  return nullptr;
}

engine::Node* UIBackGround::GetBuildParentNodeById(int32_t buildingId) const {
  const int32_t typeId = Buildings().GetBuildTypeIdById(buildingId);
  const auto found = _dicBuildBtn.find(typeId);
  // The building goes on the parent, because the sign's own node is switched off separately and
  // would take the building with it.
  if (found != _dicBuildBtn.end()) return found->second->node->Parent();
  MyLog::LogError("获取生产建筑相应父节点为空！ 建筑ID为{0}", typeId);
  return nullptr;
}

// The caller must take the sprite off its image first, since this also unloads assets that are no
// longer in use. A null request is skipped, as on the first call.
static void ReleaseArt(std::shared_ptr<quor::AssetRequest>& request) {
  if (!request) return;
  request->Release();
  request = nullptr;
  quor::Assets::RemoveAndUnloadUnused();
}

static engine::Vector2 FirePosition(int32_t committee) {
  switch (committee) {
    case 20002:
    case 20007: return {240, -17};
    case 20003: return {245, -26};
    case 20004: return {225, 79};
    // Row 20005, for example, has no case of its own and ends up here.
    default: return {224, -26};
  }
}

void UIBackGround::ChangedBgSprite() {
  const BuildingController& buildings = Buildings();
  // Both images are emptied before the requests are released, so that neither still shows a
  // picture that is being unloaded. Only then do the new requests go into the same two handles.
  bg_front->SetSprite(nullptr);
  bg_last->SetSprite(nullptr);
  ReleaseArt(bgFrontSpriteCache);
  ReleaseArt(bgLastSpriteCache);
  bg_front->SetSprite(buildings.GetBackGroundFrontSprite(bgFrontSpriteCache));
  bg_last->SetSprite(buildings.GetBackGroundLastSprite(bgLastSpriteCache));
  // The native size comes from the sprite, so it is taken after the new one is set.
  bg_front->SetNativeSize();
  bg_last->SetNativeSize();

  const auto* row = buildings.GetCurCommitteeDefine();
  // Without a row the bands keep their colours and the fire its place, but the pictures have
  // already changed.
  if (!row) return;
  const auto tint = [](engine::Image* band, const std::string& text) {
    engine::Color color;
    engine::ParseColor(text, color);
    band->SetColor(color);
  };
  tint(topImage, row->topColor);
  tint(downImage, row->downColor);
  fireEffect->SetAnchoredPosition(FirePosition(row->Id));
}

void UIBackGround::PlayBuildingUpgrade(engine::Vector2 pos) {
  buildingUpgradeEffectObj->SetAnchoredPosition(pos);
  buildingUpgradeEffectObj->SetActive(true);
  // A second upgrade within the second moves the effect and gives it a full second more. The first
  // timer would otherwise switch it off early.
  Timer::Cancel(buildUpgradeTimer);
  buildUpgradeTimer = Timer::Register(this, 1, [this] { buildingUpgradeEffectObj->SetActive(false); });
}

void UIBackGround::PlayBuildingSpver(engine::Vector2 pos) {
  buildingSpverEffectObj->SetAnchoredPosition(pos);
  buildingSpverEffectObj->SetActive(true);
  Timer::Register(this, 1, [this] { buildingSpverEffectObj->SetActive(false); });
}

void UIBackGround::CreateTyphonPrefab() { typhonParentTrans->CreateTyphonPrefab(); }
