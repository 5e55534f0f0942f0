// Suicide Shark: sonar, rushing water, its roar and its gun.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

const Pieces suicideShark{
    {"shark_sonar",
     [] {
       // The second ping is a faint answer at 0.14. It starts at 0.45 s, just before the first
       // ends, and sinks a little further, to 1420.
       return InRoom(
           Made(1.6f, Slide{.from = 1480, .to = 1440, .seconds = 0.5f, .pulse = 1},
                Slide{.from = 1480, .to = 1420, .seconds = 0.5f, .pulse = 1, .at = 0.45f, .loud = 0.14f}),
           1.5f, 0.6f);
     },
     -21},
    {"shark_swim",
     [] {
       // Two short rising blips, the second higher and softer, lie over the water at 0.25 and 0.4
       // s.
       return Made(0.8f, Rush{.from = 300, .to = 1300, .seconds = 0.8f, .resonance = 0.6f, .attack = 0.3f},
                   Slide{.from = 260, .to = 620, .seconds = 0.07f, .pulse = 1, .at = 0.25f, .loud = 0.08f},
                   Slide{.from = 340, .to = 800, .seconds = 0.06f, .pulse = 1, .at = 0.4f, .loud = 0.06f});
     },
     -27},
    {"shark_roar",
     [] {
       // The two slides stay close together, 130 against 139 at the start and 52 against 57 at the
       // end. Such near pitches beat against each other, about 9 times a second at first and 5 at
       // the end, which makes the roar rough. Bringing them to the same pitch would lose that.
       return InRoom(Made(1.6f,
                          Slide{.from = 130,
                                .to = 52,
                                .seconds = 1.3f,
                                .curve = 1,
                                .pulse = 0,
                                .bright = 9,
                                .attack = 0.12f,
                                .drive = 4},
                          Slide{.from = 139,
                                .to = 57,
                                .seconds = 1.3f,
                                .curve = 1,
                                .pulse = 0.3f,
                                .attack = 0.12f,
                                .drive = 3},
                          Rush{.from = 1400,
                               .to = 250,
                               .seconds = 1.2f,
                               .resonance = 0.7f,
                               .low = false,
                               .attack = 0.1f,
                               .drive = 3}),
                     1.2f, 0.35f);
     },
     -15},
    {"shark_charge",
     [] {
       // Long attacks, 1.1 and 1.2 of 1.5 s, put the full strength near the end, while both
       // pitches climb. The noise stays at 0.2, under the slide.
       return Made(1.5f,
                   Slide{.from = 60,
                         .to = 520,
                         .seconds = 1.5f,
                         .curve = 0.4f,
                         .pulse = 0.3f,
                         .attack = 1.1f,
                         .drive = 2},
                   Rush{.from = 200,
                        .to = 4200,
                        .seconds = 1.5f,
                        .resonance = 0.85f,
                        .low = false,
                        .attack = 1.2f,
                        .loud = 0.2f});
     },
     -20},
    {"shark_beam",
     [] {
       // Slide and rush both fall for the whole 1.1 s, the reverse of the charge.
       return Made(
           1.1f,
           Slide{.from = 900, .to = 95, .seconds = 1.1f, .curve = 9, .pulse = 0, .bright = 12, .drive = 4},
           Rush{.from = 5000,
                .to = 900,
                .seconds = 1.1f,
                .resonance = 0.5f,
                .fall = 1.2f,
                .drive = 2,
                .loud = 0.3f});
     },
     -15},
    {"shark_wave",
     [] {
       // The upper slide drops two octaves, from 760 to 190, and the lower one adds weight
       // underneath. Both are over by 0.4 s of the 0.7.
       return InRoom(
           Made(0.7f, Slide{.from = 760, .to = 190, .seconds = 0.4f, .pulse = 1, .drive = 2, .width = 4},
                Slide{.from = 95, .to = 60, .seconds = 0.35f, .pulse = 1}),
           0.7f, 0.4f);
     },
     -20},
};

}  // namespace
}  // namespace synth
