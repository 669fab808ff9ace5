#pragma once

#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/draw/Template.h"

class ExploreStage;

// The hub's page with the five stages. Each showing reloads the roster.
class UIExplore : public UIBase {
 public:
  engine::Ref<engine::Label> TeamCountTxt;
  engine::Ref<engine::Node> ContentTrans;  // its children are the stages, in their order
  engine::Ref<MyButton> MemberBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

  void RefreshView();                         // stages and count, from the roster as it is
  void RefreshTeamView();                     // the count alone
  std::vector<ExploreStage*> Stages() const;  // none before the first answer

 private:
  void SetExploreStageData();
  void CreateStages();

  quor::Loaded<engine::Template> exploreStageItem;
};
