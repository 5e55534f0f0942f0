// The game's sounds by the names that designers use, and the player's two switches for them.
//
//   SoundManager::PlaySoundFx("EnemyDie", 0.8f, 0.05f);     volume, minimum seconds between two of them
//   SoundManager::PlayMusic("BossBattle1", true);
//   Run(SoundManager::PlayOneShotNumber("eGem", 1, 3));     three times, as long as this component runs
//
// assets/config/sounds/ROOM.json say what each name plays; the name of a clip in assets/sounds serves as
// well. An unknown name plays nothing. shots.json keeps volleys of many shooters from adding up to noise.
#pragma once

#include "engine/object/game.h"
#include "engine/sound/cue.h"

namespace game {

using engine::Name;
using engine::Routine;

struct SoundNames {
  engine::OrderedMap<std::string, engine::Cue> sounds;
};

class SoundManager {
 public:
  static constexpr float kMaxBgmMixerVolume = -2;  // the music's level, in decibels

  // Applies the stored switches, before anything is heard.
  static void Setup() { All(); }

  // --- Switches: 1 on, 0 off ---
  static int GetSoundPref() { return engine::Prefs().Int("Sound", 1); }
  static int GetMusicPref() { return engine::Prefs().Int("Music", 1); }
  static void SetSoundPref(int value, bool save = true);
  static void SetMusicPref(int value);
  static float SfxVolume() { return All().sfxVolume; }
  static void SetSfxVolume(float to);  // 0 to 1, beside the switch
  // Raised with the new value when sound is switched on or off, for components that play their own loops.
  static engine::Event<int>& OnChangeVolumeSfxSource() { return All().switched; }

  // --- Music ---
  static void PlayMusic(Name name, bool isLoop);
  static void PlayMenuMusicBg();  // the one that plays goes on
  static void PlayGameplayMusic(Name butNot = {});
  static void PlayBossMusic();
  static void PlayNextGameplayMusic() { PlayGameplayMusic(All().gameplayPiece); }  // another than before
  static void StopMusic();
  // The end screen's piece. Behind it the battle goes on unheard, until its scene is left.
  static void PlayEndOfBattle(bool won);

  // --- Effects. `dupDelay`: minimum seconds between two plays of the same clip ---
  static void PlaySoundFx(Name name, float volume = 1, float dupDelay = 0) {
    if (All().isSfxOn) Play(name, volume, dupDelay, engine::SoundGroup::SFX);
  }
  static void PlaySoundFx(const std::vector<Name>& oneOf, float volume = 1, float dupDelay = 0);
  static void PlayOneShot(Name name, float volume = 1, float dupDelay = 0) {
    PlaySoundFx(name, volume, dupDelay);
  }
  static void PlayShipHitSFX();
  static void StopSoundFx();

  // Routines that repeat a sound; the caller runs them, and they stop with it. Without `every` the plays
  // follow each other; with it there is at least one. Within `dupDelay` of another play they do nothing.
  static Routine PlayOneShotNumber(Name name, float volume, int number, float every = -1, float dupDelay = 0);
  static Routine PlayOneShotInTime(Name name, float duration, float volume = 1, float dupDelay = 0);

  // --- Interface. One sound at a time, unless it is a one-shot ---
  static void PlaySoundUI(Name name, bool isLoop = false, bool isOneShot = false, float dupDelay = 0);
  static void PlaySound(Name name) { PlaySoundUI(name, false, true); }
  static void StopSoundUI();

  static void StopAllSound();
  static float Length(Name name);  // in seconds; 0 for what is unknown

 private:
  struct State : engine::Service<State> {
    bool isSfxOn = true;
    float sfxVolume = 1;
    bool isBattleOver = false;
    Name gameplayPiece;
    engine::Event<int> switched;
    engine::Ref<engine::Voice> jingle, ui;
    std::unordered_map<std::string, engine::Cue> found;  // cache by name; lookup only
  };
  static State& All();
  static const engine::Cue& Find(Name name);
  static engine::Ref<engine::Voice> Play(Name name, float volume, float dupDelay, engine::SoundGroup group,
                                         bool loop = false);
  static void ApplySound();
  static void ApplyMusic(bool on);
};

}  // namespace game
