/*
 * Changes the player's record and broadcasts an event after each change. An item id is first
 * turned into its type; a type listed in Stock is a plain count and goes through FindCount and
 * SetCount, while the others are sent on to gold, diamonds, GDP, income, titles or supervisors.
 * Add changes a holding by an amount, Update replaces it and Consume takes from it only when there
 * is enough. Events go out before the calling method returns, so listeners run in the middle of
 * these calls and must find the record already written.
 */
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "tables/FloatTools.h"

using QuenmarkConfig::ItemType;
using QuenmarkConfig::PropertyDefine;
using QuenmarkConfig::RewardItem;

// How a kind of items is counted: all of them together, or each id by itself.
struct StagePropertySystem::Stock {
  ItemType type;
  void (*tell)();
  // Each row sets one of these two members and leaves the other null. FindCount and SetCount test
  // `count` first and otherwise use `countOfEach` unchecked, so a row with neither would break
  // them.
  int32_t PlayerData::*count = nullptr;
  std::map<int32_t, int32_t> PlayerData::*countOfEach = nullptr;

  // Null for a kind that isn't merely counted.
  static const Stock* Of(ItemType type) {
    // A new kind that is merely counted needs just a row here: AddItem, UpdateItem and ConsumeItem
    // ask this table before their own branches. The array is static, so the pointer returned stays
    // valid.
    static constexpr Stock stocks[] = {
        {ItemType::Popularity, EventCenter::Broadcast<EventMsgType::ItemChange>, nullptr,
         &PlayerData::PopularityItemDic},
        {ItemType::LiveProp, EventCenter::Broadcast<EventMsgType::LivePropsChange>, nullptr, &PlayerData::LivePropDic},
        {ItemType::RaffleProp, EventCenter::Broadcast<EventMsgType::RaffleChanged>, &PlayerData::RaffleNum},
        {ItemType::IslandProp, EventCenter::Broadcast<EventMsgType::IslandProp>, &PlayerData::IslandProp},
        {ItemType::ClothingPieces, EventCenter::Broadcast<EventMsgType::IslandFragment>, &PlayerData::FragmentNum},
        {ItemType::Hire, EventCenter::Broadcast<EventMsgType::HireChange>, &PlayerData::HireNum},
        {ItemType::Arena, EventCenter::Broadcast<EventMsgType::ArenaChanged>, &PlayerData::ArenaNum},
    };
    const auto found = std::ranges::find(stocks, type, &Stock::type);
    return found == std::end(stocks) ? nullptr : found;
  }
};

// Keeps gold and GDP from going negative when the amount itself is negative: 50 held and -80 added
// would be -30, and an empty TokenNum is stored instead.
static TokenNum NotBelowZero(const TokenNum& amount) { return amount < 0 ? TokenNum() : amount; }

static ItemType TypeOf(int32_t itemID) { return ConfigTool::Instance().ItemTools.GetItemTypeByItemID(itemID); }

static void ReportType(int32_t itemID, ItemType type) {
  MyLog::LogError("未知的道具类型 请检查Item表的 @types中 ItemType  出错误的ItemID:{0} ItemType:{1}", itemID,
                  QuenmarkConfig::NameOf(type));
}

// A null `held` means that the player has no entry for the id, which can happen only for kinds
// counted by id. Too few popularity items, island props, clothing pieces or hires are refused
// without a log line.
static void ReportShortage(ItemType type, int32_t itemID, int32_t number, const int32_t* held) {
  if (!held && type == ItemType::Popularity) {
    MyLog::LogError("人气道具扣除失败 玩家不存在该道具 itemID:{0}", itemID);
  } else if (!held) {
    engine::Log("不存在该道具！");
  } else if (type == ItemType::LiveProp || type == ItemType::RaffleProp || type == ItemType::Arena) {
    engine::Log(FormatText("没有足够的道具可消耗！道具ID{0} 消耗数量{1}实际数量{2}", itemID, number, *held));
  }
}

// Comes on top of the event of the kind itself, so AddItem and UpdateItem raise ItemChange twice
// for a popularity item. Spending doesn't pass through here and raises the kind's own event alone.
static void TellItemChange(int32_t itemID) {
  if (itemID != 0) EventCenter::Broadcast<EventMsgType::ItemChange>();
}

