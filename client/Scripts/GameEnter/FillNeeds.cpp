/*
 * Fills the hooks of the network and system layers with calls to forms, messages and the ledger,
 * so that those layers can reach features through the hooks alone.
 */
#include "client/Scripts/GameEnter/FillNeeds.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkNeeds.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/SystemNeeds.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"

void FillNeeds() {
  const auto pushMessage = [](const std::string& text) { Message::Push(text); };

  NetWorkNeeds& network = NetWorkNeeds::Instance();
  network.showForm = [](const std::string& form, const std::any& data) {
    UIManager::Instance().ShowUIForms(form, data);
  };
  network.closeForm = [](const std::string& form) { UIManager::Instance().CloseUIForms(form); };
  network.pushMessage = pushMessage;
  // The ledger is looked up at each call, not when the hook is filled, so this may run before the
  // systems exist. Changes that arrive without a ledger are dropped.
  network.updateItem = [](int32_t item, int32_t count) {
    if (auto* ledger = SystemControl::Get<StagePropertySystem>()) ledger->UpdateItem(item, count);
  };
  network.addGold = [](uint64_t gold) {
    if (auto* ledger = SystemControl::Get<StagePropertySystem>()) ledger->AddGold(gold);
  };

  SystemNeeds::Instance().pushMessage = pushMessage;
}
