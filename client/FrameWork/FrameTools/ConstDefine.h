/*
 * Collects compile-time constants: asset paths, item ids, small choices and sizes, with a block of
 * reserved names at the end. All are static, so they are used through the type and no object is
 * needed. The texts are plain character pointers: comparing two with == compares addresses, not
 * letters.
 */
#pragma once

#include <cstdint>

#include "tables/TokenNum.h"

// Numbers and paths that many features share. Where the servers are is told by Deployment.
struct ConstDefine {
  static constexpr int32_t DEFAULT_BEAT_DURATION = 60;  // seconds

  static constexpr const char* FOLDER_NAME = "Saving";
  // Brings its own dot, so it is appended to a bare name: "a" becomes "a.dat".
  static constexpr const char* EXTEND_NAME = ".dat";
  static constexpr const char* ConfigDefinePath = "Assets/GameAssets/ConfigDefine/Table.bytes";
  static constexpr const char* Chinese_Txt = "Assets/GameAssets/Language/chinese.txt";
  static constexpr const char* UIConfig = "Assets/GameAssets/UIConfig/UIConfig.json";
  // Unlike the paths around it, this one has neither the "Assets/GameAssets/" start nor a file
  // extension, so it can't stand in where a full path is expected.
  static constexpr const char* UICanvas = "Prefab/UICanvas";
  static constexpr const char* ArenaStagePrefabPath =
      "Assets/GameAssets/BundleRes/Prefab/UI/OtherUI/Arena/ArenaStage.prefab";

  // Items.
  static constexpr uint32_t Coin = 1001;
  // Item ids are unsigned; comparing them with a signed id converts the signed one, and -1 would
  // turn into 4294967295.
  static constexpr uint32_t Diamond = 1002;
  static constexpr uint32_t GDP = 1003;
  static constexpr uint32_t RaffleTicket = 7001;
  static constexpr uint32_t HireTicket = 7002;

  // What a rival in the contest can do.
  static constexpr int32_t DoAds = 0;
  // The three choices run from 0 to 2 without a gap, so 0 is a real choice and can't double as
  // "none".
  static constexpr int32_t DoSupport = 1;
  static constexpr int32_t DoGift = 2;

  // 16 bits wide, unlike its neighbours; a template or auto that deduces its type from it gets
  // int16_t.
  static constexpr int16_t NoSupervisor = 0;
  // Counted from 0, entry 4 is the first of the second page at this size, but still on the first
  // page at ShopPageSize.
  static constexpr int32_t pageSize = 4;
  static constexpr int32_t ShopPageSize = 6;
  static constexpr int32_t WeekDay = 7;
  static constexpr int32_t TopTower = 4;
  // Shares its value with WeekDay by chance of number only; one counts seconds and the other days,
  // so neither can replace the other.
  static constexpr int32_t FireworkSecond = 7;

  static constexpr const char* PVPMask = "Assets/GameAssets/KelvorSprite/Sprite_0/PVPMask.png";
  static constexpr const char* IslandMask = "Assets/GameAssets/KelvorSprite/Sprite_0/img_island_lock_bg.png";
  static constexpr const char* UILiveBg = "Assets/GameAssets/KelvorSprite/Sprite_0/img_live_bg.png";
  static constexpr const char* UISecretShopViewUnLockBG =
      "Assets/GameAssets/KelvorSprite/Sprite_1/img_goverment_secret_bg.png";
  static constexpr const char* UISecretShopViewLockBG =
      "Assets/GameAssets/KelvorSprite/Sprite_1/img_goverment_secret_bg_ulock.png";
  static constexpr const char* UISkinViewBG = "Assets/GameAssets/KelvorSprite/Sprite_1/img_skin_bg.png";
  // A .jpg among .png files: the extension is part of each path and has to match the asset.
  static constexpr const char* UILuckDrawViewBG =
      "Assets/GameAssets/KelvorSprite/BackGround/GeneralBG_Normal/img_lucky_bg.jpg";
  static constexpr const char* UIOfflineRevenueBG =
      "Assets/GameAssets/KelvorSprite/BackGround/GeneralBG_Normal/img_offline_bg.png";

  // Reserved names, which nothing reads.
  static constexpr const char* Code_Type = "utf-8";
  // This and the next four take their values from TokenNum, so a change belongs there and carries
  // over to here.
  static constexpr int32_t CarryMark = TokenNum::CarryMark;
  static constexpr int32_t HalfCarryMark = TokenNum::HalfCarryMark;
  static constexpr int32_t LimitDigits = TokenNum::LimitDigits;
  static constexpr int32_t Decimals = TokenNum::Decimals;
  static constexpr int32_t TokenUnitEnumNum = TokenNum::TokenUnitEnumNum;
  // Text, not a number.
  static constexpr const char* DefaultTokenNum = "0";
  static constexpr int16_t NoBuildingType = 0;
  // Negative, so it stays apart from levels that count up from 0; an unsigned type would lose
  // that.
  static constexpr int16_t PieceLevelMax = -1;
  static constexpr int16_t DefaultLevel = 0;
  static constexpr int16_t NoEnterprise = 0;
  // One above BuildingDefaultLevel, so that a building at its first level differs from one not
  // built.
  static constexpr int32_t BuildingInitLevel = 1;
  static constexpr int32_t BuildingDefaultLevel = 0;  // not built
  static constexpr int32_t SigninSupvisor = 102;
  static constexpr int32_t ErrorCode = -1;
  // With ErrorCode at -1, a result of 0 equals neither of the two, and a test for "not zero" would
  // take both alike.
  static constexpr int32_t RequestSuccess = 1;
  static constexpr int32_t ONE = 1;
  static constexpr int32_t ZERO = 0;
  static constexpr int32_t DefaultScreenWidth = 720;
  // Higher than wide: 720 by 1280 is 9 to 16.
  static constexpr int32_t DefaultScreenHeight = 1280;
  static constexpr int32_t SpcPurchaseNum = 0;
  static constexpr int32_t SpcPurchaseNumMin = 1;
  static constexpr const char* NewlineCharacter = "\n";
  static constexpr const char* progress = "progress";
  static constexpr const char* gain = "gain";
  // Of assets that the content lacks.
  static constexpr const char* English_Txt = "Assets/GameAssets/Language/english.txt";
  static constexpr const char* HttpAddressConfig = "Assets/GameAssets/ConfigDefine/HttpRequestAddress.json";
  static constexpr const char* IslandBG = "Assets/GameAssets/Sprite/BackGround/Island/img_Island_bg.png";
  static constexpr const char* UIAuctionViewBG = "Assets/GameAssets/Sprite/Sprite_0/img_business_auction_bg.jpg";
  static constexpr const char* UIAuctionViewTableSprite =
      "Assets/GameAssets/Sprite/Sprite_0/img_business_auction_table.png";
};
