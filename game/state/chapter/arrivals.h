// The chapter mode's gifts that the player owns and has not seen yet, from the write that grants them until a
// dialog can be read. The chapter's home shows what is left. The fleet's goods have a list of their own,
// rewards/arrivals.h, since each list is saved in one write with its wallet: this one's belongs to the
// device, the fleet's to the account.
//
//   CurrencyConverter::ChangeCurrency(gifts);                                          lists them
//   CanvasPopup::instance()->Show("ShowChapterDialogReward", kit::GiftsShown{gifts});  removes them
#pragma once

#include <span>
#include <vector>

#include "game/state/rewards/gift_data.h"

namespace game::chapter::Arrivals {

const std::vector<rewards::GiftData>& All();
void Add(std::span<const rewards::GiftData> gifts);  // in the write that grants them
void Remove(std::span<const rewards::GiftData> seen);

}  // namespace game::chapter::Arrivals
