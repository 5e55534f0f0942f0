/*
 * Fills the shop's tiles from the shop's current state and passes purchases on to the managers.
 * OfferTile draws what daily slots and gold stalls have in common and leaves the offer and the
 * look of its goods to the derived tiles; the others draw themselves. The buying methods redraw
 * nothing: the shop page calls ShowUI on its tiles when the shop reports a grant. Tell turns a
 * sale that lacks currency into a toast, and HasSomethingFree feeds the badge on the shop's tab.
 */
#include "game/meta/chapter/shop/shop_tiles.h"

#include "game/core/util/q_texts.h"
#include "game/meta/chapter/gear/gear_cell.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/shop/crates.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/shop/chapter_in_app_manager.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/notices/toasts.h"

namespace game::chapter {

using engine::Wording;

// Other results pass in silence, a successful sale among them.
void ShopTile::Tell(Sale sale) {
  if (sale == Sale::LacksGem) ToastManager::Refuse(engine::Texts::Of("energy-no-gem"));
  if (sale == Sale::LacksGold) ToastManager::Refuse(engine::Texts::Of("chapter-shop-no-gold"));
}

void ShopTile::BuyFromStore(ChapterShopID product) {
  if (!shop::Purchases::IsInitialized()) ToastManager::Refuse(engine::Texts::Of("chapter-shop-closed"));
  shop::ChapterInAppManager::PurchaseProduct(product);
}

void ShopTile::SetPrice(const char* button, CurrencyType currency, int price) const {
  Parts().Get<kit::PriceButton>(button).SetPrice(currency, price);
}

// --- Offers that are free, cost a video or have a price: "chapter/shop/tile" ---

class OfferTile : public ShopTile {
 public:
  int index = 0;  // its slot or stall

  void ShowUI() override {
    using enum ShopOffer::Way;
    // Taken once, so that the buttons, the video count, the price and the goods all describe the
    // same offer.
    const ShopOffer offer = Offer();
    const kit::View parts = Parts();
    parts.Show("Free", offer.way == Free);
    parts.Show("Watch", offer.way == Video);
    parts.Show("Buy", offer.way == Price);
    parts.Show("SoldOut", offer.way == SoldOut);
    parts.Get<engine::FadeGroup>("Goods").alpha = offer.way == SoldOut ? 0.4f : 1;
    parts.SetText("Watch/Text", Wording::Key("chapter-shop-videos", offer.videosLeft));
    SetPrice("Buy", offer.currency, offer.price);
    // Comes last, so a derived tile can replace texts set above, as the gold tile does with its
    // price.
    ShowGoods(offer.goods);
  }
  bool HasSomethingFree() const override { return Offer().way == ShopOffer::Way::Free; }

 protected:
  virtual ShopOffer Offer() const = 0;
  virtual void ShowGoods(const rewards::GiftData& goods) = 0;
};

class ChapterDailyStoreUI : public OfferTile {
 public:
  void Buy() { Tell(Shop().BuyDaily(index)); }

 protected:
  ShopOffer Offer() const override { return Shop().DailyOffer(index); }

  // The gift's type decides the look: currency is a heap with an amount, equipment a gear cell,
  // and anything else is treated as a recipe.
  void ShowGoods(const rewards::GiftData& goods) override {
    const kit::View parts = Parts();
    const bool isCurrency = goods.giftType == rewards::GiftType::Currency;
    parts.Show("Cell", !isCurrency);
    parts.Show("Heap", isCurrency);
    if (isCurrency) return parts.SetText("Name", engine::Format("x{0:N0}", goods.currencyNum));

    if (goods.giftType == rewards::GiftType::Equipment) {
      parts.SetText("Name", GetItemDataBasic(goods.eItemName).sName);
      parts.Get<GearCell>().ShowItem(goods.eItemName, goods.eItemRarity);
    } else {
      parts.SetText("Name", GetNameRecipe(goods.recipeType));
      parts.Get<GearCell>().ShowRecipe(goods.recipeType);
      // For recipes the cell's level label carries the amount of material, such as x12.
      parts.SetText("Cell/Level", engine::Format("x{0:N0}", goods.materialNum));
    }
  }
};
DESCRIBE(ChapterDailyStoreUI, index, Buy);

class ChapterShopGoldUI : public OfferTile {
 public:
  void Buy() { Tell(Shop().BuyGold(index)); }

 protected:
  ShopOffer Offer() const override { return Shop().GoldOffer(index); }
  void ShowGoods(const rewards::GiftData& goods) override {
    Parts().SetText("Name", engine::Format("x{0:N0}", goods.currencyNum));
    // Written over the price button's text after ShowUI has called SetPrice; in the other order
    // SetPrice could undo it.
    Parts().SetText("Buy/Text", engine::Format("x{0:N0}", Offer().price));
  }
};
DESCRIBE(ChapterShopGoldUI, index, Buy);

// --- Real money ---

class ChapterShopGemUI : public ShopTile {
 public:
  ChapterShopID shopID = ChapterShopID::gem099;

  void Buy() { BuyFromStore(shopID); }
  void ShowUI() override {
    // The result is dereferenced at once, so the shopID set on a tile must have an entry in
    // gemNums.
    Parts().SetText("Name", engine::Format("x{0:N0}", *Shop().Offers().gemNums.Find(shopID)));
    Parts().Get<kit::PriceButton>("Buy").SetStorePrice(shop::ChapterInAppManager::GetPrice(shopID));
    // The mark stays until the saved data counts this product as bought.
    Parts().Show("Double", !Shop().chapterShopData.isIAPEarlyBuyed(shopID));
  }
};
DESCRIBE(ChapterShopGemUI, shopID, Buy);

class ChapterNewbiePackUI : public ShopTile {
 public:
  void Buy() { BuyFromStore(ChapterShopID::NewbiePack); }

