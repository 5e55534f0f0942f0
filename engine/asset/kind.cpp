/*
 * Holds the two registries that static AssetKind and AssetCheck objects fill: kinds by the type
 * they give, and checks in the order they registered.
 */
#include "engine/asset/kind.h"

#include <stdexcept>
#include <typeindex>

namespace engine {
namespace {

std::unordered_map<std::type_index, const AnyAssetKind*>& Kinds() {
  // Made at the first call, because static objects in different .cpp files are set up in no fixed
  // order. It is never destroyed, so it outlasts them.
  static auto& kinds = *new std::unordered_map<std::type_index, const AnyAssetKind*>;
  return kinds;
}
std::vector<AssetCheck::Entry>& Checks() {
  static auto& checks = *new std::vector<AssetCheck::Entry>;
  return checks;
}

}  // namespace

void AnyAssetKind::Register(const std::type_info& type) { Kinds()[type] = this; }

const AnyAssetKind& AnyAssetKind::Of(const std::type_info& type) {
  const auto found = Kinds().find(type);
  if (found == Kinds().end()) throw std::logic_error(std::string("no kind of asset is a ") + type.name());
  return *found->second;
}

std::vector<const AnyAssetKind*> AnyAssetKind::All() {
  std::vector<const AnyAssetKind*> all;
  for (const auto& [type, kind] : Kinds()) all.push_back(kind);
  // A hash map has no useful order; sorting by folder and ending gives callers a steady one.
  std::sort(all.begin(), all.end(), [](const AnyAssetKind* a, const AnyAssetKind* b) {
    return std::tie(a->folder, a->ending) < std::tie(b->folder, b->ending);
  });
  return all;
}

AssetCheck::AssetCheck(std::string start, std::function<void(const AssetFile&)> check) {
  Checks().push_back({std::move(start), std::move(check)});
}
const std::vector<AssetCheck::Entry>& AssetCheck::All() { return Checks(); }

}  // namespace engine
