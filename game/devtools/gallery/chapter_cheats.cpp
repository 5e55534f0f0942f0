// The gallery page with the chapter mode's cheats.
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

// Grants experience, crystals and items by calling the chapter state's shared managers directly;
// the component keeps nothing of its own, so another press grants the same once more.
class ChapterCheats : public engine::Component {
 public:
  void CheatExp() { PlayerDataManager::Instance()->AddExp(200); }
  void CheatGem() { ChapterCurrency::Change(CurrencyType::Crystal, 1000); }
  void CheatAllItem() {
    // The names are asked for per type, so only pairs that belong together reach the bag.
    for (const EItemType type : kItemTypes) {
      for (const EItemName name : ItemNamesOf(type))
        EquipmentManager::Instance()->AddItemToBag({type, name, EItemRarity::Rare});
    }
  }
};
DESCRIBE(ChapterCheats, CheatExp, CheatGem, CheatAllItem);

}  // namespace game::chapter
