#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/base/Math.h"
#include "engine/scene/Node.h"

class BuildButton;
class MyButton;
class Timer;
class TyphonView;
namespace engine {
class Image;
class Label;
}  // namespace engine
namespace QuenmarkConfig {
struct BuildingInitInfoDefine;
}

// The city as the player sees it: ground and sky, a place for each building with a sign while it is free, and what
// lives there besides.
class UIBackGround : public UIBase {
 public:
  engine::Ref<engine::Image> bg_front;
  engine::Ref<engine::Image> bg_last;
  engine::Ref<engine::Image> topImage;
  engine::Ref<engine::Image> downImage;
  engine::Ref<engine::Node> committeeNode;
  std::vector<engine::Ref<BuildButton>> buildBtnList;  // the signs; a building stands beside its sign, on the same node
  engine::Ref<engine::Node> smook;                     // over a building site; only ever hidden
  engine::Ref<engine::Node> hideTaskItem;
  engine::Ref<engine::Node> fireEffect;
  engine::Ref<engine::Node> handObj;
  engine::Ref<engine::Node> buildingUpgradeEffectObj;
  engine::Ref<engine::Node> buildingSpverEffectObj;
  engine::Ref<engine::Node> statueGo;
  engine::Ref<MyButton> statueBtn;
  engine::Ref<engine::Label> txtState;
  engine::Ref<TyphonView> typhonParentTrans;
  engine::Ref<engine::Node> villagers;  // one moves in with each production building

  void Awake() override;
  void Start() override;
  void SetViewToControl() override;
  void Refresh() override;

  // A place is found by any row of its building; null, with an error line, when the city has none for it.
  BuildButton* GetBuildBtnByTypeId(int32_t buildingTypeId) const;
  engine::Node* GetBuildParentNodeById(int32_t buildingId) const;
  void SetPbBuildingBtnActive(int32_t buildid, bool isActive);
  void ChangedBgSprite();  // to the look of the committee's level

  // The server's answer to a press on a sign.
  void NewBuilding(int32_t buildingTypeID, int32_t buildingLevel, uint32_t coinRate);
  // Puts a pressed sign back, or its building up, if no answer is still to come that would.
  void CheckPendingSign();
  // Lets smoke rise, and shows `cache` when it has gone; null when there is nothing to show.
  void PlayNewBuilding(engine::Node* cache, engine::Vector2 pos);

  // The hand over the next sign that the player can pay for.
  void ShowHand();
  void AddHand(engine::Vector2 position);

  // Short effects at a place of the city.
  void PlayBuildingUpgrade(engine::Vector2 pos);
  void PlayBuildingSpver(engine::Vector2 pos);

  void CreateTyphonPrefab();  // the loudspeakers of the committee

  // The statue stands when all hidden tasks are done, and has a reward for each day.
  void UpdateStatueImage();
  void SetStatueBtnActive(bool isActive);
  void GetStatueDiamondSuccess();

 private:
  void AddPbButtonToDic();
  void ButtonInfoAssignment();
  void ShowVillagers();
  void OnNewBuildBtnClicked(BuildButton* buildButton, const QuenmarkConfig::BuildingInitInfoDefine& initInfoDefine);
  void PutSignBack();
  void TutorialListener();
  void TutorialShowHand(bool isTutor);
  BuildButton* NextSign() const;  // of the next production building; null when it gets no hand
  void RefreshStatueBtnActive();

  std::map<int32_t, engine::Ref<BuildButton>> _dicBuildBtn;  // by building type
  bool MakingBuild = false;                                  // from the press on a sign until the smoke has gone
  engine::Ref<BuildButton> pendingSign;                      // until the server's answer
  std::shared_ptr<Timer> hideSignTimer;
  bool _showHand = false;  // the guide shows a hand of its own
  bool handIsDone = false;
  std::shared_ptr<quor::AssetRequest> bgFrontSpriteCache;
  std::shared_ptr<quor::AssetRequest> bgLastSpriteCache;
  std::shared_ptr<Timer> buildUpgradeTimer;
  std::shared_ptr<Timer> txtStateTimer;
};
