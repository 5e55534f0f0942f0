// Lycarus: an iron wolf that breathes fire.
#include "tools/sound/effect_parts.h"

namespace synth {
namespace {

// Holds the recipes for one beast, most of them a driven low slide for the body with a rush of
// noise for breath or fire. Long attacks make some parts swell for most of their length, while
// others start at once. The functions do nothing until main.cpp calls them, and it then brings the
// finished mix to the closing number, so a quieter part only changes the blend.
const Pieces lycarus{
    {"lycarus_howl",
     [] {
       // The howl is two slides that meet at 470: the first climbs there from 210, the second
       // starts there at 0.6 s and sinks to 250. They overlap for 0.9 s, which hides the join.
       // Change both 470s together, or the voice will seem to split in two.
       return InRoom(Made(2.4f,
                          Slide{.from = 210,
                                .to = 470,
                                .seconds = 1.5f,
                                .curve = 6,
                                .pulse = 0.4f,
                                .bright = 3,
                                .attack = 0.3f,
                                .drive = 2},
                          Slide{.from = 470,
                                .to = 250,
                                .seconds = 1.5f,
                                .curve = 0.3f,
                                .pulse = 0.4f,
                                .bright = 3,
                                .attack = 0.3f,
                                .drive = 2,
                                .at = 0.6f},
                          Rush{.from = 600,
                               .to = 900,
                               .seconds = 1.8f,
                               .resonance = 0.8f,
                               .low = false,
                               .attack = 0.4f,
                               .loud = 0.12f}),
                     2, 0.5f);
     },
     -15},
    {"lycarus_growl",
     [] {
       return InRoom(
           Made(1.4f,
                Slide{.from = 62,
                      .to = 44,
                      .seconds = 1.3f,
                      .curve = 1,
                      .pulse = 0.1f,
                      .bright = 14,
                      .attack = 0.15f,
                      .drive = 5,
                      .width = 8},
                Rush{.from = 520, .to = 240, .seconds = 1.2f, .resonance = 0.7f, .attack = 0.2f, .drive = 3}),
           1, 0.3f);
     },
     -16},
    {"lycarus_breath",
     [] {
       // Both parts take 1.1 of their 1.5 s to swell, so this is a breath drawn in and not a
       // burst.
       return Made(
           1.6f, Rush{.from = 220, .to = 1900, .seconds = 1.5f, .resonance = 0.55f, .attack = 1.1f},
           Slide{
               .from = 50, .to = 96, .seconds = 1.5f, .curve = 0.5f, .pulse = 0, .attack = 1.1f, .drive = 2});
     },
     -20},
    {"lycarus_charge",
     [] {
       // The second slide stays a pure fifth above the first, 135 to 90 at the start and 1080 to
       // 720 at the end. That holds on the way because length and curve are the same too; change
       // them in pairs.
       return Made(1.5f,
                   Slide{.from = 90,
                         .to = 720,
                         .seconds = 1.45f,
                         .curve = 0.4f,
                         .pulse = 0.3f,
                         .attack = 1.2f,
                         .width = 4},
                   Slide{.from = 135,
                         .to = 1080,
                         .seconds = 1.45f,
                         .curve = 0.4f,
                         .pulse = 1,
                         .attack = 1.2f,
                         .loud = 0.25f});
     },
     -19},
    {"lycarus_beam",
     [] {
       // Both parts last the full 1.2 s, so no silence is left at the end.
       return Made(
           1.2f,
           Slide{.from = 130, .to = 82, .seconds = 1.2f, .pulse = 0, .bright = 16, .drive = 5, .width = 3},
           Rush{.from = 2600,
                .to = 1300,
                .seconds = 1.2f,
                .resonance = 0.6f,
                .fall = 0.8f,
                .drive = 2,
                .loud = 0.3f});
     },
     -17},
    {"lycarus_revive",
     [] {
       // The slide climbs two octaves from 55 to 220 Hz, both of them an A, and the chime uses
       // just A and E, so they agree. Its fourth note starts at 0.78 s, before the slide ends at
       // 1.3 s.
       return InRoom(
           Made(1.8f,
                Slide{.from = 55,
                      .to = 220,
                      .seconds = 1.3f,
                      .curve = 0.6f,
                      .pulse = 0,
                      .attack = 0.9f,
                      .drive = 2},
                Chime{.notes = {45, 52, 57, 64}, .step = 0.26f, .ring = 0.4f, .ratio = 1.41f, .bend = 3}),
           1.2f, 0.35f);
     },
     -17},
};

}  // namespace
}  // namespace synth
