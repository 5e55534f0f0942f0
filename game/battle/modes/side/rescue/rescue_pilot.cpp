/*
 * Drops cages at intervals and wins the battle once enough pilots are free. PilotPrisonDropControl
 * picks a place, spawns a cage there and counts how it ends. Each rescue raises onRescuePilot, on
 * which the flow either reschedules the traps for the new progress or stops the drops and wins.
 * SetUp has to come before StartDropping, as it finds the sky's points.
 */
#include "game/battle/modes/side/rescue/rescue_pilot.h"

#include "engine/object/world.h"
#include "game/core/util/random_utility.h"

namespace game::side {

DESCRIBE(PilotPrisonDropControl, transformContainPilotPrisonPlacePointReferences, cage, flyGrounds,
         firstDelayDrop, timeBetweenDrop);
DESCRIBE(GameplayFlowManagerRescuePilot, pilotPrisonDropControl, numPilotsToRescue, timeToReachMaxDifficulty);

// --- Dropping cages ---

void PilotPrisonDropControl::SetUp() {
  const Ref<SceneObject>& holder = transformContainPilotPrisonPlacePointReferences;
  // The search may find nothing; NextPlace then uses platforms alone.
  pilotPrisonPlacePointReferences = holder ? holder->GetBelow<PilotPrisonPlacePointReferences>()
                                           : engine::Objects().FindFirst<PilotPrisonPlacePointReferences>();
  if (pilotPrisonPlacePointReferences) pilotPrisonPlacePointReferences->SetUp();
}

void PilotPrisonDropControl::StartDropping() {
  CountNumPilotRescued = CountNumPilotDead = CountNumPilotDisappeared = 0;
  isDropping = true;
  // Dates the last drop back so that only firstDelayDrop remains to wait. Started at 100 with an
  // interval of 30 and a delay of 5, it stores 75, and the first cage falls just after 105.
  lastTimeDrop = engine::Time().time - timeBetweenDrop + firstDelayDrop;
}

void PilotPrisonDropControl::Update() {
  if (isDropping && engine::Time().time > lastTimeDrop + timeBetweenDrop) DropCage();
}

FollowPoint PilotPrisonDropControl::NextPlace() {
  const Ref<PilotPrisonPlacePointReferences>& sky = pilotPrisonPlacePointReferences;
  if (const FollowPoint* onSky = sky ? sky->UseFollowPointAboveScreen() : nullptr) return *onSky;
  // The platform must be placed before the cage is attached. Its point isn't added to the sky's
  // list, so no other cage is sent to it.
  auto& platform = *engine::Spawn(*Rules().Pick(flyGrounds)).Get<FlyGroundContainPilotCage>();
  platform.SetUp();
  return platform.GetFollowPoint();
}

PilotCage& PilotPrisonDropControl::DropCage() {
  using Control = PilotPrisonDropControl;
  const FollowPoint place = NextPlace();
  SceneObject& made = engine::Spawn(*cage);
  made.Get<PilotCageMoveFollowBackground>()->SetUp(place);
  PilotCage& dropped = *made.Get<PilotCage>();
  dropped.StartSpawn({this, &Control::OnCageRescued}, {this, &Control::OnCageDisappeared},
                     {this, &Control::OnCageDestroyed});
  // Set here and not in Update, so a cage dropped by a direct call also restarts the interval.
  lastTimeDrop = engine::Time().time;
  return dropped;
}

void PilotPrisonDropControl::OnCageRescued(PilotCage*) {
  // Counted before the event, because OnRescuePilot compares this number with the goal.
  ++CountNumPilotRescued;
  onRescuePilot.Raise();
}

// --- The mode ---

float GameplayFlowManagerRescuePilot::RescueProgress() const {
  // Without the casts, 3 of 10 would divide to 0 instead of 0.3. numPilotsToRescue must not be 0.
  return static_cast<float>(pilotPrisonDropControl->CountNumPilotRescued) /
         static_cast<float>(numPilotsToRescue);
}

void GameplayFlowManagerRescuePilot::StartPlay() {
  pilotPrisonDropControl->onRescuePilot.Add(this, &GameplayFlowManagerRescuePilot::OnRescuePilot);
  // Resets the counts before the waves and traps start, since the trap progress is computed from
  // them.
  pilotPrisonDropControl->StartDropping();
  WaveAndTrapFlow::StartPlay();
}

void GameplayFlowManagerRescuePilot::OnRescuePilot() {
  // A rescue made while the ship is dead or after the end stays counted, but neither wins nor
  // moves the traps.
  if (!CanWin()) return;
  if (pilotPrisonDropControl->CountNumPilotRescued < numPilotsToRescue) return RescheduleTraps();
  OnRescueAllPilot();
}

void GameplayFlowManagerRescuePilot::OnRescueAllPilot() {
  pilotPrisonDropControl->StopDropping();
  ClearFieldAndWin();
}

}  // namespace game::side
