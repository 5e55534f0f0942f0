/*
 * Fires a list of shots in order or shuffled. Start(), Enabled() and outside callers all go
 * through StartShotRoutine(), which checks the list and runs Play(); that calls Fire() for each
 * entry and waits on the pattern clock in between. They share the shooting flag: Play() sets it
 * after startDelay and clears it at the end, and a start that finds it set runs no second Play().
 * RandomBullCtrl picks one controller, sets the damage of its shots and starts it several times.
 */
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game {

DESCRIBE(ShotInfo, shotObj, afterDelay, maxAfterDelay, animName, moveTo);
DESCRIBE(ZedoShotCtrl, shotList, loop, atRandom, startOnAwake, startOnEnable, startOnAwakeDelay,
         startOnEnableDelay, startDelay, checkMove, canStartWhileShooting, deactivateOnFinish,
         globalAfterDelay, shotDelayMult, shotDelayMultMult, shotDelayMult_mgboss, randomRotationAtShot,
         axisMove, anim, moveToPoints, randomMoveToPoint, rotateOnMoveTo, StartShotRoutine, StopShotRoutine,
         SetDamageForShotList);
DESCRIBE(RandomBullCtrl, times, damage, Shot);

void ZedoShotCtrl::Created() {
  const auto* mover = checkMove ? Get<IArrives>() : nullptr;
  // Only the startOnAwake start is put off by the arrival; startOnEnableDelay stays as it is.
  if (mover) startOnAwakeDelay += mover->SecondsToArrival();
  points.array = moveToPoints;
}
void ZedoShotCtrl::Start() {
  if (startOnAwake) Run(StartAfter(startOnAwakeDelay, true));
}
void ZedoShotCtrl::Enabled() {
  if (startOnEnable) Run(StartAfter(startOnEnableDelay, false));
}
engine::Routine ZedoShotCtrl::StartAfter(float seconds, bool onPatternClock) {
  if (onPatternClock) {
    co_await ZedoUtil::WaitForSeconds(seconds);
  } else {
    co_await engine::Seconds(seconds);
  }
  StartShotRoutine();
}

void ZedoShotCtrl::StartShotRoutine() {
  if (shooting && !canStartWhileShooting) return;
  const auto [from, to] = randomRotationAtShot;
  if (from != 0 && to != 0) object->SetWorldAngle(Rules().Range(from, to));
  if (globalAfterDelay >= 0) {
    // Written before CanPlay() looks at the list, so a globalAfterDelay of 0 leaves no wait and
    // nothing plays.
    for (ShotInfo& info : shotList) info.afterDelay = globalAfterDelay;
  }
  if (CanPlay() && !shooting) Run(Play());
}

void ZedoShotCtrl::StopShotRoutine() {
  // This also ends a start that is still waiting. A stopped Play() can't clear the flag itself, so
  // the next line does.
  StopRoutines();
  shooting = false;
}

// A list that never waits would fire for ever within one tick.
bool ZedoShotCtrl::CanPlay() const {
  const auto missing = [this](const char* what, auto isSet) {
    if (std::any_of(shotList.begin(), shotList.end(), isSet)) return false;
    engine::LogWarning(Describe() + ": Cannot shot because " + what);
    return true;
  };
  if (missing("ShotList is not set.", [](const ShotInfo&) { return true; })) return false;
  const bool noShots = missing("all ShotObj of ShotList is not set.",
                               [](const ShotInfo& info) { return static_cast<bool>(info.shotObj); });
  // Checked even if noShots is true, so that one start logs both problems.
  const bool noDelays = missing("all AfterDelay of ShotList is zero.",
                                [](const ShotInfo& info) { return info.afterDelay > 0; });
  return !noShots && !noDelays;
}

engine::Routine ZedoShotCtrl::Play() {
  if (startDelay > 0) co_await engine::Seconds(startDelay);
  shooting = true;
  // A copy, so entries changed during play count from the next start, or from the next refill when
  // shuffled.
  std::vector<ShotInfo> left = shotList;
  for (size_t next = 0; !left.empty();) {
    while (isShotRoutinePaused) co_await engine::NextTick();
    if (atRandom) next = Rules().Below(static_cast<int>(left.size()));
    const ShotInfo info = left[next];
    Fire(info);
    // Without a wait, this shot and the next go off in the same tick unless the routine is paused.
    if (info.afterDelay > 0) {
      const float wait =
          info.maxAfterDelay > 0 ? Rules().Range(info.afterDelay, info.maxAfterDelay) : info.afterDelay;
      // Never less than until the next tick, or a looping list would not let the tick end.
      constexpr float kShortest = 0.001f;
      const float stretched = wait * shotDelayMult * shotDelayMultMult * shotDelayMult_mgboss;
      co_await ZedoUtil::WaitForSeconds(std::max(stretched, kShortest));
    }
    if (atRandom) {
      // Three entries are drawn from 3, then 2, then 1, so each fires once before the refill.
      // Without loop, the empty list ends the for.
      left.erase(left.begin() + static_cast<std::ptrdiff_t>(next));
      if (left.empty() && loop) left = shotList;
    } else if (++next == left.size()) {
      if (!loop) break;
      next = 0;
    }
  }
  shooting = false;
  if (deactivateOnFinish) object->SetActive(false);
}

void ZedoShotCtrl::Fire(const ShotInfo& info) {
  if (info.shotObj && info.shotObj->object->Awake()) {
    info.shotObj->SetShotCtrl(this);
    info.shotObj->Shot();
  }
  if (anim && !info.animName.empty()) anim->Play(info.animName);
  SceneObject* to = info.moveTo.Get();
  // A point is taken even if the entry has no shot to move.
  if (!to && !points.array.empty())
    to = (randomMoveToPoint ? points.GetRandomValue() : points.GetNextValue()).Get();
  if (!to || !info.shotObj) return;
  info.shotObj->object->SetWorldPosition(to->WorldPosition());
  if (rotateOnMoveTo) info.shotObj->object->SetWorldRotation(to->WorldRotation());
}

void ZedoShotCtrl::SetDamageForShotList(int damage) {
  for (const ShotInfo& info : shotList) {
    if (info.shotObj) info.shotObj->SetDamage(damage);
  }
}

void ZedoShotCtrl::SetShoot(const ZedoShotCtrl& as) {
  loop = as.loop;
  // This delay and startOnAwake are read in Start(), so copying them later does not change when
  // this controller begins.
  startOnAwakeDelay = as.startOnAwakeDelay;
  startOnAwake = as.startOnAwake;
  if (!shotList.empty() && !as.shotList.empty()) shotList[0].afterDelay = as.shotList[0].afterDelay;
}

// --- By chance ---

void RandomBullCtrl::Created() {
  for (ZedoShotCtrl* controller : object->GetAll<ZedoShotCtrl>()) shotCtrls.push_back(controller);
}
void RandomBullCtrl::Shot() {
  if (shotCtrls.empty()) return;
  const Ref<ZedoShotCtrl> controller = Rules().Pick(shotCtrls);
  for (const ShotInfo& info : controller->shotList) {
    // Set directly and not through SetDamage(), whose int would drop the fraction: 10 gives 3.33
    // here, not 3.
    if (info.shotObj) info.shotObj->damage = static_cast<float>(damage) / 3;
  }
  Run(Fire(controller));
}
engine::Routine RandomBullCtrl::Fire(Ref<ZedoShotCtrl> controller) {
  for (int time = 0; time < times; ++time) {
    // A start counts towards times even if the list is still playing and no new run begins.
    controller->StartShotRoutine();
    co_await engine::Seconds(Rules().Range(0.25f, 0.3f));
  }
}

}  // namespace game
