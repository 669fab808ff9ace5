/*
 * Leads the game from launch to the running scene. Awake hangs the loading of data into the
 * UpdateManager; SetLoadGameAction then reads the tables, starts the systems and has
 * LoadActionList set up the modules one by one before GameInit. Meanwhile the job OpenGameScene
 * waits for two flags, `loadEnd` from GameLoadEnd and `isPlayAudio`, which on a first run comes
 * with the end of the movie. GameInitDone, called by an event, fills the ledger from the login.
 */
#include "client/Scripts/GameEnter/GameEnterController.h"

#include <climits>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/LogSystem.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/GameEnter/DebugConsole.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/IOSPushNotification/IosPushNotification.h"
#include "client/Scripts/Logic/LogicStart.h"
#include "client/Scripts/Logic/StartOrder.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/app/Settings.h"
#include "engine/base/Log.h"
#include "engine/widgets/Pointer.h"

using QuenmarkConfig::ItemType;

COMPONENT(GameEnterController, engine::Component, FIELD(iosPushNotification))

void GameEnterController::Awake() {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->IsFirstFocus = true;
  engine::Pointer::SetMultiTouch(false);
  LogSystemInit();
  MonoSingleton::Awake();
  // An instance that did not survive the base's Awake must not register the hooks and the listener
  // below.
  if (!Alive()) return;
  quor::UpdateManager::loadGameData.push_back([this] { SetLoadGameAction(); });
  quor::UpdateManager::loadGameSceneAsync = [this] { return loadEnd; };
  AdsSystem::InitSDK();
  EventCenter::AddListener<EventMsgType::GameInitDone, &GameEnterController::GameInitDone>(this);
}

void GameEnterController::Start() {
  GameScene::KeepAlive(node);
  MyLog::LogWarning("GameEnterController Start OpenGameScene 开启协程！！！");
  StartJob(OpenGameScene());
}

void GameEnterController::LogSystemInit() {
  MyLog::Log("LogSystem 初始化");
  if (LogSystem* log = LogSystem::Instance()) log->Init();
}

void GameEnterController::SetLoadGameAction() {
  if (LoadGameDataEnd) return MyLog::Log("加载过数据");
  // Set before the tables are read, so a failed Init is not tried again and the run ends with the
  // message.
  LoadGameDataEnd = true;
  MyLog::Log("开始加载数据");
  quor::UpdateManager::loadGameData.clear();
  if (!ConfigHelper::Init()) return quor::UpdateManager::QuitBecause("游戏数据损坏，请重新安装游戏。");
  MyLog::Log("SystemControl 初始化");
  SystemControl::SystemInit();
  LoadStart();
  iosPushNotification->PushToken();
}

// The arguments are taken by value because the job lives on after its caller has returned;
// references to the list in LoadStart would dangle after the first wait. Each step gets a frame of
// its own, so four steps put OnCompleteLoad four frames after the first. `mayGoOn` is asked before
// each step and once more before the end; when empty, nothing waits.
engine::Job GameEnterController::LoadActionList(std::vector<LoadEngine> loadEngines,
                                                std::function<void()> OnCompleteLoad, std::function<bool()> mayGoOn) {
  const auto mustWait = [&] { return mayGoOn && !mayGoOn(); };
  for (const LoadEngine& step : loadEngines) {
    while (mustWait()) co_await engine::NextFrame();
    engine::Guard(step.name, step.method);
    co_await engine::NextFrame();
  }
  while (mustWait()) co_await engine::NextFrame();
  if (OnCompleteLoad) OnCompleteLoad();
}

void GameEnterController::LoadStart() {
  const std::vector<LoadEngine> modules = {
      {"Localization", Localization::Init},
      {"AudioManager", [this] { AudioManagerInit(); }},
      {"AtlasMgr", [this] { AtlasMgrInit(); }},
      {"UIManager", [this] { UIManagerInit(); }},
  };
  StartJob(LoadActionList(modules, [this] { GameInit(); }));
}

void GameEnterController::AudioManagerInit() {
  MyLog::Log("AudioManager 初始化");
  if (AudioManager* audio = AudioManager::Instance()) audio->Init();
  // Sound stays muted through loading and the movie, until OpenGameScene calls AudioPlay.
  AudioPause();
}

void GameEnterController::AtlasMgrInit() {
  MyLog::Log("AtlasMgr 初始化");
  AtlasMgr::Instance().Init();
}

void GameEnterController::UIManagerInit() {
  MyLog::Log("UIManagerInit 初始化");
  UIManager::Instance().Init();
  NetWorkMgr* network = NetWorkMgr::Instance();
  if (!network) return;
  // Loading is allowed just after the UIManager has been set up, and a connection is made only if
  // there is none yet.
  network->IsCanLoading = true;
  if (!network->IsConnected()) network->ReConnectToServer();
}

