#pragma once

#include <memory>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIECom/EcomModel.h"
#include "engine/base/Object.h"

class UIECom;
class UISpecialtyPurchase;

// Trading: goods are bought on the market into the warehouse, which a live show sells.
class EComController : public BaseController<EComController> {
 public:
  engine::Ref<UIECom> uieCom;
  std::unique_ptr<EcomModel> ecomModel;  // null until the e-commerce building stands
  engine::Ref<UISpecialtyPurchase> uiSpecialtyPurchase;

  void Init();                      // of live selling too; the building's model calls it
  UIECom* GetActiveUieCom() const;  // the panel while the hub shows it, else null

  std::string GetCurWhCapacity() const;  // "90/100"
  int32_t GetCurWhBalance() const;       // the free places
  void AddSpecialty(const Specialty& bought);

  void OpenMarketDescription();  // unless the panel is hidden, or the player is busy with a purchase or a show
  void OpenUiLivePreparation();  // or says what is missing
  void StartLiveCallBack();      // the server has accepted a show
};
