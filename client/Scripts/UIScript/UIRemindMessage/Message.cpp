/*
 * Shows a notice on a node taken from a pool. The first notice creates the pool from its prefab,
 * and later ones reuse it.
 */
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/widgets/Pool.h"

namespace {

constexpr const char* prefab =
    "Assets/GameAssets/BundleRes/Prefab/UI/CommonlyUsedUI/UIRemindMessage/RemindMessage.prefab";

engine::Pool* MakePool() {
  std::shared_ptr<quor::AssetRequest> request;
  engine::Node* root = quor::Assets::InstantiateAssets(prefab, request);
  if (!root) {
    // Without a root nothing else holds the request, so it is released here.
    if (request) request->Release();
    return nullptr;
  }
  engine::Scene::KeepAlive(root);
  return root->Get<engine::Pool>();
}

}  // namespace

void Message::Push(const std::string& msg) {
  PlayShortSound("tips");
  static engine::Ref<engine::Pool> pool;
  // Tested on each call, so after a failed load the next notice tries again.
  if (!pool) pool = MakePool();
  if (!pool) return MyLog::LogError("Message Prefab is null: " + msg);
  pool->Spawn()->Get<RemindMessage>()->SetMessage(msg);
}
