// Guns that fire together, and the order in which a pattern's shots go through several such groups.
#pragma once

#include "game/battle/bullets/patterns/random_shots.h"
#include "game/core/util/numbers.h"

namespace game {

struct GunGroupConfig {
  enum class GunLayout { SYNC, MIRROR, SINGLE = SYNC };

  GunLayout gunLayout = GunLayout::SYNC;
  std::vector<Ref<ZedoBaseShot>> guns;
  float delayShoot = 0;  // seconds before each of its shots
  Vec3 bulletScale{1, 1, 1};
  float damageScale = 1;
  engine::TemplateRef prefabBullet;  // in place of the guns' own

  // -1 for a gun whose turns and offsets are mirrored, else 1.
  float Side(size_t gun) const { return gunLayout == GunLayout::MIRROR && gun % 2 == 1 ? -1.f : 1.f; }
  void SetupGeneral(float baseDamage) const;  // damage and size of all its bullets
  void Shoot() const;
  void StopShooting() const;
};
ENUM_NAMES(GunGroupConfig::GunLayout, SYNC, MIRROR, SINGLE);

// Shots take the groups in turn. Seconds before shot number `shot`: its group's delay, and `betweenRounds` on
// top where the first group comes again.
float PauseBeforeShot(const std::vector<GunGroupConfig>& groups, size_t shot, float betweenRounds);

// The pattern angle from a gun to a place, in whole degrees.
float AimAngle(const ZedoBaseShot& gun, Vec2 target);
// The pattern angle that a reference object stands for: its own angle plus 90. Turned by 90 it fires down.
float AimAngle(const SceneObject* shootDirectionRefer);

// A gun as the kind of pattern that a shot needs; throws for another kind.
template <class Gun>
Gun& GunAs(ZedoBaseShot& gun) {
  Gun* const asKind = gun.As<Gun>();
  if (!asKind) throw std::logic_error(gun.Describe() + " is not the kind of gun that its shots need");
  return *asKind;
}

// Ranges are (least, most).
void SetChances(ZedoChanceShot& gun, float rangeSize, Vec2 speeds, Vec2 delays);

// Seconds until bullets that brake are back at the muzzle; `otherwise` for those that never are.
float TimeToReturn(float speed, float acceleration, float otherwise);

}  // namespace game
