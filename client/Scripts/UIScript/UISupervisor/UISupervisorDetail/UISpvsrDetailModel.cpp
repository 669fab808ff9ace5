#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailModel.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "tables/CommonTables.h"

// "Supervisor/Skin/Buy" becomes "Supervisor/Skin7/Buy" for supervisor 7.
static std::string OwnSkinDotPath(std::string path, const Supervisor& spvsr) {
  constexpr std::string_view word = "Skin";
  for (size_t at = path.find(word); at != std::string::npos; at = path.find(word, at + word.size())) {
    path.insert(at + word.size(), std::to_string(spvsr.ID));
  }
  return path;
}

UISpvsrDetailModel::UISpvsrDetailModel() {
  AddDotPath();
  CheckAllBuySkinDot();
  EventCenter::AddListener<EventMsgType::IslandFragment, &UISpvsrDetailModel::CheckAllBuySkinDot>(this);
  EventCenter::AddListener<EventMsgType::SpvsrActive, &UISpvsrDetailModel::CheckAllBuySkinDot>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinUnlocked, &UISpvsrDetailModel::CheckAllBuySkinDot>(this);
}

void UISpvsrDetailModel::SetSpvsrID(int32_t id) {
  if (std::exchange(spvsrID, id) != id) OnModelIDChanged();
}

void UISpvsrDetailModel::OnModelIDChanged() {
  const UISpvsrDetailController& controller = UISpvsrDetailController::Instance();
  Levels = controller.GetLevelsByID(spvsrID);
  Additions = controller.GetAdditionsByID(spvsrID);
  Risks = controller.GetRisksByID(spvsrID);
}

bool UISpvsrDetailModel::CanAffordSwimSuit(const Supervisor& spvsr) {
  const SupervisorController& roster = SupervisorController::Instance();
  const int32_t skinID = roster.GetSkinIDBySpvsrIDAndSkinType(spvsr.ID, QuenmarkConfig::SkinType::swim);
  if (!spvsr.Owned() || !spvsr.skins.contains(skinID) || spvsr.OwnsSkin(skinID)) return false;
  const int32_t cost = roster.GetPieceCostByIDAndSkinName(spvsr.ID, "swimsuit");
  return cost != -1 && NetWorkRespond::CachePlayerData()->FragmentNum >= cost;
}

// The rows' own paths are only patterns, and get no nodes.
void UISpvsrDetailModel::AddDotPath() {
  const MenuController& menu = MenuController::Instance();
  _buySkinFullPath = menu.GetDotCfgByModuleType(QuenmarkConfig::ModuleType::BuySkin)->path;
  const std::string& wearPath = menu.GetDotCfgByModuleType(QuenmarkConfig::ModuleType::ChangeSkin)->path;
  for (const Supervisor* spvsr : SupervisorController::Instance().GetAllSupervisors()) {
    RedDotController::Instance().GetTreeNode(OwnSkinDotPath(_buySkinFullPath, *spvsr));
    RedDotController::Instance().GetTreeNode(OwnSkinDotPath(wearPath, *spvsr));
  }
}

void UISpvsrDetailModel::CheckAllBuySkinDot() {
  for (const Supervisor* spvsr : SupervisorController::Instance().GetAllSupervisors()) {
    if (!spvsr->Owned()) continue;
    RedDotController::Instance().ChangeValue(OwnSkinDotPath(_buySkinFullPath, *spvsr), CanAffordSwimSuit(*spvsr));
  }
}
