#include "client/FrameWork/Localization/Localization.h"
#include "tables/TokenNum.h"

// Amounts show their units in the player's language.
static const bool isSet = [] {
  ConvertTokenTools::unitText = [](const std::string& name) { return Localization::Get(name); };
  return true;
}();
