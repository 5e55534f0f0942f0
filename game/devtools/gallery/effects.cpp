// The page of effects: all of assets/templates/effects, again and again.
#include "engine/asset/assets.h"
#include "engine/object/game.h"
#include "engine/particles/effect.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/fx/looks/colors.h"
#include "game/fx/looks/line_appear.h"
#include "game/fx/looks/particle_settings.h"

namespace game {

using namespace engine;

// Plays effects and looks in endless loops so that they can be watched. EffectSheet starts one
// routine for each template in its folder that is not a base; the routine builds a captioned cell,
// finds out how long the effect lasts and then replays it. LooksShow needs no cells: a single loop
// calls the components below its object every two seconds and switches between two palette colors.
class EffectSheet : public Component {
 public:
  TemplateRef sample;
  std::string folder = "effects";
  float pause = 0.7f;
  float scale = 0.6f;
  OrderedMap<std::string, float> scales;  // of those that need another one

  void Start() override {
    for (const std::string& key : AssetKeys<Template>(folder)) {
      if (!key.ends_with("/base")) Run(Show(key));
    }
  }

 private:
  // The key is taken by value because the routine goes on after the loop in Start has left its
  // string behind.
  Routine Show(std::string key) {
    SceneObject& cell = Clone(*sample, {.parent = object});
    const std::string name = key.substr(key.rfind('/') + 1);
    cell.FindBelow("Caption")->Get<Label>()->SetText(name);
    SceneObject& place = *cell.FindBelow("Show");
    const float* own = scales.Find(name);
    place.SetScale(own ? *own : scale);
    // Made inactive, so that nothing plays before the random wait below is over.
    SceneObject& made = Clone(Templates::Get().Read(key), {.parent = &place, .active = false});
    Effect& effect = *made.Get<Effect>();
    // The same object is played again each round, so it must not go off when a run ends.
    effect.switchesOff = false;
    float seconds = 0;
    // The longest emitter sets the round: with emitters of 0.5 and 2 seconds and a pause of 0.7,
    // the effect starts anew every 2.7 seconds.
    for (const ParticleEmitter* emitter : effect.Emitters()) seconds = std::max(seconds, emitter->seconds);
    // A random start keeps the cells from all going off at the same moment.
    co_await Seconds(App().showRandom.Range(0.f, pause));
    made.SetActive(true);
    while (true) {
      co_await Seconds(seconds + pause);
      effect.Play();
    }
  }
};
DESCRIBE(EffectSheet, sample, folder, pause, scale, scales);

// Sets off, again and again, those components on its page that wait for a call.
class LooksShow : public engine::Component {
 public:
  void Start() override { Run(Repeat()); }

 private:
  engine::Routine Repeat() {
    for (bool isGold = true;; isGold = !isGold) {
      object->GetBelow<KtSetMainColor>()->Setup(engine::Palette::Of(isGold ? "coin" : "accent"));
      object->GetBelow<KtSetPSDuration>(true)->SetDuration(1, true);
      object->GetBelow<LineRendererAppearAnim>()->Appear();
      engine::SceneObject& mark = *object->GetBelow<NotiChangeColorRedWhite>(true)->object;
      mark.Get<engine::Frame>()->SetAnchoredPosition({70, 90});
      mark.SetActive(true);
      co_await engine::Seconds(2);
    }
  }
};
DESCRIBE(LooksShow);

}  // namespace game
