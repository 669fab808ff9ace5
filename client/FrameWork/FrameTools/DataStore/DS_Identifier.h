#pragma once

// The records that the game keeps on the device.
struct DS_Identifier {
  static constexpr const char* UUID = "UUID";
  static constexpr const char* StepData = "StepData";
  static constexpr const char* PlayerData = "PlayerData";
  static constexpr const char* BuildingData = "BuildingData";
  static constexpr const char* EComData = "EComData";
  static constexpr const char* CounterData = "CounterData";
  static constexpr const char* PlayerTimeData = "PlayerTimeData";
  static constexpr const char* GiftPacksData = "GiftPacksData";
  static constexpr const char* BuffTimeData = "BuffTimeData";
  static constexpr const char* SpvsrCountDownTime = "SpvsrCountDownTime";
  static constexpr const char* ExploreCountDownTime = "ExploreCountDownTime";
  static constexpr const char* SignInData = "SignInData";
  static constexpr const char* LiveSupervisor = "LiveSupervisor";
  static constexpr const char* TaskData = "TaskData";
  static constexpr const char* HideTaskData = "HideTaskData";
  static constexpr const char* TitleData = "TitleData";
  static constexpr const char* PVEShadow = "PVEShadow";
  static constexpr const char* MerchantsModel = "MerchantsModel";
};
