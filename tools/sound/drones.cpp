// The fleet's drones: they come and go, wind up, and fire. They are heard all battle long, so they are soft.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Builds the drone sounds from short mixes of Slide, Rush and Chime, without InRoom, so that no
// echo piles up when many overlap. Direction tells the events apart: the tone rises when a drone
// appears or charges and falls when it leaves. Lengths given to Made leave a little space after
// the parts, and both are stretched by the same take.tail.
const Pieces drones{
    {"drone_appear",
     [] {
       return Made(0.7f, Slide{.from = 300, .to = 1200, .seconds = 0.2f, .pulse = 1, .loud = 0.25f},
                   Chime{.notes = {76, 83, 88}, .step = 0.07f, .ring = 0.3f, .at = 0.1f});
     },
     -22},
    {"drone_leave",
     [] {
       return Made(0.8f, Slide{.from = 900, .to = 140, .seconds = 0.7f, .curve = 1, .pulse = 0.8f},
                   Rush{.from = 3000, .to = 400, .seconds = 0.6f, .loud = 0.12f});
     },
     -25},
    {"drone_charge",
     [] {
       // The second tone is a slightly sharp fifth above the first, 332 Hz where 330 would be
       // exact, so the pair shimmers. The attacks outlast the point where the fall takes over, so
       // the sound tops near 0.31 s and the pitch carries the rest.
       return Made(1.f,
                   Slide{.from = 220, .to = 1320, .seconds = 1, .curve = 0.7f, .pulse = 0.9f, .attack = 0.7f},
                   Slide{.from = 332, .to = 1990, .seconds = 1, .curve = 0.7f, .pulse = 1, .attack = 0.8f});
     },
     -24},
    {"drone_rocket",
     [] {
       return Made(0.35f, Rush{.from = 900, .to = 4200, .seconds = 0.3f, .low = false, .attack = 0.03f},
                   Slide{.from = 260, .to = 90, .seconds = 0.1f, .pulse = 1});
     },
     -28},
    {"drone_wave",
     [] {
       // Two sines 6 Hz apart at the start and 12 Hz apart at the end beat faster and faster,
       // which makes the wave.
       return Made(0.45f, Slide{.from = 330, .to = 740, .seconds = 0.4f, .pulse = 1, .attack = 0.04f},
                   Slide{.from = 336, .to = 752, .seconds = 0.4f, .pulse = 1, .attack = 0.06f});
     },
     -29},
    {"drone_saw",
     [] {
       return Made(
           0.5f, Slide{.from = 180, .to = 620, .seconds = 0.45f, .pulse = 0, .attack = 0.05f, .drive = 2},
           Rush{.from = 3500, .to = 7000, .seconds = 0.4f, .resonance = 0.8f, .low = false, .loud = 0.2f});
     },
     -28},
    {"drone_beam",
     [] {
       // Curve 12 drops the saw almost at once: a quarter of the way in it is near 118 Hz, and
       // then it holds close to 110. The quiet second tone climbs throughout and keeps the long
       // beam moving.
       return Made(2.6f, Slide{.from = 440, .to = 110, .seconds = 2.5f, .curve = 12, .pulse = 0, .drive = 2},
                   Slide{.from = 663, .to = 880, .seconds = 2.5f, .curve = 1, .pulse = 0.7f, .loud = 0.15f},
                   Rush{.from = 6000, .to = 2000, .seconds = 2.2f, .low = false, .loud = 0.12f});
     },
     -22},
    {"drone_firework",
     [] {
       return Made(0.35f, Rush{.from = 2500, .to = 7000, .seconds = 0.1f, .low = false, .loud = 0.2f},
                   Chime{.notes = {91, 96, 100}, .step = 0.03f, .ring = 0.12f});
     },
     -30},
    {"drone_sword_ready",
     [] {
       return Made(0.9f, Chime{.notes = {81, 86, 88, 93}, .step = 0.09f, .ring = 0.4f});
     },
     -22},
    {"drone_sword_draw",
     [] {
       // Chime's step is left out and so is 0, which does not matter for a single note. It rings
       // from 0.2 s, before the noise of the blade has ended.
       return Made(1.1f, Rush{.from = 2000, .to = 9000, .seconds = 0.3f, .resonance = 0.8f, .low = false},
                   Chime{.notes = {100}, .ring = 0.6f, .at = 0.2f},
                   Slide{.from = 330, .to = 55, .seconds = 1, .curve = 1, .pulse = 1});
     },
     -19},
    {"drone_sword_cut",
     [] {
       return Made(0.18f, Rush{.from = 8000, .to = 2200, .seconds = 0.14f, .resonance = 0.7f, .low = false},
                   Slide{.from = 2600, .to = 1700, .seconds = 0.08f, .pulse = 1, .loud = 0.15f});
     },
     -24},
    {"drone_sword_sheathe",
     [] {
       return Made(0.8f, Chime{.notes = {103, 96}, .step = 0.04f, .ring = 0.08f},
                   Slide{.from = 190, .to = 45, .seconds = 0.6f, .pulse = 1, .drive = 2},
                   Rush{.from = 5000, .to = 300, .seconds = 0.6f, .loud = 0.3f});
     },
     -18},
};

}  // namespace
}  // namespace synth
