// The OpenGL context: of a window, or offscreen. Private to this room.
#pragma once

#include <memory>
#include <string>

namespace engine {

class Context {
 public:
  // Both return nullptr and log if no context can be created.
  static std::unique_ptr<Context> InWindow(const std::string& title, int width, int height);
  static std::unique_ptr<Context> Unseen();

  virtual ~Context() = default;
  virtual void Size(int&, int&) const {}  // of the window, in pixels
  virtual void Show() {}                  // swaps buffers
};

}  // namespace engine
