#pragma once

#include <string>

#include "engine/scene/Component.h"

class MyButton;
class UIIslandDevelopmentModel;
namespace engine {
class Label;
}
namespace QuenmarkConfig {
struct IslandLevelDefine;
}

std::string DailyFragmentsText(const QuenmarkConfig::IslandLevelDefine& level);

// The island's conditions in the order committee, GDP, chapter. Those behind the first unmet one stay secret.
class LockTipsWindow : public engine::Component {
 public:
  engine::Ref<engine::Label> buildName;
  engine::Ref<engine::Node> buildMask;
  engine::Ref<engine::Label> GDPText;
  engine::Ref<engine::Node> GDPMask;
  engine::Ref<engine::Label> chapterName;
  engine::Ref<engine::Node> chapterMask;

  void Init(const UIIslandDevelopmentModel& model);
};

// What the island's level gives, beside what the next one would. Filled each time it is shown.
class UIIslandInfoPanel : public engine::Component {
 public:
  engine::Ref<engine::Label> _name;
  engine::Ref<engine::Label> level;
  engine::Ref<engine::Label> fragment;
  engine::Ref<engine::Label> cumulativeConsumption;
  engine::Ref<engine::Label> curlevel;
  engine::Ref<engine::Label> nextLevel;
  engine::Ref<engine::Label> curProfit;
  engine::Ref<engine::Label> nextProfit;
  engine::Ref<engine::Label> curfragment;
  engine::Ref<engine::Label> nextFragment;
  engine::Ref<MyButton> CloseBtn;

  void Awake() override;
  void OnEnable() override;
};
