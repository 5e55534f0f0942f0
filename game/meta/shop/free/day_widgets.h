// What the dialogs of the day's rewards share.
#pragma once

#include <span>

#include "game/state/shop/free/prizes.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/base_popup.h"

namespace game::shop {

// Fills a "free/milestones": a chest row that shows the prizes themselves.
void ShowMilestones(kit::View row, std::span<const Milestone> milestones, int points,
                    const std::vector<int>& claimed);

std::string RefreshText(engine::TimeSpan left);  // "Refresh in 05:12:09"
void CountToRefresh(kit::Countdown& countdown);  // until a minute after midnight

}  // namespace game::shop
