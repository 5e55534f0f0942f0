// Death Eye: glass, and voices out of tune.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Builds sounds out of tones that clash on purpose: half octaves, semitones and wide detuning
// between left and right. The entries hold functions that mix their parts with Made, and the
// longer ones, apart from the gaze, then pass through InRoom for an echoing end.
const Pieces deathEye{
    {"eye_rift",
     [] {
       // The noise keeps swelling for 0.8 s while its filter closes, so it is loudest when the
       // cutoff is already near 530 Hz.
       return InRoom(
           Made(1.6f, Rush{.from = 3800, .to = 120, .seconds = 1.4f, .resonance = 0.85f, .attack = 0.8f},
                Slide{.from = 110,
                      .to = 38,
                      .seconds = 1.4f,
                      .curve = 0.7f,
                      .pulse = 1,
                      .attack = 0.6f,
                      .loud = 0.7f}),
           1.4f, 0.4f);
     },
     -18},
    {"eye_open",
     [] {
       return InRoom(Made(1.8f, Chime{.notes = {50, 56, 74, 75}, .step = 0.03f, .ring = 1.1f, .ratio = 2.76f},
                          Slide{.from = 90, .to = 45, .seconds = 0.6f, .pulse = 1}),
                     1.8f, 0.5f);
     },
     -17},
    {"eye_wail",
     [] {
       // The two upper voices start half an octave apart, 620 and 877 Hz, and close in to a
       // semitone, 300 and 318. A width of 3 also pulls left and right 1.8 percent either way.
       return InRoom(
           Made(1.8f,
                Slide{.from = 620,
                      .to = 300,
                      .seconds = 1.5f,
                      .curve = 0.5f,
                      .pulse = 1,
                      .attack = 0.25f,
                      .drive = 2,
                      .width = 3},
                Slide{.from = 877,
                      .to = 318,
                      .seconds = 1.5f,
                      .curve = 0.5f,
                      .pulse = 1,
                      .attack = 0.3f,
                      .loud = 0.3f,
                      .width = 3},
                Slide{.from = 78, .to = 55, .seconds = 1.5f, .pulse = 0, .attack = 0.1f, .drive = 3}),
           1.8f, 0.55f);
     },
     -16},
    {"eye_glance",
     [] {
       return Made(0.25f, Slide{.from = 1500, .to = 420, .seconds = 0.16f, .pulse = 1},
                   Chime{.notes = {87}, .step = 0, .ring = 0.12f, .ratio = 2.76f, .loud = 0.15f});
     },
     -23},
    {"eye_gaze",
     [] {
       // Both tones sink by about a semitone, so the sour gap between them stays the same. With
       // fall 1 the noise outlasts them.
       return Made(
           1.3f,
           Slide{.from = 330,
                 .to = 311,
                 .seconds = 1.3f,
                 .pulse = 0.15f,
                 .bright = 8,
                 .attack = 0.04f,
                 .drive = 3,
                 .width = 4},
           Slide{.from = 1866, .to = 1760, .seconds = 1.3f, .pulse = 1, .attack = 0.1f, .loud = 0.15f},
           Rush{.from = 900, .to = 500, .seconds = 1.3f, .fall = 1, .loud = 0.25f});
     },
     -18},
};

}  // namespace
}  // namespace synth
