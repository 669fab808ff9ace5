/*
 * Holds the market's offers and price moves, the warehouse and the number of live shows left, with
 * a countdown each for new goods, the capacity lift, the next show and the advert cooldown.
 * SetEcomData takes in a market answer, UpdateLiveTimes and UpdateLiveTimesAds the count of shows.
 * The countdowns run on while the panel is hidden and write to it only while it is on screen. When
 * one ends, it either asks the server again or changes a local flag.
 */
#include "client/Scripts/UIScript/UIECom/EcomModel.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIECom.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIECom/UIECom.h"
#include "client/Scripts/UIScript/UIECom/UIMarketDes.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "protocol/eCommerce.pb.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/MarketRules.h"

using QuenmarkConfig::AdsInfoType;
using QuenmarkConfig::DiscountType;
using QuenmarkConfig::MarketType;

namespace {

UIECom* ShownPanel() { return EComController::Instance().GetActiveUieCom(); }

// An id from the server may have no row in the tables; it is logged here, so callers only have to
// skip the entry.
const QuenmarkConfig::SpecialtyDefine* GetSpecialtyDefine(uint32_t itemID) {
  const auto* row = ConfigHelper::tableConfig->GetSpecialtyByItemID(static_cast<int32_t>(itemID));
  if (!row) MyLog::LogError("GetSpecialtyByItemID failed, ItemID: {0}", itemID);
  return row;
}

// Without a building or its row this is 0, and every purchase of one or more is then refused as
// full.
int32_t BuildingCapacity() {
  const auto& building = Buildings().eComBuildingModel;
  const auto* row = building ? building->GetCurEComDefine() : nullptr;
  return row ? row->Capacity : 0;
}

float LiftFraction() {
  const auto* row = ConfigHelper::tableConfig->GetAdvertiseById(AdsInfoType::EComCapacity);
  return row ? row->Arg0 : 0;
}

std::string SetRichTextColor(const std::string& color, const std::string& text) {
  return "<color=" + color + ">" + text + "</color>";
}

TokenNum CalculatePurchasePrice(const Specialty& stored, const Specialty& added) {
  MyLog::LogColor(FormatText("存储价格{0}存储数量{1}新加的价格{2}新加的数量{3}", stored.PurchasePrice.TokenCountText(),
                             stored.Num, added.PurchasePrice.TokenCountText(), added.Num),
                  DebugColorType::Green);
  // The average is weighted by number: 10 held at 4 and 30 added at 8 give (40 + 240) / 40 = 7.
  // The two numbers together must not be 0.
  const TokenNum average =
      (stored.PurchasePrice * stored.Num + added.PurchasePrice * added.Num) / (stored.Num + added.Num);
  MyLog::LogColor("curPrice" + average.TokenCountText(), DebugColorType::Red);
  return average;
}

int32_t WholeSecondsLeft(const std::shared_ptr<Timer>& timer) {
  return timer && !timer->isDone() ? timer->SecondsLeft() : 0;
}

// Replaces `timer`, which lives as long as the game. `show` gets the seconds left, at once and then every second.
void StartCountdown(std::shared_ptr<Timer>& timer, int32_t seconds, void (*show)(int32_t), std::function<void()> end) {
  Timer::Cancel(timer);
  // The update callback keeps a reference to the caller's pointer, so that has to be a member
  // which outlives the timer; a local one would dangle.
  timer = Timer::RegisterInterval(nullptr, static_cast<float>(seconds), std::move(end), 1,
                                  [&timer, show] { show(WholeSecondsLeft(timer)); });
  show(seconds);
}

// Turns a method of the panel into the plain function that StartCountdown takes. The panel is
// looked up on each call and not stored, so it may close and open again during a countdown.
template <void (UIECom::*Show)(int32_t)>
void ShowOnPanel(int32_t seconds) {
  if (UIECom* panel = ShownPanel()) (panel->*Show)(seconds);
}

}  // namespace

