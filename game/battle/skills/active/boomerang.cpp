// Boomerang: it flies out, spreads its blades at the first hit, and comes back past the character.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/particles/particle_emitter.h"
#include "engine/tween/tween.h"
#include "game/battle/skills/active/fan.h"
#include "game/battle/skills/active/zones.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Throws a fan of boomerangs one after another and holds the skill's routine until they are down.
// The control launches each object, fills in its public fields and then calls StartShoot, which
// reads them, so the fields have to come first. The object flies two tweened legs, out and back.
// Its first successful strike, or else the far end of the outward leg, calls Spread, which works
// once a flight and swaps sprite, colliders, emitters and trails to the open form. At the end of
// the way back the object switches itself off, and the control waits for that through InFlight.
class SkillObjectBoomerang : public SkillProjectile {
 public:
  // Set by the control.
  float damage = 0, pushForce = 0;
  int bulletLevel = 1;
  bool isAffectBullet = false;
  std::shared_ptr<const ActiveSkillStatisticData> statisticData;

  float pushDuration = 0.15f;
  float moveForwardDistance = 15, moveBackwardDistance = 25;
  float averageMoveForwardSpeed = 5, averageMoveBackwardSpeed = 5;
  // The way out slows down towards its end and the way back starts slowly, so the two legs meet in
  // a soft turn.
  engine::Easing easeMoveForward = engine::Ease::OutQuad, easeMoveBackward = engine::Ease::InQuad;
  bool isRotate = true;
  float rotateSpeed = 30;  // degrees a second
  std::vector<Ref<engine::CircleCollider>> spreadColliders;

  Ref<engine::Sprite> sprite, spriteSpreadBlade;
  engine::Gradient spriteGradientPerLevel, spriteSpreadBladeGradientPerLevel, trailGradient,
      trailGradientEvolved;
  TemplateRef prefabVfxSpread, vfxHit;
  std::vector<Ref<engine::ParticleEmitter>> vfxlThrusters, vfxlBlades;
  // These three go index for index.
  std::vector<Ref<engine::Trail>> trails;
  std::vector<Vec2> trailsPositions, trailsPositionsSpread;

  // Switching it off cancels the throw.
  void StartShoot(Vec2 direction) {
    Get<BulletSweeper>()->SetEnabled(isAffectBullet);
    sprite->color = spriteGradientPerLevel.At(ActiveSkill::Progress(bulletLevel));
    spriteSpreadBlade->color = spriteSpreadBladeGradientPerLevel.At(ActiveSkill::Progress(bulletLevel));
    for (const auto& trail : trails)
      trail->colors = ActiveSkill::IsEvolved(bulletLevel) ? trailGradientEvolved : trailGradient;
    // Objects are reused, so this undoes the spread of the last flight. If isTouched stayed true,
    // Spread would return at once and the blades would stay as they were.
    SetSpread(false);
    Run(Fly(direction));
  }

  void Update() override {
    // It spins only once the blades are out. At 30 degrees a second, a tick of 0.1 s turns it by 3
    // degrees.
    if (isTouched && isRotate) object->SetAngle(object->Angle() + rotateSpeed * engine::Time().delta);
  }

  void Touched(const engine::Contact& contact) override {
    // Hits on the way out push along the flight. On the way back the push is a zero vector, so
    // they deal damage alone.
    const Blow blow{.damage = damage,
                    .push = isFlyForward ? flyDirectionNorm * pushForce : Vec2(),
                    .pushDuration = pushDuration,
                    .vfxHit = &vfxHit,
                    .vfxHitUp = flyDirectionNorm};
    // Later strikes still deal their damage, but Spread ignores them.
    if (Strike(contact.object, blow)) Spread();
  }

 private:
  Routine Fly(Vec2 direction) {
    isFlyForward = true;
    flyDirectionNorm = direction;
    co_await Leg(moveForwardDistance, averageMoveForwardSpeed).Ease(easeMoveForward);

    isFlyForward = false;
    // The way back is aimed once, at where the character stands now, and doesn't follow them
    // afterwards. With 15 out and 25 back, it ends 10 beyond a character who stood still.
    flyDirectionNorm = Normalized((dealer->object->WorldPosition() - object->WorldPosition()).XY());
    // Opens the blades if nothing was hit on the way out. It comes after the new direction is set,
    // because a blade that doesn't rotate turns to face flyDirectionNorm.
    Spread();
    co_await Leg(moveBackwardDistance, averageMoveBackwardSpeed).Ease(easeMoveBackward);

    PlayEffect(prefabVfxSpread, object->WorldPosition(), object->Scale().x);
    object->SetActive(false);
  }

