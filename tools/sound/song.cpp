/*
 * Turns text for chords, melodies and beats into timed calls, and mixes what was played into one
 * loop. The caller's functions get times in seconds and write into the buffers that On hands out.
 * KickAt also notes its times, by which Mix lowers other tracks. Mix filters and scales the tracks
 * in place, so it comes after all playing.
 */
#include "tools/sound/song.h"

#include <stdexcept>

namespace synth {

// Takes a capital from A to G, any number of # or b, then an octave; without one it is the octave
// from 60. "F#5" is 5 + 1 + 6 * 12 = 78.
int Pitch(const std::string& name) {
  constexpr int kSteps[7] = {9, 11, 0, 2, 4, 5, 7};  // from A to G
  size_t at = 1;
  int pitch = kSteps[name.at(0) - 'A'];
  for (; at < name.size() && (name[at] == '#' || name[at] == 'b'); ++at) pitch += name[at] == '#' ? 1 : -1;
  return pitch + (at < name.size() ? (std::stoi(name.substr(at)) + 1) * 12 : 60);
}

Chord::Chord(const std::string& name) {
  static const std::map<std::string, std::vector<int>> kKinds{
      {"", {0, 4, 7}},           {"m", {0, 3, 7}},        {"7", {0, 4, 7, 10}},
      {"m7", {0, 3, 7, 10}},     {"maj7", {0, 4, 7, 11}}, {"maj9", {0, 4, 7, 11, 14}},
      {"m9", {0, 3, 7, 10, 14}}, {"sus4", {0, 5, 7}},     {"sus2", {0, 2, 7}},
      {"add9", {0, 4, 7, 14}},   {"5", {0, 7}},           {"dim", {0, 3, 6}}};
  const size_t slash = name.find('/');
  const std::string upper = name.substr(0, slash);
  const size_t rootEnd = upper.size() > 1 && (upper[1] == '#' || upper[1] == 'b') ? 2 : 1;
  int root = Pitch(upper.substr(0, rootEnd));
  // Roots end up between 55 and 66: "G" comes as 67 and becomes 55, "F#" stays at 66.
  if (root > 66) root -= 12;
  // An unknown kind throws here.
  for (const int step : kKinds.at(upper.substr(rootEnd))) notes.push_back(root + step);
  // The remainder drops the octave, so a bass lies between 36 and 47: for "A/C#", 61 % 12 + 36 =
  // 37.
  bass = (slash == std::string::npos ? root : Pitch(name.substr(slash + 1))) % 12 + 36;
}

float Chord::Step(int n) const {
  const int count = static_cast<int>(notes.size());
  // Rounds down for negative n too, which plain division would not. With three notes, n = -1 gives
  // octave -1 and index 2: the top note, 12 lower.
  const int octave = (n >= 0 ? n : n - count + 1) / count;
  return static_cast<float>(notes[n - octave * count] + 12 * octave);
}

// Members are set in the order the class declares them, and each length needs the one before: at
// 120 beats a minute a beat is 0.5 s, a bar of four 2 s.
Song::Song(float beatsPerMinute, int bars, int beatsPerBar)
    : bars(bars),
      beat(60 / beatsPerMinute),
      bar(beat * static_cast<float>(beatsPerBar)),
      length(bar * static_cast<float>(bars)) {}

Song::Track& Song::On(const std::string& name) {
  Track& track = tracks[name];
  // Only a new track gets its buffer here, with room for the tail. The map keeps references valid
  // when more tracks are added.
  if (track.sound.Size() == 0) track.sound = Stereo(length + kTail);
  return track;
}

Song::Track& Song::On(const std::string& name, const Place& place) {
  Track& track = On(name);
  // Replaces all the mix settings, also those left at their defaults, but keeps the sound and
  // voices.
  static_cast<Place&>(track) = place;
  return track;
}

void Song::Chords(const std::string& row, int from, int to,
                  const std::function<void(int, float, const Chord&)>& play) {
  std::istringstream in(row);
  std::vector<Chord> chords;
  constexpr int kLowest = 31;
  for (std::string name; in >> name;) {
    Chord chord(name);
    for (int& note : chord.notes) note += higher;
    chord.bass = (chord.bass + higher) % 12 + 36;
    const int before = chords.empty() ? kLowest + 12 : chords.back().bass;
    // Drops an octave if the way up is more than 6 and the result is not below 31: after 36, a
    // bass of 45 becomes 33. The first is compared with 43, so it is never lowered.
    if (chord.bass - 12 >= kLowest && chord.bass - before > 6) chord.bass -= 12;
    chords.push_back(chord);
  }
  for (int i = from; i < to; ++i) play(i, static_cast<float>(i) * bar, chords[(i - from) % chords.size()]);
}

void Song::Melody(const std::string& notes, int from, const std::function<void(Note)>& play) {
  std::string plain = notes;
  std::replace(plain.begin(), plain.end(), '|', ' ');
  std::istringstream in(plain);
  float at = static_cast<float>(from) * bar;
  for (std::string name; in >> name;) {
    float beats = 0;
    if (!(in >> beats)) throw std::runtime_error("a note without its length: " + name);
    // Notes sound for 94% of their time, which leaves a small gap, while `at` moves on by all of
    // it, for rests too.
    if (name != "-") play({at, beats * beat * 0.94f, static_cast<float>(Pitch(name) + higher)});
    at += beats * beat;
  }
}

void Song::Beat(const std::string& steps, int from, int to, const std::function<void(float, float)>& strike) {
  for (int i = from; i < to; ++i) {
    for (size_t n = 0; n < steps.size(); ++n) {
      if (steps[n] != 'X' && steps[n] != 'x') continue;
      // The text's length sets the grid, and any other character still takes a step. With 16 steps
      // and bars of 2 s, step 8 of bar 1 falls at 3 s.
      strike((static_cast<float>(i) + static_cast<float>(n) / static_cast<float>(steps.size())) * bar,
             steps[n] == 'X' ? 1.f : 0.55f);
    }
  }
}

void Song::KickAt(float at, float loud, float low, float punch) {
  kicks.push_back(at);
  Kick(On("kick").sound, at, loud, low, punch);
}

Stereo Song::Mix(float roomSeconds) {
  // The loop below walks the kicks once, forwards, so they must be in order.
  std::sort(kicks.begin(), kicks.end());
  Stereo dry(length + kTail), toRoom = dry, toEcho = dry;
  for (auto& [name, track] : tracks) {
    if (track.above > 0) HighPass(track.sound, track.above);
    // Measured after the filter, before the ducking: a track at -30 with level -24 gets 6 dB,
    // about twice the amplitude.
    const float gain = std::pow(10.f, (track.level - Loudness(track.sound)) / 20);
    size_t next = 0;
    float last = -10;
    track.sound.Each([&](float& l, float& r, float t) {
      while (next < kicks.size() && kicks[next] <= t) last = kicks[next++];
      const float since = t - last;
      // The dip sets in over 2.5 ms, so that it doesn't click, then fades with a time constant of
      // 0.11 s. The start value of -10 for `last` means practically no dip before the first kick.
      const float room = 1 - track.ducks * std::exp(-since / 0.11f) * std::min(1.f, since * 400);
      l *= room * gain, r *= room * gain;
    });
    dry.Add(track.sound);
    toRoom.Add(track.sound, track.room);
    toEcho.Add(track.sound, track.echo);
  }
  const Stereo echoes = Echo(toEcho, beat * 0.75f, 0.42f, 3800);
  toRoom.Add(echoes, 0.3f);
  Stereo room = Room(toRoom, roomSeconds);
  HighPass(room, 180);
  dry.Add(echoes), dry.Add(room);
  HighPass(dry, 28);
  // The tail goes on over the beginning, as it will when the loop comes round.
  const size_t end = static_cast<size_t>(std::lround(length * kRate));
  for (size_t i = end; i < dry.Size(); ++i)
    dry.left[i - end] += dry.left[i], dry.right[i - end] += dry.right[i];
  // The tail is already added to the start, so it can be cut off.
  dry.Resize(end);
  return dry;
}

}  // namespace synth
