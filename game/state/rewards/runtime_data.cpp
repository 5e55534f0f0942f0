/*
 * Looks up shared display data in one config, sprites by name and ships by index.
 */
#include "game/state/rewards/runtime_data.h"

#include "engine/asset/config.h"

namespace game::rewards {

DESCRIBE(KtDataCommonSO::SpriteData, name, sprite);
DESCRIBE(KtDataCommonSO::ShipData, name, color, icon);
DESCRIBE(KtDataCommonSO, sprites, textAssets, shipDatas);

engine::PictureRef KtDataCommonSO::GetSprite(const std::string& spName) const {
  const auto found = std::ranges::find(sprites, spName, &SpriteData::name);
  return found == sprites.end() ? engine::PictureRef() : found->sprite;
}

const KtDataCommonSO::ShipData& KtDataCommonSO::GetShipDataByIndex(ShipIndex ship) const {
  // With 5 ships, 7 becomes 4 and -2 becomes 0. For an empty list min gives -1 at most, max lifts
  // it to 0, and at() then throws.
  return shipDatas.at(std::max(0, std::min(ship.value, static_cast<int>(shipDatas.size()) - 1)));
}

const KtDataCommonSO& KtRuntimeManager::RuntimeDataSO() {
  return engine::Config<KtDataCommonSO>("KtDataRuntimeSO");
}

engine::PictureRef KtRuntimeManager::GetAvatarSprite(int index) {
  // Index 9 asks for "avatar5".
  return RuntimeDataSO().GetSprite("avatar" + std::to_string(std::clamp(index, 0, MAX_AVATAR_INDEX)));
}

}  // namespace game::rewards
