// Textures: pixels that pictures are cut from. They reach the graphics card when they are first drawn, so
// that without one everything else still works.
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
  // PNG or JPEG. The file is read at its first use; a broken one gives one log line and the loud mark.
  static std::unique_ptr<Texture> FromFile(std::string path);
  // Also of a downloaded file; nullptr if it is none.
  static std::unique_ptr<Texture> FromBytes(std::string_view file);
  static std::unique_ptr<Texture> Mark();  // shown in place of what is missing
  Texture(const Texture&) = delete;
  ~Texture();

  int Width() const { return Read(), width; }
  int Height() const { return Read(), height; }
  // Rows from the top, one after another.
  void Write(int x, int y, int width, int height, const uint8_t* pixels);

  // For those of a file.
  void ReadAhead();  // another thread decodes it, so that its first use does not stall a picture
  void Free();       // its memory, also on the graphics card; the next use reads the file again
  bool Loaded() const { return width > 0 || ahead; }  // or on its way
  bool wanted = false;                                // ReadAhead was called since the scene changed

  bool smooth = true;    // between pixels
  bool repeats = false;  // beyond its edges, else the edge goes on

 private:
  friend class Painter;
  struct Ahead;
  Texture();
  void Read() const;
  bool ReadyAhead() const;

  std::string path;  // of its file, if it has one
  mutable std::unique_ptr<Ahead> ahead;
  mutable int width = 0, height = 0;
  mutable Kind kind = Kind::Color;
  mutable std::vector<uint8_t> pixels;           // those of a file go once the graphics card has them
  mutable int changedFrom = 0, changedPast = 0;  // rows that it lacks
  mutable unsigned handle = 0;                   // its name there
  bool camera = false;                           // drawn by a camera
};

}  // namespace engine
