#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoModel.h"
#include "engine/base/Object.h"

class UIVillageInfoView;

// Fills the village panel.
class UIVillageInfoController : public BaseController<UIVillageInfoController> {
 public:
  engine::Ref<::UIVillageInfoView> UIVillageInfoView;
  std::unique_ptr<::UIVillageInfoModel> UIVillageInfoModel;
  std::function<void()> ChangeNameCallBack;  // the server has taken a new name
  std::optional<std::string> askedName;      // the last one that the dialog has sent

  void Init();
  void RefreshDataInfo();

 private:
  void InitProgress();
};
