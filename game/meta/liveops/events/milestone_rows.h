// What the rows of the events' screens share.
#pragma once

#include "game/state/liveops/events/claim_track.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {

// Sets a row's card and its claim button, "Action". `notMet` is what that shows until the goal is reached.
inline void ShowMilestone(kit::View row, ClaimTrack::Status status, kit::ClaimButton::State notMet) {
  using State = kit::ClaimButton::State;
  const State state = std::array{notMet, State::Claim, State::Claimed}[static_cast<size_t>(status)];
  row.SetPicture({}, kit::ClaimButton::CardFor(state));
  row.Get<kit::ClaimButton>("Action").Set(state);
}

// Sets the marks on "liveops/events/prize": a padlock, a shine while it can be claimed, a tick.
inline void ShowPrizeMarks(kit::View prize, ClaimTrack::Status status) {
  prize.Show("Locked", status == ClaimTrack::Status::NotMet);
  prize.Show("Notice", status == ClaimTrack::Status::Claimable);
  prize.Show("Done", status == ClaimTrack::Status::Claimed);
}

// The server keeps every event, so it must hear of the claim.
inline void ClaimEventPrize(const rewards::Rewards& prize, engine::Callback<> taken) {
  kit::ClaimFlow::Claim(
      {.rewards = prize, .server = kit::ClaimFlow::Server::MustHear, .taken = std::move(taken)});
}

inline void LeaveForShop(BasePopupUI& popup) {
  popup.CloseByBackSystem();
  CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
}

}  // namespace game::liveops
