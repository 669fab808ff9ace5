#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/draw/Template.h"

namespace quor {

engine::Job UpdateManager::LoadGameScene() {
  // A long download can outlast the connection, and the game asks the server for much while it starts.
  const engine::JobHandle connected = StartJob(RequestTCPStage());
  co_await engine::Finished(connected);
  Log("Assets初始化");
  OnMessage("正在初始化");
  const auto manifest = Assets::Initialize();
  while (!manifest->IsDone()) co_await engine::NextFrame();
  if (manifest->error.empty()) {
    OnProgress(0);
    OnMessage("加载游戏场景");
    Log("加载游戏场景");
    StartJob(LoadGameSceneAsync());
    co_return;
  }
  const auto box = MessageBox::Show("提示", "初始化异常错误：" + manifest->error + "请联系技术支持");
  Log("初始化错误 " + manifest->error);
  while (box->IsOpen() && !engine::App::Options().headless) co_await engine::NextFrame();
  MyLog::LogStackInfo("初始化错误  退出");
  Quit(1);
}

engine::Job UpdateManager::LoadGameSceneAsync() {
  constexpr float heldProgress = 0.9f;
  co_await engine::NextFrame();
  Log("loadGameData（Action） 执行");
  for (const auto& load : std::exchange(loadGameData, {})) engine::Guard("loadGameData", load);
  co_await engine::NextFrame();
  const Loaded<engine::Template> scene{gameScene};
  if (!scene) {
    QuitBecause(std::string("初始化异常错误：") + gameScene);
    co_return;
  }
  OnProgress(heldProgress);
  while (!loadGameSceneAsync || !loadGameSceneAsync()) co_await engine::NextFrame();
  OnProgress(1);
  co_await engine::NextFrame();
  GameScene::Open(*scene);
  engine::Log("GameScene  Enter");
}

}  // namespace quor
