/*
 * Drives a pet through a loop of walking and resting, in which each tween starts the next step
 * when it completes. One handle holds the walk or the rest, so killing it stops the loop. Talking,
 * dragging and training interrupt the loop, and RandomMove takes it up again afterwards. A drag is
 * shared with the grounds through UITrainingController: on release either a ground takes the pet
 * or it is dropped on the meadow. TrainingGround calls StartTrain and EndTrain.
 */
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"

#include <cmath>

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Tools/Tools.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/PetTables.h"

COMPONENT(BuildPetCtrl, engine::Component, FIELD(SpineParent), FIELD(spineAnimation), FIELD(LevelBox), FIELD(TalkBg),
          FIELD(TalkMsg))

namespace {

const engine::Node& Meadow() { return *UITrainingController::Instance().view->Scene; }

// The result is used as a pet's local position, so the pets and the meadow's node must lie in the
// same space.
engine::Vector2 RandomSpot() { return UITrainingController::GetRandomPos(Meadow()); }

bool IsOnMeadow(engine::Vector2 point) {
  const engine::Vector2 offset = point - Meadow().LocalPosition();
  const engine::Vector2 half = Meadow().Size() / 2;
  // The edge still counts. For a meadow of 800 by 400 around (0, 0), the point (400, -200) is on
  // it and (401, 0) is not.
  return std::abs(offset.x) <= half.x && std::abs(offset.y) <= half.y;
}

}  // namespace

void BuildPetCtrl::SetData(std::shared_ptr<PetInfo> buildingInfo) {
  BuildingInfo = std::move(buildingInfo);
  TalkBg->SetActive(false);
  // Reads BuildingInfo, so the record must be set first.
  UpdateDefine();
  if (const auto* row = ConfigHelper::tableConfig->GetBuildingById(BuildingInfo->BuildingID)) {
    spineAnimation->data = Tools::CreatSkeletonDataAsset(row->PetSpinePath);
    spineAnimation->Initialize(true);
  }
  // The pet has to be placed before the walk starts, since RandomMove compares the target with
  // this position to choose the side it faces.
  node->SetLocalPosition(RandomSpot());
  RandomMove();
}

void BuildPetCtrl::UpdateDefine() {
  const QuenmarkConfig::TableConfig& tables = *ConfigHelper::tableConfig;
  // Levels count from 0 and rows from 1. With 10 rows, level 9 still trains towards row 10, and
  // level 10 is the top. CurDefine then keeps its last row, so isMaxLevel is what tells the top
  // level.
  isMaxLevel = BuildingInfo->TrainingLevel >= std::ssize(tables.Training);
  if (!isMaxLevel) CurDefine = tables.GetTrainingByLevel(BuildingInfo->TrainingLevel + 1);
}

void BuildPetCtrl::RandomMove() {
  // Whoever ends the talk or the drag calls this again, so the loop isn't lost by returning here.
  if (isTalking || IsDragged()) return;
  _tweener.Kill();
  LevelBox->SetActive(!isTraining);
  if (isTraining) return;
  LevelBox->GetInChildren<engine::Label>()->SetText(std::to_string(BuildingInfo->TrainingLevel));
  spineAnimation->SetAnimation(0, "walk", true);
  const engine::Vector2 target = RandomSpot();
  SpineParent->SetScale({target.x < node->LocalPosition().x ? -1.0f : 1.0f, 1});
  // The time doesn't depend on the distance, so a far target makes a faster walk.
  const auto seconds = static_cast<float>(RandomUtil::RandomInt(3, 8));
  _tweener = engine::Tween::MoveLocal(node, target, seconds).OnComplete([this] { EndMove(); });
}

// SetTalk uses this too, to break off a walk and rest.
void BuildPetCtrl::EndMove() {
  StandStill();
  const auto seconds = static_cast<float>(RandomUtil::RandomInt(8, 15));
  _tweener = engine::Tween::Sequence(this).AppendInterval(seconds).OnComplete([this] { RandomMove(); });
}

