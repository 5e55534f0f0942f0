// The tricks of special enemies: each is heard before or as it happens.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// The parts here are plain values with their own start time, so one sound can use several.
Slide Beep(float at) {
  return {.from = 880, .to = 860, .seconds = 0.11f, .bright = 3, .at = at, .loud = 0.3f};
}
Slide Bubble(float pitch, float at) {
  return {.from = pitch, .to = pitch * 2.4f, .seconds = 0.09f, .curve = 1, .pulse = 1, .at = at};
}
Rush Crack(float at) {
  return {.from = 6000, .to = 1200, .seconds = 0.05f, .resonance = 0.6f, .low = false, .at = at};
}

// Each entry holds a function that makes its sound when called. Where values stand without names,
// they follow the order of the fields in Slide, Rush or Chime, so a field put in between would
// shift them.
const Pieces kSpecials{
    {"special_warn", [] { return InRoom(Made(0.6f, Beep(0), Beep(0.16f)), 0.5f, 0.2f); }, -24},
    {"special_charge",
     [] {
       // Both parts climb for the whole 1.2 s.
       return Made(1.2f, Slide{160, 1300, 1.2f, 0.4f, 0, 4, 0.9f}, Rush{400, 6000, 1.2f, 0.7f, false, 1, 1});
     },
     -24},
    {"special_beam",
     [] {
       return Made(1.8f, Slide{420, 110, 1.8f, 9, 0, 9, 0.01f, 3}, Rush{5000, 1800, 1.8f, 0.6f, false});
     },
     -21},
    {"special_rush",
     [] {
       return Made(1.2f, Rush{200, 2600, 1.2f, 0.4f, true, 0.6f, 3, 2},
                   Slide{60, 190, 1.2f, 0.6f, 0, 5, 0.5f});
     },
     -23},
    {"special_heal",
     [] {
       // A C major chord going up: C5, E5, G5, C6.
       return InRoom(Made(1.3f, Chime{{72, 76, 79, 84}, 0.07f, 0.7f}), 1.3f, 0.5f);
     },
     -24},
    {"special_cloak",
     [] {
       return InRoom(
           Made(1, Slide{1500, 240, 0.6f, 1.5f, 1, 5, 0.1f}, Rush{8000, 900, 0.6f, 0.8f, false, 0.15f}), 1,
           0.5f);
     },
     -25},
    {"special_lay",
     [] {
       // The bubble rises from 220 to 528 and starts at 0.1 s, before the slide has ended at 0.16.
       return Made(0.3f, Slide{520, 130, 0.16f, 3, 1}, Bubble(220, 0.1f));
     },
     -24},
    {"special_hatch",
     [] {
       // Each crack lasts 0.05 s, so the third overlaps the second. The slide's last value is its
       // start: 0.14 s, as the third crack ends.
       return Made(0.6f, Crack(0), Crack(0.06f), Crack(0.1f),
                   Slide{700, 1900, 0.3f, 2, 0.3f, 3, 0.03f, 0, 0.14f});
     },
     -23},
    {"special_spit",
     [] {
       // Bubbles last 0.09 s, so the second starts just before the first ends, and the third as
       // the second ends.
       return Made(0.45f, Rush{900, 4200, 0.3f, 0.6f, false}, Bubble(300, 0), Bubble(420, 0.08f),
                   Bubble(260, 0.17f));
     },
     -23},
    {"special_throw",
     [] {
       return Made(
           0.5f, Slide{240, 55, 0.25f, 4, 1, 5, 0.002f, 2}, Rush{1800, 300, 0.4f},
           Rush{.from = 3200, .to = 1100, .seconds = 0.2f, .resonance = 0.4f, .low = false, .loud = 0.9f});
     },
     -22},
    {"special_bounce",
     [] {
       // Unlike the throw's slide, this one rises.
       return Made(0.4f, Crack(0), Slide{180, 520, 0.25f, 5, 0.5f, 4});
     },
     -23, 4},
};

}  // namespace
}  // namespace synth
