// Faello: glassy wings, scythes that sing, wisps and a ringing shield.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Registers one creature's sounds as named recipes: a lambda mixes a few sweeps, rushes and chimes
// into one short sound, some with a room around it. tools/sound/main.cpp sets take and then calls
// the lambda, so the sound has to be built inside the call, not at start-up. The number that
// closes an entry is the loudness that main masters to, so loud inside a part shifts its balance
// against its neighbours, not the final level.
const Pieces faello{
    {"faello_chant",
     [] {
       // Six notes of a D minor ninth, 0.11 s apart: the last starts at 0.55 s, well before the
       // 1.6 s are over.
       return InRoom(Made(1.6f, Chime{.notes = {74, 77, 81, 84, 88, 93}, .step = 0.11f, .ring = 0.7f},
                          Rush{.from = 2000,
                               .to = 8000,
                               .seconds = 1,
                               .resonance = 0.6f,
                               .low = false,
                               .attack = 0.6f,
                               .loud = 0.12f}),
                     1.4f, 0.5f);
     },
     -19},
    {"faello_screech",
     [] {
       // The second slide lies about a semitone above the first at the start (1590 to 1500) and
       // two at the end (700 to 620), so the pair grinds.
       return InRoom(Made(1.2f,
                          Slide{.from = 1500,
                                .to = 620,
                                .seconds = 0.9f,
                                .curve = 1,
                                .pulse = 0.15f,
                                .attack = 0.05f,
                                .drive = 3},
                          Slide{.from = 1590,
                                .to = 700,
                                .seconds = 0.9f,
                                .curve = 1,
                                .pulse = 0,
                                .attack = 0.05f,
                                .loud = 0.3f},
                          Slide{.from = 110, .to = 50, .seconds = 0.8f, .pulse = 1, .loud = 0.6f}),
                     1, 0.35f);
     },
     -17},
    {"faello_whet",
     [] {
       return Made(
           0.9f,
           Rush{.from = 2500, .to = 9000, .seconds = 0.6f, .resonance = 0.85f, .low = false, .attack = 0.4f},
           Chime{.notes = {98}, .step = 0, .ring = 0.4f, .ratio = 2.8f, .at = 0.42f});
     },
     -21},
    {"faello_slash",
     [] {
       return Made(
           0.7f,
           Rush{.from = 9000,
                .to = 600,
                .seconds = 0.55f,
                .resonance = 0.6f,
                .low = false,
                .attack = 0.1f,
                .drive = 1.5f},
           Slide{.from = 2400, .to = 300, .seconds = 0.4f, .pulse = 1, .attack = 0.06f, .loud = 0.2f});
     },
     -16},
    {"faello_wisp",
     [] {
       // The bell enters at 0.08 s, halfway up the 0.16 s slide.
       return InRoom(Made(0.5f, Slide{.from = 380, .to = 1250, .seconds = 0.16f, .pulse = 1},
                          Chime{.notes = {91}, .step = 0, .ring = 0.2f, .at = 0.08f, .loud = 0.15f}),
                     0.5f, 0.3f);
     },
     -23},
};

}  // namespace
}  // namespace synth
