// The end of a match, with both players side by side: assets/templates/versus/result.json. It grants nothing.
#pragma once

#include "game/battle/versus/match_waves.h"
#include "game/core/ui/ui_extension.h"

namespace game::versus {

class GameplayWinLosePvp : public Component {
 public:
  engine::Ref<MatchWaves> waves;
  engine::Ref<FadeGroup> cg, middleCG, btnCg;
  engine::Ref<SceneObject> me, enemy;  // the columns
  engine::Ref<SceneObject> winLogo, loseLogo;

  void Setup(bool win);
  void OnNextSceneBtnClick();

  void Created() override;
};

}  // namespace game::versus
