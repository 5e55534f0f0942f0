// The character's weapons. They sound all through a run, so they are short and soft.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Each entry pairs a name with a function that builds the sound when called, so a weapon can be
// retuned without touching the others. The fields must stay in the order their struct declares
// them, as C++ asks of named initialisers.
const Pieces weapons{
    {"weapon_card",
     [] {
       // With a single note there is nothing to space out, hence a step of 0. It starts at 0.02,
       // just as the rush's attack ends.
       return Made(
           0.16f,
           Rush{.from = 2500, .to = 7000, .seconds = 0.1f, .resonance = 0.6f, .low = false, .attack = 0.02f},
           Chime{.notes = {93}, .step = 0, .ring = 0.1f, .at = 0.02f, .loud = 0.08f});
     },
     -27, 4},
    {"weapon_shell",
     [] {
       return Made(0.35f,
                   Slide{.from = 260, .to = 48, .seconds = 0.3f, .pulse = 1, .drive = 2.5f, .loud = 0.8f},
                   Rush{.from = 3200, .to = 200, .seconds = 0.2f, .drive = 1.5f});
     },
     -22, 4},
    {"weapon_blade",
     [] {
       // The rush climbs while the quieter slide drops under it and lasts 0.04 seconds longer.
       return Made(
           0.32f,
           Rush{.from = 700, .to = 5200, .seconds = 0.26f, .resonance = 0.55f, .low = false, .attack = 0.09f},
           Slide{.from = 190,
                 .to = 110,
                 .seconds = 0.3f,
                 .pulse = 0,
                 .attack = 0.07f,
                 .loud = 0.3f,
                 .width = 4});
     },
     -24, 4},
    {"weapon_glove",
     [] {
       // Two slides start together: a soft one rises for 0.18 seconds, and a louder one drops and
       // is gone after 0.1.
       return Made(0.2f,
                   Slide{.from = 320,
                         .to = 900,
                         .seconds = 0.18f,
                         .pulse = 0.3f,
                         .bright = 3,
                         .loud = 0.25f,
                         .width = 3},
                   Slide{.from = 170, .to = 60, .seconds = 0.1f, .pulse = 1, .loud = 0.6f});
     },
     -26, 4},
    {"weapon_plasma",
     [] {
       // The rush stops at 0.2, which leaves the last 0.1 seconds to the slide.
       return Made(
           0.32f,
           Slide{.from = 2200, .to = 240, .seconds = 0.3f, .curve = 4, .pulse = 0, .bright = 3, .width = 5},
           Rush{.from = 6000, .to = 1500, .seconds = 0.2f, .resonance = 0.8f, .low = false, .loud = 0.15f});
     },
     -25, 4},
};

}  // namespace
}  // namespace synth
