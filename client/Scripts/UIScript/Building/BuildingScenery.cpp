/*
 * Loads the pictures and the loudspeaker prefab that go with the committee's present level. Each
 * getter finds the config row for that level, loads what the row names and passes the result
 * through Checked, so a missing row and a failed load end in the same log line and a null. Callers
 * of the getters with an `assetRequest` hand in their own request, which the loading call gets by
 * reference.
 */
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "tables/BuildingTables.h"

using quor::AssetRequest;
using quor::Assets;

// The message is the same whatever is missing.
template <class Asset>
static Asset Checked(Asset asset, const CommitteeModel* committee) {
  // Only logs; the null still goes back to the caller, who has to handle it.
  if (!asset) {
    MyLog::LogError("GetCommitteeSprite is null ！committeeLevel is {0}", committee ? committee->level : 0);
  }
  return asset;
}

AtlasMgr::Sprite BuildingController::GetCommitteeImage() const {
  const auto* row = GetCurCommitteeDefine();
  return Checked(row ? AtlasMgr::Instance().LoadSpriteByAtlas(row->CommitteeIcon) : nullptr, committeeModel.get());
}

engine::Node* BuildingController::GetTyphonPrefab(std::shared_ptr<AssetRequest>& assetRequest) const {
  // The loudspeakers have a table of their own, looked up by the committee's row id, and a miss
  // there is logged by GetTyphonDefine as well.
  const auto* row = committeeModel ? committeeModel->GetTyphonDefine() : nullptr;
  return Checked(row ? Assets::InstantiateAssets(row->TyphonPrefab, assetRequest) : nullptr, committeeModel.get());
}

AtlasMgr::Sprite BuildingController::GetBackGroundFrontSprite(std::shared_ptr<AssetRequest>& assetRequest) const {
  const auto* row = GetCurCommitteeDefine();
  return Checked(row ? Assets::LoadAsset<engine::Sprite>(row->sceneFrontSprite, assetRequest) : nullptr,
                 committeeModel.get());
}

AtlasMgr::Sprite BuildingController::GetBackGroundLastSprite(std::shared_ptr<AssetRequest>& assetRequest) const {
  const auto* row = GetCurCommitteeDefine();
  return Checked(row ? Assets::LoadAsset<engine::Sprite>(row->sceneLastSprite, assetRequest) : nullptr,
                 committeeModel.get());
}