StagePropertySystem& Ledger() {
  auto* const ledger = SystemControl::Get<StagePropertySystem>();
  if (!ledger) throw std::logic_error("the ledger isn't made yet");
  return *ledger;
}

// Binds to the record for the ledger's whole life. PlayerSystem must therefore exist and the
// player be logged in before this runs, and the record must stay at the same address afterwards.
StagePropertySystem::StagePropertySystem() : _cachePlayer(*SystemControl::Get<PlayerSystem>()->Player()) {}

void StagePropertySystem::AddGold(const WrittenAmount& amount) {
  _cachePlayer.goldNum = NotBelowZero(_cachePlayer.goldNum + amount.value);
  EventCenter::Broadcast<EventMsgType::GoldChange>();
  // An amount made from a TokenNum has no written form, so such a gain is broadcast but not
  // logged. AddGDP does log it, through Text().
  if (amount.written.empty()) return;
  MyLog::Log("玩家金币增加 增加金币数额:{0} , 玩家金币总额:{1}", amount.written, _cachePlayer.goldNum.TokenCountText());
}

void StagePropertySystem::UpdatedGold(int32_t total) {
  _cachePlayer.goldNum = NotBelowZero(total);
  EventCenter::Broadcast<EventMsgType::GoldChange>();
  MyLog::Log("玩家金币更新 玩家金币总额:{0}", _cachePlayer.goldNum.TokenCountText());
}

bool StagePropertySystem::ConsumeGold(const WrittenAmount& amount) {
  if (_cachePlayer.goldNum < amount.value) return false;
  _cachePlayer.goldNum = _cachePlayer.goldNum - amount.value;
  EventCenter::Broadcast<EventMsgType::GoldChange>();
  MyLog::Log("玩家金币减少 减少金币数额:{0} , 玩家金币总额:{1}", amount.Text(), _cachePlayer.goldNum.TokenCountText());
  return true;
}

void StagePropertySystem::AddGDP(const WrittenAmount& amount) {
  _cachePlayer.gdpNum = NotBelowZero(_cachePlayer.gdpNum + amount.value);
  EventCenter::Broadcast<EventMsgType::GDPChange>();
  MyLog::Log("增加GDP 数额:{0} , GDP总额:{1}", amount.Text(), _cachePlayer.gdpNum.TokenCountText());
}

void StagePropertySystem::UpdateGDP(int32_t total) {
  _cachePlayer.gdpNum = NotBelowZero(total);
  EventCenter::Broadcast<EventMsgType::GDPChange>();
  MyLog::Log("更新GDP,GDP总额:{0}", _cachePlayer.gdpNum.TokenCountText());
}

void StagePropertySystem::AddDiamond(int32_t value) {
  // The sum is made in 64 bits, as 2147483647 + 1 would overflow an int32_t, which is undefined in
  // C++. ToInt32 then brings it back to the size of the field.
  _cachePlayer.diamond = FloatTools::ToInt32(int64_t{_cachePlayer.diamond} + value);
  EventCenter::Broadcast<EventMsgType::DiamondChange>();
  MyLog::Log("玩家钻石增加 增加钻石数额:{0} , 玩家钻石总额:{1}", value, _cachePlayer.diamond);
}

// Takes the total as it comes, without the floor at zero that UpdatedGold and UpdateGDP apply.
void StagePropertySystem::UpdateDiamond(int32_t total) {
  _cachePlayer.diamond = total;
  EventCenter::Broadcast<EventMsgType::DiamondChange>();
  MyLog::Log("玩家钻石更新,玩家钻石总额:{0}", _cachePlayer.diamond);
}

bool StagePropertySystem::ConsumeDiamond(int32_t value, bool isConsume) {
  if (_cachePlayer.diamond < value) {
    Message::PushKey("DiamondLacked");
    UIManager::Instance().ShowUIForms("UIStoreView");
    return false;
  }
  // From here on the player can pay. A mere question ends here with the record unchanged and no
  // event sent.
  if (!isConsume) return true;
  _cachePlayer.diamond = FloatTools::ToInt32(int64_t{_cachePlayer.diamond} - value);
  EventCenter::Broadcast<EventMsgType::DiamondChange>();
  MyLog::Log("玩家钻石减少 减少钻石数额:{0} , 玩家钻石总额:{1}", value, _cachePlayer.diamond);
  return true;
}

