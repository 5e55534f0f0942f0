// What is made: names of files and how they come about.
#pragma once

#include <functional>

#include "tools/sound/synth.h"

namespace synth {

struct Piece {
  std::string name;
  std::function<Stereo()> make;
  float loud = -16;  // LUFS: a piece's whole, an effect's loudest moment
};

std::vector<Piece> Music();
std::vector<Piece> Effects();

}  // namespace synth
