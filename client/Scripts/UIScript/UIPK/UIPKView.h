#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIPK/UIPKModel.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

class PKItemCell;
class Timer;

// The battle form. Each opening lays out the fight that UIPKContorller has prepared, and starts its rounds.
class UIPKView : public UIBase {
 public:
  using Cells = std::vector<engine::Ref<PKItemCell>>;

  engine::Ref<engine::Node> cell;    // copied for each fighter
  engine::Ref<engine::Node> parent;  // its first children mark seven slots of the player, then seven of the enemy
  engine::Ref<engine::ClipPlayer> Field;
  engine::Ref<engine::Image> PlayerHPIMG;
  engine::Ref<engine::Image> OtherHPIMG;
  engine::Ref<engine::Label> PlayerHPText;
  engine::Ref<engine::Label> OtherHPText;
  engine::Ref<engine::Label> RoundCount;
  engine::Ref<engine::Node> RoundText;
  engine::Ref<engine::Node> RoundTextBG;
  engine::Ref<MyButton> SkipBtn;
  engine::Ref<engine::Node> PKEffect;
  engine::Ref<engine::Node> Knockout;                 // the sign of the deciding hit
  engine::Ref<engine::Node> KnockoutStars;            // for the winner
  engine::Ref<engine::Image> OtherCoach;              // at the ringside
  std::shared_ptr<const engine::Sprite> rivalSprite;  // its picture outside the map

  Cells PlayerObjList;
  Cells OtherObjList;
  int32_t PlayerHPValue = 0;  // of the whole side, at the start
  int32_t OtherHPValue = 0;
  int32_t PlayerCurHP = 0;
  int32_t OtherCurHP = 0;
  engine::JobHandle PKJob;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

  void ShowTotals();
  void ShowImpact();  // after the hits of a round

 private:
  void OfferSkipLater();
  void ShowOtherCoach();
  void MakeCells(Cells& cells, const UIPKModel::Side& units, int firstSlot);

  std::shared_ptr<Timer> skipBtnDailyTimer;
};
