/*
 * Passes the engine's calls for frames, pause, focus and quit on to listeners, with one list for
 * each interface. Within Update the fixed steps come before the ordinary updates. Pausing and
 * quitting both save the data before their own listeners are told. The macro at the end defines
 * the methods by which an object adds or removes itself.
 */
#include "client/Scripts/Manager/GameMgr.h"

#include "engine/base/Time.h"

COMPONENT(GameMgr, engine::Component)

void GameMgr::Update() {
  constexpr float fixedStep = 0.02f;
  // What is left over counts for the next frame: 0.005 s left and a frame of 0.05 s make 0.055,
  // which gives two steps and leaves 0.015. A short frame may run no step at all.
  for (timeSinceFixedUpdate += engine::Time::Delta(); timeSinceFixedUpdate >= fixedStep;
       timeSinceFixedUpdate -= fixedStep) {
    _fixedUpdate.Walk([](IOnFixedUpdate& listener) { listener.MyFixedUpdate(); });
  }
  _update.Walk([](IOnUpdate& listener) { listener.MyUpdate(); });
}

void GameMgr::LateUpdate() {
  _lateUpdate.Walk([](IOnLateUpdate& listener) { listener.MyLateUpdate(); });
}

void GameMgr::SaveDatas() {
  _dataSaves.Walk([](IDataSave& listener) { listener.SaveData(); });
}

void GameMgr::OnApplicationPause(bool pauseStatus) {
  // Coming back from a pause saves nothing.
  if (pauseStatus) SaveDatas();
  _applicationPauses.Walk([&](IOnApplicationPause& listener) { listener.MyApplicationPause(pauseStatus); });
}

void GameMgr::OnApplicationFocus(bool hasFocus) {
  _applicationFocus.Walk([&](IOnApplicationFocus& listener) { listener.MyApplicationFocus(hasFocus); });
}

void GameMgr::OnApplicationQuit() {
  MyLog::LogStackInfo("GameMgr  OnApplicationQuit");
  MonoSingleton::OnApplicationQuit();
  SaveDatas();
  _applicationQuits.Walk([](IOnApplicationQuit& listener) {
    MyLog::LogStackInfo("GameMgr  for  OnApplicationQuit");
    listener.MyApplicationQuit();
  });
}

// What a listener calls on itself; after the game's end it does nothing.
#define LISTENER_OPERATION(Interface, Operation, GameMgrOperation)               \
  void Interface::Operation() {                                                  \
    if (GameMgr* gameMgr = GameMgr::Instance()) gameMgr->GameMgrOperation(this); \
  }
// The second name is the method defined for the interface, the third the GameMgr method it calls.
// IOnLateUpdate uses the same GameMgr names as IOnFixedUpdate; the type of `this` picks the
// overload that works on _lateUpdate.
LISTENER_OPERATION(IOnUpdate, AddUpdateEventListener, AddIOnUpdateListener)
LISTENER_OPERATION(IOnUpdate, RemoveUpdateEventListener, RemoveIOnUpdateListener)
LISTENER_OPERATION(IOnFixedUpdate, AddFixedUpdateListener, AddIOnFixedUpdateListener)
LISTENER_OPERATION(IOnFixedUpdate, RemoveFixedUpdateListener, RemoveIOnFixedUpdateListener)
LISTENER_OPERATION(IOnLateUpdate, AddLateUpdateListener, AddIOnFixedUpdateListener)
LISTENER_OPERATION(IOnLateUpdate, RemoveLateUpdateListener, RemoveIOnFixedUpdateListener)
LISTENER_OPERATION(IOnApplicationQuit, AddApplicationQuitListener, AddIOnApplicationQuitListener)
LISTENER_OPERATION(IOnApplicationQuit, RemoveApplicationQuitListener, RemoveIOnApplicationQuitListener)
LISTENER_OPERATION(IOnApplicationPause, AddApplicationPauseListener, AddIOnApplicationPauseListener)
LISTENER_OPERATION(IOnApplicationPause, RemoveApplicationPauseListener, RemoveIOnApplicationPauseListener)
LISTENER_OPERATION(IOnApplicationFocus, AddApplicationFocusListener, AddIOnApplicationFocusListener)
LISTENER_OPERATION(IOnApplicationFocus, RemoveApplicationFocusListener, RemoveIOnApplicationFocusListener)
LISTENER_OPERATION(IDataSave, AddSaveEvent, AddIDataSaveToList)
LISTENER_OPERATION(IDataSave, RemoveSaveEvent, RemoveIDataSaveToList)
