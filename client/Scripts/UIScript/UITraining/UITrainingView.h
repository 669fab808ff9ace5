#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

class BuildPetCtrl;
class Timer;
class TrainingGround;

// The meadow: the training grounds, a pet for each production building, and the ways to map, arena and collection book.
class UITrainingView : public UIBase {
 public:
  engine::Ref<MyButton> PVEBtn;
  engine::Ref<MyButton> HandBookBtn;
  engine::Ref<MyButton> ArenaBtn;
  engine::Ref<engine::Node> ArenaLock;
  engine::Ref<engine::Label> ArenaLockText;
  engine::Ref<BuildPetCtrl> PetCell;                            // copied for each pet
  std::vector<engine::Ref<TrainingGround>> TrainingGroundList;  // in the order of their ids
  std::vector<engine::Ref<BuildPetCtrl>> BuildPetList;
  // Where the pets walk, and their parent. They are siblings, and the parent stands at the origin.
  engine::Ref<engine::Node> Scene;
  engine::Ref<engine::Node> SpineParent;
  engine::Ref<engine::Node> Hand;  // shows how a pet is dragged
  engine::Ref<engine::Label> hintText;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;  // makes the pets anew and puts the trainings on their grounds
  void LateUpdate() override;
  void OnDisable() override;

  // Shows the hand, unless the setting "TrainingHand" says that it was needed for the last time.
  void ShowTutorialHand();
  void RetireTutorialHand();  // hides it for good

  void ShowHint();  // what there is to do with the pets

  // Null when there is none.
  TrainingGround* FindGround(int32_t id) const;
  BuildPetCtrl* FindPet(int32_t buildType) const;

 private:
  void LockArena();
  void UnlockArena();
  void MakePets();
  void PlaceTrainings();
  void LetSomePetTalk();

  std::shared_ptr<Timer> talkTimer;
  int32_t talkDailyTime = 0;  // seconds that a line stays
  int32_t talkIntervalTime = 0;
};
