#include "client/Tessaly/Update/UpdateManager.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Type.h"

COMPONENT(UpdateManager, engine::Component)

void UpdateManager::Start() {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->ConnectToServer();
  StartJob(LoadGameScene());
}

void UpdateManager::QuitBecause(const std::string& reason) {
  engine::LogError(reason);
  engine::App::Quit(1);
}

engine::Job UpdateManager::LoadGameScene() {
  const auto isLoggedIn = [] {
    const NetWorkMgr* const network = NetWorkMgr::Instance();
    return network && network->SetPlayerDataSuccess;
  };
  while (!isLoggedIn()) co_await engine::NextFrame();
  MyLog::Log("Assets初始化");
  const auto manifest = quor::Assets::Initialize();
  while (!manifest->IsDone()) co_await engine::NextFrame();
  if (manifest->error.empty()) {
    StartJob(LoadGameSceneAsync());
  } else {
    QuitBecause("初始化异常错误：" + manifest->error);
  }
}

engine::Job UpdateManager::LoadGameSceneAsync() {
  co_await engine::NextFrame();
  MyLog::Log("loadGameData（Action） 执行");
  for (const auto& load : std::exchange(loadGameData, {})) engine::Guard("loadGameData", load);
  co_await engine::NextFrame();
  const quor::Loaded<engine::Template> scene{gameScene};
  if (!scene) {
    QuitBecause("初始化异常错误：" + std::string(gameScene));
    co_return;
  }
  while (!loadGameSceneAsync || !loadGameSceneAsync()) co_await engine::NextFrame();
  GameScene::Open(*scene);
  engine::Log("GameScene  Enter");
}
