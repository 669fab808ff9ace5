#pragma once

#include <array>
#include <memory>

#include "engine/scene/Node.h"

class SpineAnimationTool;
class Timer;
namespace quor {
class AssetRequest;
}

// The two loudspeakers of the committee: every now and then both say the same line. Only the left one is to be seen,
// and jumps when it is pressed.
class TyphonView : public engine::Component {
 public:
  void CreateTyphonPrefab();
  void PlayTyphonDes();
  void OnDestroy() override;

 private:
  struct Loudspeaker {
    engine::Ref<engine::Node> node;
    engine::Node* Bubble() const { return node->Child(0); }
    engine::Node* Text() const { return node->Child(1); }
    engine::Node* JumpButton() const { return node->Child(2); }
    SpineAnimationTool* Tool() const;
  };

  void SetTyphonPostion();
  void EndTyphonDes();
  void Jump();

  std::array<Loudspeaker, 2> typhonTransLst;
  std::array<std::shared_ptr<quor::AssetRequest>, 2> typhonCache;
  std::shared_ptr<Timer> timer;  // ends the announcement
  std::shared_ptr<Timer> jumpTimer;
  bool isplayTyphonDes = false;
};
