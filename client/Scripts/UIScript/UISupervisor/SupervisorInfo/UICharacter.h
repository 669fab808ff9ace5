#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Component.h"

class Supervisor;

// An owned supervisor moves in its colours; any other stands still as a black shape.
void ShowAsOwned(engine::Figure& figure, bool isOwned);
// The pieces towards the next level; at the top level a full bar and this text.
void ShowPieceProgress(const Supervisor& supervisor, engine::Label& count, engine::Image& bar,
                       const std::string& textAtTop = {});

// What the supervisor cards of the roster and of the contest have in common.
class UICharacter : public engine::Component {
 public:
  int32_t spvsrID = 0;
  engine::Ref<engine::Label> spvsrName;
  engine::Ref<engine::Image> silhouette;
  engine::Ref<engine::Node> spineRoot;
  engine::Ref<engine::Figure> spineSkeletonGraphic;
  engine::Ref<engine::Node> lv;
  engine::Ref<engine::Label> level;
  engine::Ref<engine::Image> pieceImage;
  engine::Ref<engine::Label> numProgress;
  engine::Ref<engine::Image> picProgress;
  engine::Ref<engine::Image> rank;
  engine::Ref<engine::Image> backdrop;    // optional; tinted by rank
  std::vector<engine::Color> rankColors;  // from rank sequence 1 on

  void ShowIdentity(const Supervisor& supervisor);  // id, name, piece icon and rank
  void ShowFigure(const Supervisor& supervisor);    // in the worn skin with the level, or as a silhouette
  void UnlockJudgment(bool isUnLock) { ShowAsOwned(*spineSkeletonGraphic, isUnLock); }
};

// The cards of one page of a picker, in their order.
template <class Card>
class ListCharacter : public engine::Component {
 public:
  std::vector<engine::Ref<Card>> charList;
};
