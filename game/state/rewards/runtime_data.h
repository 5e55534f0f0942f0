// Display data that many screens share: the built-in faces and each ship's name, color and icon. It stands
// in assets/config/KtDataRuntimeSO.json.
//
//   icon->picture = KtRuntimeManager::GetShipData(ship).icon;
#pragma once

#include "engine/draw/picture.h"
#include "game/data/ship_id.h"

namespace game::rewards {

struct KtDataCommonSO {
  struct SpriteData {
    std::string name;
    engine::PictureRef sprite;
  };
  struct ShipData {
    std::string name;
    engine::Color color;
    engine::PictureRef icon;
  };

  std::vector<SpriteData> sprites;
  std::vector<std::string> textAssets;  // paths below assets/
  std::vector<ShipData> shipDatas;      // by ship index

  engine::PictureRef GetSprite(const std::string& spName) const;  // the first of that name; else empty
  const ShipData& GetShipDataByIndex(ShipIndex ship) const;       // the nearest one outside the list
};

namespace KtRuntimeManager {

constexpr int MAX_AVATAR_INDEX = 5;

const KtDataCommonSO& RuntimeDataSO();
engine::PictureRef GetAvatarSprite(int index);  // clamped to 0 to 5
inline const KtDataCommonSO::ShipData& GetShipData(ShipIndex index) {
  return RuntimeDataSO().GetShipDataByIndex(index);
}

}  // namespace KtRuntimeManager
}  // namespace game::rewards
