// Zeros: two voices that become one, wing beats and saws.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

const Pieces zeros{
    {"zeros_charge",
     [] {
       // The slide rises fourfold, from 147 to 588, which is two octaves. It ends at 0.7, about
       // when the last chime note, struck at 0.27 with a ring of 0.4, is done.
       return InRoom(Made(1.f, Chime{.notes = {62, 69, 74, 81}, .step = 0.09f, .ring = 0.4f},
                          Slide{.from = 147,
                                .to = 588,
                                .seconds = 0.7f,
                                .curve = 0.8f,
                                .pulse = 0,
                                .attack = 0.4f,
                                .loud = 0.2f}),
                     0.9f, 0.35f);
     },
     -21},
    {"zeros_merge",
     [] {
       // One voice climbs from 110 and the other falls from 1760, each by a factor of four, so
       // both arrive at 440. They share seconds, curve and attack; change one of these for a
       // single slide and the voices no longer move as a pair. The end pitch has to be changed in
       // both as well.
       return Made(0.7f,
                   Slide{.from = 110, .to = 440, .seconds = 0.7f, .curve = 1, .pulse = 0, .attack = 0.55f},
                   Slide{.from = 1760,
                         .to = 440,
                         .seconds = 0.7f,
                         .curve = 1,
                         .pulse = 0.3f,
                         .attack = 0.55f,
                         .loud = 0.25f},
                   Rush{.from = 400, .to = 8000, .seconds = 0.7f, .low = false, .attack = 0.6f});
     },
     -18},
    {"zeros_cry",
     [] {
       // Five notes only 0.012 apart are all struck by 0.048, so they land almost as one chord.
       // The high slide is kept soft at 0.15, while the low one at 0.7 carries the weight down to
       // 36.
       return InRoom(
           Made(1.8f, Chime{.notes = {50, 57, 62, 65, 74}, .step = 0.012f, .ring = 1.2f, .ratio = 1.41f},
                Slide{.from = 1900,
                      .to = 700,
                      .seconds = 0.9f,
                      .curve = 1.5f,
                      .pulse = 0,
                      .attack = 0.05f,
                      .drive = 3,
                      .loud = 0.15f,
                      .width = 3},
                Slide{.from = 140, .to = 36, .seconds = 1, .pulse = 1, .drive = 2, .loud = 0.7f}),
           1.5f, 0.4f);
     },
     -15},
    {"zeros_flap",
     [] {
       // The low slide waits 0.05 seconds and ends at 0.3, so the rush both opens and closes the
       // beat.
       return Made(0.45f, Rush{.from = 1500, .to = 140, .seconds = 0.45f, .resonance = 0.4f, .attack = 0.09f},
                   Slide{.from = 90, .to = 48, .seconds = 0.25f, .pulse = 1, .attack = 0.05f, .at = 0.05f});
     },
     -22},
    {"zeros_saw",
     [] {
       // Both parts last the full 1.4 seconds, and both climb and swell slowly, so the saw is
       // still rising when it stops.
       return Made(1.4f,
                   Slide{.from = 180,
                         .to = 1150,
                         .seconds = 1.4f,
                         .pulse = 0,
                         .bright = 7,
                         .attack = 0.5f,
                         .drive = 4,
                         .width = 3},
                   Rush{.from = 2500,
                        .to = 6500,
                        .seconds = 1.4f,
                        .resonance = 0.85f,
                        .low = false,
                        .attack = 0.6f,
                        .fall = 1.5f,
                        .loud = 0.2f});
     },
     -23},
    {"zeros_clang",
     [] {
       // The two notes come 0.01 apart and are heard as one blow. The ring and the rush both last
       // 0.35, half the length, before the room's share.
       return InRoom(
           Made(
               0.7f, Chime{.notes = {79, 86}, .step = 0.01f, .ring = 0.35f, .ratio = 2.76f, .bend = 3},
               Rush{.from = 8000, .to = 2000, .seconds = 0.35f, .resonance = 0.7f, .low = false, .drive = 3}),
           0.6f, 0.3f);
     },
     -18},
};

}  // namespace
}  // namespace synth
