/*
 * Opens an OpenGL ES 3 context, either in an SDL window or through EGL with no surface at all.
 * Each factory fills a half-built object step by step and hands it out only after the last step
 * has worked. On failure that object is destroyed on return, so the destructors must cope with
 * handles that were not yet created.
 */
#include "engine/draw/context.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <SDL2/SDL.h>

#include "engine/value/log.h"

namespace engine {

namespace {

struct WindowContext : Context {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;

  ~WindowContext() override {
    // The context goes before the window it draws to, and the video system last.
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  void Size(int& width, int& height) const override { SDL_GL_GetDrawableSize(window, &width, &height); }
  void Show() override { SDL_GL_SwapWindow(window); }
};

// Without a window Size leaves its arguments unchanged and Show does nothing.
struct UnseenContext : Context {
  EGLDisplay display = EGL_NO_DISPLAY;
  EGLContext context = EGL_NO_CONTEXT;

  ~UnseenContext() override {
    // EGL puts off destroying a context while it is current, so it is released first.
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    if (context != EGL_NO_CONTEXT) eglDestroyContext(display, context);
  }
};

}  // namespace

std::unique_ptr<Context> Context::InWindow(const std::string& title, int width, int height) {
  auto made = std::make_unique<WindowContext>();
  // The message is read before the half-built object is destroyed, as its clean-up calls SDL
  // again.
  const auto failed = [&] {
    LogError(std::string("there is no window: ") + SDL_GetError());
    return nullptr;
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return failed();
  // SDL needs these attributes before the window is created.
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) == 0 && room.h > 100 && height > room.h - 40) {
    // Width first, as it needs the old height: 720 by 1280 in a room 1040 high becomes 562 by
    // 1000.
    width = width * (room.h - 40) / height;
    height = room.h - 40;
  }
  made->window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!made->window) return failed();
  made->context = SDL_GL_CreateContext(made->window);
  if (!made->context) return failed();
  // Asks buffer swaps to wait for the display's refresh.
  SDL_GL_SetSwapInterval(1);
  return made;
}

std::unique_ptr<Context> Context::Unseen() {
  auto made = std::make_unique<UnseenContext>();
  made->display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
  const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT,
                           EGL_NONE};
  const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
  EGLConfig config = nullptr;
  EGLint count = 0;
  // eglChooseConfig also succeeds when nothing matches, hence the count. A failure here leaves the
  // context empty for the check below.
  if (eglInitialize(made->display, nullptr, nullptr) && eglBindAPI(EGL_OPENGL_ES_API) &&
      eglChooseConfig(made->display, wanted, &config, 1, &count) && count > 0) {
    made->context = eglCreateContext(made->display, config, EGL_NO_CONTEXT, version);
  }
  if (made->context == EGL_NO_CONTEXT ||
      !eglMakeCurrent(made->display, EGL_NO_SURFACE, EGL_NO_SURFACE, made->context)) {
    LogError("there is no graphics library to draw pictures with");
    return nullptr;
  }
  return made;
}

}  // namespace engine
