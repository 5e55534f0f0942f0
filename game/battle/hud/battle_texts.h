// Small texts of a battle: its title as it begins, and the wave that comes.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"

namespace game {

using engine::FadeGroup;
using engine::Label;
using engine::Ref;

// The name of the boss that ends the stage, or of the last one before it, in capitals.
std::string BossNameOfStage(int level);

class GameplayStartLevelTextUI : public engine::Component {
 public:
  Ref<Label> levelText, modeText;
  Ref<FadeGroup> cg;

  void Show(int level, TrialModePlay difficulty, GamePlayMode mode);
  void ShowOfBattle();  // the title of the battle that the menus chose
  void Created() override;

 private:
  engine::Routine ComeAndGo();
};

// "Wave 7", for a moment as it begins.
class WaveTextUI : public engine::Component {
 public:
  Ref<FadeGroup> cg;
  Ref<Label> waveText;
  bool allowShow = true;
  void UpdateWaveText();
  void Created() override;
};

}  // namespace game
