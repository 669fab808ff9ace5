/*
 * One walk is a single linear tween whose end schedules the next after the configured pause, so
 * SetBigDino and its timer keep each other going once Start has set the first. While the tween
 * runs, moments of the figure's animation reach OnSpineEvent, which halts the tween at a "shake"
 * and lets it go on at a "start".
 */
#include "client/Scripts/UIScript/UIBackGround/BigDino.h"

#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/EffectScript/Shake.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "engine/app/App.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(BigDino, engine::Component, FIELD(shakeObj))

static float SecondsBetweenWalks() {
  return static_cast<float>(ConfigHelper::General(QuenmarkConfig::GeneralType::BigDino).Int_Arg0);
}

void BigDino::Start() {
  Invoke(SecondsBetweenWalks(), [this] { SetBigDino(); });
}

void BigDino::SetBigDino() {
  constexpr int skins = 3;
  constexpr engine::Vector2 begin{990, -185};
  constexpr float endX = -1164;
  constexpr float seconds = 150;

  isDinoMoveEnd = false;
  // From 0 the skins run 1, 2, 3 and then 3 % 3 + 1 = 1 again.
  dinoSkinIndex = dinoSkinIndex % skins + 1;
  auto* figure = node->Get<engine::Figure>();
  figure->startSkin = "dino_" + std::to_string(dinoSkinIndex);
  node->SetAnchoredPosition(begin);
  figure->Initialize(true);
  figure->onMoment.Add(this, [this](const std::string& moment) { OnSpineEvent(moment); });
  engine::Tween::MoveX(node, endX, seconds).SetEase(engine::Ease::Linear).OnComplete([this] {
    isDinoMoveEnd = true;
    Invoke(SecondsBetweenWalks(), [this] { SetBigDino(); });
  });
}

void BigDino::OnSpineEvent(const std::string& moment) {
  // isDinoMoveEnd keeps out moments that the figure still sends in the pause between two walks.
  if (!BackGroundController::Instance().IsMain || isDinoMoveEnd) return;
  if (moment == "start") return engine::Tween::ResumeAll(node);
  if (moment != "shake") return;
  engine::Tween::PauseAll(node);
  PlayShortSound("sound_big_dino");
  shakeObj->attack = true;
  shakeTimer = Timer::Register(this, 0.5f, [this] {
    engine::App::Vibrate();
    Timer::Cancel(shakeTimer);
  });
}
