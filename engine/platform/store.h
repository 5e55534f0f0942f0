// The phone's store, where products are bought for money.
#pragma once

#include <deque>
#include <set>

#include "engine/event/event.h"
#include "engine/platform/answer.h"
#include "engine/value/enum_names.h"

namespace engine {

struct Product {
  std::string id;
  bool kept = false;  // bought once for good, else used up
  // As the store writes it where the player lives. Until the store has said, what the game expects.
  std::string price = {};
};

enum class PurchaseEnd { Paid, Cancelled, Failed };
ENUM_NAMES(PurchaseEnd, Paid, Cancelled, Failed);
struct Purchase {
  std::string product;
  PurchaseEnd end = PurchaseEnd::Failed;
  std::string receipt = {}, reason = {};  // one of them
  bool restored = false;                  // bought earlier, told again
};

class Store : public Service<Store> {
 public:
  static Store& Get();  // the desktop's, unless another one was added

  // Says what will be sold; others may have said theirs before. The answer is whether the store can be used.
  virtual Answer<bool> Open(std::vector<Product> products) = 0;
  virtual bool IsOpen() const = 0;
  virtual const Product* Find(
      std::string_view id) const = 0;  // nullptr: closed, or the store does not sell it
  virtual Answer<Purchase> Buy(const std::string& id) = 0;
  // Tells `ended` of all kept products that were bought. The answer is how many.
  virtual Answer<int> Restore() = 0;

  Event<const Purchase&> ended;  // each one, before its answer
};

// Sells without money. What happens to the next purchases can be written down beforehand; else the player
// decides, or, where nobody asks the player, they are paid.
class DesktopStore : public Store {
 public:
  Answer<bool> Open(std::vector<Product> products) override;
  bool IsOpen() const override { return open; }
  const Product* Find(std::string_view id) const override;
  Answer<Purchase> Buy(const std::string& id) override;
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
    std::string product;
    std::function<void(Purchase)> answer;
  };
  Purchase End(const std::string& id);
  std::deque<Question> questions;
  std::vector<Product> products;
  bool open = false;
  int receipts = 0;
};

}  // namespace engine
