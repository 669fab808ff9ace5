#pragma once

#include <memory>
#include <string>

#include "client/Scripts/UIScript/Building/UIBaseBuilding.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

class ChangeSpineAni;
class ProductBuildingModel;
class ProgressUpdate;
class Timer;
namespace engine {
class ClipPlayer;
class Figure;
}  // namespace engine

// A building that earns gold: grows by taps and holds, and offers its coins for collection.
class UIProductBuilding : public UIBaseBuilding {
 public:
  engine::Ref<engine::ClipPlayer> spineParent;  // played at each collection

  engine::Ref<MyButton> recycleGoldButton;
  engine::Ref<MyButton> buildingInfoBtn;
  engine::Ref<MyButton> setSupervisorBtn;
  engine::Ref<MyButton> supervisorImageBtn;
  engine::Ref<engine::Image> redPoint;  // a supervisor has nothing to do
  engine::Ref<ProgressUpdate> progressUpdate;
  engine::Ref<engine::Label> goldDisTxt;
  engine::Ref<engine::Label> tipsExtensionCount;
  engine::Ref<engine::Label> progressBarNumber;
  engine::Ref<engine::ClipPlayer> progressAnimation;
  engine::Ref<engine::Node> goldProgressAni;
  engine::Ref<engine::Node> Progress;
  engine::Ref<engine::Label> profitCoinText;
  engine::Ref<engine::Label> profitGDPText;
  engine::Ref<engine::Label> powerUpgradeText;
  engine::Ref<engine::Label> committeeLimitTxt;  // in the upgrade button's place while the committee's level forbids it
  engine::Ref<engine::Figure> supervisorSkeleton;
  engine::Ref<ChangeSpineAni> changeSpineAni;  // on the same portrait

  void Awake() override;
  void Refresh() override;
  void UpdateView(MyButton* myButton) override;
  void BuildTransfomistion(int32_t id) override;
  void BuildTransfomistionUpdateUI() override;

  void OnReceivingGoldClicked();
  static void OnCollectionLost();  // of the building that was tapped last
  void OnBuildingInfoClicked();
  void OnSetSupevisorBtnClicked();
  void OnSupervisorImageBtnClicked();

  // What answers change.
  void CollectCoins(uint64_t collectCoins, uint64_t allCoins);
  void UpdateBuildingView();
  void UpdateBuildResetTimer();  // offers the coins again after a while
  void PowerTextAni(uint32_t power);
  void ProfitGdpTextAni(const std::string& storage);
  void ProfitCoinTextAni(const std::string& storage);

  void UpdateEffect();
  void SetProgressActive();
  void ShowCommitteeLimit();
  void SetBuildingUpgradeProgress(float progress);
  void SetProgressUpdateSpeed(float speed);
  void GoldViewRefreh();
  void SetSupervisorView();
  void RemoveSupervisorView();
  void IsShowSupervisorObj(bool isShow);
  void IsHasNotOnDuty();

 private:
  ProductBuildingModel* Model() const;
  void ShowForAMoment(engine::Label* label, const std::string& text);

  std::shared_ptr<Timer> recycleBtnTimer;
  int32_t goldBtnRefreshTime = 0;
  double NextFlyTime = 0;
};
