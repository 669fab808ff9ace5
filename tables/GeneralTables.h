/*
 * Describes one wide row that serves many features. General_Type says which feature a row is for,
 * and the numbered arguments carry no meaning in their names: the code that fetches a row by its
 * type decides which of them it reads and how. GetPetPower, for example, takes the Training row
 * and uses FloatList_Arg0 alone.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

// The values run from 0 in this order, so a new name belongs at the end; elsewhere it would shift
// the numbers after it.
RECORD_ENUM(GeneralType, ECom, SignIn, Live, TaskChest, TaskButton, UIButton_Gray, BeautyContest, BackGroundMove,
            ProductBuildingRefresh, RandomTime, TyphonTime, TyphonPosition, LightBGPosition, CharmCity,
            ShieldBuildTypeID, LuckDraw, TutorialSlider, Village, ChangeNameView, BuildTower, IslandUnlock,
            SecretShopUnlock, Egg, HideTask, HiddenSupervisor, MerchantBuilding, UnlockPVE, ConnectingClick, AdsRewards,
            Explore, Init, Friend, MorningGift, NoonGift, EveningGift, VIP, Supervisor, Training, Achievement, BigDino,
            PKData, Arena, PVEWeakTutorial);

struct GeneralDefine {
  // An unset type reads as ECom, the enumerator 0.
  GeneralType General_Type{};
  std::string String_Arg0;
  std::string String_Arg1;
  std::string String_Arg2;
  std::string String_Arg3;
  int32_t Int_Arg0 = 0;
  int32_t Int_Arg1 = 0;
  int32_t Int_Arg2 = 0;
  int32_t Int_Arg3 = 0;
  int32_t Int_Arg4 = 0;
  float Float_Arg0 = 0;
  float Float_Arg1 = 0;
  float Float_Arg2 = 0;
  RangeFloatValue RangeFloat_Arg0;
  RangeFloatValue RangeFloat_Arg1;
  RangeIntValue RangeInt_Arg0;
  RangeIntValue RangeInt_Arg1;
  RangeIntValue RangeInt_Arg2;
  RangeIntValue RangeInt_Arg3;
  RangeIntValue RangeInt_Arg4;
  std::vector<RewardItem> RewardList_Arg0;
  std::vector<RewardItem> RewardList_Arg1;
  AtlasStructure sprite_Arg0;
  AtlasStructure sprite_Arg1;
  AtlasStructure sprite_Arg2;
  // In the Training row the element at index stage - 1 is the coefficient for that stage, so stage
  // 3 reads index 2. If the list is too short, GetPetPower reports the General table as
  // incomplete.
  std::vector<float> FloatList_Arg0;
  // Begins with a small f, unlike FloatList_Arg0; Schema::Find compares names exactly, so the case
  // matters.
  std::vector<float> floatList_Arg1;
  std::vector<float> floatList_Arg2;
  std::vector<float> floatList_Arg3;
  std::vector<float> floatList_Arg4;
  std::vector<GlobalsVector3> myVectory3;
  std::vector<int32_t> intList_Arg0;
  std::vector<std::string> stringList_Arg0;
  RECORD_MEMBERS(General_Type, String_Arg0, String_Arg1, String_Arg2, String_Arg3, Int_Arg0, Int_Arg1, Int_Arg2,
                 Int_Arg3, Int_Arg4, Float_Arg0, Float_Arg1, Float_Arg2, RangeFloat_Arg0, RangeFloat_Arg1,
                 RangeInt_Arg0, RangeInt_Arg1, RangeInt_Arg2, RangeInt_Arg3, RangeInt_Arg4, RewardList_Arg0,
                 RewardList_Arg1, sprite_Arg0, sprite_Arg1, sprite_Arg2, FloatList_Arg0, floatList_Arg1, floatList_Arg2,
                 floatList_Arg3, floatList_Arg4, myVectory3, intList_Arg0, stringList_Arg0);
};

}  // namespace QuenmarkConfig
