// The band that plays all the music: its sounds, its drums and how it plays a chord.
#pragma once

#include "tools/sound/song.h"

namespace synth {

constexpr Analog kPad{.voices = 3,
                      .detune = 16,
                      .loudness = {0.9f, 2, 0.85f, 1.8f},
                      .cutoff = 900,
                      .opens = 0.5f,
                      .closes = 3,
                      .resonance = 0.1f};
constexpr Analog kStrings{.voices = 3,
                          .detune = 14,
                          .loudness = {0.12f, 1, 0.8f, 0.5f},
                          .cutoff = 1500,
                          .opens = 0.4f,
                          .closes = 1,
                          .resonance = 0.1f,
                          .vibrato = 6};
constexpr Analog kPluck{.voices = 2,
                        .detune = 9,
                        .loudness = {0.002f, 0.22f, 0.05f, 0.12f},
                        .cutoff = 700,
                        .opens = 2.6f,
                        .closes = 0.12f,
                        .resonance = 0.35f};
constexpr Analog kBass{.voices = 2,
                       .detune = 7,
                       .width = 0.15f,
                       .sub = 0.7f,
                       .loudness = {0.003f, 0.25f, 0.55f, 0.05f},
                       .cutoff = 900,
                       .opens = 2.2f,
                       .closes = 0.12f,
                       .resonance = 0.35f,
                       .drive = 1.2f};
constexpr Analog kDeep{.voices = 1,
                       .width = 0,
                       .sub = 1,
                       .loudness = {0.05f, 1.5f, 0.7f, 0.5f},
                       .cutoff = 500,
                       .opens = 0.5f,
                       .resonance = 0};
constexpr Analog kLead{.voices = 3,
                       .detune = 13,
                       .width = 0.6f,
                       .loudness = {0.012f, 0.5f, 0.72f, 0.16f},
                       .cutoff = 3200,
                       .opens = 1,
                       .closes = 0.25f,
                       .resonance = 0.2f,
                       .vibrato = 14};
constexpr Analog kReed{.voices = 2,
                       .detune = 8,
                       .width = 0.5f,
                       .pulse = 0.32f,
                       .loudness = {0.015f, 0.5f, 0.7f, 0.14f},
                       .cutoff = 2600,
                       .opens = 1,
                       .closes = 0.2f,
                       .resonance = 0.2f,
                       .vibrato = 12};
constexpr Analog kBrass{.voices = 3,
                        .detune = 12,
                        .loudness = {0.03f, 0.3f, 0.6f, 0.12f},
                        .cutoff = 900,
                        .opens = 1.9f,
                        .closes = 0.3f,
                        .resonance = 0.12f,
                        .drive = 1.1f};
constexpr Metal kBell{
    .ratio = 3.5f, .bend = 1.6f, .bendFades = 0.25f, .second = 2, .loudness = {0.003f, 1.7f, 0, 1.4f}};
constexpr Metal kKeys{
    .ratio = 1, .bend = 1.3f, .bendFades = 0.5f, .second = 3, .loudness = {0.004f, 1.6f, 0.05f, 0.5f}};

// Holds a chord, spread over both sides. Each voice goes on to the note that is nearest to its last one.
void Hold(Song::Track& track, const Analog& sound, const Chord& chord, float at, float held,
          float brighter = 1, int notes = 4);

// Runs through the chord's notes in the order of `steps`, one each sixteenth (or whatever divides the bar).
void Run(Song& song, Stereo& track, const Analog& sound, const std::vector<int>& steps, int bar,
         const Chord& chord, float brighter, int octave = 0);
constexpr int kRest = -99;

// A chord's brass stroke: three of its notes from the n-th on, spread over both sides. `hit` needs no pitch.
void Stab(Song::Track& track, const Chord& chord, int n, Note hit, float width, float brighter);

// A melody, as Song::Melody reads it.
struct Manner {
  float brighter = 1, loud = 1, pan = 0;
};
void Sing(Song& song, Song::Track& track, const Analog& sound, const std::string& notes, int from,
          const Manner& manner = {});
void Sing(Song& song, Song::Track& track, const Metal& sound, const std::string& notes, int from,
          float loud = 1);

// Wind that climbs through some bars towards a new part.
void Swell(Song& song, int bar, int bars);

// Drums that most of a battle's bars share.
struct Kit {
  Song& song;
  const float low, tone;  // what kick and snare are tuned to: a note of the key
  Song::Track &snare, &hats, &toms, &crash;

  Kit(Song& song, const std::string& kick, const std::string& drum);
  void Kicks(const std::string& steps, int from, int to);
  void Snares(const std::string& steps, int from, int to, bool clap = true);
  void Hats(const std::string& steps, int from, int to);
  void Fill(const std::vector<int>& bars, int strokes = 8);  // their second half leads into the next
  void Open(const std::vector<int>& bars);                   // with a crash
  void Booms(const std::vector<int>& bars, float level = -24);
};

}  // namespace synth
