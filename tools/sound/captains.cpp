// The captains: their arrival, their plunge, and their weapons.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Fields left out keep their defaults, and those given must follow the order of their declaration,
// so .at stands after .drive and before .loud. The first argument of Made has to cover the part
// that ends last, its .at plus its .seconds.
const Pieces captains{
    {"captain_arrive",
     [] {
       // The low note lasts until 0.45 and the high one enters at 0.35, so they overlap for a
       // tenth of a second.
       const Slide low{.from = 110, .to = 104, .seconds = 0.45f, .pulse = 0, .attack = 0.08f, .drive = 3};
       const Slide high{
           .from = 147, .to = 131, .seconds = 0.8f, .pulse = 0, .attack = 0.08f, .drive = 3, .at = 0.35f};
       Slide over = high;  // two octaves above, for small speakers
       // Both ends are multiplied alike, so the copy falls in step with the original: 147 to 131
       // becomes 588 to 524.
       over.from *= 4, over.to *= 4, over.loud = 0.25f;
       return InRoom(Made(1.2f, low, high, over), 1, 0.3f);
     },
     -19},
    {"captain_transform",
     [] {
       // The rise ends at 0.5, exactly where the burst and the plunge begin. The plunge is over at
       // 0.85, inside the 0.9 made.
       return Made(
           0.9f, Slide{.from = 120, .to = 420, .seconds = 0.5f, .pulse = 0.2f, .attack = 0.3f, .loud = 0.5f},
           Rush{.from = 5000, .to = 600, .seconds = 0.15f, .drive = 3, .at = 0.5f},
           Slide{.from = 170, .to = 50, .seconds = 0.35f, .pulse = 1, .drive = 2, .at = 0.5f});
     },
     -18},
    {"captain_leave",
     [] {
       // The attacks take up nearly the whole 2.4 seconds, so the sound grows until just before it
       // stops.
       return Made(
           2.4f, Slide{.from = 70, .to = 620, .seconds = 2.4f, .pulse = 0, .attack = 2, .drive = 2},
           Rush{.from = 300, .to = 5000, .seconds = 2.4f, .resonance = 0.6f, .attack = 2.1f, .loud = 0.5f});
     },
     -20},
    {"captain_cannon",
     [] {
       return Made(0.35f, Slide{.from = 320, .to = 55, .seconds = 0.3f, .pulse = 1, .drive = 3},
                   Rush{.from = 4500, .to = 300, .seconds = 0.2f, .loud = 0.6f});
     },
     -20},
    {"captain_zap",
     [] {
       // The two crackles are separate: one ends at 0.07, the next starts at 0.1.
       return Made(0.35f,
                   Slide{.from = 2400, .to = 180, .seconds = 0.25f, .pulse = 0, .drive = 4, .loud = 0.6f},
                   Rush{.from = 9000, .to = 3000, .seconds = 0.07f, .low = false, .drive = 4},
                   Rush{.from = 8000, .to = 2000, .seconds = 0.12f, .low = false, .drive = 4, .at = 0.1f});
     },
     -22},
    {"captain_acid",
     [] {
       // Two upward blips, the second starting 0.01 before the first ends, over a hiss that
       // outlasts both.
       return Made(
           0.7f, Slide{.from = 140, .to = 460, .seconds = 0.12f, .pulse = 1},
           Slide{.from = 190, .to = 620, .seconds = 0.1f, .pulse = 1, .at = 0.11f},
           Rush{.from = 7000, .to = 3500, .seconds = 0.6f, .low = false, .attack = 0.1f, .loud = 0.3f});
     },
     -21},
    {"captain_cut",
     [] {
       return Made(
           0.6f,
           Rush{.from = 9000, .to = 700, .seconds = 0.3f, .resonance = 0.7f, .low = false, .attack = 0.04f},
           Chime{.notes = {96, 103}, .step = 0.02f, .ring = 0.4f, .ratio = 2.76f});
     },
     -17},
    {"captain_saw",
     [] {
       // Two slides slightly out of tune beat against each other. The gap grows from 7 to 70 as
       // they climb, so the beating turns rougher.
       return Made(1.3f,
                   Slide{.from = 150, .to = 1100, .seconds = 1.3f, .pulse = 0, .attack = 0.8f, .drive = 4},
                   Slide{.from = 157,
                         .to = 1170,
                         .seconds = 1.3f,
                         .pulse = 0,
                         .attack = 0.8f,
                         .drive = 4,
                         .loud = 0.6f});
     },
     -22},
};

}  // namespace
}  // namespace synth
