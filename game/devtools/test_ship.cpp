// ./play --scene TestShip [--level N]: the ship N over an empty sky with dummies to shoot at, and buttons for
// whatever can happen to it.
#include "engine/collision/contact.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/drops/ship_pickups.h"
#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/hud/gameplay_scene_control.h"
#include "game/battle/hud/transition_effect_ui.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"

namespace game {

using namespace engine;

// Takes hits, shows them, bursts, and is back in a moment.
class TestDummy : public Component, public ITakeDamage, public IEnemy {
 public:
  float hp = 4000;
  TemplateRef dieFX;

  void Created() override { left = hp; }
  // The flash fades by 10 a second, so the 0.8 of a hit is gone after 0.08 seconds.
  void Update() override {
    auto* sprite = Get<Sprite>();
    sprite->flash = std::max(0.f, sprite->flash - Time().delta * 10);
  }
  void Touched(const Contact& contact) override {
    auto* bullet = contact.object.Get<IBulletInfo>();
    // Whatever carries no bullet facts is passed over, and so is a bullet that comes while the
    // dummy is dead: it isn't told of a hit, and no second burst starts before the dummy is back.
    if (!bullet || IsDead()) return;
    TakedDamage(bullet->GetDamage(), contact.object.WorldPosition(), bullet->GetCritRatio(), {}, bullet);
    bullet->OnInteractive(contact.object.WorldPosition());
  }

  float TakedDamage(float damage) override {
    left -= damage;
    Get<Sprite>()->flash = 0.8f;
    if (left <= 0) Burst();
    return damage;
  }
  float TakedDamage(float damage, Vec3 at, float critRatio, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    // The absolute value is compared, so a ratio of either sign matches. Such a hit still takes
    // health, but no number is spawned for it here.
    const bool isShown = std::abs(critRatio) == -kNeverCritical;  // by the weapons of ships 5 to 8
    if (!isShown && DamageNumbers()) DamageNumbers()->SpawnTextDamage(static_cast<int>(damage), at);
    return TakedDamage(damage);
  }
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2, float) override {}

  EnemyType Type() const override { return EnemyType::Normal; }
  EnemyState State() const override { return left > 0 ? EnemyState::Idle : EnemyState::Die; }
  // The last hit may take more than there was: with 40 left, one of 100 leaves -60, which counts
  // as 0.
  float HealthRatio() const override { return std::max(0.f, left / hp); }
  float HpMax() const override { return hp; }

 private:
  void Burst() {
    Spawn(*dieFX, {.inWorld = object->WorldPosition()});
    SoundManager::PlaySoundFx("EnemyDie");
    // Shrunk rather than destroyed, since the timer and the health of this same component bring it
    // back.
    object->SetScale(0);
    After(1.5f, &TestDummy::Return);
  }
  // The health is full before the tween begins, so the dummy takes hits again while it still grows
  // for 0.4 seconds.
  void Return() {
    left = hp;
    Tween(object).ScaleTo(1, 0.4f).Ease(Ease::OutBack);
  }
  float left = 0;
};
DESCRIBE(TestDummy, hp, dieFX);

// The buttons' operations.
class TestShip : public Component {
 public:
  static constexpr int kOrder = -50;  // before the ship asks which one it is

  Ref<Label> facts;

  void Created() override {
    // At level 0 nothing is lent, and the choice of the ship is left alone.
    if (App().options.level > 0) GameManager::LendShip(ShipNumber(App().options.level));
  }
  void Start() override { GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel); }
  void Update() override {
    const Player& ship = *Player::Instance();
    facts->SetText(Format("ship {0}  power {1}  hp {2}", ship.AttackComp->typeShip.Number().value,
                          ship.AttackComp->Power(), static_cast<int>(ship.HealthCurrent())));
  }

  void NextShip() {
    PlayerController& controller = *Player::Instance()->playerController;
    // The remainder leads from index kShipCount - 1 back to 0.
    controller.ChangeShip(ShipIndex((controller.CurrentShipIndex().value + 1) % kShipCount));
  }
  // Beyond what the ship's level allows, and from the last one back to the first.
  void Power() {
    PlayerAttack& gun = *Player::Instance()->AttackComp;
    // Runs through 0 to 15, as 16 % 16 is 0. The field is written directly, so the event is raised
    // by hand for those who listen to it.
    gun.levelBullet = (gun.levelBullet + 1) % 16;
    Player::Instance()->playerController->PowerUpAction.Raise(gun.levelBullet);
  }
  // Each call brings the next ship.
  void Wingman() { GameplaySceneControl::Instance()->CallShipSupport(NextGuest().Number()); }
  void Pickups() {
    DropBonusManager& drops = *DropBonusManager::Instance();
    float x = -2;
    for (const GameplayBonusItemType& kind : drops.allItemTypes) {
      if (kind.boosterType != DropBoosterType::Ship) continue;
      // The exchange hands over the old x and flips it, so the drops appear at -2, 2, -2 and so
      // on; the third shares its place with the first.
      drops.DropItem(kind, {std::exchange(x, -x), 2}, 100)->Get<BonusItemObjectShip>()->Offer(NextGuest());
    }
  }
  void Super() { Player::Instance()->StartSuperMode(); }
  void Hit() { Ship()->TakeHit(25); }
  void Ice() { Ship()->SetIceAdverseEffect(3); }
  void Poison() { Ship()->SetPoisonAdverseEffect(3, 1, {this, &TestShip::Sting}); }
  void Shield() { Ship()->EnableShield(4); }
  void Magnet() { Player::Instance()->ActivateMagnet(4); }
  // One button for both ways: a dead ship is revived, and a living one loses all its health at
  // once, without going through TakeHit.
  void KillOrRevive() {
    if (Ship()->IsDead()) {
      Player::Instance()->Revival(1);
    } else {
      Player::Instance()->Health->SetHealthCurrent(0);
    }
  }
  void Warp() { TransitionEffectUI::Instance()->ShowEffect(); }
  void Win() {
    GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
    GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  }

 private:
  // Counts up before use, so the first guest has index 1, and index 0 comes at the end of a round.
  // Wingman and Pickups share the count, so using one also moves the other on.
  ShipIndex NextGuest() { return ShipIndex(++guests % kShipCount); }
  int guests = 0;
  void Sting() { Ship()->TakeHit(5); }
};
DESCRIBE(TestShip, facts, NextShip, Power, Wingman, Pickups, Super, Hit, Ice, Poison, Shield, Magnet,
         KillOrRevive, Warp, Win);

}  // namespace game
