#pragma once

#include <SDL.h>

#include "engine/draw/Renderer.h"

namespace engine {

struct SystemWindow {
  SDL_Window* window = nullptr;
  SDL_Renderer* target = nullptr;
};

// Internal: opens the renderer's window. Throws when there is no screen.
SystemWindow OpenWindow(const WindowOptions& options);

}  // namespace engine
