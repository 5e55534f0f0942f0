/*
 * Keeps paid purchases as one JSON list in the preferences. Add and Complete each read the whole
 * list, change it and write it back through Keep.
 */
#include "engine/platform/transactions.h"

#include "engine/file/preferences.h"
#include "engine/object/class_info.h"

namespace engine {

// The fields that are stored; `reason` and `restored` come back with their defaults.
DESCRIBE(Purchase, product, end, receipt, note);

namespace Transactions {
namespace {

constexpr char kUnfinishedKey[] = "unfinished purchases";

void Keep(const std::vector<Purchase>& unfinished) {
  Prefs().Set(kUnfinishedKey, ToJson(unfinished).Write());
  // Flushed at once, so a paid purchase does not wait for a later save.
  Prefs().Flush();
}

}  // namespace

void Add(const Purchase& paid) {
  std::vector<Purchase> all = Unfinished();
  all.push_back(paid);
  Keep(all);
}

std::vector<Purchase> Unfinished() {
  return ReadAs<std::vector<Purchase>>(Json::Parse(Prefs().Text(kUnfinishedKey, "[]")));
}

void Complete(const std::string& receipt) {
  std::vector<Purchase> all = Unfinished();
  // An unknown or already completed receipt changes nothing and writes nothing.
  if (std::erase_if(all, [&](const Purchase& paid) { return paid.receipt == receipt; }) > 0) Keep(all);
}

}  // namespace Transactions
}  // namespace engine
