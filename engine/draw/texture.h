// Textures: pixels that pictures are cut from. They are uploaded to the GPU when first drawn, so everything
// else works without one.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture {
 public:
  enum class Kind {
    Color,     // 4 bytes a pixel: red, green, blue, alpha, not multiplied by it
    Coverage,  // 1 byte a pixel: white with this alpha. For glyphs
  };
  // Empty and transparent, to be filled with Write.
  Texture(int width, int height, Kind kind = Kind::Color);
  // PNG or JPEG. The file is read at its first use; a broken one is logged and shows the placeholder.
  static std::unique_ptr<Texture> FromFile(std::string path);
  // Decodes an image file in memory, e.g. a download; nullptr if it is not an image.
  static std::unique_ptr<Texture> FromBytes(std::string_view file);
  static std::unique_ptr<Texture> Mark();  // the placeholder for missing pictures
  Texture(const Texture&) = delete;
  ~Texture();

  int Width() const { return Read(), width; }
  int Height() const { return Read(), height; }
  // Rows from the top, one after another.
  void Write(int x, int y, int width, int height, const uint8_t* pixels);

  // Preloading and unloading, for textures made by FromFile.
  void ReadAhead();  // decodes on another thread, so that the first use does not stall a frame
  void Free();       // frees CPU and GPU memory; the next use reads the file again
  bool Loaded() const { return width > 0 || ahead; }  // or being preloaded
  bool wanted = false;                                // ReadAhead was called since the scene changed

  bool smooth = true;     // linear filtering
  bool repeats = false;   // wrap mode: repeat, else clamp
  bool enlarged = false;  // always shown larger than its pixels: it needs no smaller copies
  int pagePixels = 0;     // of an atlas page: how many it has, known before it is read

 private:
  friend class Painter;
  friend class Uploads;
  struct Ahead;
  Texture();
  void Read() const;
  bool ReadyAhead() const;

  std::string path;  // of its file, if it has one
  mutable std::unique_ptr<Ahead> ahead;
  mutable int width = 0, height = 0;
  mutable Kind kind = Kind::Color;
  mutable std::vector<uint8_t> pixels;           // a file's pixels are freed after the upload
  mutable int changedFrom = 0, changedPast = 0;  // dirty rows, not yet uploaded
  mutable unsigned handle = 0;                   // OpenGL texture name
  bool camera = false;                           // a camera's render target
};

}  // namespace engine
