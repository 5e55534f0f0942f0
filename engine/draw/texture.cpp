/*
 * Turns image files into RGBA pixels multiplied by alpha, at their first use or ahead of it on
 * another thread. A width of 0 marks a file texture as unread: Read fills it, taking over the
 * thread's result if there is one, and Free sets it back. Write changes pixels in memory and
 * widens a range of dirty rows for a later upload.
 */
#include "engine/draw/texture.h"

#include <SDL2/SDL_image.h>

#include <future>

#include "engine/draw/screen.h"
#include "engine/value/log.h"

namespace engine {

namespace {

struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> bytes;
};

// So that nothing dark shows between a picture and its empty surroundings.
void MultiplyByAlpha(uint8_t* pixels, size_t bytes) {
  for (uint8_t* pixel = pixels; pixel < pixels + bytes; pixel += 4) {
    const unsigned alpha = pixel[3];
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
    for (int part = 0; part < 3; ++part) pixel[part] = (pixel[part] * alpha + 127) / 255;
  }
}

// Takes over the surface and frees it on success and failure alike. nullptr gives an empty result.
std::optional<Pixels> Decoded(SDL_Surface* read) {
  if (!read) return {};
  Pixels pixels{read->w, read->h, std::vector<uint8_t>(size_t(read->w) * read->h * 4)};
  // This surface only borrows the vector's memory, so the blit converts straight into it and
  // freeing the surface leaves the bytes alone.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), read->w, read->h, 32,
                                                            read->w * 4, SDL_PIXELFORMAT_RGBA32);
  // With blending on, the blit would mix the colors into the empty target instead of copying them
  // with their alpha.
  SDL_SetSurfaceBlendMode(read, SDL_BLENDMODE_NONE);
  const bool copied = surface && SDL_BlitSurface(read, nullptr, surface, nullptr) == 0;
  SDL_FreeSurface(surface);
  SDL_FreeSurface(read);
  if (!copied) return {};
  MultiplyByAlpha(pixels.bytes.data(), pixels.bytes.size());
  return pixels;
}

// What is seen where something is missing: magenta and black squares.
Pixels LoudMark() {
  Pixels pixels{8, 8, std::vector<uint8_t>(8 * 8 * 4)};
  for (int i = 0; i < 64; ++i) {
    // The squares are 4 pixels wide: pixel 0 is loud, 4 is dark, and 36, one square down and
    // right, is loud again.
    const bool loud = ((i % 8 / 4) ^ (i / 32)) == 0;
    const uint8_t color[] = {uint8_t(loud ? 255 : 20), 0, uint8_t(loud ? 255 : 20), 255};
    std::memcpy(&pixels.bytes[i * 4], color, 4);
  }
  return pixels;
}

}  // namespace

struct Texture::Ahead {
  std::future<std::optional<Pixels>> pixels;
};

Texture::Texture() = default;
Texture::Texture(int width, int height, Kind kind)
    : width(width),
      height(height),
      kind(kind),
      pixels(size_t(width) * height * (kind == Kind::Color ? 4 : 1)) {}

std::unique_ptr<Texture> Texture::FromFile(std::string path) {
  std::unique_ptr<Texture> texture(new Texture);
  texture->path = std::move(path);
  return texture;
}
// It has no path, so ReadAhead and Free leave its pixels alone.
std::unique_ptr<Texture> Texture::Mark() {
  Pixels mark = LoudMark();
  auto texture = std::make_unique<Texture>(mark.width, mark.height);
  texture->pixels = std::move(mark.bytes);
  texture->smooth = false;
  return texture;
}
std::unique_ptr<Texture> Texture::FromBytes(std::string_view file) {
  std::optional<Pixels> read =
      Decoded(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1));
  if (!read) return nullptr;
  auto texture = std::make_unique<Texture>(read->width, read->height);
  texture->pixels = std::move(read->bytes);
  return texture;
}

Texture::~Texture() { Screen::TextureGone(*this); }

void Texture::ReadAhead() {
  // Set even if the pixels are there already, since it also keeps TendPages from freeing the page.
  wanted = true;
  if (Loaded() || path.empty()) return;
  IMG_Init(IMG_INIT_PNG);  // its first call is not safe beside others
  // The thread gets a copy of the path and touches nothing of the texture. Destroying the future
  // waits for the thread to end.
  ahead = std::make_unique<Ahead>(
      std::async(std::launch::async, [file = path] { return Decoded(IMG_Load(file.c_str())); }));
}

bool Texture::ReadyAhead() const {
  return ahead && ahead->pixels.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void Texture::Free() {
  if (!Loaded() || path.empty()) return;
  // Must come before the handle is reset below.
  Screen::TextureGone(*this);
  ahead.reset();
  pixels = std::vector<uint8_t>();
  width = height = 0;
  handle = 0;
}

void Texture::Read() const {
  if (width > 0 || path.empty()) return;
  // Waits if the thread is still decoding. The exchange empties `ahead`, as a future gives its
  // result only once.
  std::optional<Pixels> read = ahead ? std::exchange(ahead, nullptr)->pixels.get() : std::nullopt;
  if (!read) read = Decoded(IMG_Load(path.c_str()));  // on this thread a failure can be told
  if (!read) {
    LogError(path + " can't be read as a picture: " + SDL_GetError());
    // The placeholder also sets a width, so a broken file isn't tried again at each use.
    read = LoudMark();
  }
  width = read->width;
  height = read->height;
  pixels = std::move(read->bytes);
}

void Texture::Write(int x, int y, int columns, int rows, const uint8_t* from) {
  Read();
  // Checked before anything is copied, so a rejected write changes nothing.
  if (x < 0 || y < 0 || x + columns > width || y + rows > height) {
    throw std::out_of_range("pixels beyond the edge of a texture");
  }
  const size_t pixel = kind == Kind::Color ? 4 : 1;
  for (int row = 0; row < rows; ++row) {
    uint8_t* to = &pixels[(size_t(y + row) * width + x) * pixel];
    std::memcpy(to, from + row * columns * pixel, columns * pixel);
    if (kind == Kind::Color) MultiplyByAlpha(to, columns * pixel);
  }
  // changedPast 0 means that no row is dirty. Writing rows 2 to 3 and then 10 to 11 leaves the
  // range 2 to 12, with the rows between.
  changedFrom = changedPast == 0 ? y : std::min(changedFrom, y);
  changedPast = std::max(changedPast, y + rows);
}

}  // namespace engine
