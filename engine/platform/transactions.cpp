#include "engine/platform/transactions.h"

#include "engine/file/preferences.h"

namespace engine::Transactions {
namespace {

constexpr char kUnfinishedKey[] = "store transactions";

// Product ids by receipt.
Json Load() { return Json::Parse(Prefs().Text(kUnfinishedKey, "{}")); }

void Keep(const Json& products) {
  Prefs().Set(kUnfinishedKey, products.Write());
  Prefs().Flush();
}

}  // namespace

void Add(const Purchase& paid) {
  Json products = Load();
  products.Members()[paid.receipt] = paid.product;
  Keep(products);
}

std::vector<Purchase> Unfinished() {
  Json products = Load();
  std::vector<Purchase> paid;
  for (const auto& [receipt, product] : products.Members())
    paid.push_back({.product = product.Text(), .end = PurchaseEnd::Paid, .receipt = receipt});
  return paid;
}

void Complete(const std::string& receipt) {
  Json products = Load();
  if (products.Members().Remove(receipt)) Keep(products);
}

}  // namespace engine::Transactions
