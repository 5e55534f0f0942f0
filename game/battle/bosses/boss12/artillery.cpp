/*
 * Runs the shared part of an attack whose shots are decided by a list of styles, and holds the
 * helpers those styles and their shells call. Set-up may shuffle the list and puts the pointer at
 * its start; NextStyle then moves it on and reshuffles after the last. While the attack runs the
 * boss keeps moving by itself, and clean-up stops it. Pending shells outlive a cancel and are
 * taken back at the end of the phase.
 */
#include "game/battle/bosses/boss12/artillery.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/fight/motion/areas.h"

namespace game::bosses {

DESCRIBE(Boss12StyleBase, delayBetweenWave);
DESCRIBE(Boss12ArtilleryAttack, bossMove, offsetToTarget, animHold, animShoot, delayBeforeShoot,
         delayAfterShoot, shootStyles, isShuffleStylesOnStart);

void Boss12ArtilleryAttack::SetUp() {
  BossAttackGeneral::SetUp();
  if (isShuffleStylesOnStart) Rules().Shuffle(shootStyles);
  shootStyleIndexPointer = 0;
}

// Goes over all styles, not just the current one: the pointer may have moved on while an earlier
// style is still at work.
void Boss12ArtilleryAttack::OnEndPhase() {
  for (const Ref<Boss12StyleBase>& style : shootStyles) style->DestroyShoots();
}

Routine Boss12ArtilleryAttack::StartAttack() {
  bossMove->StartAutoMoveAvoidTarget(*target, {0, offsetToTarget});
  co_await BossAttackGeneral::StartAttack();
}

void Boss12ArtilleryAttack::CleanUp() {
  BossAttackGeneral::CleanUp();
  bossMove->StopMove();
}

void Boss12ArtilleryAttack::NextStyle() {
  if (++shootStyleIndexPointer < shootStyles.size()) return;
  Rules().Shuffle(shootStyles);
  shootStyleIndexPointer = 0;
}

std::vector<Vec2> ScatterOverCells(const Rect& relativeArea, std::array<int, 2> division, float share,
                                   float randomness) {
  const int cells = division[0] * division[1];
  std::vector<int> order = RandomUtility::GetShuffledIndexArray(cells);
  // With 24 cells and a share of 0.3, 7.2 rounds to 7 cells. The clamp keeps resize from adding
  // zeros, which would name cell 0 again.
  order.resize(std::clamp(Rounded(share * static_cast<float>(cells)), 0, cells));
  std::vector<Vec2> places;
  for (const int index : order) {
    const Rect cell = CellOf(relativeArea, division, index);
    places.push_back(RandomScreenPlaceIn(Rect::Around(cell.Center(), cell.Size() * randomness)));
  }
  return places;
}

std::optional<size_t> RingLevel(float difficulty, float levelsPerDifficulty,
                                const std::vector<int>& bulletsEachLevel) {
  // With 10 levels per difficulty, 1.2 gives row 2. The size is cast before subtracting, so an
  // empty table gives -1 and no ring.
  const int level = std::min(Rounded((difficulty - 1) * levelsPerDifficulty),
                             static_cast<int>(bulletsEachLevel.size()) - 1);
  if (level < 0 || bulletsEachLevel[level] <= 0) return std::nullopt;
  return level;
}

void FireRing(ZedoNwayShot& shooter, int bullets, float bulletSpeed, float damage) {
  shooter.damage = damage;
  shooter.bulletNum = shooter.wayNum = bullets;
  // Six bullets stand 60 degrees apart. The count must be above zero, which RingLevel ensures.
  shooter.betweenAngle = 360.f / static_cast<float>(bullets);
  shooter.bulletSpeed = bulletSpeed;
  shooter.Shot();
}

void BlastShip(Vec2 center, float radius, LayerMask layers, float damage) {
  const auto isShip = [](const Hit& hit) { return hit->tag == "Player"; };
  if (Ship() && std::ranges::any_of(Colliders().All(Probe::Circle(center, radius), layers), isShip))
    Ship()->TakeHit(std::trunc(damage));
}

}  // namespace game::bosses
