#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/Tessaly/Runtime/Core/VFile.h"
#include "client/Tessaly/Update/NetworkMonitor.h"
#include "engine/scene/Component.h"
#include "engine/scene/Job.h"

namespace quor {

class Downloader;
class MessageBox;

// How far an update has come. A restart goes on from there.
enum class Step : int32_t { Wait, Copy, Coping, Versions, Prepared, Download };

// Is told what the player should see of the update.
class IUpdateManager {
 public:
  virtual ~IUpdateManager() = default;
  virtual void OnStart() {}
  virtual void OnMessage(const std::string& /*msg*/) {}
  virtual void OnProgress(float /*progress*/) {}
  virtual void OnVersion(const std::string& /*ver*/) {}
  virtual void OnClear() {}
};

// Brings the player from the logo to the game: logs in, fetches what is new of the content, and opens the main scene.
class UpdateManager : public engine::Component {
 public:
  static constexpr const char* gameScene = "Assets/Scenes/Main.prefab";

  // What the game does when its content is there, and whether it is ready for its main scene.
  static inline std::vector<std::function<void()>> loadGameData;
  static inline std::function<bool()> loadGameSceneAsync;

  // Joins downloads in the virtual disk. Assets are not loaded from there, so it stays off where the game is played.
  bool enableVFS = false;
  bool development = false;
  IUpdateManager* Listener = nullptr;  // of the same scene

  void Start() override;
  void OnDestroy() override;
  void OnApplicationPause(bool paused) override;
  void OnReachablityChanged(ReachabilityState reachability);

  void StartUpdate();
  // Forgets everything that was downloaded.
  void OnClear();
  void OnVersion(const std::string& ver);

  // Tells the player that the game can't go on. The box has one button, which ends it.
  static std::shared_ptr<MessageBox> ShowFatalError(const std::string& reason);
  static void QuitBecause(const std::string& reason) { ShowFatalError(reason); }

 private:
  struct Question {
    std::string content;
    std::string ok;
    std::string quitLog;
    std::string title = "提示";
  };
  // The other answer ends the game.
  void Ask(const Question& question, std::function<void()> onOk);
  void AskAgain(const std::string& content, const std::string& quitLog);
  void GoOn();

  // The sequence, in UpdateSequence.cpp.
  engine::Job Checking();
  void RequestCopy();
  engine::Job UpdateCopy();
  engine::Job RequestTCPStage();
  engine::Job RequestVersions();
  void LoadVersions(const std::string& list);
  void PrepareDownload(const VFile& item);
  void AddDownload(const VFile& item);
  void AskToDownload();
  void OnComplete();
  void RefreshDisk();

  // In GameSceneLoading.cpp.
  engine::Job LoadGameScene();
  engine::Job LoadGameSceneAsync();

  void OnUpdate(int64_t progress, int64_t size, float speed);
  void OnMessage(const std::string& msg);
  void OnProgress(float progress);
  static void Quit(int status = 0);
  static void Log(const std::string& text);

  Step _step = Step::Wait;
  std::string _downloadUrl;
  std::string _savePath;
  std::vector<VFile> _versions;  // as the server has them, the disk first
  Downloader* _downloader = nullptr;
  bool _reachabilityChanged = false;
  bool _mayDownload = false;  // the player has agreed
  bool _handedOver = false;   // the game itself is starting
  engine::JobHandle checking;
  engine::JobHandle stage;  // the part of it that runs
};

}  // namespace quor
