#pragma once

#include <map>
#include <memory>
#include <string>

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "engine/draw/Graphic.h"

namespace QuenmarkConfig {
struct AtlasStructure;
}

// The pictures that the design tables name. A set is loaded with the first picture that is asked of it and stays.
class AtlasMgr : public Singleton<AtlasMgr> {
 public:
  using Sprite = std::shared_ptr<const engine::Sprite>;

  void Init();
  // Null and an error line when there is no such picture.
  Sprite LoadSpriteByAtlas(const QuenmarkConfig::AtlasStructure& picture);
  void LoadAtlas(const std::string& atlasPath);

 private:
  std::map<std::string, std::shared_ptr<const engine::Atlas>> _atlasDic;
};
