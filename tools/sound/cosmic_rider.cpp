// Cosmic Rider: its engine in every mood, and its tyres.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// An engine whose cylinders fire `from` times a second at first and `to` times at the end.
Stereo Engine(float from, float to, float seconds, float attack, float at = 0) {
  // The length includes the delay, so an engine that starts at 0.4 and runs 1.1 makes 1.5 seconds.
  // Tone and noise are fixed multiples of the firing rate and so rise and fall with it.
  Stereo out = Made(at + seconds,
                    Slide{.from = from * 2,
                          .to = to * 2,
                          .seconds = seconds,
                          .curve = 2,
                          .pulse = 0,
                          .bright = 12,
                          .attack = attack,
                          .drive = 5,
                          .at = at},
                    Rush{.from = from * 18,
                         .to = to * 18,
                         .seconds = seconds,
                         .attack = attack,
                         .drive = 2,
                         .at = at,
                         .loud = 0.2f});
  // Kept outside the lambda because its phase must carry over from one sample to the next.
  Oscillator stroke;
  return out.Each([&](float& left, float& right, float t) {
    // The rate moves by equal ratios, so both ends must be above zero: from 26 to 84 it passes
    // about 47 halfway. Before `at` the max holds it at `from`. With a saw between -1 and 1 the
    // gain stays between 0.2 and 1.
    const float beat = 0.6f + 0.4f * stroke.Saw(from * std::pow(to / from, std::max(0.f, t - at) / seconds));
    left *= beat, right *= beat;
  });
}

const Pieces cosmicRider{
    {"rider_rev",
     [] {
       // The long engine is made first, as its 1.5 seconds have room for the short blip added at
       // the start. They overlap from 0.4 to 0.5.
       Stereo out = Engine(26, 84, 1.1f, 0.2f, 0.4f);
       out.Add(Engine(22, 58, 0.5f, 0.1f));
       return InRoom(std::move(out), 0.8f, 0.25f);
     },
     -16},
    {"rider_cruise", [] { return Engine(24, 40, 0.8f, 0.25f); }, -28},
    {"rider_pass", [] { return Engine(130, 48, 1.5f, 0.45f); }, -15},
    {"rider_skid",
     [] {
       return Made(0.7f,
                   Slide{.from = 1500,
                         .to = 1050,
                         .seconds = 0.7f,
                         .pulse = 0.3f,
                         .bright = 2,
                         .attack = 0.04f,
                         .drive = 3,
                         .width = 8},
                   Rush{.from = 3000, .to = 1800, .seconds = 0.7f, .resonance = 0.9f, .low = false});
     },
     -22},
    {"rider_slam",
     [] {
       // The thump ends at 0.5, which leaves 0.3 seconds of the 0.8 after it.
       return InRoom(
           Made(0.8f, Slide{.from = 150, .to = 34, .seconds = 0.5f, .pulse = 1, .drive = 3, .loud = 0.9f},
                Rush{.from = 3800, .to = 160, .seconds = 0.3f, .drive = 2}),
           0.7f, 0.3f);
     },
     -16},
    {"rider_backfire",
     [] {
       return Made(0.45f, Rush{.from = 2600, .to = 180, .seconds = 0.18f, .resonance = 0.6f, .drive = 4},
                   Slide{.from = 240, .to = 720, .seconds = 0.35f, .pulse = 1, .at = 0.05f, .loud = 0.2f});
     },
     -21},
    {"rider_lights",
     [] {
       // Equal ends make steady tones. The second is an octave higher and starts 0.04 after the
       // first stops.
       return Made(0.45f, Slide{.from = 660, .to = 660, .seconds = 0.14f},
                   Slide{.from = 1320, .to = 1320, .seconds = 0.26f, .at = 0.18f});
     },
     -23},
};

}  // namespace
}  // namespace synth
