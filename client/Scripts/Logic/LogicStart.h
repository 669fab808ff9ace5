#pragma once

// The last stage of the start: prepares the features, opens the first screens and reports that all is loaded.
class LogicStart {
 public:
  static void GameInit();

 private:
  static void GameLogicStart();
  static void OnCompleteLoadControllerEnd();
  static void OnCompleteLoadUIEnd();
};
