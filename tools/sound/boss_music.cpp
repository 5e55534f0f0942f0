// What plays against bosses.
#include "tools/sound/band.h"
#include "tools/sound/piece.h"

namespace synth {

namespace {

// The brass strikes the chord over its bass.
void Strike(Song& song, Song::Track& brass, const Chord& chord, int bar, const std::string& steps,
            float held) {
  // Beat covers just this one bar and calls back for every hit, so the chord and the brass note on
  // its bass share the same start, length and loudness.
  song.Beat(steps, bar, bar + 1, [&](float at, float loud) {
    Stab(brass, chord, -1, {at, held, 0, loud}, 0.4f, 1.5f);
    kBrass.Play(brass.sound, {at, held, static_cast<float>(chord.bass), loud}, 1.2f);
  });
}

// Below everything: one pattern for even bars, one for odd ones.
void WarDrums(Kit& kit, const std::string& even, const std::string& odd, float low, float high) {
  // The loop takes its length from the song, so the toms run to the last bar without a range of
  // their own.
  for (int bar = 0; bar < kit.song.bars; ++bar) {
    // From bar 8 to 23 only the even bars are drummed: 8 plays, 9 is silent, and so on until the
    // calm at 24.
    if (bar >= 8 && bar < 24 && bar % 2) continue;
    kit.song.Beat(bar % 2 ? odd : even, bar, bar + 1, [&](float at, float loud) {
      // The comparison is exact: a hit of loudness 1 gets the low tom, and any softer one the high
      // tom on the other side.
      Tom(kit.toms.sound, at, loud * 0.8f, loud == 1 ? low : high, loud == 1 ? -0.3f : 0.35f);
    });
  }
}

// Sections are laid down by absolute bar number, so calls need not follow the order of the music.
// What they do depend on is song.higher, which stays as set until the next assignment. Mixing
// comes last, once every track is filled.
Stereo Boss() {
  Song song(160, 104);
  Kit kit(song, "A1", "A3");
  // Eight chords, one to a bar. Sections are multiples of eight bars so that each ends with its
  // round: 0 to 56 is seven rounds, 72 to 88 two.
  const std::string chords = "Dm Dm Eb Dm Bb Gm A A";
  // These references are kept while further tracks are added, and the lambdas below capture them,
  // so tracks must stay where they are in memory.
  auto& bass = song.On("bass", {.level = -19.5f, .ducks = 0.45f});
  auto& brass = song.On("brass", {.level = -20, .room = 0.3f, .above = 120});
  auto& choir = song.On("choir", {.level = -25, .room = 0.5f, .ducks = 0.3f, .above = 220});
  auto& run = song.On("run", {.level = -26, .room = 0.15f, .echo = 0.15f, .above = 300});
  auto& lead = song.On("lead", {.level = -19.5f, .room = 0.25f, .echo = 0.15f, .above = 250});

  // Used for three stretches. It decides by absolute bar, so the returns at 72 and 88 count as
  // past 40 and get the loud run, never the calm.
  const auto play = [&](int bar, float at, const Chord& chord) {
    const bool calm = bar >= 24 && bar < 32;
    // A line that keeps circling its root, with the half step above it as a threat.
    constexpr int kLine[8] = {0, 0, 12, 0, 1, 0, 12, 10};
    for (int n = 0; n < 8; ++n) {
      // The calm keeps only notes 0 and 4, two to a bar. They last a third of a bar, within their
      // half-bar spacing; the usual eight last an eleventh, within an eighth.
      if (calm && n % 4) continue;
      // Whole-number division drops what is less than an octave. In the last four bars of each
      // eight, 12 stays 12 while 1 and 10 become 0, which leaves just the root and its octave.
      kBass.Play(bass.sound,
                 {at + static_cast<float>(n) * song.bar / 8, song.bar / (calm ? 3.f : 11.f),
                  static_cast<float>(chord.bass + (bar % 8 < 4 ? kLine[n] : kLine[n] / 12 * 12)),
                  n % 2 ? 0.8f : 1.f},
                 calm ? 0.5f : 1.25f);
    }
    Hold(choir, kStrings, chord, at, song.bar, calm ? 0.6f : 0.9f, 3);
    if (bar >= 8 && !calm)
      Run(song, run.sound, kPluck, {0, 2, 1, 2, 3, 2, 1, 2, 0, 2, 1, 2, 4, 3, 2, 1}, bar, chord,
          bar >= 40 ? 1.5f : 1, 1);
    // Every fourth bar gets the busy pattern and even bars get three hits. Its closest hits are
    // two sixteenths apart, an eighth of a bar, so a length of an eleventh keeps them from
    // overlapping.
    if (!calm)
      Strike(song, brass, chord, bar,
             bar % 4 == 3 ? "X..X..X.X.X.X.X."
             : bar % 2    ? ""
                          : "X..X..X.........",
             song.bar / 11);
  };
  song.Chords(chords, 0, 56, play);
  // It only seems to tire: half as fast, with a long tune over rolling drums.
  song.Chords("Gm Eb Cm D Gm Eb F D", 56, 72, [&](int bar, float at, const Chord& chord) {
    Hold(choir, kStrings, chord, at, song.bar, 1, 3);
    // Eight notes to the bar instead of sixteen, louder from bar 64, the second round of these
    // chords.
    Run(song, run.sound, kPluck, {0, 2, 4, 2, 5, 4, 2, 1}, bar, chord, bar < 64 ? 0.8f : 1.4f, 1);
    song.Beat("X..X..X.........", bar, bar + 1, [&](float when, float) {
      kBass.Play(bass.sound, {when, song.bar / 7, static_cast<float>(chord.bass)}, 0.9f);
    });
  });
  // Raises what is written next by five half steps, so Dm sounds as Gm. The tunes for bars 72 to
  // 88 must be shifted to match further down.
  song.higher = 5;
  song.Chords(chords, 72, 88, play);
  // Without this reset the last two rounds and the tunes below would stay raised.
  song.higher = 0;
  song.Chords(chords, 88, 104, play);
  kit.Kicks("X.....X.X.......", 0, 8);
  kit.Kicks("X.X...X.X.X...X.", 8, 24);
  // End bars are not included. Stopping at 31 rather than 32 leaves the last bar of the calm to
  // the fill; the snares that end at 23 and 55 do the same.
  kit.Kicks("X...............", 24, 31);
  kit.Kicks("X.X...X.X.X...X.", 32, 40);
  kit.Kicks("X.XxX.X.X.XxX.X.", 40, 56);
  kit.Snares("....X.......X...", 8, 23);
  kit.Snares("....X.......X...", 32, 40);
  kit.Snares("....X..x.x..X.x.", 40, 55);
  kit.Hats("X...X...X...X...", 8, 24);
  kit.Hats("X.x.X.x.X.x.X.x.", 32, 56);
  WarDrums(kit, "X..x..X..x..X.x.", "x..x..x..x..x.xx", 38, 43);
  kit.Kicks("X.........X.....", 56, 71);
  kit.Snares("........X.......", 56, 71);
  kit.Hats("X.x.X.x.X.x.X.x.", 56, 104);
  kit.Kicks("X.XxX.X.X.XxX.X.", 72, 96);
  kit.Snares("....X..x.x..X.x.", 72, 96);
  kit.Kicks("X.....X.X.......", 96, 104);
  // Fills sit in the last bar before a new stretch, and the openings below fall on the bar after:
  // 7 leads to 8, 23 to 24. Bar 103 ends the song, so nothing opens after it.
  kit.Fill({7, 23, 31, 39, 55, 71, 79, 87, 95, 103});
  kit.Open({0, 8, 16, 24, 32, 40, 48, 56, 64, 72, 80, 88, 96});
  // Start bar and length add up to a section's edge: 6 + 2 = 8, 28 + 4 = 32, 54 + 2 = 56, 68 + 4 =
  // 72, 102 + 2 = 104.
  Swell(song, 6, 2), Swell(song, 28, 4), Swell(song, 54, 2), Swell(song, 68, 4), Swell(song, 102, 2);
  kit.Booms({0, 24, 32, 56, 72}, -23);

  // Each note is followed by its length in beats. Every bar must add up to four, as 1.5 + .5 + 1 +
  // 1 does, and the eight bars fit one round of chords.
  const std::string tune =
      "D5 1.5 A4 .5 D5 1 F5 1 | E5 .5 F5 .5 E5 .5 D5 .5 A4 2 | G5 1.5 Eb5 .5 Bb4 1 Eb5 1 | D5 3 C#5 1 |"
      "D5 1 F5 1 Bb5 1.5 A5 .5 | G5 1.5 F5 .5 D5 1 Bb4 1 | A4 1 C#5 1 E5 1 G5 1 | A5 2 G5 .5 F5 .5 E5 1";
  const std::string rage =
      "A5 1.5 F5 .5 D5 1 A5 1 | Bb5 .5 A5 .5 G5 .5 F5 .5 A5 2 | Bb5 1.5 G5 .5 Eb5 1 G5 1 | F5 1 E5 1 D5 2 |"
      "D6 1.5 Bb5 .5 F5 1 Bb5 1 | Bb5 1 A5 1 G5 1 D5 1 | E5 1 G5 1 A5 1 C#6 1 | E6 2 C#6 1 A5 1";
  // All tunes share the lead track, each taking eight bars. Their start bars must stay at least
  // eight apart, or two would sound at once.
  Sing(song, lead, kBrass, tune, 16, {.brighter = 2});
  Sing(song, lead, kLead, tune, 40);
  Sing(song, lead, kLead, rage, 48);
  Sing(song, lead, kStrings, "D5 4 | F5 4 | Eb5 4 | D5 4 | F5 4 | G5 4 | A5 4 | C#6 4", 24, {.loud = 0.8f});
  const std::string lament =
      "G5 3 F#5 1 | G5 2 Eb5 2 | C5 2 Eb5 1 G5 1 | F#5 2 D5 2 | Bb5 3 A5 1 | G5 2 Bb5 2 | A5 2 C6 1 A5 1 |"
      "F#5 4";
  Sing(song, lead, kStrings, lament, 56);
  Sing(song, lead, kBrass, lament, 64, {.brighter = 2.4f});
  Sing(song, lead, kLead, rage, 88);
  // Only the tunes of the raised stretch follow, which is why the rage of bar 88 is written before
  // them.
  song.higher = 5;
  Sing(song, lead, kReed, tune, 72);
  // Five up less an octave of twelve: the same key as the chords, with the tune an octave lower.
  song.higher = -7;
  Sing(song, lead, kLead, rage, 80);
  return song.Mix(2.4f);
}

// A march in triplets over a bass that sinks by half steps, with a bell that tolls.
Stereo BossTwo() {
  // Twelve beats to a bar, so patterns here have twelve steps and the lengths in each bar of a
  // tune add up to twelve.
  Song song(432, 96, 12);  // its beats are the triplets
  Kit kit(song, "G#1", "G#3");
  // The slash puts C#m over a B, so the bass goes C#, B, A#, A.
  const std::string chords = "C#m C#m/B A#dim A C#m F#m D G#";
  auto& bass = song.On("bass", {.level = -19.5f, .ducks = 0.45f});
  auto& brass = song.On("brass", {.level = -20, .room = 0.35f, .above = 120});
  auto& choir = song.On("choir", {.level = -25, .room = 0.5f, .ducks = 0.3f, .above = 220});
  auto& run = song.On("run", {.level = -26.5f, .room = 0.2f, .above = 300});
  auto& lead = song.On("lead", {.level = -19.5f, .room = 0.3f, .above = 250});
  auto& bell = song.On("bell", {.level = -27, .room = 0.6f, .above = 120});

  const auto play = [&](int bar, float at, const Chord& chord) {
    const bool calm = bar >= 24 && bar < 32, urgent = bar >= 32;
    song.Beat(calm     ? "X..........."
              : urgent ? "XxxXxxXxxXxx"
                       : "X.xX.xX.xX.x",
              bar, bar + 1, [&](float when, float loud) {
                kBass.Play(bass.sound,
                           {when, song.bar / (calm ? 1.2f : 16.f), static_cast<float>(chord.bass), loud},
                           calm ? 0.5f : 1.25f);
              });
    Hold(choir, kStrings, chord, at, song.bar, calm ? 0.6f : 0.9f, 3);
    // Fours against the threes of everything else.
    if (bar >= 8 && !calm)
      Run(song, run.sound, kPluck, {0, 2, 1, 3, 0, 2, 1, 4, 0, 2, 1, 3}, bar, chord, urgent ? 1.5f : 1, 1);
    // The condition groups as (bar < 8 || calm) ? ... : ..., so the bell tolls every second bar in
    // the opening and the calm, and elsewhere once in eight: 8, 16, 32, 40.
    if (bar < 8 || calm ? bar % 2 == 0 : bar % 8 == 0)
      kBell.Play(bell.sound, {at, song.bar, static_cast<float>(chord.bass + 24)});
    // Here hits can fall on neighbouring steps, a twelfth of a bar apart, so each is held for a
    // fourteenth.
    if (!calm)
      Strike(song, brass, chord, bar,
             bar % 4 == 3 ? "X..X..X.XX.X"
             : bar % 2    ? ""
                          : "X.XX........",
             song.bar / 14);
  };
  song.Chords(chords, 0, 48, play);
  // The march halts: bells and a choir over single strokes.
  song.Chords("F#m D Bm C# F#m D E C#", 48, 64, [&](int bar, float at, const Chord& chord) {
    Hold(choir, kStrings, chord, at, song.bar, 1.1f, 3);
    Run(song, run.sound, kPluck, {0, 2, 4, 5, 4, 2}, bar, chord, bar < 56 ? 0.8f : 1.4f, 1);
    kBell.Play(bell.sound, {at, song.bar, static_cast<float>(chord.bass + 36)});
    kBass.Play(bass.sound, {at, song.bar / 2, static_cast<float>(chord.bass)}, 0.8f);
    // Three quarters of the bar is step 9 of 12, where the second kick of this section falls. The
    // note ends at about 0.92 of the bar, clear of the next one.
    kBass.Play(bass.sound, {at + song.bar * 0.75f, song.bar / 6, static_cast<float>(chord.bass)}, 0.8f);
  });
  song.higher = 3;
  song.Chords(chords, 64, 80, play);
  song.higher = 0;
  song.Chords(chords, 80, 96, play);
  kit.Kicks("X.....X.....", 0, 8);
  kit.Kicks("X..X.xX..X.x", 8, 24);
  kit.Kicks("X...........", 24, 31);
  kit.Kicks("X.xX.xX.xX.x", 32, 48);
  kit.Snares("......X.....", 8, 23);
  kit.Snares("...X.....X..", 32, 40);
  kit.Snares("...X.x...X.x", 40, 47);
  kit.Hats("X..X..X..X..", 8, 24);
  kit.Hats("X.xX.xX.xX.x", 32, 48);
  WarDrums(kit, "X..x.xX..x..", "x..x.xx.xxxx", 37, 44);
  kit.Kicks("X........X..", 48, 63);
  kit.Snares("......X.....", 48, 63);
  kit.Hats("X.xX.xX.xX.x", 48, 96);
  kit.Kicks("X.xX.xX.xX.x", 64, 88);
  kit.Snares("...X.x...X.x", 64, 88);
  kit.Kicks("X.....X.....", 88, 96);
  kit.Fill({7, 23, 31, 39, 47, 63, 71, 79, 87, 95}, 6);
  kit.Open({0, 8, 16, 24, 32, 40, 48, 56, 64, 72, 80, 88});
  Swell(song, 6, 2), Swell(song, 28, 4), Swell(song, 46, 2), Swell(song, 60, 4), Swell(song, 94, 2);
  kit.Booms({0, 24, 32, 48, 64}, -23);

  const std::string tune =
      "C#5 3 G#5 5 F#5 1 E5 3 | E5 2 D#5 1 C#5 3 G#4 6 | C#5 3 E5 5 D#5 1 C#5 3 | E5 3 C#5 3 A4 6 |"
      "G#5 3 E5 2 F#5 1 G#5 3 C#6 3 | C#6 3 A5 3 F#5 2 G#5 1 A5 3 | A5 5 G5 1 F#5 3 D5 3 |"
      "D#5 3 G#5 3 B#5 6";
  const std::string rage =
      "C#6 2 G#5 1 E5 2 G#5 1 C#6 6 | E6 5 D#6 1 C#6 2 B5 1 G#5 3 | A#5 2 C#6 1 E6 3 C#6 3 A#5 3 |"
      "A5 2 C#6 1 E6 3 C#6 6 | G#5 1 G#5 1 G#5 1 C#6 3 G#5 1 G#5 1 G#5 1 E6 3 |"
      "F#5 1 F#5 1 F#5 1 A5 3 F#5 1 F#5 1 F#5 1 C#6 3 | A5 1 A5 1 A5 1 D6 6 A5 3 |"
      "D#6 3 B#5 3 G#5 3 D#5 3";
  Sing(song, lead, kBrass, tune, 16, {.brighter = 2});
  Sing(song, lead, kLead, tune, 32);
  Sing(song, lead, kLead, rage, 40);
  Sing(song, lead, kStrings, "C#5 12 | E5 12 | E5 12 | C#5 12 | G#5 12 | F#5 12 | A5 12 | G#5 12", 24,
       {.loud = 0.8f});
  const std::string lament =
      "C#6 6 A5 6 | F#5 9 E5 3 | D5 6 F#5 6 | E#5 12 | A5 6 C#6 6 | F#5 6 A5 6 | G#5 6 B5 6 | E#5 6 G#5 6";
  Sing(song, lead, kStrings, lament, 48);
  Sing(song, lead, kReed, lament, 56, {.brighter = 1.3f});
  Sing(song, lead, kLead, rage, 80);
  // As in Boss, the raised tunes come last: 3 matches the chords of bars 64 to 80, and -9 is the
  // same key an octave down.
  song.higher = 3;
  Sing(song, lead, kBrass, tune, 64, {.brighter = 2.4f});
  song.higher = -9;
  Sing(song, lead, kLead, rage, 72);
  return song.Mix(2.6f);
}

const Pieces bossMusic{{"boss", Boss}, {"boss_two", BossTwo}};

}  // namespace
}  // namespace synth