EcomModel::EcomModel() {
  CheckDot();
  RefreshAdsRestoreTime();
  EventCenter::AddListener<EventMsgType::BuffTimeRefresh, &EcomModel::RefreshAdsRestoreTime>(this);
  // Stale data means that both the count of shows and the market are asked for again.
  EventCenter::AddListener<EventMsgType::ServerDataStale, NetWorkRequest::GetEcomCount>();
  EventCenter::AddListener<EventMsgType::ServerDataStale, &EcomModel::RenewMarket>(this);
  NetWorkRequest::GetEcomCount();
}

const QuenmarkConfig::GeneralDefine& EcomModel::GetEComDefine() {
  return ConfigHelper::General(QuenmarkConfig::GeneralType::ECom);
}

// The market

void EcomModel::SetEcomData(const protoDef::resGetECommerceGoods& goods, bool isOpen) {
  // The moves have to be loaded first, because both the offers and the stock look up their
  // MarketTag in them through MoveOf.
  LoadQuotations(goods);
  SetSpecialtyData(goods);
  LoadCapacity(goods);
  // The added second lets the request go out after the goods have changed and not just before: 600
  // seconds told become 601.
  StartSpecRefreshTimer(FloatTools::ToInt32(goods.nextrefreshseconds() + 1.0));
  StartLiftTimer(FloatTools::ToInt32(goods.adcapacityseconds()));

  EComController& trading = EComController::Instance();
  const UIMarketDes* news = MarketDesController::Instance()._uiMarketDes;
  const bool isNewsShown = IsShown(news);
  // News already on screen is opened again to take up the new moves, even during a tutorial.
  // Otherwise it opens only if the caller asks for it and no tutorial is running.
  if (isNewsShown || (isOpen && !TutorialController::Instance().isTutorialing)) trading.OpenMarketDescription();
  // Goes through uieCom and not ShownPanel, so a hidden panel is brought up to date too.
  if (trading.uieCom) trading.uieCom->SetEcomView();
}

void EcomModel::LoadQuotations(const protoDef::resGetECommerceGoods& goods) {
  MarketSpecDic.clear();
  for (const protoDef::eCommerceMarket& quote : goods.quotes()) {
    const auto type = static_cast<MarketType>(quote.markettype());
    const auto* good = GetSpecialtyDefine(quote.itemid());
    // MoveOf searches the moves loaded so far, so of two quotes for the same good the first counts
    // and the second is dropped.
    if (type == MarketType::Normal || !good || MoveOf(good->ItemID) != MarketType::Normal) continue;
    if (const auto* move = FindMarketMove(*ConfigHelper::tableConfig, type)) {
      MarketSpecDic.push_back({good, move});
      MyLog::LogColor(FormatText(" 市场行情变化值{0} 变化的类型 {1}", good->ItemID, move->TypeDes),
                      DebugColorType::Red);
    } else {
      MyLog::LogError("特产{0}的行情类型{1}获取描述失败", quote.itemid(), quote.markettype());
    }
  }
}

void EcomModel::SetSpecialtyData(const protoDef::resGetECommerceGoods& goods) {
  specialties.clear();
  for (const protoDef::eCommerceGoods& told : goods.goods()) {
    const auto* row = GetSpecialtyDefine(told.itemid());
    if (!row) continue;
    if (told.discounttype() > static_cast<uint32_t>(DiscountType::Discount_1)) {
      MyLog::LogError("EcomModel RefreshRandomSpc listRandSpec.SpecDisType 未知类型");
    }
    Specialty& offer = specialties.emplace_back(*row, 0);
    offer.DiscountTag = static_cast<DiscountType>(told.discounttype());
    offer.MarketTag = MoveOf(offer.ID);
    // The price to pay depends on the discount alone. The market move is only tagged here; it acts
    // on the selling price in PriceStock.
    offer.Price = TokenNum(row->Price) * OfferFactor(*ConfigHelper::tableConfig, offer.DiscountTag);
  }
  // The offers are shuffled anew with each answer, so a position in the list doesn't identify a
  // good from one answer to the next.
  specialties = RandomUtil::RandomSortList(std::move(specialties));
}

// Normal also stands for a good that has no move, which is unambiguous because LoadQuotations
// skips the quotes of that type.
MarketType EcomModel::MoveOf(int32_t specialtyId) const {
  for (const auto& [good, move] : MarketSpecDic) {
    if (good->ItemID == specialtyId) return move->MarketDisType;
  }
  return MarketType::Normal;
}

