#include "client/Scripts/Network/NetWorkNeeds.h"

NetWorkNeeds& NetWorkNeeds::Instance() {
  static auto& needs = *new NetWorkNeeds;
  return needs;
}
