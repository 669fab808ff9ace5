/*
 * Draws one explorer's card and passes on its taps, and is refilled through SetData whenever its
 * owner has another explorer to show.
 */
#include "client/Scripts/UIScript/UIExplore/ExplorerCell.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerModel.h"
#include "engine/scene/Type.h"

COMPONENT(ExplorerCell, engine::Component, FIELD(Mask), FIELD(Icon), FIELD(Name), FIELD(Grade),
          OPTIONAL_FIELD(myButton))

// By ExplorerQuality.
static constexpr struct {
  const char* letters;
  const char* color;
} qualityLooks[] = {{"C", "#77c432"}, {"B", "#718dfd"}, {"A", "#c731ff"}, {"S", "#ffab49"}, {"SS", "#fc495a"}};

void ExplorerCell::Awake() {
  if (myButton) UIUtils::ButtonAddListener(myButton, [this] { OnBtnClick(); });
}

void ExplorerCell::SetData(std::shared_ptr<::Explorer> explorer) {
  // Null hides the card but leaves Explorer pointing at the last one shown.
  node->SetActive(explorer != nullptr);
  if (!explorer) return;
  Explorer = std::move(explorer);
  // The quality's value is the index: 0 gives C and 4 gives SS. A value past the table leaves tint
  // and letters as they were.
  if (const auto quality = static_cast<size_t>(Explorer->QualityDefine->Quality); quality < std::size(qualityLooks)) {
    if (engine::Color color; engine::ParseColor(qualityLooks[quality].color, color)) Mask->SetColor(color);
    Grade->SetText(qualityLooks[quality].letters);
  }
  Name->SetText(Explorer->ExplorerDefine->Name);
  Icon->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(Explorer->ExplorerDefine->Icon));
}

void ExplorerCell::OnBtnClick() {
  // IsWorking is read at the tap, from the object shared with the roster, so a card drawn earlier
  // still answers correctly.
  if (Explorer && !Explorer->IsWorking && onClick) onClick();
}
