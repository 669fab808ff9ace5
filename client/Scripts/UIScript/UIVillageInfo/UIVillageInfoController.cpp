#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoView.h"
#include "tables/BuildingTables.h"

void UIVillageInfoController::Init() { UIVillageInfoModel = std::make_unique<::UIVillageInfoModel>(); }

void UIVillageInfoController::RefreshDataInfo() {
  const PlayerData& player = *SystemControl::Get<PlayerSystem>()->Player();
  const std::string playerID = std::to_string(player.PlayerID);
  UIVillageInfoModel->TitleChange();
  UIVillageInfoView->SetTitleAdditionText();
  UIVillageInfoView->SetTalkGroup(UIVillageInfoModel->talkGroupNum);
  InitProgress();
  UIVillageInfoView->SetGdpInfo(player.gdpNum.TokenCountText() + Localization::Get("BeatPlayers", player.GDPRank));
  UIVillageInfoView->SetVillageTitle(UIVillageInfoModel->currentTitleName, player.PlayerName);
  UIVillageInfoView->SetPlayerID(playerID);
  UIVillageInfoView->SetPlayerName(player.PlayerName, playerID);
}

void UIVillageInfoController::InitProgress() {
  engine::Image& bar = *UIVillageInfoView->progressImage;
  const auto& committee = Buildings().committeeModel;
  const auto stages = std::ranges::count(ConfigHelper::tableConfig->Building, QuenmarkConfig::BuildingType::Committee,
                                         &QuenmarkConfig::BuildingDefine::Type);
  ShowProgressBar(*UIVillageInfoView->progressText, bar, committee ? committee->level : 0, stages);
  UIVillageInfoView->iconImg->SetSprite(UIVillageInfoModel->currentSprite);
  UIVillageInfoView->iconImg->node->SetAnchoredPosition({bar.FillAmount() * bar.node->Size().x, -40});
}
