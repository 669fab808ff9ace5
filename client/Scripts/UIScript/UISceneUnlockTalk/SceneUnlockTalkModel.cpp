/*
 * Keeps a copy of the server's guide record and the table row of the talk it names. ResLoadData
 * and MoveToNextTalk change the record and then call LoadTalk, so the row always follows the
 * record. Changes stay local until SaveData sends the whole record.
 */
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkModel.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UISceneUnlockTalk.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "protocol/guide.pb.h"
#include "tables/StoryTables.h"
#include "tables/TokenNum.h"

void SceneUnlockTalkModel::LoadData() { NetWorkRequest::GetGuide(); }

void SceneUnlockTalkModel::ResLoadData(const protoDef::resGetGuide& record) {
  ResGetGuide = std::make_shared<protoDef::resGetGuide>(record);
  // An unset id reads as 0 in protobuf, so a new player starts with talk 1.
  if (!record.finish() && record.scencetalkid() == 0) ResGetGuide->set_scencetalkid(1);
  LoadTalk();
}

void SceneUnlockTalkModel::SaveData() const { NetWorkRequest::SetGuide(*ResGetGuide); }

bool SceneUnlockTalkModel::GetCurTalkState() const {
  // False without a row, so callers need no check for a missing record or a finished story.
  return _sceneTalkDefine && SystemControl::Get<PlayerSystem>()->GetGdp() >= TokenNum(_sceneTalkDefine->limitGDP);
}

// Needs a current talk. A negative nextTypeID, such as -1, finishes the story, and LoadTalk then
// leaves no row.
void SceneUnlockTalkModel::MoveToNextTalk() {
  if (_sceneTalkDefine->nextTypeID < 0) {
    ResGetGuide->set_finish(true);
  } else {
    ResGetGuide->set_scencetalkid(static_cast<uint32_t>(_sceneTalkDefine->nextTypeID));
  }
  LoadTalk();
}

// A talk without a row ends the story.
void SceneUnlockTalkModel::LoadTalk() {
  _sceneTalkDefine = nullptr;
  if (ResGetGuide->finish()) return;
  const auto id = static_cast<int32_t>(ResGetGuide->scencetalkid());
  _sceneTalkDefine = ConfigHelper::tableConfig->GetSceneUnlockTalkByTypeID(id);
  if (_sceneTalkDefine) return;
  MyLog::LogError("GetSceneUnlockTalkByTypeID failed, TypeID: {0}", id);
  // Marked finished in the local record, so that the next LoadTalk stops before the lookup.
  ResGetGuide->set_finish(true);
}
