// Sounds and music.
//
//   Audio().Play("explosion_small", {.volume = 0.8f, .gap = 0.05f});
//   Audio().Music("battle_one", 2);                    cross-fades from what played before
//   Audio().SetLevel(SoundGroup::BGM, -80);            silent
//
// Clips are assets/sounds/NAME.ogg. Without a device, and under a manual clock, all of it goes on as if it
// were heard: sounds last as long and end at the same time. Sounds know real time only: slow motion leaves
// them alone.
#pragma once

#include <unordered_map>

#include "engine/object/game.h"

namespace engine {

class Mixer;
class SoundSource;
struct Clip;
struct Cue;

enum class SoundGroup { SFX, BGM, UI };
ENUM_NAMES(SoundGroup, SFX, BGM, UI);

struct SoundHow {
  float volume = 1;
  float gap = 0;    // minimum seconds between two plays of the same clip
  float delay = 0;  // seconds before it begins
  float fade = 0;   // fade-in, in seconds
  bool loop = false;
  SoundGroup group = SoundGroup::SFX;
};

// A clip that plays. When it has ended, references to it are empty.
class Voice : public Referable {
 public:
  const Name clip;
  float volume;
  bool Loops() const { return loop; }
  float Time() const { return static_cast<float>(time); }  // seconds since it began; below 0 while delayed
  float Gain() const;  // how loud it is now, all levels and fades included
  void Stop(float fade = 0);
  bool Stops() const { return fadeSpeed < 0; }

 private:
  friend class Sounds;
  friend class SoundSource;
  Voice(Clip& file, const SoundHow& how);

  Clip& file;
  Ref<SoundSource> source;
  SoundGroup group;
  bool loop, ended = false;
  double time;
  float faded, fadeSpeed;  // 0 silent to 1
  int channel = -1;
};

class Sounds : public Service<Sounds> {
 public:
  Sounds();
  ~Sounds() override;
  static Sounds& Made() { return Exists() ? Get() : App().Add<Sounds>(); }

  // Null if the clip is within its `gap` or broken. With too many voices the oldest are stopped.
  Ref<Voice> Play(Name clip, const SoundHow& how = {});
  Ref<Voice> Play(const Cue& cue);
  void StopAll(SoundGroup group);

  // Loops one piece of music. Asking for the current piece changes nothing; an empty name fades to silence.
  void Music(Name clip, float fade = 1);
  Ref<Voice> music;

  // In decibels: 0 is full, -80 silent.
  void SetLevel(SoundGroup group, float decibels) { levels[static_cast<int>(group)] = decibels; }
  float Level(SoundGroup group) const { return levels[static_cast<int>(group)]; }

  Block paused;  // pauses all sounds

  float Length(Name clip);  // in seconds
  // Preloads the clip, so that its first play does not stall.
  void Prepare(Name clip);
  int Playing() const { return static_cast<int>(voices.size()); }
  int Playing(Name clip) const;
  int Begun(Name clip);  // how often it was played so far

 private:
  friend class SoundSource;
  Clip& Find(Name clip);
  void Begin(Voice& voice);
  void MakeRoom(const Clip& clip);
  void Tick();
  void Hold();  // pauses the device while anybody asks for it
  void Background(bool on);

  std::unique_ptr<Mixer> mixer;  // none without a device
  std::unordered_map<std::string, std::unique_ptr<Clip>> clips;
  std::vector<std::unique_ptr<Voice>> voices;  // oldest first
  float levels[3] = {0, 0, 0};
  double now = 0, lastReal = 0;
  bool standing = false;
  Token background;
};

inline Sounds& Audio() { return Sounds::Made(); }

}  // namespace engine
