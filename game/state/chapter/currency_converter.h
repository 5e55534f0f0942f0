// Pays the chapter mode's rewards: into its wallet and profile, and materials by their GiftRoute.
#pragma once

#include <span>

#include "game/state/rewards/gift_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::chapter {

inline rewards::GiftData CurrencyGift(rewards::CurrencyType type, int num) {
  return {.giftType = rewards::GiftType::Currency, .currencyType = type, .currencyNum = num};
}

namespace CurrencyConverter {

// These throw std::out_of_range for a kind that does not exist.
void ChangeCurrency(rewards::NewCurrency currency, int val);
// Also lists them in arrivals.h. A gift of gear is only listed. A material without a route is an error line.
void ChangeCurrency(const rewards::GiftData& gift);
void ChangeCurrency(std::span<const rewards::GiftData> gifts);

}  // namespace CurrencyConverter
}  // namespace game::chapter
