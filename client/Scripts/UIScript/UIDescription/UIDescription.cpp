#include "client/Scripts/UIScript/UIDescription/UIDescription.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"

using QuenmarkConfig::DescriptionType;

COMPONENT(UIDescription, UIBase, FIELD(confirmBtn), FIELD(contentTxt), FIELD(titleTxt))

void UIDescription::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(confirmBtn, [this] { CloseUIBase(); });
}

// The table writes an indent of one letter's width as "t".
static std::string WithIndents(const std::string& entry) {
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
  if (*kind < DescriptionType::EcomDes || *kind > DescriptionType::BuildTower) return MyLog::LogError("无此类型");
  const std::string* text = *kind == DescriptionType::EcomDes ? nullptr : Type<std::string>();
  contentTxt->SetText(text ? *text : WithIndents(row->DescriptionEntry));
}
