// The four pieces of music.
#include "tools/sound/piece.h"

#include "tools/sound/song.h"

namespace synth {

namespace {

// The sounds down to kKeys are shared by the pieces below, so a change to one is heard wherever it
// is played. Fields left out keep the defaults of their type, and designated initializers have to
// follow the order in which the type declares them.
const Analog kPad{.voices = 3,
                  .detune = 16,
                  .loudness = {0.9f, 2, 0.85f, 1.8f},
                  .cutoff = 900,
                  .opens = 0.5f,
                  .closes = 3,
                  .resonance = 0.1f};
const Analog kStrings{.voices = 3,
                      .detune = 14,
                      .loudness = {0.12f, 1, 0.8f, 0.5f},
                      .cutoff = 1500,
                      .opens = 0.4f,
                      .closes = 1,
                      .resonance = 0.1f,
                      .vibrato = 6};
const Analog kPluck{.voices = 2,
                    .detune = 9,
                    .loudness = {0.002f, 0.22f, 0.05f, 0.12f},
                    .cutoff = 700,
                    .opens = 2.6f,
                    .closes = 0.12f,
                    .resonance = 0.35f};
const Analog kBass{.voices = 2,
                   .detune = 7,
                   .width = 0.15f,
                   .sub = 0.7f,
                   .loudness = {0.003f, 0.25f, 0.55f, 0.05f},
                   .cutoff = 900,
                   .opens = 2.2f,
                   .closes = 0.12f,
                   .resonance = 0.35f,
                   .drive = 1.2f};
const Analog kDeep{.voices = 1,
                   .width = 0,
                   .sub = 1,
                   .loudness = {0.05f, 1.5f, 0.7f, 0.5f},
                   .cutoff = 500,
                   .opens = 0.5f,
                   .resonance = 0};
const Analog kLead{.voices = 3,
                   .detune = 13,
                   .width = 0.6f,
                   .loudness = {0.012f, 0.5f, 0.72f, 0.16f},
                   .cutoff = 2200,
                   .opens = 1,
                   .closes = 0.25f,
                   .resonance = 0.2f,
                   .vibrato = 14};
const Analog kReed{.voices = 2,
                   .detune = 8,
                   .width = 0.5f,
                   .pulse = 0.32f,
                   .loudness = {0.015f, 0.5f, 0.7f, 0.14f},
                   .cutoff = 1700,
                   .opens = 1,
                   .closes = 0.2f,
                   .resonance = 0.2f,
                   .vibrato = 12};
const Analog kBrass{.voices = 3,
                    .detune = 12,
                    .loudness = {0.03f, 0.3f, 0.6f, 0.12f},
                    .cutoff = 900,
                    .opens = 1.9f,
                    .closes = 0.3f,
                    .resonance = 0.12f,
                    .drive = 1.1f};
const Metal kBell{
    .ratio = 3.5f, .bend = 1.6f, .bendFades = 0.25f, .second = 2, .loudness = {0.003f, 1.7f, 0, 1.4f}};
const Metal kKeys{
    .ratio = 1, .bend = 1.3f, .bendFades = 0.5f, .second = 3, .loudness = {0.004f, 1.6f, 0.05f, 0.5f}};

// Spreads a chord wide: bass note, fifth, then the rest above.
void Hold(Stereo& track, const Analog& sound, const Chord& chord, float at, float held, float brighter = 1,
          int notes = 4) {
  // Pans run evenly from left to right: -0.5, 0, 0.5 for three notes. The test for more than one
  // note avoids dividing zero by zero and puts a single note in the middle.
  for (int n = 0; n < notes; ++n) {
    const float pan = notes > 1 ? -0.5f + static_cast<float>(n) / static_cast<float>(notes - 1) : 0;
    sound.Play(track, {at, held, chord.Step(n), 1, pan}, brighter);
  }
}

// Runs through the chord's notes in the order of `steps`, one each sixteenth (or whatever divides the bar).
void Run(Song& song, Stereo& track, const Analog& sound, const std::vector<int>& steps, int bar,
         const Chord& chord, float brighter, int octave = 0) {
  // The length of `steps` sets the pace: 16 entries give sixteenths, 8 give eighths over the same
  // bar. An empty list plays nothing, because the loop does not run.
  const int count = static_cast<int>(steps.size());
  const float step = song.bar / static_cast<float>(count);
  for (int n = 0; n < count; ++n) {
    // Steps down to -8 still count as notes below the chord's start; kRest lies far under that
    // limit.
    if (steps[n] < -8) continue;  // a rest
    // Accents go by position in the list: 1 on every fourth step, 0.75 on the other even ones, 0.6
    // on odd ones. With 8 steps the strong notes therefore fall half a bar apart.
    const float loud = n % 4 == 0 ? 1.f : n % 2 == 0 ? 0.75f : 0.6f;
    // Notes sound for 70% of their step, which leaves a gap before the next, and they alternate
    // left and right. `octave` is added after the chord lookup, 12 semitones apiece.
    sound.Play(track,
               {static_cast<float>(bar) * song.bar + static_cast<float>(n) * step, step * 0.7f,
                chord.Step(steps[n]) + 12 * static_cast<float>(octave), loud, n % 2 ? 0.4f : -0.4f},
               brighter);
  }
}
// Has to stay below -8, or Run would play it as a note. Home compares with it directly instead.
constexpr int kRest = -99;

Stereo Home() {
  Song song(72, 24);
  const std::string chords = "Dmaj9 A/C# Bm7 Gmaj9 Dmaj9 F#m7 Gmaj9 Asus4";
  // These references are kept while further tracks are added, so Song has to leave a track where
  // it is once On has returned it.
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

  // Eight chords cover 24 bars, so the row is heard three times. The bar number handed to the
  // callback counts from the start of the song, which is why it can be turned straight into a
  // time.
  song.Chords(chords, 0, 24, [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    // Held 2% longer than the bar, so that neighbouring chords overlap instead of leaving a hole.
    // The brightness makes one slow wave over the song: 0.8 at bar 0, 1.15 at bar 6, 0.45 at bar
    // 18, and it would be back at 0.8 at bar 24.
    Hold(pad.sound, kPad, chord, at, song.bar * 1.02f,
         0.8f + 0.35f * std::sin(static_cast<float>(bar) * kPi / 12));
    kDeep.Play(bass.sound, {at, song.bar * 0.9f, static_cast<float>(chord.bass), bar < 2 ? 0.6f : 1.f});
    // Broken chords that breathe: fewer notes in every other bar.
    const std::vector<int> steps = bar % 2 ? std::vector<int>{0, 2, 4, kRest, 3, kRest, 2, kRest}
                                           : std::vector<int>{0, 2, 3, 5, 4, 3, 2, 1};
    // Eight half beats to a bar. Off-beat notes come 0.012 s late for a looser feel, and a note
    // held for 0.9 beats rings on into the next one.
    for (int n = 0; n < 8; ++n) {
      if (steps[n] == kRest) continue;
      // The loudness varies without random numbers, so the result is the same each time: in bar 0
      // notes 1, 2 and 3 get 0.75, 0.65 and 0.55. Adding the bar number shifts that pattern from
      // one bar to the next.
      kKeys.Play(keys.sound,
                 {at + static_cast<float>(n) * song.beat / 2 + (n % 2 ? 0.012f : 0), song.beat * 0.9f,
                  chord.Step(steps[n]), n == 0 ? 1.f : 0.55f + 0.1f * static_cast<float>((n * 5 + bar) % 3),
                  n % 2 ? 0.35f : -0.35f});
    }
    // The soft kick enters at bar 8 and stays out of the last two bars. Odd bars add a weaker
    // stroke two and a half beats in.
    if (bar >= 8 && bar < 22) {
      song.KickAt(at, 0.5f, 49, 0.2f);
      if (bar % 2) song.KickAt(at + song.beat * 2.5f, 0.35f, 49, 0.2f);
    }
  });
  song.On("kick").level = -31;
  // A pattern has sixteen characters to the bar, with a dot for silence. The end bar is not
  // played: 8, 22 covers bars 8 to 21, the same as the kick above.
  song.Beat("..x...x...x.x.x.", 8, 22,
            [&](float at, float loud) { Hat(brush.sound, at, loud, 0.03f, 0.3f); });

  // Takes the note by value, so it can set the loudness without touching the caller's copy.
  const auto ring = [&](Note note) { note.loud = 0.9f, kBell.Play(bell.sound, note); };
  // Melodies are pairs of pitch and length in beats, with - for a rest, and the lengths between
  // two bar lines add up to 4. This phrase fills bars 4 to 7, the next one 8 to 15 and the last 16
  // to 23, so they follow on without overlapping.
  song.Melody("- 2 F#5 2 | E5 4 | - 1 D5 1 B4 2 | A4 4", 4, ring);
  song.Melody(
      "- 2 F#5 1 A5 1 | E5 3 C#5 1 | D5 2 F#5 1 E5 1 | B4 4 | - 1 A4 1 D5 1 F#5 1 | E5 3 A5 1 | B5 2 A5 1 "
      "F#5 1 | E5 4",
      8, ring);
  song.Melody(
      "A5 3 F#5 1 | E5 2 A4 2 | F#5 1 E5 1 D5 2 | D5 1 B4 3 | F#5 2 A5 2 | C#6 3 B5 1 | A5 1 F#5 1 D5 2 | E5 "
      "4",
      16, ring);
  // A slow second voice under the bell's last phrase, over the same eight bars.
  song.Melody("A4 4 | A4 4 | B4 4 | B4 2 D5 2 | F#5 4 | E5 4 | D5 2 B4 2 | A4 4", 16,
              [&](const Note& note) { kStrings.Play(strings.sound, note, 0.7f); });
  return song.Mix(3.4f);
}

// Drums that most of a battle's bars share.
struct Kit {
  // Kit keeps references to the song and its tracks, so the song has to outlive it. The battles
  // declare the song first, which means it is destroyed last.
  Song& song;
  // Held as frequencies, not as note names: A1 is 55 Hz when A4 is 440.
  const float low, tone;  // what kick and snare are tuned to: a note of the key
  Song::Track &snare, &hats, &toms, &crash;

