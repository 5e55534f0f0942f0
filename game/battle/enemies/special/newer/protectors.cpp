// Three kinds that keep harm away: the invisible one, the healer and the shield that swallows bullets.
#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/damage/enemy_shield.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/special/healing.h"
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/field/ship_facts.h"

namespace game {

using engine::Seconds;
using engine::Time;
using engine::Tween;

struct NewSpecialInvisConfig : DifficultyConfig {
  int invisTime = 0;  // seconds; it stays away 1.5 longer
  int bulletNum = 1;
};
DESCRIBE(NewSpecialInvisConfig, cooldown, timeBetweenShots, invisTime, bulletNum);

// Fades out, and fires from where it stands while nothing can touch it.
class NewSpecialEnemyInvisAttack : public AttackByDifficulty<NewSpecialInvisConfig> {
 public:
  Ref<ZedoBaseShot> shot;
  Name startInvis, endInvis;
  Ref<SceneObject> shimmer;  // all that is seen of it meanwhile

 protected:
  Habits AfterFlyIn() const override { return {.roams = true, .facesShip = true}; }

  Routine WindUp() override {
    shimmer->SetActive(true);
    co_await Seconds(PlayOver(startInvis));
  }

  Routine Attack() override {
    base->coll->SetEnabled(false);
    Wander(false);
    shot->bulletNum = Config().bulletNum;
    engine::RunningRoutine shooting = Run(ShotCor());
    co_await Seconds(static_cast<float>(Config().invisTime) + kBetweenShots);
    co_await engine::EndOfFrame();  // a shot that is due in this tick still comes
    shooting.Stop();
    Wander(true);
    co_await Seconds(PlayOver(endInvis));
  }

  void EndAttack() override {
    base->EmptyAnim(1);
    base->coll->SetEnabled(true);
    shimmer->SetActive(false);
  }

 private:
  static constexpr float kBetweenShots = 1.5f;

  Routine ShotCor() {
    while (true) {
      shot->Shot();
      co_await Seconds(kBetweenShots);
    }
  }
  void Wander(bool on) {
    Roam(on);
    base->SetAllowRotateToPlayer(on);
  }
};
DESCRIBE(NewSpecialEnemyInvisAttack, configs, shot, startInvis, endInvis, shimmer);

struct NewSpecialHealConfig : DifficultyConfig {
  float healByPercentage = 0, healRadius = 0;
  bool activeShield = false;  // those that it heals get a shield
  float shieldTime = 0;
};
DESCRIBE(NewSpecialHealConfig, cooldown, timeBetweenShots, healByPercentage, healRadius, activeShield,
         shieldTime);

class NewSpecialEnemyHealAttack : public AttackByDifficulty<NewSpecialHealConfig> {
 public:
  TemplateRef mainHealEffect, healEffectTemplate;
  Name castAnim;

 protected:
  Routine Attack() override {
    const NewSpecialHealConfig& config = Config();
    base->skeleton->QueueFade(1, 0.15f, PlayOver(castAnim));
    for (EnemyHealth* healed : CastHealing(
             {Position(), config.healRadius, config.healByPercentage, mainHealEffect, healEffectTemplate})) {
      auto* shield = config.activeShield ? healed->object->GetBelow<EnemyShieldBase>(true) : nullptr;
      if (!shield) continue;
      shield->Setup(MakeShieldType::OnAllPath, {0, config.shieldTime});
      shield->ActiveShield(config.shieldTime);
    }
    co_return;
  }
};
DESCRIBE(NewSpecialEnemyHealAttack, configs, mainHealEffect, healEffectTemplate, castAnim);

struct NewSpecialImmortalShieldConfig : DifficultyConfig {
  int damageAbsorb = 0;                   // at which the shield breaks; every bullet counts 2
  float percentageInflictShipBullet = 0;  // chance that a hit is answered
  float maxTimeShield = 0;
  Ref<ZedoBaseShot> explodeShot;  // when it breaks
  bool moveFollowPlayer = false;  // behind its shield it drifts to the ship's column, at height 0
  float moveSpeed = 0.1f;         // share of that way in a tick
};
DESCRIBE(NewSpecialImmortalShieldConfig, cooldown, timeBetweenShots, damageAbsorb,
         percentageInflictShipBullet, maxTimeShield, explodeShot, moveFollowPlayer, moveSpeed);

// Its shield swallows the player's bullets and charges a core with them. Left alone it ends quietly; fed
// enough, it breaks into a shot.
class NewSpecialEnemyImmortalShieldAttack : public AttackByDifficulty<NewSpecialImmortalShieldConfig> {
 public:
  Ref<engine::Collider> polygonCollider2D;
  Name breakShieldAnim, hitAnim, idleShieldAnim;
  Ref<SceneObject> energyCore;
  float energyCoreDivd = 600;  // absorbed when the core is at its full size
  Ref<ZedoBaseShot> reflectShot;
  engine::PictureRef reflectBulletSprite;

