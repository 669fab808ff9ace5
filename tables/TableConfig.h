/*
 * Holds all tables as plain lists of rows and gives typed lookups by key on top of them. A loader
 * fills the lists, then calls BuildIndexes; from then on a lookup casts its key to int32_t, asks
 * the shared TableIndex for the row's address and casts that back to the row type. Misses without
 * a default go to the targets of TableLogger. Since the indexes point into the lists, and the
 * container points to its own lookups, neither the rows nor the container may move while lookups
 * are in use.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "tables/Record.h"

namespace QuenmarkConfig {

// The fixed underlying type makes these complete enough to serve as keys without the headers that
// list their values. It has to be the same in the definition.
enum class AdsInfoType : int32_t;
enum class DescriptionType : int32_t;
enum class ExplorerQuality : int32_t;
enum class FXType : int32_t;
enum class FucntionModuleType : int32_t;
enum class GeneralType : int32_t;
enum class RequestType : int32_t;
enum class RuneType : int32_t;

// Gets a line for each lookup that finds no row and has no default. Without targets the lines are dropped.
struct TableLogger {
  // Called one after the other, on the thread of the lookup that missed. A target must not add or
  // remove targets during the call, as Find is looping over this vector.
  std::vector<std::function<void(const std::string& line)>> targets;
};

// What all lookups share, whatever the types of row and key.
class TableIndex {
 protected:
  // Kept out of the template so that map search and logging exist once rather than for each pair
  // of row and key. Returns the row's address, or `def` on a miss, and logs only when `def` is
  // null.
  const void* Find(int32_t key, const void* def) const;

 private:
  // TableConfig sets the names and the logger in its constructor and fills the rows in
  // BuildIndexes; users of a lookup can only search.
  friend class TableConfig;
  // From the 32 bits of a key to the row's address inside the table's vector. The index owns no
  // rows, so growing or clearing that vector leaves these addresses dangling until the next
  // BuildIndexes.
  std::unordered_map<int32_t, const void*> rows;
  // Names the member of TableConfig that holds the rows, spelled as in RECORD_MEMBERS. Find and
  // BuildIndexes use the schema's answer without a check for null, so this and the column have to
  // exist there.
  std::string_view table;
  std::string_view column;
  // Set by TableConfig's constructor to its own TableLogger. Find reads it on a miss without a
  // default, so a Lookup works only as a registered member of a TableConfig.
  const TableLogger* logger = nullptr;
};

// Finds the rows of one table by the value of one column: `tables->GetItemById(1001)`.
template <class Row, class Key>
class Lookup : public TableIndex {
 public:
  // The row with this key, or `def` when there is none.
  const Row* operator()(Key key, const Row* def = nullptr) const {
    // Enumerations and uint32_t keys pass through int32_t, just as BuildIndexes copies the
    // column's bits, so a uint32_t key of 4294967295 is searched as -1 and still matches. The cast
    // back to Row is unchecked: Row has to be the element type of the table that the constructor
    // registered under this lookup's name.
    return static_cast<const Row*>(Find(static_cast<int32_t>(key), def));
  }
};

// Thrown by BuildIndexes when two rows of a table share a key. The message reads like "Item.Id:
// repeated key 1001", while the members let a caller find the row without parsing it.
struct RepeatedKey : std::runtime_error {
  RepeatedKey(std::string_view table, std::string_view column, const std::string& key, size_t row);
  // A view, not a copy. BuildIndexes passes the name from the schema; other callers need text that
  // outlives the exception.
  std::string_view table;
  size_t row;  // the later of the two, from 0
};

// All design data of the game: a list for each table, in the order of the file, and the lookups by key.
//
// The rows are only declared here; include the header of those that you read, such as `tables/ItemTables.h`. The game
// sees the container const, and its rows keep their addresses for the whole run.
class TableConfig {
 public:
  // Ties each lookup to its table and column, but loads nothing.
  TableConfig();
  // Not defaulted here, because the row types are incomplete in this header and the lists couldn't
  // destroy their elements.
  ~TableConfig();
  // A copy's indexes would point to the lookups, logger and rows of the original. Deleting the
  // copy operations also leaves the class without moves, so it has to be passed by reference or
  // pointer.
  TableConfig(const TableConfig&) = delete;
  TableConfig& operator=(const TableConfig&) = delete;

  // Mutable so that log targets can be added through the const container that the game sees. The
  // type is qualified because the member has the same name. Clear leaves the targets alone, as
  // this is not among the RECORD_MEMBERS.
  mutable QuenmarkConfig::TableLogger TableLogger;

  // Writing `struct` before the row type declares it in the namespace on the spot, and std::vector
  // accepts an incomplete element type until its members are used. Code that indexes or loops over
  // a list therefore needs the header that defines the row.
  std::vector<struct AdvertiseDefine> Advertise;
  std::vector<struct ArenaDefine> Arena;
  std::vector<struct AudioConfigDefine> AudioConfig;
  std::vector<struct BeautyContestDefine> BeautyContest;
  std::vector<struct BeautyStageDefine> BeautyStage;
  std::vector<struct BuildingDefine> Building;
  std::vector<struct BuildTowerDefine> BuildTower;
  std::vector<struct BuildTypeDefine> BuildType;
  std::vector<struct BuildingInitInfoDefine> BuildingInitInfo;
  std::vector<struct CharmCityDefine> CharmCity;
  std::vector<struct CharmCityRankDefine> CharmCityRank;
  std::vector<struct CharmCityStageDataDefine> CharmCityStageData;
  std::vector<struct CommitteeDefine> Committee;
  std::vector<struct ContestComboLevelDefine> ContestComboLevel;
  std::vector<struct ContestRewardDefine> ContestReward;
  std::vector<struct CounterDefine> Counter;
  std::vector<struct DescriptionDefine> Description;
  std::vector<struct EComBuildingDefine> EComBuilding;
  std::vector<struct EggDefine> Egg;
  std::vector<struct ExploreDefine> Explore;
  std::vector<struct ExplorerDefine> Explorer;
  std::vector<struct ExplorerQualityDefine> ExplorerQuality;
  std::vector<struct FXEffectConfigDefine> FXEffectConfig;
  std::vector<struct GeneralDefine> General;
  std::vector<struct HideTaskDefine> HideTask;
  std::vector<struct HttpRequestCfgDefine> HttpRequestCfg;
  std::vector<struct IslandBuildingInitInfoDefine> IslandBuildingInitInfo;
  std::vector<struct IslandBuildingLevelDefine> IslandBuildingLevel;
  std::vector<struct IslandLevelDefine> IslandLevel;
  std::vector<struct ItemDefine> Item;
  std::vector<struct LinesDefine> Lines;
  std::vector<struct LivePropsDefine> LiveProps;
  std::vector<struct LuckDrawDefine> LuckDraw;
  std::vector<struct MarketQuotationDefine> MarketQuotation;
  std::vector<struct MerchantEnterpriseDefine> MerchantEnterprise;
  std::vector<struct MerchantsBuildingDefine> MerchantsBuilding;
  std::vector<struct ModulesDefine> Modules;
  std::vector<struct OfflineInfoDefine> OfflineInfo;
  std::vector<struct PVEDefine> PVE;
  std::vector<struct PVERewardDefine> PVEReward;
  std::vector<struct PVETypeDefine> PVEType;
  std::vector<struct PackageConfigDefine> PackageConfig;
  std::vector<struct PieceCollectionDefine> PieceCollection;
  std::vector<struct PlotDefine> Plot;
  std::vector<struct PlotPeopleDefine> PlotPeople;
  std::vector<struct PolicyDefine> Policy;
  std::vector<struct PresentDefine> Present;
  std::vector<struct ProductBuildingDefine> ProductBuilding;
  std::vector<struct ProductBuildingLevelDefine> ProductBuildingLevel;
  std::vector<struct RandomNameDefine> RandomName;
  std::vector<struct RedDotDefine> RedDot;
  std::vector<struct RiskDefine> Risk;
  std::vector<struct RuneDefine> Rune;
  std::vector<struct SDKAdsFunctionEventDefine> SDKAdsFunctionEvent;
  std::vector<struct SDKFunctionClickedDefine> SDKFunctionClicked;
  std::vector<struct SceneUnlockTalkDefine> SceneUnlockTalk;
  std::vector<struct SecretShopItemDefine> SecretShopItem;
  std::vector<struct SecretShopUnlockDefine> SecretShopUnlock;
  std::vector<struct SharkTalkDefine> SharkTalk;
  std::vector<struct SignInConfigDefine> SignInConfig;
  std::vector<struct SpecialtyDefine> Specialty;
  std::vector<struct StoreDefine> Store;
  std::vector<struct SupervisorDefine> Supervisor;
  std::vector<struct SupervisorLevelDefine> SupervisorLevel;
  std::vector<struct SupervisorSkinDefine> SupervisorSkin;
  std::vector<struct TaskConfigDefine> TaskConfig;
  std::vector<struct TitleConfigDefine> TitleConfig;
  std::vector<struct TrainingDefine> Training;
  std::vector<struct TrainingTalkDefine> TrainingTalk;
  std::vector<struct TutorialConfigDefine> TutorialConfig;
  std::vector<struct TyphonDefine> Typhon;
  std::vector<struct TyphonPosDefine> TyphonPos;
  std::vector<struct VIPRewardsDefine> VIPRewards;

  // Clear and BuildIndexes reach the lists only through the schema made from these names. A new
  // table needs its vector and its name here; to be found by key it also needs a Lookup below and
  // a LOOKUP line in the constructor.
  RECORD_MEMBERS(Advertise, Arena, AudioConfig, BeautyContest, BeautyStage, Building, BuildTower, BuildType,
                 BuildingInitInfo, CharmCity, CharmCityRank, CharmCityStageData, Committee, ContestComboLevel,
                 ContestReward, Counter, Description, EComBuilding, Egg, Explore, Explorer, ExplorerQuality,
                 FXEffectConfig, General, HideTask, HttpRequestCfg, IslandBuildingInitInfo, IslandBuildingLevel,
                 IslandLevel, Item, Lines, LiveProps, LuckDraw, MarketQuotation, MerchantEnterprise, MerchantsBuilding,
                 Modules, OfflineInfo, PVE, PVEReward, PVEType, PackageConfig, PieceCollection, Plot, PlotPeople,
                 Policy, Present, ProductBuilding, ProductBuildingLevel, RandomName, RedDot, Risk, Rune,
                 SDKAdsFunctionEvent, SDKFunctionClicked, SceneUnlockTalk, SecretShopItem, SecretShopUnlock, SharkTalk,
                 SignInConfig, Specialty, Store, Supervisor, SupervisorLevel, SupervisorSkin, TaskConfig, TitleConfig,
                 Training, TrainingTalk, TutorialConfig, Typhon, TyphonPos, VIPRewards);

  // The name has to be Get, the table, By and the column, because the constructor's macro pastes
  // it together from those parts. Tables such as BuildTower, SupervisorLevel and TaskConfig have
  // no lookup and are read through their lists.
  Lookup<AdvertiseDefine, AdsInfoType> GetAdvertiseById;
  Lookup<ArenaDefine, uint32_t> GetArenaById;
  Lookup<AudioConfigDefine, int32_t> GetAudioConfigByID;
  Lookup<BeautyContestDefine, int32_t> GetBeautyContestBystage;
  Lookup<BeautyStageDefine, int32_t> GetBeautyStageBystage;
  Lookup<BuildingDefine, int32_t> GetBuildingById;
  Lookup<BuildTypeDefine, int32_t> GetBuildTypeBytypeID;
  Lookup<BuildingInitInfoDefine, int32_t> GetBuildingInitInfoByindex;
  Lookup<CharmCityDefine, int32_t> GetCharmCityByGroup;
  Lookup<CharmCityRankDefine, int32_t> GetCharmCityRankByranking;
  Lookup<CharmCityStageDataDefine, int32_t> GetCharmCityStageDataByStageID;
  Lookup<CommitteeDefine, int32_t> GetCommitteeById;
  Lookup<ContestComboLevelDefine, int32_t> GetContestComboLevelByrank;
  Lookup<DescriptionDefine, DescriptionType> GetDescriptionByDescriptionType;
  // This and the next search the same rows by different columns, and both return addresses into
  // the one list EComBuilding.
  Lookup<EComBuildingDefine, int32_t> GetEComBuildingById;
  Lookup<EComBuildingDefine, int32_t> GetEComBuildingByLevel;
  Lookup<ExploreDefine, int32_t> GetExploreByTeam;
  Lookup<ExplorerDefine, int32_t> GetExplorerByExplorerID;
  // Qualified because the list ExplorerQuality hides the enumeration of the same name inside the
  // class.
  Lookup<ExplorerQualityDefine, QuenmarkConfig::ExplorerQuality> GetExplorerQualityByQuality;
  Lookup<ExplorerQualityDefine, int32_t> GetExplorerQualityByOrder;
  Lookup<FXEffectConfigDefine, FXType> GetFXEffectConfigByFX_Type;
  Lookup<GeneralDefine, GeneralType> GetGeneralByGeneral_Type;
  Lookup<HideTaskDefine, uint32_t> GetHideTaskByID;
  Lookup<HttpRequestCfgDefine, RequestType> GetHttpRequestCfgByrequestType;
  Lookup<IslandBuildingInitInfoDefine, int32_t> GetIslandBuildingInitInfoByIndex;
  Lookup<IslandBuildingLevelDefine, int32_t> GetIslandBuildingLevelByID;
  Lookup<IslandLevelDefine, int32_t> GetIslandLevelByCurrentLevel;
  Lookup<ItemDefine, int32_t> GetItemById;
  Lookup<LinesDefine, int32_t> GetLinesBytypeID;
  Lookup<LivePropsDefine, int32_t> GetLivePropsByItemID;
  Lookup<LuckDrawDefine, uint32_t> GetLuckDrawByID;
  Lookup<MerchantEnterpriseDefine, int32_t> GetMerchantEnterpriseByid;
  Lookup<MerchantsBuildingDefine, int32_t> GetMerchantsBuildingByid;
  Lookup<ModulesDefine, FucntionModuleType> GetModulesByModuleType;
  Lookup<OfflineInfoDefine, int32_t> GetOfflineInfoByID;
  Lookup<PVEDefine, int32_t> GetPVEByID;
  // Searches the same list as GetPVEByID, by the row's Order. Passing an ID here compiles just as
  // well, since both keys are int32_t.
  Lookup<PVEDefine, int32_t> GetPVEByOrder;
  Lookup<PVERewardDefine, int32_t> GetPVERewardByID;
  Lookup<PVETypeDefine, int32_t> GetPVETypeByTypeID;
  Lookup<PieceCollectionDefine, int32_t> GetPieceCollectionBycollectionID;
  Lookup<PlotDefine, int32_t> GetPlotByID;
  Lookup<PlotPeopleDefine, int32_t> GetPlotPeopleByID;
  Lookup<PolicyDefine, int32_t> GetPolicyById;
  Lookup<PresentDefine, int32_t> GetPresentByid;
  Lookup<ProductBuildingDefine, int32_t> GetProductBuildingById;
  Lookup<RedDotDefine, int32_t> GetRedDotBymoduleID;
  Lookup<RiskDefine, int32_t> GetRiskById;
  // The key is the enumeration RuneType although the column is called Order.
  Lookup<RuneDefine, RuneType> GetRuneByOrder;
  Lookup<SDKAdsFunctionEventDefine, int32_t> GetSDKAdsFunctionEventByeventTargetID;
  Lookup<SDKFunctionClickedDefine, int32_t> GetSDKFunctionClickedByeventTargetID;
  Lookup<SceneUnlockTalkDefine, int32_t> GetSceneUnlockTalkByTypeID;
  Lookup<SecretShopItemDefine, int32_t> GetSecretShopItemByID;
  Lookup<SecretShopUnlockDefine, int32_t> GetSecretShopUnlockById;
  Lookup<SharkTalkDefine, int32_t> GetSharkTalkByIndex;
  Lookup<SignInConfigDefine, uint32_t> GetSignInConfigByDay;
  Lookup<SpecialtyDefine, int32_t> GetSpecialtyByItemID;
  Lookup<StoreDefine, int32_t> GetStoreByID;
  Lookup<SupervisorDefine, int32_t> GetSupervisorById;
  // By SkinID, because Id names the supervisor and repeats for each of their skins.
  // RowsOfSupervisor gathers the skins by that Id.
  Lookup<SupervisorSkinDefine, int32_t> GetSupervisorSkinBySkinID;
  Lookup<TitleConfigDefine, int32_t> GetTitleConfigByid;
  Lookup<TrainingDefine, int32_t> GetTrainingByLevel;
  Lookup<TrainingTalkDefine, int32_t> GetTrainingTalkByID;
  Lookup<TutorialConfigDefine, int32_t> GetTutorialConfigByID;
  Lookup<TyphonDefine, int32_t> GetTyphonByID;
  Lookup<TyphonPosDefine, int32_t> GetTyphonPosByID;

  // Makes the lookups find the rows that stand in the lists now. Throws RepeatedKey.
  void BuildIndexes();

  // Empties all lists and lookups. Row pointers obtained earlier dangle afterwards, so nobody may
  // still hold one.
  void Clear();

  // Names the layout of the records that this program reads and writes.
  static std::string GetBuildID();

 private:
  // The lookups above, in the order in which the constructor registers them, which is also the
  // order in which BuildIndexes fills them. The pointers own nothing: they refer to members of
  // this same object. A lookup that is missing here is never filled and has no logger.
  std::vector<TableIndex*> indexes;
};

}  // namespace QuenmarkConfig
