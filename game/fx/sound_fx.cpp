/*
 * Plays the sounds that battle objects carry in their data, by way of SoundManager. A
 * SoundFxToPlay waits out its delay, then prefers its random list to its single name. The
 * functions at the end let data give such a sound as a bare name or as an object.
 */
#include "game/fx/sound_fx.h"

#include "engine/ui/button.h"
#include "game/core/time/wait_for_second_cache.h"

namespace game {

DESCRIBE(SoundFxToPlay, sound, randomSounds, volume, delayDuplicate, delay);
DESCRIBE(SoundFxGroup, sounds);
DESCRIBE(SfxPlayer, sounds, PlaySound);
DESCRIBE(SoundClip, audioDie);
DESCRIBE(KtPlaySfxWhenEnable, sfx, volume, counter, delay);

void SoundFxToPlay::PlaySound() const {
  if (delay > 0) {
    // The copy makes the delayed call independent of this object's life. Its delay is zeroed so
    // that the call plays instead of waiting again.
    SoundFxToPlay later = *this;
    later.delay = 0;
    CoroutineUtils::PlayCoroutine([later] { later.PlaySound(); }, delay);
  } else if (!randomSounds.empty()) {
    SoundManager::PlaySoundFx(randomSounds, volume, delayDuplicate);
  } else {
    SoundManager::PlaySoundFx(sound, volume, delayDuplicate);
  }
}

// A sound for the click of the button beside it, besides the one that all buttons have. None by default.
class SoundClickBtn : public engine::Component {
 public:
  engine::Ref<engine::Button> btn;
  SoundFxToPlay sfx;

  void PlaySound() { sfx.PlaySound(); }
  void Created() override {
    btn = Get<engine::Button>();
    btn->onClick.Add(this, &SoundClickBtn::PlaySound);
  }
};
DESCRIBE(SoundClickBtn, sfx);

Routine KtPlaySfxWhenEnable::Play() {
  if (delay > 0) co_await engine::Seconds(delay);
  co_await SoundManager::PlayOneShotNumber(sfx, volume, counter);
}

}  // namespace game

void engine::Value<game::SoundFxToPlay>::Read(game::SoundFxToPlay& to, const Json& from, Reading& reading) {
  if (from.IsText()) {
    // The reset also empties randomSounds, which would otherwise win over the name just read.
    to = {};
    to.sound = from.Text();
  } else {
    ReadFields(ClassOf<game::SoundFxToPlay>(), &to, from, reading);
  }
}
engine::Json engine::Value<game::SoundFxToPlay>::Write(const game::SoundFxToPlay& from) {
  return WriteFields(ClassOf<game::SoundFxToPlay>(), &from);
}