  // The speed is an average: it fixes how long the leg takes, and the easing only shifts the pace
  // within that time. 15 at speed 5 takes 3 s, 25 takes 5 s. flyDirectionNorm must be set before
  // the call.
  engine::Tween Leg(float distance, float speed) {
    return engine::Tween(object).MoveTo(object->Position().XY() + flyDirectionNorm * distance,
                                        distance / speed);
  }

  void Spread() {
    if (isTouched) return;
    SetSpread(true);
    PlayEffect(prefabVfxSpread, object->WorldPosition(), object->Scale().x);
    if (!isRotate)
      engine::Tween(object).TurnTo(AngleOfUp(flyDirectionNorm), 1 / rotateSpeed).Ease(engine::Ease::OutSine);
  }

  void SetSpread(bool spread) {
    isTouched = spread;
    spriteSpreadBlade->SetEnabled(spread);
    for (const auto& collider : spreadColliders) collider->SetEnabled(spread);
    for (const auto& emitter : spread ? vfxlThrusters : vfxlBlades) emitter->Stop();
    for (const auto& emitter : spread ? vfxlBlades : vfxlThrusters) emitter->Play();
    for (size_t i = 0; i < trails.size(); ++i) {
      // Both position lists need an entry for each trail. The trail is cleared after the move, or
      // it would draw a streak from the old place to the new one.
      trails[i]->object->SetPosition((spread ? trailsPositionsSpread : trailsPositions)[i]);
      trails[i]->Clear();
    }
  }

  bool isTouched = false, isFlyForward = true;
  Vec2 flyDirectionNorm;
};
DESCRIBE(SkillObjectBoomerang, pushDuration, moveForwardDistance, moveBackwardDistance,
         averageMoveForwardSpeed, averageMoveBackwardSpeed, easeMoveForward, easeMoveBackward, isRotate,
         rotateSpeed, spreadColliders, sprite, spriteSpreadBlade, spriteGradientPerLevel,
         spriteSpreadBladeGradientPerLevel, trailGradient, trailGradientEvolved, prefabVfxSpread, vfxHit,
         vfxlThrusters, vfxlBlades, trails, trailsPositions, trailsPositionsSpread);

class SkillControlBoomerang : public SurvivorActiveSkillControlAbstract {
 public:
  Curve spreadAnglePerLevel = OverLevel(10, 20), sizePerLevel = OverLevel(1, 1.5f);
  Curve pushForcePerLevel = OverLevel(1, 1.5f);
  float delayBetweenBullet = 0.1f;
  int startAffectBulletFromLevel = 7;
  TemplateRef prefabBoomerang;
  SoundFxToPlay sfxShoot;

  int NumBoomerangs() const { return numWaves; }
  // With the run's buffs.
  float ModifiedSize() const { return Range(At(sizePerLevel)); }
  float ModifiedPushForce() const { return PushForce(At(pushForcePerLevel)); }

 private:
  void OnLevelChanged() override { PrePool(prefabBoomerang, NumBoomerangs()); }

  Routine OnTriggerSkill() override {
    // Aimed once for the whole fan, so its axis holds while the enemy moves. The starting point is
    // read anew for each throw.
    const Vec2 aim = Aim(Position(), battleAnalyzer->GetNearestEnemy());
    for (int i = 0; i < NumBoomerangs(); ++i) {
      // Three boomerangs over 10 degrees leave at -5, 0 and 5 degrees from the aim, and a single
      // one flies straight along it.
      ShootBoomerang(WayInFan(aim, At(spreadAnglePerLevel), i, NumBoomerangs()));
      co_await engine::Seconds(delayBetweenBullet);
    }
    co_await engine::Until([this] { return InFlight() == 0; });
  }

  void ShootBoomerang(Vec2 way) {
    auto& boomerang = Launch<SkillObjectBoomerang>(prefabBoomerang, Position(), way);
    // The scale also sets the size of the spread effect, which is played with the object's own
    // scale.
    boomerang.object->SetScale(ModifiedSize());
    boomerang.damage = Damage();
    boomerang.pushForce = ModifiedPushForce();
    boomerang.bulletLevel = Level();
    boomerang.isAffectBullet = Level() >= startAffectBulletFromLevel;
    boomerang.statisticData = statisticData;
    boomerang.StartShoot(way);
    sfxShoot.PlaySound();
  }
};
DESCRIBE(SkillControlBoomerang, spreadAnglePerLevel, sizePerLevel, pushForcePerLevel, delayBetweenBullet,
         startAffectBulletFromLevel, prefabBoomerang, sfxShoot);

}  // namespace game::skills
