/*
 * Shows the daily tasks, the chest and the hidden task from their models, and sends the requests
 * that claim them. OnEnable and the controller lead to Redraw, which sorts the list and refreshes
 * all three parts; a single claim goes through ShowClaimed instead, which leaves the order alone.
 * The chest takes several steps: ClickChest opens the offer, HighRewards plays two animations one
 * after the other, and GetHighReward sends the request. The rewards are booked by the controller,
 * not here.
 */
#include "client/Scripts/UIScript/UITask/UITaskView.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIHideTask.h"
#include "client/Scripts/Network/Request/UITask.h"
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "client/Scripts/UIScript/UITask/UITaskItem.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Type.h"
#include "engine/widgets/ListView.h"
#include "tables/GeneralTables.h"
#include "tables/TaskTables.h"

COMPONENT(UITaskView, UIBase, FIELD(viewList), FIELD(closeButton), FIELD(chestText), FIELD(chestProgressImage),
          FIELD(progressText), FIELD(chestButton), FIELD(showGetedChest), FIELD(revertGetedChest), FIELD(effectObj),
          FIELD(txtBoxMsg), FIELD(boxImg), FIELD(boxAniamtion), FIELD(boxWordAniamtion), FIELD(showChestGo),
          FIELD(highChestButton), FIELD(hightBoxGo), FIELD(showBoxGo), FIELD(mHighSkg), FIELD(HideTaskBG),
          FIELD(imgPicture), FIELD(imgHideTaskProgress), FIELD(txtHideTaskInfo), FIELD(txtHideTaskProgress),
          FIELD(btnGetHideRewards), FIELD(imgRewardsPictureLst), FIELD(finishHideTaskGo), FIELD(txtHideTaskEnd))

static UITaskModel& DailyTasks() { return UITaskController::Instance().UITaskModel; }

void UITaskView::Awake() {
  UIBase::Awake();
  chestText->SetText(Localization::Get("UITaskChestText"));
  UIUtils::ButtonAddListener(closeButton, [] { UIManager::Instance().CloseUIForms("UITask_Rune"); });
  UIUtils::ButtonAddListener(chestButton, [this] { ClickChest(); });
  UIUtils::ButtonAddListener(highChestButton, [this] { HighRewards(); });
  UIUtils::ButtonAddListener(btnGetHideRewards, [] {
    // The index is read at the tap, not at Awake, so that the claim names the stage of that
    // moment.
    NetWorkRequest::CompleteHideTask(static_cast<int32_t>(HideTaskController::Instance().hidetaskModel.hideTaskIndex));
  });
  revertGetedChest->Initialize(false);  // its first initialisation would drop the listener
  revertGetedChest->onMoment.Add(this, [](const std::string& moment) {
    if (moment == "dage") PlayShortSound("boxHiccup");
    if (moment == "sleep") PlayShortSound("boxSleep");
  });
}

void UITaskView::SetViewToControl() { UITaskController::Instance().UITaskView = this; }

void UITaskView::OnEnable() {
  // The window may have been closed from outside while the chest was being opened.
  showChestGo->SetActive(false);
  CloseShowBox();
  Redraw();
}

void UITaskView::Redraw() {
  // Sorted before the list is built, because the rows look up their task by index in the same
  // vector.
  DailyTasks().SortMission();
  viewList->Init(static_cast<int>(DailyTasks().ItemData.size()), [](engine::ListView& list, int index) {
    const auto& tasks = DailyTasks().ItemData;
    // The callback reads the vector as it is at call time, so an index past the end of a shorter
    // new list yields no row.
    if (index >= std::ssize(tasks)) return static_cast<engine::ListItem*>(nullptr);
    engine::ListItem* item = list.NewItem("UITaskItem");
    item->node->Get<UITaskItem>()->InitTaskItem(tasks[index]);
    return item;
  });
  RefreshChest();
  RefreshHideTaskView();
}

