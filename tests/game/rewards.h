// Closing the dialog that shows a reward in a test by touch.
#pragma once

#include "game/ui/popups/base_popup.h"
#include "tests/game/driver.h"

namespace game {

// Waits for it, and goes back until it closes: it can't before all is shown.
inline void TakeReward(Driver& ui, const std::string& dialog = "dialogreward") {
  const auto isOpen = [&] {
    const engine::SceneObject* found = Driver::Find(dialog);
    return found && found->Get<BasePopupUI>()->IsOpen();
  };
  ASSERT_TRUE(ui.Until(isOpen, 10)) << dialog << " did not open";
  for (int presses = 0; isOpen() && presses < 600; ++presses) ui.Back();
  ASSERT_FALSE(isOpen()) << dialog << " can't be closed";
  ui.Seconds(0.4f);
}

}  // namespace game