std::string EcomModel::MarketNews() const {
  std::string news;
  int number = 0;
  for (const auto& [good, move] : MarketSpecDic) {
    // The table's sentence can place the good's name as {0}, the word for the selling price as {1}
    // and the move as {2}. The Specialty with number 0 is made just to get the name.
    const std::string line =
        FormatText(IsRise(move->MarketDisType) ? good->RiseDes : good->FallDes,
                   SetRichTextColor(GetEComDefine().String_Arg0, Specialty(*good, 0).Name()),
                   Localization::Get("SellingPrice"), SetRichTextColor(move->FontColor, move->TypeDes));
    news += std::to_string(++number) + "." + line + "<space=1em>\n\n";
  }
  return news;
}

void EcomModel::StartSpecRefreshTimer(int32_t time) {
  // Must capture nothing, since StartCountdown takes a plain function pointer.
  const auto show = [](int32_t seconds) {
    ShowOnPanel<&UIECom::RefreshTime>(seconds);
    MarketDesController::Instance().RefreshTime(seconds);
  };
  StartCountdown(refreshTimer, time, show, NetWorkRequest::GetEComGoods);
}

void EcomModel::RenewMarket() {
  // The pointer is null until a first countdown has started and stays set after one has ended, so
  // this asks whether the market was ever loaded, not whether the timer is running.
  if (refreshTimer) NetWorkRequest::RenewEComGoods();
}

// The warehouse

void EcomModel::LoadCapacity(const protoDef::resGetECommerceGoods& goods) {
  // The answer lists the whole stock, so the old entries have to go first or goods already held
  // would appear twice.
  ResetWhSpec();
  for (const protoDef::warehouseGood& told : goods.warehouse()) {
    const auto* row = GetSpecialtyDefine(told.itemid());
    if (row) PriceStock(SpecilatyDic.emplace_back(*row, FloatTools::ToInt32(told.number())));
  }
}

// In an offer Price is what the player pays, in the warehouse what a sale brings. This sets the
// latter, so it is needed for loaded stock and for a newly bought kind alike.
void EcomModel::PriceStock(Specialty& stock) const {
  stock.MarketTag = MoveOf(stock.ID);
  stock.Price = TokenNum(stock.define->Sellprice) * SellFactor(*ConfigHelper::tableConfig, stock.MarketTag);
}

// The places in use, not the limit: stocks of 30 and 60 give 90.
int32_t EcomModel::whCapacity() const {
  double used = 0;
  for (const Specialty& stock : SpecilatyDic) used += stock.Num;
  return FloatTools::ToInt32(used);
}

int32_t EcomModel::GetCurWhTotalCapacity() const {
  return isLifted ? QuenmarkConfig::LiftedCapacity(BuildingCapacity(), LiftFraction()) : BuildingCapacity();
}

int32_t EcomModel::GetAddWhCapacity() const {
  // The places that a lift adds, whether or not one is running: a fraction of 0.5 on 100 places
  // gives 50.
  return FloatTools::ToInt32(LiftFraction() * static_cast<float>(BuildingCapacity()));
}

bool EcomModel::AddSpecialtyToWarehouse(const Specialty& bought) {
  // Filling the last place is allowed: 10 more fit when 90 of 100 are used. After a lift has ended
  // the difference can be negative, and then nothing can be bought until enough is sold.
  if (bought.Num > GetCurWhTotalCapacity() - whCapacity()) {
    Message::PushKey("WarehouseIsFull");
    return false;
  }
  const auto stock = std::ranges::find(SpecilatyDic, bought.ID, &Specialty::ID);
  if (stock == SpecilatyDic.end()) {
    PriceStock(SpecilatyDic.emplace_back(bought));
  } else {
    // Needs the old number as its weight, so it has to come before Num grows.
    stock->PurchasePrice = CalculatePurchasePrice(*stock, bought);
    stock->Num += bought.Num;
  }
  SDKTool::OnCurrencyConsumeEvent((bought.PurchasePrice * bought.Num).TokenCountText(), "直播带货购买特产货币消耗", "",
                                  "Specialty", bought.Num, bought.PurchasePrice.TokenCountText(), "1001");
  return true;
}

