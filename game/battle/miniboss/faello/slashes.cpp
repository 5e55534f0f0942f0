/*
 * Carries the boss through a slash: to the start point, a wind-up, the sweep and, if wanted, the
 * flight back. SlashPerformer::StartAttack() fixes that order and awaits each move; the two kinds
 * of slash supply the tweens, the warning and what is switched on while cutting. One kind moves
 * between points of the play area, the other along drawn paths. All of them move the same boss and
 * set the same skeleton's speed, so only one may run at a time.
 */
#include "game/battle/miniboss/faello/slashes.h"

#include "game/battle/fight/motion/detach.h"
#include "game/battle/fight/motion/screen_places.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(SlashPerformer, animAttack, trackIndex, durationMoveToStartPoint, easeMoveToStartPoint,
         sfxStartPrepare, sfxStartSlash);

Routine SlashPerformer::StartAttack(bool fliesBack, engine::Callback<> onStartPrepare) {
  // A previous run without a flight back has left this on; the approach and the wind-up count as
  // not slashing.
  isSlashing = false;
  co_await Owned(MoveToStart());

  SkeletonAnimation().Play(animAttack, {.track = trackIndex});
  SkeletonAnimation().QueueFade(trackIndex, 0.25f);
  sfxStartPrepare.PlaySound();
  Warn();
  // Called once, when the boss has arrived and the wind-up starts.
  onStartPrepare();
  co_await Owned(Move(Leg::Prepare));

  // Stays on through the flight back, though the cutting itself ends with the sweep.
  isSlashing = true;
  SetCutting(true);
  sfxStartSlash.PlaySound();
  co_await Owned(Move(Leg::Slash));
  SetCutting(false);
  // Leaves isSlashing on and the speed of the sweep in force, since the boss is not back yet.
  if (!fliesBack) co_return;

  co_await Owned(Move(Leg::Return));
  SkeletonAnimation().speed = 1;
  isSlashing = false;
}

// --- Between points ---

DESCRIBE(MiniBoss003StateAttack1SingleSlashV2::MovePath, duration, relativeDestination, positionXEase,
         positionYEase, endRotation, rotateEase, animSpeed);
DESCRIBE(MiniBoss003StateAttack1SingleSlashV2, relativeStartPosition, prepareMove, slashMove, returnMove,
         effectNotifyAttacks, slashTrails, slashNotifyDirection);

// Calls the inherited SetUp(), which differs from this name only in a capital. Both pointers may
// be null; Warn() and SetCutting() test them before use.
void MiniBoss003StateAttack1SingleSlashV2::Setup(MiniBossStateMachine& boss, Miniboss003LineNotifySlash* line,
                                                 ZedoBaseShot* gun) {
  SetUp(boss);
  lineNotifySlash = line, shooter = gun;
  for (const Ref<Trail>& trail : slashTrails) trail->emitting = false;
  ShipTransform().SetWorldAngle(0);
}

// The turn takes the wind-up's duration, not that of the move, so the two may end at different
// moments.
Tween MiniBoss003StateAttack1SingleSlashV2::MoveToStart() {
  SceneObject& body = ShipTransform();
  return Sequence()
      .Append(Tween(body)
                  .InWorld()
                  .MoveTo(Vec3(StartPoint()), durationMoveToStartPoint)
                  .Ease(easeMoveToStartPoint))
      .Join(Tween(body).InWorld().TurnTo(0, prepareMove.duration).Ease(easeMoveToStartPoint));
}

Tween MiniBoss003StateAttack1SingleSlashV2::Move(Leg leg) {
  const MovePath& path = leg == Leg::Prepare ? prepareMove : leg == Leg::Slash ? slashMove : returnMove;
  // Set as the tween is made, not when it plays, so Move() must be called just as its leg begins.
  SkeletonAnimation().speed = path.animSpeed;
  return path.Move(ShipTransform(), UIPosToWorld::RelativeToWorldPosition(path.relativeDestination));
}

// With an easing for each axis, two points can give a curve: halfway through, a linear x has
// covered 0.5 of its way and an OutQuad y 0.75.
Tween MiniBoss003StateAttack1SingleSlashV2::MovePath::Move(SceneObject& body, Vec2 to) const {
  return Sequence()
      .Append(Tween(body).InWorld().MoveXTo(to.x, duration).Ease(positionXEase))
      .Join(Tween(body).InWorld().MoveYTo(to.y, duration).Ease(positionYEase))
      .Join(Tween(body).InWorld().TurnTo(endRotation, duration).Ease(rotateEase));
}

void MiniBoss003StateAttack1SingleSlashV2::Warn() {
  ParticleSystemExtension::PlayParticlesGroup(effectNotifyAttacks);
  if (lineNotifySlash) lineNotifySlash->Show(StartPoint(), ScreenDirection(slashNotifyDirection));
}

