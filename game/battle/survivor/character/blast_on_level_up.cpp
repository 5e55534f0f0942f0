// The shock wave around the character at a level-up and at a revival: it pushes enemies away and clears
// bullets.
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/skills/damage_dealer.h"
#include "game/core/game_event_manager.h"

namespace game {
namespace {

// Sends out a wave as a routine, started when a level-up or a revival is announced. After the
// delay it notes where the character stands, plays the effect there and gathers all targets within
// the larger of its two distances. It then works through them in batches over several ticks,
// always measuring from that noted place, even if the character moves on. Enemies are pushed away
// and bullets are told that they were hit.
class BlastOnLevelUp : public Component {
 public:
  float delay = 0;
  TemplateRef vfxBlast;
  float forceDuration = 1, forceAffectDistance = 1, clearBulletDistance = 1;
  Curve forceOverDistanceRatio = Curve::Smooth({0, 1}, {1, 0});
  int numCheckPerFrame = 10;  // 0: all at once

  void Enabled() override {
    for (const char* cause : kCauses) GameEventManager::StartListening(cause, this, &BlastOnLevelUp::Blast);
  }
  void Disabled() override {
    for (const char* cause : kCauses) GameEventManager::StopListening(cause, this, &BlastOnLevelUp::Blast);
  }
  void Blast() { Run(Spread()); }

 private:
  static constexpr const char* kCauses[] = {EventString::LevelUp, EventString::OnRevive};

  Routine Spread() {
    co_await engine::Seconds(delay);
    const Vec2 center = object->WorldPosition().XY();
    PlayEffect(vfxBlast, center);
    // One search serves both effects, so Reach checks each distance again. With 3 for the force
    // and 5 for bullets, an enemy at 4 is found but not pushed.
    const Targets near =
        TargetsIn(Probe::Circle(center, std::max(forceAffectDistance, clearBulletDistance)), INT_MAX, true);
    for (int i = 0; i < std::ssize(near); ++i) {
      // Ticks pass between batches, so a target may be gone or asleep by its turn.
      if (near[i] && near[i]->Awake()) Reach(*near[i], center);
      // With 10, it pauses after the 10th, 20th and so on. Testing for 0 first also keeps the
      // remainder from dividing by zero.
      if (numCheckPerFrame != 0 && (i + 1) % numCheckPerFrame == 0) co_await engine::NextTick();
    }
  }

  void Reach(SceneObject& thing, Vec2 center) const {
    const Vec2 away = thing.WorldPosition().XY() - center;
    const float distance = Length(away);
    if (thing.Get<EnemyTakedDamage>()) {
      auto* enemy = thing.Get<EnemyEntity>();
      // A thing exactly at the center has no direction of its own and is sent up.
      const Vec2 way = distance > 0 ? away / distance : Vec2(0, 1);
      if (enemy && distance < forceAffectDistance)
        enemy->AddForce(way * forceOverDistanceRatio(distance / forceAffectDistance), forceDuration);
    } else if (auto* bullet = thing.Get<IAffectedByBoosterBomb>(); bullet && distance < clearBulletDistance) {
      bullet->OnBoosterBombExplodeHit();
    }
  }
};
DESCRIBE(BlastOnLevelUp, delay, vfxBlast, forceDuration, forceAffectDistance, clearBulletDistance,
         forceOverDistanceRatio, numCheckPerFrame, Blast);

}  // namespace
}  // namespace game