// Titles and skins ignore the number, as they are given once and not counted. ItemChange goes out
// at the end for any id but 0, even when the type was unknown and only reported.
void StagePropertySystem::AddItem(int32_t itemID, int32_t number) {
  const ItemType type = TypeOf(itemID);
  if (const Stock* stock = Stock::Of(type)) {
    AddToStock(*stock, itemID, number);
  } else {
    switch (type) {
      case ItemType::Property: AddProperty(itemID, number); break;
      case ItemType::Supervisor: SupervisorController::Instance().AddPieceToSupervisorByPieceID(itemID, number); break;
      case ItemType::Title: SystemControl::Get<TitleSystem>()->ModifyID(itemID); break;
      // The number is an int32_t, so this picks the overload in hundredths: 25 adds 0.25.
      case ItemType::Ratio: AddBaseIncomeRatio(number); break;
      case ItemType::Income: AddIncomeItem(itemID, number); break;
      case ItemType::SupervisorSkin: UnlockSkin(itemID); break;
      default: ReportType(itemID, type);
    }
  }
  TellItemChange(itemID);
}

// For amounts beyond 32 bits. Gold and GDP take the number whole, while diamonds are narrowed
// because their field is an int32_t. Unlike the int32_t overload it doesn't raise ItemChange, just
// the event of the currency.
void StagePropertySystem::AddItem(int32_t itemID, uint64_t number) {
  if (TypeOf(itemID) != ItemType::Property) return;
  switch (static_cast<PropertyDefine>(itemID)) {
    case PropertyDefine::Gold: return AddGold(number);
    case PropertyDefine::Diamond: return AddDiamond(FloatTools::ToInt32(number));
    case PropertyDefine::GDP: return AddGDP(number);
    default: return;
  }
}

// An id or a number of 0 marks an empty entry, which is logged and skipped. In a list the entries
// after it are still added.
void StagePropertySystem::AddItem(const RewardItem& item) {
  if (item.ItemID == 0 || item.ItemNumber == 0) {
    return MyLog::LogError("AddItem StageItemStruct item 为空 不能进行物品加减");
  }
  AddItem(item.ItemID, item.ItemNumber);
}

// By index, as a listener may add to the list.
void StagePropertySystem::AddItem(const std::vector<RewardItem>& items) {
  for (size_t i = 0; i < items.size(); ++i) AddItem(items[i]);
}

// Scales the number first and then adds it like any other item: 10 with a ratio of 1.5 adds 15.
void StagePropertySystem::AddItemMultiple(int32_t itemID, int32_t number, float ratio) {
  MyLog::Log("以倍数增加道具 itemID:{0}  ratio:{1}  oldNumber:{2}", itemID, ratio, number);
  AddItem(itemID, engine::ToInteger<int32_t>(ratio * static_cast<float>(number)));
}

void StagePropertySystem::AddItemMultiple(const RewardItem& item, float ratio) {
  AddItemMultiple(item.ItemID, item.ItemNumber, ratio);
}

void StagePropertySystem::AddItemMultiple(const std::vector<RewardItem>& items, float ratio) {
  // By index for the same reason as in AddItem. The id and number are copied out of the entry
  // before anything is broadcast, so a listener that makes the vector grow doesn't leave this call
  // with a dangling reference.
  for (size_t i = 0; i < items.size(); ++i) AddItemMultiple(items[i], ratio);
}

// Replaces the count and doesn't add to it, so repeating the same update leaves the same holding.
// Fewer kinds are accepted than in AddItem: titles, income items and skins have no total to set
// and are reported.
void StagePropertySystem::UpdateItem(int32_t itemID, int32_t number) {
  const ItemType type = TypeOf(itemID);
  if (const Stock* stock = Stock::Of(type)) {
    SetCount(*stock, itemID, number);
    if (type == ItemType::Popularity) {
      MyLog::Log("更新人气道具ID:{0} 数额:{1} , 当前人气道具ID总额:{2}", itemID, number, number);
    }
  } else if (type == ItemType::Property) {
    UpdateProperty(itemID, number);
  } else if (type == ItemType::Ratio) {
    UpdateBaseIncomeRatio(number);
  } else if (type == ItemType::Supervisor) {
    SupervisorController::Instance().SetPieceNumByPieceID(itemID, number);
  } else {
    ReportType(itemID, type);
  }
  TellItemChange(itemID);
}

