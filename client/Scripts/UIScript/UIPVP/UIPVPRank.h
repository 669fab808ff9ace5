/*
 * Declares the ranking page and the component that fills one of its rows. The page shows rankGo or
 * explainGo, by the tab that is chosen. Rows are filled by InitData from the list's row maker,
 * while the player's own place and integral have labels outside the rows.
 */
#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Component.h"
#include "engine/widgets/ListView.h"
#include "protocol/pvp.pb.h"

// A row of the ranking.
class PVPRankPlayer : public engine::Component {
 public:
  engine::Ref<engine::Label> rankTxt;
  engine::Ref<engine::Image> rankLableImg;  // the medal of the first three
  engine::Ref<engine::Image> headImg;
  engine::Ref<engine::Label> nameTxt;
  engine::Ref<engine::Label> powerTxt;
  engine::Ref<engine::Label> integralTxt;

  // Places count from 1; up to 3 the row can show a medal.
  void InitData(const protoDef::pvpTarget& player, int32_t place);
};

// The season's best, and the ladder's rules on a second tab.
class UIPVPRank : public UIBase {
 public:
  engine::Ref<MyButton> btnRank;
  engine::Ref<MyButton> btnRecord;  // the rules
  engine::Ref<MyButton> btnClose;
  engine::Ref<engine::Node> rankGo;
  engine::Ref<engine::Node> explainGo;
  engine::Ref<engine::Label> mySelfRankTxt;
  engine::Ref<engine::Label> mySelfIntegralTxt;
  engine::Ref<engine::Label> explainTxt;
  engine::Ref<engine::ListView> mLoopListView;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

  // Gives the list its row maker, so it comes before SetLoopListView.
  void InitLoopListView(int32_t playerCount);
  void SetLoopListView(int32_t playerCount);

 private:
  void ChooseTab(bool isRanking);
  void RefreshRankView(uint32_t rank);
  void RefreshIntegralView(uint32_t integral);
};
