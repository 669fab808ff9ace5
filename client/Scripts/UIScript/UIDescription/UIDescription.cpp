/*
 * Shows the title and text that belong to a DescriptionType and shrinks the window to fit. Refresh
 * ends in FitWindow, which needs the content already set and the template's height that Awake has
 * stored.
 */
#include "client/Scripts/UIScript/UIDescription/UIDescription.h"

#include <algorithm>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"

using QuenmarkConfig::DescriptionType;

COMPONENT(UIDescription, UIBase, FIELD(confirmBtn), FIELD(contentTxt), FIELD(titleTxt), FIELD(Panel))

void UIDescription::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(confirmBtn, [this] { CloseUIBase(); });
  tallest = Panel->Size().y;
}

// The table writes an indent of one letter's width as "t".
static std::string WithIndents(const std::string& entry) {
  // An entry "tt1" becomes two spaces of 1em followed by the 1.
  std::string text;
  for (const char letter : entry) {
    if (letter == 't') {
      text += "<space=1em>";
    } else {
      text += letter;
    }
  }
  return text;
}

void UIDescription::Refresh() {
  const auto* kind = Data<DescriptionType>();
  if (!kind) return;
  const auto* row = ConfigHelper::tableConfig->GetDescriptionByDescriptionType(*kind);
  if (!row) return;
  titleTxt->SetText(row->DescriptionTitle);
  // Relies on the order of the enum: a new kind has to lie between these two to get its text.
  if (*kind < DescriptionType::EcomDes || *kind > DescriptionType::BuildTower) return MyLog::LogError("无此类型");
  const std::string* text = *kind == DescriptionType::EcomDes ? nullptr : Type<std::string>();
  contentTxt->SetText(text ? *text : WithIndents(row->DescriptionEntry));
  FitWindow();
}

// A short text leaves no empty half.
void UIDescription::FitWindow() {
  constexpr float lowest = 420;
  const float width = Panel->Size().x;
  // The free space is subtracted from the full height, so it has to be measured at that height and
  // not in a window shrunk for an earlier text.
  Panel->SetSize({width, tallest});
  const float unused = contentTxt->node->Size().y - contentTxt->PreferredSize().y;
  // With a full height of 900 and 250 unused the window becomes 650. The template must be at least
  // 420 high, as clamp needs its lower bound not to exceed the upper.
  Panel->SetSize({width, std::clamp(tallest - unused, lowest, tallest)});
}
