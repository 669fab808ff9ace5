#pragma once

#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/Manager/AtlasMgr.h"

// What the village panel takes from the design tables.
class UIVillageInfoModel : public BaseModel {
 public:
  AtlasMgr::Sprite currentSprite;  // of the committee's level
  std::string currentTitleName;
  std::string talkGroupNum;
  bool isSensitiveWord = false;  // holds the next rename back, once

  void TitleChange();
};
