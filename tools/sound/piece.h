// The sounds that can be made. Each .cpp in this folder lists its own:
//
//   const Pieces drones{{"drone_shot", [] { return Made(0.2f, Slide{900, 300, 0.15f}); }, -24}};
#pragma once

#include <functional>

#include "tools/sound/synth.h"

namespace synth {

struct Piece {
  std::string name;
  std::function<Stereo()> make;
  float loud = -16;  // LUFS: a piece's whole, an effect's loudest moment
};

struct Pieces {
  Pieces(std::initializer_list<Piece> pieces) { All().insert(All().end(), pieces); }
  static std::vector<Piece>& All() {
    static std::vector<Piece> all;
    return all;
  }
};

}  // namespace synth
