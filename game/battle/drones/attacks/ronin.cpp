// Drone 006, Ronin: waves of spread bullets, and a sword that slows time: in the ship's hand, or by itself.
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/drones/attacks/pattern_attack.h"
#include "game/battle/drones/moves/drone_sword.h"
#include "game/battle/player/player.h"

namespace game::drones {
namespace {

class PlayerDrone006AttackNormalFirework : public NormalPatternAttack {
 public:
  Ref<MiniBossShooterBase> shooter;
  Curve amountBulletScaleOverUpgrade = 1, bulletSpeedScaleOverUpgrade = 1;

  PlayerDrone006AttackNormalFirework() { bulletScaleOverShipPowerLevel = 1; }

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  // StopRoutines covers only the attack's own routines, so the shooter has to be told separately.
  void OnCanceledAttack() override { shooter->StopShoot(); }
  void Shoot() override {
    shooter->SetUpMetric(Damage(), At(bulletSpeedScaleOverUpgrade), At(amountBulletScaleOverUpgrade));
    shooter->StartShoot();
  }
};
DESCRIBE(PlayerDrone006AttackNormalFirework, shooter, amountBulletScaleOverUpgrade,
         bulletSpeedScaleOverUpgrade);

// An attack with the DroneSword on its object. Every hit on an enemy is critical.
class SwordAttack : public PlayerDroneAttackSpecialGeneral, public DroneDamageSource {
 public:
  void Created() override {
    Sword().onShipGone.Add(this, [this] { CancelAttack(); });
  }
  float GetDamage() const override { return tempDamage; }
  float GetCritRatio() const override { return 1; }

 protected:
  DroneSword& Sword() const { return *object->Get<DroneSword>(); }
  // Not a coroutine itself: the move lerp goes off at the call, before the sword's routine is
  // awaited. The attacks turn it on again when the sword is back, and at the latest the entity's
  // TakeOwnTurning does.
  Routine Float() {
    droneMoveControl->isEnableMoveLerp = false;
    return Sword().Float();
  }
  void Deal(SceneObject& target, float amount, std::optional<Vec3> at = {}) {
    // HurtInBlast gets this attack as its damage source, which answers with tempDamage, so the
    // amount has to be stored first.
    tempDamage = amount;
    HurtInBlast(target, *this, at);
  }
  void OnCanceledAttack() override {
    Sword().Cancel();
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }

 private:
  float tempDamage = 0;  // of the hit that is being dealt
};
DESCRIBE(SwordAttack, damageTextGroupId, isForceShowTextDamageGroup);

// The sword rides on the ship, which nothing can hurt meanwhile, and slashes whatever the ship flies into.
class PlayerDrone006AttackSpecialSlash : public SwordAttack {
 public:
  Ref<engine::Skeleton> meshRenderer;
  Ref<SceneObject> pickupItem, canvasCountdown;
  Ref<engine::Sprite> imgCountdown;
  Ref<engine::Collider> colliderHit;
  engine::LayerMask hitLayers;
  // Counted as if time weren't slowed. Touched multiplies it by timeScaleOnSlash to compare it
  // with the engine's clock: at a scale of 0.25, an interval of 1 becomes 0.25.
  float unscaledIntervalAllowNextHitOnSameEntity = 1;
  Curve unscaledDurationSlashOverUpgrade = OverLevel(0, 3);

  void Created() override {
    SwordAttack::Created();
    Sword().onStartFloating.Add(this, [this] { Show(pickupItem.Get()); });
    // Set directly, because Wield(false) returns early while isWielded is still false.
    colliderHit->SetEnabled(false);
    Show(nullptr);
  }
  void Disabled() override {
    // A drone switched off with the sword in hand must give the ship back its collider and end its
    // immunity.
    if (!engine::App().Closing()) Wield(false);
  }
  void LateUpdate() override {
    if (isWielded) droneMoveControl->object->SetWorldPosition(ShipPosition());
  }
  void Touched(const engine::Contact& contact) override {
    SceneObject& target = contact.object;
    if (!isWielded || !hitLayers.Has(target.layer.number) || !target.Get<ITakeDamage>()) return;
    // The parts of one enemy share its interval, but each has a total of its own.
    Wound& whole = WoundOf(EnemyOf(target));
    const double now = engine::Time().time;
    // A new entry carries the lowest possible time, so the first touch passes. After a slash on
    // one part of an enemy, touches by its other parts are ignored until the interval is over.
    if (now <= whole.time + unscaledIntervalAllowNextHitOnSameEntity * Sword().timeScaleOnSlash) return;
    // Written before the second WoundOf below, which may grow the vector and leave `whole`
    // dangling.
    whole.time = now;
    Sword().ShowSlash(target.WorldPosition());
    if (Sword().isDelayHitUntilEnd) {
      WoundOf(target).total += Damage();
    } else {
      Deal(target, Damage());
    }
  }

