// SamuraiZ: a war drum, a temple bell, plucked strings and steel.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// One stroke is two layers that start together at `at`: a slide sinking from 150 to 52 and a much
// shorter, brighter rush. `loud` scales both, so their balance is the same at each strength:
// WarDrum{0.9f, 0.9f} plays the slide at 0.9 and the rush at 1.44.
struct WarDrum {
  float at, loud;
  void Play(Stereo& out) const {
    Slide{.from = 150, .to = 52, .seconds = 0.5f, .curve = 8, .pulse = 1, .drive = 2, .at = at, .loud = loud}
        .Play(out);
    Rush{.from = 2600,  // the sticks on its rim, which small speakers play as well
         .to = 1300,
         .seconds = 0.09f,
         .resonance = 0.5f,
         .low = false,
         .at = at,
         .loud = 1.6f * loud}
        .Play(out);
  }
};

const Pieces samuraiZ{
    {"samurai_drums",
     [] {
       // The gaps between strokes shrink from 0.36 s to 0.24, 0.16 and 0.14, and an extra rush
       // joins the loudest one at 0.9. That stroke's slide runs until 1.4 s, inside the 1.6 given.
       return InRoom(
           Made(1.6f, WarDrum{0, 0.6f}, WarDrum{0.36f, 0.6f}, WarDrum{0.6f, 0.5f}, WarDrum{0.76f, 0.6f},
                WarDrum{0.9f, 0.9f}, Rush{.from = 2500, .to = 300, .seconds = 0.1f, .at = 0.9f}),
           1.2f, 0.35f);
     },
     -15},
    {"samurai_bell",
     [] {
       // By Frequency, 45 is 110 Hz and 57.2 about 222.6 Hz; a round 57 would make a plain octave.
       return InRoom(
           Made(2.8f, Chime{.notes = {45, 57.2f}, .step = 0.005f, .ring = 2.2f, .ratio = 1.41f, .bend = 2}),
           2, 0.4f);
     },
     -18},
    {"samurai_bloom",
     [] {
       return InRoom(
           Made(1.f,
                Chime{.notes = {69, 70, 74, 76, 81}, .step = 0.05f, .ring = 0.4f, .ratio = 1, .bend = 2.5f}),
           0.9f, 0.35f);
     },
     -19},
    {"samurai_draw",
     [] {
       // The chime waits until 0.26 s, just after the rush's attack of 0.25.
       return InRoom(Made(1.1f,
                          Rush{.from = 3000,
                               .to = 10000,
                               .seconds = 0.35f,
                               .resonance = 0.8f,
                               .low = false,
                               .attack = 0.25f},
                          Chime{.notes = {101, 106},
                                .step = 0.01f,
                                .ring = 0.7f,
                                .ratio = 3.3f,
                                .at = 0.26f,
                                .loud = 0.2f}),
                     0.8f, 0.3f);
     },
     -20},
    {"samurai_cut",
     [] {
       // Chime and drum share the start 0.04, just behind the rush's attack of 0.03, so move them
       // together.
       return InRoom(Made(0.9f,
                          Rush{.from = 11000,
                               .to = 900,
                               .seconds = 0.25f,
                               .resonance = 0.5f,
                               .low = false,
                               .attack = 0.03f,
                               .drive = 3},
                          Chime{.notes = {96}, .step = 0, .ring = 0.5f, .ratio = 3.3f, .at = 0.04f},
                          WarDrum{0.04f, 0.6f}),
                     0.8f, 0.3f);
     },
     -15, 4},
};

}  // namespace
}  // namespace synth
