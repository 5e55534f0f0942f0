// Optobuz: servos, its targeting computer, artillery and the beam.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Equal start and end values hold the pitch steady. `at` lets several beeps share one buffer: at
// 0, 0.09 and 0.18 s, with a length of 0.07 s, they stay 0.02 s apart and end at 0.25 s.
Slide Beep(float pitch, float at) {
  return {.from = pitch, .to = pitch, .seconds = 0.07f, .at = at, .loud = 0.2f};
}

// The Pieces constructor adds these entries to the shared list, so a new sound needs nothing more
// than an entry here.
const Pieces optobuz{
    {"optobuz_servo",
     [] {
       // The rush begins at 0.45 s, just before the 0.5 s slide ends, so the stop joins the
       // movement without a gap.
       return Made(
           0.7f, Slide{.from = 140, .to = 420, .seconds = 0.5f, .curve = 1, .pulse = 0.2f, .attack = 0.15f},
           Rush{.from = 3200, .to = 500, .seconds = 0.15f, .resonance = 0.7f, .low = false, .at = 0.45f});
     },
     -24},
    {"optobuz_lock", [] { return Made(0.3f, Beep(1760, 0), Beep(1760, 0.09f), Beep(2350, 0.18f)); }, -28},
    {"optobuz_whistle",
     [] {
       return Made(
           1.2f, Slide{.from = 2400, .to = 800, .seconds = 1.2f, .curve = 0.3f, .pulse = 1, .attack = 0.4f});
     },
     -29},
    {"optobuz_horn",
     [] {
       // The two low voices start at 62 and 93, a pure fifth, and sink to 55 and 78, a much
       // harsher interval. They end 0.3 s before the buffer does.
       return InRoom(
           Made(
               2.f,
               Slide{.from = 62,
                     .to = 55,
                     .seconds = 1.7f,
                     .pulse = 0,
                     .bright = 14,
                     .attack = 0.1f,
                     .drive = 5},
               Slide{.from = 93,
                     .to = 78,
                     .seconds = 1.7f,
                     .pulse = 0.15f,
                     .bright = 12,
                     .attack = 0.2f,
                     .drive = 3,
                     .width = 5},
               Slide{.from = 500, .to = 1500, .seconds = 0.9f, .pulse = 0.4f, .attack = 0.3f, .loud = 0.08f}),
           1.4f, 0.4f);
     },
     -15},
    {"optobuz_charge",
     [] {
       // The voices start an octave apart and end at 1320 and 220, so the sound widens as it
       // rises. An attack of 1 s out of 1.4 keeps it growing for most of its length.
       return Made(
           1.4f,
           Slide{.from = 110,
                 .to = 1320,
                 .seconds = 1.4f,
                 .curve = 0.3f,
                 .pulse = 0.12f,
                 .attack = 1,
                 .width = 6},
           Slide{.from = 55, .to = 220, .seconds = 1.4f, .curve = 0.3f, .pulse = 0, .attack = 1, .drive = 3});
     },
     -20},
    {"optobuz_beam",
     [] {
       // Both parts last the full 2.4 s, so a change of length has to be made in three places.
       return Made(2.4f,
                   Slide{.from = 1400,
                         .to = 82,
                         .seconds = 2.4f,
                         .curve = 22,
                         .pulse = 0.2f,
                         .bright = 18,
                         .drive = 5,
                         .width = 5},
                   Rush{.from = 4200,
                        .to = 1200,
                        .seconds = 2.4f,
                        .resonance = 0.6f,
                        .fall = 0.8f,
                        .drive = 2,
                        .loud = 0.22f});
     },
     -16},
};

}  // namespace
}  // namespace synth
