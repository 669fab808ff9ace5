#pragma once

#include "server/player/Feature.h"

namespace server {

// Forgets a show that was started and never settled. It costs only its gifts and its boost.
void DropRunningShow(Context& context);

}  // namespace server
