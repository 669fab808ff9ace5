/*
 * Declares the rows of the tables for ads, audio, effects, HTTP requests and SDK events, with the
 * enumerations that some of them use. Each row names its members a second time in RECORD_MEMBERS,
 * which is how the schema code gets at them without knowing the type. TableConfig holds one list
 * for each row type here and finds a row by its first member, so that member has to differ between
 * the rows of a table.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

// TableConfig.h declares this enumeration, FXType and RequestType ahead with int32_t beneath them;
// the definitions have to keep that type or the two declarations clash.
RECORD_ENUM(AdsInfoType, None, BeautyContest, EComCapacity, Offline, BuildingRewardsAds, SpvsrUp, CommitteeRewardsAds,
            EComLiveNum, LuckDraw, CharmCity, EComAdsLiveNum, Explore, ExplorerUpGrade, Normal, RefreshSpecialty,
            WarehouseCapacity, EcomRecoverDamage, GiftPack, BeautyContestCount, LiveCount, LiveSuccessRate,
            PVEMeatReward, PlotInfoRewardsAds);

RECORD_ENUM(AudioType, MainMusic, ShortSound, LongMusic);

RECORD_ENUM(FXType, FlyGold, FlyUFO, TownUpdate, Challenge, BuildTower);

RECORD_ENUM(RequestType, ServerTime, Offline, Log, user, CharmCityState, Apply, PlayerData, CharmCityPK,
            CharmCityPKRecord, Rewards, GetRewards, ChangeName, UploadSupervisor, TowerDataSelf, TowerDataFriend,
            ApplyFriend, DeleteFriend, HelpFriend, ConfirmFriend, IosPushNotification, GetCharmCityRank, GetSelfData,
            AddChallengeNum, Revenge, OneTimeReceive, BuildTower, FriendFlag, BuildFlag, TimeRecord,
            EcomLiveRemainingTimes, DailyTask, HeartBeat, AdsStatistics, ModuleStatistics, GuideStatistics,
            SubModuleStatistics, SupervisorNum, SupervisorCurDayNum, SupervisorCurDayAllNum, LuckyNum);

struct AdvertiseDefine {
  AdsInfoType Id{};
  int32_t ConsumeDiamond = 0;
  float Arg0 = 0;
  float Arg1 = 0;
  float Arg2 = 0;
  float Arg3 = 0;
  float Arg4 = 0;
  std::string Title;
  std::string BtnName0;
  std::string BtnName1;
  std::string Integral;
  RECORD_MEMBERS(Id, ConsumeDiamond, Arg0, Arg1, Arg2, Arg3, Arg4, Title, BtnName0, BtnName1, Integral);
};

struct AudioConfigDefine {
  int32_t ID = 0;
  AudioType soundType{};
  std::string formName;
  std::string audioClipPath;
  bool isPreLoad = false;
  float volumeScale = 0;
  RECORD_MEMBERS(ID, soundType, formName, audioClipPath, isPreLoad, volumeScale);
};

struct FXEffectConfigDefine {
  FXType FX_Type{};
  std::string FX_Path;
  RECORD_MEMBERS(FX_Type, FX_Path);
};

struct HttpRequestCfgDefine {
  // The key of GetHttpRequestCfgByrequestType. A second row for the same request makes
  // BuildIndexes throw RepeatedKey.
  RequestType requestType{};
  std::string address;
  std::string apiVersion;
  RECORD_MEMBERS(requestType, address, apiVersion);
};

struct SDKAdsFunctionEventDefine {
  // Also the key in SDKFunctionClickedDefine. Each table has an index of its own, so the same
  // number may stand once in both.
  int32_t eventTargetID = 0;
  std::string eventTargetName;
  int32_t adsID = 0;
  std::string AdsEventID;
  RECORD_MEMBERS(eventTargetID, eventTargetName, adsID, AdsEventID);
};

struct SDKFunctionClickedDefine {
  int32_t eventTargetID = 0;
  std::string eventTargetName;
  RECORD_MEMBERS(eventTargetID, eventTargetName);
};

}  // namespace QuenmarkConfig
