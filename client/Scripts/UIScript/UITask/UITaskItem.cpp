/*
 * Fills one row of the task list from its record and turns a tap into a request. A tap changes
 * nothing in the row itself; the row is drawn again when the controller has booked the claim.
 */
#include "client/Scripts/UIScript/UITask/UITaskItem.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/UITask.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UITask/UITaskModel.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"
#include "tables/TaskTables.h"

COMPONENT(UITaskItem, engine::Component, FIELD(icon), FIELD(desc), FIELD(progress), FIELD(progressText),
          FIELD(myButton), FIELD(btnText), FIELD(txtRewardsNum), FIELD(redPoint))

void UITaskItem::InitTaskItem(const UITaskItemData& data) {
  const QuenmarkConfig::TaskConfigDefine& row = *data.define;
  node->name = "Task" + std::to_string(data.taskType);
  icon->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row.icon));
  desc->SetText(row.desc);
  // The casts keep the fraction: 3 of 4 fills 0.75, where whole-number division would give 0.
  progress->SetFillAmount(static_cast<float>(data.CurrentProgress) / static_cast<float>(data.TotalProgress));
  progressText->SetText(Localization::Get("ProgressTip", data.CurrentProgress, data.TotalProgress));
  const auto rewards = UIRuneController::Instance().Raised(row.RewardList, QuenmarkConfig::RuneType::DailyTask);
  // Only the first reward has a place in the row; an empty list leaves the text blank.
  txtRewardsNum->SetText(rewards.empty() ? "" : std::to_string(rewards[0].ItemNumber));
  // The type is captured by value, because the record lies in a vector that the next list
  // replaces.
  UIUtils::ButtonAddListener(myButton, [taskType = data.taskType] { NetWorkRequest::CompleteDailyTask(taskType); });
  ChangeButtonFlag(data.Flag());
  redPoint->SetActive(data.BeGetStatus);
}

void UITaskItem::ChangeButtonFlag(MyButtonFlag flag) {
  // A claimed task hides the button, so its text and click state can stay as they were; the other
  // two flags bring it back.
  myButton->node->SetActive(flag != MyButtonFlag::NotClick_Done);
  if (flag == MyButtonFlag::CanClick) {
    btnText->SetText(Localization::Get("ButtonState_CanClick"));
    myButton->AllowClick();
  } else if (flag == MyButtonFlag::NotClick) {
    btnText->SetText(Localization::Get("ButtonState_NotClick"));
    myButton->PauseClick();
  }
}
