// Random gear from the shop: the two supply crates, and the grade-supply stall. What is drawn goes into the
// bag at once; ChapterShopManager::opened tells of it.
#pragma once

#include "game/state/chapter/shop/chapter_shop_manager.h"

namespace game::chapter::Crates {

// A `crate` is kRareCrate or kMythCrate.
inline EItemRarity BoxOf(int crate) {
  return crate == kRareCrate ? EItemRarity::Rare : EItemRarity::Mythical;
}
inline EMaterialType KeyOf(int crate) { return ConvertToKey(BoxOf(crate)); }
inline int CostCrystal(int crate) { return crate == kRareCrate ? 80 : 300; }
int KeysFor(int crate);
int SecondsToNextWatch(int crate);  // 0: the wait is over
bool CanOpenByAds(int crate);       // the wait is over, and the device is online

Sale OpenByKey(int crate);
Sale OpenByGem(int crate);
Sale OpenByAds(int crate);

// Every tenth opening of the stall gives a mythical piece, every fiftieth one of the elemental set.
Sale Buy1x();
Sale Buy10x();

}  // namespace game::chapter::Crates