// Counted kinds, gold and diamonds can be spent here. Supervisor pieces are refused silently, and
// the remaining kinds are refused with an error line. False thus means either too few or not
// spendable.
bool StagePropertySystem::ConsumeItem(int32_t itemID, int32_t number) {
  const ItemType type = TypeOf(itemID);
  if (const Stock* stock = Stock::Of(type)) return ConsumeStock(*stock, itemID, number);
  if (type == ItemType::Property) return ConsumeProperty(itemID, number);
  if (type != ItemType::Supervisor) ReportType(itemID, type);
  return false;
}

bool StagePropertySystem::ConsumeItem(const RewardItem& item) {
  if (item.ItemID == 0 || item.ItemNumber == 0) {
    MyLog::LogError("ConsumeItem StageItemStruct item 为空 不能进行物品加减");
    return false;
  }
  return ConsumeItem(item.ItemID, item.ItemNumber);
}

// Covers gold and GDP, the two amounts held as a TokenNum. Other gives 0 quietly; diamonds and the
// rest give 0 with a log line, so a diamond price has to come in as an int32_t.
int32_t StagePropertySystem::CalculateAvailableNum(PropertyDefine type, const TokenNum& price) const {
  switch (type) {
    case PropertyDefine::Other: return 0;
    case PropertyDefine::Gold: return TokenNum::CalculateAvailableNum(_cachePlayer.goldNum, price);
    case PropertyDefine::GDP: return TokenNum::CalculateAvailableNum(_cachePlayer.gdpNum, price);
    default: MyLog::Log("type不存在！，无法计算最大值"); return 0;
  }
}

int32_t StagePropertySystem::CalculateAvailableNum(PropertyDefine type, int32_t price) const {
  switch (type) {
    case PropertyDefine::Gold: return TokenNum::CalculateAvailableNum(_cachePlayer.goldNum, price);
    case PropertyDefine::GDP: return TokenNum::CalculateAvailableNum(_cachePlayer.gdpNum, price);
    // A price of 0 gives 0, which avoids a division by zero. Otherwise the division drops the
    // remainder: 250 diamonds at 60 each pay for 4.
    case PropertyDefine::Diamond: return price == 0 ? 0 : FloatTools::ToInt32(int64_t{_cachePlayer.diamond} / price);
    // The explicit TokenNum picks the other overload. With a plain int32_t this would call itself
    // without end.
    default: return CalculateAvailableNum(type, TokenNum(price));
  }
}

void StagePropertySystem::AddProperty(int32_t itemID, int32_t number) {
  switch (static_cast<PropertyDefine>(itemID)) {
    case PropertyDefine::Gold: return AddGold(number);
    case PropertyDefine::Diamond: return AddDiamond(number);
    case PropertyDefine::GDP: return AddGDP(number);
    default: return;
  }
}

void StagePropertySystem::UpdateProperty(int32_t itemID, int32_t number) {
  switch (static_cast<PropertyDefine>(itemID)) {
    case PropertyDefine::Gold: return UpdatedGold(number);
    case PropertyDefine::Diamond: return UpdateDiamond(number);
    case PropertyDefine::GDP: return UpdateGDP(number);
    default: return;
  }
}

// GDP can't be spent.
bool StagePropertySystem::ConsumeProperty(int32_t itemID, int32_t number) {
  switch (static_cast<PropertyDefine>(itemID)) {
    case PropertyDefine::Gold: return ConsumeGold(number);
    case PropertyDefine::Diamond: return ConsumeDiamond(number, true);
    default: return false;
  }
}

// The item's id is not the skin's id, so it is mapped through the Item table first. The event
// follows the unlocking, so listeners find the skin available.
void StagePropertySystem::UnlockSkin(int32_t itemID) {
  SupervisorController::Instance().UnlockSkin(ConfigTool::Instance().ItemTools.GetItemMapIDByItemID(itemID));
  EventCenter::Broadcast<EventMsgType::SpvsrSkinUnlocked>();
}

// Dividing as float leaves a small error, which rounding to two decimals as a double takes off
// before the result is narrowed again: 110 becomes about 1.10000002, times 100 rounds to 110, and
// 1.1 is returned.
static float RatioOf(int32_t hundredths) {
  const double ratio = static_cast<float>(hundredths) / 100.0f;
  return static_cast<float>(std::nearbyint(ratio * 100) / 100);
}

