// Cyber Fly: wings like a buzzer.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Two pairs of wings, a little out of step.
Stereo Buzz(float from, float to, float seconds, float attack) {
  const Slide front{.from = from,
                    .to = to,
                    .seconds = seconds,
                    .curve = 1.5f,
                    .pulse = 0.12f,
                    .bright = 14,
                    .attack = attack,
                    .drive = 2};
  // The rear pair copies the front, so a change to curve, attack or drive above reaches both.
  // Scaling from and to alike keeps it 9 percent higher through the whole slide: 260 Hz against
  // 283.4 beats about 23 times a second, 120 against 130.8 about 11.
  Slide rear = front;
  rear.from *= 1.09f, rear.to *= 1.09f;
  return Made(seconds, front, rear,
              Rush{.from = from * 12,
                   .to = to * 12,
                   .seconds = seconds,
                   .resonance = 0.6f,
                   .low = false,
                   .attack = attack,
                   .loud = 0.15f});
}

const Pieces cyberFly{
    {"fly_buzz", [] { return InRoom(Buzz(260, 120, 1.5f, 0.08f), 1, 0.3f); }, -16},
    {"fly_wings", [] { return Buzz(90, 240, 0.9f, 0.55f); }, -20},
    {"fly_dart", [] { return Buzz(520, 170, 0.55f, 0.1f); }, -18},
    {"fly_charge",
     [] {
       // The Slide's fall starts at once and does not wait for its attack, so with a take.tail of
       // 1 the swell tops near 0.8 / 3.2 = 0.25 s, and the pitch climbs on while it fades.
       return Made(
           0.9f, Chime{.notes = {72, 76, 79, 83, 86, 90}, .step = 0.11f, .ring = 0.1f, .ratio = 1, .bend = 4},
           Slide{.from = 200, .to = 900, .seconds = 0.8f, .curve = 0.5f, .pulse = 0.12f, .attack = 0.6f});
     },
     -21},
    {"fly_lay",
     [] {
       return Made(
           0.3f, Slide{.from = 140, .to = 520, .seconds = 0.12f, .pulse = 1, .drive = 2},
           Rush{.from = 1800, .to = 300, .seconds = 0.2f, .resonance = 0.8f, .at = 0.05f, .loud = 0.3f});
     },
     -22},
};

}  // namespace
}  // namespace synth
