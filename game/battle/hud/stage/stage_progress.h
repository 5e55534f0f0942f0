// How far a stage has come: its share of turns, a heroic turn's time, and its share of kills.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle/field/enemy_facts.h"
#include "game/core/singletons.h"

namespace game {

class ProcessLevelUI : public Component {
 public:
  engine::Ref<engine::Label> processText;
  engine::Ref<engine::Image> fill;
  engine::Wording percentStr = "%";  // behind the number

  void RefreshProcessUI(float fraction);
  void Created() override;

 private:
  void TurnEnded();
};

// Only in heroic stages. The last turn has no time: a sign takes its place then.
class ProcessTimeUI : public Component {
 public:
  engine::Ref<engine::Label> text;
  engine::Ref<SceneObject> lastWaveText;

  void Show();
  void Created() override;
  void Start() override { After(7.5f, &ProcessTimeUI::Show); }
  void Update() override;

 private:
  void TurnBegan();
  int shown = -1;  // seconds
};

// Measures the share of kills for the clear-enemy mission.
class StageKills : public OSingeton<StageKills> {
 public:
  // The share of the enemies and bosses that the turns name; what these set free or call does not count.
  int ClearedPercent() const;
  void Created() override;

 private:
  void OnKill(IEnemy* enemy, Vec3);
  int cleared = 0;
};

}  // namespace game
