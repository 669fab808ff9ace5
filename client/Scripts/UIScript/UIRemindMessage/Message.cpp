#include "client/Scripts/UIScript/UIRemindMessage/Message.h"

#include <algorithm>
#include <cstdint>
#include <utility>
#include <vector>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/widgets/Pool.h"

namespace {

constexpr const char* prefab =
    "Assets/GameAssets/BundleRes/Prefab/UI/CommonlyUsedUI/UIRemindMessage/RemindMessage.prefab";

engine::Pool* MakePool() {
  std::shared_ptr<quor::AssetRequest> request;
  engine::Node* root = quor::Assets::InstantiateAssets(prefab, request);
  if (!root) {
    if (request) request->Release();
    return nullptr;
  }
  engine::Scene::KeepAlive(root);
  return root->Get<engine::Pool>();
}

bool ShowNotice(const std::string& msg) {
  PlayShortSound("tips");
  static engine::Ref<engine::Pool> pool;
  if (!pool) pool = MakePool();
  if (!pool) {
    MyLog::LogError("Message Prefab is null: " + msg);
    return false;
  }
  pool->Spawn()->Get<RemindMessage>()->SetMessage(msg);
  return true;
}

}  // namespace

// Notices lie on the same spot, so those of one frame are shown one after the other, and equal ones once.
void Message::Push(const std::string& msg) {
  constexpr float seconds = 1.5f;
  static uint64_t lastFrame = 0;
  static std::vector<std::string> together;
  if (std::exchange(lastFrame, engine::Time::Frame()) != engine::Time::Frame()) together.clear();
  if (std::ranges::find(together, msg) != together.end()) return;
  if (!together.empty()) {
    Timer::Register(nullptr, seconds * static_cast<float>(together.size()), [msg] { ShowNotice(msg); });
  } else if (!ShowNotice(msg)) {
    return;
  }
  together.push_back(msg);
}
