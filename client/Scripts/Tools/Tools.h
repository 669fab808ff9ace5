#pragma once

#include <memory>
#include <string>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/motion/FigureData.h"

class Tools {
 public:
  // The figure that a table names by its path; it stays loaded. Null and an error line when there is none.
  static std::shared_ptr<const engine::FigureData> CreatSkeletonDataAsset(const std::string& path) {
    std::shared_ptr<quor::AssetRequest> request;
    return quor::Assets::LoadAsset<engine::FigureData>(path, request);
  }
};
