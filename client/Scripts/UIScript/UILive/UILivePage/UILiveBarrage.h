#pragma once

#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Tween.h"

struct Specialty;

// A line of the barrage: a viewer's chat, or the player's gift. It is as large as its text.
class UILiveBarrage : public engine::Component {
 public:
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> backImage;
  int changeLines = 12;  // characters a line
  engine::Color normalColor;
  engine::Color giftColor;
  std::string villageNameColor = "#FFFFFF";

  void SendNormalTextView(const std::string& usrName, const std::string& content, const std::string& usrNameColor);
  void SendGift(const std::string& giftName);

  // `content` in lines of `width` characters, the first of which it shares with the name and a colon.
  static std::string BreakLines(const std::string& usrName, const std::string& content, int width);

 private:
  void SetContentColor(const std::string& usrName, const std::string& content, const std::string& usrNameColor);
};

// The banner that slides in for each visitor, stays a while and fades.
class UILiveEnter : public engine::Component {
 public:
  engine::Ref<engine::Label> text;
  float disappearingTime = 0;  // all three in seconds
  float moveTime = 0;
  float residenceTime = 0;

  void Awake() override;
  void EnterLive(const std::string& content);
  void KillDoTweeen();  // and hides it

 private:
  float CaculateStartPos() const;

  float endPosX = 0;
  engine::Tween cycle;
};

// A row of the carousel: one of the goods on sale, with a sales line.
class UILiveSpecialty : public engine::Component {
 public:
  engine::Ref<engine::Image> specSprite;
  engine::Ref<engine::Label> desTxt;

  void SetSpecialty(const Specialty& good, const std::string& line);
};
