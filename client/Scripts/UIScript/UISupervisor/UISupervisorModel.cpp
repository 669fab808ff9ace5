#include "client/Scripts/UIScript/UISupervisor/UISupervisorModel.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/Settings.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Scene.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

UISupervisorModel::UISupervisorModel()
    : SupervisorDic(NetWorkRespond::CachePlayerData()->spvsrDic),
      SpvsrCfgList(ConfigHelper::tableConfig->Supervisor),
      SpvsrLvlCfgList(ConfigHelper::tableConfig->SupervisorLevel),
      SkinCfgs(ConfigHelper::tableConfig->SupervisorSkin),
      SpvsrUnlockDefine(ConfigHelper::General(QuenmarkConfig::GeneralType::HiddenSupervisor)),
      _spvsrLevelUpDotFullPath(MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::SupervisorLevelUp)),
      _hiddenSpvsrDotFullPath(MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::HiddenSpvsr)) {
  LoadData();
  StartSpvsrCountDownTimer();
  CheckDot();
  EventCenter::AddListener<EventMsgType::SpvsrTimerRenew, &UISupervisorModel::StartSpvsrCountDownTimer>(this);
}

Supervisor* UISupervisorModel::GetSupervisorByID(int32_t id) const {
  const auto found = SupervisorDic.find(id);
  if (found != SupervisorDic.end()) return found->second.get();
  MyLog::LogWarning("祭司id不存在：{0}", id);
  return nullptr;
}

void UISupervisorModel::LoadData() {
  SupervisorController::Instance().MaxLevel = static_cast<int32_t>(GetAllTemplatesByID(1).size());
  InitSupervisors();
  for (const protoDef::supervisor& listed : NetWorkRespond::LastLogin().Supervisors) ApplyServerRecord(listed);
}

static int32_t PiecesAtLogin(int32_t pieceID) {
  uint64_t count = 0;
  for (const protoDef::resItem& item : NetWorkRespond::LastLogin().Items) {
    if (item.id() == static_cast<uint32_t>(pieceID)) count = item.number();
  }
  return FloatTools::ToInt32(count);
}

void UISupervisorModel::InitSupervisors() {
  engine::Node* figures = engine::Node::Make("SupervisorFigures", nullptr);
  figures->SetActive(false);
  engine::Scene::KeepAlive(figures);

  for (const Row& row : SpvsrCfgList) {
    Supervisor& spvsr = *(SupervisorDic[row.Id] = std::make_shared<Supervisor>());
    spvsr.ID = row.Id;
    spvsr.Name = row.name;
    spvsr.Rank = row.rank;
    spvsr.RankSequence = row.rankSequence;
    spvsr.Unlocked = !row.hidden;
    spvsr.PieceID = row.PieceID;
    spvsr.PieceNum = PiecesAtLogin(row.PieceID);
    ApplyLevel(spvsr);
    LoadAssets(spvsr, row, figures);
    for (const int32_t skinID : GetSkinsIDBySpvsrID(row.Id)) {
      const bool isFirst = spvsr.skins.empty();
      spvsr.skins[skinID] = isFirst;
      if (isFirst) {
        SetSkin(spvsr, skinID);
      } else {
        spvsr.skinChanged[skinID] = false;
      }
    }
  }
}

// Each supervisor has its own copy of the template, because wearing a skin changes it. A template that names no figure
// shows the row's.
void UISupervisorModel::LoadAssets(Supervisor& spvsr, const Row& row, engine::Node* figures) const {
  spvsr.PieceSprite = GetPieceSpriteById(row.Id);
  spvsr.resultImg = GetResultImgByID(row.Id);
  spvsr.rankImage = GetRankImageByID(row.Id);
  spvsr.superSkeletonData = GetSpineByID(row.Id);
  spvsr.superBuildSkeletonData = GetBuildingSpineById(row.Id);

  std::shared_ptr<quor::AssetRequest> neverReleased;
  spvsr.aniPrefab = quor::Assets::InstantiateAssets(row.spinePrefab, neverReleased, figures);
  if (!spvsr.aniPrefab) spvsr.aniPrefab = engine::Node::Make(row.name, figures);
  auto* figure = spvsr.aniPrefab->GetInChildren<engine::Figure>();
  if (!figure) figure = spvsr.aniPrefab->Add<engine::Figure>();
  if (!figure->data) figure->data = spvsr.superSkeletonData;
}

void UISupervisorModel::ApplyServerRecord(const protoDef::supervisor& listed) {
  Supervisor* spvsr = GetSupervisorByID(static_cast<int32_t>(listed.id()));
  if (!spvsr) return;
  spvsr->Unlocked = true;
  spvsr->Level = static_cast<int32_t>(std::min<uint32_t>(listed.level(), INT32_MAX - 1));
  ApplyLevel(*spvsr);
  spvsr->CanUpgrade = spvsr->PieceMax != -1 && spvsr->PieceNum >= spvsr->PieceMax;
  spvsr->BuildingTypeID = static_cast<int32_t>(listed.buildingid());
  SetSkin(*spvsr, static_cast<int32_t>(listed.skinid()));
  for (const uint32_t skinID : listed.skins()) spvsr->skins[static_cast<int32_t>(skinID)] = true;
}

