#pragma once

#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "engine/base/Object.h"
#include "protocol/pvp.pb.h"

class UIPVPRank;

// The season's ranking, as the server last told it.
class PVPRankController : public BaseController<PVPRankController> {
 public:
  engine::Ref<::UIPVPRank> UIPVPRank;
  std::vector<protoDef::pvpTarget> pvpTopData;  // the best first
  bool IsFirst = false;                         // the view's list is still to be built

  void Init() { IsFirst = true; }
  void SetRankData();  // shows the ranking in the view's list, from the top
};
