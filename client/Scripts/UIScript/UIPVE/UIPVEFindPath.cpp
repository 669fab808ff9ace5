#include "client/Scripts/UIScript/UIPVE/UIPVEFindPath.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <stdexcept>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVERewardView.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEView.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"

COMPONENT(UIPVEFindPath, engine::Component, FIELD(CloudParent), FIELD(BoxParent))

namespace {

using engine::Settings;

constexpr const char* chapterKey = "PVEChapter";  // which the next three belong to
constexpr const char* rowKey = "PVEPlayerPosX";
constexpr const char* colKey = "PVEPlayerPosY";
constexpr const char* cloudKey = "PVEShadowIndex";

constexpr int sight = 2;  // cells
constexpr float stepSeconds = 0.2f;
constexpr float cloudSeconds = 2;
constexpr float cloudDistance = 1440;

UIPVEView& MapView() { return *UIPVEController::Instance().view; }
UIPVEModel& Progress() { return *UIPVEController::Instance().model; }

bool IsOnGrid(int row, int col) { return row >= 0 && row < UIPVEFindPath::Row && col >= 0 && col < UIPVEFindPath::Col; }
bool IsFree(const BoxItem* cell) { return cell->boxType != BoxType::Obstacle; }

void ForgetOtherChapter(int32_t chapterID) {
  if (Settings::GetInt(chapterKey) == chapterID) return;
  for (const char* key : {rowKey, colKey, cloudKey}) Settings::SetInt(key, 0);
  Settings::SetInt(chapterKey, chapterID);
}

}  // namespace

// Laying out

void UIPVEFindPath::Init() {
  if (!AllBoxItems[0][0]) CollectParts();
  chapterID = Progress().GetShownConfig()->TypeID;
  ForgetOtherChapter(chapterID);
  for (const auto& cells : AllBoxItems) {
    for (BoxItem* cell : cells) ResetCell(*cell);
  }
  ResetClouds();
  StopWalking();
  const BoxItem& start = SavedCell();
  MapView().Player->SetLocalPosition(start.node->LocalPosition());
  MapView().DragScrollView(engine::Vector2{static_cast<float>(start.row), static_cast<float>(start.col)} * CellSize);
  GetAroundBox(start, sight);
}

void UIPVEFindPath::CollectParts() {
  for (BoxItem* cell : BoxParent->GetAllInChildren<BoxItem>()) AllBoxItems.at(cell->row).at(cell->col) = cell;
  for (const auto& cells : AllBoxItems) {
    if (std::ranges::count(cells, nullptr) > 0) throw std::runtime_error(node->Path() + " lacks a cell");
  }
  for (int i = CloudParent->ChildCount() - 1; i >= 0; --i) {
    clouds.push_back({CloudParent->Child(i), CloudParent->Child(i)->LocalPosition(), {}});
  }
}

void UIPVEFindPath::ResetCell(BoxItem& cell) const {
  cell.OnReset();
  const int32_t id = chapterID + cell.itemID;
  if (cell.boxType == BoxType::Monster) {
    const auto* stage = ConfigHelper::tableConfig->GetPVEByID(id);
    if (!stage || stage->Order < Progress().pveData.Order) return cell.SetNormalType();
    cell.SetPicture(AtlasMgr::Instance().LoadSpriteByAtlas(stage->npc_head_pic));
  } else if (IsFree(&cell) && Progress().GetRewardsIDList.contains(id)) {
    cell.SetNormalType();
  }
}

void UIPVEFindPath::ResetClouds() {
  const int32_t lifted = Settings::GetInt(cloudKey);
  for (int32_t i = 0; i < std::ssize(clouds); ++i) {
    clouds[i].slide.Kill();
    clouds[i].node->SetLocalPosition(clouds[i].position);
    clouds[i].node->SetActive(i >= lifted);
  }
}

