#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

class Supervisor;

// Whom the detail form shows, with the columns of its level table. It also keeps every supervisor's skin dots.
class UISpvsrDetailModel : public BaseModel {
 public:
  UISpvsrDetailModel();

  int32_t spvsrID = 0;
  std::vector<int32_t> Levels;  // these three have one entry for each level
  std::vector<float> Additions;
  std::vector<float> Risks;

  void SetSpvsrID(int32_t id);
  void OnModelIDChanged();

  // The supervisor is owned, its swimsuit isn't, and the player has the fragments for it.
  static bool CanAffordSwimSuit(const Supervisor& spvsr);

 private:
  void AddDotPath();
  void CheckAllBuySkinDot();

  std::string _buySkinFullPath;
};
