// Red Falcon: a bird of prey with a turbine in its throat.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Registers the sounds during static initialization, through the Pieces constructor. The closing
// number sets how loud an entry ends up against the others: falcon_fall at -15 is the loudest
// here, falcon_feathers at -23 the softest.
const Pieces redFalcon{
    {"falcon_cry",
     [] {
       // The rush lies an octave above the slide at both ends, 5200 to 3000 over 2600 to 1500, so
       // the hiss follows the cry down. It stops 0.05 s earlier.
       return InRoom(Made(0.45f,
                          Slide{.from = 2600,
                                .to = 1500,
                                .seconds = 0.3f,
                                .curve = 0.6f,
                                .pulse = 0.2f,
                                .bright = 3,
                                .attack = 0.02f,
                                .drive = 3},
                          Rush{.from = 5200,
                               .to = 3000,
                               .seconds = 0.25f,
                               .resonance = 0.8f,
                               .low = false,
                               .loud = 0.25f}),
                     0.8f, 0.3f);
     },
     -20},
    {"falcon_fall",
     [] {
       // Slide and rush both take 2 s, which leaves 0.2 s of the buffer before the room is added.
       return InRoom(
           Made(2.2f,
                Slide{.from = 2400,
                      .to = 260,
                      .seconds = 2,
                      .curve = 1.2f,
                      .pulse = 0.2f,
                      .bright = 4,
                      .attack = 0.03f,
                      .drive = 3},
                Rush{.from = 4200, .to = 160, .seconds = 2, .resonance = 0.75f, .attack = 0.1f, .fall = 2}),
           1.4f, 0.4f);
     },
     -15},
    {"falcon_charge",
     [] {
       // The attacks of 2.2 and 2.1 s fill nearly all of the 2.45 s, so the loudest moment comes
       // shortly before the end. Shortening the sound means shortening the attacks as well.
       return Made(
           2.5f, Slide{.from = 180, .to = 1900, .seconds = 2.45f, .curve = 0.3f, .pulse = 0, .attack = 2.2f},
           Rush{.from = 500,
                .to = 6000,
                .seconds = 2.45f,
                .resonance = 0.85f,
                .low = false,
                .attack = 2.1f,
                .loud = 0.15f});
     },
     -20},
    {"falcon_beam",
     [] {
       // The pitch barely moves, from 470 to 440, which makes this a held tone and not a shot.
       // Both parts run to the end of the 0.6 s buffer.
       return Made(0.6f,
                   Slide{.from = 470,
                         .to = 440,
                         .seconds = 0.6f,
                         .pulse = 0,
                         .bright = 10,
                         .attack = 0.03f,
                         .drive = 3,
                         .width = 2},
                   Rush{.from = 3600,
                        .to = 3200,
                        .seconds = 0.6f,
                        .resonance = 0.6f,
                        .low = false,
                        .attack = 0.03f,
                        .fall = 0.3f,
                        .loud = 0.25f});
     },
     -19},
    {"falcon_beak",
     [] {
       return Made(0.35f, Slide{.from = 900, .to = 110, .seconds = 0.3f, .pulse = 0.3f, .drive = 3},
                   Rush{.from = 6000, .to = 500, .seconds = 0.12f});
     },
     -21},
    {"falcon_feathers",
     [] {
       // The chime starts at 0.08 s, just when the rush has finished its attack. Its notes follow
       // 0.04 s apart, the last at 0.16 s.
       return Made(0.45f, Rush{.from = 700, .to = 2400, .seconds = 0.2f, .attack = 0.08f},
                   Chime{.notes = {96, 99, 94},
                         .step = 0.04f,
                         .ring = 0.15f,
                         .ratio = 3.3f,
                         .at = 0.08f,
                         .loud = 0.12f});
     },
     -23},
};

}  // namespace
}  // namespace synth