void StagePropertySystem::AddBaseIncomeRatio(int32_t hundredths) { AddBaseIncomeRatio(RatioOf(hundredths)); }

// Adds a plain fraction without rounding: 0.25 takes an income of 1.0 to 1.25. A whole number
// passed here by mistake would choose the other overload and count as hundredths.
void StagePropertySystem::AddBaseIncomeRatio(float ratio) {
  _cachePlayer.baseIncome += ratio;
  EventCenter::Broadcast<EventMsgType::IncomeChange>();
}

void StagePropertySystem::UpdateBaseIncomeRatio(int32_t hundredths) {
  _cachePlayer.baseIncome = RatioOf(hundredths);
  EventCenter::Broadcast<EventMsgType::IncomeChange>();
}

void StagePropertySystem::AddLiveProps(int32_t id, int32_t number) {
  // The pointer needs no check as long as LiveProp has its row in Stock. Going straight to the
  // stock raises LivePropsChange without the ItemChange that AddItem adds.
  AddToStock(*Stock::Of(ItemType::LiveProp), id, number);
}

// The id 0 is a filler, as island props share one count and the id is never looked at.
void StagePropertySystem::AddIslandPropItem(int32_t number) { AddToStock(*Stock::Of(ItemType::IslandProp), 0, number); }

// The item's MapID, not its own id, decides what is paid out. For gold the number is multiplied by
// 60 in 64 bits, so 5 asks for the production of 300; for diamonds it is the amount itself.
void StagePropertySystem::AddIncomeItem(int32_t id, int32_t number) {
  const QuenmarkConfig::ItemDefine* item = ConfigHelper::tableConfig->GetItemById(id);
  if (!item) return MyLog::LogError("物品{0}未配置MapID,请检查Item表", id);
  switch (static_cast<PropertyDefine>(item->MapID)) {
    case PropertyDefine::Gold: return AddGold(Buildings().GetCurPBGold(FloatTools::ToInt32(int64_t{number} * 60)));
    case PropertyDefine::Diamond: return AddDiamond(number);
    default: return;
  }
}

// Returns a pointer into the record itself. It is null only for a kind counted by id when the
// player has no such entry, and looking doesn't create one.
int32_t* StagePropertySystem::FindCount(const Stock& stock, int32_t itemID) {
  if (stock.count) return &(_cachePlayer.*stock.count);
  const auto found = (_cachePlayer.*stock.countOfEach).find(itemID);
  return found == (_cachePlayer.*stock.countOfEach).end() ? nullptr : &found->second;
}

// Writing to a kind counted by id creates the entry if it is new. The event goes out after the
// write, since listeners read the record.
void StagePropertySystem::SetCount(const Stock& stock, int32_t itemID, int32_t count) {
  (stock.count ? _cachePlayer.*stock.count : (_cachePlayer.*stock.countOfEach)[itemID]) = count;
  stock.tell();
}

void StagePropertySystem::AddToStock(const Stock& stock, int32_t itemID, int32_t number) {
  const int32_t* held = FindCount(stock, itemID);
  // A missing entry counts as 0, so the first 3 of an item give 3. The new count is kept in a
  // local, so the log line shows this change even if a listener alters the stock during the
  // broadcast.
  const int32_t count = FloatTools::ToInt32(int64_t{held ? *held : 0} + number);
  SetCount(stock, itemID, count);
  if (stock.type == ItemType::Popularity) {
    MyLog::Log("增加 人气类 道具ID:{0} 数额:{1} , 当前人气道具ID总额:{2}", itemID, number, count);
  }
}

bool StagePropertySystem::ConsumeStock(const Stock& stock, int32_t itemID, int32_t number) {
  const int32_t* held = FindCount(stock, itemID);
  // An absent entry is refused even for a number of 0. An item spent down to 0 keeps its entry, so
  // a later attempt is reported as too few and not as unknown.
  if (!held || *held < number) {
    ReportShortage(stock.type, itemID, number, held);
    return false;
  }
  const int32_t count = FloatTools::ToInt32(int64_t{*held} - number);
  SetCount(stock, itemID, count);
  if (stock.type == ItemType::Popularity) {
    MyLog::Log("减少人气道具ID:{0} 数额:{1} , 当前人气道具ID总额:{2}", itemID, number, count);
  }
  return true;
}
