/*
 * Checks the chapters' maps as data and the search for a way across them. The first test plays
 * through the chapters without fighting: it looks at which cells the marker can reach, compares
 * them with the tables, clears the one monster in reach and goes on to the next stage. The second
 * puts obstacles on an emptied map and compares the ways found. Both change the cells of the live
 * map directly.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/app/Settings.h"
#include "tables/BattleTables.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"

namespace {

using namespace battles;

class Maps : public Play {};

// The row runs along x and the column along y. Adding one half gives the middle of the cell, away
// from the borders where rounding could choose a neighbour.
engine::Vector2 MiddleOf(int row, int col) {
  return engine::Vector2{static_cast<float>(row) + 0.5f, static_cast<float>(col) + 0.5f} * UIPVEFindPath::CellSize;
}

// All cells that the marker can walk onto or touch, without passing a monster.
std::set<BoxItem*> Reachable() {
  // Collects the cells by a search from the marker. A monster is added but not searched further,
  // so it closes off what lies behind it, and obstacles are left out. The set also marks what was
  // visited, which ends the search on maps with loops.
  std::set<BoxItem*> found{&MarkerCell()};
  for (std::vector<BoxItem*> open{&MarkerCell()}; !open.empty();) {
    const BoxItem* const cell = open.back();
    open.pop_back();
    for (BoxItem* next : Map().GetAroundCell(*cell)) {
      if (next->boxType == BoxType::Obstacle || !found.insert(next).second) continue;
      if (next->boxType != BoxType::Monster) open.push_back(next);
    }
  }
  return found;
}

std::vector<BoxItem*> OfType(const std::set<BoxItem*>& cells, BoxType type) {
  std::vector<BoxItem*> found;
  std::ranges::copy_if(cells, std::back_inserter(found), [&](const BoxItem* cell) { return cell->boxType == type; });
  return found;
}

// Winning the last stage leaves the map for good.
void ExpectNoRewardCanBePassedBy(const std::set<BoxItem*>& reachable) {
  // Blocks one reward at a time and expects the last monster to be out of reach, which proves that
  // the way to it leads over that reward. The type is put back before the next turn, or the blocks
  // would add up. This says something only if the monster can be reached without a block, as the
  // caller has checked.
  for (const BoxType type : {BoxType::Gold, BoxType::Box}) {
    for (BoxItem* reward : OfType(reachable, type)) {
      reward->boxType = BoxType::Obstacle;
      EXPECT_THAT(OfType(Reachable(), BoxType::Monster), testing::IsEmpty()) << reward->itemID;
      reward->boxType = type;
    }
  }
}

// A reward's row is found under the chapter's id plus the cell's number, so the numbers must not
// repeat within a map.
void ExpectRewardsFitTheTable(int32_t chapter, const std::set<BoxItem*>& reachable) {
  std::set<int32_t> numbers;
  for (const BoxType type : {BoxType::Gold, BoxType::Box, BoxType::AlotGold}) {
    for (const BoxItem* cell : OfType(reachable, type)) {
      EXPECT_TRUE(ConfigHelper::tableConfig->GetPVERewardByID(chapter + cell->itemID));
      EXPECT_EQ(type == BoxType::AlotGold, cell->itemID == 26) << "the server knows the paid cell by its number";
      EXPECT_TRUE(numbers.insert(cell->itemID).second);
    }
  }
  EXPECT_EQ(numbers.size(), 6u);
  for (const BoxItem* paid : OfType(reachable, BoxType::AlotGold)) {
    const auto isFree = [](const BoxItem* cell) { return cell->boxType != BoxType::Obstacle; };
    // A single free neighbour makes the paid cell a dead end, so a player who declines the offer
    // can still get everywhere else.
    EXPECT_EQ(std::ranges::count_if(Map().GetAroundCell(*paid), isFree), 1) << "no way may lead over the paid cell";
  }
}

void ExpectCloudsAreBandsNumberedUpwards() {
  int32_t below = 0;
  for (int col = 0; col < UIPVEFindPath::Col; ++col) {
    // From one column to the next the number may stay or rise by one, and the rows of a column
    // share it.
    const int32_t number = Map().GetAllCellsPos(MiddleOf(0, col)).ShadowIndex;
    EXPECT_THAT(number, testing::AnyOf(below, below + 1));
    below = number;
    // The clouds are stored in reverse: among seven children, cloud 1 is the one at index 6.
    // Number 0 means no cloud, and the check below then does not look at the node.
    const engine::Node* const cloud = Map().CloudParent->Child(Map().CloudParent->ChildCount() - number);
    for (int row = 0; row < UIPVEFindPath::Row; ++row) {
      const BoxItem& cell = Map().GetAllCellsPos(MiddleOf(row, col));
      EXPECT_EQ(cell.ShadowIndex, number);
      EXPECT_TRUE(number == 0 || (cloud && cloud->WorldRect().Contains(cell.node->WorldPosition())));
    }
  }
}

}  // namespace

TEST_F(Maps, LeadPastEveryStageInItsOrderAndToEveryReward) {
  OpenMap(*this, 0);
  EXPECT_TRUE(Cell("Foe1").node->WorldRect().Contains(Pve().view->Hand->WorldRect().Max() - engine::Vector2{50, 10}));
  EXPECT_EQ(Cell("Foe1").ShadowIndex, 0);
  for (const auto& chapter : ConfigHelper::tableConfig->PVEType) {
    SCOPED_TRACE(chapter.Name);
    Pve().view->Refresh();
    EXPECT_EQ(MarkerCell().col, 0);
    EXPECT_EQ(MarkerCell().boxType, BoxType::Normal);
    ExpectCloudsAreBandsNumberedUpwards();
    const auto stages = Pve().model->GetConfigs();
    ASSERT_FALSE(stages.empty());
    for (const auto* stage : stages) {
      // With exactly one monster in reach, the player cannot take the stages out of order.
      const auto monsters = OfType(Reachable(), BoxType::Monster);
      ASSERT_EQ(monsters.size(), 1u) << "before stage " << stage->ID;
      EXPECT_EQ(chapter.TypeID + monsters[0]->itemID, stage->ID);
      EXPECT_EQ(monsters[0]->itemID >= 14, stage == stages.back());
      if (stage == stages.back()) {
        ExpectRewardsFitTheTable(chapter.TypeID, Reachable());
        ExpectNoRewardCanBePassedBy(Reachable());
      }
      // Stands in for a won fight. The cell has to be opened before the progress moves on, or the
      // next search would stop at the same monster again.
      monsters[0]->SetNormalType();
      Pve().model->UpdateCurPointID();
    }
  }
  EXPECT_TRUE(Pve().model->pveData.isDone);
}

TEST_F(Maps, FindTheShortestWayAroundObstacles) {
  using Way = std::vector<std::pair<int, int>>;
  OpenMap(*this, 0);
  Tap(Map().GetAllCellsPos(MiddleOf(2, 1)));
  Run(0.3);  // the first cloud begins to slide
  // Ways are listed backwards: the straight one to (3, 0) begins with that cell and ends with the
  // start (0, 0). An empty way means that the marker stays where it is.
  const struct {
    const char* what;
    Way obstacles;
    engine::Vector2 target;
    Way way;  // from the target back to the corner
  } cases[] = {
      {"straight", {}, MiddleOf(3, 0), {{3, 0}, {2, 0}, {1, 0}, {0, 0}}},
      {"of two equal ways the one that begins along x", {}, MiddleOf(1, 1), {{1, 1}, {1, 0}, {0, 0}}},
      {"around", {{1, 0}}, MiddleOf(2, 0), {{2, 0}, {2, 1}, {1, 1}, {0, 1}, {0, 0}}},
      {"an obstacle means its neighbour", {{0, 1}}, MiddleOf(0, 1), {{1, 1}, {1, 0}, {0, 0}}},
      {"which may be the start", {{1, 0}, {2, 0}}, MiddleOf(1, 0), {{0, 0}}},
      {"beyond the edge", {}, {800, -50}, {{4, 0}, {3, 0}, {2, 0}, {1, 0}, {0, 0}}},
      {"walled in", {{1, 0}, {0, 1}}, MiddleOf(2, 2), {}},
      {"the start itself", {}, MiddleOf(0, 0), {}},
      {"under a cloud that slides away", {}, MiddleOf(0, 3), {}},
  };
  for (const auto& [what, obstacles, target, way] : cases) {
    // Clears the whole map first, so that neither the chapter's own obstacles nor those of the
    // previous case remain.
    for (BoxItem* cell : Map().node->GetAllInChildren<BoxItem>()) cell->boxType = BoxType::Normal;
    for (const auto& [row, col] : obstacles) Map().GetAllCellsPos(MiddleOf(row, col)).boxType = BoxType::Obstacle;
    Way found;
    for (const BoxItem* cell : Map().FindPathing(MiddleOf(0, 0), target)) found.emplace_back(cell->row, cell->col);
    EXPECT_EQ(found, way) << what;
  }
}
