#include <functional>
#include <vector>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "engine/base/Log.h"
#include "protocol/public.pb.h"
#include "tables/Utf8.h"

namespace NetWorkRespond {

static PlayerData* cachePlayerData = nullptr;

PlayerData* CachePlayerData() { return cachePlayerData; }

static std::vector<std::function<void()>>& Reconnections() {
  static auto& reactions = *new std::vector<std::function<void()>>;
  return reactions;
}

Reconnection::Reconnection(std::function<void()> reaction) { Reconnections().push_back(std::move(reaction)); }

static void RspLogin(const protoDef::resLogin& answer) {
  NetWorkMgr* network = NetWorkMgr::Instance();
  if (!network) return;
  if (network->IsReConnect) ReceiveMsg();
  // A connection can be lost before its login was answered, so this decides and not IsReConnect.
  const bool isFirst = !network->SetPlayerDataSuccess;
  if (isFirst) {
    LastLogin().isDailyTaskFirst = true;
    network->IsFirstFocus = false;
    network->HeartBeatAction();
    MyLog::Log("首次登录游戏!");
    cachePlayerData = new PlayerData;
  } else {
    MyLog::Log("断线重连,重新登陆成功!");
    NetWorkRequest::ReqOfflineIncome();
    Balances::ReadAgain();
  }

  PlayerData& player = *cachePlayerData;
  player.gdpNum = ConvertTokenTools::UlongConverToTokenNum(answer.gdp());
  player.PlayerID = static_cast<int32_t>(answer.playerid());
  player.PlayerName = RepairUtf8(answer.name());
  player.baseIncome = static_cast<float>(answer.totalincome()) / 100;

  LoginData& login = LastLogin();
  if (login.refusal) login.refusal->Close();  // its only button would end the game
  login.Items = answer.items();
  login.Buildings = answer.buildings();
  login.Supervisors = answer.supervisors();
  login.HideTask = answer.hidetask();
  login.MainTaskID = answer.maintaskid();

  network->SetPlayerDataSuccess = true;
  engine::Log("玩家数据赋值成功开始游戏....");
  if (isFirst) return;
  for (const auto& reaction : Reconnections()) engine::Guard("reconnection", reaction);
}

static void RspHeartBeat(const protoDef::heartBeat& answer) {
  const TokenNum gold = ConvertTokenTools::UlongConverToTokenNum(answer.coin());
  MyLog::Log("收到服务器心跳数据,玩家金币:" + gold.TokenCountText() +
             ",玩家秒产:" + ConvertTokenTools::ConverToString(answer.rate()));
  Balances::HeartBeatArrived();
  CachePlayerData()->goldNum = gold;
  CachePlayerData()->gdpNum = ConvertTokenTools::UlongConverToTokenNum(answer.gdp());
  EventCenter::Broadcast<EventMsgType::GoldChange>();
  EventCenter::Broadcast<EventMsgType::GDPChange>();
}

static void RspNewDay(const protoDef::newDay&) {
  EventCenter::Broadcast<EventMsgType::NextDayNotify>();
  EventCenter::Broadcast<EventMsgType::ServerDataStale>();
}

static const Handlers loginHandlers{RspLogin, RspHeartBeat, RspNewDay};

}  // namespace NetWorkRespond
