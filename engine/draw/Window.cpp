#include "engine/draw/Window.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/draw/Font.h"

namespace engine {

namespace {

void CheckScreen(bool works) {
  if (!works) throw std::runtime_error(std::string("there is no screen to draw on: ") + SDL_GetError());
}

Vector2 FitDesktop(Vector2 size) {
  constexpr int frame = 64;  // room for the title bar and the border
  SDL_Rect desktop;
  if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return size;
  return size *
         std::min({1.0f, static_cast<float>(desktop.w) / size.x, static_cast<float>(desktop.h - frame) / size.y});
}

// Empty when the system can't make such a window.
SystemWindow OpenHidden(const std::string& title, Vector2 size, bool isSoftware) {
  // What the processor paints reaches a Wayland window only through OpenGL.
  const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
  if (isSoftware && !isWayland) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_Window* window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                       static_cast<int>(size.y), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
  if (!window) return {};
  SDL_Renderer* target = SDL_CreateRenderer(window, -1, isSoftware ? SDL_RENDERER_SOFTWARE : 0);
  if (target) return {window, target};
  SDL_DestroyWindow(window);
  return {};
}

// Without a graphics chip OpenGL runs on the processor, at several times the cost of SDL's software renderer.
bool IsEmulatedOpenGL(SDL_Renderer* target) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(target, &info) != 0 || !std::string_view(info.name).starts_with("opengl")) return false;
  constexpr unsigned glRenderer = 0x1F01;
  const auto glGetString = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* name = glGetString ? glGetString(glRenderer) : nullptr;
  constexpr std::string_view emulators[] = {"llvmpipe", "softpipe", "Software", "SwiftShader"};
  return name && std::ranges::any_of(emulators, [&](std::string_view emulator) {
           return std::string_view(name).find(emulator) != std::string_view::npos;
         });
}

void SetIcon(SDL_Window* window, const std::string& emoji) {
  const auto picture = emoji.empty() ? nullptr : Font{54, false, 0}.DrawEmoji(emoji);
  if (!picture) return;
  const Texture& texture = *picture->texture;
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(texture.Pixels().data()), texture.width,
                                                         texture.height, 32, texture.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

}  // namespace

SystemWindow OpenWindow(const WindowOptions& options) {
  if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  CheckScreen(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0);
  SDL_StopTextInput();  // SDL begins with it, and an input method would compose where there is no field
  // Without a display SDL takes this driver by itself, and the game would run unseen.
  const bool isUnseen =
      !SDL_GetHint(SDL_HINT_VIDEODRIVER) && SDL_GetCurrentVideoDriver() == std::string_view("offscreen");
  if (isUnseen) throw std::runtime_error("there is no screen to draw on");
  const Vector2 size = options.headless ? options.size : FitDesktop(options.size);
  SystemWindow opened = OpenHidden(options.title, size, options.headless);
  CheckScreen(opened.target);
  if (!SDL_GetHint(SDL_HINT_RENDER_DRIVER) && IsEmulatedOpenGL(opened.target)) {
    const SystemWindow software = OpenHidden(options.title, size, true);
    if (software.target) {
      SDL_DestroyRenderer(opened.target);
      SDL_DestroyWindow(opened.window);
      opened = software;
    }
  }
  if (!options.headless) {
    SDL_SetWindowMinimumSize(opened.window, 270, 480);
    SetIcon(opened.window, options.icon);
  }
  SDL_ShowWindow(opened.window);
  return opened;
}

}  // namespace engine
