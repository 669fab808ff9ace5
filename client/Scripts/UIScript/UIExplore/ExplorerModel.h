#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/ExploreTables.h"

class Timer;
namespace protoDef {
class exploreTeam;
class resFireExploreMember;
class resGetExploreTeamMember;
class resHireExploreMember;
class resSettleExplore;
class resStartExplore;
class resUpgradeExploreMember;
}  // namespace protoDef

// A hired explorer. Roster, team and views share one object until he is fired or the roster is emptied for a reload.
struct Explorer {
  uint32_t ID = 0;
  const QuenmarkConfig::ExplorerDefine* ExplorerDefine = nullptr;  // the roster's explorers have both rows
  const QuenmarkConfig::ExplorerQualityDefine* QualityDefine = nullptr;
  bool IsWorking = false;
  uint32_t TeamID = 0;  // 0 while it is free

  bool FindsGold() const { return ExplorerDefine->Type == QuenmarkConfig::ExplorerType::Gold; }
  // To the reward of its own kind; 0.25 is 25%.
  float Addition() const { return FindsGold() ? QualityDefine->GoldAddition : QualityDefine->DiamAddition; }
};
using ExplorerList = std::vector<std::shared_ptr<Explorer>>;

// Sums in single precision and in the list's order, as the server does.
float SumAdditions(float start, const ExplorerList& explorers, QuenmarkConfig::ExplorerType type);

// A team that is out, from its start until it is settled.
struct ExploreTeam {
  uint32_t TeamID = 0;  // also the number of its stage
  ExplorerList Explorers;
  uint32_t RemainderTime = 0;  // seconds, when the server reported it
  float goldAddition = 1;      // multipliers of the two rewards
  float diamondAddition = 1;
  std::shared_ptr<Timer> timer;  // broadcasts ExploreIsDone

  float SecondsLeft() const;
};

// The explorers and their teams as the server last reported them. Only its answers change them. Each kind of request
// keeps the callback of the latest one, which runs once the answer is applied.
class ExplorerModel : public BaseModel {
 public:
  std::map<uint32_t, std::shared_ptr<ExploreTeam>> AllTeamsDic;
  std::map<uint32_t, std::shared_ptr<Explorer>> AllExplorerDic;
  ExplorerList IsWorkingExplorerList;  // each explorer is in one of these two
  ExplorerList FreeExplorerList;

  void Init();

  // Both sort the model's own list, the best first, and return it.
  const ExplorerList& GetFreeExplorers();
  const ExplorerList& GetIsWorkingExplorer();

  void LoadData(std::function<void()> loadDataCallBack);   // the roster is empty until the answer
  void RenewData(std::function<void()> loadDataCallBack);  // it stays until then
  void HireExplorer(std::function<void(std::shared_ptr<Explorer>)> callBack);
  void UpgradeExplorer(const Explorer& explorer, std::function<void()> callBack);
  void FireExplorer(uint32_t explorerID, std::function<void()> callBack);
  void StartExplore(uint32_t teamID, const ExplorerList& explorers, std::function<void()> callBack);
  void EndWorkExplorer(uint32_t teamID, bool diamond, std::function<void(bool ticket)> callback);

  void ResLoadData(const protoDef::resGetExploreTeamMember& answer);
  void ResHireExplorer(const protoDef::resHireExploreMember& answer);
  void ResUpgradeExplore(const protoDef::resUpgradeExploreMember& answer);
  void ResFireExplorer(const protoDef::resFireExploreMember& answer);
  void ResStartExplore(const protoDef::resStartExplore& answer);
  void ResEndWorkExplorer(const protoDef::resSettleExplore& answer);

 private:
  void CheckHireDot();
  void Clear();
  std::shared_ptr<Explorer> FindExplorer(uint32_t explorerID) const;  // null and an error line when there is none
  std::shared_ptr<Explorer> CreatExplorer(uint32_t typeID, uint32_t memberId, uint32_t qualityID,
                                          std::shared_ptr<Explorer> known = nullptr);
  void CreatExploreTeam(const protoDef::exploreTeam& reported);
  void RemoveExplorer(uint32_t explorerID);
  void RemoveExploreTeam(uint32_t teamID);

  std::string dotExplorePath;
  std::function<void()> LoadDataCallBack;
  std::function<void(std::shared_ptr<Explorer>)> HireExplorerCallBack;
  std::function<void()> UpgradeExplorerCallBack;
  std::function<void()> FireCallBack;
  std::function<void()> StartExploreCallBack;
  std::function<void(bool)> EndWorkExplorerCallBack;
};
