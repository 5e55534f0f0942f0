// The page of sounds.
#include <filesystem>

#include "engine/object/game.h"
#include "engine/sound/cue.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/touch.h"

namespace game {

using namespace engine;

// A key for each sound, which fills as it plays. Long ones are music and fade into each other.
class SoundBoard : public Component {
 public:
  // A sound of exactly this length still counts as an effect.
  static constexpr float kMusicFrom = 10;  // seconds
  TemplateRef key;
  Ref<SceneObject> effects, music;
  Cue set;  // one of several, by chance
  Ref<Slider> sfx, bgm, ui;

  void Created() override {
    std::vector<std::string> names;
    // The keys come from the folder itself, so a new .ogg file gets one without a change here.
    // Other files are passed over.
    for (const auto& file : std::filesystem::directory_iterator(App().options.assets + "/sounds")) {
      if (file.path().extension() == ".ogg") names.push_back(file.path().stem().string());
    }
    // A directory is listed in no particular order; sorting gives the keys the same places on
    // every device.
    std::sort(names.begin(), names.end());
    for (const std::string& name : names) AddKey(name, Audio().Length(name) > kMusicFrom);
  }
  void Start() override {
    // The order must be that of SoundGroup, because the index is cast to it. Otherwise a slider
    // would show and change the level of another group.
    Slider* const sliders[] = {sfx.Get(), bgm.Get(), ui.Get()};
    for (int group = 0; group < 3; ++group) {
      // The level is shown before the listener is added, so showing it can't count as a change by
      // the visitor.
      sliders[group]->Show(Audio().Level(static_cast<SoundGroup>(group)));
      sliders[group]->onChange.Add(this, [group](float decibels) {
        // The lowest stretch of the slider means silence: -39 becomes -80, while -38 stays as it
        // is.
        Audio().SetLevel(static_cast<SoundGroup>(group), decibels <= -39 ? -80 : decibels);
      });
    }
  }
  void Update() override {
    for (const Key& one : keys) {
      // This is null once the sound has ended, and the key is then drawn empty.
      const Voice* voice = one.voice.Get();
      const float length = Audio().Length(one.clip);
      // Repeat wraps the time of a looping sound: 7.5 seconds into a clip of 3 gives 1.5, so the
      // key is half full.
      one.fill->SetFilled(voice ? Clamp01(Repeat(voice->Time(), length) / length) : 0);
    }
  }
  void Disabled() override {
    Audio().Music("");
    // The pause would otherwise outlast the page and keep the next one silent.
    paused.End();
    for (const Key& one : keys) {
      if (one.voice) one.voice->Stop(0.2f);
    }
  }

  void PlaySet() { Audio().Play(set); }
  void Pause() {
    // The token itself tells whether this page has asked for a pause, so no separate flag can
    // disagree with it.
    if (paused) {
      paused.End();
    } else {
      paused = Audio().paused.Ask();
    }
  }
  // The engine's hum goes on until it is called again.
  void Loop() {
    // A hum that is already fading out counts as off, so a press during the fade starts a new one.
    if (loop && !loop->Stops()) return loop->Stop(0.4f);
    loop = Audio().Play("engine", {.volume = 2, .fade = 0.4f, .loop = true});
    for (Key& one : keys) {
      // The engine's own key gets the voice too, so it fills while the hum goes on.
      if (one.clip == "engine") one.voice = loop;
    }
  }

 private:
  struct Key {
    Name clip;
    Image* fill;  // below this object
    Ref<Voice> voice;
  };
  void AddKey(const std::string& name, bool isMusic) {
    SceneObject& made = Clone(*key, {.parent = isMusic ? music.Get() : effects.Get()});
    made.FindBelow("Name")->Get<Label>()->SetText(name);
    const size_t index = keys.size();
    keys.push_back({name, made.FindBelow("Fill")->Get<Image>(), {}});
    // The listener keeps an index and not a reference, because keys grows with each AddKey and may
    // move its elements.
    made.Get<TouchEvents>()->onPress.Add(this, [this, index, isMusic] {
      Key& one = keys[index];
      if (isMusic) {
        Audio().Music(Audio().music && Audio().music->clip == one.clip ? Name() : one.clip);
        // Read after the call above, so the key follows the music that was just chosen.
        one.voice = Audio().music;
      } else {
        one.voice = Audio().Play(one.clip, {.gap = 0.05f});
      }
    });
  }

  std::vector<Key> keys;
  Ref<Voice> loop;
  Token paused;
};
DESCRIBE(SoundBoard, key, effects, music, set, sfx, bgm, ui, PlaySet, Pause, Loop);

}  // namespace game