void GameEnterController::GameInit() {
  MyLog::Log("StartGame Start");
  // Must be read before GameInitDone writes the setting. A launch that never gets that far counts
  // as the first again next time.
  IsFirst = engine::Settings::GetInt("FirstEnterGame") < 1;
  LogicStart::GameInit();
}

void GameEnterController::GameInitDone() {
  SystemControl::Get<TitleSystem>()->TakeFromLogin();
  for (const protoDef::resItem& item : NetWorkRespond::LastLogin().Items) {
    const auto* const row = ConfigHelper::tableConfig->GetItemById(static_cast<int32_t>(item.id()));
    if (!row) MyLog::LogError("there is no item {0}", item.id());
    // An unknown id is logged and passed over, so the remaining items still reach the ledger.
    // Supervisors and titles are not entered here.
    if (!row || row->ItemTypeID == ItemType::Supervisor || row->ItemTypeID == ItemType::Title) continue;
    if (row->ItemTypeID == ItemType::Property) {
      // Properties keep their 64-bit amount; the items below are entered with a 32-bit count.
      Ledger().AddItem(row->Id, static_cast<uint64_t>(item.number()));
      continue;
    }
    if (item.number() > INT_MAX) MyLog::LogWarning("too many of item {0}: {1}", row->Id, item.number());
    // The count is capped, since a plain cast could turn a large one negative: 3000000000 becomes
    // 2147483647.
    Ledger().AddItem(row->Id, static_cast<int32_t>(std::min<uint64_t>(item.number(), INT_MAX)));
  }
  Balances::Start();
  engine::Settings::SetInt("FirstEnterGame", 1);
}

void GameEnterController::AudioPause() {
  MyLog::LogWarning("AudioPause暂停音效");
  AudioManager* audio = AudioManager::Instance();
  if (!audio) return;
  audio->SetMainMusicMute(true);
  audio->SetClipMusicMute(true);
}

void GameEnterController::AudioPlay() {
  MyLog::LogWarning("AudioPlay开启音效");
  AudioManager* audio = AudioManager::Instance();
  if (!audio) return;
  audio->SetMainMusicMute(false);
  audio->SetClipMusicMute(false);
  audio->AudioStop();
  audio->AudioPlay();
}

// The two flags may come in either order. The steps after opening then run within a single frame,
// unlike those of LoadActionList.
engine::Job GameEnterController::OpenGameScene() {
  MyLog::LogWarning("OpenGameScene 加载是否结束:{0} 是否播音效:{1} ", loadEnd, isPlayAudio);
  while (!loadEnd || !isPlayAudio) co_await engine::NextFrame();
  MyLog::LogWarning("OpenGameScene  yield return null 结束");
  MyLog::LogWarning("OpenGameScene加载完成！播放背景音效 和 广告加载");
  AudioPlay();
  DebugToolsInit();
  for (const LoadEngine& step : StartOrder::AfterOpening()) engine::Guard(step.name, step.method);
}

void GameEnterController::DebugToolsInit() {
  const std::string folder = "Assets/GameAssets/BundleRes/Prefab/DebugTool/";
  std::shared_ptr<quor::AssetRequest> request;  // held for the whole run
  auto* console = quor::Assets::InstantiateAssets<DebugConsole>(folder + "DebugConsole.prefab", request);
  auto* frameRate = quor::Assets::InstantiateAssets<FrameRate>(folder + "FrameRate.prefab", request);
  // Both must have loaded; with one missing, the two are neither linked nor kept alive.
  if (!console || !frameRate) return;
  console->frameRate = frameRate;
  engine::Scene::KeepAlive(console->node);
  engine::Scene::KeepAlive(frameRate->node);
}

void GameEnterController::GameLoadEnd() {
  // "FirstGame" is written at the end of the movie, "FirstEnterGame" once the login's items are
  // in, so the two can differ after a launch that was broken off.
  if (engine::Settings::GetInt("FirstGame") >= 1) {
    isPlayAudio = true;
  } else {
    SDKTool::OnNewUserGuideEvent(2, "开始片头动画");
    LoadMovie();
  }
  // Set while the movie may still be playing: the UpdateManager can go on, but OpenGameScene waits
  // for the sound flag too.
  loadEnd = true;
}

void GameEnterController::LoadMovie() {
  _moviePrefab = quor::Assets::InstantiateGameObjectByResources(MOVIE_PREFAB_PATH);
  // A missing movie counts as one that has ended. Otherwise `isPlayAudio` would stay false and
  // OpenGameScene would wait forever.
  if (!_moviePrefab) return MovieEndCallBack();
  engine::Scene::KeepAlive(_moviePrefab);
  MyLog::Log("四格漫加载完成");
}

void GameEnterController::MovieEndCallBack() {
  SDKTool::OnNewUserGuideEvent(3, "动画结束");
  if (_moviePrefab) _moviePrefab->Destroy();
  // Written only here, so a movie that was broken off plays again at the next start.
  engine::Settings::SetInt("FirstGame", 1);
  isPlayAudio = true;
}
