// Short sounds: shots, hits, explosions, rewards, the interface, and two loops.
#include "tools/sound/effect_parts.h"

namespace synth {

namespace {

// Builds the general sounds of the game. The short ones mix Slide, Rush and Chime parts with Made,
// and many then get an echo from InRoom. Siren and Fanfare play notes on instruments instead, with
// optional drums. Laser and Engine are meant to repeat, so they pass their noise through Loop and
// use wobbles that complete whole cycles in the two seconds that remain. The table at the end ties
// names to the functions, and the parts read take when those run.
Stereo Laser() {  // all its tones fit into two seconds
  // The extra 0.25 s is what Loop folds into the beginning, which leaves exactly 2 s.
  Stereo hiss(2.25f);
  Filter thin[2];
  hiss.Each([&](float& l, float& r, float t) {
    const float cutoff = 2600 + 700 * std::sin(2 * kPi * 6 * t);
    // The sides draw separate noise and have filters of their own, so the hiss is wide and not a
    // mono sound in the middle.
    l = thin[0].Band(noise(), cutoff, 0.6f) * 0.3f, r = thin[1].Band(noise(), cutoff, 0.6f) * 0.3f;
  });
  // The hiss must be looped before the saws are added. Noise needs the crossfade, but the saws
  // already meet their own beginning after 2 s, and a fade would only blur them.
  Stereo out = Loop(hiss, 0.25f);
  Oscillator saws[4];
  Filter tone[2];
  for (int round = 0; round < 2; ++round) {  // the first round only settles the filters
    const bool heard = round == 1;
    // Both rounds start from the same phase, and the filters keep their state. The second round so
    // begins with the filters as they are at the end of a loop, and the seam does not click.
    for (Oscillator& saw : saws) saw.phase = 0;
    out.Each([&](float& l, float& r, float t) {
      // Frequencies here must be multiples of 0.5 Hz to fit into 2 s: 24 Hz makes 48 cycles, 3 Hz
      // makes 6, and the saw at 220.5 Hz makes 441.
      const float shake = 1 + 0.25f * std::sin(2 * kPi * 24 * t),
                  cutoff = 1500 + 500 * std::sin(2 * kPi * 3 * t);
      // Left and right use saws half a hertz or one hertz apart, which spreads the tone. Each side
      // keeps one filter, whose state must not be shared with the other.
      const float a = tone[0].Low(saws[0].Saw(110) + saws[1].Saw(220.5f), cutoff, 0.5f),
                  b = tone[1].Low(saws[2].Saw(110.5f) + saws[3].Saw(219.5f), cutoff, 0.5f);
      // The first round must leave the buffer alone, or the tone would be added twice.
      if (heard) l += a * shake * 0.3f, r += b * shake * 0.3f;
    });
  }
  return out;
}

Stereo Engine() {
  Stereo out(2.5f);
  Filter deep[2], air[2];
  out.Each([&](float& l, float& r, float t) {
    // The throb moves between 0.7 and 1. At 18 Hz it makes 36 cycles in the 2 s loop, so the parts
    // that Loop blends are at the same point of the throb.
    const float throb = 0.85f + 0.15f * std::sin(2 * kPi * 18 * t);
    l = (deep[0].Low(noise(), 170, 0.5f) * 1.3f + air[0].Band(noise(), 900, 0.2f) * 0.16f) * throb;
    // The air on this side is centred at 950 and not 900, so the two sides differ in colour as
    // well as in their noise.
    r = (deep[1].Low(noise(), 170, 0.5f) * 1.3f + air[1].Band(noise(), 950, 0.2f) * 0.16f) * throb;
  });
  // Half a second goes into the blend: 2.5 s become 2. Noise has no cycles to line up, so a long
  // fade hides the seam.
  return Loop(out, 0.5f);
}

// Rising calls: horns, and above them a voice that small speakers carry.
Stereo Siren(int calls, float pitch) {
  const Analog horn{.voices = 3,
                    .detune = 18,
                    .loudness = {0.03f, 1, 0.85f, 0.25f},
                    .cutoff = 2200,
                    .opens = 1,
                    .closes = 0.4f,
                    .drive = 1.6f};
  const Analog voice{.voices = 2,
                     .detune = 12,
                     .pulse = 0.3f,
                     .loudness = {0.02f, 1, 0.9f, 0.2f},
                     .cutoff = 2600,
                     .opens = 0.5f,
                     .gain = 0.16f};
  // A call takes 0.95 s, and 0.4 s are left for the last one to die away: two calls make 2.3 s,
  // one makes 1.35 s.
  Stereo out(static_cast<float>(calls) * 0.95f + 0.4f);
  for (int n = 0; n < calls; ++n) {
    const float at = static_cast<float>(n) * 0.95f;
    // The second note is a semitone higher and starts as the first is let go. Both are over at
    // 0.72 s, so 0.23 s remain before the next call. With pitch 57 the horn plays 57 and 58.
    for (const Note& note : {Note{at, 0.42f, pitch}, Note{at + 0.42f, 0.3f, pitch + 1}}) {
      horn.Play(out, note);
      // 24 semitones are two octaves, so the voice plays 81 and 82 over a horn at 57 and 58.
      voice.Play(out, {note.at, note.held, note.midi + 24});
    }
    // A single call gets no hit, which keeps the wave warning lighter than the full one.
    if (calls > 1) Boom(out, at, 0.2f);
  }
  return InRoom(std::move(out), 1.4f, 0.4f);
}

// A short phrase for all to hear: brass, bells above, a hit below.
Stereo Fanfare(const std::vector<Note>& notes, float seconds, bool glad) {
  Stereo out(seconds);
  const Analog brass{.voices = 3,
                     .detune = 13,
                     .loudness = {0.02f, 0.5f, 0.6f, 0.35f},
                     .cutoff = glad ? 2000.f : 1500.f,
                     .opens = glad ? 1.4f : 0.8f,
                     .closes = 0.3f,
                     .vibrato = 8};
  const Metal bell{.ratio = 3.5f, .bend = 1.4f, .loudness = {0.002f, 1.1f, 0, 0.8f}, .gain = 0.12f};
  for (const Note& note : notes) {
    brass.Play(out, note);
    // The bells are one octave up in the glad phrase and two octaves up in the sad one, where the
    // brass lies lower. Loudness and place are taken over from the brass note.
    bell.Play(out, {note.at, note.held, note.midi + (glad ? 12.f : 24.f), note.loud, note.pan});
  }
  // The hit falls on the start of the last note in the list, so the list must not be empty, and
  // its last entry must belong to the final chord.
  Boom(out, notes.back().at, 0.25f);
  // The crash shares the moment of the hit and is kept for the glad phrase.
  if (glad) Crash(out, notes.back().at, 0.7f, 1.2f);
  return InRoom(std::move(out), 1.8f, 0.6f);
}

// The entries hold functions, so a sound can be built again under another take. Laser and Engine
// stand here by name because they need no arguments.
const Pieces effects{
    {"shot_light",
     [] {
       // The noise lasts a third as long as the tone and gives the shot its click. The filter
       // follows at four times the pitch, from 6000 down to 1680 Hz.
       return Made(0.12f, Slide{.from = 1500, .to = 420, .seconds = 0.09f, .pulse = 0.3f, .bright = 4},
                   Rush{.from = 8000, .to = 2500, .seconds = 0.03f, .loud = 0.25f});
     },
     -31, 6},
    {"shot_medium",
     [] {
       return Made(0.2f,
                   Slide{.from = 980, .to = 190, .seconds = 0.15f, .pulse = 0, .bright = 6, .drive = 1.5f},
                   Rush{.from = 6000, .to = 1200, .seconds = 0.06f, .loud = 0.35f});
     },
     -27, 4},
    {"shot_heavy",
     [] {
       // Curve 5 makes the drop sudden: after a fifth of the slide, about 0.06 s, the tone has
       // fallen from 420 to near 106 Hz. The sine below it has no drive and stays a clean thump.
       return Made(0.45f,
                   Slide{.from = 420,
                         .to = 48,
                         .seconds = 0.32f,
                         .curve = 5,
                         .pulse = 0,
                         .bright = 9,
                         .drive = 2.4f,
                         .loud = 0.6f},
                   Rush{.from = 5000, .to = 300, .seconds = 0.25f, .drive = 1.5f, .loud = 0.4f},
                   Slide{.from = 150, .to = 40, .seconds = 0.3f, .pulse = 1, .loud = 0.7f});
     },
     -21, 4},
    {"shot_enemy",
     [] {
       // The second tone starts a fifth above the first, 930 over 620 Hz, and ends sooner, which
       // sets this shot apart from the player's single tones.
       return Made(0.2f, Slide{.from = 620, .to = 240, .seconds = 0.14f, .pulse = 0.2f, .bright = 3.5f},
                   Slide{.from = 930, .to = 350, .seconds = 0.1f, .pulse = 1, .loud = 0.2f});
     },
     -31, 4},
    {"missile",
     [] {
       // The filter moves by equal ratios, so halfway it is near 1450 Hz and not 2350. The slow
       // fall keeps the rush audible while it climbs.
       return Made(0.7f,
                   Rush{.from = 500,
                        .to = 4200,
                        .seconds = 0.6f,
                        .resonance = 0.35f,
                        .low = false,
                        .attack = 0.05f,
                        .fall = 2.5f,
                        .loud = 0.8f},
                   Slide{.from = 130, .to = 60, .seconds = 0.25f, .pulse = 1, .loud = 0.5f});
     },
     -25, 4},
    {"hit",
     [] {
       return Made(
           0.1f,
           Rush{.from = 5200, .to = 1100, .seconds = 0.06f, .resonance = 0.4f, .low = false, .loud = 0.9f},
           Slide{.from = 520, .to = 210, .seconds = 0.06f, .pulse = 1, .loud = 0.4f});
     },
     -31, 4},
    {"hit_heavy",
     [] {
       // By position the Chime reads notes, step, ring, ratio, bend, at and loud. Step 0 strikes
       // both notes together, six semitones apart, a little left and right.
       return Made(0.3f, Rush{.from = 3800, .to = 350, .seconds = 0.18f, .drive = 2, .loud = 0.6f},
                   Slide{.from = 260, .to = 60, .seconds = 0.22f, .pulse = 1, .drive = 2, .loud = 0.8f},
                   Chime{{67, 73}, 0, 0.12f, 5.3f, 3, 0, 0.12f});
     },
     -22, 4},
    // The ship is hit, in two ways. Nothing else cracks and screams like this between 2 and 5 kHz.
    {"hurt",
     [] {
       // The pitch stays between 3600 and 2300 Hz for the whole scream, and the filter at three
       // times the pitch lets its overtones through. The low Slide adds body and is kept quieter.
       return Made(0.45f,
                   Rush{.from = 5200,
                        .to = 2600,
                        .seconds = 0.12f,
                        .resonance = 0.5f,
                        .low = false,
                        .drive = 3,
                        .loud = 0.8f},
                   Slide{.from = 3600,
                         .to = 2300,
                         .seconds = 0.35f,
                         .pulse = 0.3f,
                         .bright = 3,
                         .drive = 2,
                         .loud = 0.5f},
                   Slide{.from = 260, .to = 60, .seconds = 0.2f, .pulse = 1, .drive = 2, .loud = 0.3f});
     },
     -14},
    {"hurt_two",
     [] {
       // Two struck notes, six semitones down, take the place of the sliding scream, so the two
       // hurts can be told apart while their noise and low thump stay alike.
       return Made(0.45f,
                   Rush{.from = 5000,
                        .to = 2200,
                        .seconds = 0.15f,
                        .resonance = 0.5f,
                        .low = false,
                        .drive = 3,
                        .loud = 0.9f},
                   Chime{{99, 93}, 0.05f, 0.22f, 1.4f, 1.5f, 0, 0.5f},
                   Slide{.from = 200, .to = 50, .seconds = 0.2f, .pulse = 1, .drive = 2, .loud = 0.3f});
     },
     -14},
    {"explosion_small", [] { return Explosion(0.3f); }, -22, 4},
    // Enemies by family: what they are made of.
    {"hit_metal",
     [] {
       // Ratio 5.3 is shared with the heavy hit and the dying machine, so metal keeps one colour.
       // The ring of 0.05 s stops it from humming under rapid fire.
       return Made(
           0.16f,
           Rush{.from = 6800, .to = 2400, .seconds = 0.05f, .resonance = 0.6f, .low = false, .loud = 0.7f},
           Chime{{86, 93}, 0, 0.05f, 5.3f, 4, 0, 0.3f});
     },
     -32, 4},
    {"hit_crystal",
     [] {
       // The two notes are 12 ms apart, too close to hear as a tune, but enough to make the strike
       // glitter.
       return Made(0.2f, Rush{.from = 9000, .to = 5000, .seconds = 0.04f, .low = false, .loud = 0.5f},
                   Chime{{98, 105}, 0.012f, 0.07f, 3.5f, 2, 0, 0.4f});
     },
     -33, 4},
    // A shell cracks and what it held bubbles out: dry and short.
    {"die_insect",
     [] {
       // A bubble is a sine that rises to 2.3 times its pitch in 0.06 s, so 520 Hz ends near 1196.
       const auto bubble = [](float at, float pitch) {
         return Slide{.from = pitch, .to = pitch * 2.3f, .seconds = 0.06f, .curve = 1, .pulse = 1, .at = at};
       };
       // The crack is over after 0.05 s, just as the first bubble starts. The gaps between bubbles
       // are uneven, and so are their pitches, so they do not sound like a melody. The last one
       // ends at 0.23 s, inside the 0.3 s.
       return Made(0.3f, Rush{.from = 3800, .to = 900, .seconds = 0.05f, .resonance = 0.5f, .low = false},
                   Slide{.from = 1900, .to = 300, .seconds = 0.13f, .pulse = 0.2f, .bright = 3, .drive = 2},
                   Rush{.from = 700, .to = 1700, .seconds = 0.2f, .resonance = 0.85f, .low = false},
                   bubble(0.05f, 520), bubble(0.1f, 760), bubble(0.17f, 640));
     },
     -24, 6},
    // Plates ring, sparks fly, and the motor runs down.
    {"die_machine",
     [] {
       // The same short burst serves for three sparks, and since the noise is drawn afresh they do
       // not repeat exactly.
       const auto spark = [](float at) {
         return Rush{.from = 9000, .to = 4500, .seconds = 0.035f, .low = false, .at = at, .loud = 0.7f};
       };
       // The saw is the motor: it falls from 1100 to 130 Hz over 0.6 s and so outlasts the thump
       // and the last spark, which is done near 0.25 s.
       return InRoom(
           Made(0.75f, Slide{.from = 210, .to = 60, .seconds = 0.14f, .pulse = 1, .drive = 2, .loud = 0.5f},
                Chime{{67, 74, 80}, 0.014f, 0.3f, 5.3f, 4, 0, 0.3f},
                Slide{.from = 1100,
                      .to = 130,
                      .seconds = 0.6f,
                      .curve = 1.5f,
                      .pulse = 0,
                      .bright = 4,
                      .loud = 0.3f},
                spark(0), spark(0.09f), spark(0.21f)),
           0.5f, 0.2f);
     },
     -23, 4},
    {"die_crystal",
     [] {
       // The notes jump up and down so that they fall like splinters and not like a scale. The
       // fifth starts at 4 * 0.03 = 0.12 s, while the noise still sounds.
       return InRoom(
           Made(0.7f, Rush{.from = 11000, .to = 4000, .seconds = 0.25f, .resonance = 0.4f, .low = false},
                Slide{.from = 420, .to = 120, .seconds = 0.07f, .pulse = 1},
                Chime{{94, 101, 89, 98, 106}, 0.03f, 0.16f, 3.5f, 2, 0, 0.3f}),
           0.6f, 0.3f);
     },
     -24, 4},
    {"explosion_large", [] { return Explosion(0.95f); }, -17},
    {"explosion_boss",
     [] {
       // The large blast starts at 0.62 s and its dry part takes 3.2 s, which ends at 3.82 s and
       // leaves the rest of the 4.2 s for its echo.
       Stereo out(4.2f);
       // The first pair is spelled out so that the bare braces after it get the same type. Three
       // small blasts lead up to the large one.
       for (const auto& [at, size] : {std::pair(0.f, 0.4f), {0.22f, 0.5f}, {0.4f, 0.4f}, {0.62f, 2.f}})
         out.Add(Explosion(size), 0.6f + size * 0.3f, static_cast<size_t>(at * kRate));
       // The extra hit must move with the large blast if 0.62 is changed above.
       Boom(out, 0.62f, 0.9f);
       return out;
     },
     -13},
    {"pickup",
     [] {
       return Made(0.4f, Chime{{76, 83}, 0.06f, 0.22f});
     },
     -25},
    {"coin",
     [] {
       // Five semitones up, where the pickup takes seven, so the two rewards differ even when they
       // are soft.
       return Made(0.45f, Chime{{83, 88}, 0.055f, 0.26f, 2, 0.8f});
     },
     -29},
    // What a run rains down: they come by the dozen, so they are hardly more than a glint.
    {"run_coin",
     [] {
       // The same two notes as the coin, an octave higher, with a ring of 0.1 s instead of 0.26,
       // so that many in a row do not run together.
       return Made(0.2f, Chime{{95, 100}, 0.03f, 0.1f, 2, 0.8f});
     },
     -33, 4},
    {"run_experience",
     [] { return Made(0.12f, Slide{.from = 900, .to = 1500, .seconds = 0.1f, .pulse = 1}); }, -35, 4},
    {"gem",
     [] {
       // A major chord from below, closed by the octave of its first note.
       return Made(0.8f, Chime{{81, 85, 88, 93}, 0.05f, 0.4f, 3.5f, 1});
     },
     -25},
    {"power_up",
     [] {
       // The Slide climbs to six times its pitch while the five notes rise in steps of 0.07 s. The
       // last starts at 0.28 s, before the Slide ends at 0.45, so both arrive together.
       return InRoom(Made(1.1f,
                          Slide{.from = 220,
                                .to = 1320,
                                .seconds = 0.45f,
                                .curve = 1,
                                .pulse = 0.3f,
                                .bright = 4,
                                .attack = 0.02f,
                                .loud = 0.25f},
                          Chime{{69, 73, 76, 81, 85}, 0.07f, 0.4f}),
                     1, 0.4f);
     },
     -20},
    {"shield",
     [] {
       // Rising noise closes the shield around the ship, and the notes ring on after it has faded.
       return InRoom(Made(1,
                          Rush{.from = 400,
                               .to = 3800,
                               .seconds = 0.5f,
                               .resonance = 0.7f,
                               .low = false,
                               .attack = 0.12f,
                               .fall = 2,
                               .loud = 0.5f},
                          Chime{{62, 69, 74}, 0.03f, 0.7f, 1.5f, 2}),
                     1.2f, 0.5f);
     },
     -22},
    {"shield_break",
     [] {
       // The reverse of the shield: the noise falls instead of rising, and the notes leap about,
       // each 0.035 s after the one before, like pieces coming down.
       return InRoom(
           Made(
               0.9f,
               Rush{.from = 9000, .to = 2200, .seconds = 0.4f, .resonance = 0.5f, .low = false, .loud = 0.7f},
               Chime{{96, 91, 98, 87, 94}, 0.035f, 0.22f, 5.3f, 2.5f, 0, 0.2f},
               Slide{.from = 300, .to = 70, .seconds = 0.25f, .pulse = 1, .loud = 0.7f}),
           0.9f, 0.4f);
     },
     -20},
    {"button",
     [] {
       // The noise of 0.018 s is the click itself. The note enters 0.01 s later, so that it does
       // not cover the click.
       return Made(0.14f, Slide{.from = 720, .to = 980, .seconds = 0.07f, .pulse = 1, .loud = 0.5f},
                   Rush{.from = 6000, .to = 2000, .seconds = 0.018f, .loud = 0.35f},
                   Chime{{86}, 0, 0.08f, 2, 0.5f, 0.01f, 0.15f});
     },
     -29},
    {"button_no",
     [] {
       // Both tones sink, and the second is lower, so it reads as a refusal. It starts 0.01 s
       // after the first ends. This start does not stretch with take.tail, so a longer tail makes
       // the two overlap.
       return Made(0.3f, Slide{.from = 480, .to = 450, .seconds = 0.1f, .pulse = 0.3f, .bright = 5},
                   Slide{.from = 360, .to = 330, .seconds = 0.16f, .pulse = 0.3f, .bright = 5, .at = 0.11f});
     },
     -27},
    {"popup_open",
     [] {
       // Air and notes both go up. The notes enter at 0.07 s, shortly before the air is loudest at
       // 0.1 s.
       return Made(0.4f,
                   Rush{.from = 500,
                        .to = 4500,
                        .seconds = 0.25f,
                        .resonance = 0.3f,
                        .low = false,
                        .attack = 0.1f,
                        .fall = 2,
                        .loud = 0.5f},
                   Chime{{74, 81}, 0.05f, 0.2f, 2, 0.7f, 0.07f, 0.16f});
     },
     -29},
    {"popup_close",
     [] {
       // The mirror of the opening: the air falls, and the notes go seven semitones down instead
       // of up. A short attack puts its weight at the front.
       return Made(0.32f,
                   Rush{.from = 3800,
                        .to = 450,
                        .seconds = 0.22f,
                        .resonance = 0.3f,
                        .low = false,
                        .attack = 0.03f,
                        .fall = 3,
                        .loud = 0.5f},
                   Chime{{79, 72}, 0.045f, 0.14f, 2, 0.7f, 0, 0.14f});
     },
     -30},
    {"toast",
     [] {
       return Made(0.6f, Chime{{79, 84}, 0.09f, 0.35f, 2, 0.9f});
     },
     -28},
    {"warning", [] { return Siren(2, 57); }, -16},
    {"warning_wave", [] { return Siren(1, 62); }, -22},
    {"count",
     [] {
       return Made(0.12f, Chime{{84}, 0, 0.08f, 2, 0.6f});
     },
     -30},
    {"level_up",
     [] {
       // The run climbs a major chord through two octaves and starts its last note at 6 * 0.065 =
       // 0.39 s. The held chord comes in at 0.46, where the next step would fall, and the noise
       // swells towards it for 0.4 s. Change step and the chord must move too.
       return InRoom(Made(1.8f, Chime{{60, 64, 67, 72, 76, 79, 84}, 0.065f, 0.5f},
                          Chime{{84, 88, 91}, 0, 0.8f, 3.5f, 1, 0.46f, 0.2f},
                          Rush{.from = 2500,
                               .to = 9000,
                               .seconds = 0.9f,
                               .low = false,
                               .attack = 0.4f,
                               .fall = 2,
                               .loud = 0.12f}),
                     1.4f, 0.5f);
     },
     -19},
    {"win",
     [] {
       // The phrase ends on a major chord: 66 lies four semitones above 62, with 50 as the bass.
       // The final notes stop at 1.44 + 1.3 = 2.74 s, so about a second and a half is left for the
       // ringing.
       return Fanfare({{0, 0.16f, 62},
                       {0.18f, 0.16f, 62},
                       {0.36f, 0.16f, 62},
                       {0.54f, 0.5f, 67},
                       {0.54f, 0.5f, 59},
                       {1.08f, 0.34f, 65},
                       {1.08f, 0.34f, 57},
                       {1.44f, 1.3f, 69},
                       {1.44f, 1.3f, 66},
                       {1.44f, 1.3f, 62},
                       {1.44f, 1.3f, 50}},
                      4.2f, true);
     },
     -15},
    {"lose",
     [] {
       // Steps down to a minor chord, with 53 three semitones above 50. The last notes are let go
       // at 2.85 s of the 4.
       return Fanfare({{0, 0.42f, 62},
                       {0.45f, 0.42f, 60},
                       {0.9f, 0.42f, 57},
                       {1.35f, 1.5f, 53},
                       {1.35f, 1.5f, 50},
                       {1.35f, 1.5f, 38}},
                      4, false);
     },
     -18},
    {"laser", Laser, -24},
    {"engine", Engine, -32},
    {"teleport",
     [] {
       // The second tone picks up at 2400 Hz, where the first arrives, and starts at 0.3 s while
       // the first still has 0.05 s to go, so there is no hole between leaving and arriving.
       return InRoom(Made(0.9f,
                          Slide{.from = 180,
                                .to = 2400,
                                .seconds = 0.35f,
                                .curve = 0.5f,
                                .pulse = 0,
                                .bright = 3,
                                .attack = 0.08f,
                                .loud = 0.35f},
                          Slide{.from = 2400,
                                .to = 160,
                                .seconds = 0.4f,
                                .pulse = 0.3f,
                                .bright = 3,
                                .at = 0.3f,
                                .loud = 0.35f},
                          Rush{.from = 900,
                               .to = 7000,
                               .seconds = 0.4f,
                               .resonance = 0.6f,
                               .low = false,
                               .attack = 0.2f,
                               .loud = 0.4f}),
                     1, 0.5f);
     },
     -22},
    {"freeze",
     [] {
       // The notes zigzag instead of forming a run, and the last begins at 0.225 s. The noise
       // closes in slowly from 9000 to 3000 Hz beneath them.
       return InRoom(Made(1.1f,
                          Rush{.from = 9000,
                               .to = 3000,
                               .seconds = 0.8f,
                               .resonance = 0.6f,
                               .low = false,
                               .attack = 0.02f,
                               .loud = 0.35f},
                          Chime{{98, 93, 100, 95, 103, 91}, 0.045f, 0.35f, 5.3f, 1.8f, 0, 0.16f}),
                     1.5f, 0.6f);
     },
     -22},
    {"lightning",
     [] {
       Stereo out(0.9f);
       // The crackle is nine short bursts at random moments. Multiplying by n > 0 puts the first
       // at 0, so the strike is heard without delay, and the others begin within 0.3 s.
       for (int n = 0; n < 9; ++n)
         Rush{.from = 9000,
              .to = 1500,
              .seconds = 0.05f,
              .resonance = 0.2f,
              .drive = 3,
              .at = 0.3f * (noise() * 0.5f + 0.5f) * (n > 0),
              .loud = 0.45f}
             .Play(out);
       // The hum lasts 0.35 s, which is also the latest that a burst can end at a take.tail of 1.
       // Bright 30 keeps the filter at 3000 Hz or above, so the low saw stays harsh.
       Slide{.from = 120, .to = 100, .seconds = 0.35f, .pulse = 0, .bright = 30, .drive = 3, .loud = 0.3f}
           .Play(out);
       return InRoom(std::move(out), 0.9f, 0.35f);
     },
     -21},
    {"fire",
     [] {
       // The low roar opens upwards while the crackling band sinks, so the two meet in the middle
       // and the fire seems to catch and settle.
       return Made(0.9f,
                   Rush{.from = 400,
                        .to = 1300,
                        .seconds = 0.8f,
                        .resonance = 0.3f,
                        .attack = 0.08f,
                        .fall = 2.5f,
                        .drive = 1.5f,
                        .loud = 0.7f},
                   Rush{.from = 2500,
                        .to = 900,
                        .seconds = 0.6f,
                        .resonance = 0.4f,
                        .low = false,
                        .attack = 0.05f,
                        .loud = 0.3f});
     },
     -24},
    {"swoosh",
     [] {
       // The swell takes 0.16 of the 0.42 s and the fall counts from there, so the loudest point
       // is well inside the sound, as when something passes by.
       return Made(0.5f, Rush{.from = 300,
                              .to = 3600,
                              .seconds = 0.42f,
                              .resonance = 0.45f,
                              .low = false,
                              .attack = 0.16f,
                              .fall = 3,
                              .loud = 0.9f});
     },
     -23},
    {"chest_open",
     [] {
       // The lid creaks up an octave for 0.35 s, and the notes begin at 0.3, just before it is
       // done. They climb the same steps as the level-up run, seven semitones higher, and the last
       // starts at 0.66 s.
       return InRoom(Made(2.2f,
                          Slide{.from = 90,
                                .to = 180,
                                .seconds = 0.35f,
                                .curve = 1,
                                .pulse = 0.3f,
                                .bright = 5,
                                .attack = 0.1f,
                                .loud = 0.3f},
                          Chime{{67, 71, 74, 79, 83, 86, 91}, 0.06f, 0.7f, 3.5f, 1, 0.3f, 0.22f},
                          Rush{.from = 1200,
                               .to = 9000,
                               .seconds = 1.2f,
                               .low = false,
                               .attack = 0.35f,
                               .fall = 2.4f,
                               .loud = 0.2f}),
                     1.8f, 0.6f);
     },
     -19},
    {"upgrade",
     [] {
       // The rising saw leads into a strike: notes and low thump both start at 0.3 s, 0.05 s
       // before the saw ends. Move one of these starts and the other has to follow.
       return InRoom(
           Made(1.2f,
                Slide{.from = 150,
                      .to = 900,
                      .seconds = 0.35f,
                      .curve = 0.7f,
                      .pulse = 0,
                      .bright = 4,
                      .attack = 0.05f,
                      .loud = 0.25f},
                Chime{{74, 81, 86}, 0.04f, 0.6f, 2, 1.2f, 0.3f},
                Slide{.from = 200, .to = 50, .seconds = 0.25f, .pulse = 1, .at = 0.3f, .loud = 0.6f}),
           1.1f, 0.45f);
     },
     -20},
};

}  // namespace
}  // namespace synth
