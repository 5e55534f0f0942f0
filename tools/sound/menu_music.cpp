// What plays in the menus.
#include "tools/sound/band.h"
#include "tools/sound/piece.h"

namespace synth {

namespace {

Stereo Home() {
  Song song(72, 24);
  const std::string chords = "Dmaj9 A/C# Bm7 Gmaj9 Dmaj9 F#m7 Gmaj9 Asus4";
  auto& pad = song.On("pad");
  pad.level = -24, pad.room = 0.5f, pad.above = 140;
  auto& keys = song.On("keys");
  keys.level = -25, keys.room = 0.35f, keys.echo = 0.25f, keys.above = 150;
  auto& bass = song.On("bass");
  bass.level = -23.5f;
  auto& bell = song.On("bell");
  bell.level = -24, bell.room = 0.6f, bell.echo = 0.4f, bell.above = 250;
  auto& strings = song.On("strings");
  strings.level = -30, strings.room = 0.6f, strings.above = 250;
  auto& brush = song.On("brush");
  brush.level = -42, brush.room = 0.2f;

  song.Chords(chords, 0, 24, [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    Hold(pad.sound, kPad, chord, at, song.bar * 1.02f,
         0.8f + 0.35f * std::sin(static_cast<float>(bar) * kPi / 12));
    kDeep.Play(bass.sound, {at, song.bar * 0.9f, static_cast<float>(chord.bass), bar < 2 ? 0.6f : 1.f});
    // Broken chords that breathe: fewer notes in every other bar.
    const std::vector<int> steps = bar % 2 ? std::vector<int>{0, 2, 4, kRest, 3, kRest, 2, kRest}
                                           : std::vector<int>{0, 2, 3, 5, 4, 3, 2, 1};
    for (int n = 0; n < 8; ++n) {
      if (steps[n] == kRest) continue;
      kKeys.Play(keys.sound,
                 {at + static_cast<float>(n) * song.beat / 2 + (n % 2 ? 0.012f : 0), song.beat * 0.9f,
                  chord.Step(steps[n]), n == 0 ? 1.f : 0.55f + 0.1f * static_cast<float>((n * 5 + bar) % 3),
                  n % 2 ? 0.35f : -0.35f});
    }
    if (bar >= 8 && bar < 22) {
      song.KickAt(at, 0.5f, 49, 0.2f);
      if (bar % 2) song.KickAt(at + song.beat * 2.5f, 0.35f, 49, 0.2f);
    }
  });
  song.On("kick").level = -31;
  song.Beat("..x...x...x.x.x.", 8, 22,
            [&](float at, float loud) { Hat(brush.sound, at, loud, 0.03f, 0.3f); });

  const auto ring = [&](Note note) { note.loud = 0.9f, kBell.Play(bell.sound, note); };
  song.Melody("- 2 F#5 2 | E5 4 | - 1 D5 1 B4 2 | A4 4", 4, ring);
  song.Melody(
      "- 2 F#5 1 A5 1 | E5 3 C#5 1 | D5 2 F#5 1 E5 1 | B4 4 | - 1 A4 1 D5 1 F#5 1 | E5 3 A5 1 | B5 2 A5 1 "
      "F#5 1 | E5 4",
      8, ring);
  song.Melody(
      "A5 3 F#5 1 | E5 2 A4 2 | F#5 1 E5 1 D5 2 | D5 1 B4 3 | F#5 2 A5 2 | C#6 3 B5 1 | A5 1 F#5 1 D5 2 | E5 "
      "4",
      16, ring);
  song.Melody("A4 4 | A4 4 | B4 4 | B4 2 D5 2 | F#5 4 | E5 4 | D5 2 B4 2 | A4 4", 16,
              [&](const Note& note) { kStrings.Play(strings.sound, note, 0.7f); });
  return song.Mix(3.4f);
}

// Wider than the first: slow threes, in which reed and strings sing instead of bells.
Stereo HomeTwo() {
  Song song(90, 20, 6);
  const std::string chords = "Fmaj9 G/F Em7 Am9 Fmaj9 Dm9 Am7 Gsus4";
  auto& pad = song.On("pad");
  pad.level = -23.5f, pad.room = 0.6f, pad.above = 140;
  auto& keys = song.On("keys");
  keys.level = -27, keys.room = 0.5f, keys.echo = 0.35f, keys.above = 150;
  auto& bass = song.On("bass");
  bass.level = -23.5f;
  auto& lead = song.On("lead");
  lead.level = -25, lead.room = 0.6f, lead.echo = 0.3f, lead.above = 220;
  auto& strings = song.On("strings");
  strings.level = -28, strings.room = 0.6f, strings.above = 250;
  auto& bell = song.On("bell");
  bell.level = -30, bell.room = 0.7f, bell.echo = 0.5f, bell.above = 300;
  auto& drum = song.On("drum");
  drum.level = -32, drum.room = 0.4f;

  const auto play = [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    Hold(pad.sound, kPad, chord, at, song.bar * 1.02f,
         0.85f + 0.3f * std::sin(static_cast<float>(bar) * kPi / 10));
    kDeep.Play(bass.sound, {at, song.bar * 0.92f, static_cast<float>(chord.bass), bar < 4 ? 0.7f : 1.f});
    // A wave that rises quickly and ebbs.
    constexpr int kWave[12] = {0, 1, 2, 3, 4, kRest, 3, kRest, 2, kRest, 1, kRest};
    for (int n = 0; n < 12; ++n) {
      if (kWave[n] == kRest) continue;
      const float side = static_cast<float>(n) / 11;
      kKeys.Play(keys.sound, {at + static_cast<float>(n) * song.beat / 2, song.beat, chord.Step(kWave[n]),
                              n == 0 ? 1.f : 0.7f - 0.25f * side, 0.6f - 1.2f * side});
    }
    if (bar >= 4)
      song.Beat("X..x........", bar, bar + 1, [&](float when, float loud) {  // a heart far below
        Tom(drum.sound, when, loud * 0.8f, static_cast<float>(chord.bass), 0);
      });
  };
  song.Chords(chords, 0, 4, play);  // the opening, then the row from its start
  song.Chords(chords, 4, 20, play);

  song.Melody("- 3 E6 1 C6 2 | - 3 D6 1 B5 2 | - 3 B5 1 G5 2 | - 3 C6 1 E5 2", 0,
              [&](const Note& note) { kBell.Play(bell.sound, note); });
  song.Melody(
      "C5 2 G5 3 E5 1 | D5 4 B4 2 | B4 2 E5 3 D5 1 | C5 5 - 1 | C5 2 A5 3 G5 1 | F5 3 E5 1 D5 2 | E5 3 C5 1 "
      "G5 2 | C5 2 D5 4",
      4, [&](const Note& note) { kReed.Play(lead.sound, note, 0.6f); });
  song.Melody(
      "A5 3 G5 1 E5 2 | B5 4 G5 2 | G5 2 B5 2 D6 2 | C6 4 B5 2 | A5 2 C6 3 G5 1 | A5 3 F5 1 E5 2 | G5 2 E5 2 "
      "C5 2 | D5 5 - 1",
      12, [&](const Note& note) { kStrings.Play(lead.sound, note, 0.9f); });
  song.Melody("C5 6 | B4 6 | B4 3 D5 3 | E5 6 | E5 3 C5 3 | D5 6 | C5 3 E5 3 | G4 6", 12,
              [&](const Note& note) { kStrings.Play(strings.sound, note, 0.6f); });
  song.Melody("- 4 E6 2 | - 6 | - 6 | - 4 E6 2 | - 6 | - 4 A5 2 | - 6 | - 3 G5 1 C6 2", 12,
              [&](const Note& note) { kBell.Play(bell.sound, note); });
  return song.Mix(4.2f);
}

const Pieces menuMusic{{"home", Home}, {"home_two", HomeTwo}};

}  // namespace
}  // namespace synth
