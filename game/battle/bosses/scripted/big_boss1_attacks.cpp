// The attacks of BigBoss1. Dives go to fixed heights, so that two that overlap do not let it drift away.
#include "game/battle/bosses/scripted/big_boss1.h"
#include "game/battle/enemies/movement/goto_pos.h"

namespace game::bosses {

namespace {

using LycarusPart = BigBoss1::PartType;
const std::vector kLycarusWings{LycarusPart::Left, LycarusPart::Right}, kLycarusBody{LycarusPart::Body},
    kAllOfLycarus{LycarusPart::Left, LycarusPart::Right, LycarusPart::Body};
constexpr float kDiveDepth = 3;

int RollPercent() { return Rules().Below(100); }

void Rumble(KtShakeCamera& shake, float seconds, float strength) {
  shake.duration = seconds;
  shake.strength = strength;
  shake.ShakeAction();
}

Vec2 LeftTarget(float lowest, float highest) {
  return {Rules().Range(-3.f, -2.f), Rules().Range(lowest, highest)};
}

}  // namespace

// --- Which attack comes ---

void BigBoss1::FireBallAction() {
  allowBulletHell = false;
  mainSkillTimeCDRuntime = fireballTimeCD;
  // Without wings there is nothing to throw from, so FireBall3 dives and fires bulletHells itself.
  // This branch does not schedule AllowBulletHell, so volleys on the countdown stay off until
  // another attack allows them.
  if (PartIsDie(PartType::Left) && PartIsDie(PartType::Right)) {
    Run(FireBall3(true));
    return;
  }
  const int kind = Rules().Below(3);
  if (kind == 0) FireBall1();
  if (kind == 1) FireBall2();
  if (kind == 2) Run(FireBall3(false));
  Run(AllowBulletHell(kind == 2 ? 5.5f : 3.5f));
}

void BigBoss1::Form2Attack() {
  // The opening laser does not replace the usual draw: unless the parts are all dead, a second
  // attack starts in the same call, and its countdown is the one that stays.
  if (std::exchange(isFirstTransformer, false)) ShotLaser();
  if (AllPartsAreDead()) return;
  RollPercent() < 36 ? FireBallAction() : ShotLaser();
}

void BigBoss1::Form3Attack() {
  if (std::exchange(isFirstTransformer, false)) Flame(false, false, false);
  if (AllPartsAreDead()) return;
  // Rolls of 0 to 30 fall back on form 2's choice. Out of 100 attacks, about 69 are flames, 20
  // lasers (31 x 0.64) and 11 fireballs (31 x 0.36).
  if (RollPercent() < 31) return Form2Attack();
  Flame(PartIsDie(PartType::Left), PartIsDie(PartType::Right), PartIsDie(PartType::Body));
}

void BigBoss1::FormTutorialAttack() {
  const int kind = tutCounter++ % 3;
  if (kind == 0) FireBallAction();
  if (kind == 1) ShotLaser();
  if (kind == 2) Flame(PartIsDie(PartType::Left), PartIsDie(PartType::Right), PartIsDie(PartType::Body));
}

Routine BigBoss1::AllowBulletHell(float time) {
  co_await Seconds(time);
  allowBulletHell = true;
}

// --- Fireballs ---

void BigBoss1::FireBall1() {
  PlayShot();
  // The size is drawn once for both fireballs, the depth of the target once for each wing, so the
  // pair matches in size but not in where it lands.
  const float size = Rules().Range(0.9f, 1.1f);
  for (const PartType wing : kLycarusWings) {
    const Vec2 launch = (wing == PartType::Left ? lBigFirePos : rBigFirePos)->Position().XY();
    Throw(wing, launch + Vec2{0, 1 - Rules().Range(3.f, 6.f)}, 2, size);
  }
}

Routine BigBoss1::SubFireBall() {
  PlayShot();
  ThrowPair(LeftTarget(-8, -5), 2, 1);
  co_await Seconds(0.25f);
  PlayShot();
  // Thrown 0.25 seconds later but 0.25 seconds faster, this pair arrives together with the first
  // one, 2 seconds after the start.
  ThrowPair(LeftTarget(-2, -1), 1.75f, 1);
}

Routine BigBoss1::FireBall3(bool isExp2Part) {
  Tween(object).MoveYTo(kHomeY - kDiveDepth, 1.5f).Ease(Ease::InOutQuad);
  // The way back is booked at once, so it also happens when the routine returns early below. The
  // boss sinks from 0.5 to -2.5 in 1.5 seconds, stays for 3 and is home again after 6.
  Tween(object).MoveYTo(kHomeY, 1.5f).Ease(Ease::InOutQuad).Delay(1.5f + 3);
  co_await Seconds(1.6f);
  PlayShot();
  if (isExp2Part) co_return bulletHells->Shot();
  const float size = Rules().Range(0.8f, 0.95f);
  ThrowPair(LeftTarget(-7, -5), 2, size);
}

// The right target mirrors the left one about x = 0: (-2.5, -6) becomes (2.5, -6).
void BigBoss1::ThrowPair(Vec2 leftTarget, float seconds, float size) {
  Throw(PartType::Left, leftTarget, seconds, size);
  Throw(PartType::Right, {-leftTarget.x, leftTarget.y}, seconds, size);
}

void BigBoss1::Throw(PartType wing, Vec2 target, float seconds, float size) {
  // Callers throw for both wings without asking which are left; a lost wing is dropped here.
  if (PartIsDie(wing)) return;
  const Vec3 from = (wing == PartType::Left ? lBigFirePos : rBigFirePos)->WorldPosition();
  SceneObject& fireball = Spawn(*fireballPrefab, {.angle = 0.f, .inWorld = from});
  fireball.Get<KtGotoPosAndAction>()->Setup(target, seconds, Ease::InOutSine);
  fireball.SetScale(fireballScaleOrigin * size);
  // The damage builds on entityDamageBase, so the form's multiplier, which raises damageCurrent
  // for lasers and flames, does not change it. The component sits on the fireball's first child.
  fireball.Children().front()->Get<KtShipTakeDamage>()->damage =
      static_cast<int>(infoDataSO->bombDamageRatio * static_cast<float>(entityDamageBase));
}

void BigBoss1::PlayShot() { Run(animation->PlayAnimationAndClearTrack("shot3_1", true, 1)); }

// --- Lasers ---

void BigBoss1::ShotLaser() {
  Run(ShotLaserIE());
  mainSkillTimeCDRuntime = laserTimeCD;
}

Routine BigBoss1::ShotLaserIE() {
  allowBulletHell = false;
  // Rolls of 0 to 50, 51 in 100, fire all remaining parts together. The others fire the wings
  // first, if one is left, and then the body.
  if (RollPercent() <= 50) {
    co_await FireLasers(kAllOfLycarus, 4.5f, false);
    allowBulletHell = true;
    co_return;
  }
  if (!PartIsDie(PartType::Left) || !PartIsDie(PartType::Right)) {
    co_await FireLasers(kLycarusWings, 5, true);
    co_await Seconds(1);
  }

  allowBulletHell = true;
  Switch(preparePrefabs, kLycarusBody, true);
  if (!PartIsDie(PartType::Body)) Rumble(*cameraShake, 1.5f, 0.1f);
  co_await Seconds(1.5f);
  // Asked again because the body may have been shot away during the warning.
  if (!PartIsDie(PartType::Body)) {
    Rumble(*cameraShake, 2.5f, 0.075f);
    Switch(lasers, kLycarusBody, true);
    co_await Seconds(2.5f);
    Switch(lasers, kLycarusBody, false);
  }
  Switch(preparePrefabs, kLycarusBody, false);
}

// The list is taken by value, so the routine keeps its own copy across the waits.
Routine BigBoss1::FireLasers(std::vector<PartType> parts, float seconds, bool circles) {
  Switch(preparePrefabs, parts, true);
  Rumble(*cameraShake, 2, 0.1f);
  co_await Seconds(2);
  if (circles) Run(MovementOneCircle(3.6f, 1));
  Switch(lasers, parts, true);
  Rumble(*cameraShake, seconds, 0.075f);
  co_await Seconds(seconds);
  Switch(lasers, parts, false);
  Switch(preparePrefabs, parts, false);
}

void BigBoss1::LaserTakeDmg() {
  HitByLaser(infoDataSO->laserDamageRatio * static_cast<float>(damageCurrent));
}

// --- Flames ---

void BigBoss1::Flame(bool leftIsDead, bool rightIsDead, bool bodyIsDead) {
  mainSkillTimeCDRuntime = flameTimeCD;
  // The body flames when both wings are gone, and otherwise in half of the rolls. Once the body is
  // dead the choice falls on the wings without a roll.
  const bool fromBody = !bodyIsDead && ((leftIsDead && rightIsDead) || RollPercent() > 49);
  Run(fromBody ? AttackFlame2() : AttackFlame1());
}

Routine BigBoss1::AttackFlame1() {
  const bool dives = RollPercent() > 35, circles = RollPercent() > 40;
  allowBulletHell = false;
  if (dives) Tween(object).MoveYTo(kHomeY - kDiveDepth, 1.5f).Ease(Ease::InOutQuad);
  co_await Seconds(1.5f);

  Switch(flameObjs, kLycarusWings, true);
  Switch(flamePrepareEffs, kLycarusWings, true);
  Run(FlameRotate());
  Rumble(*cameraShake, 7, 0.065f);
  co_await Seconds(2.5f);

  Switch(flamePrepareEffs, kLycarusWings, false);
  Switch(flameColls, kLycarusWings, true);
  if (circles) {
    co_await Seconds(0.5f);
    Run(MovementOneCircle(3.6f, 0.75f));
  }
  // The flames hurt for 3.75 seconds, or 4.25 with a circle, and stay visible for 1 more. A circle
  // of 3.6 takes 4.2 seconds in all, so it is over before the climb below starts 4.75 seconds
  // after it began.
  co_await Seconds(3.75f);

  Switch(flameColls, kLycarusWings, false);
  co_await Seconds(1);
  Switch(flameObjs, kLycarusWings, false);
  if (dives) Tween(object).MoveYTo(kHomeY, 1.5f).Ease(Ease::InOutQuad);
  co_await AllowBulletHell(1);
}

// The pivots mirror each other. A pitch of 90 degrees is straight down.
Routine BigBoss1::FlameRotate() {
  const bool opens = RollPercent() < 51;
  const float narrow = 95 - 90, wide = 70 - 90;
  // Opening starts the pivots at 5 and -5 and turns them to -20 and 20; closing goes the other
  // way. The turn begins 3.5 seconds in, 1 second after the flames start to hurt.
  for (const int i : {0, 1}) flameParents[i]->SetAngle((opens ? narrow : wide) * (i == 0 ? 1.f : -1.f));
  co_await Seconds(3.5f);
  for (const int i : {0, 1}) {
    Tween turn(flameParents[i]);
    if (opens) turn.InWorld();
    turn.TurnTo((opens ? wide : narrow) * (i == 0 ? 1.f : -1.f), 2);
  }
}

Routine BigBoss1::AttackFlame2() {
  allowBulletHell = false;
  Switch(flameObjs, kLycarusBody, true);
  Switch(flamePrepareEffs, kLycarusBody, true);
  Rumble(*cameraShake, 7, 0.065f);
  co_await Seconds(2.5f);
  Switch(flamePrepareEffs, kLycarusBody, false);
  Switch(flameColls, kLycarusBody, true);
  // The dive starts 1 second after the flame begins to hurt and the climb 5 seconds after, half a
  // second after the colliders go off, so the boss does not rise with a harmful flame.
  Run(MoveDown(1, 4));
  co_await Seconds(4.5f);
  Switch(flameColls, kLycarusBody, false);
  co_await Seconds(1);
  Switch(flameObjs, kLycarusBody, false);
  allowBulletHell = true;
}

// --- Moves ---

Routine BigBoss1::MovementOneCircle(float time, float circleRange) {
  // The x comes from homeX, so overlapping circles return to the same column; the y is the current
  // one, because a dive may have lowered the boss. From (0, 0.5) with range 1 the stops are (-3,
  // 0), (3, 0) and (0, 0.5). The three legs add up to 7/6 of time.
  const Vec2 start(homeX, object->Position().y);
  Tween(object).JumpTo(start + Vec2{-3, -0.5f} * circleRange, 1, 1, time / 3).Ease(Ease::Linear);
  co_await Seconds(time / 3);
  Tween(object).JumpTo(start + Vec2{3, -0.5f} * circleRange, -1, 1, time / 2).Ease(Ease::Linear);
  co_await Seconds(time / 2);
  Tween(object).JumpTo({homeX, start.y}, 1, 1, time / 3).Ease(Ease::Linear);
}

Routine BigBoss1::MoveDown(float delay, float moveUpTime) {
  co_await Seconds(delay);
  Tween(object).MoveYTo(kHomeY - kDiveDepth, 1.75f);
  co_await Seconds(moveUpTime);
  Tween(object).MoveYTo(kHomeY, 1.75f);
}

}  // namespace game::bosses
