/*
 * Sells random gear from two crates and the grade-supply stall. Keys and gems lead to OpenPaid, a
 * finished video to OpenWatched, and the stall to DrawGradeSupply once per piece. They all end in
 * HandOut, which delivers the items and announces them. The counters behind guaranteed pieces live
 * in ChapterShopData, so the order of reading, drawing and counting matters throughout.
 */
#include "game/state/chapter/shop/crates.h"

#include "game/core/util/q_texts.h"
#include "game/data/files/account_file.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game::chapter::Crates {
namespace {

ChapterShopData& Saved() { return ChapterShopManager::Instance()->chapterShopData; }

// The bag is filled before `opened` is raised, since its listeners may count on owning the items.
// The mission advances by the number of items, so a purchase of ten counts as ten.
void HandOut(const CrateOpening& opening) {
  EquipmentManager::Instance()->AddItemsToBag(opening.items);
  for (const Item& item : opening.items) Arrivals::Add({{GiftOf(item)}});
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::OpenChest,
                                                static_cast<int>(opening.items.size()));
  ChapterShopManager::Instance()->opened.Raise(opening);
}

void OpenPaid(int crate) {
  // Read before AddBuySuppleCrate, which turns this 9 into 0. Only the mythical crate uses it; the
  // rare one has no guaranteed piece.
  const bool isTenth = Saved().GetSuppleCrateData(crate).buyedTime == kTenStep - 1;
  const EItemRarity rarity = crate == kRareCrate ? RandomRarityChestRareInShop()
                             : isTenth           ? EItemRarity::Mythical
                                                 : RandomRarityChestMythycalInShop();
  Saved().AddBuySuppleCrate(crate);
  HandOut({.box = BoxOf(crate), .items = {RandomItemWithRarity(rarity)}, .locksBack = true});
}

// The first video gives a set kind of piece: a fixed common blade from the rare crate, a rare
// armor from the mythical one. After that the rare crate draws at random and the mythical one
// gives a mythical piece.
Item DrawForVideo(int crate) {
  if (Saved().GetFirstWatchedOpenChest(crate))
    return RandomItemWithRarity(crate == kRareCrate ? RandomRarityChestRareInShop() : EItemRarity::Mythical);
  if (crate == kRareCrate) return GetItemSpecial(EItemRarity::Common, EItemName::LightBlade);
  // Draws until an armor turns up, so it relies on rare armor being among the possible items.
  for (;;) {
    const Item item = RandomItemWithRarity(EItemRarity::Rare);
    if (item.eItemType == EItemType::Armor) return item;
  }
}

void OpenWatched(int crate) {
  const engine::Files::Together set;
  // Has to come before the first-watched flag is set, or the first-time piece would never be
  // drawn.
  const Item item = DrawForVideo(crate);
  Saved().SetFirstWatchedOpenChest(crate);
  // Openings by video advance the same ten-step counter as paid ones.
  Saved().AddBuySuppleCrate(crate);
  Saved().AddTimeForSuppleCrate(crate);
  HandOut({.box = BoxOf(crate), .items = {item}});
}

Item DrawGradeSupply(EItemRarity ofFiftieth) {
  Saved().AddBuyGradleSupplies();
  // Tested before the ten-step because both fall due on the fiftieth draw. The other way round,
  // that draw would give the ordinary mythical piece and the elemental one would slip to the
  // fifty-first.
  if (Saved().gradleSuppliesx50 >= kFiftyStep) {
    Saved().ResetStep50Times();
    return RandomSetElemental(ofFiftieth);
  }
  if (Saved().gradleSuppliesx10 < kTenStep) return RandomItemWithRarity(RandomRarityChestMythycalSInShop());
  Saved().ResetStep10Times();
  return RandomItemWithRarity(EItemRarity::Mythical);
}

Sale BuyGradeSupplies(int count, int price, EItemRarity ofFiftieth) {
  const engine::Files::Together set;
  const Sale sale = ChapterShopManager::Pay(CurrencyType::Crystal, price);
  if (sale != Sale::Done) return sale;
  std::vector<Item> items;
  // Each piece counts on its own, so a guarantee can fall inside a batch: with the ten-step
  // counter at 4, the sixth of ten pieces is mythical and the counter ends at 4 again.
  for (int i = 0; i < count; ++i) items.push_back(DrawGradeSupply(ofFiftieth));
  HandOut({.box = EItemRarity::Mythical, .items = items});
  return sale;
}

}  // namespace

int KeysFor(int crate) { return EquipmentManager::Instance()->GetKeyOwnCount(KeyOf(crate)); }

int SecondsToNextWatch(int crate) { return Saved().SecondsToNextWatch(crate); }

bool CanOpenByAds(int crate) { return QNet::isConnected() && SecondsToNextWatch(crate) < 1; }

Sale OpenByKey(int crate) {
  if (KeysFor(crate) < 1) return Sale::NotOnOffer;
  const engine::Files::Together set;
  EquipmentManager::Instance()->ChangeKey(KeyOf(crate), -1);
  OpenPaid(crate);
  return Sale::Done;
}

Sale OpenByGem(int crate) {
  const engine::Files::Together set;
  const Sale sale = ChapterShopManager::Pay(CurrencyType::Crystal, CostCrystal(crate));
  if (sale == Sale::Done) OpenPaid(crate);
  return sale;
}

Sale OpenByAds(int crate) {
  // Asked again here, whatever the button showed, because the connection or the wait may have
  // changed since.
  if (!CanOpenByAds(crate)) return Sale::NotOnOffer;
  services::ChapterAdsManager::Instance()->ShowVideoAds(
      crate == kRareCrate ? services::VideoPos::OpenRareChest : services::VideoPos::OpenMythChest,
      {&engine::App(), [crate] { OpenWatched(crate); }});
  return Sale::WaitsForVideo;
}

Sale Buy1x() { return BuyGradeSupplies(1, ChapterShopManager::Offers().costX1, EItemRarity::Mythical); }
// With the default costs, ten at once take 2860 gems instead of 3000. If the fiftieth draw falls
// in this batch, its set piece is Mythical1 rather than Mythical.
Sale Buy10x() { return BuyGradeSupplies(10, ChapterShopManager::Offers().costX10, EItemRarity::Mythical1); }

}  // namespace game::chapter::Crates
