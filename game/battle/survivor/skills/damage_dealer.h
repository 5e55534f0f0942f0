// What all skills do alike: they hit, hurt areas, and send things on their way. The dealer counts what its
// hits come to, and knows what it has in flight, so that a cancel can take it all back.
//
//   Strike(contact.object, {.damage = Damage(), .push = way * force});
//   co_await StrikeEach(TargetsIn(Probe::Circle(at, radius), 15), {.damage = Damage()}, {.eachTick = 10});
//   Shell& shell = Launch<Shell>(prefabShell, muzzle, way);
#pragma once

#include "engine/collision/collisions.h"
#include "game/battle/field/damage.h"
#include "game/battle/survivor/skills/skill_assets.h"

namespace game {

using engine::Probe;

// One hit.
struct Blow {
  static constexpr float DEFAULT_PUSH_DURATION = 0.15f;

  float damage = 0;
  float critRatio = 0;
  Vec2 push;           // the same for every target
  float pushAway = 0;  // strength of a further push, away from `center`
  Vec2 center;
  float pushDuration = DEFAULT_PUSH_DURATION;
  bool clearsBullets = false;
  const TemplateRef* vfxHit = nullptr;  // a field of the dealer or of its projectile; shown on each target
  Vec2 vfxHitUp{0, 1};                  // where its upper side points
  bool countsAsHit = true;              // a zone counts who enters it instead
  std::optional<Vec3> point;            // where it lands; default: the middle of the target
};

// How the hits of an area are spread over ticks.
struct HitPace {
  int eachTick = 0;  // 0: all at once
  bool waitsFirst = false;
  bool firstAlone = false;  // the first target has a tick to itself
};

// They empty themselves when a target dies or goes back to its pool.
using Targets = std::vector<LifeRef<SceneObject>>;

// Enemies, traps and shields that the probe meets, nearest first, and if asked enemy bullets too.
Targets TargetsIn(const Probe& probe, int most, bool bulletsToo = false);
// Hands over, at that pace, each target that is still there: for hits that differ from target to target.
Routine HandleEach(Targets targets, HitPace pace, std::function<void(SceneObject&)> handle);
// A pooled effect that plays once, its upper side towards `up`. None is fine.
void PlayEffect(const TemplateRef& effect, Vec3 at, float scale = 1, Vec2 up = {0, 1});
inline float AngleOfUp(Vec2 up) { return engine::AngleOf(up) - 90; }  // for what is drawn pointing up

class DamageDealer : public Component, public IDamageSourceInfo {
 public:
  // What the present attack has done.
  float countTotalDamage = 0;
  int countTotalHits = -1;  // below 0: there was none yet
  int countTotalKills = 0;

  // False if the object takes no damage; it may have been a bullet that is cleared now.
  bool Strike(SceneObject& target, const Blow& blow);
  void StrikeAll(const Targets& targets, const Blow& blow);
  Routine StrikeEach(Targets targets, Blow blow, HitPace pace);

  // Takes an instance from the pool, places and activates it, and returns its T. Set it up in the same tick.
  template <class T>
  T& Launch(const TemplateRef& prefab, Vec3 at, Vec2 up = {0, 1}) {
    return *LaunchObject(prefab, at, up).Get<T>();
  }
  SceneObject& LaunchObject(const TemplateRef& prefab, Vec3 at, Vec2 up = {0, 1});
  int InFlight();
  void ReturnAllInFlight();
  // Makes instances ahead of need, one a tick, until there are so many.
  void PrePool(const TemplateRef& prefab, int count);

  void CountHit() { countTotalHits = std::max(countTotalHits, 0) + 1; }
  bool IsPrevAttackHaveStatisticData() const { return countTotalHits >= 0; }
  void ResetStatistic() { countTotalDamage = 0, countTotalHits = countTotalKills = 0; }
  void AddCounts(const auto& counted) {  // of whatever keeps counts of its own
    countTotalDamage += counted.countTotalDamage;
    countTotalHits += counted.countTotalHits, countTotalKills += counted.countTotalKills;
  }

 private:
  void CountKill() { ++countTotalKills; }
  Routine FillPool(TemplateRef prefab, int count);

  std::vector<LifeRef<SceneObject>> inFlight;
};

// What a dealer launches. It ends by switching its object off, and then adds its own hits to the dealer's.
class SkillProjectile : public DamageDealer {
 public:
  Ref<DamageDealer> dealer;

  SkillProjectile() { ResetStatistic(); }
  void Disabled() override;
};

}  // namespace game
