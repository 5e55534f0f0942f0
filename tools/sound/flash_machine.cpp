// Flash Machine: coils that wind up, thunder, dashes and shattering crystal.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Builds the sounds of one machine from layered sweeps, where the layers' start times and lengths
// do most of the work. A recipe runs when main.cpp asks for it and hands back the unmastered mix,
// which main then scales to the entry's last number. A part's start plus its length should stay
// within the total given first to Made.
const Pieces flashMachine{
    {"flash_charge",
     [] {
       // Both slides share length and curve, so they climb together: the upper one starts at six
       // times the lower (540 to 90) and ends at four times (3600 to 900).
       return Made(
           1.f,
           Slide{.from = 90, .to = 900, .seconds = 1, .curve = 0.6f, .pulse = 0, .attack = 0.7f, .drive = 2},
           Slide{.from = 540,
                 .to = 3600,
                 .seconds = 1,
                 .curve = 0.6f,
                 .pulse = 0.2f,
                 .attack = 0.8f,
                 .loud = 0.15f},
           Rush{.from = 800,
                .to = 7000,
                .seconds = 1,
                .resonance = 0.7f,
                .low = false,
                .attack = 0.8f,
                .loud = 0.2f});
     },
     -20},
    {"flash_thunder",
     [] {
       // Two cracks 0.07 s apart overlap, as the first lasts 0.12 s. The rumble and the deep slide
       // start between them, at 0.05 s.
       return InRoom(
           Made(1.8f, Rush{.from = 9000, .to = 2500, .seconds = 0.12f, .low = false, .drive = 4},
                Rush{.from = 6000, .to = 1500, .seconds = 0.1f, .low = false, .drive = 4, .at = 0.07f},
                Rush{.from = 1800, .to = 70, .seconds = 1.5f, .drive = 2, .at = 0.05f},
                Slide{.from = 120, .to = 38, .seconds = 1.1f, .pulse = 0, .drive = 3, .at = 0.05f}),
           1.4f, 0.4f);
     },
     -14},
    {"flash_lock",
     [] {
       // Two equal beeps, then one a fourth higher. Starts 0.12 s apart leave 0.02 s of silence
       // after a 0.1 s beep, which keeps them separate.
       return Made(0.4f, Slide{.from = 1320, .to = 1300, .seconds = 0.1f},
                   Slide{.from = 1320, .to = 1300, .seconds = 0.1f, .at = 0.12f},
                   Slide{.from = 1760, .to = 1740, .seconds = 0.15f, .at = 0.24f});
     },
     -21},
    {"flash_dash",
     [] {
       return Made(
           0.7f,
           Rush{.from = 7000,
                .to = 400,
                .seconds = 0.7f,
                .resonance = 0.5f,
                .low = false,
                .attack = 0.12f,
                .drive = 2},
           Slide{.from = 1100, .to = 70, .seconds = 0.6f, .pulse = 0, .attack = 0.08f, .drive = 2.5f});
     },
     -16},
    {"flash_shatter",
     [] {
       // The notes jump up and down and come only 0.025 s apart, so they are heard as scattering
       // pieces and not as a tune.
       return InRoom(
           Made(0.7f, Chime{.notes = {100, 93, 105, 97}, .step = 0.025f, .ring = 0.25f, .ratio = 3.7f},
                Rush{.from = 9000, .to = 1500, .seconds = 0.25f, .low = false},
                Slide{.from = 220, .to = 60, .seconds = 0.2f, .pulse = 1, .loud = 0.6f}),
           0.6f, 0.3f);
     },
     -19},
};

}  // namespace
}  // namespace synth
