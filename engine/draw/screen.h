// The screen: a window, or only its size. Everything but the pixels is the same without one.
//
//   game.Add<Screen>(ScreenOptions{.window = true});     draws every tick
//   game.Add<Screen>();                                  draws when somebody asks for the picture
//
// The screen is 720 interface units wide and 1280 or more high; a wider window gets bars at its sides.
#pragma once

#include <memory>
#include <vector>

#include "engine/event/event.h"
#include "engine/event/service.h"
#include "engine/math/vec.h"

namespace engine {

class Context;
class Painter;
class Stage;
class Texture;

struct ScreenOptions {
  int width = 720, height = 1280;  // in pixels
  bool window = false;
  std::string title = "Starveil";
};

class Screen : public Service<Screen> {
 public:
  explicit Screen(ScreenOptions options = {});
  ~Screen() override;

  // In pixels, without bars.
  int Width() const { return width; }
  int Height() const { return height; }
  // In interface units.
  Vec2 Size() const { return {720, 720.f * height / width}; }
  // What notches and gesture bars leave free, in interface units from the lower left corner.
  Rect SafeArea() const { return {0, safeBottom, 720, Size().y - safeBottom - safeTop}; }
  float safeTop = 0, safeBottom = 0;
  Event<> resized;
  bool HasWindow() const { return window; }
  bool late = false;  // set on catch-up ticks: no frame is rendered
  // The next frame waits for atlas pages that are still being read; others are painted without them. Set for
  // a scene's first frame and for the loading screen's.
  bool waitsForPages = true;
  void Resize(int width, int height);  // headless only; a window is resized by its user
  // From a place in the window, as touches have it (pixels, y downwards), to pixels of the screen, y upwards.
  Vec2 FromWindow(Vec2 place) const;

  // Saves the last frame as a PNG file. On failure logs and returns false.
  bool SavePicture(const std::string& path);
  // The same for what a camera draws into the picture of this name.
  bool SaveView(const std::string& view, const std::string& path);
  // The last frame: rows from the top, 3 bytes a pixel; empty without OpenGL.
  std::vector<uint8_t> Pixels();

  struct Counts {
    int drawers = 0, seen = 0, calls = 0, vertices = 0;
  };
  // Statistics of the last frame.
  Counts counts;
  float Overdraw() const;  // how many times each pixel was painted, on average; bloom apart
  double PaintSeconds() const { return paintSeconds; }  // in the window

  static void TextureGone(const Texture& texture);  // called when a texture is freed

 private:
  void Draw();
  bool Paint(bool whole = true);
  void Fit();
  void FreeUnusedPages();

  int width, height;
  int windowWidth = 0, windowHeight = 0, left = 0;
  bool window = false, painted = false, failed = false;
  bool sceneChanged = false;
  double paintSeconds = 0;
  std::unique_ptr<Stage> stage;
  std::unique_ptr<Context> context;
  std::unique_ptr<Painter> painter;
};

}  // namespace engine