// Timers stand still in the background, so the server's lift can end before this one.
void EcomModel::StartLiftTimer(int32_t time) {
  if (time <= 0) return OnCompleteLift();
  // Set before the panel is redrawn, because GetCurWhTotalCapacity chooses the limit by this flag.
  isLifted = true;
  StartCountdown(liftTimer, time, ShowOnPanel<&UIECom::RefreshLiftTime>, [this] { OnCompleteLift(); });
  if (UIECom* panel = ShownPanel()) panel->LiftAdsDisplay();
}

// Reached when the countdown ends and also when an answer tells of no lift, in which case the
// timer may still be running and has to be cancelled.
void EcomModel::OnCompleteLift() {
  Timer::Cancel(liftTimer);
  isLifted = false;
  if (UIECom* panel = ShownPanel()) panel->LiftAdsDisplay();
}

int32_t EcomModel::GetCurLiftTime() const { return WholeSecondsLeft(liftTimer); }

// The live shows that are left

void EcomModel::GetLiveTimes() {
  MyLog::Log("从服务器获取直播次数");
  NetWorkRequest::GetEcomCount();
}

void EcomModel::UpdateLiveTimes(int32_t count, int32_t time) {
  LiveTimes = count;
  CheckDot();
  UIECom* panel = ShownPanel();
  // With the panel hidden only the count and the dot change, and no countdown is started, unlike
  // in UpdateLiveTimesAds.
  if (!panel) return;
  StartLiveNumTimer(time);
  panel->RefreshLiveTimesView();
}

void EcomModel::UpdateLiveTimesAds(int32_t count, int32_t time) {
  LiveTimes = count;
  CheckDot();
  StartLiveNumTimer(time);
  // Begins the advert cooldown at the table's full length, whereas RefreshAdsRestoreTime resumes
  // it with the seconds that are left.
  ResumeAdsRestoreTime(GetEComDefine().Int_Arg2);
  if (UIECom* panel = ShownPanel()) panel->RefreshLiveTimesView();
}

void EcomModel::CheckDot() const {
  // A negative count is passed on as 0.
  MenuController::Instance().SetDot(QuenmarkConfig::ModuleType::LiveCommerce, std::max(LiveTimes, 0));
}

void EcomModel::StartLiveNumTimer(int32_t time) {
  MyLog::Log("直播次数剩余恢复时间:{0}", time);
  // Needed although StartCountdown cancels too: with a time of 0 or less that call isn't reached,
  // and the old countdown would run on.
  Timer::Cancel(ResumeLiveNumTimer);
  if (UIECom* panel = ShownPanel()) panel->SetLiveNumTxtActive(time > 0);
  if (time <= 0) return;
  // At the end the server is asked for the count; LiveTimes isn't raised here.
  StartCountdown(ResumeLiveNumTimer, time, ShowOnPanel<&UIECom::RefreshLiveNumTime>, [this] { GetLiveTimes(); });
}

// The device keeps the cooldown's seconds while the game is away.
void EcomModel::RefreshAdsRestoreTime() {
  ResumeAdsRestoreTime(SystemControl::Get<TimeSystem>()->BuffTime->GetTimeLeftByType(AdsInfoType::EComAdsLiveNum));
}

void EcomModel::ResumeAdsRestoreTime(int32_t time) {
  // Used at once and again when the countdown ends. The timer keeps its own copy, so it captures
  // only this and no local variable by reference.
  const auto setDone = [this](bool isDone) {
    isAdsTimerDone = isDone;
    if (UIECom* panel = ShownPanel()) panel->RefreshLiveTimesView();
  };
  Timer::Cancel(refreshAdsTimer);
  setDone(time <= 0);
  if (time <= 0) return;
  StartCountdown(refreshAdsTimer, time, ShowOnPanel<&UIECom::RefreshAdsLiveNumTime>, [setDone] { setDone(true); });
  // Has to follow StartCountdown, which puts the new timer into refreshAdsTimer; before it, the
  // cancelled one would be handed over.
  SystemControl::Get<TimeSystem>()->BuffTime->AddBuffTimer(AdsInfoType::EComAdsLiveNum, refreshAdsTimer);
}
