#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "protocol/explore.pb.h"

namespace NetWorkRespond {

static void ResGetExploreTeamMember(const protoDef::resGetExploreTeamMember& answer) {
  Explorers().ResLoadData(answer);
}

static void ResHireExploreMember(const protoDef::resHireExploreMember& answer) {
  ReceiveMsg();
  Explorers().ResHireExplorer(answer);
}

static void ResUpgradeExploreMember(const protoDef::resUpgradeExploreMember& answer) {
  ReceiveMsg();
  Explorers().ResUpgradeExplore(answer);
}

static void ResFireExploreMember(const protoDef::resFireExploreMember& answer) {
  ReceiveMsg();
  Explorers().ResFireExplorer(answer);
}

static void ResStartExplore(const protoDef::resStartExplore& answer) {
  ReceiveMsg();
  Explorers().ResStartExplore(answer);
}

static void ResSettleExplore(const protoDef::resSettleExplore& answer) {
  ReceiveMsg();
  Explorers().ResEndWorkExplorer(answer);
}

static const Handlers exploreHandlers{ResGetExploreTeamMember, ResHireExploreMember, ResUpgradeExploreMember,
                                      ResFireExploreMember,    ResStartExplore,      ResSettleExplore};

static void Recover() { ExploreController::Instance().Recover(); }
static const Failure exploreFailure({ProtoBufType::HireExploreMember, ProtoBufType::UpgradeExploreMember,
                                     ProtoBufType::SettleExplore},
                                    Recover);
static const Loss dialogLoss({ProtoBufType::FireExploreMember, ProtoBufType::StartExplore}, Recover);

}  // namespace NetWorkRespond
