/*
 * Reduces a gift to the fields that its type uses, and keeps the routes by which materials are
 * granted. Each route enters itself in a shared map when it is built, and Of looks it up by
 * material type.
 */
#include "game/state/rewards/gift_data.h"

#include <map>

#include "engine/object/class_info.h"

namespace game::rewards {

DESCRIBE(GiftData, giftType, currencyType, currencyNum, materialType, chestRarity, recipeType,
         typeOtherMaterial, materialNum, eItemName, eItemRarity);

namespace {

// Built on first use, so routes can register during static initialization in whatever order the
// files come.
std::map<MaterialType, const GiftRoute*>& GiftRoutes() {
  static std::map<MaterialType, const GiftRoute*> all;
  return all;
}

GiftData MaterialPartOf(const GiftData& gift) {
  GiftData kept{.materialType = gift.materialType, .materialNum = gift.materialNum};
  switch (gift.materialType) {
    case MaterialType::ChestKey:
      kept.chestRarity = gift.chestRarity;
      return kept;
    case MaterialType::Recipe:
      kept.recipeType = gift.recipeType;
      return kept;
    case MaterialType::Other:
      kept.typeOtherMaterial = gift.typeOtherMaterial;
      return kept;
  }
  throw std::out_of_range("materialType");
}

}  // namespace

void GiftData::ResetToDefault() {
  // The new value is complete before it is assigned, so the gift can be its own source. Fields
  // that aren't named fall back to their defaults.
  switch (giftType) {
    case GiftType::Currency:
      *this = {.giftType = giftType, .currencyType = currencyType, .currencyNum = currencyNum};
      return;
    case GiftType::Equipment:
      *this = {.giftType = giftType, .eItemName = eItemName, .eItemRarity = eItemRarity};
      return;
    case GiftType::Material:
      *this = MaterialPartOf(*this);
      return;
  }
  throw std::out_of_range("giftType");
}

GiftRoute::GiftRoute(MaterialType type, std::function<void(const GiftData&)> grant)
    : grant(std::move(grant)) {
  // The map holds the route's address, so the route must not move. A second one for the same type
  // throws, and the first stays.
  if (!GiftRoutes().emplace(type, this).second)
    throw std::logic_error("gifts of " + engine::NameOf(type) + " are granted by two rooms");
}

const GiftRoute* GiftRoute::Of(MaterialType type) {
  const auto found = GiftRoutes().find(type);
  return found == GiftRoutes().end() ? nullptr : found->second;
}

}  // namespace game::rewards
