// The prize wheels: a wind-up, the pegs against the pointer, and a fanfare of bells.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

Stereo Fanfare() {
  // Six notes 0.055 apart put the last strike of the first chime at 0.275, so the second, quieter
  // chime at 0.36 follows it rather than covering it.
  Stereo out =
      Made(2.f, Chime{.notes = {72, 76, 79, 84, 88, 91}, .step = 0.055f, .ring = 0.7f},
           Chime{.notes = {96, 100, 103, 108, 103, 108}, .step = 0.07f, .at = 0.36f, .loud = 0.1f},
           Slide{.from = 160, .to = 55, .seconds = 0.25f, .pulse = 1, .loud = 0.5f},
           Rush{.from = 11000, .to = 6000, .seconds = 1.1f, .low = false, .at = 0.2f, .loud = 0.08f});
  const Analog brass{.loudness = {0.015f, 0.5f, 0.45f, 0.35f}, .cutoff = 1500, .gain = 0.11f};
  // A short chord of 0.1 seconds, a gap just as long, then a fuller chord held for 0.6. Each note
  // is played into the same buffer.
  for (const float note : {55.f, 62.f, 67.f, 71.f}) brass.Play(out, {0, 0.1f, note});
  for (const float note : {48.f, 64.f, 67.f, 72.f, 76.f}) brass.Play(out, {0.2f, 0.6f, note});
  // The room comes last so that it covers the brass too. The buffer is moved away here, so nothing
  // may use it afterwards.
  return InRoom(std::move(out), 1.3f, 0.3f);
}

const Pieces wheels{
    {"wheel_start",
     [] {
       // The chime's last note falls at 0.3 and the slide is up by 0.7; from there the long rush
       // sinks on until 2.3.
       return InRoom(
           Made(2.4f, Chime{.notes = {60, 64, 67, 72, 76, 79, 84}, .step = 0.05f, .ring = 0.3f, .loud = 0.2f},
                Slide{.from = 98, .to = 392, .seconds = 0.7f, .pulse = 0, .attack = 0.2f, .loud = 0.25f},
                Rush{.from = 3600,
                     .to = 350,
                     .seconds = 2.3f,
                     .resonance = 0.5f,
                     .low = false,
                     .attack = 0.4f}),
           1.f, 0.25f);
     },
     -19},
    {"wheel_tick",
     [] {
       // All three parts end within 0.06 seconds and no room is added, which keeps the tick short
       // and dry.
       return Made(0.08f, Slide{.from = 1900, .to = 1050, .seconds = 0.035f, .pulse = 1},
                   Slide{.from = 520, .to = 330, .seconds = 0.06f, .pulse = 1, .loud = 0.25f},
                   Rush{.from = 6000, .to = 2500, .seconds = 0.015f, .low = false});
     },
     -28},
    {"wheel_win", Fanfare, -16},
};

}  // namespace
}  // namespace synth
