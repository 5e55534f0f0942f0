// Suicide Shark calls its young. They hunt the ship until they are killed, whatever becomes of the boss.
#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/suicide_shark/shark_move.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Swims to the half of the screen where the ship is not, dashes at it, and again.
class MiniBoss005SharkChild : public EnemyEntity {
 public:
  Rect topArea, bottomArea, limitArea;  // in play-area units: where it swims, and where dashes end
  Ref<MiniBoss005SharkMove> sharkMoveSwim, sharkMoveDash;
  float dashMinDistance = 5;
  Ref<Effect> effectStartDash, effectDashing;
  SoundFxToPlay sfxDash;
  TemplateRef effectDie;

  // Sets target, damage, health and movers anew for each life, and only then starts the hunt. Both
  // movers have to be halted and their turning switched off, because Hunt switches on only that of
  // the swim.
  void StartSpawn(SceneObject* prey, int hp, int contactDamage) {
    target = prey;
    damage = contactDamage;
    Health()->Setup(static_cast<float>(hp));
    for (MiniBoss005SharkMove* mover : {sharkMoveSwim.Get(), sharkMoveDash.Get()}) {
      mover->target = prey;
      mover->StopMove();
      mover->isEnableRotate = false;
    }
    Run(Hunt());
  }

  void Touched(const Contact& contact) override {
    if (contact.object.tag == "Player" && Ship()) Ship()->TakeHitInCollision(static_cast<float>(damage));
    EnemyEntity::Touched(contact);
  }

  // Deactivates the object instead of destroying it, so that it can be spawned again.
  void Die() override {
    if (effectDie) Spawn(*effectDie, {.inWorld = object->WorldPosition()});
    Guarded(this, "Die", [this] { EnemyEntity::Die(); });
    if (effectDashing) effectDashing->object->SetActive(false);  // else its next life begins with a wake
    object->SetActive(false);
  }

 private:
  // One round is a swim to the far half and a dash. Turning is on during the swim only, so the
  // dash keeps the angle that the swim left. The dash's goal is worked out once, as it begins; a
  // ship that moves away later is not followed.
  Routine Hunt() {
    while (true) {
      sharkMoveSwim->isEnableRotate = true;
      // Prey above the middle sends it to the bottom area; prey at exactly 0 counts as below and
      // sends it to the top.
      co_await sharkMoveSwim->SwimTo(RandomPlaceIn(PreyPosition().y > 0 ? bottomArea : topArea));
      sharkMoveSwim->isEnableRotate = false;

      PlayIfExisted(effectStartDash.Get());
      PlayIfExisted(effectDashing.Get());
      sfxDash.PlaySound();
      co_await sharkMoveDash->SwimTo(DashGoal());
      StopIfExisted(effectDashing.Get());
      co_await NextStep();  // both swims may have had no way to go
    }
  }

  // Falls back on the ship's position once the target is gone.
  Vec2 PreyPosition() const { return (target ? target->WorldPosition() : ShipPosition()).XY(); }

  // Goes at least dashMinDistance: with 5, prey 2 away is overshot by 3, while prey 8 away is
  // where the dash ends. The clamp comes last and can cut the dash shorter than the minimum.
  Vec2 DashGoal() const {
    const Vec2 at = object->WorldPosition().XY(), way = PreyPosition() - at;
    return UIPosToWorld::ClampInsideArea(limitArea,
                                         at + Normalized(way) * std::max(Length(way), dashMinDistance));
  }

  Ref<SceneObject> target;
  int damage = 1;
};
DESCRIBE(MiniBoss005SharkChild, topArea, bottomArea, limitArea, sharkMoveSwim, sharkMoveDash, dashMinDistance,
         effectStartDash, effectDashing, sfxDash, effectDie);

class MiniBoss005StateAttackCallChild : public MiniBossStateAttack {
 public:
  TessarSkeletalAnimStack animCallChild, animWait;
  TemplateRef prefabChild;
  Ref<Effect> effectCallChild;
  SoundFxToPlay sfxCallChild;
  Rect childSpawnArea{-1, 2, 1.5f, 0.1f};  // in play-area units
  IntRange spawnAmountRange{3, 5};         // the upper end is never drawn
  float delayBeforeCalling = 1, delayBeforeSpawn = 1, delayAfterSpawn = 1;
  FloatRange spawnIntervalRange{0.5f, 1};
  float childHPScale = 0.05f, childDamageScale = 1;

 protected:
  // With the default times, four children take 4.5 to 6 seconds in all: three fixed waits of 1,
  // and three pauses of 0.5 to 1 between the spawns.
  Routine Attack() override {
    PlayAnim(animWait);
    co_await Seconds(delayBeforeCalling);

    PlayAnim(animCallChild);
    PlayIfExisted(effectCallChild.Get());
    sfxCallChild.PlaySound();
    // The default range gives 3 or 4 children.
    const int children = Rules().Range(spawnAmountRange.from, spawnAmountRange.to);
    co_await Seconds(delayBeforeSpawn);

    for (int i = 0; i < children; ++i) {
      if (i > 0) co_await Seconds(spawnIntervalRange.Pick(Rules()));
      const Vec3 at{RandomPlaceIn(childSpawnArea), object->WorldPosition().z};
      // Health and damage are worked out at the spawn and handed over as plain numbers: a base of
      // 1000 HP at 0.05 gives a child 50.
      Spawn(*prefabChild, {.angle = 0.f, .inWorld = at})
          .Get<MiniBoss005SharkChild>()
          ->StartSpawn(context->target.Get(), Rounded(childHPScale * static_cast<float>(context->BaseHP())),
                       Damage(childDamageScale));
    }
    StopIfExisted(effectCallChild.Get());
    co_await Seconds(delayAfterSpawn);
    PlayAnim(animWait);
  }

  // An attack that is cut off during a wait never reaches its own stop of the effect.
  void CleanUp() override { StopIfExisted(effectCallChild.Get()); }
};
DESCRIBE(MiniBoss005StateAttackCallChild, animCallChild, animWait, prefabChild, effectCallChild, sfxCallChild,
         childSpawnArea, spawnAmountRange, delayBeforeCalling, delayBeforeSpawn, delayAfterSpawn,
         spawnIntervalRange, childHPScale, childDamageScale);

}  // namespace
}  // namespace game::miniboss
