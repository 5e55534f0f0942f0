// A piece of music that goes round: tracks on a grid of beats, mixed into a loop without a seam.
#pragma once

#include <functional>
#include <map>
#include <sstream>

#include "tools/sound/instruments.h"

namespace synth {

// "Dm7", "Gmaj9", "A/C#": its notes from the root in the octave of middle C, and its bass two octaves below.
struct Chord {
  std::vector<int> notes;
  int bass;
  explicit Chord(const std::string& name);
  // Its n-th note upwards, going on in higher octaves.
  float Step(int n) const;
};

// "F#5" is 78.
int Pitch(const std::string& name);

class Song {
 public:
  Song(float beatsPerMinute, int bars, int beatsPerBar = 4);

  const int bars;
  const float beat, bar;  // seconds
  int higher = 0;         // half steps by which chords and melodies are moved from here on: another key

  // What becomes of a track in the mix.
  struct Place {
    float level = -24;  // LUFS in the mix, however loud its instruments are
    float room = 0, echo = 0;
    float ducks = 0;  // how far it gives way to each kick
    float above = 0;  // Hz: nothing below
  };
  struct Track : Place {
    Stereo sound;
    std::vector<float> voices;  // where the last held chord stands
  };
  Track& On(const std::string& name);
  Track& On(const std::string& name, const Place& place);

  // For each bar from one to before another, with its chord of the row; they go round. Basses take the
  // nearest way.
  void Chords(const std::string& row, int from, int to,
              const std::function<void(int bar, float at, const Chord& chord)>& play);
  // Notes and their beats: "E5 1.5 - .5 | G5 2". Bars are only for the reader.
  void Melody(const std::string& notes, int from, const std::function<void(Note note)>& play);
  // A bar's steps as text: 'X' loud, 'x' softer, others rest.
  void Beat(const std::string& steps, int from, int to,
            const std::function<void(float at, float loud)>& strike);
  void KickAt(float at, float loud = 1, float low = 46, float punch = 1);

  Stereo Mix(float roomSeconds);

 private:
  static constexpr float kTail = 6;  // what rings on after the end sounds into the beginning
  float length;
  std::map<std::string, Track> tracks;
  std::vector<float> kicks;
};

}  // namespace synth
