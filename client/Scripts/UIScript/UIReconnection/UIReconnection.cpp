/*
 * Answers the click on the reconnect button: the form closes, the loading view takes its place,
 * and the network manager, if there is one, is told to reconnect.
 */
#include "client/Scripts/UIScript/UIReconnection/UIReconnection.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkMgr.h"

COMPONENT(UIReconnection, UIBase, FIELD(ReConnectBtn))

void UIReconnection::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(ReConnectBtn, [this] { ClickReConnectBtn(); });
}

void UIReconnection::ClickReConnectBtn() {
  CloseUIBase();
  UIManager::Instance().ShowUIForms("UILoadingView");
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->ReConnectToServer();
}