  // Building a Kit also sets the levels and rooms of the drum tracks. A piece that wants other
  // values has to set them after this, or they are overwritten.
  Kit(Song& song, const std::string& kick, const std::string& drum)
      : song(song),
        low(Frequency(static_cast<float>(Pitch(kick)))),
        tone(Frequency(static_cast<float>(Pitch(drum)))),
        snare(song.On("snare")),
        hats(song.On("hats")),
        toms(song.On("toms")),
        crash(song.On("crash")) {
    song.On("kick").level = -16.5f;
    snare.level = -23, snare.room = 0.16f;
    hats.level = -33;
    toms.level = -27, toms.room = 0.2f;
    crash.level = -30, crash.room = 0.25f;
  }
  // Squeezes the pattern's loudness into the upper range: a full stroke stays at 1, one of 0.5
  // would become 0.85. Soft kicks thus keep their weight.
  void Kicks(const std::string& steps, int from, int to) {
    song.Beat(steps, from, to, [&](float at, float loud) { song.KickAt(at, 0.7f + 0.3f * loud, low); });
  }
  // The claps sit on accented strokes alone. The exact comparison with 1 relies on Beat passing
  // precisely 1 for a capital X.
  void Snares(const std::string& steps, int from, int to, bool clap = true) {
    song.Beat(steps, from, to, [&](float at, float loud) {
      Snare(snare.sound, at, loud, tone);
      if (clap && loud == 1) Clap(snare.sound, at, 0.6f);
    });
  }
  // An accent changes the length as well as the loudness: 0.075 against 0.03 for the other
  // strokes.
  void Hats(const std::string& steps, int from, int to) {
    song.Beat(steps, from, to,
              [&](float at, float loud) { Hat(hats.sound, at, loud, loud == 1 ? 0.075f : 0.03f, 0.25f); });
  }
  // Eight toms in sixteenths fill the second half of the bar. While they fall in pitch they grow
  // from 0.6 to 1 and move across from one side (0.6) to the other (-0.6).
  void Fill(int bar) {  // leads into the next bar
    const float at = static_cast<float>(bar) * song.bar + song.bar / 2;
    constexpr float kPitches[8] = {52, 52, 48, 48, 45, 45, 41, 41};
    for (int n = 0; n < 8; ++n) {
      const float way = static_cast<float>(n) / 7;
      Tom(toms.sound, at + static_cast<float>(n) * song.bar / 16, 0.6f + 0.4f * way, kPitches[n],
          0.6f - 1.2f * way);
      // The snare joins for the last four strokes and climbs with them: 0.47, 0.59, 0.71, 0.83.
      // Where a snare pattern stops one bar before a fill, it leaves these strokes room.
      if (n > 3)
        Snare(snare.sound, at + static_cast<float>(n) * song.bar / 16,
              0.35f + 0.12f * static_cast<float>(n - 3), tone);
    }
  }
  // Crashes on the first beat of the bar. After a fill in bar 3 the matching call is Open(4).
  void Open(int bar) { Crash(crash.sound, static_cast<float>(bar) * song.bar); }
};

// Pick `bar` and `bars` so that their sum is the bar where the new part starts: 25 and 3 lead into
// bar 28. Calling it again adds another rise to the same track.
void Swell(Song& song, int bar, int bars) {
  auto& wind = song.On("wind");
  wind.level = -29, wind.room = 0.2f;
  Rise(wind.sound, static_cast<float>(bar) * song.bar, static_cast<float>(bars) * song.bar);
}

Stereo BattleOne() {
  Song song(138, 48);
  Kit kit(song, "E1", "E3");
  const std::string chords = "Em C G D Em C Am B";
  auto& bass = song.On("bass");
  bass.level = -18, bass.ducks = 0.65f;
  auto& run = song.On("run");
  run.level = -24, run.echo = 0.22f, run.room = 0.12f, run.ducks = 0.35f, run.above = 220;
  auto& pad = song.On("pad");
  pad.level = -26, pad.room = 0.3f, pad.ducks = 0.6f, pad.above = 200;
  auto& lead = song.On("lead");
  lead.level = -20, lead.echo = 0.25f, lead.room = 0.18f, lead.ducks = 0.15f, lead.above = 250;
  auto& bell = song.On("bell");
  bell.level = -24, bell.echo = 0.35f, bell.room = 0.4f, bell.above = 300;

  // Called once per bar by Chords and plays what depends on the harmony. Bars 20 to 27 are the
  // calm middle; drums and melodies are placed separately further down and have to agree with
  // these bar numbers.
  const auto play = [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    const bool calm = bar >= 20 && bar < 28;
    // The run opens up towards each new part.
    const float open = bar < 4     ? 0.5f + 0.15f * static_cast<float>(bar)
                       : calm      ? 0.45f + 0.12f * static_cast<float>(bar - 20)
                       : bar >= 44 ? 1.3f - 0.2f * static_cast<float>(bar - 44)
                                   : 1.25f;
    // `turn` circles back to the root in uneven groups, while `up` climbs and comes down again.
    // `up` is used in bars 3, 7, 11 and so on, closing each group of four.
    const std::vector<int> up{0, 1, 2, 3, 1, 2, 3, 4, 2, 3, 4, 5, 4, 3, 2, 1},
        turn{0, 2, 3, 0, 2, 3, 0, 4, 0, 2, 3, 0, 5, 4, 3, 2};
    // The brightness goes 0.5 to 0.95 in the build-up, 0.45 to 1.29 in the calm part and 1.3 down
    // to 0.7 in the last four bars. Both long ramps end close to the 1.25 used elsewhere, so the
    // joins do not jump much.
    Run(song, run.sound, kPluck, bar % 4 == 3 ? up : turn, bar, chord, open);
    if (bar >= 4 && !calm) {  // gallop: the beat itself is left to the kick
      for (int n = 0; n < 16; ++n) {
        if (n % 4 == 0) continue;
        // Steps 6 and 14 jump an octave up, the rest stay on the chord's bass note.
        const float pitch = static_cast<float>(chord.bass) + (n % 8 == 6 ? 12.f : 0.f);
        kBass.Play(
            bass.sound,
            {at + static_cast<float>(n) * song.bar / 16, song.bar / 20, pitch, n % 4 == 2 ? 1.f : 0.75f},
            0.9f + 0.25f * (bar >= 28));
      }
    } else if (calm) {
      // In the calm part one dark note, held for almost the whole bar, replaces the gallop.
      kBass.Play(bass.sound, {at, song.bar * 0.95f, static_cast<float>(chord.bass), 0.8f}, 0.35f);
    }
    // The pad waits until bar 12, where the tune enters, and is darker in the calm part.
    if (calm || bar >= 12) Hold(pad.sound, kPad, chord, at, song.bar, calm ? 1 : 1.4f, 3);
  };
  // Two calls, because the row has eight chords and the build-up takes only four bars. Restarting
  // at bar 4 puts the first chord at bars 12, 20, 28 and 36, where the melodies begin; in a single
  // run from 0 they would start on the fifth chord.
  song.Chords(chords, 0, 4, play);  // the build-up, then the row from its start
  song.Chords(chords, 4, 48, play);
  kit.Hats("x.x.x.x.x.x.x.x.", 0, 4);
  kit.Kicks("X...X...X...X...", 4, 20);
  // Bars 20 to 23 have no kick at all. It returns at half the usual density for 24 to 26, and bar
  // 27 is left to the fill and the end of the swell.
  kit.Kicks("X.......X.......", 24, 27);
  kit.Kicks("X...X...X...X...", 28, 46);
  kit.Kicks("X.......X.......", 46, 48);
  kit.Snares("....X.......X...", 4, 19);
  kit.Snares("....X.......X..x", 28, 44);
  kit.Snares("............X...", 44, 48);
  kit.Hats("x.X.x.X.x.X.x.X.", 4, 20);
  kit.Hats("xxXxxxXxxxXxxxXx", 28, 44);
  kit.Hats("x.x.x.x.x.x.x.x.", 44, 48);
  // The fills at 3, 19, 27, 35 and 43 each lead to a crash one bar later; the crash at bar 12
  // marks the tune's entry without one.
  for (const int bar : {3, 19, 27, 35, 43}) kit.Fill(bar);
  for (const int bar : {4, 12, 20, 28, 36, 44}) kit.Open(bar);
  Swell(song, 2, 2), Swell(song, 25, 3);
  Boom(song.On("boom").sound, 20 * song.bar), Boom(song.On("boom").sound, 28 * song.bar);
  song.On("boom").level = -24;

  // Adjacent literals are joined with nothing in between, so a break inside a pair needs the space
  // before the closing quote: without it "D5 " and "1" would read as D51. The tune is eight bars
  // long, one pass through the chords.
  const std::string tune =
      "B4 1.5 E5 .5 G5 1 F#5 .5 E5 .5 | G5 1.5 E5 .5 C5 2 | D5 1.5 G5 .5 B5 1 A5 .5 G5 .5 | A5 1.5 F#5 .5 D5 "
      "1 F#5 1 |"
      "G5 1.5 F#5 .5 E5 1 B4 1 | C5 1 E5 1 G5 1 E5 1 | A5 1.5 G5 .5 E5 1 C5 1 | D#5 2 F#5 1 B5 1";
  const std::string answer =
      "E5 .5 E5 .5 G5 1 B5 1.5 A5 .5 | G5 1 E5 1 G5 2 | B5 1.5 A5 .5 G5 1 D5 1 | F#5 1 A5 1 D6 2 |"
      "B5 1.5 A5 .5 G5 .5 F#5 .5 E5 1 | G5 1 E5 1 C5 1 G5 1 | A5 1 C6 1 B5 1 A5 1 | B5 2 F#5 1 D#5 1";
  const auto sing = [&](const Note& note) { kLead.Play(lead.sound, note); };
  song.Melody(tune, 12, sing);
  song.Melody(tune, 28, sing);
  song.Melody(answer, 36, sing);
  song.Melody("G4 2 B4 2 | C5 2 G4 2 | B4 2 D5 2 | A4 2 D5 2 | B4 2 E5 2 | E5 2 C5 2 | C5 2 E5 2 | F#5 4", 36,
              [&](const Note& note) {
                // The second voice shares the lead's track and so its echo and level. It is kept
                // behind by its own loudness of 0.4 and moved to one side.
                kReed.Play(lead.sound, {note.at, note.held, note.midi, 0.4f, -0.3f});
              });
  song.Melody("B5 3 G5 1 | E5 4 | D5 3 B4 1 | F#5 4 | B5 2 E6 2 | C6 2 G5 2 | A5 2 C6 2 | B5 4", 20,
              [&](const Note& note) { kBell.Play(bell.sound, note); });
  return song.Mix(1.8f);
}

Stereo BattleTwo() {
  Song song(128, 44);
  Kit kit(song, "G1", "G3");
  const std::string chords = "Cm Ab Eb Bb Cm Ab Fm G";
  auto& bass = song.On("bass");
  bass.level = -18, bass.ducks = 0.6f;
  auto& run = song.On("run");
  run.level = -25, run.echo = 0.3f, run.room = 0.15f, run.ducks = 0.3f, run.above = 250;
  auto& pad = song.On("pad");
  pad.level = -25, pad.room = 0.35f, pad.ducks = 0.55f, pad.above = 200;
  auto& lead = song.On("lead");
  lead.level = -20, lead.echo = 0.3f, lead.room = 0.2f, lead.above = 250;
  auto& stabs = song.On("stabs");
  stabs.level = -25, stabs.room = 0.25f, stabs.echo = 0.15f, stabs.above = 200;

  const auto play = [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    const bool calm = bar >= 20 && bar < 28;
    // `threes` has 16 entries and `eights` has 8, so Run plays the calm part at half the pace
    // without any other setting.
    const std::vector<int> threes{0, kRest, 2, 4, kRest, 2, 3, kRest, 5, 3, kRest, 2, 4, kRest, 3, 2},
        eights{0, 2, 4, 5, 3, 4, 2, 1};
    // The calm part brightens by 0.1 a bar and reaches 1.2 in bar 27, exactly the value of the
    // loud part that follows.
    Run(song, run.sound, kPluck, calm ? eights : threes, bar, chord,
        calm      ? 0.5f + 0.1f * static_cast<float>(bar - 20)
        : bar < 4 ? 0.7f
                  : 1.2f,
        1);
    Hold(pad.sound, kPad, chord, at, song.bar, calm ? 1.1f : 0.9f, 3);
    const std::string line = calm ? "X.......x......." : bar % 2 ? "X..X..X...X.X.x." : "X..X..X...X..X..";
    // The pattern is played for this one bar, since its notes need this bar's chord.
    song.Beat(line, bar, bar + 1, [&](float when, float loud) {
      // Recovers the position within the bar from the time. Strokes past 0.8 go up an octave: step
      // 13 (0.8125) in even bars and step 14 (0.875) in odd ones, while step 12 (0.75) stays low.
      const float place = (when - at) / song.bar;
      kBass.Play(bass.sound,
                 {when, song.bar / (calm ? 3.f : 12.f),
                  static_cast<float>(chord.bass) + (place > 0.8f ? 12.f : 0.f), 0.6f + 0.4f * loud},
                 calm ? 0.4f : 1.1f);
    });
    if (bar >= 4 && !calm)
      song.Beat(
          bar >= 28 ? "..X..X....X..X.." : "......X.......X.", bar, bar + 1, [&](float when, float loud) {
            // Takes chord steps 1 to 3 and spreads them from left to right, leaving the lowest
            // step out of the stabs.
            for (int n = 0; n < 3; ++n)
              kBrass.Play(
                  stabs.sound,
                  {when, song.bar / 14, chord.Step(n + 1), loud, -0.5f + 0.5f * static_cast<float>(n)}, 1.3f);
          });
  };
  song.Chords(chords, 0, 4, play);  // the build-up, then the row from its start
  // Forty bars are five full passes, so the piece ends on G, which pulls back to the opening Cm.
  song.Chords(chords, 4, 44, play);
  kit.Hats("..x...x...x...x.", 0, 4);
  kit.Kicks("X.........X.....", 0, 4);
  kit.Kicks("X..x..X...X.....", 4, 20);
  kit.Kicks("X...............", 20, 26);
  kit.Kicks("X..x..X...X..x..", 28, 44);
  kit.Snares("....X.......X...", 4, 19);
  kit.Snares("........X.......", 24, 27);
  kit.Snares("....X..x.x..X...", 28, 43);
  kit.Hats("x.x.x.xXx.x.x.xX", 4, 20);
  kit.Hats("x...x...x...x...", 20, 28);
  kit.Hats("xxxXxxxXxxxXxxXx", 28, 44);
  for (const int bar : {3, 11, 19, 27, 35, 43}) kit.Fill(bar);
  for (const int bar : {4, 12, 20, 28, 36}) kit.Open(bar);
  // The second swell ends at bar 44, the end of the song, so it points back to the beginning and
  // not to a further part.
  Swell(song, 25, 3), Swell(song, 42, 2);
  Boom(song.On("boom").sound, 20 * song.bar), Boom(song.On("boom").sound, 28 * song.bar);
  song.On("boom").level = -24;

  const std::string tune =
      "- .5 G4 .5 C5 .5 D5 .5 Eb5 1.5 D5 .5 | C5 1.5 Eb5 .5 Ab4 2 | - .5 Bb4 .5 Eb5 .5 F5 .5 G5 1.5 F5 .5 | "
      "F5 1 D5 1 Bb4 2 |"
      "- .5 G5 .5 G5 .5 F5 .5 Eb5 1 C5 1 | Eb5 1.5 C5 .5 Ab5 1 G5 1 | F5 1 Ab5 1 C6 1 Ab5 1 | G5 1.5 F5 .5 "
      "D5 1 B4 1";
  const std::string high =
      "C6 1.5 Bb5 .5 G5 1 Eb5 1 | Ab5 1.5 G5 .5 Eb5 2 | Bb5 1.5 Ab5 .5 G5 1 Bb5 1 | F5 1.5 G5 .5 D5 2 |"
      "Eb5 .5 F5 .5 G5 1 C6 2 | C6 1 Bb5 1 Ab5 1 Eb5 1 | F5 1 Ab5 1 C6 1 D6 1 | B5 2 G5 2";
  // The same tune is heard twice, on the reed first and on the fuller lead after the calm part.
  song.Melody(tune, 12, [&](const Note& note) { kReed.Play(lead.sound, note); });
  song.Melody(tune, 28, [&](const Note& note) { kLead.Play(lead.sound, note); });
  song.Melody(high, 36, [&](const Note& note) { kLead.Play(lead.sound, note); });
  song.Melody("Eb5 4 | C5 4 | G5 4 | F5 4 | Eb5 2 G5 2 | Ab5 4 | Ab5 2 F5 2 | G5 4", 20,
              [&](const Note& note) {
                kStrings.Play(lead.sound, {note.at, note.held, note.midi, 0.7f});
              });
  return song.Mix(2.2f);
}

Stereo Boss() {
  Song song(160, 56);
  Kit kit(song, "A1", "A3");
  const std::string chords = "Dm Dm Eb Dm Bb Gm A A";
  auto& bass = song.On("bass");
  bass.level = -17.5f, bass.ducks = 0.45f;
  auto& brass = song.On("brass");
  brass.level = -20, brass.room = 0.3f, brass.above = 120;
  auto& choir = song.On("choir");
  choir.level = -25, choir.room = 0.5f, choir.above = 220, choir.ducks = 0.3f;
  auto& run = song.On("run");
  run.level = -26, run.echo = 0.15f, run.room = 0.15f, run.above = 300;
  auto& lead = song.On("lead");
  lead.level = -21, lead.echo = 0.15f, lead.room = 0.25f, lead.above = 250;

  // Fifty-six bars are seven passes through the row. There is no separate build-up here, so one
  // call keeps the melodies at 16, 24, 40 and 48 on the first chord.
  song.Chords(chords, 0, 56, [&](int bar, const Chord& chord) {
    const float at = static_cast<float>(bar) * song.bar;
    const bool calm = bar >= 24 && bar < 32;
    // A line that keeps circling its root, with the half step above it as a threat.
    constexpr int kLine[8] = {0, 0, 12, 0, 1, 0, 12, 10};
    for (int n = 0; n < 8; ++n) {
      // Keeps steps 0 and 4 in the calm part: the root, then the half step above it in the first
      // four bars of the row.
      if (calm && n % 4) continue;
      // In the second half of the row, integer division keeps nothing but whole octaves: 12 stays
      // 12, while 1 and 10 become 0. The half step is thus heard over the Dm and Eb bars and not
      // over Bb, Gm and A.
      kBass.Play(bass.sound,
                 {at + static_cast<float>(n) * song.bar / 8, song.bar / (calm ? 3.f : 11.f),
                  static_cast<float>(chord.bass + (bar % 8 < 4 ? kLine[n] : kLine[n] / 12 * 12)),
                  n % 2 ? 0.8f : 1.f},
                 calm ? 0.5f : 1.25f);
    }
    Hold(choir.sound, kStrings, chord, at, song.bar, calm ? 0.6f : 0.9f, 3);
    if (bar >= 8 && !calm)
      Run(song, run.sound, kPluck, {0, 2, 1, 2, 3, 2, 1, 2, 0, 2, 1, 2, 4, 3, 2, 1}, bar, chord,
          bar >= 40 ? 1.5f : 1, 1);
    if (!calm) {
      // Within four bars the first and third get the short riff, the second an empty pattern and
      // the fourth a dense one. Beat therefore has to accept an empty string as silence.
      const std::string hits = bar % 4 == 3 ? "X..X..X.X.X.X.X." : bar % 2 ? "" : "X..X..X.........";
      song.Beat(hits, bar, bar + 1, [&](float when, float loud) {
        // Starts one step below the chord's first note, for a lower and heavier stab than in the
        // second battle.
        for (int n = -1; n < 2; ++n)
          kBrass.Play(brass.sound, {when, song.bar / 11, chord.Step(n), loud, 0.4f * static_cast<float>(n)},
                      1.5f);
        kBrass.Play(brass.sound, {when, song.bar / 11, static_cast<float>(chord.bass), loud}, 1.2f);
      });
    }
  });
  kit.Kicks("X.....X.X.......", 0, 8);
  kit.Kicks("X.X...X.X.X...X.", 8, 24);
  kit.Kicks("X...............", 24, 31);
  kit.Kicks("X.X...X.X.X...X.", 32, 40);
  kit.Kicks("X.XxX.X.X.XxX.X.", 40, 56);
  kit.Snares("....X.......X...", 8, 23);
  kit.Snares("....X.......X...", 32, 40);
  kit.Snares("....X..x.x..X.x.", 40, 55);
  kit.Hats("X...X...X...X...", 8, 24);
  kit.Hats("X.x.X.x.X.x.X.x.", 32, 56);
  for (int bar = 0; bar < 56; ++bar) {  // war drums below it all
    // From bar 8 to 23 the drums rest in odd bars; before and after that they play in all of them.
    if (bar >= 8 && bar < 24 && bar % 2) continue;
    song.Beat(bar % 2 ? "x..x..x..x..x.xx" : "X..x..X..x..X.x.", bar, bar + 1, [&](float at, float loud) {
      // Accents use the lower drum on one side and the other strokes the higher drum on the
      // opposite side, so the pattern sounds like two players. It shares the track of the fills.
      Tom(kit.toms.sound, at, loud * 0.8f, loud == 1 ? 38 : 43, loud == 1 ? -0.3f : 0.35f);
    });
  }
  for (const int bar : {7, 23, 31, 39, 55}) kit.Fill(bar);
  for (const int bar : {0, 8, 16, 24, 32, 40, 48}) kit.Open(bar);
  Swell(song, 6, 2), Swell(song, 28, 4), Swell(song, 54, 2);
  for (const float bar : {0.f, 24.f, 32.f}) Boom(song.On("boom").sound, bar * song.bar);
  song.On("boom").level = -23;

  const std::string tune =
      "D5 1.5 A4 .5 D5 1 F5 1 | E5 .5 F5 .5 E5 .5 D5 .5 A4 2 | G5 1.5 Eb5 .5 Bb4 1 Eb5 1 | D5 3 C#5 1 |"
      "D5 1 F5 1 Bb5 1.5 A5 .5 | G5 1.5 F5 .5 D5 1 Bb4 1 | A4 1 C#5 1 E5 1 G5 1 | A5 2 G5 .5 F5 .5 E5 1";
  const std::string rage =
      "A5 1.5 F5 .5 D5 1 A5 1 | Bb5 .5 A5 .5 G5 .5 F5 .5 A5 2 | Bb5 1.5 G5 .5 Eb5 1 G5 1 | F5 1 E5 1 D5 2 |"
      "D6 1.5 Bb5 .5 F5 1 Bb5 1 | Bb5 1 A5 1 G5 1 D5 1 | E5 1 G5 1 A5 1 C#6 1 | E6 2 C#6 1 A5 1";
  // The first time the tune is played by very bright brass; at bar 40 the lead takes it over, and
  // `rage` carries on from bar 48 to the end.
  song.Melody(tune, 16, [&](const Note& note) { kBrass.Play(lead.sound, note, 2); });
  song.Melody(tune, 40, [&](const Note& note) { kLead.Play(lead.sound, note); });
  song.Melody(rage, 48, [&](const Note& note) { kLead.Play(lead.sound, note); });
  song.Melody("D5 4 | F5 4 | Eb5 4 | D5 4 | F5 4 | G5 4 | A5 4 | C#6 4", 24, [&](const Note& note) {
    kStrings.Play(lead.sound, {note.at, note.held, note.midi, 0.8f});
  });
  return song.Mix(2.4f);
}

// No loudness is given, so all four pieces get the default of -16, measured over the whole piece.
const Pieces music{{"home", Home}, {"battle_one", BattleOne}, {"battle_two", BattleTwo}, {"boss", Boss}};

}  // namespace
}  // namespace synth