 private:
  struct Wound {
    LifeRef<SceneObject> target;
    double time = std::numeric_limits<double>::lowest();  // of its last slash
    float total = 0;
  };

  Routine OnPerformSpecialAttack() override {
    co_await Float();
    // Float can return without a slash having begun. The attack then ends as finished, with the
    // drone's body back on show.
    if (!Sword().IsSlashing()) co_return Show(nullptr);

    Wield(true);
    const double timeStartSlashing = engine::Time().time;
    for (float progress = 0; progress < 1;) {
      imgCountdown->filled = 1 - progress;
      co_await engine::NextTick();
      // Read anew each tick, so an upgrade lengthens a slash in progress. With 3 seconds at a time
      // scale of 0.25 the duration is 0.75; after 0.3 the progress is 0.4 and the countdown shows
      // 0.6. A duration of 0 ends the loop instead of dividing by it.
      const float duration = At(unscaledDurationSlashOverUpgrade) * Sword().timeScaleOnSlash;
      progress = duration > 0 ? static_cast<float>(engine::Time().time - timeStartSlashing) / duration : 1;
    }
    Sword().EndSlashing();
    Sheathe();
    co_await engine::Seconds(Sword().delayToFinished);
  }
  void OnCanceledAttack() override {
    SwordAttack::OnCanceledAttack();
    Sheathe();
  }

  // Also runs on a cancel, so held-back totals are still dealt. The list is taken out first, and
  // the next slash starts without old intervals. Entries without a total only kept an interval,
  // and a target may have gone since it was slashed.
  void Sheathe() {
    Wield(false);
    droneMoveControl->isEnableMoveLerp = true;
    for (const Wound& wound : std::exchange(wounds, {})) {
      if (wound.target && wound.total > 0)
        Deal(*wound.target, wound.total, EnemyOf(*wound.target).WorldPosition());
    }
  }
  void Wield(bool wields) {
    Show(wields ? canvasCountdown.Get() : nullptr);
    // Show comes before this return, because a cancel while the pickup floats has to bring the
    // body back though nothing was wielded. The steps below run only on a change, which lets
    // Sheathe and Disabled both call Wield(false).
    if (std::exchange(isWielded, wields) == wields) return;
    colliderHit->SetEnabled(wields);
    if (!Ship()) return;
    if (auto* hull = Ship()->Object().Get<engine::Collider>()) hull->SetEnabled(!wields);
    PlayerHealth& health = *Player::Instance()->Health;
    // The removal uses the same Id() as the setting, so it takes back this attack's modifier.
    wields ? health.SetTakedDamageScaleModifier(Id(), 0) : health.RemoveTakedDamageScaleModifier(Id());
  }
  // The pickup or the countdown in place of the drone's body; with null the body again.
  void Show(const SceneObject* shown) const {
    meshRenderer->SetEnabled(!shown);
    for (const auto& one : {pickupItem, canvasCountdown}) one->SetActive(one.Get() == shown);
  }
  Wound& WoundOf(SceneObject& target) {
    const auto found =
        std::ranges::find_if(wounds, [&](const Wound& wound) { return wound.target.Get() == &target; });
    return found != wounds.end() ? *found : wounds.emplace_back(&target);
  }

  bool isWielded = false;
  std::vector<Wound> wounds;
};
DESCRIBE(PlayerDrone006AttackSpecialSlash, meshRenderer, pickupItem, canvasCountdown, imgCountdown,
         colliderHit, hitLayers, unscaledIntervalAllowNextHitOnSameEntity, unscaledDurationSlashOverUpgrade);

// Its sword is a FlurrySword. A cancel drops what the slashes have added up.
class PlayerDrone006AttackSpecialAutoSlash : public SwordAttack {
 public:
  Curve numSlashesOverUpgrade = OverLevel(20, 30), maxHitEachEnemyOverUpgrade = OverLevel(3, 5);

 private:
  Routine OnPerformSpecialAttack() override {
    FlurrySword& sword = *object->Get<FlurrySword>();
    co_await Float();
    if (!sword.IsSlashing()) co_return;
    co_await engine::Seconds(sword.DelayBeforeSlash());
    // The counts are fixed here, but damage is asked for through the callback, so new stats during
    // the flurry reach the slashes that ask later.
    const FlurrySword::Flurry flurry{
        .slashes = Count(numSlashesOverUpgrade),
        .maxHitEachEnemy = Count(maxHitEachEnemyOverUpgrade),
        .slash = [this] { return Damage(); },
        .deal = [this](SceneObject& target, float amount) { Deal(target, amount); },
        .onReturned = [this] { droneMoveControl->isEnableMoveLerp = true; }};
    co_await sword.Perform(flurry);
  }
};
DESCRIBE(PlayerDrone006AttackSpecialAutoSlash, numSlashesOverUpgrade, maxHitEachEnemyOverUpgrade);

}  // namespace
}  // namespace game::drones
