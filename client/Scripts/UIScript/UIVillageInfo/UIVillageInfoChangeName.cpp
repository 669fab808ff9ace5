/*
 * Lets the player pick or type a new name, checks it and sends it to the server. Refresh prepares
 * the price and a suggestion, OKClick runs the checks and sends the request, and
 * ChangeNameCallBack completes the rename when the answer arrives. The amount found in OKClick is
 * kept in costDiamond for the callback, which may run after the dialog was closed. A stored
 * setting decides which of two prices applies.
 */
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoChangeName.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoView.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

COMPONENT(UIVillageInfoChangeName, UIBase, FIELD(inputField), FIELD(randomButton), FIELD(sureButton), FIELD(costText),
          FIELD(closeButton))

namespace {

// Set to 1 by the first accepted rename; GetChangeNameCost tells the two prices apart by it.
constexpr const char* renamedSetting = "FirstChangeName";

const std::string& PlayerName() { return SystemControl::Get<PlayerSystem>()->Player()->PlayerName; }

}  // namespace

void UIVillageInfoChangeName::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(randomButton, [this] { RandomName(); });
  UIUtils::ButtonAddListener(sureButton, [this] { OKClick(); });
  UIUtils::ButtonAddListener(closeButton, [this] { CloseView(); });
  // Forms stay for the whole run, and the answer may come after this one was closed.
  UIVillageInfoController::Instance().ChangeNameCallBack = [this] { ChangeNameCallBack(); };
}

void UIVillageInfoChangeName::Refresh() {
  costText->SetText(std::to_string(GetChangeNameCost()));
  RandomName();
  inputField->Focus();
  // Selected after the random name is in, so that typing replaces the suggestion.
  inputField->SelectAll();
}

int32_t UIVillageInfoChangeName::GetChangeNameCost() const {
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::ChangeNameView);
  // Int_Arg1 is the price while the setting is 0, and Int_Arg0 the one after a rename.
  return engine::Settings::GetInt(renamedSetting) ? settings.Int_Arg0 : settings.Int_Arg1;
}

void UIVillageInfoChangeName::RandomName() {
  const auto& names = ConfigHelper::tableConfig->RandomName;
  // An empty table leaves the field as it is, since there is nothing to pick from.
  if (names.empty()) return;
  const std::string& first = RandomUtil::Pick(names).FirstName;
  // A second, separate pick, so the halves may come from different rows: 10 rows allow up to 100
  // pairs.
  inputField->SetText(first + RandomUtil::Pick(names).LastName);
}

// Refuses an empty name and one equal to the present name, with a message for each case.
bool UIVillageInfoChangeName::CanClick() const {
  const std::string& name = inputField->Text();
  if (!name.empty() && name != PlayerName()) return true;
  Message::PushKey(name.empty() ? "NameEmptyError" : "NameEmptyRepeat");
  return false;
}

// The price is taken with the answer; until then it is only made sure that the player has it.
void UIVillageInfoChangeName::OKClick() {
  if (!CanClick()) return;
  costDiamond = GetChangeNameCost();
  if (!Ledger().ConsumeDiamond(costDiamond, false)) {
    return Message::PushKey("ChangeNameFaild");
  }
  UIVillageInfoController& controller = UIVillageInfoController::Instance();
  // Reads and clears the flag in one go, so it stops a single attempt. It comes after the diamond
  // check, so an attempt that fails there doesn't use it up.
  if (std::exchange(controller.UIVillageInfoModel->isSensitiveWord, false)) return;
  // Stored before the request goes out, so that it is there when the answer comes.
  controller.askedName = inputField->Text();
  NetWorkRequest::SetNickName(inputField->Text());
}

void UIVillageInfoChangeName::ChangeNameCallBack() {
  Ledger().ConsumeDiamond(costDiamond, true);
  engine::Settings::SetInt(renamedSetting, 1);
  Message::PushKey("ChangeNameDone");
  EventCenter::Broadcast<EventMsgType::TitleChange>();
  // The village panel may not exist, and is updated only if it does.
  if (auto* panel = UIVillageInfoController::Instance().UIVillageInfoView.get()) {
    // PlayerName() reads the player data, so the new name must be in there before this callback
    // runs. The empty id and title are mere fallbacks for an empty name.
    panel->SetPlayerName(PlayerName(), "");
    panel->SetVillageTitle("", PlayerName());
  }
  SDKTool::OnCurrencyConsumeEvent("", "修改名称花费钻石", "Property", "", costDiamond, std::to_string(costDiamond),
                                  std::to_string(ConstDefine::Diamond));
  CloseView();
}

void UIVillageInfoChangeName::CloseView() {
  inputField->SetText("");
  CloseUIBase();
  // Reported after closing, and also when the player leaves without a rename, because the close
  // button ends here too.
  TutorialController::Instance().ReportStep(GuideStep::NameVillage);
}
