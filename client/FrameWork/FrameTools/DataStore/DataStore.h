#pragma once

#include <functional>
#include <optional>
#include <string>

#include "client/FrameWork/FrameTools/DataStore/DS_Identifier.h"
#include "client/FrameWork/FrameTools/DataStore/SaveJson.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/TypeName.h"

// Keeps small records on the device, a JSON file each.
//
//   struct TitleData {
//     int32_t titleId = 0;
//     int32_t vCTitleId = 0;
//     RECORD_MEMBERS(titleId, vCTitleId)  // what is saved, and in which order
//   };
//   DataStore::Write(DS_Identifier::TitleData, title);
//   TitleData title = DataStore::Read<TitleData>(DS_Identifier::TitleData).value_or(TitleData());
//
// Members are numbers, truth values, texts, records, and vectors and maps of them.
//
// What the disk refuses costs an error line and nothing else, so that a damaged record or a full disk locks nobody out.
// Only without the identity nobody can play: there it raises std::filesystem::filesystem_error.
class DataStore {
 public:
  template <class T>
  static void Write(const std::string& key, const T& value) {
    if (!WriteText(key, SaveJson::Write(value))) return;
    MyLog::LogColor(FormatText("Write Json is Done key:{0} value:{1}", key, TypeName<T>()), DebugColorType::Pink);
  }

  // Nothing when there is no record. One that can't be read is set aside, so that its owner begins a new one. Members
  // that it lacks keep their first value.
  template <class T>
  static std::optional<T> Read(const std::string& key) {
    T value{};
    const bool isRead = ReadText(key, [&](const SaveJson::Json& json) { SaveJson::Read(json, value); });
    return isRead ? std::optional(std::move(value)) : std::nullopt;
  }

  // Keeps the record's file under another name, out of the way of a new one; does nothing when there is none.
  static void SetAside(const std::string& key);

 private:
  // Both say whether it was done.
  static bool WriteText(const std::string& key, const SaveJson::Json& json);
  static bool ReadText(const std::string& key, const std::function<void(const SaveJson::Json&)>& take);
};
