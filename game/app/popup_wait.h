// Runs a callback after a popup has closed.
#pragma once

#include "game/app/back_system.h"

namespace game::BrinUtil {

// Waits until the number of open popups is back at `startPopUpCount`, then so many real seconds, then calls
// back. Started in the tick in which the popup opens:
//
//   Run(BrinUtil::DelayWhenClosePopUp(BackSystem::Instance()->getPopupAliveCount(), [this] { Claim(); }));
inline engine::Routine DelayWhenClosePopUp(int startPopUpCount, std::function<void()> callback,
                                           float extraTime = 0) {
  co_await engine::EndOfFrame();
  co_await engine::Until(
      [startPopUpCount] { return BackSystem::Instance()->getPopupAliveCount() == startPopUpCount; });
  co_await engine::RealSeconds(extraTime);
  if (callback) callback();
}

}  // namespace game::BrinUtil