  // For the answering shot's onGetBullet.
  void ChangeReflectBulletSprite(ZedoBullet* bullet) {
    if (auto* sprite = bullet->object->GetBelow<engine::Sprite>()) sprite->picture = reflectBulletSprite;
  }

  void Enabled() override { energyCore->SetScale(0); }

  void Touched(const engine::Contact& contact) override {
    if (contact.object.tag == "bull") OnShieldHit(2);
  }

  void OnShieldHit(int amount) {
    const float flinches = PlayOver(hitAnim);
    base->skeleton->Queue(idleShieldAnim, {.track = 1, .loop = true, .delay = flinches});
    damageAbsorbed += amount;
    energyCore->SetScale(std::clamp(static_cast<float>(damageAbsorbed) / energyCoreDivd, kSmallestCore, 1.f));
    if (Happens(Config().percentageInflictShipBullet)) reflectShot->Shot();
    if (damageAbsorbed >= Config().damageAbsorb) polygonCollider2D->SetEnabled(false);
  }

  // A tick of its drift behind the shield.
  void Movement() {
    if (!polygonCollider2D->IsEnabled() || !Config().moveFollowPlayer) return;
    const float share = engine::Clamp01(Config().moveSpeed * Time().delta * 60);
    Body().SetWorldPosition(Lerp(Position(), Vec3{ShipPosition().x, 0}, share));
  }

 protected:
  Habits AfterFlyIn() const override { return {.roams = true, .facesShip = true}; }

  Routine Attack() override {
    Roam(false);
    polygonCollider2D->SetEnabled(true);
    PlayOver(idleShieldAnim, true);
    Tween(energyCore).ScaleTo(kSmallestCore, 0.2f).Ease(engine::Ease::InOutBack);
    const double ends = Time().time + Config().maxTimeShield;
    while (Time().time < ends && polygonCollider2D->IsEnabled()) {
      Movement();
      co_await engine::NextTick();
    }
    base->EmptyAnim(1);
    if (!polygonCollider2D->IsEnabled()) Run(Break());
    Tween(energyCore).ScaleTo(0, 0.7f).Ease(engine::Ease::InOutBack);
    Roam(true);
  }

  void EndAttack() override {
    polygonCollider2D->SetEnabled(false);
    damageAbsorbed = 0;
  }

 private:
  static constexpr float kSmallestCore = 0.2f;

  Routine Break() {
    co_await engine::EndOfFrame();
    co_await Seconds(PlayOver(breakShieldAnim));
    if (Config().explodeShot) Config().explodeShot->Shot();
    base->EmptyAnim(1);
  }

  int damageAbsorbed = 0;
};
DESCRIBE(NewSpecialEnemyImmortalShieldAttack, configs, polygonCollider2D, breakShieldAnim, hitAnim,
         idleShieldAnim, energyCore, energyCoreDivd, reflectShot, reflectBulletSprite, OnShieldHit, Movement,
         ChangeReflectBulletSprite);

}  // namespace game
