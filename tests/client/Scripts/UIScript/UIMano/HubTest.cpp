#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIMano/UIManoView.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "tests/client/Play.h"

// Stands in for a page of the hub.
class HubPage : public UIBase {
 public:
  int refreshes = 0;
  void Refresh() override { ++refreshes; }
};
COMPONENT(HubPage, UIBase)

namespace {

using PageNames = std::vector<std::string>;

class Hub : public Play {
 protected:
  // The stand-in takes the place of a template that these tests don't open.
  void EnterGameWith(const PageNames& pages) {
    EnterGame(Village::Middle);
    auto& paths = UIManager::Instance().UIPathDic;
    const std::string path = paths.at("UIDescription");
    quor::Assets::LoadAsset(path, typeid(engine::Template))->asset = engine::Template::Parse("HubPage", R"({
      "anchor": "stretch", "HubPage": {"uiBaseType": "NonFixed"},
      "Animator": {"clips": [{"name": "Exit", "keys": {".opacity": [[0, 1], [0.5, 0]]}}]}})");
    for (const char* page : {"UIECom", "UIBeautyStageView", "UIExplore"}) paths.erase(page);
    for (const std::string& page : pages) paths[page] = path;
  }

  static UIManoView& View() { return *MenuController::Instance().manoView; }

  // Once all that close have closed.
  static PageNames ShownPages() {
    Run(1);
    PageNames names;
    for (const HubPage* page : View().parent->GetAllInChildren<HubPage>()) names.push_back(page->myName);
    return names;
  }
};

}  // namespace

TEST_F(Hub, OpensOnTheTabOfWhatWasPressedAndTheMenuLeadsBack) {
  EnterGameWith({"UIECom", "UIBeautyStageView", "UIExplore"});
  const struct {
    const char* opener;
    const char* page;
    engine::Ref<MyButton> UIManoView::*tab;
  } cases[] = {{"ManoBtn", "UIBeautyStageView", &UIManoView::beautyBtn},
               {"ecomBuildingBtn", "UIECom", &UIManoView::econBtn},
               {"merBuildingBtn", "UIExplore", &UIManoView::merchantBtn}};
  for (const auto& [opener, page, tab] : cases) {
    Press(opener);
    EXPECT_EQ(ShownPages(), PageNames{page});
    EXPECT_TRUE((View().*tab)->selfSelectedState) << page;
    Press("BuildingBtn");
    EXPECT_FALSE(Find("UIManoView"));
    EXPECT_TRUE(UIRoot::Instance()->normalCanvas->Enabled());
  }
}

TEST_F(Hub, NeverShowsTwoPages) {
  EnterGameWith({"UIECom", "UIBeautyStageView", "UIExplore"});
  Press("ecomBuildingBtn");
  Press("merchantBtn");
  Press("beautyBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"});

  Press("econBtn");
  Press("beautyBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"}) << "back to the page that was still closing";
  EXPECT_EQ(View().parent->GetInChildren<HubPage>()->refreshes, 2);

  Press("BuildingBtn");
  EventCenter::Broadcast<EventMsgType::EcomBuilding>();
  Press("ecomBuildingBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIECom"});
}

TEST_F(Hub, ATabWithoutItsBuildingOrItsPageIsLocked) {
  EnterGameWith({"UIECom", "UIExplore"});
  const auto merchants = std::exchange(Buildings().merchantBuildingModel, nullptr);
  Press("ManoBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIECom"}) << "in place of the missing contest";
  EXPECT_FALSE(Find("eComLockObj"));
  EXPECT_TRUE(Find("beautyLockObj"));
  EXPECT_TRUE(Find("explorLockObj"));
  Press("beautyBtn");
  Press("merchantBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIECom"});
  Buildings().merchantBuildingModel = merchants;
}
