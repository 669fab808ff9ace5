/*
 * Declares the rows of the tables for plots, their people, scene talks, spoken lines and
 * tutorials. Small records such as LimitCondition and TutorialForm have no table of their own: a
 * row holds them by value, and the schema reaches them through the member's nested record.
 * TableConfig keeps a list for each row type and finds its rows by their first member, which
 * therefore must not repeat within a table.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

RECORD_ENUM(PlotTriggerType, gdp, gdpAndProductID, gdpAndProductNumber);

RECORD_ENUM(PlotPeopleType, sprite, spine);

RECORD_ENUM(PrefabType, Player_Plot, NPC_Plot, Other_Plot);

RECORD_ENUM(LinesType, Barrage, BeautyResult, Live, BeautyAds, BeautyGift, BeautySupport, BeautyNormal, UsrName, Color,
            LiveSpecialty, AuctionStart, Auctioning, AuctionComingEnd, AuctionReciprocal, AuctionEnd, PlayerDialogue,
            PlayerDialogueAds, BidderDialogue_0, BidderDialogue_1, BidderDialogue_2, SignInSaber);

RECORD_ENUM(TutorialShowType, Hand, Talk, All, SildeHand, Continuity, None, DragPet);

// PlotDefine holds this by value, so it has to be complete before that struct.
struct LimitCondition {
  // 64 bits wide, unlike the other limits; storing it in an int32_t would cut off values above
  // 2147483647.
  uint64_t TargetGDP = 0;
  int32_t BuildingID = 0;
  int32_t BuildingNumber = 0;
  int32_t BuildingLevel = 0;
  RECORD_MEMBERS(TargetGDP, BuildingID, BuildingNumber, BuildingLevel);
};

struct TutorialNode {
  bool isTrigger = false;
  int32_t triggerID = 0;
  bool promptly = false;
  RECORD_MEMBERS(isTrigger, triggerID, promptly);
};

struct PlotDefine {
  int32_t ID = 0;
  PlotTriggerType triggerLimit{};
  TutorialNode tutorialNode;
  LimitCondition LimitCond;
  std::string targetDesc;
  std::string uiTargetSketch;
  std::string targetSketch;
  std::vector<KeyInt_ValueString> topic;
  std::vector<int32_t> namesID;
  std::vector<std::string> names;
  AtlasStructure plotBG;
  std::vector<RewardItem> RewardList;
  std::string spinePath;
  int32_t AnimationNumber = 0;
  bool personGender = false;
  std::vector<KeyInt_ValueString> topic_front;
  // Here the names come before their IDs, while SceneUnlockTalkDefine has them the other way
  // round. The tag of a value in the table file includes the member's place in its record, so the
  // order in one row can't simply be copied to the other.
  std::vector<std::string> names_front;
  std::vector<int32_t> names_front_ID;
  RECORD_MEMBERS(ID, triggerLimit, tutorialNode, LimitCond, targetDesc, uiTargetSketch, targetSketch, topic, namesID,
                 names, plotBG, RewardList, spinePath, AnimationNumber, personGender, topic_front, names_front,
                 names_front_ID);
};

struct PlotSpineInfo {
  std::string prefabPath;
  std::string SkineName;
  std::string AnimationName;
  RECORD_MEMBERS(prefabPath, SkineName, AnimationName);
};

struct PlotPeopleDefine {
  int32_t ID = 0;
  PlotPeopleType PlotType{};
  std::string plotPeopleName;
  PlotSpineInfo SpineInfo;
  AtlasStructure spriteName;
  PrefabType SpinePrefabType{};
  RECORD_MEMBERS(ID, PlotType, plotPeopleName, SpineInfo, spriteName, SpinePrefabType);
};

struct SceneUnlockTalkDefine {
  int32_t TypeID = 0;
  std::string Name;
  // Text, unlike the numeric TargetGDP of LimitCondition, so it has to be converted before it can
  // be compared with a number.
  std::string limitGDP;
  std::vector<KeyInt_ValueString> topic_front;
  std::vector<int32_t> names_front_ID;
  std::vector<std::string> names_front;
  std::vector<RewardItem> RewardList;
  int32_t nextTypeID = 0;
  std::vector<int32_t> tutorialID;
  RECORD_MEMBERS(TypeID, Name, limitGDP, topic_front, names_front_ID, names_front, RewardList, nextTypeID, tutorialID);
};

struct LinesDefine {
  // The key of GetLinesBytypeID, one row for each value. LineType has no index, so gathering the
  // lines of one type takes a pass over the whole list.
  int32_t typeID = 0;
  LinesType LineType{};
  std::string LineEntry;
  int32_t time = 0;
  int32_t VoiceAddress = 0;
  std::string audioName;
  RECORD_MEMBERS(typeID, LineType, LineEntry, time, VoiceAddress, audioName);
};

struct SharkTalkDefine {
  int32_t Index = 0;
  std::string Des;
  RECORD_MEMBERS(Index, Des);
};

struct TutorialForm {
  std::string titleStr;
  std::string contentStr;
  std::string btnStr;
  RECORD_MEMBERS(titleStr, contentStr, btnStr);
};

struct TutorialJumpInfo {
  bool isJump = false;
  int32_t jumpID = 0;
  RECORD_MEMBERS(isJump, jumpID);
};

struct TutorialConfigDefine {
  int32_t ID = 0;
  TutorialShowType showType{};
  std::string talkInfo;
  float TalkPosY = 0;
  bool isPopForm = false;
  TutorialForm formInfo;
  int32_t successCount = 0;
  std::vector<RewardItem> RewardList;
  std::string name;
  int32_t nextID = 0;
  int32_t recovery = 0;
  int32_t moduleID = 0;
  RECORD_MEMBERS(ID, showType, talkInfo, TalkPosY, isPopForm, formInfo, successCount, RewardList, name, nextID,
                 recovery, moduleID);
};

}  // namespace QuenmarkConfig
