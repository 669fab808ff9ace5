#pragma once

#include <string>
#include <vector>

#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestModel.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"

// A rival's slot on the match screen. In each frame it may cheer, boost or give itself a gift, as its temperament has
// it; now and then it speaks, and it flinches when it is shot.
class BeautyAI : public engine::Component {
 public:
  Supervisor* aiBeauty = nullptr;  // in the model's list; null while the slot is empty

  engine::Ref<engine::Node> spineRoot;
  engine::Ref<engine::Label> dialogue;  // its parent is the bubble
  engine::Ref<engine::Label> nameTxt;
  std::vector<std::string> hurt;  // a clip for each gun
  std::vector<std::string> hurtSound{"ui_womenhurt_03"};
  engine::Vector2 speakInterval;  // shortest and longest silence
  engine::Vector2 keepTime;       // the same for a bubble

  void SetContestant(Supervisor* rival);  // and shows its figure
  void SetAIWeights(RivalTemperament weights) { temperament = std::move(weights); }
  engine::Vector2 GetBonePosition() const;  // where the crosshair goes
  void PlayHurtAnim(int32_t gun);

  void OnEnable() override;
  void OnDisable() override { isPlaying = false; }
  void Update() override;

 private:
  bool GetDoOrNot() const;
  void SimulateAction();
  void ShowDialogue();

  RivalTemperament temperament;
  engine::Ref<engine::Figure> skeletonGraphic;
  bool needAction = true;  // false for the rest of the match once it has reached the rivals' cap
  bool isPlaying = false;  // a hurt clip
  double nextTalkTime = 0;
};
