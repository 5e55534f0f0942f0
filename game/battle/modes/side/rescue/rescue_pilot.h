// Rescue Pilot: cages drift down the screen until enough pilots are freed. Waves grow with time, trap groups
// with the rescues.
#pragma once

#include "game/battle/modes/side/rescue/pilot_cage.h"
#include "game/battle/modes/side/wave_flow.h"

namespace game::side {

class PilotPrisonDropControl : public Component {
 public:
  Ref<SceneObject> transformContainPilotPrisonPlacePointReferences;  // without it the scene is searched
  TemplateRef cage;
  std::vector<TemplateRef> flyGrounds;
  float firstDelayDrop = 0, timeBetweenDrop = 30;  // seconds

  Event<> onRescuePilot;
  // An empty cage that leaves the screen counts as disappeared too.
  int CountNumPilotRescued = 0, CountNumPilotDead = 0, CountNumPilotDisappeared = 0;

  void SetUp();
  void StartDropping();
  void StopDropping() { isDropping = false; }
  PilotCage& DropCage();

  void Update() override;

 private:
  FollowPoint NextPlace();
  void OnCageRescued(PilotCage*);
  void OnCageDestroyed(PilotCage*) { ++CountNumPilotDead; }
  void OnCageDisappeared(PilotCage*) { ++CountNumPilotDisappeared; }

  Ref<PilotPrisonPlacePointReferences> pilotPrisonPlacePointReferences;
  double lastTimeDrop = 0;
  bool isDropping = false;
};

class GameplayFlowManagerRescuePilot : public WaveAndTrapFlow {
 public:
  Ref<PilotPrisonDropControl> pilotPrisonDropControl;
  int numPilotsToRescue = 10;
  float timeToReachMaxDifficulty = 300;  // seconds

  float RescueProgress() const;
  float TimeProgress() const { return Elapsed() / timeToReachMaxDifficulty; }
  GamePlayMode GameMode() const override { return GamePlayMode::RescuePilot; }

  void StartPlay() override;
  void OnRescuePilot();
  void OnRescueAllPilot();

 private:
  void SetUpMode() override { pilotPrisonDropControl->SetUp(); }
  float WaveProgress() const override { return TimeProgress(); }
  float TrapProgress() const override { return RescueProgress(); }
};

}  // namespace game::side
