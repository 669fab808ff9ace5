#include "client/Scripts/UIScript/Rune/UIRuneModel.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Rune.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "protocol/rune.pb.h"
#include "tables/CommonTables.h"

using RuneState = RuneInfo::State;

static void SetProgress(RuneInfo& rune, int64_t progress) {
  const int64_t target = std::max(rune.RuneDefine->TargetNum, 0);
  rune.Num = static_cast<uint32_t>(std::clamp<int64_t>(progress, 0, target));
  if (rune.state <= RuneState::Complete) rune.state = progress >= target ? RuneState::Complete : RuneState::Running;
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
  if (!rune || rune->state != RuneState::Running) return;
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
    if (rune.state == RuneState::Granted) SetGetState(rune.Order);
  }
  for (const protoDef::runeInfo& told : answer.info()) {
    RuneInfo* rune = Find(static_cast<RuneType>(told.order()));
    if (!rune) {
      MyLog::LogError("unknown rune {0}", told.order());
      continue;
    }
    if (told.reward() != rune->IsClaimed()) rune->state = told.reward() ? RuneState::Claimed : RuneState::Running;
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
  if (!rune || rune->state != RuneState::Complete) return;
  rune->state = RuneState::Requested;
  NetWorkRequest::GetRuneComplete(static_cast<uint32_t>(runeType));
}

const RuneInfo* UIRuneModel::ResRuneComplete(uint32_t order) {
  RuneInfo* rune = Find(static_cast<RuneType>(order));
  if (!rune || rune->state >= RuneState::Granted) return nullptr;
  rune->state = RuneState::Granted;
  Ledger().AddItem(rune->RuneDefine->RewardItem);
  SDKTool::OnPropOutPutEvent("八众符获得道具", rune->RuneDefine->RewardItem);
  return rune;
}

void UIRuneModel::SetGetState(RuneType runeType) {
  RuneInfo* rune = Find(runeType);
  if (!rune || rune->IsClaimed()) return;
  if (runeType != RuneType::All) SetRuneData(RuneType::All, 1);
  if (runeType == RuneType::All || runeType == RuneType::Building) {
    Ledger().AddBaseIncomeRatio(rune->RuneDefine->Reward);
  }
  rune->state = RuneState::Claimed;
  RenewDots();
}

void UIRuneModel::ClaimFailed() {
  for (RuneInfo& rune : AllRuneDataDic) {
    if (rune.state == RuneState::Requested) rune.state = RuneState::Complete;
  }
  NetWorkRequest::GetRuneInfo();
}

void UIRuneModel::Reconnected() {
  if (AllRuneDataDic.empty()) return;  // the first list is still to come
  for (RuneInfo& rune : AllRuneDataDic) {
    if (rune.state == RuneState::Granted) rune.state = RuneState::Claimed;
  }
  ClaimFailed();
}

void UIRuneModel::RenewDots() const {
  const RuneInfo* all = GetRuneData(RuneType::All);
  const bool combines = all && all->IsComplete();
  const auto complete = static_cast<int32_t>(std::ranges::count_if(AllRuneDataDic, &RuneInfo::IsComplete));
  RedDotController::Instance().ChangeValue(_runeActiveDotPath, complete - combines);
  RedDotController::Instance().ChangeValue(_runeCombineDotPath, combines);
}
