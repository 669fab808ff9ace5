/*
 * Gathers player data, the model's table values and the committee's level, and pushes them into
 * the village panel. Init must have created the model, and the view must have registered itself,
 * before RefreshDataInfo runs, since neither pointer is tested.
 */
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"

#include <array>

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoView.h"
#include "tables/BuildingTables.h"

void UIVillageInfoController::Init() { UIVillageInfoModel = std::make_unique<::UIVillageInfoModel>(); }

void UIVillageInfoController::RefreshDataInfo() {
  const PlayerData& player = *SystemControl::Get<PlayerSystem>()->Player();
  const std::string playerID = std::to_string(player.PlayerID);
  // Comes first, because the talk group, the title and the icon below are read from the model it
  // fills.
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
  // Entry level - 1 belongs to a level: level 1 gives 0, level 3 gives 0.272 and level 8 a full
  // bar.
  constexpr std::array fillOfLevel{0.0f, 0.135f, 0.272f, 0.408f, 0.542f, 0.675f, 0.815f, 1.0f};
  engine::Image& bar = *UIVillageInfoView->progressImage;
  const auto& committee = Buildings().committeeModel;
  const int32_t level = committee ? committee->level : 0;
  // Other levels, such as 0 for no committee, leave the bar's fill unchanged, though the text
  // still shows them.
  if (level >= 1 && level <= static_cast<int32_t>(fillOfLevel.size())) bar.SetFillAmount(fillOfLevel[level - 1]);
  const int32_t top = Buildings().GetBuildLeveMax(QuenmarkConfig::BuildingType::Committee);
  UIVillageInfoView->progressText->SetText(FormatText("{0}/{1}", level, top));
  UIVillageInfoView->iconImg->SetSprite(UIVillageInfoModel->currentSprite);
  // Reads the fill back, so it must follow SetFillAmount: at level 4 a bar 500 wide puts the icon
  // at 204.
  UIVillageInfoView->iconImg->node->SetAnchoredPosition({bar.FillAmount() * bar.node->Size().x, -40});
}
