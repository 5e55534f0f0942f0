// The active skills. They sound again and again for a quarter of an hour, so they are short and soft.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Each entry pairs a name with a function that makes the sound when it is called. The functions
// capture nothing, so an entry can be changed, moved or added without touching the others. The
// table can't be named from other files, as its namespace has no name.
const Pieces activeSkills{
    {"skill_shock_wave",
     [] {
       // Both parts fall and end at 0.55 and 0.6, before the 0.8 that Made is given, which leaves
       // space behind them.
       return InRoom(
           Made(0.8f, Slide{.from = 260, .to = 40, .seconds = 0.55f, .pulse = 1, .drive = 2, .loud = 0.8f},
                Rush{.from = 5200, .to = 260, .seconds = 0.6f, .resonance = 0.6f, .low = false}),
           0.8f, 0.3f);
     },
     -19, 4},
    {"skill_bomb_arm",
     [] {
       // The second note starts at 0.05 and rings for 0.12, so it ends at 0.17, well within the
       // 0.25.
       return Made(0.25f, Chime{.notes = {81, 88}, .step = 0.05f, .ring = 0.12f});
     },
     -27, 4},
    {"skill_cannon",
     [] {
       return Made(0.45f,
                   Slide{.from = 170, .to = 45, .seconds = 0.35f, .pulse = 0.4f, .drive = 3, .loud = 0.7f},
                   Rush{.from = 2400, .to = 150, .seconds = 0.3f, .drive = 2});
     },
     -20},
    {"skill_black_hole",
     [] {
       // The rush is over at 0.3. The slide swells for 0.15 first and then carries the rest of the
       // fall down to 42.
       return InRoom(Made(1.2f, Rush{.from = 3000, .to = 120, .seconds = 0.3f, .drive = 2},
                          Slide{.from = 330,
                                .to = 42,
                                .seconds = 1.1f,
                                .curve = 1.5f,
                                .pulse = 0,
                                .attack = 0.15f,
                                .width = 5}),
                     1, 0.35f);
     },
     -20},
    {"skill_ray_charge",
     [] {
       // The pitch rises to six times its start. The attack takes 0.5 of the 0.6 seconds, so it
       // swells almost to the end.
       return Made(0.6f, Slide{.from = 220,
                               .to = 1320,
                               .seconds = 0.6f,
                               .curve = 0.7f,
                               .pulse = 0.3f,
                               .attack = 0.5f,
                               .width = 2});
     },
     -26},
    {"skill_ray",
     [] {
       // Both parts last the full 1.8, so the length has to be changed in three places together.
       return Made(1.8f,
                   Slide{.from = 165,
                         .to = 110,
                         .seconds = 1.8f,
                         .curve = 8,
                         .pulse = 0,
                         .bright = 9,
                         .drive = 2,
                         .width = 3},
                   Rush{.from = 4200,
                        .to = 1800,
                        .seconds = 1.8f,
                        .resonance = 0.8f,
                        .low = false,
                        .fall = 2,
                        .loud = 0.2f});
     },
     -21},
    {"skill_zap",
     [] {
       // The slide is laid first, and the crackle is then played on top of it into the same
       // buffer.
       Stereo out = Made(
           0.35f, Slide{.from = 1500, .to = 120, .seconds = 0.25f, .pulse = 0.15f, .drive = 4, .loud = 0.2f});
       // The gaps are uneven so that it crackles instead of buzzing. Each burst is softer by its
       // own start: 0.4 at first, 0.17 for the last. A start of 0.4 or later would leave no
       // loudness. The last burst ends at 0.29, inside the 0.35.
       for (const float at : {0.f, 0.04f, 0.11f, 0.15f, 0.23f})
         Rush{.from = 9000,
              .to = 2500,
              .seconds = 0.06f,
              .low = false,
              .drive = 4,
              .at = at,
              .loud = 0.4f - at}
             .Play(out);
       return out;
     },
     -22, 4},
    {"skill_boomerang",
     [] {
       Stereo out(0.6f);
       // The bursts come every 0.11 and last 0.13, so each overlaps the next a little and the
       // whoosh turns without a gap. Their loudness falls from 0.6 to 0.16, and the last one ends
       // at 0.57 of 0.6.
       for (const float at : {0.f, 0.11f, 0.22f, 0.33f, 0.44f})
         Rush{.from = 900,
              .to = 2800,
              .seconds = 0.13f,
              .resonance = 0.7f,
              .low = false,
              .attack = 0.05f,
              .at = at,
              .loud = 0.6f - at}
             .Play(out);
       return out;
     },
     -24},
    {"skill_drones",
     [] {
       // The fourth note starts at 0.18, three steps in, and rings until 0.33.
       return Made(0.5f, Chime{.notes = {76, 83, 88, 95}, .step = 0.06f, .ring = 0.15f});
     },
     -26},
    {"skill_drone_shot",
     [] {
       return Made(0.14f, Slide{.from = 2600, .to = 700, .seconds = 0.13f, .pulse = 0.35f, .bright = 2});
     },
     -27, 4},
    {"skill_rotors",
     [] {
       // The slide fills the whole length, and its slow attack lets the rotors spin up instead of
       // starting with a click.
       return Made(
           0.7f,
           Slide{.from = 90, .to = 520, .seconds = 0.7f, .pulse = 0, .attack = 0.2f, .drive = 2, .width = 4});
     },
     -25},
};

}  // namespace
}  // namespace synth
