// The chapter mode's gifts that the player owns and has not seen yet, as rewards/arrivals.h lists the
// fleet's: from the write that grants them until a dialog can be read. The chapter's home shows what is left.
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
