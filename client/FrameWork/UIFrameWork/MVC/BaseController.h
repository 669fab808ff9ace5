#pragma once

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"

// A feature's one controller: it owns the model and knows the present view.
template <class T>
class BaseController : public Singleton<T> {};
