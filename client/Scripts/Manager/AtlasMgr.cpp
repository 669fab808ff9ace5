/*
 * Hands out sprites by atlas path and name, and keeps each loaded atlas in _atlasDic. A load that
 * fails leaves no entry, so the next request for that path tries again.
 */
#include "client/Scripts/Manager/AtlasMgr.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "tables/Values.h"

void AtlasMgr::Init() { MyLog::LogColor("AtlasMgr Init", DebugColorType::Yellow); }

void AtlasMgr::LoadAtlas(const std::string& atlasPath) {
  if (_atlasDic.count(atlasPath)) return;
  std::string bundle;
  if (!quor::Assets::GetAssetBundleName(atlasPath, bundle)) {
    MyLog::LogError("Atlas path error: " + atlasPath);
    return;
  }
  std::shared_ptr<quor::AssetRequest> request;
  auto atlas = quor::Assets::LoadAsset<engine::Atlas>(atlasPath, request);
  // A request that brought an atlas is not released here; one that brought none is given back.
  if (atlas) {
    _atlasDic[atlasPath] = std::move(atlas);
  } else if (request) {
    request->Release();
  }
}

AtlasMgr::Sprite AtlasMgr::LoadSpriteByAtlas(const QuenmarkConfig::AtlasStructure& picture) {
  LoadAtlas(picture.AtlasPath);
  const auto atlas = _atlasDic.find(picture.AtlasPath);
  // A missing atlas and a missing sprite both end as null and share the error line below.
  Sprite sprite = atlas == _atlasDic.end() ? nullptr : atlas->second->Find(picture.SpriteName);
  if (!sprite) {
    MyLog::LogError("图集不存在 AtlasPath: {0}    SpriteName: {1}    _atlasDic.Count {2}", picture.AtlasPath,
                    picture.SpriteName, _atlasDic.size());
  }
  return sprite;
}
