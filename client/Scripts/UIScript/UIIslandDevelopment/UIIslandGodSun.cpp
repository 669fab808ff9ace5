#include <string>
#include <vector>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"

// The sun god greets the player on the first visit. He has no button: the island's window closes him.
class UIIslandGodSun : public UIBase {
 public:
  std::vector<engine::Ref<engine::Node>> godSunTxtLst;
  engine::Ref<engine::Figure> skeletonGraphic;

  void Awake() override {
    UIBase::Awake();
    ShowSpeech(false);
    Timer::Register(this, 2.5f, [this] { ShowSpeech(true); });
    skeletonGraphic->Initialize(false);  // it would drop the listener if it began later
    skeletonGraphic->onMoment.Add(this, [](const std::string& moment) {
      if (moment == "word") PlayShortSound("godwords");
    });
  }
  void Refresh() override {}

 private:
  void ShowSpeech(bool isShown) {
    for (engine::Node* line : godSunTxtLst) line->SetActive(isShown);
  }
};

COMPONENT(UIIslandGodSun, UIBase, FIELD(godSunTxtLst), FIELD(skeletonGraphic))
