/*
 * Leads a cage from its drop to its end, with its ride and its look. The player's contact switches
 * PilotCage between IDLE and RESCUING, and its progress rises or drains accordingly. Rescue,
 * destruction and disappearance each call one handler given to StartSpawn. The ride reports the
 * cage as gone when it sinks too low or is switched off, while the look watches the cage's state
 * in LateUpdate and draws from it.
 */
#include "game/battle/modes/side/rescue/pilot_cage.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "game/battle/modes/side/rescue/rescue_pilot.h"

namespace game::side {

DESCRIBE(PilotCage, collider, line, rescueProgressIncreaseRate, rescueProgressDecreaseRate);
DESCRIBE(PilotCageMoveFollowBackground, pilotCage, rPositionYDisappear);

// --- The cage ---

void PilotCage::StartSpawn(Handler rescued, Handler disappeared, Handler destroyed) {
  onRescued = std::move(rescued), onDisappeared = std::move(disappeared), onDestroyed = std::move(destroyed);
  // Open switches the collider off, so a cage that is used again needs it back on.
  collider->SetEnabled(true);
  progressRescuing = 0;
  CurrentState = State::IDLE;
}

void PilotCage::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "Player" && CurrentState == State::IDLE && enemiesSupportBlock.empty())
    CurrentState = State::RESCUING;
}

void PilotCage::Parted(const engine::Contact& contact) {
  // Only a running rescue falls back to IDLE, so parting from a cage that is already open can't
  // make it hold a pilot again.
  if (contact.object.tag == "Player" && CurrentState == State::RESCUING) CurrentState = State::IDLE;
}

void PilotCage::Update() {
  FollowSupports();
  // At the default rates a full rescue takes just over 3 seconds of contact, and progress of 0.6
  // drains away in 3 seconds without it.
  const float rate =
      CurrentState == State::RESCUING ? rescueProgressIncreaseRate : -rescueProgressDecreaseRate;
  progressRescuing = std::max(0.f, progressRescuing + rate * engine::Time().delta);
  // Progress may stay above 1 for some frames after the rescue while it drains. Open turns those
  // calls away, because the cage no longer holds a pilot.
  if (progressRescuing > 1) FinishRescue();
}

void PilotCage::Open(State into, const Handler& handler) {
  if (!HoldsPilot()) return;
  // The state changes before the handler runs, so a handler that calls FinishRescue or Destroy on
  // this cage is stopped by the check above.
  CurrentState = into;
  collider->SetEnabled(false);
  handler(this);
  ClearEnemySupportConnections();
}

void PilotCage::Disappear() {
  // NONE marks a cage that was never started or has already gone, so each start reports at most
  // one disappearance.
  if (std::exchange(CurrentState, State::NONE) == State::NONE) return;
  onDisappeared(this);
  ClearEnemySupportConnections();
  object->SetActive(false);
}

// --- Enemies that block it ---

void PilotCage::SetEnemyBlock(const std::vector<EnemyEntity*>& enemies) {
  // Lines to the former blockers are switched off first; otherwise they would stay on screen with
  // nothing to move them.
  ClearEnemySupportConnections();
  for (EnemyEntity* enemy : enemies) {
    if (enemy && enemy->object->IsActive() && enemy->State() != EnemyState::Die)
      enemiesSupportBlock.push_back({enemy, engine::Spawn(*line).Get<engine::Line>()});
  }
}

void PilotCage::FollowSupports() {
  // Drops the links to dead or vanished enemies along with their lines, then stretches the
  // remaining lines. Once the list is empty, Touched can start a rescue.
  std::erase_if(enemiesSupportBlock, [](const Support& one) {
    const bool isGone = !one.enemy || one.enemy->State() == EnemyState::Die;
    if (isGone) one.line->object->SetActive(false);
    return isGone;
  });
  for (const Support& one : enemiesSupportBlock)
    one.line->points = {object->WorldPosition(), one.enemy->object->WorldPosition()};
}

