// What the store says of its products beside their prices.
#pragma once

#include <string>

namespace engine {

struct Listing {
  std::string description;   // localized
  std::string currencyCode;  // of its price, by ISO 4217
};

namespace Listings {

void Add(const std::string& product, Listing listing);  // for the store
const Listing* Find(const std::string& product);        // nullptr: closed, or the store does not sell it

}  // namespace Listings
}  // namespace engine
