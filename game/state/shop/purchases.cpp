/*
 * Carries a purchase from the button to the saved grant. Connect opens the store with the products
 * of all sellers, and PurchaseProduct checks a request and starts Buy, which waits for the store's
 * answer and tells the caller. The goods take another path: the store's `ended` event starts
 * ProcessPurchase, which finds the seller by the note, waits until the buyer may receive them,
 * grants, saves and then completes the transaction. The ledger of receipts keeps a repeated
 * delivery from being granted again.
 */
#include "game/state/shop/purchases.h"

#include "engine/file/cipher.h"
#include "engine/file/files.h"
#include "engine/platform/device.h"
#include "engine/platform/transactions.h"
#include "engine/value/format.h"
#include "engine/value/text.h"
#include "game/app/hub.h"
#include "game/core/constants.h"
#include "game/data/files/account_file.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/shop/price_list.h"

namespace game::shop {

using engine::Format;
using engine::LogInfo;
using engine::PurchaseEnd;
using engine::Store;

static std::optional<engine::Product> Listed(const Seller& seller, const std::string& id) {
  for (const engine::Product& product : seller.catalogue()) {
    if (product.id == id) return product;
  }
  return {};
}

static std::optional<std::string> StorePrice(const std::string& product) {
  // While the store is closed a missing product is no surprise, so the warning is left for an open
  // one.
  if (const engine::Product* known = Store::Get().Find(product)) return known->price;
  if (Store::Get().IsOpen()) engine::LogWarning("======= product not found: " + product);
  return {};
}

// What the store keeps with a purchase: a UUID whose first part tells the shop, and the rest the account.
// Both are digests, as an account's id may be any text, and of any length.
constexpr size_t kShopPart = 8;
// Four bytes of the one digest and twelve of the other make the sixteen of a UUID; the four are
// the eight hex digits that kShopPart counts. An empty account gives a note too, which marks a
// purchase made before any login.
static std::string NoteOf(const Seller& seller, const std::string& account) {
  return engine::ToUuid(engine::Sha256(seller.name).substr(0, 4) + engine::Sha256(account).substr(0, 12));
}

// For what was bought outside the game any shop that sells it will do.
static const Seller* SellerOf(const engine::Purchase& purchase) {
  for (const Seller* seller : Seller::All()) {
    // The account's part is cut off before comparing, so the shop is found whoever has bought.
    // Without a note the first registered seller that lists the product wins.
    if (purchase.note.empty() ? Listed(*seller, purchase.product).has_value()
                              : purchase.note.starts_with(NoteOf(*seller, "").substr(0, kShopPart)))
      return seller;
  }
  return nullptr;
}

// The goods can be saved, and their buyer is there. What was bought before the first login goes to whoever
// logs in; so, if there is a server, it waits for him.
static bool MayGrant(const Seller& seller, const engine::Purchase& purchase) {
  if (engine::Files::Get().IsStuck()) return false;
  if (seller.goods == Seller::Goods::OfDevice) return true;
  const std::string& note = purchase.note;
  const bool isBuyerKnown = !AccountData::Now().IsNobodys() || TheSettings().gate.empty();
  // A note with an account fits only while that account is open. An empty note, or one made for no
  // account, fits any known buyer.
  return VelmManager::isDayReq() && isBuyerKnown &&
         (note.empty() || note == NoteOf(seller, "") || note == NoteOf(seller, AccountData::Now().id));
}

Seller::Seller(std::string name, Catalogue catalogue, Grant grant, Goods goods, HasGoods hasGoods)
    : name(std::move(name)), catalogue(catalogue), grant(grant), goods(goods), hasGoods(hasGoods) {
  // The list keeps the address, so a seller must live as long as the game, as a static object
  // does.
  All().push_back(this);
}

std::vector<const Seller*>& Seller::All() {
  // Being local, the list is made at its first use. Sellers in other source files register during
  // start-up, in no fixed order, and would otherwise find it unmade.
  static std::vector<const Seller*> all;
  return all;
}

void Purchases::Created() {
  TSingleton::Created();
  // The ledger is loaded before anyone listens to the store, as a delivery is checked against it.
  ledger = QFile::LoadDataLocal<PurchaseLedger>();
  Store::Get().ended.Add(this, [this](const engine::Purchase& purchase) { Keep(ProcessPurchase(purchase)); });
  engine::Device::Get().reachChanged.Add(this, [this](engine::Reach reach) {
    // A start without network leaves the store closed; it is tried again when the network comes
    // back.
    if (reach != engine::Reach::None && !IsInitialized()) Keep(Connect());
  });
}

engine::Routine Purchases::Connect() {
  std::vector<engine::Product> products;
  for (const Seller* seller : Seller::All())
    std::ranges::move(seller->catalogue(), std::back_inserter(products));
  const std::vector<engine::Purchase> withReceipt = engine::Transactions::Unfinished();
  const engine::Answer<bool> opened = Store::Get().Open(products);
  LogInfo("==Init Purchases Done==");
  if (co_await opened && *opened) {
    // These are only logged here. Their grants come through `ended`, like those of a new purchase.
    for (const engine::Purchase& paid : withReceipt) {
      if (Store::Get().Find(paid.product))
        LogInfo("the product is not a subscription product " + paid.product);
    }
    initialized.Raise();
  } else {
    LogInfo("OnInitializeFailed InitializationFailureReason:PurchasingUnavailable");
  }
}

void Purchases::PurchaseProduct(const Seller& seller, const std::string& product,
                                engine::Callback<PurchaseCallBack> ended) {
  if (!IsInitialized()) return LogInfo("BuyProductID FAIL. Not initialized. " + product);
  if (!Store::Get().Find(product) || !Listed(seller, product) || !seller.CanGrant(product))
    return LogInfo(
        "BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase: " +
        product);
  if (SayIfFull()) return;
  // A second request during a purchase is answered at once as failed but not cancelled, and leaves
  // the first alone.
  if (isBuying) return ended(PurchaseCallBack{});

  LogInfo(Format("Purchasing product asychronously: '{0}'", product));
  const std::string account = AccountInfomation::HaveLoginData() ? AccountData::Now().id : "";
  Keep(Buy(product, NoteOf(seller, account), std::move(ended)));
}

bool Purchases::MustAwaitStore() const {
  if (isBuying) WebSocketManager::Get().ShowWaitingWhile([] { return Instance()->IsBuying(); });
  return isBuying;
}

engine::Routine Purchases::Buy(std::string product, std::string note,
                               engine::Callback<PurchaseCallBack> ended) {
  isBuying = true;
  const engine::Answer<engine::Purchase> bought = Store::Get().Buy(product, note);
  const bool answered = co_await bought;
  // Cleared before `ended` runs, so that the callback can already start the next purchase.
  isBuying = false;
  const PurchaseEnd end = answered ? bought->end : PurchaseEnd::Failed;
  ended(PurchaseCallBack{.success = end == PurchaseEnd::Paid, .cancel = end == PurchaseEnd::Cancelled});
}

// From its delivery until the store need not deliver it again.
engine::Routine Purchases::ProcessPurchase(engine::Purchase purchase) {
  // A failure needs no more than a log entry here, since Buy tells the caller.
  if (purchase.end != PurchaseEnd::Paid)
    co_return LogInfo(Format("OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}",
                             purchase.product, purchase.reason));
  purchase.note = engine::Lower(purchase.note);  // some stores return it in capitals
  const Seller* seller = SellerOf(purchase);
  if (!seller || !seller->CanGrant(purchase.product))
    co_return engine::LogWarning("no goods are known for " + purchase.product + ": its purchase stays open");

  // Both conditions are functions because they are asked again after the wait: the same receipt
  // may have been granted by another delivery meanwhile, or the right account may have logged in.
  // A granted purchase need not wait for its buyer, as it only has to be saved and completed.
  const auto isGranted = [&] { return std::ranges::count(ledger.granted, purchase.receipt) > 0; };
  const auto mayGoOn = [&] { return isGranted() || MayGrant(*seller, purchase); };
  if (isBuying) SayIfFull();  // he has paid, and sees nothing come
  if (!mayGoOn()) co_await engine::Until(mayGoOn);
  engine::Outcome saved;
  {
    // While this lives, the goods and the receipt are gathered into one write. Saved apart, a
    // crash between them could lose paid goods or grant them twice. Nothing is awaited inside the
    // block, so no other routine can come between the check and the new receipt.
    const engine::Files::Together set;
    if (!isGranted()) {
      // Held only during the grant and only if no purchase is running, so that what the grant
      // calls can ask IsGrantingLate().
      const engine::Token isLate = isBuying ? engine::Token() : late.Ask();
      DecodeData::Set(GAMESTATE::FIRST_BUY_INAPP, 1);
      seller->grant(purchase.product);
      if (seller->goods == Seller::Goods::OfAccount) AccountData::Now().Keep();
      ledger.granted.push_back(purchase.receipt);
    }
    saved = QFile::SaveLocal(ledger);  // an earlier grant may still be on its way to the disk
  }
  // If the write fails, the transaction stays open and the store delivers it again.
  if (co_await saved) engine::Transactions::Complete(purchase.receipt);
}

void Purchases::RestorePurchases() {
  LogInfo("RestorePurchases Click ...");
  // This way out raises no event, so a screen waiting for `restored` hears nothing; the
  // unsupported system below does answer with false.
  if (!IsInitialized()) return LogInfo("RestorePurchases FAIL. Not initialized.");
  const std::string& system = engine::Device::Get().system;
  if (!system.starts_with("iOS") && !system.starts_with("macOS")) {
    restored.Raise(false);
    return LogInfo("RestorePurchases FAIL. Not supported on this platform. Current = " + system);
  }
  LogInfo("RestorePurchases started ...");
  Keep(Restore());
}

engine::Routine Purchases::Restore() {
  const engine::Answer<int> count = Store::Get().Restore();
  const bool answered = co_await count;
  // Three purchases raise true three times; none, or no answer from the store, raises nothing.
  for (int i = 0; answered && i < *count; ++i) restored.Raise(true);
  LogInfo(
      Format("RestorePurchases continuing: {0}. If no further messages, no purchases available to restore.",
             answered ? "True" : "False"));
}

std::string Purchases::GetPrice(const Seller& seller, const std::string& product) {
  const std::optional<engine::Product> listed = Listed(seller, product);
  // The shop's list decides first: a product that it lacks has no price, even if the store knows
  // one.
  return listed ? StorePrice(product).value_or(listed->price) : "";
}

engine::Answer<std::string> Purchases::GetPriceString(const std::string& product) {
  engine::Answer<std::string> price;
  Keep(TellPrice(product, price.Promise()));
  return price;
}

engine::Routine Purchases::TellPrice(std::string product, std::function<void(std::string)> tell) {
  while (!IsInitialized()) co_await engine::RealSeconds(0.5f);
  // Reached only once the store is open. Until then the routine looks every half second of real
  // time, without a limit.
  tell(StorePrice(product).value_or(""));
}

DESCRIBE(PriceIAP, shopID, priceDefault);
DESCRIBE(PriceList, skuListAndroid);
DESCRIBE(PurchaseLedger, granted);
DESCRIBE(Purchases);

}  // namespace game::shop
