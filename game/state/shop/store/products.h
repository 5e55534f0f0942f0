// What the gem bundles, the packs, the ships and the no-ads product contain. Their grants stand beside the
// tables.
#pragma once

#include <span>

#include "game/data/currency/consume_gem_pos.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/shop/store/shop_id.h"

namespace game::shop {

struct ConfigGemIAP {
  ShopID shopID;
  int gemValue;
  ConsumeGemPos reason;

  bool isFirstBuy() const;  // the account's next purchase of it pays double
  void SetFirstBuyValue(bool isFirst) const;
};
std::span<const ConfigGemIAP> configGemIAPs();

// A pack's goods as its card shows them to this player: drawn stones are one StoneRandom entry, and for a
// ship or a drone that he has there is what unlocking it costs. Empty if it is no pack.
rewards::Rewards ContentsOfPack(ShopID pack);

bool HasNoAds();

}  // namespace game::shop
