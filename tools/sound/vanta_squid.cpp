// Vanta Squid: a moan from the deep, wet armour, oil, and its young.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// A bubble that bursts.
Slide Blub(float pitch, float at, float loud) {
  // The pitch climbs to 2.6 times its start within 0.09 seconds: Blub(180, 0.9f, 0.12f) runs from
  // 180 to 468 and is over at 0.99. Each use below ends before the length that leads its Made
  // call.
  return {
      .from = pitch, .to = pitch * 2.6f, .seconds = 0.09f, .curve = 0.5f, .pulse = 1, .at = at, .loud = loud};
}

const Pieces vantaSquid{
    {"squid_moan",
     [] {
       // The second slide enters at 0.5, while the first still climbs until 0.9, so the two
       // overlap for 0.4 seconds. It starts at 196, close to the 190 where the first one ends, and
       // sinks to 48 by 2.0. The bubbles get quieter as it falls.
       return InRoom(Made(2.2f,
                          Slide{.from = 70,
                                .to = 190,
                                .seconds = 0.9f,
                                .curve = 1,
                                .pulse = 0.2f,
                                .bright = 7,
                                .attack = 0.4f,
                                .drive = 3},
                          Slide{.from = 196,
                                .to = 48,
                                .seconds = 1.5f,
                                .curve = 1.2f,
                                .pulse = 0,
                                .bright = 6,
                                .attack = 0.1f,
                                .drive = 4,
                                .at = 0.5f,
                                .width = 4},
                          Blub(180, 0.9f, 0.12f), Blub(240, 1.15f, 0.1f), Blub(150, 1.4f, 0.08f)),
                     1.8f, 0.5f);
     },
     -15},
    {"squid_open",
     [] {
       // Opening sweeps upwards and swells slowly; the bubble sits inside the sweep, from 0.28 to
       // 0.37.
       return Made(0.5f, Rush{.from = 250, .to = 1500, .seconds = 0.45f, .resonance = 0.8f, .attack = 0.2f},
                   Blub(200, 0.28f, 0.15f));
     },
     -24},
    {"squid_close",
     [] {
       // The reverse of squid_open: the sweep falls, and its attack is four times shorter.
       return Made(0.5f, Rush{.from = 1300, .to = 200, .seconds = 0.45f, .resonance = 0.8f, .attack = 0.05f});
     },
     -27},
    {"squid_gurgle",
     [] {
       // The gaps between bubbles shrink from 0.23 to 0.12 seconds while they grow louder, so the
       // gurgle speeds up towards its end. Keep that order when moving one.
       return Made(
           1.1f,
           Rush{.from = 120, .to = 600, .seconds = 1.1f, .resonance = 0.85f, .attack = 0.7f, .loud = 0.3f},
           Blub(130, 0.05f, 0.2f), Blub(170, 0.28f, 0.22f), Blub(150, 0.46f, 0.25f), Blub(230, 0.62f, 0.28f),
           Blub(280, 0.76f, 0.3f), Blub(360, 0.88f, 0.3f));
     },
     -21},
    {"squid_spit",
     [] {
       return Made(0.3f, Blub(140, 0, 0.5f),
                   Rush{.from = 1800, .to = 300, .seconds = 0.25f, .resonance = 0.7f, .loud = 0.25f});
     },
     -22},
    {"squid_strike",
     [] {
       // The rush outlasts the slide by 0.1 seconds, and the room is laid over both.
       return InRoom(
           Made(
               0.9f,
               Slide{
                   .from = 1500, .to = 60, .seconds = 0.6f, .curve = 7, .pulse = 0, .bright = 10, .drive = 4},
               Rush{.from = 6000, .to = 200, .seconds = 0.7f, .resonance = 0.4f, .drive = 2}),
           0.8f, 0.3f);
     },
     -16},
};

}  // namespace
}  // namespace synth
