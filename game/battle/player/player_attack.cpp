#include "game/battle/player/player_attack.h"

#include "engine/asset/config.h"
#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/field/targets.h"
#include "game/battle/player/bullets/bullet_character.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/fx/sound_manager.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

DESCRIBE(GunShot, x, y, angle, factor, pair, homing);
DESCRIBE(ShipGun, sound, ahead, bullet, sideBullet, interval, share, speed, size, sideSize, sideSpeed,
         addsWingBonus, levels);
DESCRIBE(PlayerAttack, typeShip, levelBullet);

namespace {

constexpr int kGuns = 4;

// A run's enemies are measured by the run's base damage: there the gun grows with it.
float RunScale() {
  constexpr float kOwnBase = 10;
  return RunStats() ? std::max(1.f, RunStats()->BaseDamage() / kOwnBase) : 1;
}

float DamageOf(ShipIndex ship, int power) {
  return RunScale() *
         KtFormulas::GetDamageShipByLevelPower(ship, power, ShipDataManager::GetShipLv(ship) - 1);
}

}  // namespace

void PlayerAttack::Created() {
  beforeStart = blocks.Ask();
  ChangeShipAttack(GameManager::Instance()->ShipUsingIndex());
  if (GameManager::Instance()->modePlay == GamePlayMode::BossMode) levelBullet = MaxLevel();
}

void PlayerAttack::ChangeShipAttack(ShipIndex ship) {
  typeShip = ship.Clamped();
  ships::ItemEquippedDataManager::SetShipInBattle(this, typeShip.Number());
  if (!std::exchange(gotStartPower[typeShip.value], true))
    levelBullet += KtFormulas::GetStartPower(typeShip.Number());
  levelBullet = std::min(levelBullet, MaxLevel());
}

int PlayerAttack::MaxLevel() const { return ShipDataManager::GetShipPower(typeShip); }
int PlayerAttack::GetLevelPower(ShipNumber ship) const { return ShipDataManager::GetShipLv(ship.Index()); }
float PlayerAttack::GetDamage() const { return DamageOf(ShipIndex(0), Power()); }

engine::Token PlayerAttack::Block() {
  engine::Token token = blocks.Ask();
  OnBlockChangeAction.Raise(BlockFireCounter());
  return token;
}

void PlayerAttack::Unblock(engine::Token& token) {
  token.End();
  OnBlockChangeAction.Raise(BlockFireCounter());
}

void PlayerAttack::DisableAttack(float duration) {
  DisableAttack();
  ComponentExtension::WaitToDo(
      *this, [this] { EnableAttack(); }, duration);
}

void PlayerAttack::EnableAttack() {
  if (disabled.empty()) return;
  Unblock(disabled.back());
  disabled.pop_back();
}

void PlayerAttack::Begin() { Unblock(beforeStart); }

void PlayerAttack::Update() {
  if (typeShip.value >= kGuns) return;
  sec += engine::Time().delta;
  if (blocks.On()) return;
  const auto& gun = engine::Config<ShipGun>("ships/guns/" + std::to_string(typeShip.Number().value));
  if (sec < gun.interval[Power()]) return;
  // What a tick is late counts for the next volley, and this one's bullets have flown for so long: they
  // follow each other evenly.
  sec -= gun.interval[Power()];
  if (sec > engine::Clock::kTick) sec = 0;
  Fire(gun);
}

void PlayerAttack::Fire(const ShipGun& gun) {
  SoundManager::PlaySoundFx(gun.sound, 1, 0.05f);
  const float wing = gun.addsWingBonus ? 1 + KtFormulas::DmgMultiplyByWing() / 100 : 1;
  const float damage = DamageOf(typeShip, Power()) * gun.share[Power()] * wing;
  SceneObject *left = nullptr, *right = nullptr;  // what its seekers go for
  if (gun.sideBullet) {
    left = FindNearestTarget(*object, {.side = -1});
    right = FindNearestTarget(*object, {.side = 1});
  }
  for (const GunShot& shot : gun.levels.at(Power())) {
    Shoot(gun, shot, damage, 1, right);
    if (shot.pair) Shoot(gun, shot, damage, -1, left);
  }
  fired.Raise();
}

void PlayerAttack::Shoot(const ShipGun& gun, const GunShot& shot, float damage, float side,
                         SceneObject* target) {
  const Vec3 at = object->WorldPosition() + Vec3{shot.x * side, gun.ahead + shot.y};
  const engine::TemplateRef& bullet = shot.homing ? gun.sideBullet : gun.bullet;
  SceneObject& made = Spawn(*bullet, {.angle = shot.angle * side, .inWorld = at});
  BulletCharacter& flying = *made.Get<BulletCharacter>();
  flying.SetScaleFade(1, (shot.homing ? gun.sideSize : gun.size)[Power()]);
  flying.setBull(damage * shot.factor, shot.homing ? gun.sideSpeed : gun.speed[Power()],
                 shot.homing ? target : nullptr);
  flying.Fly(sec);
}

}  // namespace game
