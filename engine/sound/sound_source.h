// Sounds that belong to an object: a clip of its own, often a loop, and one-shots on top. They stop when it
// is disabled or destroyed.
#pragma once

#include "engine/sound/sounds.h"
#include "engine/tween/property.h"

namespace engine {

class SoundSource : public Component {
 public:
  Name clip;
  float volume = 1;  // of all it plays; may be changed at any time
  bool loop = false;
  bool playsAtOnce = false;  // whenever it is switched on
  float fade = 0;            // fade-in and fade-out of its own clip, in seconds
  SoundGroup group = SoundGroup::SFX;

  void Play();  // its own clip, from the start
  void Stop();  // cuts all it plays
  void FadeOut() { End(fade); }
  Ref<Voice> PlayOnce(Name clip, float volume = 1);
  bool IsPlaying() const { return own && !own->Stops(); }  // its own clip
  float Length() const { return Audio().Length(clip); }

  void Enabled() override {
    if (playsAtOnce) Play();
  }
  void Disabled() override { Stop(); }

 private:
  void End(float fade);
  Ref<Voice> own;
};

// For tweens: Tween(Audio().music).To(kVoiceVolume, 0.3f, 0.5f).
inline const Property<SoundSource, float> kSourceVolume{
    "volume", [](SoundSource& source) { return source.volume; },
    [](SoundSource& source, float to) { source.volume = to; }};
inline const Property<Voice, float> kVoiceVolume{"volume", [](Voice& voice) { return voice.volume; },
                                                 [](Voice& voice, float to) { voice.volume = to; }};

}  // namespace engine
