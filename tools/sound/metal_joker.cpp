// Metal Joker: a tin toy, with a crank, a spring and bells on its cap.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Seven laughs, each 34 lower than the one before: the first slides from 420 to about 302, the
// last from 216 to about 156. They start 0.17 s apart and last 0.16 s, so a sliver of silence
// keeps them separate.
Stereo Laugh() {
  Stereo out(1.6f);
  for (int n = 0; n < 7; ++n) {
    const float pitch = 420 - 34 * static_cast<float>(n), at = 0.17f * static_cast<float>(n);
    Slide{.from = pitch,
          .to = pitch * 0.72f,
          .seconds = 0.16f,
          .curve = 1,
          .pulse = 0.25f,
          .attack = 0.015f,
          .drive = 3,
          .at = at}
        .Play(out);
    // A short breath shares the start time of its laugh. The last pair starts at 1.02 s and the
    // slide ends at 1.18 s, inside the 1.6 s buffer.
    Rush{.from = 1300, .to = 900, .seconds = 0.1f, .resonance = 0.85f, .low = false, .at = at, .loud = 0.2f}
        .Play(out);
  }
  return InRoom(std::move(out), 1.2f, 0.4f);
}

// Constructing this object appends the entries to Pieces::All(); nothing here reads it afterwards.
// The number closing an entry is its target loudness.
const Pieces metalJoker{
    {"joker_laugh", Laugh, -16},
    {"joker_bells",
     [] {
       return InRoom(
           Made(1.1f, Chime{.notes = {88, 91, 87, 91, 88, 94}, .step = 0.07f, .ring = 0.35f, .ratio = 3.5f}),
           1, 0.3f);
     },
     -19},
    {"joker_pop",
     [] {
       // The rush starts at 0.04 s, while the 0.09 s slide is still rising, and ends at 0.29 s,
       // within the 0.35 s made.
       return Made(0.35f, Slide{.from = 240, .to = 1300, .seconds = 0.09f, .pulse = 1},
                   Rush{.from = 5000, .to = 900, .seconds = 0.25f, .at = 0.04f, .loud = 0.25f});
     },
     -20},
    {"joker_card",
     [] {
       return Made(
           0.2f,
           Rush{.from = 2200, .to = 7000, .seconds = 0.09f, .resonance = 0.6f, .low = false, .attack = 0.03f},
           Chime{.notes = {98}, .step = 0, .ring = 0.08f, .ratio = 3.5f, .at = 0.05f, .loud = 0.1f});
     },
     -24},
    {"joker_crank",
     [] {
       return Made(1.3f,
                   Chime{.notes = {72, 72, 75, 75, 78, 81, 78, 84}, .step = 0.13f, .ring = 0.2f, .ratio = 4},
                   Rush{.from = 900,
                        .to = 2600,
                        .seconds = 1.1f,
                        .resonance = 0.9f,
                        .low = false,
                        .attack = 0.8f,
                        .loud = 0.06f});
     },
     -20},
    {"joker_spring",
     [] {
       return Made(
           0.5f,
           Slide{
               .from = 110, .to = 390, .seconds = 0.45f, .curve = 5, .pulse = 0.3f, .bright = 7, .width = 7});
     },
     -20},
    {"joker_slam",
     [] {
       // Steps of 0.01 s put the three notes so close that they land as one blow with the falling
       // slide.
       return InRoom(
           Made(1, Slide{.from = 150, .to = 36, .seconds = 0.5f, .pulse = 1, .drive = 3, .loud = 0.8f},
                Chime{.notes = {55, 61, 68}, .step = 0.01f, .ring = 0.45f, .ratio = 1.41f, .bend = 4},
                Rush{.from = 6000, .to = 400, .seconds = 0.25f}),
           0.9f, 0.3f);
     },
     -15},
};

}  // namespace
}  // namespace synth
