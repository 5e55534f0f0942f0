/*
 * Keeps one listing per product and hands it out only while the store knows that product too.
 */
#include "engine/platform/listings.h"

#include <map>

#include "engine/platform/store.h"

namespace engine::Listings {

static std::map<std::string, Listing>& ByProduct() {
  static std::map<std::string, Listing> listings;
  return listings;
}

void Add(const std::string& product, Listing listing) { ByProduct()[product] = std::move(listing); }

// Adding other products leaves the returned pointer valid, since map entries do not move.
const Listing* Find(const std::string& product) {
  const auto found = ByProduct().find(product);
  return found != ByProduct().end() && Store::Get().Find(product) ? &found->second : nullptr;
}

}  // namespace engine::Listings
