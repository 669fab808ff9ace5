#pragma once

#include <functional>
#include <vector>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "client/Scripts/GameEnter/LoadEngine.h"
#include "engine/scene/Job.h"

class IosPushNotification;

// Takes the game from the update of its content to its first screens, and outlives the scenes on the way.
class GameEnterController : public MonoSingleton<GameEnterController> {
 public:
  engine::Ref<IosPushNotification> iosPushNotification;
  bool loadEnd = false;      // all is prepared; the main scene may open
  bool isPlayAudio = false;  // no opening comic plays any more
  bool IsFirst = false;      // the game was never entered on this device before

  void Awake() override;
  void Start() override;

  // Loads the tables and begins with all that needs them; only the first call counts.
  void SetLoadGameAction();

  // Runs one step a frame, and `OnCompleteLoad` a frame after the last. A step that throws is logged and left. While
  // `mayGoOn` says no, it waits.
  static engine::Job LoadActionList(std::vector<LoadEngine> loadEngines, std::function<void()> OnCompleteLoad,
                                    std::function<bool()> mayGoOn = nullptr);

  // All is prepared; who is here for the first time sees the opening comic now.
  void GameLoadEnd();
  void MovieEndCallBack();

  void AudioPause();
  void AudioPlay();

 private:
  static constexpr const char* MOVIE_PREFAB_PATH = "Prefab/Opening";

  void LogSystemInit();
  void LoadStart();
  void AudioManagerInit();
  void AtlasMgrInit();
  void UIManagerInit();
  void GameInit();
  void GameInitDone();
  engine::Job OpenGameScene();
  void DebugToolsInit();
  void LoadMovie();

  bool LoadGameDataEnd = false;
  engine::Ref<engine::Node> _moviePrefab;  // the opening comic while it plays
};
