/*
 * Turns chords, step patterns and melody texts into notes on a song's tracks. Places are counted
 * in bars and multiplied by the length of a bar, song.bar, before they reach a sound. Hold also
 * keeps its last voices on the track, so the order of its calls shapes the result. Kit keeps its
 * drum tracks for as long as it lives and adds strokes to them.
 */
#include "tools/sound/band.h"

namespace synth {

void Hold(Song::Track& track, const Analog& sound, const Chord& chord, float at, float held, float brighter,
          int notes) {
  // The pitch around which the lowest voice should stay, as a note number.
  constexpr float kMiddle = 62;
  std::vector<float> nearest;
  float shortest = 1e9f;
  // Nine positions are tried, and the one with the least total movement wins; on a tie the lower
  // start is kept. On a new track there are no voices to compare with, so only the distance to the
  // middle counts: a lowest voice of 58 costs 2, one of 64 costs 1.
  for (int lowest = -4; lowest <= 4; ++lowest) {  // the chord from each of its notes upwards
    std::vector<float> voices;
    for (int n = 0; n < notes; ++n) voices.push_back(chord.Step(lowest + n));
    // Sorted, so that the n-th voice is compared with the n-th of the last chord by height.
    std::sort(voices.begin(), voices.end());
    float way = std::abs(voices.front() - kMiddle) / 2;  // so that a long row doesn't wander off
    // Runs over the voices of the last chord, so later calls on a track must not ask for fewer
    // notes than before.
    for (size_t n = 0; n < track.voices.size(); ++n) way += std::abs(voices[n] - track.voices[n]);
    if (way < shortest) shortest = way, nearest = voices;
  }
  track.voices = nearest;
  for (int n = 0; n < notes; ++n) {
    // Four notes lie at about -0.5, -0.17, 0.17 and 0.5. A single note stays in the middle, which
    // also avoids dividing by zero.
    const float pan = notes > 1 ? -0.5f + static_cast<float>(n) / static_cast<float>(notes - 1) : 0;
    sound.Play(track.sound, {at, held, nearest[n], 1, pan}, brighter);
  }
}

void Run(Song& song, Stereo& track, const Analog& sound, const std::vector<int>& steps, int bar,
         const Chord& chord, float brighter, int octave) {
  const int count = static_cast<int>(steps.size());
  const float step = song.bar / static_cast<float>(count);
  for (int n = 0; n < count; ++n) {
    // Must come before Step, since the mark for a rest isn't a place in the chord.
    if (steps[n] == kRest) continue;
    // With sixteen steps the beats are loudest, the eighths between them softer and the rest
    // softest.
    const float loud = n % 4 == 0 ? 1.f : n % 2 == 0 ? 0.75f : 0.6f;
    // A note fills 0.7 of its step, which leaves a gap before the next, and the steps swing
    // between right and left.
    sound.Play(track,
               {static_cast<float>(bar) * song.bar + static_cast<float>(n) * step, step * 0.7f,
                chord.Step(steps[n]) + 12 * static_cast<float>(octave), loud, n % 2 ? 0.4f : -0.4f},
               brighter);
  }
}

void Stab(Song::Track& track, const Chord& chord, int n, Note hit, float width, float brighter) {
  for (int side = -1; side < 2; ++side) {
    // The pitch and pan of the caller's note are overwritten; its start, length and loudness are
    // kept. With n at 1 the three strokes take steps 1, 2 and 3 from left to right.
    hit.midi = chord.Step(n++), hit.pan = width * static_cast<float>(side);
    kBrass.Play(track.sound, hit, brighter);
  }
}

void Sing(Song& song, Song::Track& track, const Analog& sound, const std::string& notes, int from,
          const Manner& manner) {
  // Melody supplies start, length and pitch, and the manner adds the rest. The note is a copy, so
  // the changes stay here.
  song.Melody(notes, from, [&](Note note) {
    note.loud = manner.loud, note.pan = manner.pan;
    sound.Play(track.sound, note, manner.brighter);
  });
}

void Sing(Song& song, Song::Track& track, const Metal& sound, const std::string& notes, int from,
          float loud) {
  song.Melody(notes, from, [&](Note note) { note.loud = loud, sound.Play(track.sound, note); });
}

void Swell(Song& song, int bar, int bars) {
  auto& wind = song.On("wind", {.level = -29, .room = 0.2f});
  Rise(wind.sound, static_cast<float>(bar) * song.bar, static_cast<float>(bars) * song.bar);
}

// The tracks are kept as references, so they must stay in place while the song gets further ones.
Kit::Kit(Song& song, const std::string& kick, const std::string& drum)
    : song(song),
      low(Frequency(static_cast<float>(Pitch(kick)))),
      tone(Frequency(static_cast<float>(Pitch(drum)))),
      snare(song.On("snare", {.level = -22, .room = 0.16f})),
      hats(song.On("hats", {.level = -29})),
      toms(song.On("toms", {.level = -27, .room = 0.2f})),
      crash(song.On("crash", {.level = -30, .room = 0.25f})) {
  song.On("kick").level = -19;
}

void Kit::Kicks(const std::string& steps, int from, int to) {
  // Soft strokes are lifted: a loudness of 0.5 becomes 0.85, and 1 stays 1.
  song.Beat(steps, from, to, [&](float at, float loud) { song.KickAt(at, 0.7f + 0.3f * loud, low); });
}

void Kit::Snares(const std::string& steps, int from, int to, bool clap) {
  song.Beat(steps, from, to, [&](float at, float loud) {
    Snare(snare.sound, at, loud, tone);
    // Only strokes of full loudness get the clap, so the soft ones between stay light.
    if (clap && loud == 1) Clap(snare.sound, at, 0.6f);
  });
}

void Kit::Hats(const std::string& steps, int from, int to) {
  song.Beat(steps, from, to,
            [&](float at, float loud) { Hat(hats.sound, at, loud, loud == 1 ? 0.075f : 0.03f, 0.25f); });
}

// Starts at half the bar. Eight strokes make sixteenths there, two on each of the four falling
// toms, moving from right to left and growing louder. It takes at least two strokes, as their
// number less one divides.
void Kit::Fill(const std::vector<int>& bars, int strokes) {
  constexpr float kPitches[4] = {52, 48, 45, 41};
  for (const int bar : bars) {
    const float from = static_cast<float>(bar) * song.bar + song.bar / 2;
    for (int n = 0; n < strokes; ++n) {
      const float way = static_cast<float>(n) / static_cast<float>(strokes - 1);
      const float at = from + static_cast<float>(n) * song.bar / static_cast<float>(2 * strokes);
      Tom(toms.sound, at, 0.6f + 0.4f * way, kPitches[n * 4 / strokes], 0.6f - 1.2f * way);
      // The snare joins in the later half: with eight strokes from the fifth on, at 0.47, 0.59,
      // 0.71 and 0.83.
      if (way > 0.5f) Snare(snare.sound, at, 0.35f + 0.12f * static_cast<float>(n - strokes / 2 + 1), tone);
    }
  }
}

void Kit::Open(const std::vector<int>& bars) {
  for (const int bar : bars) Crash(crash.sound, static_cast<float>(bar) * song.bar);
}

void Kit::Booms(const std::vector<int>& bars, float level) {
  auto& boom = song.On("boom", {.level = level});
  for (const int bar : bars) Boom(boom.sound, static_cast<float>(bar) * song.bar);
}

}  // namespace synth
