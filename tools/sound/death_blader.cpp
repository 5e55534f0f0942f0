// Death Blader: a hollow roar, heavy steel, and mines that whirr.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Gives four sounds their names and the functions that build them. The entries hold functions and
// not finished samples, so the parts read take.pitch and take.tail at the moment a function runs.
// Sliding tones carry the weight, and filtered noise adds breath or a cutting edge.
const Pieces deathBlader{
    {"blader_roar",
     [] {
       // The second tone starts about half an octave above the first, 212 over 150 Hz, which makes
       // the roar sour instead of full.
       return InRoom(Made(1.6f,
                          Slide{.from = 150,
                                .to = 48,
                                .seconds = 1.4f,
                                .curve = 1,
                                .pulse = 0,
                                .bright = 9,
                                .attack = 0.1f,
                                .drive = 4},
                          Slide{.from = 212,
                                .to = 70,
                                .seconds = 1.3f,
                                .curve = 1,
                                .pulse = 0.2f,
                                .attack = 0.15f,
                                .drive = 2,
                                .loud = 0.25f},
                          Rush{.from = 1400, .to = 250, .seconds = 1.4f, .resonance = 0.7f, .attack = 0.15f}),
                     1.5f, 0.45f);
     },
     -15},
    {"blader_grind",
     [] {
       // The noise swells for 0.5 s, then two notes a semitone apart strike together at 0.55 s,
       // since step is 0.
       return Made(0.9f,
                   Rush{.from = 900,
                        .to = 5200,
                        .seconds = 0.75f,
                        .resonance = 0.9f,
                        .low = false,
                        .attack = 0.5f,
                        .drive = 2},
                   Chime{.notes = {79, 80}, .step = 0, .ring = 0.3f, .ratio = 3.7f, .at = 0.55f});
     },
     -20},
    {"blader_cleave",
     [] {
       // The thump waits until 0.12 s, when the swing has passed its 0.07 s attack.
       return Made(
           0.8f,
           Rush{.from = 5000, .to = 220, .seconds = 0.6f, .resonance = 0.5f, .attack = 0.07f, .drive = 2},
           Slide{.from = 160, .to = 40, .seconds = 0.5f, .pulse = 1, .at = 0.12f, .loud = 0.6f});
     },
     -15},
    {"blader_mine",
     [] {
       return Made(0.35f, Slide{.from = 220, .to = 760, .seconds = 0.3f, .pulse = 0.1f, .drive = 2},
                   Rush{.from = 3000, .to = 900, .seconds = 0.06f});
     },
     -24},
};

}  // namespace
}  // namespace synth
