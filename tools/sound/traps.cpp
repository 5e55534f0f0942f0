// Traps: their common alarm, rock that cracks, the laser, the mine, and oil on the canopy.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

const Pieces traps{
    {"trap_alarm",
     [] {
       // The same rise twice, with 0.06 s of silence between; the second ends at 0.5 s.
       return Made(0.6f, Slide{.from = 620, .to = 940, .seconds = 0.22f, .attack = 0.03f},
                   Slide{.from = 620, .to = 940, .seconds = 0.22f, .attack = 0.03f, .at = 0.28f});
     },
     -23},
    {"trap_rock",
     [] {
       // A bright crack of 0.07 s comes first. The deeper rush sets in at 0.03, under its end, and
       // rumbles on until 0.63 s.
       return Made(0.7f, Rush{.from = 3200, .to = 900, .seconds = 0.07f, .low = false, .drive = 4},
                   Rush{.from = 1100, .to = 90, .seconds = 0.6f, .drive = 2, .at = 0.03f},
                   Slide{.from = 130, .to = 42, .seconds = 0.35f, .pulse = 1, .drive = 2});
     },
     -18},
    {"trap_laser",
     [] {
       // Slide and rush both fall almost to the end, the noise at only a quarter.
       return Made(
           0.9f, Slide{.from = 1900, .to = 140, .seconds = 0.85f, .curve = 9, .pulse = 0, .drive = 3},
           Rush{.from = 6000, .to = 1800, .seconds = 0.8f, .resonance = 0.6f, .low = false, .loud = 0.25f});
     },
     -18},
    {"trap_emp",
     [] {
       // The noise is over after 0.15 s, while the slide sinks on to 45 until 0.8.
       return InRoom(
           Made(0.9f, Slide{.from = 2400, .to = 45, .seconds = 0.8f, .curve = 5, .pulse = 0.15f, .drive = 2},
                Rush{.from = 9000, .to = 3000, .seconds = 0.15f, .low = false, .drive = 4}),
           0.8f, 0.3f);
     },
     -17},
    {"trap_drain",
     [] {
       // The notes go down, from C6 over G5 and D#5 to G#4.
       return Made(0.8f, Chime{.notes = {84, 79, 75, 68}, .step = 0.08f, .ring = 0.3f, .ratio = 1.41f});
     },
     -20},
    {"trap_oil",
     [] {
       // The rush outlasts the slide by 0.15 s.
       return Made(0.5f, Slide{.from = 320, .to = 70, .seconds = 0.3f, .pulse = 1},
                   Rush{.from = 1400, .to = 160, .seconds = 0.45f, .resonance = 0.8f});
     },
     -20},
};

}  // namespace
}  // namespace synth
