// What plays in the menus.
#include "tools/sound/band.h"
#include "tools/sound/piece.h"

namespace synth {

namespace {

// Writes two long menu pieces as scores. A Song is given its tempo and number of bars, On opens
// named tracks with their levels and effects, Chords walks a row of chords and calls a function
// for each bar, and Sing lays melodies over it from a given bar. Chord rows and melodies are tied
// together just by bar numbers, so moving a section means changing all of them. Mix comes last,
// once the tracks hold their notes.
Stereo Home() {
  // 44 bars: the row of eight chords three times, twelve bars of middle part, and the row once
  // more.
  Song song(72, 44);
  const std::string chords = "Dmaj9 A/C# Bm7 Gmaj9 Dmaj9 F#m7 Gmaj9 Asus4";
  auto& pad = song.On("pad", {.level = -24, .room = 0.5f, .above = 140});
  auto& keys = song.On("keys", {.level = -25, .room = 0.35f, .echo = 0.25f, .above = 150});
  auto& bass = song.On("bass", {.level = -23.5f});
  auto& bell = song.On("bell", {.level = -24, .room = 0.6f, .echo = 0.4f, .above = 250});
  auto& strings = song.On("strings", {.level = -30, .room = 0.6f, .above = 250});
  auto& brush = song.On("brush", {.level = -42, .room = 0.2f});
  auto& harp = song.On("harp", {.level = -28, .room = 0.5f, .echo = 0.3f, .above = 220});
  auto& reed = song.On("reed", {.level = -26, .room = 0.5f, .echo = 0.3f, .above = 250});

  const auto play = [&](int bar, float at, const Chord& chord) {
    // Held slightly longer than a bar so that chords overlap without a gap. The level swings over
    // 24 bars, from 1.15 at bar 6 to 0.45 at bar 18, and is low again at bar 42, near the end.
    Hold(pad, kPad, chord, at, song.bar * 1.02f, 0.8f + 0.35f * std::sin(static_cast<float>(bar) * kPi / 12));
    kDeep.Play(bass.sound, {at, song.bar * 0.9f, static_cast<float>(chord.bass), bar < 2 ? 0.6f : 1.f});
    // Broken chords that breathe: fewer notes in every other bar.
    const std::vector<int> steps = bar % 2 ? std::vector<int>{0, 2, 4, kRest, 3, kRest, 2, kRest}
                                           : std::vector<int>{0, 2, 3, 5, 4, 3, 2, 1};
    for (int n = 0; n < 8; ++n) {
      if (steps[n] == kRest) continue;
      // Notes off the beat come 12 ms late and from the right, which loosens the rhythm. After the
      // first note the level cycles through three steps: in bar 0 the next ones get 0.75, 0.65 and
      // 0.55.
      kKeys.Play(keys.sound,
                 {at + static_cast<float>(n) * song.beat / 2 + (n % 2 ? 0.012f : 0), song.beat * 0.9f,
                  chord.Step(steps[n]), n == 0 ? 1.f : 0.55f + 0.1f * static_cast<float>((n * 5 + bar) % 3),
                  n % 2 ? 0.35f : -0.35f});
    }
    // The brush further down uses the same ranges, 8 to 22 and 36 to 42, so change both. Each
    // range stops two bars before its section ends, which lets the music breathe.
    if ((bar >= 8 && bar < 22) || (bar >= 36 && bar < 42)) {
      song.KickAt(at, 0.5f, 49, 0.2f);
      if (bar % 2) song.KickAt(at + song.beat * 2.5f, 0.35f, 49, 0.2f);
    }
  };
  song.Chords(chords, 0, 24, play);
  // A third higher: a harp in threes, under a reed.
  song.Chords("Bbmaj9 C/Bb Am7 Dm9 Gm9 C7 Fmaj9 Fmaj9 Bbmaj9 Em7 Asus4 A", 24, 36,
              [&](int bar, float at, const Chord& chord) {
                Hold(pad, kPad, chord, at, song.bar * 1.02f, 0.9f);
                kDeep.Play(bass.sound, {at, song.bar * 0.9f, static_cast<float>(chord.bass), 0.9f});
                Run(song, harp.sound, kPluck, {0, 2, 4, 5, 7, 5, 4, 5, 4, 2, 3, 1}, bar, chord,
                    bar < 32 ? 0.6f : 0.8f);
              });
  song.Chords(chords, 36, 44, play);
  song.On("kick").level = -31;
  for (const auto& [from, to] : {std::pair(8, 22), std::pair(36, 42)})
    song.Beat("..x...x...x.x.x.", from, to,
              [&](float at, float loud) { Hat(brush.sound, at, loud, 0.03f, 0.3f); });

  // A note is followed by its length in beats, a dash is a rest, and the lengths between two bars
  // add up to four.
  Sing(song, bell, kBell, "- 2 F#5 2 | E5 4 | - 1 D5 1 B4 2 | A4 4", 4, 0.9f);
  Sing(song, bell, kBell,
       "- 2 F#5 1 A5 1 | E5 3 C#5 1 | D5 2 F#5 1 E5 1 | B4 4 |"
       "- 1 A4 1 D5 1 F#5 1 | E5 3 A5 1 | B5 2 A5 1 F#5 1 | E5 4",
       8, 0.9f);
  // Bars 16 and 36 both begin the chord row, so the same tune fits the harmony in both places.
  for (const int bar : {16, 36}) {
    Sing(song, bell, kBell,
         "A5 3 F#5 1 | E5 2 A4 2 | F#5 1 E5 1 D5 2 | D5 1 B4 3 |"
         "F#5 2 A5 2 | C#6 3 B5 1 | A5 1 F#5 1 D5 2 | E5 4",
         bar, 0.9f);
    Sing(song, strings, kStrings, "A4 4 | A4 4 | B4 4 | B4 2 D5 2 | F#5 4 | E5 4 | D5 2 B4 2 | A4 4", bar,
         {.brighter = 0.7f});
  }
  // Twelve bars for the twelve chords of the middle part. The space before the closing quote after
  // G5 matters: without it the joined text would read G5.5. The final C# leads back to D.
  Sing(song, reed, kReed,
       "D5 3 C5 .5 D5 .5 | E5 2 G5 2 | E5 3 C5 1 | A4 2 F5 1 E5 1 | D5 2 Bb4 1 D5 1 | E5 1 G5 1 Bb5 1.5 G5 "
       ".5 |"
       "A5 3 G5 1 | E5 1 C5 3 | D5 1 F5 1 A5 2 | G5 2 B5 2 | A5 2 E5 1 D5 1 | C#5 4",
       24, {.brighter = 0.6f});
  return song.Mix(3.4f);
}

// Wider than the first: slow threes, in which reed and strings sing instead of bells.
Stereo HomeTwo() {
  // 36 bars of six beats: four of opening, the row twice, eight bars in flats, and the row again.
  Song song(90, 36, 6);
  const std::string chords = "Fmaj9 G/F Em7 Am9 Fmaj9 Dm9 Am7 Gsus4";
  auto& pad = song.On("pad", {.level = -23.5f, .room = 0.6f, .above = 140});
  auto& keys = song.On("keys", {.level = -27, .room = 0.5f, .echo = 0.35f, .above = 150});
  auto& bass = song.On("bass", {.level = -23.5f});
  auto& lead = song.On("lead", {.level = -25, .room = 0.6f, .echo = 0.3f, .above = 220});
  auto& strings = song.On("strings", {.level = -28, .room = 0.6f, .above = 250});
  auto& bell = song.On("bell", {.level = -30, .room = 0.7f, .echo = 0.5f, .above = 300});
  auto& drum = song.On("drum", {.level = -32, .room = 0.4f});

  const auto play = [&](int bar, float at, const Chord& chord) {
    Hold(pad, kPad, chord, at, song.bar * 1.02f, 0.85f + 0.3f * std::sin(static_cast<float>(bar) * kPi / 10));
    kDeep.Play(bass.sound, {at, song.bar * 0.92f, static_cast<float>(chord.bass), bar < 4 ? 0.7f : 1.f});
    // A wave that rises quickly and ebbs.
    constexpr int kWave[12] = {0, 1, 2, 3, 4, kRest, 3, kRest, 2, kRest, 1, kRest};
    for (int n = 0; n < 12; ++n) {
      if (kWave[n] == kRest) continue;
      const float side = static_cast<float>(n) / 11;
      // The wave moves from right to left and fades as it goes, from pan 0.6 at full level to
      // about -0.5 and 0.47 for the last note.
      kKeys.Play(keys.sound, {at + static_cast<float>(n) * song.beat / 2, song.beat, chord.Step(kWave[n]),
                              n == 0 ? 1.f : 0.7f - 0.25f * side, 0.6f - 1.2f * side});
    }
    // Called bar by bar, so that the drum can take its pitch from the bass of this bar's chord.
    if (bar >= 4)
      song.Beat("X..x........", bar, bar + 1, [&](float when, float loud) {  // a heart far below
        Tom(drum.sound, when, loud * 0.8f, static_cast<float>(chord.bass), 0);
      });
  };
  song.Chords(chords, 0, 4, play);  // the opening, then the row from its start
  // A call of its own starts the row afresh at bar 4. One call from 0 to 20 would give bar 5 a Dm9
  // where the melody expects G/F.
  song.Chords(chords, 4, 20, play);
  // In flats, without the heart: plucked fours against the threes, and bells in front.
  auto& pluck = song.On("pluck", {.level = -27, .room = 0.5f, .echo = 0.35f, .above = 220});
  // Tracks are added here while references to earlier ones, such as bell and lead, are still used
  // below, so On must not move existing tracks.
  auto& glass = song.On("glass", {.level = -24, .room = 0.6f, .echo = 0.4f, .above = 250});
  song.Chords("Abmaj9 Eb/G Fm9 Dbmaj9 Abmaj9 Cm7 Dbmaj9 Csus4", 20, 28,
              [&](int bar, float at, const Chord& chord) {
                Hold(pad, kPad, chord, at, song.bar * 1.02f, 1.1f);
                kDeep.Play(bass.sound, {at, song.bar * 0.92f, static_cast<float>(chord.bass), 0.8f});
                // Eight steps in a bar of six beats last three quarters of a beat each.
                Run(song, pluck.sound, kPluck, {0, 2, 4, 5, 3, 4, 2, 1}, bar, chord, 0.7f);
              });
  song.Chords(chords, 28, 36, play);

  Sing(song, bell, kBell, "- 3 E6 1 C6 2 | - 3 D6 1 B5 2 | - 3 B5 1 G5 2 | - 3 C6 1 E5 2", 0);
  Sing(song, lead, kReed,
       "C5 2 G5 3 E5 1 | D5 4 B4 2 | B4 2 E5 3 D5 1 | C5 5 - 1 |"
       "C5 2 A5 3 G5 1 | F5 3 E5 1 D5 2 | E5 3 C5 1 G5 2 | C5 2 D5 4",
       4, {.brighter = 0.6f});
  // Both bars begin the chord row. Strings carry the tune the first time and the reed the second,
  // which is why the instrument and its brightness depend on the bar.
  for (const int bar : {12, 28}) {
    Sing(song, lead, bar == 12 ? kStrings : kReed,
         "A5 3 G5 1 E5 2 | B5 4 G5 2 | G5 2 B5 2 D6 2 | C6 4 B5 2 |"
         "A5 2 C6 3 G5 1 | A5 3 F5 1 E5 2 | G5 2 E5 2 C5 2 | D5 5 - 1",
         bar, {.brighter = bar == 12 ? 0.9f : 0.6f});
    Sing(song, strings, kStrings, "C5 6 | B4 6 | B4 3 D5 3 | E5 6 | E5 3 C5 3 | D5 6 | C5 3 E5 3 | G4 6", bar,
         {.brighter = 0.6f});
    Sing(song, bell, kBell, "- 4 E6 2 | - 6 | - 6 | - 4 E6 2 | - 6 | - 4 A5 2 | - 6 | - 3 G5 1 C6 2", bar);
  }
  Sing(song, glass, kBell,
       "- 1 Eb5 2 G5 2 Bb5 1 | Bb5 4 G5 2 | - 1 C5 2 Eb5 2 Ab5 1 | F5 4 - 2 |"
       "- 1 Eb5 2 G5 2 C6 1 | Bb5 3 G5 3 | Ab5 2 F5 2 Eb5 2 | F5 3 G5 3",
       20);
  return song.Mix(4.2f);
}

// Both run well over 30 s, so main.cpp treats them as music: it levels them by Loudness instead of
// LoudestMoment and leaves out the high-pass.
const Pieces menuMusic{{"home", Home}, {"home_two", HomeTwo}};

}  // namespace
}  // namespace synth
