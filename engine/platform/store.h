// In-app purchases.
#pragma once

#include <deque>
#include <set>

#include "engine/event/event.h"
#include "engine/platform/answer.h"
#include "engine/value/enum_names.h"

namespace engine {

struct Product {
  std::string id;
  bool kept = false;  // non-consumable
  // The store's localized price. Until the store has answered, the game's default.
  std::string price = {};
};

enum class PurchaseEnd { Paid, Cancelled, Failed };
ENUM_NAMES(PurchaseEnd, Paid, Cancelled, Failed);
struct Purchase {
  std::string product;
  PurchaseEnd end = PurchaseEnd::Failed;
  std::string receipt = {}, reason = {};  // receipt if paid, else the reason
  bool restored = false;                  // an earlier purchase, reported by Restore
  std::string note = {};                  // as given to Buy; empty if it was bought outside the game
};

class Store : public Service<Store> {
 public:
  static Store& Get();  // DesktopStore, unless another was added

  // Registers products, in addition to those of earlier calls. The answer is whether the store can be used.
  virtual Answer<bool> Open(std::vector<Product> products) = 0;
  virtual bool IsOpen() const = 0;
  virtual const Product* Find(
      std::string_view id) const = 0;  // nullptr: closed, or the store does not sell it
  // The store keeps the note with the purchase, however late it delivers that. The note is a UUID, since some
  // stores keep nothing else; they may return it in capitals.
  virtual Answer<Purchase> Buy(const std::string& id, const std::string& note = {}) = 0;
  // Raises `ended` for every non-consumable that was bought. The answer is how many.
  virtual Answer<int> Restore() = 0;

  Event<const Purchase&> ended;  // raised for each purchase, before its Answer
};

// A simulated store that charges nothing, and is as strict with notes as a phone's. `next` scripts how the
// coming purchases end; otherwise the player decides if `asksPlayer`, or else they are paid.
class DesktopStore : public Store {
 public:
  Answer<bool> Open(std::vector<Product> products) override;
  bool IsOpen() const override { return open; }
  const Product* Find(std::string_view id) const override;
  Answer<Purchase> Buy(const std::string& id, const std::string& note = {}) override;
  Answer<int> Restore() override;

  const Product* Asked() const;  // what the player has to decide on, if anything
  void Decide(PurchaseEnd end);

  bool asksPlayer = false;
  std::deque<PurchaseEnd> next;
  std::set<std::string, std::less<>> unknown;  // products that it does not sell
  bool works = true;                           // whether it opens
  float seconds = 0.5f;                        // until it answers

 private:
  struct Question {
    std::string product, note;
    std::function<void(Purchase)> answer;
  };
  Purchase End(const std::string& id, const std::string& note);
  std::deque<Question> questions;
  std::vector<Product> products;
  bool open = false;
  int receipts = 0;
};

}  // namespace engine
