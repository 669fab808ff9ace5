/*
 * Declares the rows that the challenge window fills from server messages, one for a rival and one
 * for a log entry. Their references are listed as fields in the source file, and a row shows its
 * data once InitData or Init has run.
 */
#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Component.h"
#include "protocol/pvp.pb.h"

// A rival on offer.
class PVPChallengePlayer : public engine::Component {
 public:
  engine::Ref<engine::Image> headImg;
  engine::Ref<engine::Label> nameTxt;
  engine::Ref<engine::Label> powerTxt;
  engine::Ref<engine::Label> integralTxt;
  engine::Ref<MyButton> pkBtn;

  void InitData(const protoDef::pvpTarget& target);
};

// An entry of the battle log.
class PVPRecordItem : public engine::Component {
 public:
  engine::Ref<engine::Image> headImg;
  engine::Ref<engine::Label> nameTxt;
  engine::Ref<engine::Label> timeTxt;
  engine::Ref<engine::Label> integralTxt;
  engine::Ref<engine::Node> victoryImg;
  engine::Ref<engine::Node> defeateImg;
  engine::Ref<MyButton> challengeBtn;  // takes revenge

  void Init(const protoDef::pvpLog& entry);
};
