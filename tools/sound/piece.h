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
  int takes = 1;     // of what is heard often: NAME, NAME_2, ...; each time the game plays one by chance
};

// What tells the takes of a sound apart, beside new noise.
struct Take {
  float pitch = 1, tail = 1;
};
inline Take take;

struct Pieces {
  Pieces(std::initializer_list<Piece> pieces) { All().insert(All().end(), pieces); }
  static std::vector<Piece>& All() {
    static std::vector<Piece> all;
    return all;
  }
};

}  // namespace synth
