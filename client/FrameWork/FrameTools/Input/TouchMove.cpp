#include "client/FrameWork/FrameTools/Input/TouchMove.h"

#include "engine/scene/Type.h"

COMPONENT(TouchMove, engine::Component)
