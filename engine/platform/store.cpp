/*
 * Simulates a store whose purchases live in the preferences. Products can be found only once the
 * answer to Open has set `open`; that answer also raises `ended` again for unfinished purchases.
 * Buy either queues a question for the player, settled by Decide, or answers after a delay. Both
 * ways lead through End, which picks the outcome and records a paid purchase before `ended` is
 * raised.
 */
#include "engine/platform/store.h"

#include "engine/object/class_info.h"
#include "engine/object/game.h"
#include "engine/platform/listings.h"
#include "engine/platform/transactions.h"
#include "engine/value/text.h"

namespace engine {
namespace {
constexpr char kReceiptsKey[] = "desktop store receipts";
std::string BoughtKey(const std::string& product) { return "desktop store " + product; }
std::string KeptNote(const std::string& note) {
  // A UUID is 16 bytes, so 32 hex digits and 4 hyphens make 36 characters. Other notes are
  // dropped, and a kept one comes back in capitals, so compare it without regard to case.
  const std::optional<std::string> bytes = FromHex(Replace(note, "-", ""));
  return bytes && bytes->size() == 16 && note.size() == 36 ? Upper(note) : "";
}
}  // namespace

Store& Store::Get() { return Exists() ? Service::Get() : App().Add<DesktopStore>(); }

Answer<bool> DesktopStore::Open(std::vector<Product> more) {
  for (Product& product : more) {
    Listings::Add(product.id, {product.id + " (simulated)", "USD"});
    const auto same = [&](const Product& one) { return one.id == product.id; };
    // A product registered before keeps its first entry; only its listing is added anew.
    if (std::none_of(products.begin(), products.end(), same)) products.push_back(std::move(product));
  }
  return Answer<bool>::Later(seconds, this, [this] {
    open = works && !App().options.offline;
    for (const Purchase& unfinished : Transactions::Unfinished()) {
      // While the store is closed Find gives nullptr, so nothing is delivered.
      if (Find(unfinished.product)) ended.Raise(unfinished);
    }
    return open;
  });
}

const Product* DesktopStore::Find(std::string_view id) const {
  if (!open || unknown.contains(id)) return nullptr;
  for (const Product& product : products) {
    if (product.id == id) return &product;
  }
  return nullptr;
}

Answer<Purchase> DesktopStore::Buy(const std::string& id, const std::string& note) {
  // Scripted ends take precedence over asking. A product that cannot be found is not asked about
  // either: End gives the reason.
  if (asksPlayer && next.empty() && Find(id)) {
    Answer<Purchase> decided;
    questions.push_back({id, note, decided.Promise()});
    return decided;
  }
  return Answer<Purchase>::Later(seconds, this, [this, id, note] {
    const Purchase purchase = End(id, note);
    ended.Raise(purchase);
    return purchase;
  });
}

const Product* DesktopStore::Asked() const {
  return questions.empty() ? nullptr : Find(questions.front().product);
}

void DesktopStore::Decide(PurchaseEnd end) {
  if (!Asked()) return;
  // Taken off the queue before `ended` is raised, so listeners already see the next question.
  const Question question = std::move(questions.front());
  questions.pop_front();
  // At the front, so that End takes this decision and not a scripted one.
  next.push_front(end);
  const Purchase purchase = End(question.product, question.note);
  ended.Raise(purchase);
  question.answer(purchase);
}

Purchase DesktopStore::End(const std::string& id, const std::string& note) {
  const Product* product = Find(id);
  // Returns before `next` is touched, so a failed lookup uses up no scripted end.
  if (!product) return {.product = id, .reason = open ? "not sold here" : "the store is closed"};
  PurchaseEnd end = PurchaseEnd::Paid;
  if (!next.empty()) {
    end = next.front();
    next.pop_front();
  }
  if (end != PurchaseEnd::Paid) return {.product = id, .end = end, .reason = NameOf(end)};
  // Counted on from the preferences, so receipts stay distinct after a restart: a stored 4 gives
  // desktop-5.
  receipts = Prefs().Int(kReceiptsKey) + 1;
  Prefs().Set(kReceiptsKey, receipts);
  const Purchase paid{
      .product = id, .end = end, .receipt = "desktop-" + std::to_string(receipts), .note = KeptNote(note)};
  if (product->kept) Prefs().Set(BoughtKey(id), ToJson(paid).Write());
  Transactions::Add(paid);
  return paid;
}

Answer<int> DesktopStore::Restore() {
  return Answer<int>::Later(seconds, this, [this] {
    int count = 0;
    // A copy, since a listener may call Open, which can grow `products` during the loop.
    for (const Product& product : std::vector<Product>(products)) {
      if (!Find(product.id) || !Prefs().Has(BoughtKey(product.id))) continue;
      Purchase bought = ReadAs<Purchase>(Json::Parse(Prefs().Text(BoughtKey(product.id))));
      bought.restored = true;
      ended.Raise(bought);
      ++count;
    }
    return count;
  });
}

}  // namespace engine
