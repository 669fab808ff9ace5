/*
 * Answers advert requests without showing an advert: ShowAds runs the caller's callback before it
 * returns and keeps a copy, which DoCallBack can run again. The settings of an occasion and its
 * diamond price both come from the advertise table.
 */
#include "client/Scripts/System/AdsSystem/AdsSystem.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/app/App.h"
#include "engine/base/Math.h"
#include "tables/ServiceTables.h"

void AdsSystem::InitSDK() {
  const engine::Vector2 screen = engine::App::ScreenPixels();
  MyLog::Log("Developer Version of the runtime: " + engine::App::Options().version);
  MyLog::Log("Developer init sdk");
  MyLog::Log(" Developer Screen size : {" + std::to_string(engine::ToInteger<int32_t>(screen.x)) + ", " +
             std::to_string(engine::ToInteger<int32_t>(screen.y)) + "}");
}

// The type and the callback are stored before the callback runs, so code inside it that uses
// DoCallBack already meets this request, not the one before.
void AdsSystem::ShowAds(AdsType callBackAdsType, const std::function<void()>& callback) {
  adsType = callBackAdsType;
  rewardCallBack = callback;
  if (toggle) MyLog::Log("广告接口状态:{0},   广告类型:{1}", toggle, QuenmarkConfig::NameOf(adsType));
  callback();
}

void AdsSystem::DoCallBack() { RunOnce(rewardCallBack); }

const QuenmarkConfig::AdvertiseDefine* AdsSystem::GetAdsConfigByAdsInfoType(
    QuenmarkConfig::AdsInfoType infoType) const {
  return ConfigHelper::tableConfig->GetAdvertiseById(infoType);
}

void AdsSystem::SwitchToggle() {
  toggle = !toggle;
  MyLog::Log("当前广告播放状态：{0}", toggle);
}

int32_t DiamondPrice(QuenmarkConfig::AdsInfoType action) {
  const auto* row = ConfigHelper::tableConfig->GetAdvertiseById(action);
  return row ? row->ConsumeDiamond : 0;
}
