#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/ButtonContinuity.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "tables/ItemTables.h"
#include "tables/TableFile.h"
#include "tests/client/Scripts/Network/Network.h"
#include "tests/client/Scripts/UIScript/Building/SmallCity.h"

using namespace SmallCity;

// Buildings without their views: what the server grants, and what the client makes of it.
class BuildingAnswers : public Network {
 protected:
  BuildingAnswers() {
    SmallCity::Fill(tables);
    tables.Item = {{.Id = 1002, .ItemTypeID = QuenmarkConfig::ItemType::Property}};
    ConfigHelper::Load(QuenmarkConfig::WriteTableFile(tables));
    server->SetTime(1000);
    EXPECT_TRUE(LogIn());
    SystemControl::SystemInit();
    player = NetWorkRespond::CachePlayerData();
  }

  // Builds the farm and follows it from then on.
  void BuildFarm() {
    NetWorkRequest::UpgradeBuilding(Farm);
    Run(0.1f);
    farm = std::make_shared<ProductBuildingModel>(Farm + 1, 1, 0, 0, 0, 0);
    BuildingController::Instance().AddProductBuildingModel(farm);
    NetWorkRequest::GetBuildingData();
    Run(0.1f);
  }
  void AddStars(uint32_t count) {
    NetWorkRequest::UpdateBuilding(Farm, count);
    Run(0.1f);
  }

  PlayerData* player;
  std::shared_ptr<ProductBuildingModel> farm;
};

TEST_F(BuildingAnswers, AHoldGetsAsManyStarsAsFitPaidOnce) {
  BuildFarm();
  EXPECT_EQ(player->goldNum, TokenNum(1200 - 10));
  EXPECT_EQ(player->gdpNum, TokenNum(5));
  EXPECT_EQ(farm->CoinRate, TokenNum(2));

  AddStars(5);
  EXPECT_EQ(farm->updateCount, 2) << "the third step is a stage change";
  EXPECT_EQ(farm->CoinRate, TokenNum(6));
  EXPECT_EQ(player->goldNum, TokenNum(1200 - 10 - 20 - 30));
  EXPECT_EQ(player->gdpNum, TokenNum(15));

  AddStars(1);
  EXPECT_TRUE(HasLogged("ToUpgrade"));
  EXPECT_EQ(player->goldNum, TokenNum(1140));
}

TEST_F(BuildingAnswers, AHeldButtonSendsBatchesAndWorksAgain) {
  BuildFarm();
  engine::Node* const node = engine::Node::Make("updateBtn", nullptr);
  const auto* const button = node->Add<MyButton>();
  auto* const hold = node->Add<ButtonContinuity>();
  hold->buildTypeID = Farm;
  const auto press = [&](float seconds) {
    hold->OnPointerDown({});
    Run(seconds);
  };

  press(0.15f);
  EXPECT_TRUE(button->Interactable()) << "a short press is a click";
  hold->OnPointerUp({});
  Run(0.5f);
  EXPECT_EQ(farm->updateCount, 0);

  press(0.3f);
  EXPECT_FALSE(button->Interactable()) << "the release must be no click";
  EXPECT_EQ(farm->updateCount, 0) << "a batch isn't full yet";
  hold->OnPointerExit({});
  Run(0.5f);
  EXPECT_EQ(farm->updateCount, 1) << "the finger left, and what was counted is sent";
  hold->OnPointerUp({});
  Run(0.1f);
  EXPECT_TRUE(button->Interactable());

  press(0.3f);
  node->SetActive(false);
  EXPECT_TRUE(button->Interactable());
  Run(0.1f);
  EXPECT_EQ(farm->updateCount, 2);

  EXPECT_FALSE(HasLogged("引导结束"));
  hold->isDown = true;  // the guide's hold
  hold->Reset();
  EXPECT_TRUE(HasLogged("引导结束")) << "however short it was";
}

TEST_F(BuildingAnswers, AStageChangeBringsBalancesAndIncome) {
  BuildFarm();
  NetWorkRequest::UpgradeBuilding(Farm);
  Run(0.1f);
  EXPECT_TRUE(HasLogged("UpdateNotEnough"));
  EXPECT_EQ(farm->curLevel, 1);

  AddStars(2);
  NetWorkRequest::UpgradeBuilding(Farm);
  Run(0.1f);
  EXPECT_EQ(farm->curLevel, 2);
  EXPECT_EQ(farm->updateCount, 0);
  EXPECT_EQ(farm->LastCoinRate, TokenNum(6));
  EXPECT_EQ(farm->CoinRate, TokenNum(8));
  EXPECT_EQ(player->goldNum, TokenNum(1200 - 10 - 20 - 30 - 40));
  EXPECT_EQ(player->gdpNum, TokenNum(20));
  EXPECT_FALSE(IsShown("UILoadingView"));

  AddStars(5);
  EXPECT_TRUE(HasLogged("MainBuildingLevelNotEnough"));
  EXPECT_EQ(farm->updateCount, 0);
}

TEST_F(BuildingAnswers, TheBookPaysEachReachedLevelOnce) {
  BuildFarm();
  UIHeadBookModel& book = UIHeadBookController::Instance().model;
  int claims = 0;
  const auto claim = [&](int32_t level) {
    book.AchievementBookReward(Farm, level, [&] { ++claims; });
    Run(0.1f);
    EXPECT_FALSE(IsShown("UILoadingView"));
  };
  claim(2);
  EXPECT_EQ(claims, 0) << "not reached yet";
  claim(1);
  claim(1);
  EXPECT_EQ(claims, 1);

  book.GetAchievementBook(nullptr);
  Run(0.1f);
  ASSERT_EQ(book.HandBookInfoList.size(), 3u);
  EXPECT_EQ(book.HandBookInfoList[0].BuildLevel, 1);
  EXPECT_TRUE(book.HandBookInfoList[0].PetCellInfoList[0]->isGetReward);
  EXPECT_FALSE(book.HandBookInfoList[1].PetCellInfoList[0]->isGetReward);

  NetWorkRequest::GetPlayerItem(1002);
  Run(0.1f);
  EXPECT_EQ(player->diamond, 7);
}
