// Shaders as programs of the graphics card. Private to this room.
#pragma once

#include "engine/draw/material.h"

namespace engine {

// What a draw call needs of its program and its texture's filter. Without a graphics card every pixel pays
// for all that they could do.
enum Needs {
  kTint = 1,     // flash, grey or freeze
  kClip = 2,     // by a mask with soft or round edges
  kSmaller = 4,  // shown smaller than its pixels: from the texture's smaller copy too
};
constexpr int kBackdropUnit = 1;  // of the texture that holds what lies behind a call

struct Program {
  unsigned handle = 0;
  struct Property {
    Name name;
    int place;
    unsigned type;
    int unit = -1;  // of a texture
  };
  std::vector<Property> properties;
  MaterialProperties defaults;
  int view, region, pixelSize, screenSize, clipArea, clipEdge, adds, time;
  bool looksBehind = false;
};

class Programs {
 public:
  Programs();
  Program& Of(Name shader, int needs);  // made at its first use

 private:
  static constexpr int kMixes = 4;  // of kTint and kClip
  std::unordered_map<std::string, std::array<std::unique_ptr<Program>, kMixes>> all;
};

// 0 if it can't be read, which is logged.
unsigned LinkProgram(const std::string& vertex, const std::string& fragment, const std::string& name);

}  // namespace engine
