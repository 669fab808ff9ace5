#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tables/TaskTables.h"

namespace protoDef {
class onRuneComplete;
class resGetRuneInfo;
}  // namespace protoDef

// How far the player is with one rune.
struct RuneInfo {
  // In this order. A claim is granted until its reward pop-up is closed.
  enum class State { Running, Complete, Requested, Granted, Claimed };

  QuenmarkConfig::RuneType Order{};
  const QuenmarkConfig::RuneDefine* RuneDefine = nullptr;
  uint32_t Num = 0;  // progress, at most the row's target
  State state = State::Running;

  bool IsClaimed() const { return state == State::Claimed; }
  bool IsComplete() const { return state != State::Running && !IsClaimed(); }
};

// The runes' progress and their two red dots. The server keeps the progress too; between its lists the client counts
// along by itself.
class UIRuneModel {
 public:
  using RuneType = QuenmarkConfig::RuneType;

  void Init();

  // Null before the server's first list, and for a rune without a row.
  const RuneInfo* GetRuneData(RuneType runeType) const;
  const std::vector<RuneInfo>& GetRuneDataDic() const { return AllRuneDataDic; }  // in the table's order
  // Adds to the progress or replaces it, as the rune's row says. Does nothing once the target is reached.
  void SetRuneData(RuneType runeType, int32_t num);
  void ResGetRuneInfo(const protoDef::resGetRuneInfo& answer);
  void OnRuneComplete(const protoDef::onRuneComplete& push);  // takes the server's word that a target is reached

  // The steps of a claim. RuneComplete sends nothing for a rune that isn't complete or is being claimed.
  void RuneComplete(RuneType runeType);
  const RuneInfo* ResRuneComplete(uint32_t order);  // gives the items; null when there is nothing to give
  void SetGetState(RuneType runeType);              // marks it and applies its bonus, once
  void ClaimFailed();                               // lets the player claim again
  void Reconnected();                               // the login's income includes all claims that were granted

 private:
  RuneInfo* Find(RuneType runeType);
  void RenewDots() const;

  std::vector<RuneInfo> AllRuneDataDic;
  std::string _runeActiveDotPath;
  std::string _runeCombineDotPath;
};