void BuildPetCtrl::StandStill() {
  _tweener.Kill();
  const engine::TrackEntry* playing = spineAnimation->Current(0);
  // Setting idle again would restart the loop of the clip with a visible jump.
  if (!playing || playing->clip != "idle") spineAnimation->SetAnimation(0, "idle", true);
}

void BuildPetCtrl::SetTalk(int32_t dailyTime) {
  const auto* talk = ConfigHelper::tableConfig->GetTrainingTalkByID(1);
  if (!talk || talk->Des.empty()) return;
  // The rest that EndMove starts may be shorter than the talk. The flag makes RandomMove return in
  // that case, and EndTalk starts the next walk.
  isTalking = true;
  EndMove();
  TalkBg->SetActive(true);
  TalkMsg->SetText(RandomUtil::GetListItems(talk->Des, 1).front());
  talkTimer = Timer::Register(this, static_cast<float>(dailyTime), [this] { EndTalk(); });
}

void BuildPetCtrl::EndTalk() {
  // Must be cleared before RandomMove, which refuses to run during a talk.
  isTalking = false;
  TalkBg->SetActive(false);
  TalkMsg->SetText("");
  Timer::Cancel(talkTimer);
  RandomMove();
}

void BuildPetCtrl::StartTrain() {
  isTraining = true;
  // A walk that kept running would carry the pet off its ground.
  StandStill();
  LevelBox->SetActive(false);
}

void BuildPetCtrl::EndTrain() {
  isTraining = false;
  node->SetLocalPosition(RandomSpot());
  // Writes the level into the box, so a caller that raises the level has to do it before EndTrain.
  RandomMove();
  UpdateDefine();
  LevelBox->Get<engine::ClipPlayer>()->Play();
}

bool BuildPetCtrl::IsDragged() const {
  const UITrainingController& controller = UITrainingController::Instance();
  // Both parts are needed: CurBuildPetCtrl still names the last pet after its drag is over.
  return controller.isStartCheck && controller.CurBuildPetCtrl == this;
}

// A pet that goes in the middle of a drag is never dropped.
void BuildPetCtrl::OnDisable() {
  Timer::Cancel(talkTimer);
  if (!IsDragged()) return;
  // Otherwise the free grounds would go on testing the position of this pet in each frame.
  UITrainingController::Instance().isStartCheck = false;
  UITrainingController::Instance().CurCheckTrainingGround = nullptr;
}

void BuildPetCtrl::OnBeginDrag(const engine::PointerEvent&) { startPos = node->LocalPosition(); }

void BuildPetCtrl::OnDrag(const engine::PointerEvent& event) {
  // Tested on each event, so a training that begins in the middle of a drag stops the pet from
  // following the pointer.
  if (!TakesDrag(event)) return;
  UITrainingController::Instance().CurBuildPetCtrl = this;
  UITrainingController::Instance().isStartCheck = true;
  // Ends the walk, which would pull the pet away from the pointer.
  StandStill();
  node->SetLocalPosition(PointOf(event));
}

void BuildPetCtrl::OnEndDrag(const engine::PointerEvent& event) {
  if (!IsDragged()) return;
  // Has to come before RandomMove, which does nothing for a dragged pet.
  UITrainingController::Instance().isStartCheck = false;
  // The ground has taken the pet over, so it stays where the ground snapped it.
  if (UITrainingController::Instance().DragEndCheck()) return;
  const engine::Vector2 drop = PointOf(event);
  node->SetLocalPosition(IsOnMeadow(drop) ? drop : startPos);
  RandomMove();
}

engine::Vector2 BuildPetCtrl::PointOf(const engine::PointerEvent& event) const {
  // Only the parent's position is taken off, so the result fits a parent that is neither turned
  // nor scaled.
  return engine::Pointer::ScreenToWorld(event.position) - node->Parent()->WorldPosition();
}
