/*
 * Plays clips and changes skins on figures, with the settings tables supplying the timer's period
 * and the skin names. A looped timer calls back into PlaySpineAnimation on the figure beside the
 * component, while the static helpers work on the figure or node they are given. Skin changes by
 * id end in the RefreshSpineSkin that takes a name.
 */
#include "client/Scripts/Tools/SpineAnimationTool.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/SupervisorTables.h"

COMPONENT(SpineAnimationTool, engine::Component)

void SpineAnimationTool::PlaySpineAnimation(const std::string& spineName, bool isLoop) {
  auto* figure = node->Get<engine::Figure>();
  if (!figure) return MyLog::LogError("no figure to play {0}: {1}", spineName, node->Path());
  // SetAnimation fills track 0 alone; clips on other tracks would go on over it.
  figure->ClearTracks();
  figure->SetAnimation(0, spineName, isLoop);
}

void SpineAnimationTool::StartTyphonAnimation(std::function<void()> announce) {
  if (!node->ActiveInHierarchy()) return;
  const auto* row = ConfigHelper::tableConfig->GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::TyphonTime);
  if (!row) return MyLog::LogError("no row TyphonTime");
  // The old timer goes only once the settings row is found, so repeated calls do not leave two
  // running, while a hidden node or a missing row leaves the old one as it is.
  Timer::Cancel(typhonTimer);
  const auto period = static_cast<float>(row->Int_Arg0);
  const auto wave = [this, announce = std::move(announce)] {
    announce();
    PlaySpineAnimation("animation", true);
  };
  typhonTimer = Timer::Register(this, period, wave, {.isLooped = true});
}

engine::Node* SpineAnimationTool::ChangeSpinePrefab(const engine::Node& newSpinePrefab, engine::Node* root) {
  // Clearing comes first, or the new copy would go with the rest; the template itself must not lie
  // below root.
  UIUtils::ClearAllChildren(root);
  return newSpinePrefab.Clone(root);
}

void SpineAnimationTool::RefreshSpineSkin(engine::Figure& figure, const std::string& skinName) {
  const std::string name = figure.data ? figure.data->name : "";
  MyLog::Log(name + "刷新皮肤名称:" + skinName);
  if (!figure.SetSkin(skinName)) MyLog::LogError(name + "的皮肤" + skinName + "未找到");
}

void SpineAnimationTool::RefreshSpineSkin(engine::Figure& figure, int32_t skinID) {
  const auto* row = ConfigHelper::tableConfig->GetSupervisorSkinBySkinID(skinID);
  if (!row) return MyLog::LogError("no skin {0}", skinID);
  RefreshSpineSkin(figure, row->skinName);
}

void SpineAnimationTool::ChangeSkin(engine::Figure& figure, int32_t skinID) {
  const auto* row = ConfigHelper::tableConfig->GetSupervisorSkinBySkinID(skinID);
  // Returns without an error line, unlike RefreshSpineSkin, and leaves the figure and its
  // startSkin as they were.
  if (!row || row->skinName.empty()) return;
  figure.startSkin = row->skinName;
  RefreshSpineSkin(figure, row->skinName);
}
