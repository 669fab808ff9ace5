#include "client/Scripts/UIScript/UILive/UILivePage/UILiveBarrage.h"

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/Tools/ScreenScale.h"
#include "client/Scripts/UIScript/UIECom/Specialty/Specialty.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(UILiveBarrage, engine::Component, FIELD(text), FIELD(backImage), FIELD(changeLines), FIELD(normalColor),
          FIELD(giftColor), FIELD(villageNameColor))
COMPONENT(UILiveEnter, engine::Component, FIELD(text), FIELD(disappearingTime), FIELD(moveTime), FIELD(residenceTime))
COMPONENT(UILiveSpecialty, engine::Component, FIELD(specSprite), FIELD(desTxt))

static bool BeginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

std::string UILiveBarrage::BreakLines(const std::string& usrName, const std::string& content, int width) {
  auto used = std::ranges::count_if(usrName, BeginsCharacter) + 1;
  std::string lines;
  for (const char byte : content) {
    if (BeginsCharacter(byte) && ++used > width) {
      lines += '\n';
      used = 1;
    }
    lines += byte;
  }
  return lines;
}

void UILiveBarrage::SetContentColor(const std::string& usrName, const std::string& content,
                                    const std::string& usrNameColor) {
  text->SetText(FormatText("<color={0}>{1}:  </color><color=#ffffff>{2}</color>", usrNameColor, usrName,
                           BreakLines(usrName, content, changeLines)));
  node->SetSize(text->PreferredSize() - text->node->SizeDelta());
}

void UILiveBarrage::SendNormalTextView(const std::string& usrName, const std::string& content,
                                       const std::string& usrNameColor) {
  SetContentColor(usrName, content, usrNameColor);
  backImage->SetColor(normalColor);
}

void UILiveBarrage::SendGift(const std::string& giftName) {
  SetContentColor(Localization::Get("VillageName"), giftName + " X1", villageNameColor);
  backImage->SetColor(giftColor);
}

void UILiveEnter::Awake() {
  endPosX = node->AnchoredPosition().x;
  node->SetOpacity(0);
}

void UILiveEnter::EnterLive(const std::string& content) {
  cycle.Kill();
  cycle = engine::Tween::Sequence(this);
  cycle.Append(engine::Tween::Fade(node, 0, disappearingTime))
      .AppendCallback([this, content] {
        text->SetText(content);
        node->SetAnchoredPosition({CaculateStartPos(), node->AnchoredPosition().y});
        node->SetOpacity(1);
      })
      .Append(engine::Tween::MoveX(node, endPosX, moveTime))
      .AppendInterval(residenceTime)
      .Append(engine::Tween::Fade(node, 0, disappearingTime));
}

// Half a screen beyond the left edge.
float UILiveEnter::CaculateStartPos() const {
  return -(static_cast<float>(ScreenScale::Instance().curScreenWidth) / 2 + node->Size().x);
}

void UILiveEnter::KillDoTweeen() {
  cycle.Kill();
  node->SetOpacity(0);
}

void UILiveSpecialty::SetSpecialty(const Specialty& good, const std::string& line) {
  specSprite->SetSprite(good.SpecialtySprite());
  desTxt->SetText(line);
}
