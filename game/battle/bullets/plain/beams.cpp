/*
 * Casts beams against colliders and moves line points to match. KtLaser does so once per call of
 * Fire and hurts the enemies above it, while LineRendererRaycast looks for the player on each
 * Update and leaves the far end in castHitPos, which SetLinePosFromOtherLR copies into another
 * line. LaserAttackBullet times a warning before it shows its beam, and LaserFollowShip turns its
 * object towards the ship.
 */
#include "game/battle/bullets/plain/beams.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/core/util/geometry.h"

namespace game {

DESCRIBE(KtLaser, line, hitEff, timeRender, damage, isThrough, Fire);
DESCRIBE(LineRendererRaycast, line, castType, hitEff, xBoxCast, angle, justDownDirect, onCastedAction);
DESCRIBE(LaserAttackBullet, lineRendererLaser, notiLaserLine, lightning, speedMat);
DESCRIBE(LaserFollowShip, leftSpeed);

// --- KtLaser ---

void KtLaser::Fire() {
  constexpr size_t kMost = 20;
  const Vec3 from = object->WorldPosition(), end{from.x, UIPosToWorld::Get().yMax, from.z};
  std::vector<engine::Hit> hits =
      engine::Colliders().All(engine::Probe::Line(from.XY(), end.XY()), engine::LayerMask::Of("Enemy"));
  if (!hits.empty()) {
    line->points.resize(std::max<size_t>(2, line->points.size()));
    line->points[1] = line->object->ToLocal(end);
    // Without isThrough one hit is kept, otherwise up to 20: 25 hits shrink to 1 or to 20.
    hits.resize(std::min(hits.size(), isThrough ? kMost : 1));
    std::vector<engine::LifeRef<SceneObject>> enemies;  // one may take others along
    for (const engine::Hit& hit : hits) enemies.push_back(hit.collider->object);
    for (const engine::LifeRef<SceneObject>& enemy : enemies) {
      if (enemy) Hurt(*enemy);
    }
  }
  // The far end is sent back to the line's own origin, also after a miss, provided that the line
  // has a second point to move.
  if (line->points.size() >= 2) {
    KtGlobalExtendsionMethod::SetIndexPosLRByTime(*line, 1, {}, 0.15f, engine::Ease::Linear, timeRender);
  }
}
void KtLaser::Hurt(SceneObject& enemy) {
  auto* target = enemy.Get<ITakeDamage>();
  if (!target || target->IsBlockDamage()) return;
  const Vec3 at = enemy.WorldPosition();
  target->TakedDamage(damage, at);
  ParticleSystemExtension::PlayIfExisted(hitEff.Get(), at);
}

// --- LineRendererRaycast ---

void LineRendererRaycast::Created() {
  if (!line) line = Get<engine::Line>();
  // Update and both casts use points 0 and 1 unchecked, so they must exist from the start.
  if (line->points.size() < 2) line->points.resize(2);
}

// The direction comes from the line's current far end, which Update itself wrote in the last tick.
// The box is moved 20 units that way, however short the line is now.
std::optional<Vec2> LineRendererRaycast::CastBox() const {
  const Vec2 from = line->object->ToWorld(line->points[0]).XY(),
             to = line->object->ToWorld(line->points[1]).XY();
  if (from == to) return {};
  const engine::Hit hit = engine::Colliders().First(
      engine::Probe::Box(from, {xBoxCast, 20}, angle).Moved(to - from, 20), engine::LayerMask::Of("Player"));
  return hit ? std::optional(hit.point) : std::nullopt;
}
std::optional<Vec2> LineRendererRaycast::CastRays() const {
  const Vec3 from = line->object->ToWorld(line->points[0]), to = line->object->ToWorld(line->points[1]);
  const Vec2 way = justDownDirect ? (-object->Up()).XY() : (to - from).XY();
  if (way == Vec2()) return {};
  // The middle ray goes first and the first one that hits wins, even if a side ray would hit
  // something nearer.
  for (const float side : {0.f, xBoxCast, -xBoxCast}) {
    const Vec2 start = (from + object->Right() * side).XY();
    const engine::Hit hit =
        engine::Colliders().First(engine::Probe::Ray(start, way, 20), engine::LayerMask::Of("Player"));
    if (hit) return hit.point;
  }
  return {};
}

void LineRendererRaycast::Update() {
  const bool box = castType == CastType::BoxCast;
  const std::optional<Vec2> hit = box ? CastBox() : CastRays();
  Vec3& end = line->points[1];
  if (hit) {
    const Vec3 local = line->object->ToLocal(*hit);
    // A side ray hits beside the beam, so x is dropped to keep the beam straight: a hit at local
    // (0.2, -5) ends it at (0, -5).
    end = box ? local : Vec3{0, local.y};
    if (hitEff && line->IsEnabled()) {
      hitEff->SetWorldPosition(*hit);
      hitEff->SetActive(true);
      onCastedAction.Raise();
    }
  } else {
    end = box ? Vec3{0, -8} : Vec3{0, -15};
    if (hitEff) hitEff->SetActive(false);
  }
  castHitPos = end;
}

// --- LaserAttackBullet, LaserFollowShip ---

engine::Routine LaserAttackBullet::Attack() {
  if (notiLaserLine) notiLaserLine->SetActive(true);
  co_await engine::Seconds(1);
  if (notiLaserLine) notiLaserLine->SetActive(false);
  lineRendererLaser->scroll = speedMat;
  Shine(true);
}
void LaserAttackBullet::Shine(bool on) {
  if (lineRendererLaser) lineRendererLaser->object->SetActive(on);
  if (lightning) lightning->SetActive(on);
}

void LaserFollowShip::Update() {
  const Vec2 way = (ShipPosition() - object->WorldPosition()).XY();
  if (way == Vec2()) return;
  // Turns by a share of the remaining angle: leftSpeed 1 and a tick of 0.02 seconds give 2
  // percent. The clamp keeps a long tick from turning past the ship.
  object->SetWorldRotation(engine::Slerp(object->WorldRotation(),
                                         engine::Quat::Angle(MathExtension::AngleDownTo(way)),
                                         engine::Clamp01(leftSpeed * engine::Time().delta)));
}

// Keeps one point of the line beside it where another beam ends.
class SetLinePosFromOtherLR : public Component {
 public:
  Ref<LineRendererRaycast> otherLineCast;
  int pointIndex = 1;
  // The point is in the other line's coordinates and is copied unconverted, so both lines need the
  // same local space. The index must exist in this line.
  void Update() override { Get<engine::Line>()->points.at(pointIndex) = otherLineCast->castHitPos; }
};
DESCRIBE(SetLinePosFromOtherLR, otherLineCast, pointIndex);

}  // namespace game
