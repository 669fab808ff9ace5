#pragma once

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "client/Scripts/Manager/MainLoopList.h"

// What an object inherits to be called by the main loop; it starts and stops that by itself:
//
//   class RedDotController : public Singleton<RedDotController>, public IOnUpdate {
//     RedDotController() { AddUpdateEventListener(); }
//     void MyUpdate() override;
//   };
//
// Components are let go when they are destroyed; anything else has to remove itself before it dies.
class IOnUpdate {
 public:
  virtual ~IOnUpdate() = default;
  virtual void MyUpdate() = 0;
  void AddUpdateEventListener();
  void RemoveUpdateEventListener();
};

class IOnFixedUpdate {  // fifty times a second of game time
 public:
  virtual ~IOnFixedUpdate() = default;
  virtual void MyFixedUpdate() = 0;
  void AddFixedUpdateListener();
  void RemoveFixedUpdateListener();
};

class IOnLateUpdate {  // after all other work of the frame
 public:
  virtual ~IOnLateUpdate() = default;
  virtual void MyLateUpdate() = 0;
  void AddLateUpdateListener();
  void RemoveLateUpdateListener();
};

class IOnApplicationQuit {
 public:
  virtual ~IOnApplicationQuit() = default;
  virtual void MyApplicationQuit() = 0;
  void AddApplicationQuitListener();
  void RemoveApplicationQuitListener();
};

class IOnApplicationPause {
 public:
  virtual ~IOnApplicationPause() = default;
  virtual void MyApplicationPause(bool isPause) = 0;
  void AddApplicationPauseListener();
  void RemoveApplicationPauseListener();
};

class IOnApplicationFocus {
 public:
  virtual ~IOnApplicationFocus() = default;
  virtual void MyApplicationFocus(bool hasFocus) = 0;
  void AddApplicationFocusListener();
  void RemoveApplicationFocusListener();
};

// Keeps data on the device: saves when the game goes to the background and before it quits, and loads by itself.
class IDataSave {
 public:
  virtual ~IDataSave() = default;
  virtual void LoadData() = 0;
  virtual void SaveData() = 0;
  void AddSaveEvent();
  void RemoveSaveEvent();
};

// Passes the main loop's moments on to whoever asked for them, in the order of their asking. One that throws is logged
// and doesn't keep the others from their turn.
class GameMgr : public MonoSingleton<GameMgr> {
 public:
  void AddIDataSaveToList(IDataSave* iData) { _dataSaves.Add(iData); }
  void RemoveIDataSaveToList(IDataSave* iData) { _dataSaves.Remove(iData); }
  void AddIOnUpdateListener(IOnUpdate* update) { _update.Add(update); }
  void RemoveIOnUpdateListener(IOnUpdate* update) {
    if (!_update.Empty()) _update.Remove(update);
  }
  void AddIOnFixedUpdateListener(IOnFixedUpdate* update) { _fixedUpdate.Add(update); }
  void RemoveIOnFixedUpdateListener(IOnFixedUpdate* update) { _fixedUpdate.Remove(update); }
  void AddIOnFixedUpdateListener(IOnLateUpdate* update) { _lateUpdate.Add(update); }
  void RemoveIOnFixedUpdateListener(IOnLateUpdate* update) { _lateUpdate.Remove(update); }
  void AddIOnApplicationQuitListener(IOnApplicationQuit* update) { _applicationQuits.Add(update); }
  void RemoveIOnApplicationQuitListener(IOnApplicationQuit* update) { _applicationQuits.Remove(update); }
  void AddIOnApplicationPauseListener(IOnApplicationPause* update) { _applicationPauses.Add(update); }
  void RemoveIOnApplicationPauseListener(IOnApplicationPause* update) { _applicationPauses.Remove(update); }
  void AddIOnApplicationFocusListener(IOnApplicationFocus* update) { _applicationFocus.Add(update); }
  void RemoveIOnApplicationFocusListener(IOnApplicationFocus* update) { _applicationFocus.Remove(update); }

  void Update() override;
  void LateUpdate() override;
  void OnApplicationPause(bool pauseStatus) override;
  void OnApplicationFocus(bool hasFocus) override;
  void OnApplicationQuit() override;

 private:
  void SaveDatas();

  MainLoopList<IDataSave> _dataSaves{"IDataSave"};
  MainLoopList<IOnUpdate> _update{"IOnUpdate"};
  MainLoopList<IOnFixedUpdate> _fixedUpdate{"IOnFixedUpdate"};
  MainLoopList<IOnLateUpdate> _lateUpdate{"IOnLateUpdate"};
  MainLoopList<IOnApplicationQuit> _applicationQuits{"IOnApplicationQuit"};
  MainLoopList<IOnApplicationPause> _applicationPauses{"IOnApplicationPause"};
  MainLoopList<IOnApplicationFocus> _applicationFocus{"IOnApplicationFocus"};
  float timeSinceFixedUpdate = 0;
};
