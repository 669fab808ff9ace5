#pragma once

#include <cstddef>
#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/Values.h"

// The queue of talks, oldest first, and the position in the first one.
class UITalkModel : public BaseModel {
 public:
  // Three lists with one entry for each line.
  struct TalkData {
    std::vector<QuenmarkConfig::KeyInt_ValueString> topic_front;  // the side (0 left, 1 right) and the text
    std::vector<std::string> names_front;
    std::vector<int32_t> peopleID_front;  // rows of PlotPeople
  };

  void AddTalkData(TalkData data) { talkDatas.push_back(std::move(data)); }
  const TalkData* GetTalkData() const { return talkDatas.empty() ? nullptr : &talkDatas.front(); }
  void RemoveTalkData() { talkDatas.pop_front(); }

  // The line that the next step shows.
  size_t TalkIndex() const { return _talkIndex; }
  void SetTalkIndex(size_t value);
  void TalkIndexReset() { _talkIndex = 0; }

 private:
  std::deque<TalkData> talkDatas;
  size_t _talkIndex = 0;
};
