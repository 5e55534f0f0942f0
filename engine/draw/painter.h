// The renderer: turns a stage's batch into pixels, by the programs and textures that programs.h and uploads.h
// keep on the graphics card. OpenGL draws nowhere else.
#pragma once

#include "engine/draw/programs.h"
#include "engine/draw/stage.h"
#include "engine/draw/uploads.h"

namespace engine {

class Painter {
 public:
  Painter();
  ~Painter();

  // `whole` reads missing atlas pages at once. Otherwise only some small ones: the others' pictures are left
  // out, which then gives false, and come as soon as a thread has read them, since a dialog that opens must
  // not hold up the game.
  bool Paint(const Stage& stage, int width, int height, bool whole);
  // Blits the rendered frame to the window at this offset.
  void Show(int left, int bottom, int windowWidth, int windowHeight);
  // Rows from the top, 3 bytes a pixel.
  std::vector<uint8_t> Pixels() { return Read(picture); }
  // The same of a camera's render target, with its size; empty if no camera draws into one of that name.
  std::vector<uint8_t> PixelsOf(const std::string& view, int& width, int& height);
  // Called after each picture: begins to read the pages that it lacked, uploads some that are read (few at a
  // time keep frame times even), and frees those that were not shown for long.
  void TendPages(const std::vector<std::unique_ptr<Texture>>& pages) { uploads.TendPages(pages); }
  void Forget(const Texture& texture) { uploads.Forget(texture); }

 private:
  struct SweepProgram {  // works on a whole target
    unsigned handle = 0;
    int step = 0;
  };
  struct Target {
    int width = 0, height = 0;
    unsigned frame = 0, color = 0, depth = 0;
  };
  // The topmost quad that darkens all below it, as a dialog does. Without a graphics card what it covers is
  // painted at half the width and height: that is hardly seen, and costs a quarter.
  struct Shade {
    const Stage::View* view = nullptr;  // nullptr: there is none
    const Batch::Call* call = nullptr;
    int quad = 0;
  };
  static std::vector<uint8_t> Read(const Target& target);
  void Fit(Target& target, int width, int height, bool deep);
  void Drop(Target& target);
  void Upload(const Batch& batch);
  bool HidesAll(const Batch& batch, const Batch::Call& call, const Stage::View& view) const;
  Shade FindShade(const Stage& stage) const;
  static Rect Aim(const Target& target, const Stage::View& view);
  static void Copy(const Target& from, const Target& to);
  void PaintCall(const Batch& batch, const Batch::Call& call, const Stage::View& view, const Target& target);
  void PaintView(const Batch& batch, const Stage::View& view, Target*& target, int from, int past);
  void Use(Program& program, const DrawState& state, const Batch::Call& call, const Stage::View& view,
           const Target& target);
  void Bloom(const Target& target, float strength);
  void Sweep(const SweepProgram& program, const Target& from, const Target& to, Vec3 step);

  Programs programs;
  Uploads uploads;
  SweepProgram takeBright, smear, addLight;        // bloom
  std::unordered_map<std::string, Target> asides;  // render targets of cameras
  Target picture, backdrop, small, smaller;
  bool isSoftware = false;  // there is no graphics card
  Shade shade;              // of this picture
  Target shaded;            // what lies below it
  unsigned white = 0, layout = 0, vertices = 0, quads = 0, triangles = 0, empty = 0;
  int quadCount = 0;
};

}  // namespace engine
