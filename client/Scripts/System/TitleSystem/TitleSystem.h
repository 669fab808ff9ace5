#pragma once

#include <cstdint>

#include "client/Scripts/Manager/GameMgr.h"
#include "tables/Record.h"

namespace QuenmarkConfig {
struct TitleConfigDefine;
}

struct TitleData {
  int32_t titleId = 0;
  int32_t vCTitleId = 0;  // of the village chief; 0: none yet
  RECORD_MEMBERS(titleId, vCTitleId)
};

// The player's titles. The main one adds to the income.
class TitleSystem : public IDataSave {
 public:
  TitleData titleData;

  TitleSystem();

  void ModifyID(int32_t itemId);  // grants the title that the item stands for

  // Takes the main title that the login told, or the first one. Its bonus is in the login's income factor already.
  void TakeFromLogin();

  // Null when there is none.
  const QuenmarkConfig::TitleConfigDefine* GetCurTitleDefine() const;
  const QuenmarkConfig::TitleConfigDefine* GetCurVcDefine() const;

  void LoadData() override;
  void SaveData() override;

 private:
  void ModifyTitle(const QuenmarkConfig::TitleConfigDefine& title);
};
