/*
 * Fades the logo in and out and then opens the scene that updates the content. When the logo's
 * component is destroyed, assets no longer in use are removed.
 */
#include "client/Scripts/Logo/LogoController.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"

COMPONENT(LogoController, engine::Component, FIELD(logo))

void LogoController::Start() { FadeInAndOut(); }

void LogoController::FadeInAndOut() {
  // The parts run one after the other: 2 seconds to opaque white and 2 to full transparency make
  // 4.
  engine::Tween::Sequence(this)
      .Append(engine::Tween::Colorize(logo, {1, 1, 1, 1}, 2))
      .Append(engine::Tween::Colorize(logo, {0, 0, 0, 0}, 2))
      .OnComplete([] {
        MyLog::Log("UpDateManager Show");
        GameScene::OpenBuiltIn(GameScene::AssetsUpdate);
        MyLog::Log("UpDateManager LoadDone");
      });
}

void LogoController::OnDestroy() { quor::Assets::RemoveUnusedAssets(); }
