// What plays in battles.
#include "tools/sound/band.h"
#include "tools/sound/piece.h"

namespace synth {

namespace {

// Lays out 88 bars in E minor. The chord callbacks write run, bass, pad and stabs bar by bar, then
// come the drums by ranges of bars, then the melodies. All of them meet only through bar numbers,
// so moving a part means moving its chords, drums, fills and tunes together.
Stereo BattleOne() {
  Song song(138, 88);
  Kit kit(song, "E1", "E3");
  const std::string chords = "Em C G D Em C Am B";
  auto& bass = song.On("bass", {.level = -20, .ducks = 0.65f});
  auto& run = song.On("run", {.level = -23, .room = 0.12f, .echo = 0.22f, .ducks = 0.35f, .above = 220});
  auto& pad = song.On("pad", {.level = -26, .room = 0.3f, .ducks = 0.6f, .above = 200});
  auto& lead = song.On("lead", {.level = -19, .room = 0.18f, .echo = 0.25f, .ducks = 0.15f, .above = 250});
  auto& bell = song.On("bell", {.level = -24, .room = 0.4f, .echo = 0.35f, .above = 300});
  auto& stabs = song.On("stabs", {.level = -26, .room = 0.25f, .echo = 0.15f, .above = 200});

  // Called for a bar with its number, its start and its chord.
  const auto play = [&](int bar, float at, const Chord& chord) {
    // Bars 20 to 27 are the quiet part. The brightness below goes from 0.8 to 1.25 in the first
    // four bars, climbs from 0.45 to 1.29 through the quiet part, and sinks from 1.3 to 0.85 in
    // the last four.
    const bool calm = bar >= 20 && bar < 28;
    // The run opens up towards each new part.
    const float open = bar < 4     ? 0.8f + 0.15f * static_cast<float>(bar)
                       : calm      ? 0.45f + 0.12f * static_cast<float>(bar - 20)
                       : bar >= 84 ? 1.3f - 0.15f * static_cast<float>(bar - 84)
                                   : 1.25f;
    // Sixteen steps each. The climbing row is taken in the last bar of each four, to lead on to
    // the next group.
    const std::vector<int> up{0, 1, 2, 3, 1, 2, 3, 4, 2, 3, 4, 5, 4, 3, 2, 1},
        turn{0, 2, 3, 0, 2, 3, 0, 4, 0, 2, 3, 0, 5, 4, 3, 2};
    Run(song, run.sound, kPluck, bar % 4 == 3 ? up : turn, bar, chord, open);
    if (!calm) {  // gallop: the beat itself is left to the kick
      for (int n = 0; n < 16; ++n) {
        if (n % 4 == 0) continue;
        // The steps 6 and 14, just before a beat, leap up an octave.
        const float pitch = static_cast<float>(chord.bass) + (n % 8 == 6 ? 12.f : 0.f);
        // The comparison counts as 0 or 1, so the brightness is 0.9 before bar 28 and 1.15 from
        // there on.
        kBass.Play(
            bass.sound,
            {at + static_cast<float>(n) * song.bar / 16, song.bar / 20, pitch, n % 4 == 2 ? 1.f : 0.75f},
            0.9f + 0.25f * (bar >= 28));
      }
    } else {
      // In the quiet part one long note replaces the gallop and stops just short of the next bar.
      kBass.Play(bass.sound, {at, song.bar * 0.95f, static_cast<float>(chord.bass), 0.8f}, 0.35f);
    }
    // The pad stays out until bar 12, so the first tune brings it along. Three notes are asked for
    // here and in the slow part, because both share the track whose last voices Hold compares
    // with.
    if (calm || bar >= 12) Hold(pad, kPad, chord, at, song.bar, calm ? 1 : 1.4f, 3);
    // Brass joins for the hook alone, bars 60 to 75, with a busier pattern in the last bar of each
    // four.
    if (bar >= 60 && bar < 76)
      song.Beat(bar % 4 == 3 ? "X..X..X...X.X..." : "X..X............", bar, bar + 1,
                [&](float when, float loud) {
                  // The pitch of 0 is a filler that Stab replaces.
                  Stab(stabs, chord, 1, {when, song.bar / 12, 0, loud}, 0.5f, 1.4f);
                });
  };
  // Half as fast, and a third higher.
  const auto slow = [&](int bar, float at, const Chord& chord) {
    // Eight steps to the bar instead of sixteen, raised an octave, and brighter from bar 52, where
    // the second tune begins.
    Run(song, run.sound, kPluck, {0, 2, 4, 5, 3, 4, 2, 1}, bar, chord, bar < 52 ? 0.9f : 1.3f, 1);
    Hold(pad, kPad, chord, at, song.bar, 1.3f, 3);
    // The strokes fall on steps 0, 6 and 10 and last four steps, so the second runs right into the
    // third.
    song.Beat("X.....x...X.....", bar, bar + 1, [&](float when, float loud) {
      kBass.Play(bass.sound, {when, song.bar / 4, static_cast<float>(chord.bass), loud}, 0.7f);
    });
  };
  song.Chords(chords, 0, 4, play);  // the build-up, then the row from its start
  // Forty bars make five full rows of eight chords. They start at 4, 12, 20, 28 and 36, and the
  // tunes below enter on these bars to fit the harmony.
  song.Chords(chords, 4, 44, play);
  // Chords laid from here on sound three semitones higher than their names until this is set back.
  // The melodies for these bars come much later and need it set again.
  song.higher = 3;
  song.Chords(chords, 44, 60, slow);
  song.higher = 0;
  song.Chords("C D Em Em C D B B", 60, 76, play);
  // A row and a half: the last four bars repeat the row's first half and end on D.
  song.Chords(chords, 76, 88, play);

  // The end bar of a range isn't played. The kick is silent in bars 20 to 23 and again in 27 and
  // 59, which makes room before the next part.
  kit.Kicks("X...X...X...X...", 0, 20);
  kit.Kicks("X.......X.......", 24, 27);
  kit.Kicks("X...X...X...X...", 28, 44);
  kit.Kicks("X.........X.....", 44, 59);
  kit.Kicks("X...X...X...X..x", 60, 86);
  kit.Kicks("X.......X.......", 86, 88);
  // The first three ranges stop one bar early, at 19, 43 and 59, where Fill puts its own snare
  // strokes.
  kit.Snares("....X.......X...", 4, 19);
  kit.Snares("....X.......X..x", 28, 43);
  kit.Snares("........X.......", 44, 59);
  kit.Snares("....X.......X..x", 60, 84);
  kit.Snares("............X...", 84, 88);
  kit.Hats("x.X.x.X.x.X.x.X.", 0, 20);
  kit.Hats("xxXxxxXxxxXxxxXx", 28, 44);
  kit.Hats("x.x.X.x.x.x.X.xx", 44, 60);
  kit.Hats("..X...X...X...X.", 60, 76);
  kit.Hats("xxXxxxXxxxXxxxXx", 76, 88);
  // Each of these bars comes right before one that opens with a crash below. Bars 12 and 52 get
  // the crash without a fill.
  kit.Fill({3, 19, 27, 35, 43, 59, 67, 75, 83});
  kit.Open({4, 12, 20, 28, 36, 44, 52, 60, 68, 76, 84});
  // Each swell ends where a part begins: 2 and 2 make 4, 25 and 3 make 28, 57 and 3 make 60.
  Swell(song, 2, 2), Swell(song, 25, 3), Swell(song, 57, 3);
  kit.Booms({20, 28, 44, 60});

  // Eight bars, divided by strokes, with lengths in beats that add up to four in each: 1.5, 0.5,
  // 1, 0.5 and 0.5 in the first. The D# of the last bar belongs to its chord, B.
  const std::string tune =
      "B4 1.5 E5 .5 G5 1 F#5 .5 E5 .5 | G5 1.5 E5 .5 C5 2 | D5 1.5 G5 .5 B5 1 A5 .5 G5 .5 |"
      "A5 1.5 F#5 .5 D5 1 F#5 1 | G5 1.5 F#5 .5 E5 1 B4 1 | C5 1 E5 1 G5 1 E5 1 | A5 1.5 G5 .5 E5 1 C5 1 |"
      "D#5 2 F#5 1 B5 1";
  const std::string answer =
      "E5 .5 E5 .5 G5 1 B5 1.5 A5 .5 | G5 1 E5 1 G5 2 | B5 1.5 A5 .5 G5 1 D5 1 | F#5 1 A5 1 D6 2 |"
      "B5 1.5 A5 .5 G5 .5 F#5 .5 E5 1 | G5 1 E5 1 C5 1 G5 1 | A5 1 C6 1 B5 1 A5 1 | B5 2 F#5 1 D#5 1";
  // A slow second voice for the answer, mostly two notes to a bar, that follows the same row of
  // chords.
  const std::string below =
      "G4 2 B4 2 | C5 2 G4 2 | B4 2 D5 2 | A4 2 D5 2 | B4 2 E5 2 | E5 2 C5 2 | C5 2 E5 2 | F#5 4";
  // Written for the other row of chords, the one that starts on C at bar 60. A dash is a rest.
  const std::string hook =
      "E5 .5 E5 .5 - .5 E5 .5 G5 1 E5 1 | F#5 .5 F#5 .5 - .5 F#5 .5 A5 1 F#5 1 | G5 1.5 F#5 .5 E5 1 B4 1 |"
      "- .5 E5 .5 F#5 .5 G5 .5 B5 2 | C6 .5 C6 .5 - .5 B5 .5 G5 1 E5 1 | D6 .5 D6 .5 - .5 C6 .5 A5 1 F#5 1 |"
      "B5 2 A5 1 F#5 1 | F#5 1 D#5 1 B4 2";
  Sing(song, lead, kLead, tune, 12);
  Sing(song, lead, kLead, tune, 28);
  // Both bars start the chord row anew, so the pair of voices fits in either place. The lower one
  // is softer and set to the left to keep clear of the lead.
  for (const int bar : {36, 76}) {
    Sing(song, lead, kLead, answer, bar);
    Sing(song, lead, kReed, below, bar, {.loud = 0.4f, .pan = -0.3f});
  }
  // The hook comes twice over the same eight chords, first on the reed and then on the brighter
  // lead.
  Sing(song, lead, kReed, hook, 60);
  Sing(song, lead, kLead, hook, 68);
  // Long bell notes fill the quiet part, where no other melody plays.
  Sing(song, bell, kBell, "B5 3 G5 1 | E5 4 | D5 3 B4 1 | F#5 4 | B5 2 E6 2 | C6 2 G5 2 | A5 2 C6 2 | B5 4",
       20);
  // Set again for the tunes of bars 44 to 59, so that they match the raised chords. Their notes
  // are still written in E minor.
  song.higher = 3;
  Sing(song, lead, kStrings,
       "B4 3 A4 1 | G4 2 E4 2 | D5 3 C5 1 | A4 2 F#4 2 | B4 2 E5 2 | E5 1.5 D5 .5 C5 2 | C5 2 A4 1 B4 1 | "
       "D#5 4",
       44);
  Sing(song, lead, kLead,
       "G5 3 F#5 1 | E5 2 C5 2 | B4 1 D5 1 G5 2 | F#5 2 D5 2 | E5 1 F#5 1 G5 2 | G5 1.5 E5 .5 C5 2 |"
       "A5 2 G5 1 E5 1 | F#5 2 D#5 2",
       52);
  // Mixing comes last, when all tracks are filled. A melody added just above would still sound
  // three semitones higher unless that is set back first.
  return song.Mix(1.8f);
}

// Lays out 84 bars in C minor, in the same order as the first piece: chords, drums, tunes. It has
// two contrasts, a stretch in A minor from bar 44 and a break of bass, brass and toms from bar 60.
Stereo BattleTwo() {
  Song song(128, 84);
  // The drums are tuned to G, the fifth of the key and the root of the row's last chord.
  Kit kit(song, "G1", "G3");
  const std::string chords = "Cm Ab Eb Bb Cm Ab Fm G";
  auto& bass = song.On("bass", {.level = -20, .ducks = 0.6f});
  auto& run = song.On("run", {.level = -24, .room = 0.15f, .echo = 0.3f, .ducks = 0.3f, .above = 250});
  auto& pad = song.On("pad", {.level = -25, .room = 0.35f, .ducks = 0.55f, .above = 200});
  auto& lead = song.On("lead", {.level = -19, .room = 0.2f, .echo = 0.3f, .above = 250});
  auto& stabs = song.On("stabs", {.level = -25, .room = 0.25f, .echo = 0.15f, .above = 200});

  const auto play = [&](int bar, float at, const Chord& chord) {
    const bool calm = bar >= 20 && bar < 28;
    // A rest on every third step, at 1, 4, 7, 10 and 13, cuts the sixteen steps into groups of
    // three that pull against the beat. The quiet part has eight even steps instead.
    const std::vector<int> threes{0, kRest, 2, 4, kRest, 2, 3, kRest, 5, 3, kRest, 2, 4, kRest, 3, 2},
        eights{0, 2, 4, 5, 3, 4, 2, 1};
    // In the quiet part the brightness climbs from 0.5 to 1.2, just where the loud part goes on.
    Run(song, run.sound, kPluck, calm ? eights : threes, bar, chord,
        calm      ? 0.5f + 0.1f * static_cast<float>(bar - 20)
        : bar < 4 ? 0.7f
                  : 1.2f,
        1);
    Hold(pad, kPad, chord, at, song.bar, calm ? 1.1f : 0.9f, 3);
    const std::string line = calm ? "X.......x......." : bar % 2 ? "X..X..X...X.X.x." : "X..X..X...X..X..";
    song.Beat(line, bar, bar + 1, [&](float when, float loud) {
      // Where in the bar the stroke falls, from 0 to 1. Past 0.8 it leaps an octave: that is step
      // 13 or 14, the last stroke of either loud pattern. A stroke on step 12 is at 0.75 and stays
      // low, and so do both strokes of the quiet pattern.
      const float place = (when - at) / song.bar;
      kBass.Play(bass.sound,
                 {when, song.bar / (calm ? 3.f : 12.f),
                  static_cast<float>(chord.bass) + (place > 0.8f ? 12.f : 0.f), 0.6f + 0.4f * loud},
                 calm ? 0.4f : 1.1f);
    });
    // The brass is sparse at first, on steps 6 and 14. From bar 28, and so in the later parts that
    // use this function as well, it strikes four times a bar.
    if (bar >= 4 && !calm)
      song.Beat(bar >= 28 ? "..X..X....X..X.." : "......X.......X.", bar, bar + 1,
                [&](float when, float loud) {
                  Stab(stabs, chord, 1, {when, song.bar / 14, 0, loud}, 0.5f, 1.3f);
                });
  };
  song.Chords(chords, 0, 4, play);  // the build-up, then the row from its start
  song.Chords(chords, 4, 44, play);
  // Far from home, with bells above a straight beat.
  const auto away = [&](int bar, float at, const Chord& chord) {
    Run(song, run.sound, kPluck, {0, 4, 2, 5, 3, 5, 2, 4}, bar, chord, 0.9f, 1);
    Hold(pad, kPad, chord, at, song.bar, 1.5f, 3);
    // The odd eighths alone, so the bass falls between the four kicks of these bars.
    for (int n = 1; n < 8; n += 2)
      kBass.Play(bass.sound,
                 {at + static_cast<float>(n) * song.bar / 8, song.bar / 12, static_cast<float>(chord.bass)});
  };
  // Two rows in A minor. Their last chord, E, has a G#, which both melodies above it end on or
  // touch.
  song.Chords("Am F C G Am F Dm E", 44, 60, away);
  // Bass and brass have it out over the toms.
  song.Chords("Cm Cm Ab G Cm Cm Fm G", 60, 68, play);
  // Two full rows of the home chords, starting at 68 and 76, where the last two tunes enter.
  song.Chords(chords, 68, 84, play);
  kit.Hats("..x...x...x...x.", 0, 4);
  kit.Kicks("X.........X.....", 0, 4);
  kit.Kicks("X..x..X...X.....", 4, 20);
  kit.Kicks("X...............", 20, 26);
  kit.Kicks("X..x..X...X..x..", 28, 44);
  // The snare leaves out bars 19, 43, 59 and 83, which belong to the fills.
  kit.Snares("....X.......X...", 4, 19);
  kit.Snares("........X.......", 24, 27);
  kit.Snares("....X..x.x..X...", 28, 43);
  kit.Hats("x.x.x.xXx.x.x.xX", 4, 20);
  kit.Hats("x...x...x...x...", 20, 28);
  kit.Hats("xxxXxxxXxxxXxxXx", 28, 44);
  kit.Kicks("X...X...X...X...", 44, 59);
  kit.Snares("....X.......X...", 44, 59);
  kit.Hats("..X...X...X...Xx", 44, 60);
  // For bars 60 to 67 this is the only drum pattern: hats and snare have none there, and the toms
  // come from the fills.
  kit.Kicks("X..X..X...X.....", 60, 68);
  kit.Kicks("X..x..X...X..x..", 68, 84);
  kit.Snares("....X..x.x..X...", 68, 83);
  kit.Hats("xxxXxxxXxxxXxXxx", 68, 84);
  // Besides the ends of parts, each second bar of the break is filled, 61 to 67, so that toms
  // answer the bass and brass.
  kit.Fill({3, 11, 19, 27, 35, 43, 59, 61, 63, 65, 67, 75, 83});
  kit.Open({4, 12, 20, 28, 36, 44, 52, 60, 68, 76});
  // The last swell covers bars 82 and 83 and so peaks with the end of the piece.
  Swell(song, 25, 3), Swell(song, 42, 2), Swell(song, 66, 2), Swell(song, 82, 2);
  kit.Booms({20, 28, 60, 68});

  // Several bars start with a rest of half a beat, so that the phrase comes in after the first
  // beat.
  const std::string tune =
      "- .5 G4 .5 C5 .5 D5 .5 Eb5 1.5 D5 .5 | C5 1.5 Eb5 .5 Ab4 2 | - .5 Bb4 .5 Eb5 .5 F5 .5 G5 1.5 F5 .5 |"
      "F5 1 D5 1 Bb4 2 | - .5 G5 .5 G5 .5 F5 .5 Eb5 1 C5 1 | Eb5 1.5 C5 .5 Ab5 1 G5 1 |"
      "F5 1 Ab5 1 C6 1 Ab5 1 | G5 1.5 F5 .5 D5 1 B4 1";
  const std::string high =
      "C6 1.5 Bb5 .5 G5 1 Eb5 1 | Ab5 1.5 G5 .5 Eb5 2 | Bb5 1.5 Ab5 .5 G5 1 Bb5 1 | F5 1.5 G5 .5 D5 2 |"
      "Eb5 .5 F5 .5 G5 1 C6 2 | C6 1 Bb5 1 Ab5 1 Eb5 1 | F5 1 Ab5 1 C6 1 D6 1 | B5 2 G5 2";
  Sing(song, lead, kReed, tune, 12);
  Sing(song, lead, kLead, tune, 28);
  // The higher tune follows on the eight bars of the first, so the line keeps rising up to the
  // part in A minor.
  Sing(song, lead, kLead, high, 36);
  // One or two held notes a bar, to carry the quiet part without drawing attention.
  Sing(song, lead, kStrings, "Eb5 4 | C5 4 | G5 4 | F5 4 | Eb5 2 G5 2 | Ab5 4 | Ab5 2 F5 2 | G5 4", 20,
       {.loud = 0.7f});
  // A track may be added this late, as long as it is before the mix.
  auto& bell = song.On("bell", {.level = -22, .room = 0.4f, .echo = 0.35f, .above = 300});
  Sing(song, bell, kBell,
       "- .5 E5 .5 A5 1 C6 1 B5 1 | A5 3 G5 1 | - .5 E5 .5 G5 1 C6 1.5 B5 .5 | B5 2 D5 2 |"
       "- .5 E5 .5 A5 1 C6 1 E6 1 | C6 2 A5 1 F5 1 | A5 1.5 G5 .5 F5 1 D5 1 | E5 2 G#5 2",
       44);
  Sing(song, lead, kReed,
       "C6 1 C6 1 B5 .5 A5 .5 E5 1 | F5 .5 G5 .5 A5 1 C6 2 | G5 1 G5 1 C6 .5 B5 .5 G5 1 |"
       "D5 .5 E5 .5 G5 1 B5 2 | C6 1 B5 1 A5 1 E5 1 | A5 .5 B5 .5 C6 1 F5 2 | F5 1 A5 1 D6 1.5 C6 .5 |"
       "B5 2 G#5 1 E5 1",
       52);
  // Brass takes the tune over the break. It is twice as bright as usual, to stand out from the
  // stabs that use the same sound.
  Sing(song, lead, kBrass,
       "C5 3 - 1 | Eb5 1.5 D5 .5 C5 2 | Ab4 3 - 1 | B4 2 D5 2 | G5 3 - 1 | Eb5 1.5 F5 .5 G5 2 |"
       "Ab5 2 F5 2 | G5 4",
       60, {.brighter = 2});
  // The order of the two tunes is turned round against bars 28 to 43: the high one comes first.
  Sing(song, lead, kLead, high, 68);
  Sing(song, lead, kLead, tune, 76);
  // The string line of the quiet part returns softer beneath the tune. It fits because bar 76
  // starts the chord row just as bar 20 does.
  Sing(song, lead, kStrings, "Eb5 4 | C5 4 | G5 4 | F5 4 | Eb5 2 G5 2 | Ab5 4 | Ab5 2 F5 2 | G5 4", 76,
       {.loud = 0.5f});
  return song.Mix(2.2f);
}

// The fastest of the three: a broken beat under a bass that leaps octaves; brass and tune share the rhythm 3
// 3 2.
Stereo BattleThree() {
  // The 96 bars are in F# minor, with a slower part from 52 and a repeat a tone higher from 68.
  Song song(152, 96);
  Kit kit(song, "F#1", "F#3");
  const std::string chords = "F#m A E B F#m A D C#";
  auto& bass = song.On("bass", {.level = -20, .ducks = 0.5f});
  auto& run = song.On("run", {.level = -24, .room = 0.12f, .echo = 0.2f, .ducks = 0.3f, .above = 250});
  auto& pad = song.On("pad", {.level = -26, .room = 0.3f, .ducks = 0.5f, .above = 200});
  auto& lead = song.On("lead", {.level = -19, .room = 0.2f, .echo = 0.25f, .ducks = 0.1f, .above = 250});
  auto& stabs = song.On("stabs", {.level = -24, .room = 0.25f, .echo = 0.12f, .above = 200});

  const auto play = [&](int bar, float at, const Chord& chord) {
    // The bars marked as alone, 4 to 11 and 44 to 51, are those where no melody is sung after the
    // build-up. The brass gets a longer and brighter figure there.
    const bool calm = bar >= 20 && bar < 28, alone = (bar >= 4 && bar < 12) || (bar >= 44 && bar < 52);
    for (int n = 0; n < 8; ++n) {
      // Keeps just the first of the eight notes in the quiet part, where it is held for most of
      // the bar.
      if (calm && n) continue;
      // Each odd eighth lies an octave up and is softer. In the build-up the brightness goes from
      // 0.4 to 1 in steps of 0.2, then stays at 1.1.
      kBass.Play(bass.sound,
                 {at + static_cast<float>(n) * song.bar / 8, song.bar / (calm ? 1.1f : 11.f),
                  static_cast<float>(chord.bass + (n % 2 && !calm ? 12 : 0)), n % 2 ? 0.75f : 1.f},
                 calm      ? 0.4f
                 : bar < 4 ? 0.4f + 0.2f * static_cast<float>(bar)
                           : 1.1f);
    }
    Run(song, run.sound, kPluck, {0, 2, 4, 1, 3, 5, 2, 4, 0, 2, 4, 1, 3, 5, 4, 2}, bar, chord,
        calm ? 0.5f + 0.1f * static_cast<float>(bar - 20) : 1.1f);
    if (bar >= 12) Hold(pad, kPad, chord, at, song.bar, calm ? 1.1f : 1.3f, 3);
    if (bar >= 4 && !calm)
      song.Beat(alone ? "X..X..X.....x.x." : "X..x..x.........", bar, bar + 1, [&](float when, float loud) {
        // Strokes in the second half of the bar start one chord note higher. That concerns steps
        // 12 and 14 of the longer figure; the short one ends at step 6.
        Stab(stabs, chord, when - at > song.bar / 2 ? 2 : 1, {when, song.bar / 11, 0, loud}, 0.5f,
             alone ? 1.6f : 1);
      });
    // The main beat alternates between two bars and is laid here with the chords. The ranges of
    // kick and snare further down therefore cover just the bars this leaves out; one that
    // overlapped would double the strokes.
    if (bar >= 4 && !calm) {
      kit.Kicks(bar % 2 ? "X.X.......XX...." : "X.....X...X.....", bar, bar + 1);
      kit.Snares(bar % 2 ? "....X..x....X..x" : "....X....x..X...", bar, bar + 1);
    }
  };
  song.Chords(chords, 0, 4, play);  // the build-up, then the row from its start
  song.Chords(chords, 4, 52, play);
  // The beat halves, and strings take the tune in the major key beside.
  song.Chords("D A Bm G D A Em A", 52, 68, [&](int bar, float at, const Chord& chord) {
    Run(song, run.sound, kPluck, {0, 2, 4, 5, 4, 2, 3, 1}, bar, chord, bar < 60 ? 0.9f : 1.3f, 1);
    Hold(pad, kPad, chord, at, song.bar, 1.4f, 3);
    // A stroke lasts a fifth of the bar, a little over three steps, so the one on step 14 runs
    // over into the next bar.
    song.Beat("X.....X.......x.", bar, bar + 1, [&](float when, float loud) {
      kBass.Play(bass.sound, {when, song.bar / 5, static_cast<float>(chord.bass), loud}, 0.8f);
    });
  });
  // Three rows of the home chords, raised by two semitones, up to bar 92.
  song.higher = 2;
  song.Chords(chords, 68, 92, play);
  // Set back so that the last four bars really sound as C#. That chord leads to F# minor, the key
  // of the start.
  song.higher = 0;
  song.Chords("C#", 92, 96, play);
  kit.Kicks("X...............", 0, 4);
  kit.Kicks("X.........X.....", 24, 27);
  // Soft strokes without the clap hint at the beat before it sets in at bar 4.
  kit.Snares("....x.......x...", 2, 4, false);
  kit.Hats("x.x.x.x.x.x.x.x.", 0, 4);
  kit.Hats("x.xxX.xxx.xxX.xx", 4, 20);
  kit.Hats("....x.......x...", 20, 28);
  kit.Hats("xxX.xxX.xxX.xxX.", 28, 52);
  kit.Kicks("X.........X.....", 52, 67);
  kit.Snares("........X.......", 52, 67);
  kit.Hats("x.x.X.x.x.xxX.x.", 52, 68);
  kit.Hats("xxX.xxX.xxX.xxX.", 68, 96);
  // Most of these bars lead into a crash in the next line's list. The last, 95, closes the piece
  // and has none after it.
  kit.Fill({3, 11, 19, 27, 35, 43, 51, 67, 75, 83, 91, 95});
  kit.Open({4, 12, 20, 28, 36, 44, 52, 60, 68, 76, 84, 92});
  // The last swell takes all four closing bars, 92 to 95.
  Swell(song, 2, 2), Swell(song, 25, 3), Swell(song, 65, 3), Swell(song, 92, 4);
  kit.Booms({20, 28, 52, 68});

  // Many bars open with lengths of 0.75, 0.75 and 0.5, which is three, three and two sixteenths,
  // the figure of the brass. The E# is the third of the C# chord in the row's last bar.
  const std::string tune =
      "C#5 .75 F#5 .75 G#5 .5 A5 1.5 F#5 .5 | E5 1.5 F#5 .5 E5 1 C#5 1 |"
      "B4 .75 E5 .75 F#5 .5 G#5 1.5 E5 .5 | D#5 1.5 E5 .5 F#5 2 | C#5 .75 F#5 .75 G#5 .5 A5 1.5 B5 .5 |"
      "C#6 1.5 B5 .5 A5 1 E5 1 | F#5 .75 A5 .75 F#5 .5 D5 1 F#5 1 | E#5 1.5 G#5 .5 C#6 2";
  const std::string answer =
      "A5 3 G#5 .5 F#5 .5 | C#6 2 A5 1 E5 1 | B5 3 A5 .5 G#5 .5 | F#5 1 B5 1 D#6 2 |"
      "C#6 1.5 B5 .5 A5 .75 G#5 .75 F#5 .5 | E5 .75 A5 .75 C#6 .5 E6 2 | D6 1.5 C#6 .5 A5 1 F#5 1 |"
      "G#5 1 C#6 1 E#6 2";
  // The first tune enters at bar 12, together with the pad and after eight bars of brass.
  Sing(song, lead, kReed, tune, 12, {.brighter = 1.3f});
  Sing(song, lead, kLead, tune, 28);
  Sing(song, lead, kLead, answer, 36);
  // Strings hold the quiet part together, which has a single bass note to the bar.
  Sing(song, lead, kStrings,
       "F#5 2 C#5 2 | E5 4 | B4 2 G#5 2 | F#5 4 | A5 2 F#5 2 | E5 2 A5 2 | F#5 2 D5 2 | G#5 4", 20,
       {.loud = 0.7f});
  // The strings sing over D major for eight bars, and the lead takes over at 60, where the run
  // turns brighter.
  Sing(
      song, lead, kStrings,
      "F#5 3 E5 1 | E5 2 C#5 2 | D5 3 C#5 1 | B4 4 | F#5 2 A5 2 | A5 1.5 G5 .5 E5 2 | G5 2 F#5 1 E5 1 | E5 4",
      52);
  Sing(song, lead, kLead,
       "A5 2 F#5 1 D5 1 | C#6 3 A5 1 | B5 2 D6 1 C#6 1 | B5 2 G5 2 | A5 1 D6 1 F#6 2 | E6 2 C#6 2 |"
       "B5 1.5 C#6 .5 D6 1 B5 1 | C#6 2 E6 2",
       60);
  // The chords were raised for these bars earlier, so the tunes need the same shift.
  song.higher = 2;  // home again, but a tone higher
  Sing(song, lead, kReed, tune, 68, {.brighter = 1.3f});
  Sing(song, lead, kLead, answer, 76);
  // Ends with bar 91, so the four bars on C# have no melody.
  Sing(song, lead, kLead, tune, 84);
  return song.Mix(1.9f);
}

// The names are what each piece is known by from outside, since the functions themselves can't be
// reached from other files.
const Pieces battleMusic{{"battle_one", BattleOne}, {"battle_two", BattleTwo}, {"battle_three", BattleThree}};

}  // namespace
}  // namespace synth
