#include "engine/base/Object.h"

#include <stdexcept>

void engine::ThrowNullRef() { throw std::logic_error("a Ref is null, or its object was destroyed"); }
