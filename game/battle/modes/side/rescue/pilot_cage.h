// A pilot in a cage. The ship frees the pilot by staying on it until its progress is full.
#pragma once

#include "engine/draw/line.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/modes/side/rescue/place_points.h"

namespace game::side {

class PilotCage : public Component {
 public:
  enum class State { NONE, IDLE, RESCUING, RESCUED, DESTROYED };
  using Handler = engine::Callback<PilotCage*>;

  Ref<engine::Collider> collider;
  TemplateRef line;  // to each enemy that blocks it
  float rescueProgressIncreaseRate = 1.f / 3, rescueProgressDecreaseRate = 0.2f;  // each second

  State CurrentState = State::NONE;
  float progressRescuing = 0;

  bool HoldsPilot() const { return CurrentState == State::IDLE || CurrentState == State::RESCUING; }
  void StartSpawn(Handler rescued, Handler disappeared, Handler destroyed);
  void SetEnemyBlock(const std::vector<EnemyEntity*>& enemies);  // no rescue starts while one of them lives
  void FinishRescue() { Open(State::RESCUED, onRescued); }
  void Destroy() { Open(State::DESTROYED, onDestroyed); }
  void Disappear();
  void ClearEnemySupportConnections();

  void Touched(const engine::Contact& contact) override;
  void Parted(const engine::Contact& contact) override;
  void Update() override;

 private:
  struct Support {
    LifeRef<EnemyEntity> enemy;
    Ref<engine::Line> line;
  };

  void Open(State into, const Handler& handler);
  void FollowSupports();

  Handler onRescued, onDisappeared, onDestroyed;
  std::vector<Support> enemiesSupportBlock;
};

// Carries a cage on its follow point, until that has left the screen or is switched off.
class PilotCageMoveFollowBackground : public Component {
 public:
  Ref<PilotCage> pilotCage;
  float rPositionYDisappear = -1.2f;  // in screen halves

  void SetUp(const FollowPoint& point);
  void Disappear();

  void LateUpdate() override;
  void Disabled() override;

 private:
  bool follows = false;
  float positionDisappear = 0;
};

}  // namespace game::side
