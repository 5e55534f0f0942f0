// Spider Queen: a shriek, chittering, wet spit, a heavy landing, and the fuses of her brood.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Dry clicks that come ever faster and higher.
struct Chitter {
  // More clicks in the same time also means denser ones; with a count of 0 nothing plays.
  int count;
  // The clicks spread over `seconds`. If `to` is below `from`, their pitch sinks instead.
  float seconds, from, to;

  void Play(Stereo& out) const {
    for (int n = 0; n < count; ++n) {
      // Stays below 1, so the last click comes a little before `seconds` and doesn't quite reach
      // `to`.
      const float way = static_cast<float>(n) / static_cast<float>(count);
      // The slope of the time curve falls from 1.5 to 0.5, so the gaps shrink to about a third.
      // For Chitter{8, 0.16f, 2400, 1200}, click 4 has way 0.5: pitch 1800 at 0.16 * 0.5 * 1.25 =
      // 0.1 s.
      const float pitch = from + (to - from) * way, at = seconds * way * (1.5f - 0.5f * way);
      Rush{.from = pitch, .to = pitch * 0.7f, .seconds = 0.035f, .resonance = 0.85f, .low = false, .at = at}
          .Play(out);
    }
  }
};

const Pieces spiderQueen{
    {"spider_scream",
     [] {
       // The two high slides start at a ratio of 1.42 and end at 1.34, so they don't move as one
       // voice. Towards the end the 24 clicks are about 0.026 s apart, closer than their length of
       // 0.035, and run together.
       return InRoom(
           Made(1.6f,
                Slide{.from = 1500,
                      .to = 620,
                      .seconds = 1.2f,
                      .curve = 0.8f,
                      .pulse = 0,
                      .attack = 0.12f,
                      .drive = 4,
                      .width = 3},
                Slide{.from = 2130,
                      .to = 830,
                      .seconds = 1.1f,
                      .curve = 0.8f,
                      .pulse = 0.2f,
                      .attack = 0.15f,
                      .drive = 3,
                      .loud = 0.25f,
                      .width = 4},
                Slide{.from = 110, .to = 60, .seconds = 1.2f, .pulse = 0, .attack = 0.1f, .drive = 3},
                Chitter{24, 1.1f, 4200, 2000}),
           1.3f, 0.4f);
     },
     -15},
    {"spider_call",
     [] {
       // The last of the 18 clicks comes at about 0.68 s with a pitch near 4044.
       return InRoom(Made(1.f, Chitter{18, 0.7f, 1400, 4200}), 0.7f, 0.35f);
     },
     -20},
    {"spider_hiss",
     [] {
       return Made(
           0.9f,
           Rush{.from = 2500, .to = 7500, .seconds = 0.9f, .resonance = 0.5f, .low = false, .attack = 0.5f},
           Chitter{9, 0.7f, 900, 1800});
     },
     -21},
    {"spider_spit",
     [] {
       // The rush goes up while the slide goes down.
       return Made(0.3f, Rush{.from = 900, .to = 4200, .seconds = 0.16f, .resonance = 0.8f, .low = false},
                   Slide{.from = 520, .to = 130, .seconds = 0.22f, .pulse = 1});
     },
     -21},
    {"spider_slam",
     [] {
       // All eight clicks fall within the first 0.15 s, on top of the impact, while the slide
       // sinks on until 0.7 s.
       return InRoom(
           Made(1.f, Slide{.from = 130, .to = 34, .seconds = 0.7f, .pulse = 1, .drive = 3, .loud = 0.9f},
                Rush{.from = 2600, .to = 90, .seconds = 0.55f, .drive = 2}, Chitter{8, 0.16f, 2400, 1200}),
           0.9f, 0.3f);
     },
     -15},
    {"spider_laser",
     [] {
       return Made(
           0.4f,
           Slide{.from = 2600, .to = 180, .seconds = 0.35f, .curve = 5, .pulse = 0, .drive = 3, .width = 2},
           Rush{.from = 8000, .to = 1200, .seconds = 0.2f, .low = false});
     },
     -18},
    {"spider_fuse",
     [] {
       // The gaps between clicks shrink from about 0.12 to 0.05 s. The slide's attack of 0.8 s
       // lets it swell along with them.
       return Made(1.1f, Chitter{12, 1, 1800, 3600},
                   Slide{.from = 500,
                         .to = 1500,
                         .seconds = 1.05f,
                         .curve = 0.5f,
                         .pulse = 1,
                         .attack = 0.8f,
                         .loud = 0.3f});
     },
     -21},
};

}  // namespace
}  // namespace synth
