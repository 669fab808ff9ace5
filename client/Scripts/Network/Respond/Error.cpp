#include <map>
#include <optional>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Tessaly/Update/MessageBox.h"
#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/base/Log.h"
#include "protocol/public.pb.h"
#include "tables/Utf8.h"

namespace NetWorkRespond {

using Reason = std::pair<std::optional<ProtoBufType>, std::optional<protoDef::errCode>>;  // nothing: whichever

static std::multimap<Reason, std::function<void()>>& Reactions() {
  static auto& reactions = *new std::multimap<Reason, std::function<void()>>;
  return reactions;
}

Refusal::Refusal(protoDef::errCode code, std::function<void()> reaction) {
  Reactions().emplace(Reason({}, code), std::move(reaction));
}

Refusal::Refusal(ProtoBufType request, std::function<void()> reaction) {
  Reactions().emplace(Reason(request, {}), std::move(reaction));
}

Refusal::Refusal(ProtoBufType request, protoDef::errCode code, std::function<void()> reaction) {
  Reactions().emplace(Reason(request, code), std::move(reaction));
}

static void Run(const Reason& reason) {
  const auto [first, last] = Reactions().equal_range(reason);
  for (auto reaction = first; reaction != last; ++reaction) engine::Guard("refusal", reaction->second);
}

static std::string NameOf(protoDef::errCode code) {
  std::string name = protoDef::errCode_Name(code);
  if (name.empty()) return std::to_string(code);
  if (name[0] >= 'a' && name[0] <= 'z') name[0] -= 'a' - 'A';
  return name;
}

// A line of the log stays one line, whatever the server sends.
static std::string OneLine(std::string text) {
  for (char& letter : text) {
    if (static_cast<unsigned char>(letter) < ' ' || letter == '<' || letter == '>') letter = ' ';
  }
  return text;
}

static bool AsksForBalance(ProtoBufType request) {
  using enum ProtoBufType;
  return request == Coin || request == GetGDP || request == Items || request == GetBuildings;
}

static void RefuseLogin(const std::string& reason) {
  auto& box = LastLogin().refusal;
  if (box) box->Close();
  box = quor::UpdateManager::ShowFatalError("无法登录，请稍后再试。" + reason);
}

static void NetWorkError(const protoDef::error& error) {
  const std::string reason = OneLine(RepairUtf8(error.msg()));
  const auto request = static_cast<ProtoBufType>(error.reqmsgid());
  MyLog::LogColor(FormatText("错误类型:{0},错误信息:{1}", NameOf(error.code()), reason), DebugColorType::Red);
  ReceiveMsg();
  if (request == ProtoBufType::Login) return RefuseLogin(reason);
  Run({{}, error.code()});
  Run({request, {}});
  Run({request, error.code()});
  DispatchRefusal(request);
  AsksForBalance(request) ? Balances::Refused() : Balances::ReadAgain();
}

static const Handlers errorHandlers{NetWorkError};

static const Refusal refusals[] = {
    {protoDef::coinNotEnough, NetWorkRequest::GetPlayerCoin},
    {protoDef::GDPNotEnough, NetWorkRequest::GetPlayerGDP},
    {protoDef::toUpgrade, [] { EventCenter::Broadcast<EventMsgType::UpgradeBuilding>(); }},
};

}  // namespace NetWorkRespond
