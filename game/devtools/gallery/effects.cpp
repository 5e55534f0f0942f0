// The page of effects: all of assets/templates/effects, again and again.
#include "engine/asset/assets.h"
#include "engine/object/game.h"
#include "engine/particles/effect.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

class EffectSheet : public Component {
 public:
  TemplateRef sample;
  std::string folder = "effects";
  float pause = 0.3f;
  float scale = 0.6f;
  OrderedMap<std::string, float> scales;  // of those that need another one

  void Start() override {
    for (const std::string& key : AssetKeys<Template>(folder)) {
      if (!key.ends_with("/base")) Run(Show(key));
    }
  }

 private:
  // One that would go on for ever is stopped after a while.
  Routine Show(std::string key) {
    SceneObject& cell = Clone(*sample, {.parent = object});
    const std::string name = key.substr(key.rfind('/') + 1);
    cell.FindBelow("Caption")->Get<Label>()->SetText(name);
    SceneObject& place = *cell.FindBelow("Show");
    const float* own = scales.Find(name);
    place.SetScale(own ? *own : scale);
    SceneObject& made = Clone(Templates::Get().Read(key), {.parent = &place, .active = false});
    const Ref<Effect> effect = made.Get<Effect>();
    co_await Seconds(App().showRandom.Range(0.f, 1.f));
    while (effect) {
      effect->object->SetActive(true);
      const double began = Time().time;
      co_await Until([&] { return !effect->object->IsActive() || Time().time > began + 3; });
      effect->Stop();
      co_await Until([&] { return !effect->object->IsActive(); });
      co_await Seconds(pause);
    }
  }
};
DESCRIBE(EffectSheet, sample, folder, pause, scale, scales);

}  // namespace game
