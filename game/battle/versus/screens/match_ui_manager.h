// The HUD's manager in a match: two seconds after the room's result it opens the result screen.
#pragma once

#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/versus/screens/match_result.h"

namespace game::versus {

class GameplayPvpUiManager : public GameplayUiManagerBase {
 public:
  static Ref<GameplayPvpUiManager> Instance();  // empty outside a match's battle

  Ref<GameplayWinLosePvp> winLoseUI;

  void ShowWinUI() override { ShowEnd(true); }
  void ShowLoseUI() override { ShowEnd(false); }

  void Created() override;
  void Start() override;

 private:
  void ShowEnd(bool win);
};

}  // namespace game::versus
