// Where the graphics library draws to: a window, or nowhere. Private to this room.
#pragma once

#include <memory>
#include <string>

namespace engine {

class Context {
 public:
  // nullptr, with a log line, if there is none to be had.
  static std::unique_ptr<Context> InWindow(const std::string& title, int width, int height);
  static std::unique_ptr<Context> Unseen();

  virtual ~Context() = default;
  virtual void Size(int&, int&) const {}  // of the window, in pixels
  virtual void Show() {}                  // what was drawn
};

}  // namespace engine