// Where nobody can stand on that, the first free cell of the lowest line.
BoxItem& UIPVEFindPath::SavedCell() const {
  BoxItem& saved =
      *AllBoxItems[std::clamp(Settings::GetInt(rowKey), 0, Row - 1)][std::clamp(Settings::GetInt(colKey), 0, Col - 1)];
  if (saved.boxType == BoxType::Normal) return saved;
  for (const auto& cells : AllBoxItems) {
    if (cells[0]->boxType == BoxType::Normal) return *cells[0];
  }
  return saved;
}

// A slide that ended later would store its number for whichever map is shown by then.
void UIPVEFindPath::OnDisable() {
  tweenMove.Kill();
  for (Cloud& cloud : clouds) cloud.slide.Kill(true);
}

// Clouds

void UIPVEFindPath::GetAroundBox(const BoxItem& cell, int offset) {
  for (int col = cell.col - offset; col <= cell.col + offset; ++col) {
    for (int row = cell.row - offset; row <= cell.row + offset; ++row) {
      if (IsOnGrid(row, col)) LiftCloud(AllBoxItems[row][col]->ShadowIndex);
    }
  }
}

void UIPVEFindPath::LiftCloud(int32_t number) {
  if (number < 1 || number <= Settings::GetInt(cloudKey)) return;
  Cloud& cloud = clouds.at(number - 1);
  if (cloud.slide.Running()) return;
  const engine::Vector2 away{cloud.position.x < 0 ? -cloudDistance : cloudDistance, cloud.position.y};
  cloud.slide = engine::Tween::MoveLocal(cloud.node, away, cloudSeconds).OnComplete([&cloud, number] {
    cloud.node->SetActive(false);
    cloud.node->SetLocalPosition(cloud.position);
    Settings::SetInt(cloudKey, number);
  });
}

// Finding the way

BoxItem& UIPVEFindPath::GetAllCellsPos(engine::Vector2 pos) const {
  return *AllBoxItems[std::clamp(engine::ToInteger<int>(pos.x / CellSize.x), 0, Row - 1)]
                     [std::clamp(engine::ToInteger<int>(pos.y / CellSize.y), 0, Col - 1)];
}

UIPVEFindPath::Path UIPVEFindPath::GetAroundCell(const BoxItem& cell) const {
  Path around;
  for (const auto& [right, up] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
    if (IsOnGrid(cell.row + right, cell.col + up)) around.push_back(AllBoxItems[cell.row + right][cell.col + up]);
  }
  return around;
}

int32_t UIPVEFindPath::GetDistanceCost(const BoxItem& a, const BoxItem& b) {
  const int32_t dx = std::abs(a.row - b.row);
  const int32_t dy = std::abs(a.col - b.col);
  return 14 * std::min(dx, dy) + 10 * std::abs(dx - dy);
}

UIPVEFindPath::Path UIPVEFindPath::FindPathing(engine::Vector2 startPos, engine::Vector2 endPos) const {
  BoxItem& start = GetAllCellsPos(startPos);
  const BoxItem* end = &GetAllCellsPos(endPos);
  if (end == &start || end->ShadowIndex > Settings::GetInt(cloudKey)) return {};
  if (!IsFree(end)) {
    const Path around = GetAroundCell(*end);
    if (const auto free = std::ranges::find_if(around, IsFree); free != around.end()) end = *free;
  }
  MyLog::Log("开始坐标({0}.0, {1}.0)结束坐标({2}.0, {3}.0)", start.row, start.col, end->row, end->col);
  Path path = Search(start, *end);
  MyLog::Log(path.empty() ? "寻路失败" : "找到终点，寻路结束");
  return path;
}

