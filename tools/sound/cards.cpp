// The cards of a PvP battle: dealt, held and picked, and their flight between the players.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Air that swells or sinks, and a few notes after it.
Stereo Flourish(float from, float to, std::vector<float> notes, float ratio = 2) {
  // The notes start at 0.12, while the air still moves. With four of them the last starts at 0.33
  // and rings until 0.73, so one second is enough; a much longer list would need more.
  return InRoom(
      Made(1,
           Rush{.from = from, .to = to, .seconds = 0.4f, .resonance = 0.55f, .low = false, .attack = 0.12f},
           Chime{.notes = std::move(notes), .step = 0.07f, .ring = 0.4f, .ratio = ratio, .at = 0.12f}),
      0.8f, 0.25f);
}

const Pieces cards{
    {"card_appear",
     [] {
       return Flourish(600, 6000, {76, 83, 88, 95});
     },
     -22},
    {"card_drop",
     [] {
       // A flick of 0.05 seconds, with the softer air starting at 0.04 so that no gap opens
       // between them.
       return Made(
           0.35f, Rush{.from = 7000, .to = 2500, .seconds = 0.05f, .low = false, .drive = 3},
           Rush{.from = 3800, .to = 700, .seconds = 0.28f, .low = false, .attack = 0.03f, .at = 0.04f});
     },
     -24},
    {"card_hold",
     [] {
       // The slide fills the whole second, rising to three times its first pitch.
       return Made(1,
                   Slide{.from = 330, .to = 990, .seconds = 1, .curve = 0.4f, .pulse = 0.3f, .attack = 0.6f});
     },
     -25},
    {"card_release", [] { return Made(0.25f, Slide{.from = 560, .to = 190, .seconds = 0.22f, .pulse = 1}); },
     -26},
    {"card_pick",
     [] {
       // The notes climb 0.045 apart, so all five have started by 0.18, before the drop under them
       // ends at 0.2.
       return InRoom(Made(1, Slide{.from = 220, .to = 70, .seconds = 0.2f, .pulse = 1, .drive = 2},
                          Chime{.notes = {79, 84, 88, 91, 96}, .step = 0.045f}),
                     0.9f, 0.3f);
     },
     -18},
    {"card_send",
     [] {
       return Flourish(400, 4500, {67, 74, 79});
     },
     -21},
    {"card_incoming",
     [] {
       // The air of card_send turned round, 4500 down to 400, with notes that swing between two
       // pitches six half steps apart instead of climbing.
       return Flourish(4500, 400, {70, 64, 70, 64}, 1.41f);
     },
     -19},
    {"card_strike",
     [] {
       // One note needs no spacing, hence the step of 0.
       return InRoom(
           Made(0.8f, Slide{.from = 260, .to = 44, .seconds = 0.45f, .pulse = 1, .drive = 3, .loud = 0.7f},
                Rush{.from = 6000, .to = 300, .seconds = 0.4f, .drive = 2},
                Chime{.notes = {58}, .step = 0, .ratio = 1.41f}),
           0.8f, 0.3f);
     },
     -18},
    {"card_boon",
     [] {
       return Flourish(2500, 8000, {72, 76, 79, 84}, 3);
     },
     -20},
};

}  // namespace
}  // namespace synth