void UISupervisorModel::ApplyLevel(Supervisor& spvsr) const {
  if (spvsr.Level == SupervisorController::Instance().MaxLevel) {
    spvsr.PieceNum = -1;
  } else {
    spvsr.PieceMax = GetPieceMaxByIDAndLevel(spvsr.ID, spvsr.Level);
  }
  const LevelRow* row = GetSpvsrLvlCfgByIDAndLevel(spvsr.ID, spvsr.Level);
  if (!row) return;
  spvsr.productAddition = row->ProductAddition;
  spvsr.eComRisk = row->EComRisk;
  spvsr.Popularity = row->popularity;
  spvsr.gdpAddition = row->PveGDPAddition;
  spvsr.enterpriseAddition = row->EnterpriseAddition;
}

void UISupervisorModel::SetSkin(Supervisor& spvsr, int32_t curSkinID) const {
  const SkinRow* skin = GetSkinCfgBySkinID(curSkinID);
  if (!skin) return MyLog::LogError("no skin {0}", curSkinID);
  spvsr.aniPrefab->GetInChildren<engine::Figure>()->startSkin = skin->skinName;
  spvsr.CurSkinId = curSkinID;
  spvsr.Property = skin->PropertyAdd;
  MyLog::Log("皮肤ID为{0}属性值为{1}", curSkinID, spvsr.Property);
}

void UISupervisorModel::UnlockSKin(Supervisor& spvsr, int32_t id) const {
  if (!spvsr.skins.contains(id)) return MyLog::LogError("祭司{0}不包含{1}皮肤！", spvsr.ID, id);
  spvsr.skins[id] = true;
}

void UISupervisorModel::SetWearSkinState(Supervisor& spvsr, int32_t skinID) const {
  if (!spvsr.skinChanged.contains(skinID)) return MyLog::LogWarning("祭司{0}不包含{1}皮肤！", spvsr.ID, skinID);
  spvsr.skinChanged[skinID] = true;
}

void UISupervisorModel::CheckDot() const {
  SetSpvsrUpgradeDotState();
  SetHiddenSpvsrDotState();
}

void UISupervisorModel::SetSpvsrUpgradeDotState() const {
  const bool isLit = std::ranges::any_of(SupervisorDic, [](const auto& entry) { return entry.second->CanUpgrade; });
  RedDotController::Instance().ChangeValue(_spvsrLevelUpDotFullPath, isLit);
}

void UISupervisorModel::SetHiddenSpvsrDotState() const {
  const bool isLit = GetHiddenSpvsrDotState();
  if (isLit) engine::Settings::SetInt(std::to_string(GetHiddenMissionSpvsrID()), 1);  // the contest's panel reads it
  RedDotController::Instance().ChangeValue(_hiddenSpvsrDotFullPath, isLit);
}

// The contest stores the two settings.
bool UISupervisorModel::GetHiddenSpvsrDotState() const {
  const Supervisor* hidden = GetSupervisorByID(GetHiddenMissionSpvsrID());
  if (!hidden) return false;
  const std::string key = std::to_string(hidden->ID);
  return engine::Settings::GetInt(key + "progress") == SpvsrUnlockDefine.Int_Arg0 &&
         engine::Settings::GetInt(key + "gain") == 0;
}

void UISupervisorModel::StartSpvsrCountDownTimer() {
  const TimeSystem* times = SystemControl::Get<TimeSystem>();
  if (!times) return MyLog::LogWarning("TimeSystem为null！");
  const auto stored = times->CountDownTime->spvsrTimeDataDic;
  MyLog::LogColor(FormatText("StartSpvsrCountDownTimer,目前倒计时数据数量为：{0}.", stored.size()),
                  DebugColorType::Cyan);
  for (const auto& [id, seconds] : stored) {
    MyLog::LogColor(FormatText("主管{0}剩余时间为{1}", id, seconds), DebugColorType::Cyan);
    AddIntoSpvsrTimer(id, seconds);
  }
}

void UISupervisorModel::AddIntoSpvsrTimer(int32_t id, int32_t time) {
  if (time <= 0) return MyLog::LogColor(FormatText("id为：{0}的主管的计时器时间小于零", id), DebugColorType::Cyan);
  const auto timer = Timer::Register(nullptr, static_cast<float>(time), [this, id] { OnSpvsrTimerComplete(id); });
  SystemControl::Get<TimeSystem>()->CountDownTime->AddCountDownTimer(id, timer);
  MyLog::LogColor(FormatText("主管{0}已加入countDownTime,剩余{1}秒！", id, time), DebugColorType::Cyan);
}

void UISupervisorModel::OnSpvsrTimerComplete(int32_t id) {
  SystemControl::Get<TimeSystem>()->CountDownTime->RemoveCountDownTimer(id);
}