// A*. Of equally cheap cells the one that was found first is expanded first.
UIPVEFindPath::Path UIPVEFindPath::Search(BoxItem& start, const BoxItem& end) const {
  struct Visit {
    int32_t startCost = 0;
    BoxItem* parent = nullptr;
    bool isClosed = false;
  };
  std::map<const BoxItem*, Visit> visits{{&start, {}}};
  const auto cost = [&](const BoxItem* cell) { return visits[cell].startCost + GetDistanceCost(*cell, end); };
  for (Path openList{&start}; !openList.empty();) {
    BoxItem* const cur = *std::ranges::min_element(openList, {}, cost);
    if (cur == &end) {
      Path path;
      for (BoxItem* cell = cur; cell; cell = visits[cell].parent) path.push_back(cell);
      return path;
    }
    std::erase(openList, cur);
    visits[cur].isClosed = true;
    for (BoxItem* next : GetAroundCell(*cur)) {
      if (!IsFree(next)) continue;
      const Visit reached{visits[cur].startCost + GetDistanceCost(*cur, *next), cur};
      const auto [known, isNew] = visits.try_emplace(next, reached);
      if (isNew) openList.push_back(next);
      if (!known->second.isClosed && reached.startCost < known->second.startCost) known->second = reached;
    }
  }
  return {};
}

// Walking

void UIPVEFindPath::OnPointerClick(const engine::PointerEvent& event) {
  MapView().DismissTutorialHand();
  const engine::Vector2 target = BoxParent->World().Inverse() * engine::Pointer::ScreenToWorld(event.position);
  const Path path = FindPathing(MapView().Player->LocalPosition(), target);
  if (path.empty()) return;
  tweenMove.Kill();
  Move(static_cast<int>(path.size()) - 2, path);
}

// Onto boxes[index], and on down to the first.
void UIPVEFindPath::Move(int index, const Path& boxes) {
  if (index < 0 || boxes[index]->boxType != BoxType::Normal) {
    StopWalking();
    MapView().Player->SetLocalPosition(boxes[index + 1]->node->LocalPosition());
    if (index >= 0) RunEvent(*boxes[index]);
    return;
  }
  const BoxItem& cell = *boxes[index];
  Settings::SetInt(rowKey, cell.row);
  Settings::SetInt(colKey, cell.col);
  MapView().ShowWalking(true);
  tweenMove = engine::Tween::MoveLocal(MapView().Player, cell.node->LocalPosition(), stepSeconds)
                  .OnComplete([this, index, boxes] {
                    GetAroundBox(*boxes[index], sight);
                    Move(index - 1, boxes);
                  });
}

void UIPVEFindPath::StopWalking() {
  tweenMove.Kill();
  MapView().ShowWalking(false);
}

// Events

void UIPVEFindPath::RunEvent(BoxItem& cell) {
  MyLog::Log("遇袭！");
  CurBoxItem = &cell;
  cell.boxType == BoxType::Monster ? MeetMonster() : ClaimReward(cell);
}

void UIPVEFindPath::ClaimReward(BoxItem& cell) {
  const auto* row = ConfigHelper::tableConfig->GetPVERewardByID(chapterID + cell.itemID);
  if (!row) return MyLog::LogError("Table PVEReward has no row {0}", chapterID + cell.itemID);
  if (cell.boxType == BoxType::AlotGold) {
    return UIManager::Instance().ShowUIForms("UIPVERewardView", PVERewardInfo{row->ID, row->SpecialRewards, &cell});
  }
  Progress().PveReward(row->ID, [row, claimed = engine::Ref(&cell)] {
    MyLog::Log("领取奖励，ID：{0}", row->ID);
    Progress().GetRewardsIDList.insert(row->ID);
    ShowRewardPopUp<NormalTwoBtnShowRewards>(row->SpecialRewards, ClaimButtons());
    if (claimed) claimed->SetNormalType();
  });
}

void UIPVEFindPath::MeetMonster() const {
  const QuenmarkConfig::PVEDefine* stage = Progress().GetCurConfig();
  if (!stage) return;
  if (Buildings().IsPlotTarget(QuenmarkConfig::committeeID, stage->unlocklimt)) {
    UIManager::Instance().ShowUIForms("UIPVEPanelInfo");
  } else {
    Message::PushKey("PVECommitteeTooLow");
  }
}
