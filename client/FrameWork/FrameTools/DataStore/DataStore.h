#pragma once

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
// Members are numbers, truth values, texts, records, and vectors and maps of them. What a file can't do raises
// std::filesystem::filesystem_error.
class DataStore {
 public:
  template <class T>
  static void Write(const std::string& key, const T& value) {
    WriteText(key, SaveJson::Write(value));
    MyLog::LogColor(FormatText("Write Json is Done key:{0} value:{1}", key, TypeName<T>()), DebugColorType::Pink);
  }

  // Nothing when there is no record, or none that can be understood. Members that it lacks keep their first value.
  template <class T>
  static std::optional<T> Read(const std::string& key) {
    try {
      const SaveJson::Json json = ReadText(key);
      if (json.is_null()) return std::nullopt;
      T value{};
      SaveJson::Read(json, value);
      return value;
    } catch (const SaveJson::Json::exception&) {
      ReportUnreadable(key);
    } catch (const SaveJson::WrongShape&) {
      ReportUnreadable(key);
    }
    return std::nullopt;
  }

  // Keeps the record's file under another name, out of the way of a new one; does nothing when there is none.
  static void SetAside(const std::string& key);

 private:
  static void WriteText(const std::string& key, const SaveJson::Json& json);
  static SaveJson::Json ReadText(const std::string& key);  // null when there is nothing
  static void ReportUnreadable(const std::string& key);
};
