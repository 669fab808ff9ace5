#include "client/FrameWork/EventMessage/EventCenter.h"

namespace {

std::string NameOfEvent(int32_t event) {
  static constexpr const char* names[] = {
#define EVENT(name, ...) #name,
      GAME_EVENTS(EVENT)
#undef EVENT
  };
  return names[event];
}

}  // namespace

ListenerTable& EventCenter::Table() {
  static ListenerTable* const table = new ListenerTable(NameOfEvent);
  return *table;
}
