/*
 * Runs the children that a killed split enemy leaves behind, the ring of links between them and
 * the holders that carry them. A child's Init starts three routines side by side: one flies it to
 * its landing place, one switches its link on and off, and one blocks damage while an older ring
 * is being cleared. The controller's list defines the ring, as each child looks up the entry after
 * its own every tick. A child leaves that list when it is disabled, so its neighbours close the
 * gap by themselves.
 */
#include "game/battle/enemies/special/older/split_ring.h"

#include "engine/collision/collisions.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/danger_zone.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"

namespace game {

using engine::Probe;
using engine::Routine;
using engine::Seconds;
using engine::Time;
using engine::Tween;

DESCRIBE(SpecialEnemySplitChild, turnOn, turnOff, particleLeader1, particleLeader2, parLinking, lineRenderer,
         skeletonAnimation, allowRotate, myRotation, shotCtrls, shotCD, shotIndex);
DESCRIBE(SpecialEnemySplitController, RemoveAll, ClearList);
DESCRIBE(SpecialEnemySplitGOBChase, moveSpeed, clampY);
DESCRIBE(SpecialSplitGobChase);

// --- A child ---

void SpecialEnemySplitChild::Init(const Birth& how) {
  birth = how;
  Health()->Setup(static_cast<float>(birth.hp));
  SpecialEnemyHelper::Switch({particleLeader1}, false);
  Run(Arrive());
  // Both handles are kept because ReApplySetLaser must stop these two routines without stopping
  // the flight.
  laser = Run(SetLaser());
  delay = Run(Delay());
}

Routine SpecialEnemySplitChild::Arrive() {
  // The collider stays off for the half-second jump and half a second more, so it comes on about
  // when a sweeping holder starts to move.
  coll->SetEnabled(false);
  co_await Tween(object).InWorld().JumpTo(birth.landing.XY(), 1, 1, 0.5f);
  // The landing place was worked out in world space, so the child joins its holder only on
  // arrival; from then on the holder's spin and sweep carry it.
  object->SetParent(birth.holder.Get());
  SpecialEnemyHelper::Switch(turnOn, true);
  SpecialEnemyHelper::Switch(turnOff, false);
  firstPos = object->WorldPosition();
  // The interval equals the length of one MoveRandom step: with 3 seconds off, a drift of 1.5
  // seconds starts every 1.5 seconds.
  if (birth.roams)
    Every(birth.rhythm.offTime / 2, &SpecialEnemySplitChild::MoveRandom, engine::TimeKind::Game, 0.5f);
  co_await Seconds(0.5f);
  coll->SetEnabled(true);
}

Routine SpecialEnemySplitChild::Delay() {
  SetBlockDmg(true);
  // A group born during DelayRemoveAll waits here unharmed, just as Join keeps it out of the ring
  // until the old one is gone.
  co_await engine::Until([] { return SpecialEnemySplitController::Instance()->allowAddMoreChild; });
  SetBlockDmg(false);
  co_await Seconds(2);
  allowLaser = true;
}

Routine SpecialEnemySplitChild::SetLaser() {
  co_await Seconds(0.75f);
  while (true) {
    Link(true);
    co_await Seconds(birth.rhythm.onTime);
    Link(false);
    co_await Seconds(birth.rhythm.offTime);
  }
}

void SpecialEnemySplitChild::Link(bool on) {
  allowLaser = on;
  skeletonAnimation->Play(on ? "attack2-loop" : "idle", {.loop = true});
  if (on) return parLinking->Play();
  parLinking->Stop();
}

// Restarts the on and off cycle from its first wait, so that children already in the ring follow
// the rhythm of a newly joined group.
void SpecialEnemySplitChild::ReApplySetLaser(LaserRhythm to) {
  laser.Stop();
  // Delay ends by setting allowLaser, which would cut into the new cycle. It may also be stopped
  // before it has lifted its damage block, so the block is lifted here.
  delay.Stop();
  SetBlockDmg(false);
  Link(false);
  birth.rhythm = to;
  laser = Run(SetLaser());
}

void SpecialEnemySplitChild::StopAllCor() {
  CancelAll();
  StopRoutines();
}

void SpecialEnemySplitChild::SetBlockDmg(bool blocks) { Health()->isBlockDamage = blocks; }

void SpecialEnemySplitChild::MoveRandom() {
  // Each step is chosen around the landing place and not around the current position, so the child
  // can't wander off step by step.
  Tween(object)
      .InWorld()
      .MoveTo(SpecialEnemyHelper::FindRandomNear(firstPos, 1, 1).XY(), birth.rhythm.offTime / 2)
      .Ease(engine::Ease::Linear);
}

void SpecialEnemySplitChild::Update() {
  // A child checks only the link that starts at itself, so a ring of five makes five checks a tick
  // while the lasers are on.
  const auto* next = allowLaser ? SpecialEnemySplitController::Instance()->Following(*this) : nullptr;
  if (!next) return;
  SpecialEnemyHelper::HurtShipIn(
      Probe::Line(object->WorldPosition().XY(), next->object->WorldPosition().XY()),
      static_cast<float>(birth.damage));
}

// The link is drawn after all have moved.
void SpecialEnemySplitChild::LateUpdate() {
  // The angle must be set before ToLocal is used below, since the danger zone's end is given in
  // the child's own turned space.
  if (allowRotate) object->SetWorldAngle(myRotation);
  const auto* next = SpecialEnemySplitController::Instance()->Following(*this);
  if (auto* danger = Get<DangerZone>())  // also before the first link
    danger->to = next ? object->ToLocal(next->object->WorldPosition()).XY() : Vec2();
  lineRenderer->SetEnabled(next && allowLaser);
  // The points are kept up to date while the line is off too, so it is in place as soon as it is
  // switched on.
  if (next) lineRenderer->points = {object->WorldPosition(), next->object->WorldPosition()};
}

void SpecialEnemySplitChild::Die() {
  SoundManager::PlaySoundFx("EnemyDie");
  EnemyEntity::Die();
}

void SpecialEnemySplitChild::FinishDeath() {
  SpecialEnemyHelper::Show(templateDie, object->WorldPosition());
  // The parent is read before the child is destroyed. Switching the child off first runs Disabled,
  // which takes it out of the ring.
  SceneObject* const holder = object->Parent();
  object->SetActive(false);
  engine::Destroy(*object);
  if (holder && holder->Children().empty()) engine::Destroy(*holder);  // it ends with its last child
}

void SpecialEnemySplitChild::Disabled() {
  if (SpecialEnemySplitController::instanceExists())
    SpecialEnemySplitController::Instance()->RemoveChild(*this);
  EnemyEntity::Disabled();
}

// --- The ring ---

Routine SpecialEnemySplitController::Join(Children children, bool links) {
  while (!allowAddMoreChild) co_await engine::NextTick();
  // Children may have died while the group waited. Without the check for an empty group,
  // children[0] below would read past the end.
  std::erase_if(children, [](const auto& child) { return !child || !child->On(); });
  if (children.empty()) co_return;
  // Done before the new group is added, so only the older children restart; the new ones already
  // run this rhythm since their own Init.
  for (const auto& child : specialEnemyChildrensList) child->ReApplySetLaser(children[0]->Rhythm());
  SetChilds(children);
  autoLink = links;
}

SpecialEnemySplitChild* SpecialEnemySplitController::Following(const SpecialEnemySplitChild& child) const {
  const auto at =
      std::ranges::find_if(specialEnemyChildrensList, [&](const auto& one) { return one.Get() == &child; });
  // A child that has not joined yet gets no link, and neither does the last one left. With exactly
  // two, each follows the other and both links lie on the same segment.
  if (at == specialEnemyChildrensList.end() || specialEnemyChildrensList.size() < 2) return nullptr;
  return (at + 1 == specialEnemyChildrensList.end() ? specialEnemyChildrensList.front() : at[1]).Get();
}

void SpecialEnemySplitController::RemoveChild(const SpecialEnemySplitChild& child) {
  std::erase_if(specialEnemyChildrensList, [&](const auto& one) { return !one || one.Get() == &child; });
}

// Joining is shut off first, so that no new group enters the list while it is being emptied.
Routine SpecialEnemySplitController::DelayRemoveAll() {
  allowAddMoreChild = false;
  autoLink = true;
  for (const auto& child : specialEnemyChildrensList) {
    // All routines stop before the first death, so a laser keeps the state it has now, and nothing
    // lifts the damage block set next.
    child->StopAllCor();
    child->SetBlockDmg(true);
  }
  // The front is read anew each time because the list shrinks through RemoveChild as the children
  // are disabled; the loop ends only when it is empty.
  while (!specialEnemyChildrensList.empty()) {
    specialEnemyChildrensList.front()->Die();
    co_await Seconds(0.1f);
  }
  allowAddMoreChild = true;
}

// --- Holders ---

void SpecialEnemySplitGOBChase::Init(float spin, float reach, bool childrenRoam) {
  rotateSpeed = spin;
  myRadius = reach;
  childRandomMove = childrenRoam;
}

bool SpecialEnemySplitGOBChase::CastInnerCircle() const {
  const Probe circle = Probe::Circle(object->WorldPosition().XY(), myRadius);
  return static_cast<bool>(engine::Colliders().First(circle, Layers::PlayerPhysic()));
}

void SpecialEnemySplitGOBChase::Update() {
  // Roaming children are moved in world space around a fixed place, so their holder neither spins
  // nor sweeps.
  if (childRandomMove) return;
  object->SetAngle(object->Angle() + rotateSpeed * Time().delta);
  if (Time().time < movesFrom) return;
  const Vec3 at = object->WorldPosition();
  // clampY.x is the top and clampY.y the bottom. From height 0 at speed 2 the holder reaches 2
  // after one second, spends that tick turning, then needs two seconds down to -2.
  if (way > 0 ? at.y >= clampY.x : at.y <= clampY.y) {
    way = -way;
  } else {
    object->SetWorldPosition(at + Vec3{0, way * moveSpeed * Time().delta});
  }
}

void SpecialSplitGobChase::Update() {
  // This is checked before the two-second wait, so a holder outside the play area is switched off
  // even while it waits.
  if (!UIPosToWorld::IsInsideScreen(object->WorldPosition())) return object->SetActive(false);
  if (Time().time < movesFrom) return;
  object->SetWorldPosition(object->WorldPosition() - Vec3{0, 0.025f * Time().delta});
  object->SetAngle(object->Angle() + 100 * Time().delta);
}

}  // namespace game
