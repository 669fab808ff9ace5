#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UIECom/Specialty/Specialty.h"

class Timer;
namespace protoDef {
class resGetECommerceGoods;
}
namespace QuenmarkConfig {
struct GeneralDefine;
}

// The market, the warehouse and the live shows that are left, as the server last told them, with their countdowns.
// Prices are computed here from the tables.
class EcomModel : public BaseModel {
 public:
  struct Quotation {
    const QuenmarkConfig::SpecialtyDefine* good;
    const QuenmarkConfig::MarketQuotationDefine* move;
  };

  std::vector<Specialty> specialties;    // the offers, in the order in which they are shown
  std::vector<Specialty> SpecilatyDic;   // the warehouse: one stock a good, in the order of their arrival
  std::vector<Quotation> MarketSpecDic;  // the goods whose sell price moves
  int32_t LiveTimes = 0;
  bool isAdsTimerDone = true;  // the cooldown after a bought show is over

  // Asks for the live shows. The building's model doesn't exist yet, so the capacity can't be read.
  EcomModel();

  static const QuenmarkConfig::GeneralDefine& GetEComDefine();  // the settings of trading

  // Replaces market and warehouse. `isOpen`: the player paid for this market and gets its news.
  void SetEcomData(const protoDef::resGetECommerceGoods& goods, bool isOpen);
  bool GetCurMarketResult() const { return !MarketSpecDic.empty(); }  // whether any sell price moves
  std::string MarketNews() const;                                     // rich text, a numbered line for each quotation

  int32_t whCapacity() const;  // the places in use
  int32_t GetCurWhTotalCapacity() const;
  int32_t GetAddWhCapacity() const;                       // the places that a lift adds
  bool AddSpecialtyToWarehouse(const Specialty& bought);  // false, and a toast, when there is no room
  void ResetWhSpec() { SpecilatyDic.clear(); }

  void StartLiftTimer(int32_t time);  // 0: no lift runs
  int32_t GetCurLiftTime() const;

  void GetLiveTimes();                                   // asks the server
  void UpdateLiveTimes(int32_t count, int32_t time);     // `time`: seconds until the next one comes back
  void UpdateLiveTimesAds(int32_t count, int32_t time);  // after one was bought

 private:
  void SetSpecialtyData(const protoDef::resGetECommerceGoods& goods);
  void LoadCapacity(const protoDef::resGetECommerceGoods& goods);
  void LoadQuotations(const protoDef::resGetECommerceGoods& goods);
  QuenmarkConfig::MarketType MoveOf(int32_t specialtyId) const;
  void PriceStock(Specialty& stock) const;

  void StartSpecRefreshTimer(int32_t time);
  void RenewMarket();
  void OnCompleteLift();
  void StartLiveNumTimer(int32_t time);
  void CheckDot() const;
  void RefreshAdsRestoreTime();
  void ResumeAdsRestoreTime(int32_t time);

  bool isLifted = false;
  std::shared_ptr<Timer> refreshTimer;        // to the next market
  std::shared_ptr<Timer> liftTimer;           // to the lift's end
  std::shared_ptr<Timer> ResumeLiveNumTimer;  // to the next show
  std::shared_ptr<Timer> refreshAdsTimer;     // until another show can be bought
};