void PilotCage::ClearEnemySupportConnections() {
  for (const Support& one : std::exchange(enemiesSupportBlock, {})) one.line->object->SetActive(false);
}

// --- Its ride ---

void PilotCageMoveFollowBackground::SetUp(const FollowPoint& point) {
  // The offset is relative to the carrier, so the parent is set first and the cage then moves with
  // it.
  object->SetParent(point.carrier.Get());
  object->SetPosition(point.offset);
  positionDisappear = rPositionYDisappear * ScreenHalves().y;
  follows = true;
}

void PilotCageMoveFollowBackground::Disappear() {
  // The flag is cleared before the cage is told, because the cage switches its object off, and
  // that can lead back here through Disabled.
  if (std::exchange(follows, false)) pilotCage->Disappear();
}

void PilotCageMoveFollowBackground::LateUpdate() {
  if (object->WorldPosition().y < positionDisappear) Disappear();
}

void PilotCageMoveFollowBackground::Disabled() {
  if (!engine::App().Closing()) Disappear();
}

// --- Its look ---

// Draws the progress as an arc around the cage. At the rescue the bars go, the pilot floats off, and the
// empty cage tells how many are free.
class EffectControlRescuePilotProgress : public Component {
 public:
  Ref<PilotCage> pilotCage;
  Ref<engine::Line> arc;
  float radius = 1;
  Ref<SceneObject> bars, pilot;
  Ref<engine::Label> tally;
  TemplateRef vfxRescued;
  SoundFxToPlay sfxRescued;

  // Undoes what Release did to the bars, pilot and tally, so that a cage shown again starts with
  // its pilot inside.
  void Enabled() override {
    bars->SetActive(true);
    pilot->SetPosition({});
    pilot->SetScale(1);
    tally->SetText("");
    tally->fade = 1;
  }

  void LateUpdate() override {
    constexpr int kPieces = 48;
    arc->points.clear();
    if (!pilotCage->HoldsPilot()) {
      // The bars double as a marker: Release switches them off, so it runs once for each opening.
      if (bars->IsActive()) Release();
      return;
    }
    if (pilotCage->progressRescuing <= 0) return;
    for (int i = 0; i <= kPieces; ++i) {
      // At progress 0.5 the angle runs from 90 down to -90 degrees, half a circle in 48 pieces.
      // The loop includes both ends and so adds 49 points.
      const float turned = 360 * pilotCage->progressRescuing * static_cast<float>(i) / kPieces;
      arc->points.emplace_back(engine::Direction(90 - turned) * radius);
    }
  }

 private:
  void Release() {
    bars->SetActive(false);
    engine::Tween(pilot).ScaleTo(0, 0.7f).Ease(engine::Ease::InBack);
    // A destroyed cage loses its bars and pilot too, but shows no tally or rescue effect.
    if (pilotCage->CurrentState != PilotCage::State::RESCUED) return;
    if (const auto flow = engine::Objects().FindFirst<GameplayFlowManagerRescuePilot>()) {
      // The count already includes this pilot, since the rescued handler runs in the same call
      // that sets RESCUED.
      tally->SetText(engine::Format("{0}/{1}", flow->pilotPrisonDropControl->CountNumPilotRescued,
                                    flow->numPilotsToRescue));
      engine::Tween(tally).To(&engine::Label::fade, 0, 0.5f).Delay(2);  // before it drifts below the HUD
    }
    engine::Tween(pilot).MoveYTo(1.2f, 0.7f);
    engine::Spawn(*vfxRescued, {.inWorld = object->WorldPosition()});
    sfxRescued.PlaySound();
  }
};
DESCRIBE(EffectControlRescuePilotProgress, pilotCage, arc, radius, bars, pilot, tally, vfxRescued,
         sfxRescued);

// Names the cage that a bomb belongs to.
class PilotCageBomb : public Component {
 public:
  Ref<PilotCage> pilotCage;
};
DESCRIBE(PilotCageBomb, pilotCage);

}  // namespace game::side
