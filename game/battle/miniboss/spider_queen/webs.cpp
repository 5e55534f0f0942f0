/*
 * Three pieces of the web show. A web eases a pinch in its drawer's material towards an effector.
 * The spawner clones webs at a spawn point, gives each the effector and keeps a reference to it,
 * so that ClearSpawnedWebs can tear them and its own end can destroy them. Separately, the
 * footfall components listen to a skeleton and show an effect for the leg whose event has come.
 */
#include "game/battle/miniboss/spider_queen/webs.h"

#include "engine/object/pool.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBoss004SpiderWeb, effector, enablePinchEffect, maxPinchStrength, lerpOffset, lerpPinchStrength,
         prefabEffectTorn, Tear);

constexpr const char* kPullProperty = "_DistortPosDistStr";

MaterialProperties& MiniBoss004SpiderWeb::SharedProperties() const {
  return Get<Drawer>()->material->properties;
}

// Begins from what the material holds. Step changes x, y and w but leaves z, so z keeps this first
// value.
void MiniBoss004SpiderWeb::Start() { pull = SharedProperties().Vector(kPullProperty); }

void MiniBoss004SpiderWeb::Step() {
  if (effector) {
    // Each frame goes a share of what is left: at 0.1, from 0 towards 10, it reaches 1 and then
    // 1.9. The speed therefore depends on the frame rate.
    pull.x = Lerp(pull.x, effector->WorldPosition().x, lerpOffset);
    pull.y = Lerp(pull.y, effector->WorldPosition().y, lerpOffset);
  }
  // With the pinch off or the effector gone, the strength fades to 0 instead of snapping there.
  pull.w = Lerp(pull.w, enablePinchEffect && effector ? maxPinchStrength : 0, lerpPinchStrength);
  SharedProperties().Set(kPullProperty, pull);
}

void MiniBoss004SpiderWeb::Tear() {
  if (prefabEffectTorn && object->Awake()) Spawn(*prefabEffectTorn, {.inWorld = object->WorldPosition()});
  Destroy(*object);
}

namespace {

// Throws webs: each flies to its place, then unfolds.
class MiniBoss004SpiderSpawnWeb : public Component {
 public:
  struct SpawnWebConfig {
    float delay = 0;  // after the one before
    Vec3 position;
    float scaleOnFinished = 1;
  };

  std::vector<SpawnWebConfig> spawnWebConfigs;
  TemplateRef prefabWeb, prefabEffectAfterWebSpawnFinished;
  Ref<SceneObject> spawnPoint, centerOfMass;
  float showDuration = 1;  // of the flight, and of the unfolding
  Easing easeMove = Ease::OutQuad, easeScale = Ease::OutQuad;

  void StartSpawnWebs() { Run(ThrowAll()); }
  // The routines stop first, else ThrowAll could add more webs after the list was emptied.
  void ClearSpawnedWebs() {
    StopRoutines();
    for (; !spawnedWebs.empty(); spawnedWebs.pop_back()) {
      if (spawnedWebs.back()) spawnedWebs.back()->Tear();
    }
  }

  // Skips Tear, so no torn effect is spawned when the spawner itself goes.
  void Destroyed() override {
    for (const Ref<MiniBoss004SpiderWeb>& web : spawnedWebs) {
      if (web) Destroy(*web->object);
    }
  }

 private:
  Routine ThrowAll() {
    for (const SpawnWebConfig& config : spawnWebConfigs) {
      co_await Seconds(config.delay);
      // Not awaited, so a delay counts from the start of the throw before it. Delays of 0, 0.5 and
      // 0.5 start throws at 0, 0.5 and 1; with a showDuration of 1 these are unfolded at 2, 2.5
      // and 3.
      Run(Throw(config));
    }
  }

  // Takes the config by value, so that the running routine does not depend on the list's element.
  Routine Throw(SpawnWebConfig config) {
    const Ref<SceneObject> web = &Clone(*prefabWeb, {.active = true, .inWorld = spawnPoint->WorldPosition()});
    web->SetScale(0);
    // Listed before the first wait, so a web can be torn in mid-flight too.
    spawnedWebs.emplace_back(web->Get<MiniBoss004SpiderWeb>())->effector = centerOfMass;
    co_await Tween(web).MoveTo(config.position, showDuration).Ease(easeMove);
    co_await Tween(web).ScaleTo(config.scaleOnFinished, showDuration).Ease(easeScale);
    if (prefabEffectAfterWebSpawnFinished)
      Spawn(*prefabEffectAfterWebSpawnFinished, {.inWorld = config.position})
          .SetScale(config.scaleOnFinished);
  }

  std::vector<Ref<MiniBoss004SpiderWeb>> spawnedWebs;
};
DESCRIBE(MiniBoss004SpiderSpawnWeb::SpawnWebConfig, delay, position, scaleOnFinished);
DESCRIBE(MiniBoss004SpiderSpawnWeb, spawnWebConfigs, prefabWeb, prefabEffectAfterWebSpawnFinished, spawnPoint,
         centerOfMass, showDuration, easeMove, easeScale, StartSpawnWebs, ClearSpawnedWebs);

// Shows something where a leg touches down, which an event of the skeleton tells.
template <class Leg>
class SpiderFootfalls : public Component {
 public:
  Ref<Skeleton> skeletonAnimation;
  std::vector<Leg> legEvents;

  void Start() override { skeletonAnimation->happened.Add(this, &SpiderFootfalls::Hear); }

 protected:
  virtual void Show(const Leg& leg) = 0;

 private:
  void Hear(const SkeletonEvent& event) {
    // Only the first leg with the event's name is shown; events that name no leg are ignored.
    const auto leg = std::ranges::find(legEvents, event.name, &Leg::eventName);
    if (leg != legEvents.end()) Show(*leg);
  }
};

// Each leg has an effect of its own.
struct LegWithEffect {
  Name eventName;
  Ref<Effect> effectOnLeg;
};
class MiniBoss004SpiderWebEffectOnLeg : public SpiderFootfalls<LegWithEffect> {
  void Show(const LegWithEffect& leg) override { PlayIfExisted(leg.effectOnLeg.Get()); }
};
DESCRIBE(LegWithEffect, eventName, effectOnLeg);
DESCRIBE(MiniBoss004SpiderWebEffectOnLeg, skeletonAnimation, legEvents);

// A pooled effect stays where the leg's tip was.
struct LegWithTip {
  Name eventName;
  Ref<SceneObject> legTip;
};
class MiniBoss004SpiderWebEffectOnLegV2 : public SpiderFootfalls<LegWithTip> {
 public:
  TemplateRef prefabEffectOnLeg;

 private:
  void Show(const LegWithTip& leg) override {
    Spawn(*prefabEffectOnLeg, {.inWorld = leg.legTip->WorldPosition()});
  }
};
DESCRIBE(LegWithTip, eventName, legTip);
DESCRIBE(MiniBoss004SpiderWebEffectOnLegV2, skeletonAnimation, legEvents, prefabEffectOnLeg);

}  // namespace
}  // namespace game::miniboss
