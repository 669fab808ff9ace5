#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "client/Scripts/UIScript/UIPVE/BoxItem.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/widgets/Pointer.h"

// One chapter map: a grid of cells under clouds, on which the player's marker walks to where the player taps. It stops
// in front of the first cell with an event, and runs that.
//
// Positions are those of the cell layer, from its bottom left corner. The marker's cell and the number of the last
// cloud that has lifted are kept in the device's settings, for the current chapter only.
class UIPVEFindPath : public engine::Component, public engine::PointerClick {
 public:
  using Path = std::vector<BoxItem*>;
  static constexpr int Row = 5;   // cells from left to right
  static constexpr int Col = 17;  // and from bottom to top
  static constexpr engine::Vector2 CellSize{144, 150};

  engine::Ref<engine::Node> CloudParent;  // cloud 1 is its last child
  engine::Ref<engine::Node> BoxParent;    // the cell layer
  engine::Ref<BoxItem> CurBoxItem;        // the cell of the latest event

  void OnDisable() override;
  void OnPointerClick(const engine::PointerEvent& event) override;

  void Init();  // lays the map out for the present progress

  BoxItem& GetAllCellsPos(engine::Vector2 pos) const;  // the nearest cell when that is outside
  // A shortest way around the obstacles, from the target back to the start. Empty when the target is the start, lies
  // under a cloud or can't be reached. An obstacle as the target stands for its first free neighbour.
  Path FindPathing(engine::Vector2 startPos, engine::Vector2 endPos) const;
  Path GetAroundCell(const BoxItem& cell) const;  // right, left, above, below, as far as the grid goes
  static int32_t GetDistanceCost(const BoxItem& a, const BoxItem& b);

 private:
  struct Cloud {
    engine::Ref<engine::Node> node;
    engine::Vector2 position;
    engine::Tween slide;
  };

  void CollectParts();
  void ResetCell(BoxItem& cell) const;
  void ResetClouds();
  BoxItem& SavedCell() const;
  Path Search(BoxItem& start, const BoxItem& end) const;

  void GetAroundBox(const BoxItem& cell, int offset);  // lifts the clouds within so many cells
  void LiftCloud(int32_t number);
  void Move(int index, const Path& boxes);
  void StopWalking();
  void RunEvent(BoxItem& cell);
  void ClaimReward(BoxItem& cell);
  void MeetMonster() const;

  std::array<std::array<BoxItem*, Col>, Row> AllBoxItems{};
  std::vector<Cloud> clouds;  // by number, from 1
  int32_t chapterID = 0;      // the TypeID that it was laid out for
  engine::Tween tweenMove;
};
