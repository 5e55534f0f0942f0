#include "game/state/chapter/gear/equipment_manager.h"

#include "engine/value/format.h"

namespace game::chapter {

DESCRIBE(EquipmentManager);

engine::TemplateRef EquipmentManager::GetSkateBoardModel(EItemName board) {
  return engine::TemplateRef(engine::Format("survivor/board#{0}", board));
}

int EquipmentManager::ConvertRarityToInt(EItemRarity rarity) {
  constexpr std::array kGrades{0, 1, 2, 3, 3, 3, 4, 4, 4, 5};
  const auto number = static_cast<int>(rarity);
  return number >= 0 && number < std::ssize(kGrades) ? kGrades[number] : number;
}

}  // namespace game::chapter
