/*
 * Keeps the ids of the player's main title and village chief title, and looks up their definitions
 * in the tables when asked. A title granted during play goes through ModifyID, which for a main
 * title also changes the income and broadcasts the change. Titles that come from the login or the
 * save file only set the id and leave the income alone.
 */
#include "client/Scripts/System/TitleSystem/TitleSystem.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/DataStore/DataStore.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "tables/CommonTables.h"
#include "tables/ItemTables.h"

using QuenmarkConfig::TitleConfigDefine;
using QuenmarkConfig::TitleType;

namespace {

// The main title that an item stands for; null for any other item.
const TitleConfigDefine* MainTitleOf(int32_t itemId) {
  // Two steps: the item's MapID is the id of a title, and that title must be of the main type. A
  // village chief title gives null.
  const auto* item = ConfigHelper::tableConfig->GetItemById(itemId);
  if (!item || item->ItemTypeID != QuenmarkConfig::ItemType::Title) return nullptr;
  const TitleConfigDefine* title = ConfigHelper::tableConfig->GetTitleConfigByid(item->MapID);
  return title && title->type == TitleType::Title ? title : nullptr;
}

// The first row of the table is the default; an empty table gives 0.
int32_t FirstTitle() {
  const auto& titles = ConfigHelper::tableConfig->TitleConfig;
  return titles.empty() ? 0 : titles.front().id;
}

}  // namespace

TitleSystem::TitleSystem() {
  LoadData();
  AddSaveEvent();
}

void TitleSystem::ModifyID(int32_t itemId) {
  const auto* item = ConfigHelper::tableConfig->GetItemById(itemId);
  const TitleConfigDefine* title = item ? ConfigHelper::tableConfig->GetTitleConfigByid(item->MapID) : nullptr;
  if (!title) return MyLog::LogError("Item {0} stands for no title", itemId);
  switch (title->type) {
    case TitleType::Title: return ModifyTitle(*title);
    // This kind changes neither the income nor the main title, and broadcasts nothing.
    case TitleType::VillageCheif: titleData.vCTitleId = title->id; return;
  }
  MyLog::LogError("未知称号类型，请检查称号类型{0}称号ID{1}配置", static_cast<int32_t>(title->type), title->id);
}

void TitleSystem::ModifyTitle(const TitleConfigDefine& title) {
  // Read before titleId is overwritten, since only the difference goes to the ledger: from a bonus
  // of 0.25 to one of 0.75 it adds 0.5. Granting the same title again adds 0, and a lesser title
  // lowers the ratio.
  const TitleConfigDefine* old = GetCurTitleDefine();
  const float difference = title.additionalNum - (old ? old->additionalNum : 0);
  titleData.titleId = title.id;
  MyLog::Log("称号加成,增加的数值为{0}", difference);
  Ledger().AddBaseIncomeRatio(difference);
  EventCenter::Broadcast<EventMsgType::TitleChange>();
}

void TitleSystem::TakeFromLogin() {
  titleData.titleId = FirstTitle();
  for (const protoDef::resItem& item : NetWorkRespond::LastLogin().Items) {
    // If the login lists several main titles, the last one stays; other items are passed over.
    if (const TitleConfigDefine* title = MainTitleOf(static_cast<int32_t>(item.id()))) titleData.titleId = title->id;
  }
  EventCenter::Broadcast<EventMsgType::TitleChange>();
}

const TitleConfigDefine* TitleSystem::GetCurTitleDefine() const {
  return ConfigHelper::tableConfig->GetTitleConfigByid(titleData.titleId);
}

const TitleConfigDefine* TitleSystem::GetCurVcDefine() const {
  return ConfigHelper::tableConfig->GetTitleConfigByid(titleData.vCTitleId);
}

void TitleSystem::LoadData() {
  const TitleData first{.titleId = FirstTitle()};
  // With no saved record the player starts with the first title and no village chief title.
  titleData = DataStore::Read<TitleData>(DS_Identifier::TitleData).value_or(first);
  // Newer tables may have lost the title.
  if (!GetCurTitleDefine()) titleData.titleId = first.titleId;
}

void TitleSystem::SaveData() { DataStore::Write(DS_Identifier::TitleData, titleData); }
