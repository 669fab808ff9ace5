/*
 * Keeps a map from counter type to what is left of it. The map comes from the local store, or from
 * the totals in the Counter table when nothing is saved, and NextDayNotify fills it from the table
 * again. Changes stay in memory until SaveData writes the map.
 */
#include "client/Scripts/System/CounterSystem/CounterSystem.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/DataStore/DataStore.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "tables/CommonTables.h"

using QuenmarkConfig::CounterDefine;

CounterSystem::CounterSystem() {
  MyLog::Log("Load CounterConfig");
  LoadData();
  AddSaveEvent();
  EventCenter::AddListener<EventMsgType::NextDayNotify, &CounterSystem::RefreshCounterDic>(this);
}

int32_t CounterSystem::GetCounterByType(CounterType type) const {
  const auto found = _counterDic.find(static_cast<int32_t>(type));
  if (found != _counterDic.end()) return found->second;
  MyLog::LogError("CounterSystem GetCounterByType type类型未知!! type:{0}", QuenmarkConfig::NameOf(type));
  return -1;
}

// Replaces the count of a type already in the map. An unknown type is logged and not added, and no
// event tells of the change.
void CounterSystem::RefreshCounterByType(CounterType type, int32_t newValue) {
  const auto found = _counterDic.find(static_cast<int32_t>(type));
  if (found != _counterDic.end()) {
    found->second = newValue;
  } else {
    MyLog::LogError("CounterSystem不包含次类型,type:{0}", QuenmarkConfig::NameOf(type));
  }
}

// Clearing first drops types that the table no longer has. The broadcast comes last, so listeners
// read the refilled counts.
void CounterSystem::RefreshCounterDic() {
  _counterDic.clear();
  for (const CounterDefine& counter : ConfigHelper::tableConfig->Counter) {
    _counterDic[counter.typeID] = counter.totalCount;
  }
  EventCenter::Broadcast<EventMsgType::CounterSystemRefresh>();
}

const CounterDefine* CounterSystem::GetCounterDefineByTye(CounterType type) const {
  const auto& counters = ConfigHelper::tableConfig->Counter;
  const auto found = std::ranges::find(counters, static_cast<int32_t>(type), &CounterDefine::typeID);
  return found == counters.end() ? nullptr : &*found;
}

void CounterSystem::LoadData() {
  if (auto saved = DataStore::Read<std::map<int32_t, int32_t>>(DS_Identifier::CounterData)) {
    _counterDic = std::move(*saved);
  } else {
    RefreshCounterDic();
  }
}

void CounterSystem::SaveData() { DataStore::Write(DS_Identifier::CounterData, _counterDic); }
