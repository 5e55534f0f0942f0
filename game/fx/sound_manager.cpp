/*
 * Plays effects, interface sounds and music by name, and sets the levels of their groups. All()
 * makes the shared State at first use and applies the saved settings. Find turns a name into a
 * Cue, and Play adjusts a copy of it and hands that to the audio engine. Once a battle has ended,
 * `isBattleOver` mutes the effects and refuses new music until the scene is left.
 */
#include "game/fx/sound_manager.h"

#include "engine/asset/config.h"
#include "engine/file/files.h"
#include "engine/value/log.h"
#include "game/core/util/numbers.h"

namespace game {

using engine::App;
using engine::Audio;
using engine::Cue;
using engine::SoundGroup;

DESCRIBE(SoundNames, sounds);

namespace {

constexpr float kSilent = -80, kMusicVolume = 0.75f, kFade = 0.8f;

}  // namespace

SoundManager::State& SoundManager::All() {
  if (State::Exists()) return State::Get();
  // The State has to exist before ApplySound, which reads it through State::Get and not through
  // All().
  State& made = App().Add<State>();
  made.isSfxOn = GetSoundPref();
  ApplySound();
  ApplyMusic(GetMusicPref());
  App().scenes.leaving.Add(&made, [](const std::string&) {
    State::Get().isBattleOver = false;
    ApplySound();
  });
  return made;
}

// Its entry in a room's list, or the clip of that name.
const Cue& SoundManager::Find(Name name) {
  auto& cues = All().found;
  // The lists are read at the first lookup. Of two entries with the same name the first one stays.
  if (cues.empty()) {
    for (const SoundNames* room : engine::ConfigsIn<SoundNames>("sounds")) {
      for (const auto& [key, cue] : room->sounds) {
        if (!cues.try_emplace(key, cue).second) engine::LogWarning("the sound '" + key + "' is listed twice");
      }
    }
  }
  // A name that is not listed gets an entry even if it has no file. It then stays an empty cue,
  // and the file is not looked for again.
  const auto [found, isNew] = cues.try_emplace(name.Text());
  if (isNew && engine::FileExists(App().options.assets + "/sounds/" + name.Text() + ".ogg"))
    found->second.clips = {name};
  return found->second;
}

void SoundManager::ApplySound() {
  const State& state = State::Get();
  // The volume maps linearly to the level: 1 gives 0, 0.5 gives -40, and 0 gives -80, the same as
  // switched off.
  const float level = state.isSfxOn ? 80 * state.sfxVolume + kSilent : kSilent;
  Audio().SetLevel(SoundGroup::SFX, state.isBattleOver ? kSilent : level);
  Audio().SetLevel(SoundGroup::UI, level);
}

void SoundManager::ApplyMusic(bool on) {
  Audio().SetLevel(SoundGroup::BGM, on ? kMaxBgmMixerVolume : kSilent);
}

void SoundManager::SetSoundPref(int value, bool save) {
  State& state = All();
  state.isSfxOn = value;
  ApplySound();
  // Without `save` the change holds for this State but does not reach the preferences.
  if (save) engine::Prefs().Set("Sound", value);
  state.switched.Raise(value);
}

void SoundManager::SetMusicPref(int value) {
  // Called for its effect: if the State were first made after ApplyMusic, it would put the stored
  // setting over the new one.
  All();
  ApplyMusic(value);
  engine::Prefs().Set("Music", value);
}

void SoundManager::SetSfxVolume(float to) {
  All().sfxVolume = engine::Clamp01(to);
  ApplySound();
}

engine::Ref<engine::Voice> SoundManager::Play(Name name, float volume, float dupDelay, SoundGroup group,
                                              bool loop) {
  // A copy, so that the changes below do not pile up in the stored cue.
  Cue cue = Find(name);
  if (!cue) return {};
  cue.volume *= volume;
  // A caller can lengthen the cue's own gap but not shorten it: 0.1 with a dupDelay of 0.25 gives
  // 0.25.
  cue.gap = std::max(cue.gap, dupDelay);
  cue.group = group;
  cue.loop = loop;
  return Audio().Play(cue);
}

void SoundManager::PlayMusic(Name name, bool isLoop) {
  const Cue& cue = Find(name);
  // Checked before StopMusic, so a refused or unknown piece leaves the current music running.
  if (!cue || All().isBattleOver) return;
  StopMusic();
  if (isLoop) {
    Audio().Music(cue.clips.front(), kFade);
    if (Audio().music) Audio().music->volume = kMusicVolume * cue.volume;
  } else {
    // Kept in the State because a jingle is an ordinary voice, which StopMusic has to stop
    // separately.
    All().jingle = Play(name, kMusicVolume, 0, SoundGroup::BGM);
  }
}

// By chance for show: which piece plays changes no battle.
void SoundManager::PlayMenuMusicBg() {
  const engine::Voice* now = Audio().music.Get();
  const auto plays = [now](Name name) {
    // A piece that is already stopping does not count as playing, so the menu music is started
    // again in that case.
    return now && !now->Stops() && now->clip == Find(name).clips.front();
  };
  if (!plays("Menu1") && !plays("Menu2")) PlayMusic(App().showRandom.Chance(0.5f) ? "Menu1" : "Menu2", true);
}
void SoundManager::PlayBossMusic() {
  PlayMusic(App().showRandom.Chance(0.5f) ? "BossBattle1" : "BossBattle2", true);
}
void SoundManager::PlayGameplayMusic(Name butNot) {
  // "Gameplay1" fills two of four places and so comes up half the time. With three different
  // names, the loop below can always find one other than `butNot`.
  static const Name kPieces[] = {"Gameplay1", "Gameplay1", "Gameplay3", "Gameplay4"};
  do All().gameplayPiece = kPieces[App().showRandom.Below(4)];
  while (All().gameplayPiece == butNot);
  PlayMusic(All().gameplayPiece, true);
}

void SoundManager::StopMusic() {
  State& state = All();
  Audio().Music({}, kFade);
  if (state.jingle) state.jingle->Stop(0.3f);
}

void SoundManager::PlayEndOfBattle(bool won) {
  // The jingle has to start before the flag is set, since PlayMusic refuses everything afterwards.
  PlayMusic(won ? "Victory1" : "Defeat1", false);
  All().isBattleOver = true;
  ApplySound();
}

void SoundManager::PlaySoundFx(const std::vector<Name>& oneOf, float volume, float dupDelay) {
  if (!oneOf.empty()) PlaySoundFx(App().showRandom.Pick(oneOf), volume, dupDelay);
}

void SoundManager::PlayShipHitSFX() { PlaySoundFx(std::vector<Name>{"Hit1", "Hit"}); }

void SoundManager::StopSoundFx() { Audio().StopAll(SoundGroup::SFX); }

Routine SoundManager::PlayOneShotNumber(Name name, float volume, int number, float every, float dupDelay) {
  // A negative `every` means one after the other, by the clip's length; `number` is then taken as
  // it is, so 0 plays nothing. Otherwise it plays at least once.
  if (every < 0) {
    every = Length(name);
  } else {
    number = std::max(number, 1);
  }
  // The first play happens in this condition. If it yields no voice, there are no repeats either.
  if (number < 1 || !All().isSfxOn || !Play(name, volume, dupDelay, SoundGroup::SFX)) co_return;
  for (int i = 1; i < number; ++i) {
    co_await engine::Seconds(every);
    PlaySoundFx(name, volume);
  }
}

// They overlap a little, so that they sound as one.
Routine SoundManager::PlayOneShotInTime(Name name, float duration, float volume, float dupDelay) {
  const float length = Length(name);
  // A clip of 1 second for a duration of 3 gives 4 plays, 0.75 seconds apart, which end at 3.25. A
  // length of 0 is kept out of the division.
  const int number = length > 0 ? Rounded(duration / length) + 1 : 0;
  // The lower bound of 0 matters for clips under 0.25 seconds: a negative interval would be read
  // as the clip's length.
  return PlayOneShotNumber(name, volume, number, std::max(0.f, length - 0.25f), dupDelay);
}

void SoundManager::PlaySoundUI(Name name, bool isLoop, bool isOneShot, float dupDelay) {
  const engine::Ref<engine::Voice> playing = Play(name, 1, dupDelay, SoundGroup::UI, isLoop && !isOneShot);
  // If the new sound is refused, the old one goes on. A one-shot is not remembered, so StopSoundUI
  // does not end it.
  if (!playing || isOneShot) return;
  StopSoundUI();
  All().ui = playing;
}

void SoundManager::StopSoundUI() {
  if (All().ui) All().ui->Stop(0.05f);
}

void SoundManager::StopAllSound() {
  StopMusic();
  StopSoundFx();
  Audio().StopAll(SoundGroup::UI);
}

float SoundManager::Length(Name name) {
  const Cue& cue = Find(name);
  return cue ? Audio().Length(cue.clips.front()) : 0;
}

}  // namespace game
