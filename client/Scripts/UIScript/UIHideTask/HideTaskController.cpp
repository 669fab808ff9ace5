#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"

#include <array>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITask/HideTaskItem.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "client/Scripts/UIScript/UITask/UITaskView.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Template.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Node.h"
#include "tables/GeneralTables.h"

static int64_t CommitteeLevel() {
  const auto& committee = Buildings().committeeModel;
  return committee ? committee->level : 1;
}

static void RefreshPanel() {
  if (UITaskView* page = UITaskController::Instance().UITaskView) page->RefreshHideTaskView();
}

static void RefreshStatue() {
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->UpdateStatueImage();
}

HideTaskItem* HideTaskController::Item() {
  const UIBackGround* city = BackGroundController::Instance().uiBackGround;
  return city ? city->hideTaskItem->Get<HideTaskItem>() : nullptr;
}

void HideTaskController::Init() {
  isStarted = true;
  hidetaskModel.Init();
  TakeLogin();
  InitHideTaskState();
  EventCenter::AddListener<EventMsgType::FindHideTaskItem, &HideTaskController::RefreshHideTaskData>(this);
}

void HideTaskController::TakeLogin() {
  hidetaskModel.UpdateHideTaskPosLstData(NetWorkRespond::LastLogin().HideTask);
  DrawPlace();
}

void HideTaskController::DrawPlace() {
  const auto places = static_cast<int32_t>(hidetaskModel.hideTaskPosLst.size());
  randomPos = places ? RandomUtil::RandomInt(0, places) : 0;
}

void HideTaskController::RefreshHideTask() {
  if (!isStarted) return;
  InitHideTaskState();
  RefreshHideTaskStage();
  InitHideTaskView();
  RefreshPanel();
}

void HideTaskController::InitHideTaskState() {
  static constexpr std::array failures{"隐藏任务失败于县委会:当前村委会等级:", "隐藏任务失败于市委会:当前村委会等级:",
                                       "隐藏任务失败于直辖市:当前村委会等级:"};
  const uint32_t stage = hidetaskModel.hideTaskIndex;
  if (stage >= 1 && stage <= failures.size() && CommitteeLevel() >= stage + 2) {
    MyLog::LogColor(FormatText("{0}{1}隐藏任务失败:{2}", failures[stage - 1], CommitteeLevel(), stage),
                    DebugColorType::Red);
    hidetaskModel.isDefeate = true;
  }
  hidetaskModel.SetHiddenTaskRedPointState();
}

void HideTaskController::RefreshHideTaskStage() {
  static constexpr std::array waits{"第一个隐藏任务完成，未达到镇，等待", "第二个隐藏任务完成，未达到县，等待",
                                    "第三个隐藏任务完成，未达到市，等待"};
  if (hidetaskModel.isDefeate) return;
  const int64_t level = std::max<int64_t>(CommitteeLevel(), 1);
  hidetaskModel.isWait = level <= std::ssize(waits) && hidetaskModel.hideTaskIndex > level;
  MyLog::LogColor(hidetaskModel.isWait ? waits[level - 1] : "隐藏任务开启", DebugColorType::Red);
}

void HideTaskController::InitHideTaskView() {
  HideTaskItem* item = Item();
  if (!item) return;
  const HideTaskModel& chain = hidetaskModel;
  const bool isHiding = !chain.hideTaskPosLst.empty() && !chain.isDefeate && !chain.isWait;
  item->node->SetActive(isHiding);
  if (!isHiding) return;

  const quor::Loaded<engine::Template> figureTemplate(chain.stage->hideTaskSpine);
  if (!figureTemplate) return;
  engine::Node* copy = figureTemplate->Instantiate(nullptr);
  if (auto* figure = copy->GetInChildren<engine::Figure>()) {
    figure->startSkin = chain.stage->spineSkinName;
    figure->Initialize(true);
  }
  const QuenmarkConfig::GlobalsVector3& place = chain.hideTaskPosLst[randomPos];
  item->Init({place.x, place.y}, copy);
}

void HideTaskController::RefreshHideTaskData() {
  auto& places = hidetaskModel.hideTaskPosLst;
  if (places.empty()) return;
  places.erase(places.begin() + static_cast<ptrdiff_t>(randomPos));
  DrawPlace();
  InitHideTaskView();
}

void HideTaskController::CompleteHideTaskCallBack() {
  const RewardItemList& rewards = ConfigHelper::General(QuenmarkConfig::GeneralType::HideTask).RewardList_Arg1;
  SDKTool::OnCurrencyOutPutEvent("隐藏任务每阶段获得货币", "", rewards);
  ShowRewardPopUp<HideTaskRewards>(rewards, Localization::Get("Claim"));
  if (hidetaskModel.hideTaskIndex < HideTaskModel::lastStage) {
    hidetaskModel.BeginNextStage();
    randomPos = 0;
  } else {
    FinishChain();
  }
  RefreshHideTask();
}

void HideTaskController::FinishChain() {
  hidetaskModel.isFinishHideTask = true;
  UIShowRewardsController::Instance().AddForm<HideTaskFinishRewrds>();
  UIShowRewardsController::Instance().ShowForm(true);
  RefreshStatue();
  Message::PushKey("HideTaskAllDone");
}

void HideTaskController::Reconnected() {
  if (!isStarted) return;
  if (HideTaskItem* item = Item()) item->Release();
  TakeLogin();
  RefreshHideTask();
  RefreshStatue();
}
