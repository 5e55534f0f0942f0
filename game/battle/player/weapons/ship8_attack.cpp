/*
 * Runs two timers side by side, one for volleys of blades and one for a slash around the ship. A
 * slash that finds a target notes the time, and Fire skips its volleys for a quarter of a second
 * after that. The power refresh turns the level's data into intervals, damage and reach, and super
 * mode then overwrites part of these, so it has to come second. Both timers stand still under a
 * fire block or a pause.
 */
#include "game/battle/player/weapons/ship8_attack.h"

#include "engine/collision/collisions.h"
#include "engine/object/palette.h"
#include "engine/object/pool.h"
#include "engine/skeleton/skeleton.h"
#include "game/battle/field/damage_numbers.h"
#include "game/core/constants.h"

namespace game {

DESCRIBE(Ship8DataByLevel, bulletNum, scale, timeCD, findingSize);
DESCRIBE(Ship8Attack, streakEff, dataConfigs, slash, superSlash, slashEffs, colorBulletLibrary, hideSuperVfx,
         slashFindingVfx, slashFindingSuperVfx, findingCritRatio, fireClip, findingFireClip);

namespace {

// Blades from the inside out: how far from the ship's middle they start, and how far they swing to each side.
struct SlashPattern {
  std::array<float, 4> middle, left, right;
};
constexpr SlashPattern kSlashPatterns[] = {
    {{0.35f}, {0.75f}, {0.75f}},
    {{0.25f, 0.5f}, {0.75f, 1.5f}, {0.75f, 1.5f}},
    {{0.25f, 0.5f, 0.75f}, {0.75f, 1.5f, 2.25f}, {0.75f, 1.5f, 2.25f}},
    {{0.2f, 0.55f, 0.9f, 1.25f}, {0.75f, 1.35f, 1.95f, 2.55f}, {0.75f, 1.35f, 2.95f, 2.55f}},
};

// What a tick is late counts for the next one.
bool IsSlashDue(float& left, float interval) {
  // With 0.01 left and a frame of 0.02 the timer falls to -0.01, and an interval of 0.3 then
  // leaves 0.29. A call reports one slash at most, so a frame longer than the interval is made up
  // for over the next calls.
  left -= engine::Time().delta;
  const bool due = left <= 0;
  if (due) left += interval;
  return due;
}

}  // namespace

void Ship8Attack::Created() {
  ShipWeapon::Created();
  WarpBegan().Add(this, [this](Warp) { hidesCircle = true; });
  WarpEnded().Add(this, [this] { hidesCircle = false; });
}

void Ship8Attack::Enabled() {
  hidesCircle = false;
  ShipWeapon::Enabled();
}

void Ship8Attack::DisableFire() {
  hidesCircle = true;
  ShipWeapon::DisableFire();
}

void Ship8Attack::Update() {
  hasBegun |= !IsBlocked();
  const bool hides = hidesCircle || !hasBegun || (shipComp && shipComp->IsDead());
  // At most one of the two circles shows. SetCircle acts only on a change, so calling it every
  // frame does not restart the fade.
  slashFindingVfx->SetCircle(hides || IsOwnSuper());
  slashFindingSuperVfx->SetCircle(hides || !IsOwnSuper());
  if (IsBlocked() || engine::Time().Paused()) return;
  if (IsSlashDue(timeCDRuntime, timeCD)) Fire();
  if (IsSlashDue(timeCDFindingRuntime, timeCDFinding)) FireFinding();
}

// --- Power ---

// The first call may come in the middle of super mode, which sets only some of the weapon's values.
void Ship8Attack::RefreshBulletByCurrentLevel() {
  RefreshBulletByLevel(ShipDataRuntimeProvider::PowerCurrent());
  slashFindingSuperVfx->object->SetActive(IsOwnSuper());
  if (IsOwnSuper()) RefreshWhenSuper();
}

void Ship8Attack::RefreshWhenSuper() {
  const float damage = ShipDamage(ShipIndex(7), kSuperLevel);
  timeCDFinding = FINDING_TIME_CD / 2;
  scaleBulletCurrent = 1.5f;
  bulletNumberCurrent = 4;
  timeCD = dataConfigs.back().timeCD / 3;
  // Ten times the ship's damage per second, shared by four blades and raised by a quarter: a
  // timeCD of 0.1 and a damage of 100 give 31.25 a blade.
  mainDamage = 1.25f * timeCD * 10 * damage / 4;
  // Small targets meet only some of the four. Where the power throws fewer and stronger blades, the inner
  // ones make up for that, with a tenth to spare.
  const int power = ShipDataRuntimeProvider::PowerCurrent();
  // A single blade counts as 1.3, which limits the boost. With timeCD 0.1 and a damage of 80 at
  // this power, one blade gives 1.1 * 80 / 1.3, about 67.7, for the inner one; four give 22, so
  // mainDamage stands if it is 31.25.
  const float without = std::max(1.3f, static_cast<float>(dataConfigs.at(power).bulletNum));
  innerDamage = std::max(mainDamage, 1.1f * timeCD * 10 * ShipDamage(ShipIndex(7), power) / without);
  findingDamage = timeCDFinding * 15 * damage;  // more than the blades that it holds back
  slashFindingSuperVfx->object->SetActive(true);
}
void Ship8Attack::RefreshWhenEndSuper() {
  RefreshBulletByCurrentLevel();
  hideSuperVfx->SetActive(true);
}

void Ship8Attack::RefreshBulletByLevel(int level) {
  const Ship8DataByLevel& data = dataConfigs.at(level);
  const float damage = ShipDamage(ShipIndex(7), level);
  timeCDFinding = FINDING_TIME_CD;
  bulletNumberCurrent = data.bulletNum;
  timeCD = data.timeCD / 3;
  // The number of blades must be 1 to 4: it divides here, and ThrowVolley throws nothing for other
  // counts. A middle volley throws this number on both sides, so twice as many blades.
  innerDamage = mainDamage = timeCD * 10 * damage / static_cast<float>(data.bulletNum);
  findingDamage = damage * 0.95f * timeCDFinding * 10;
  scaleBulletCurrent = data.scale * 0.35f;
  slashFindingVfx->SetSize(data.findingSize);
  // About 2.04 at size 1. The new reach counts at once, while the circle takes half a second to
  // grow to it.
  findingRadius = data.findingSize * SlashFindingShip8Config::kCircleScale * FINDING_RADIUS_EXPORT;
}

// --- Blades ---

void Ship8Attack::Fire() {
  // The slash comes every 0.125 seconds or faster, so while it finds targets this wait keeps being
  // renewed. A skipped volley is lost, but the turn of middle, left and right does not move on.
  if (engine::Time().time - lastTimeFindingFire < 0.25) return;
  SoundManager::PlayOneShot(fireClip, 0.35f);
  for (const auto& effect : slashEffs) effect->Play();
  const MoveType type = std::array{MoveType::MIDDLE, MoveType::LEFT, MoveType::RIGHT}[bulletCounter++ % 3];
  engine::Skeleton& skeleton = *Get<engine::Skeleton>();
  if (type != MoveType::RIGHT) skeleton.Play(L_FIRE_ANIM, {.track = 1});
  if (type != MoveType::LEFT) skeleton.Play(R_FIRE_ANIM, {.track = 2});
  Run(ThrowVolley(type));
}

Routine Ship8Attack::ThrowVolley(MoveType type) {
  co_await engine::Seconds(0.1f);
  // Read after the delay, so a power change in that tenth of a second already counts for this
  // volley.
  const int count = bulletNumberCurrent;
  if (count < 1 || count > 4) co_return;
  const SlashPattern& pattern = kSlashPatterns[count - 1];
  for (int i = 0; i < count; ++i) {
    // The library starts with the outermost colour, the loop with the innermost blade: of three
    // blades, the first takes colour 2 and the last colour 0.
    const engine::Color color = colorBulletLibrary.at(count - 1 - i);
    const float damage = i == 0 ? innerDamage : mainDamage;
    if (type == MoveType::MIDDLE) {
      Throw(type, damage, -pattern.middle[i], 0, false, color);
      Throw(type, damage, pattern.middle[i], 0, true, color);
    } else if (type == MoveType::LEFT) {
      Throw(type, damage, 0, pattern.left[i], false, color);
    } else {
      Throw(type, damage, 0, pattern.right[i], i < 2, color);
    }
  }
}

void Ship8Attack::Throw(MoveType type, float damage, float shift, float range, bool flip,
                        engine::Color color) {
  const engine::TemplateRef& blade = ShipDataRuntimeProvider::IsSuper() ? superSlash : slash;
  SceneObject& made = Spawn(*blade, {.angle = 0.f, .inWorld = object->WorldPosition() + Vec3{shift, 0}});
  made.Get<engine::Sprite>()->color = color;
  made.Get<BulletShip8>()->Setup(nullptr, damage, type, flip, range, scaleBulletCurrent);
}

// --- The seeking slash ---

void Ship8Attack::FireFinding() {
  const bool super = ShipDataRuntimeProvider::IsSuper();
  const auto reach =
      engine::Probe::Circle(object->WorldPosition().XY(), super ? FINDING_SUPER_RADIUS : findingRadius);
  std::array<engine::Hit, 50> hits;
  const int count = engine::Colliders().Into(hits, reach, Layers::EnemyPhysic());
  if (count == 0) return;
  SoundManager::PlayOneShot(findingFireClip, 1, 0.15f);
  bool found = false;
  // The |= calls Cut for every hit, where a short-circuiting || would stop at the first success.
  // The array limits one slash to 50 hits.
  for (const engine::Hit& hit : std::span(hits).first(count)) found |= Cut(*hit.collider->object);
  if (!found) return;
  (IsOwnSuper() ? slashFindingSuperVfx : slashFindingVfx)->Play();
  lastTimeFindingFire = engine::Time().time;
}

// False if it is nothing that can be hurt.
bool Ship8Attack::Cut(SceneObject& touched) {
  // An earlier cut of the same slash may have put this object out. A target that blocks damage
  // still counts as found and so holds the blades back.
  auto* target = touched.Awake() ? touched.Get<ITakeDamage>() : nullptr;
  if (!target) return false;
  const Vec3 at = touched.WorldPosition();
  ShowStreak(at);
  if (target->IsBlockDamage()) {
    if (DamageNumbers()) DamageNumbers()->SpawnCustomText("block", engine::Palette::Of("item.common"), at);
  } else if (Hit(*target, findingDamage, findingCritRatio, at).critical) {
    ShakeCameraCustom(0.06f, 0.2f);
  }
  return true;
}

}  // namespace game
