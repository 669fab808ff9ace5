#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Job.h"

// One thing that the command line does in the player's place.
struct PlayStep {
  enum class Kind { Tap, Hold, Drag, Wait, Save };
  Kind kind;
  std::string name;  // of the node, or of the picture's file
  double seconds = 0;
  engine::Vector2 way;

  static bool IsOption(const std::string& option);
  // From an option such as "--hold" and its value. Throws std::invalid_argument.
  static PlayStep Read(const std::string& option, const std::string& value);
};

// Carries steps out in their order. One that needs a node waits until it can be pressed, for a minute at most.
class Steps {
 public:
  explicit Steps(std::vector<PlayStep> steps);
  ~Steps() { job.Stop(); }
  bool Running() const { return job.Running(); }
  // Why the steps aren't all done, with what can be pressed instead; empty when they are.
  std::string Failure() const;

 private:
  engine::Job Run();

  const std::vector<PlayStep> steps;
  size_t done = 0;
  engine::JobHandle job;
};