void MiniBoss003StateAttack1SingleSlashV2::SetCutting(bool on) {
  if (shooter) on ? shooter->Shot() : shooter->CancelShot();
  for (const Ref<Trail>& trail : slashTrails) trail->emitting = on;
  // Hidden in both cases: the line has done its work when the sweep starts, and must not stay if
  // the slash is stopped during the wind-up.
  if (lineNotifySlash) lineNotifySlash->Hide();
}

// Also called on slashes that have run to their end, so it only sets things to their resting state
// and can be repeated.
void MiniBoss003StateAttack1SingleSlashV2::StopAttack() {
  SlashPerformer::StopAttack();
  SkeletonAnimation().speed = 1;
  ParticleSystemExtension::StopParticlesGroup(effectNotifyAttacks);
  SetCutting(false);
}

// --- Along drawn paths ---

namespace {

// Begins at its object; the waypoints are in the world.
class SlashPath : public Component {
 public:
  std::vector<Vec3> waypoints;
  bool isCurved = true;
  Easing ease = Ease::Linear;

  // Built at each call from where the object is now, so a moved object shifts the beginning but
  // not the waypoints.
  Path Way() const {
    std::vector<Vec3> points{object->WorldPosition()};
    points.insert(points.end(), waypoints.begin(), waypoints.end());
    return Path(std::move(points), isCurved ? PathKind::CatmullRom : PathKind::Linear);
  }
};
DESCRIBE(SlashPath, waypoints, isCurved, ease);

// The kind that follows drawn paths. A leg has its own path, angles and animation speed, and the
// path's own easing governs the movement along it.
class MiniBoss003StateAttack1SingleSlash : public SlashPerformer {
 public:
  struct MovePath {
    float duration = 0;
    Ref<SlashPath> path;
    // If set, SetUp() replaces path with that of a clone of prefabPath; if not, path must be
    // filled in, for Move() uses it unchecked.
    bool loadPathFromPrefab = false;
    TemplateRef prefabPath;
    Vec2 rotateFromTo, animSpeedFromTo{1, 1};
    Easing rotateEase = Ease::Linear, animSpeedEase = Ease::Linear;
  };

  MovePath prepareMove, slashMove, returnMove;
  Ref<Effect> effectNotifyAttack;
  Ref<Trail> slashTrail;

  void SetUp(MiniBossStateMachine& boss) override {
    SlashPerformer::SetUp(boss);
    SetCutting(false);
    // Pointers, so that the new path lands in the members and not in copies.
    for (MovePath* move : {&prepareMove, &slashMove, &returnMove}) {
      if (!move->loadPathFromPrefab) continue;
      SceneObject& made = Clone(*move->prefabPath);
      Detach(made, *object);
      move->path = made.Get<SlashPath>();
    }
  }

  void StopAttack() override {
    SlashPerformer::StopAttack();
    StopIfExisted(effectNotifyAttack.Get());
    SetCutting(false);
  }

 protected:
  Tween MoveToStart() override {
    SceneObject& body = ShipTransform();
    // The path's object is also the first point of Way(), so the wind-up begins where this move
    // ends.
    const Vec3 start = prepareMove.path->object->WorldPosition();
    const float angle = prepareMove.rotateFromTo.x;
    return Sequence()
        .Append(Tween(body).InWorld().MoveTo(start, durationMoveToStartPoint).Ease(easeMoveToStartPoint))
        .Join(Tween(body).InWorld().TurnTo(angle, prepareMove.duration).Ease(easeMoveToStartPoint));
  }

  Tween Move(Leg leg) override {
    const MovePath& move = leg == Leg::Prepare ? prepareMove : leg == Leg::Slash ? slashMove : returnMove;
    SceneObject& body = ShipTransform();
    // Snaps to the leg's first angle; legs join smoothly only if one ends at the angle where the
    // next begins.
    body.SetWorldAngle(move.rotateFromTo.x);
    // The signed difference keeps direction and full circles: from 0 to 360 turns by 360, though
    // both ends look the same.
    const float turn = move.rotateFromTo.y - move.rotateFromTo.x;
    return Sequence()
        .Append(Tween(body).InWorld().MoveAlong(move.path->Way(), move.duration).Ease(move.path->ease))
        .Join(Tween(body).InWorld().TurnBy(turn, move.duration).Ease(move.rotateEase))
        .Join(Tween(SkeletonAnimation())
                  .To(&Skeleton::speed, move.animSpeedFromTo.y, move.duration)
                  .Ease(move.animSpeedEase));
  }

  void Warn() override { PlayIfExisted(effectNotifyAttack.Get()); }
  void SetCutting(bool on) override {
    if (slashTrail) slashTrail->emitting = on;
  }
};
DESCRIBE(MiniBoss003StateAttack1SingleSlash::MovePath, duration, path, loadPathFromPrefab, prefabPath,
         rotateFromTo, rotateEase, animSpeedFromTo, animSpeedEase);
DESCRIBE(MiniBoss003StateAttack1SingleSlash, prepareMove, slashMove, returnMove, effectNotifyAttack,
         slashTrail);

}  // namespace
}  // namespace game::miniboss
