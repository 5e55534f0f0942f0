// Ship 8's slashes: volleys of blades to the middle, the left and the right in turn, and a seeking slash that
// cuts everything near the ship. While that finds targets, no blades are thrown.
#pragma once

#include "game/battle/player/bullets/bullet_ship8.h"
#include "game/battle/player/weapons/ship8_effects.h"
#include "game/battle/player/weapons/ship_weapon.h"

namespace game {

struct Ship8DataByLevel {
  int bulletNum = 1;  // blades on each side
  float scale = 1;
  float timeCD = 1;  // of three volleys
  float findingSize = 1;
};

class Ship8Attack : public ShipWeapon {
 public:
  using MoveType = BulletShip8::MoveType;
  static constexpr const char *L_FIRE_ANIM = "action-shoot1_L", *R_FIRE_ANIM = "action-shoot1_R";
  static constexpr float FINDING_SUPER_RADIUS = 4, FINDING_TIME_CD = 0.125f;
  static constexpr float FINDING_RADIUS_EXPORT = 20.f / 27;  // for each unit of the circle's scale

  engine::Ref<engine::Effect> streakEff;
  std::vector<Ship8DataByLevel> dataConfigs;  // by power
  engine::TemplateRef slash, superSlash;
  std::vector<engine::Ref<engine::Effect>> slashEffs;  // with every volley
  std::vector<engine::Color> colorBulletLibrary;       // from the outermost blade inwards
  engine::Ref<SceneObject> hideSuperVfx;
  engine::Ref<SlashFindingShip8Config> slashFindingVfx, slashFindingSuperVfx;
  float findingCritRatio = 0.05f;
  Name fireClip, findingFireClip;

  void Fire() override;  // a volley, unless the seeking slash has just found somebody
  void FireFinding();    // the seeking slash
  void ShowStreak(Vec3 at) { streakEff->ShowAt(at); }

  void RefreshBulletByLevel(int level) override;
  void RefreshBulletByCurrentLevel() override;
  void RefreshWhenSuper() override;
  void RefreshWhenEndSuper() override;
  void DisableFire() override;

  void Created() override;
  void Enabled() override;
  void Update() override;

 private:
  Routine ThrowVolley(MoveType type);
  void Throw(MoveType type, float damage, float shift, float range, bool flip, engine::Color color);
  bool Cut(SceneObject& touched);

  float mainDamage = 0, innerDamage = 0, findingDamage = 0;  // of a blade, the innermost, a seeking hit
  float timeCD = 0, timeCDFinding = 0, timeCDRuntime = 0, timeCDFindingRuntime = 0;
  float scaleBulletCurrent = 1, findingRadius = 0;
  int bulletNumberCurrent = 1, bulletCounter = 0;
  double lastTimeFindingFire = -1;
  bool hasBegun = false;     // its guns have started
  bool hidesCircle = false;  // in a warp, and once the battle is won
};

}  // namespace game