void UITaskView::ShowClaimed(int index) {
  viewList->Refresh(index);
  RefreshChest();
  const engine::ListItem* row = viewList->Shown(index);
  FXManager* effects = FXManager::Instance();
  // Only the flying effect needs the row and the FXManager; the list and the chest are already up
  // to date here.
  if (!row || !effects) return;
  effects->ShowRewardEffect(DailyTasks().ItemData[index].define->RewardList,
                            row->node->Get<UITaskItem>()->icon->node->WorldPosition());
}

void UITaskView::RefreshChest() {
  const float progress = DailyTasks().TaskProgress();
  chestProgressImage->SetFillAmount(progress);
  // The cast cuts off the fraction: 2 of 3 claimed shows 66, and 100 appears only when all are
  // claimed.
  progressText->SetText(Localization::Get("PercentSign", static_cast<int32_t>(progress * 100)));
  showGetedChest->SetActive(progress >= 1);
  revertGetedChest->node->SetActive(progress < 1);

  // Full progress is not enough: once the chest is taken, the button is off and the second sprite
  // is shown, though progress stays at 1.
  const bool isAvailable = DailyTasks().IsChestAvailable();
  const auto& row = ConfigHelper::General(QuenmarkConfig::GeneralType::TaskChest);
  chestButton->SetInteractable(isAvailable);
  txtBoxMsg->SetText(Localization::Get(isAvailable ? "ReceiveRewards" : "AlreadyReceiveRewards"));
  boxImg->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(isAvailable ? row.sprite_Arg0 : row.sprite_Arg1));
  for (engine::ClipPlayer* animation : {boxAniamtion, boxWordAniamtion}) {
    animation->Play();  // also takes the rest pose
    if (!isAvailable) animation->Stop();
  }
  // RefreshChest runs on every redraw and claim, so a running effect is left alone rather than
  // started again.
  if (isAvailable && !effectObj->Playing()) effectObj->Play();
}

void UITaskView::ClickChest() {
  showChestGo->SetActive(true);
  effectObj->Stop();
}

void UITaskView::HighRewards() {
  PlayShortSound("box");
  showChestGo->SetActive(false);
  hightBoxGo->SetActive(true);
  showBoxGo->SetActive(true);
  // The layer stays up through both animations: the end of the first starts the second, and the
  // end of that one sends the claim.
  mHighSkg->SetAnimation(0, "show up", false)->onComplete = [this] {
    mHighSkg->SetAnimation(0, "open", false)->onComplete = [this] { GetHighReward(); };
  };
}

void UITaskView::GetHighReward() {
  CloseShowBox();
  // Set before the answer comes, so that a RefreshChest in between does not offer the chest again;
  // GetChestRewards adds the rewards.
  DailyTasks().IsGetChest = true;
  NetWorkRequest::CompleteAllDailyTask(false);
}

void UITaskView::CloseShowBox() {
  showBoxGo->SetActive(false);
  hightBoxGo->SetActive(false);
}

void UITaskView::RefreshHideTaskView() {
  const HideTaskModel& chain = HideTaskController::Instance().hidetaskModel;
  const size_t claimedStages = chain.isDefeate ? 0 : chain.ClaimedStages();
  // Covers below the claimed count are lifted: with 2 claimed stages, 0 and 1 vanish and the rest
  // stay. After a defeat the count is 0, so all are shown.
  for (size_t i = 0; i < imgRewardsPictureLst.size(); ++i) imgRewardsPictureLst[i]->SetActive(i >= claimedStages);

  const bool hasEnded = chain.isDefeate || chain.isFinishHideTask;
  HideTaskBG->SetActive(!hasEnded);
  finishHideTaskGo->SetActive(hasEnded);
  if (hasEnded) return txtHideTaskEnd->SetText(Localization::Get(chain.isDefeate ? "HideTaskFailed" : "HideTaskDone"));
  // Without a stage the picture, text and bar keep what they had, since there is nothing to read
  // them from.
  if (!chain.stage) return;

  imgPicture->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(chain.stage->imgPicture));
  btnGetHideRewards->AllowClickIf(chain.IsClaimable());
  txtHideTaskInfo->SetText(chain.stage->taskInfo);
  ShowProgressBar(*txtHideTaskProgress, *imgHideTaskProgress, chain.Found(), chain.Total());
}
