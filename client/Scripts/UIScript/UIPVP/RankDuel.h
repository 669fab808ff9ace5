#pragma once

#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "engine/draw/Label.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Component.h"
#include "engine/scene/Job.h"
#include "tables/TokenNum.h"

// The versus panel: two supervisors face each other, and the village's GDP is counted down against the rival's power.
// The challenge window fills it but keeps it hidden, as its verdict isn't the server's.
class RankDuel : public engine::Component {
 public:
  engine::Ref<engine::Node> spineRootSelf;
  engine::Ref<engine::Node> spineRootOther;
  engine::Ref<engine::Label> playerNameTxt;
  engine::Ref<engine::Label> challengeNameTxt;
  engine::Ref<engine::Label> playerGDPTxt;
  engine::Ref<engine::Label> challengeGDPTxt;
  engine::Ref<engine::Node> leftAni;
  engine::Ref<engine::Node> rightAni;
  engine::Ref<engine::Node> VSAni;
  engine::Ref<engine::Node> Winner;
  engine::Ref<engine::Particles> Effect2;
  engine::Ref<engine::Particles> Effect3;
  engine::Ref<engine::Node> tmpTextObj;  // the pattern of a floating label
  engine::Ref<engine::Node> pos1;
  engine::Ref<engine::Node> pos2;
  engine::Ref<MyButton> shipBtn;  // skips what is left before the count-down
  float VS_Person = 0;            // seconds, as are the next three
  float VS_Wait = 0;
  float GDP_Wait = 0;
  float GDP_ing = 0;

  void Awake() override;
  void SetPKPlayerData(const PlayerCard& player);
  void SetPKChallengePlayerData(const PlayerCard& rival, TokenNum power);
  void Play();  // the panel has to be shown

 private:
  void PKGoInit();
  engine::Job CharmCityRankPK();
  void CountDown();
  void SetSpineResultAni(bool isWin);
  void PopTextAni(const std::string& text, const engine::Node& posObj);

  TokenNum otherPower;
  engine::JobHandle charmcityRankPK;
  std::vector<engine::Ref<engine::Node>> tmpObjList;  // idle labels
};