  void ShowUI() override {
    const kit::View parts = Parts();
    object->SetActive(!Shop().chapterShopData.isIAPEarlyBuyed(ChapterShopID::NewbiePack));
    parts.Get<kit::PriceButton>("Buy").SetStorePrice(
        shop::ChapterInAppManager::GetPrice(ChapterShopID::NewbiePack));
    // This price belongs to a separate store product, which Buy doesn't order.
    parts.SetText("Usual", shop::ChapterInAppManager::GetPrice(ChapterShopID::NewbiePackFake));

    engine::SceneObject& contents = parts.Find("Contents");
    // ShowUI runs many times but the cells are made once; without this return each call would add
    // another set. Whatever must be refreshed on each call belongs above it.
    if (!contents.Children().empty()) return;
    for (const rewards::GiftData& gift : Shop().ContentsOf(ChapterShopID::NewbiePack)) {
      if (gift.giftType != rewards::GiftType::Equipment) {
        kit::ItemInfoBase::Make(contents, gift);
        continue;
      }
      // Equipment goes into the tile's one gear cell instead of a new one, so if a pack held two
      // pieces the later would replace the earlier.
      parts.Get<GearCell>().ShowItem(gift.eItemName, gift.eItemRarity);
    }
  }
};
DESCRIBE(ChapterNewbiePackUI, Buy);

// --- Random gear ---

class ChapterGradleSupplyStallUI : public ShopTile {
 public:
  void Buy1x() { Tell(Crates::Buy1x()); }
  void Buy10x() { Tell(Crates::Buy10x()); }

  void ShowUI() override {
    const ChapterShopData& saved = Shop().chapterShopData;
    // Counts down to the guarantee: with a step of 10 and a saved count of 3 it shows 7.
    Parts().SetText("UntilTen", Wording::Key("chapter-shop-pity", kTenStep - saved.gradleSuppliesx10));
    Parts().SetText("UntilFifty",
                    Wording::Key("chapter-shop-pity-set", kFiftyStep - saved.gradleSuppliesx50));
    SetPrice("BuyOne", CurrencyType::Crystal, Shop().Offers().costX1);
    SetPrice("BuyTen", CurrencyType::Crystal, Shop().Offers().costX10);
  }
};
DESCRIBE(ChapterGradleSupplyStallUI, Buy1x, Buy10x);

void ChapterSupplyCrateUI::OpenByAds() { Crates::OpenByAds(index); }
void ChapterSupplyCrateUI::OpenByKey() { Crates::OpenByKey(index); }
void ChapterSupplyCrateUI::OpenByGem() { Tell(Crates::OpenByGem(index)); }
// A key in hand counts as something free; a video that could be watched doesn't.
bool ChapterSupplyCrateUI::HasSomethingFree() const { return Crates::KeysFor(index) > 0; }

void ChapterSupplyCrateUI::Start() {
  // Keys can change without a grant by the shop, and then just the two buttons that depend on them
  // are redrawn.
  EquipmentManager::Instance()->evtChangeKey.Add(this, &ChapterSupplyCrateUI::ShowBtnBuyAndOpen);
  kit::VideoButton& watch = Parts().Get<kit::VideoButton>("Watch");
  // The button's own test is copied into the lambda before it is replaced, so isLoaded calls the
  // former test and not itself. The crate's limit is asked first, and a loaded video matters only
  // if that allows a watch.
  watch.hasVideo = [crate = index, isLoaded = watch.hasVideo] {
    return Crates::CanOpenByAds(crate) && isLoaded();
  };
  Every(1, &ChapterSupplyCrateUI::ShowTime);
}

void ChapterSupplyCrateUI::ShowUI() {
  SetPrice("ByGem", CurrencyType::Crystal, Crates::CostCrystal(index));
  ShowTime();
  ShowBtnBuyAndOpen();
}

// Shows the two largest units that matter: 90000 seconds give 1 day and 01 hours, 3725 give 01
// hours and 02 minutes, 125 give 02 minutes and 05 seconds.
static Wording FreeIn(engine::TimeSpan left) {
  if (left.Day() > 0) return Wording::Key("chapter-shop-free-days", left.Day(), left.Text("hh"));
  if (left.Hour() > 0) return Wording::Key("chapter-shop-free-hours", left.Text("hh"), left.Text("mm"));
  return Wording::Key("chapter-shop-free-minutes", left.Text("mm"), left.Text("ss"));
}

void ChapterSupplyCrateUI::ShowTime() {
  // Offline the wait counts as 0, which leaves the text empty instead of showing a countdown.
  const int seconds = QNet::isConnected() ? Crates::SecondsToNextWatch(index) : 0;
  Parts().SetText("Time", seconds > 0 ? FreeIn(engine::TimeSpan::Seconds(seconds)) : "");
}

// The two conditions exclude each other, so exactly one button is shown. A key comes before gems,
// and with three keys its text reads 3/1: three held, one needed.
void ChapterSupplyCrateUI::ShowBtnBuyAndOpen() {
  const int keys = Crates::KeysFor(index);
  Parts().Show("ByKey", keys > 0);
  Parts().Show("ByGem", keys < 1);
  Parts().SetText("ByKey/Text", std::to_string(keys) + "/1");
}

DESCRIBE(ChapterSupplyCrateUI, index, box, OpenByAds, OpenByKey, OpenByGem);

}  // namespace game::chapter
