/*
 * Runs the picture phase of each frame: arranges the stage, frees pages after a change of scene,
 * and paints into the window if there is one. Without a window nothing is painted until someone
 * asks for pixels. Both ways go through Paint, which makes the context and the painter at first
 * need and skips a picture that is already complete.
 */
#include "engine/draw/screen.h"

#include <SDL2/SDL_image.h>

#include <chrono>

#include "engine/draw/context.h"
#include "engine/draw/overdraw.h"
#include "engine/draw/painter.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

Screen::Screen(ScreenOptions given)
    : width(given.width),
      height(given.height),
      stage(std::make_unique<Stage>(App().options.assets + "/sorting_layers.json")) {
  if (given.window) context = Context::InWindow(given.title, width, height);
  // If no window could be made, the screen goes on as one without.
  window = context != nullptr;
  if (window) Fit();
  App().On(Phase::Picture, Callback<>(this, &Screen::Draw));
  Scenes::Get().loaded.Add(this, [this](const std::string&) { stage->sceneBegan = Time().time; });
  Scenes::Get().leaving.Add(this, [this](const std::string&) {
    if (!stage->readsAhead) return;
    sceneChanged = true;
    waitsForPages = true;
    // Cleared while the old scene leaves, so that only later requests count when the next Draw
    // frees pages.
    for (const auto& page : Pictures::Pages()) page->wanted = false;
  });
}
Screen::~Screen() = default;

void Screen::Resize(int toWidth, int toHeight) {
  // With a window, its size decides, through Fit.
  if (window || (toWidth == width && toHeight == height)) return;
  width = toWidth;
  height = toHeight;
  resized.Raise();
}

// The largest part of the window that is no wider than 9 to 16.
void Screen::Fit() {
  int wide = 0, high = 0;
  context->Size(wide, high);
  if (wide <= 0 || high <= 0 || (wide == windowWidth && high == windowHeight)) return;
  windowWidth = wide;
  windowHeight = high;
  // A window of 1920 by 1080 gives a width of 607 and a `left` of 656; one of 400 by 900 is used
  // whole.
  width = std::min(wide, std::max(1, high * 9 / 16));
  height = high;
  left = (wide - width) / 2;
  resized.Raise();
}

// Window places count downwards from the top, these upwards from the bottom. Beside the picture x
// is negative or beyond the width.
Vec2 Screen::FromWindow(Vec2 place) const { return {place.x - left, height - place.y}; }

void Screen::Draw() {
  if (window) Fit();
  stage->readsAhead = window || painter;
  stage->Arrange();
  // Must follow Arrange, since the batch then holds the new scene's calls.
  if (std::exchange(sceneChanged, false)) FreeUnusedPages();
  counts = {stage->drawers, stage->seen, static_cast<int>(stage->batch.Calls().size()),
            stage->batch.VertexCount()};
  painted = false;
  // Leaving here keeps waitsForPages set, so the first picture that does get painted still waits
  // for its pages.
  if (!window || late) return;
  const auto start = std::chrono::steady_clock::now();
  if (!Paint(std::exchange(waitsForPages, false))) return;
  painter->Show(left, 0, windowWidth, windowHeight);
  context->Show();
  // Includes the copy to the window and context->Show, not the arranging above.
  paintSeconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// A page stays if the new scene's first picture shows it, or one of its drawers has asked for it.
void Screen::FreeUnusedPages() {
  for (const auto& page : Pictures::Pages()) {
    const auto shows = [&](const Batch::Call& call) { return call.texture == page.get(); };
    if (!page->wanted && std::ranges::none_of(stage->batch.Calls(), shows)) page->Free();
  }
}

float Screen::Overdraw() const { return OverdrawOf(*stage); }

bool Screen::Paint(bool whole) {
  if (painted) return true;
  if (!context && !failed) context = Context::Unseen();
  // Remembered, so that a context that can't be had is not tried for again at each call.
  failed = !context;
  if (failed) return false;
  if (!painter) painter = std::make_unique<Painter>();
  // Stays false if pages were missing, so another call in the same frame paints again. The result
  // is true even so, as there is a picture.
  painted = painter->Paint(*stage, width, height, whole);
  painter->TendPages(Pictures::Pages());
  return true;
}

std::vector<uint8_t> Screen::Pixels() { return Paint() ? painter->Pixels() : std::vector<uint8_t>(); }

static bool SavePng(std::vector<uint8_t> pixels, int width, int height, const std::string& path) {
  if (pixels.empty()) return false;
  // The surface borrows the pixels, so they must outlive it. Rows follow each other without
  // padding: 300 bytes for a width of 100.
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 24, width * 3, SDL_PIXELFORMAT_RGB24);
  const bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!saved) LogError("the picture can't be saved as " + path + ": " + SDL_GetError());
  return saved;
}

bool Screen::SavePicture(const std::string& path) { return SavePng(Pixels(), width, height, path); }

bool Screen::SaveView(const std::string& view, const std::string& path) {
  if (!Paint()) return false;
  int across = 0, down = 0;
  std::vector<uint8_t> pixels = painter->PixelsOf(view, across, down);
  // SavePng refuses empty pixels, so an unknown view gives false.
  if (pixels.empty()) LogError("no camera draws into '" + view + "'");
  return SavePng(std::move(pixels), across, down, path);
}

void Screen::TextureGone(const Texture& texture) {
  // A texture may go when there is no screen. Otherwise both the batch and the painter must drop
  // it, as they go by its address.
  if (!Exists()) return;
  Screen& screen = Get();
  if (screen.stage) screen.stage->batch.Forget(texture);
  if (screen.painter) screen.painter->Forget(texture);
}

}  // namespace engine
