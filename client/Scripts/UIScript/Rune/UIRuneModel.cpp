#include "client/Scripts/UIScript/Rune/UIRuneModel.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Rune.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "protocol/rune.pb.h"
#include "tables/CommonTables.h"

static void SetProgress(RuneInfo& rune, int64_t progress) {
  const int64_t target = std::max(rune.RuneDefine->TargetNum, 0);
  rune.Num = static_cast<uint32_t>(std::clamp<int64_t>(progress, 0, target));
  rune.isComplete = progress >= target && !rune.GetState;
}

void UIRuneModel::Init() {
  _runeActiveDotPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::RuneActive);
  _runeCombineDotPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::RuneCombine);
  NetWorkRequest::GetRuneInfo();
}

const RuneInfo* UIRuneModel::GetRuneData(RuneType runeType) const {
  const auto found = std::ranges::find(AllRuneDataDic, runeType, &RuneInfo::Order);
  return found == AllRuneDataDic.end() ? nullptr : &*found;
}

RuneInfo* UIRuneModel::Find(RuneType runeType) { return const_cast<RuneInfo*>(GetRuneData(runeType)); }

void UIRuneModel::SetRuneData(RuneType runeType, int32_t num) {
  RuneInfo* rune = Find(runeType);
  if (!rune || rune->isComplete || rune->GetState) return;
  const int64_t base = rune->RuneDefine->Target == QuenmarkConfig::TargetType::Add ? rune->Num : 0;
  SetProgress(*rune, base + num);
  RenewDots();
}

void UIRuneModel::ResGetRuneInfo(const protoDef::resGetRuneInfo& answer) {
  if (AllRuneDataDic.empty()) {
    for (const auto& row : ConfigHelper::tableConfig->Rune) AllRuneDataDic.push_back({row.Order, &row});
  }
  // The list marks a rune whose pop-up is still open, so its bonus is due now.
  for (const RuneInfo& rune : AllRuneDataDic) {
    if (rune.claim == RuneInfo::Claim::Granted) SetGetState(rune.Order);
  }
  for (const protoDef::runeInfo& told : answer.info()) {
    RuneInfo* rune = Find(static_cast<RuneType>(told.order()));
    if (!rune) {
      MyLog::LogError("unknown rune {0}", told.order());
      continue;
    }
    rune->GetState = told.reward();
    SetProgress(*rune, told.schedule());
  }
  RenewDots();
}

void UIRuneModel::OnRuneComplete(const protoDef::onRuneComplete& push) {
  const RuneInfo* rune = GetRuneData(static_cast<RuneType>(push.info().order()));
  if (!rune) return MyLog::LogError("unknown rune {0}", push.info().order());
  SetRuneData(rune->Order, rune->RuneDefine->TargetNum);
  UIRuneController::Instance().RefreshView();
}

void UIRuneModel::RuneComplete(RuneType runeType) {
  RuneInfo* rune = Find(runeType);
  if (!rune || !rune->isComplete || rune->claim != RuneInfo::Claim::None) return;
  rune->claim = RuneInfo::Claim::Requested;
  NetWorkRequest::GetRuneComplete(static_cast<uint32_t>(runeType));
}

const RuneInfo* UIRuneModel::ResRuneComplete(uint32_t order) {
  RuneInfo* rune = Find(static_cast<RuneType>(order));
  if (!rune || rune->GetState || rune->claim == RuneInfo::Claim::Granted) return nullptr;
  rune->claim = RuneInfo::Claim::Granted;
  Ledger().AddItem(SystemControl::Get<TitleSystem>()->WithoutLesserTitles(rune->RuneDefine->RewardItem));
  SDKTool::OnPropOutPutEvent("八众符获得道具", rune->RuneDefine->RewardItem);
  return rune;
}

static void MarkClaimed(RuneInfo& rune) {
  rune.GetState = true;
  rune.isComplete = false;
  rune.claim = RuneInfo::Claim::None;
}

void UIRuneModel::SetGetState(RuneType runeType) {
  RuneInfo* rune = Find(runeType);
  if (!rune || rune->GetState) return;
  if (runeType != RuneType::All) SetRuneData(RuneType::All, 1);
  if (runeType == RuneType::All || runeType == RuneType::Building) {
    Ledger().AddBaseIncomeRatio(rune->RuneDefine->Reward);
  }
  MarkClaimed(*rune);
  RenewDots();
}

void UIRuneModel::ClaimFailed() {
  for (RuneInfo& rune : AllRuneDataDic) {
    if (rune.claim == RuneInfo::Claim::Requested) rune.claim = RuneInfo::Claim::None;
  }
  NetWorkRequest::GetRuneInfo();
}

void UIRuneModel::Reconnected() {
  if (AllRuneDataDic.empty()) return;  // the first list is still to come
  for (RuneInfo& rune : AllRuneDataDic) {
    if (rune.claim == RuneInfo::Claim::Granted) MarkClaimed(rune);
  }
  ClaimFailed();
}

void UIRuneModel::RenewDots() const {
  const RuneInfo* all = GetRuneData(RuneType::All);
  const bool combines = all && all->isComplete;
  const auto complete = static_cast<int32_t>(std::ranges::count_if(AllRuneDataDic, &RuneInfo::isComplete));
  RedDotController::Instance().ChangeValue(_runeActiveDotPath, complete - combines);
  RedDotController::Instance().ChangeValue(_runeCombineDotPath, combines);
}
