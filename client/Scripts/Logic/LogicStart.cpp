/*
 * Runs the last stage of the start as a chain of two jobs. The controllers are prepared first, and
 * when they are done an event goes out and the first screens open; when those are done,
 * GameEnterController hears that the loading has ended.
 */
#include "client/Scripts/Logic/LogicStart.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/Logic/StartOrder.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "engine/app/App.h"
#include "engine/base/Heap.h"

void LogicStart::GameInit() {
  MyLog::LogColor("GameMgr GameInit", DebugColorType::Yellow);
  GameLogicStart();
}

void LogicStart::GameLogicStart() {
  MyLog::Log("加载游戏内容");
  // Many controllers ask the server for something, and ask only once.
  const auto isConnected = [] {
    // A missing network manager counts as not connected, so the steps wait in that case too.
    const NetWorkMgr* network = NetWorkMgr::Instance();
    return network && network->IsConnected();
  };
  engine::Job::Start(
      GameEnterController::LoadActionList(StartOrder::Controllers(), OnCompleteLoadControllerEnd, isConnected));
  // The job spreads its steps over frames, so this report doesn't wait for the controllers.
  const GameEnterController* const start = GameEnterController::Instance();
  if (start && start->IsFirst) SDKTool::OnNewUserGuideEvent(1, "进入游戏");
}

void LogicStart::OnCompleteLoadControllerEnd() {
  EventCenter::Broadcast<EventMsgType::GameInitDone>();
  engine::Job::Start(GameEnterController::LoadActionList(StartOrder::FirstScreens(), OnCompleteLoadUIEnd));
}

void LogicStart::OnCompleteLoadUIEnd() {
  MyLog::Log("数据加载完成");
  // 24 << 20 is 25,165,824, or 24 MiB.
  constexpr size_t largestScene = 24 << 20;  // bytes
  engine::App::OnFrame([] { engine::PrefaultHeap(largestScene); });
  if (GameEnterController* start = GameEnterController::Instance()) start->GameLoadEnd();
}
