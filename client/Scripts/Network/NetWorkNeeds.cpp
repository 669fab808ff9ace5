#include "client/Scripts/Network/NetWorkNeeds.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"

NetWorkNeeds& NetWorkNeeds::Instance() {
  static auto& needs = *new NetWorkNeeds{
      .showForm = [](const std::string& form, const std::any& data) { UIManager::Instance().ShowUIForms(form, data); },
      .closeForm = [](const std::string& form) { UIManager::Instance().CloseUIForms(form); },
  };
  return needs;
}
