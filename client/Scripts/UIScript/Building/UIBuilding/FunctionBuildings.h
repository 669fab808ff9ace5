#pragma once

#include "client/Scripts/UIScript/Building/UIBaseBuilding.h"

// The buildings that the city has one of. Each has a button of its own besides that for the next level.
class UIFunctionBuilding : public UIBaseBuilding {
 public:
  void UpdateView(MyButton* myButton) override;
  void BuildTransfomistion(int32_t id) override;

 protected:
  virtual bool HasSmoke() const { return true; }  // else the whole town celebrates
};

class UICommittee : public UIFunctionBuilding {
 public:
  engine::Ref<MyButton> clickBtn;
  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void BuildTransfomistion(int32_t id) override;
  void ShowDeatails();

 protected:
  bool HasSmoke() const override { return false; }
};

class UIEComBuilding : public UIFunctionBuilding {
 public:
  engine::Ref<MyButton> ecomBuildingBtn;
  void Awake() override;
  void SetViewToControl() override;
  void OnEComBtnClicked();
};

class UIMerchantBuilding : public UIFunctionBuilding {
 public:
  engine::Ref<MyButton> merBuildingBtn;
  void Awake() override;
  void SetViewToControl() override;
  void BuildTransfomistion(int32_t id) override;
  void OnMerchantBtnClicked();
};
