// Matrix Ray: the bat's cry and wings, the fusion of the two bodies, and the machine that comes of it.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Builds a creature's cries, wing beats and machine noises, with two small helpers that return a
// ready slide for a start time and a pitch. The recipes string several of these together to make a
// phrase, so the spacing of the start times against the helpers' fixed lengths decides whether the
// calls run into each other. Here a squeak falls to 0.55 of its pitch, nearly an octave, in 0.2 s.
Slide Squeak(float at, float pitch) {
  return {.from = pitch,
          .to = pitch * 0.55f,
          .seconds = 0.2f,
          .pulse = 0.25f,
          .bright = 3,
          .attack = 0.02f,
          .drive = 2,
          .at = at,
          .width = 5};
}

// One syllable of a machine's laughter.
Slide Cackle(float at, float pitch) {
  // Falls by about half an octave: 150 ends at 105.
  return {.from = pitch,
          .to = pitch * 0.7f,
          .seconds = 0.24f,
          .pulse = 0.15f,
          .bright = 11,
          .attack = 0.03f,
          .drive = 5,
          .at = at,
          .width = 8};
}

const Pieces matrixRay{
    {"ray_screech",
     [] {
       // Starts 0.13 to 0.16 s apart are shorter than a squeak's 0.2 s, so the cries overlap.
       // Three climb and the last drops.
       return InRoom(
           Made(1.2f, Squeak(0, 2600), Squeak(0.13f, 3000), Squeak(0.26f, 3400), Squeak(0.42f, 2200)), 1.1f,
           0.5f);
     },
     -20},
    {"ray_flap",
     [] {
       return Made(
           0.5f, Rush{.from = 900, .to = 150, .seconds = 0.2f, .attack = 0.05f},
           Rush{.from = 800, .to = 140, .seconds = 0.2f, .attack = 0.05f, .at = 0.24f, .loud = 0.35f});
     },
     -29},
    {"ray_servo",
     [] {
       // The click starts at 0.28 s, just before the 0.3 s slide stops, so the motor seems to
       // lock.
       return Made(
           0.45f, Slide{.from = 180, .to = 520, .seconds = 0.3f, .pulse = 0.2f, .attack = 0.1f, .loud = 0.2f},
           Rush{.from = 4000, .to = 900, .seconds = 0.07f, .resonance = 0.6f, .low = false, .at = 0.28f});
     },
     -26},
    {"ray_fusion",
     [] {
       // One slide climbs four octaves to 880 while the other sinks an octave to 890, so two
       // voices close in on almost one pitch.
       return Made(
           1.6f,
           Slide{
               .from = 55, .to = 880, .seconds = 1.6f, .curve = 0.3f, .pulse = 0, .attack = 1.3f, .drive = 3},
           Slide{.from = 1760,
                 .to = 890,
                 .seconds = 1.6f,
                 .curve = 0.3f,
                 .pulse = 0.5f,
                 .attack = 1.3f,
                 .loud = 0.15f},
           Rush{.from = 200,
                .to = 7000,
                .seconds = 1.6f,
                .resonance = 0.8f,
                .low = false,
                .attack = 1.4f,
                .loud = 0.25f});
     },
     -16},
    {"ray_laugh",
     [] {
       // Steps of 0.22 s under syllables of 0.24 s join the laugh up; the last waits 0.24 s and so
       // stands apart.
       return InRoom(Made(1.7f, Cackle(0, 150), Cackle(0.22f, 140), Cackle(0.44f, 126), Cackle(0.66f, 112),
                          Cackle(0.9f, 92)),
                     1.5f, 0.5f);
     },
     -15},
};

}  // namespace
}  // namespace synth
