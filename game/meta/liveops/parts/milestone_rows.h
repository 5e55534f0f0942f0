// What the rows of quests and events share.
#pragma once

#include "game/app/game_manager.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {

// Sets a row's card and its claim button, "Action". `notMet` is the button's state until the goal is reached.
void ShowMilestone(kit::View row, ClaimTrack::Status status,
                   kit::ClaimButton::State notMet = kit::ClaimButton::State::Go);
// Sets a row's "Bar", whose text counts on beyond the goal.
void ShowCount(kit::View row, int count, int goal);
// Sets the marks on "liveops/events/prize": a padlock, a shine while it can be claimed, a tick.
void ShowPrizeMarks(kit::View prize, ClaimTrack::Status status);

// Scrolls at once until this row is the first in view, as far as the list's end allows.
void ScrollDownTo(kit::List& list, int row);

// A random stone or recipe becomes one kind, in the whole amount. The server keeps every event, so it must
// hear of the claim: false, and nothing happens, if it can't.
bool ClaimEventPrize(rewards::Rewards prize, engine::Callback<> taken);

// For a screen that shows one day. A payment that is under way ends first.
void CloseAtMidnight(BasePopupUI& popup);

// --- Where go buttons lead ---

void GoToLevels(GamePlayMode mode);
void GoToHangar(ships::Tab tab);
void GoToShop(int tab);
void LeaveForShop(BasePopupUI& popup);  // for its first tab

}  // namespace game::liveops
