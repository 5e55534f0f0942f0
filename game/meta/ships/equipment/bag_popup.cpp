// The chapter mode's bag: the recipes, chest keys and other materials that the player has.
#include "engine/object/world.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/ships/materials.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/popups/base_popup.h"

namespace game::ships {

class MyBagPopUp : public PopUpBase {
 public:
  engine::Ref<engine::SceneObject> rewardTrans, emptyNote;
  engine::TemplateRef cell;
  float rewardScale = 0.85f;

  // The registry makes a new popup for every opening.
  void Created() override {
    const auto& materials = chapter::EquipmentManager::Instance()->materialData;
    for (const auto& [type, count] : materials.GetDictRecipe()) {
      if (count > 0) AddCell().SetupForRecipe(type, count);
    }
    for (const auto& [rarity, count] : materials.GetDictKey()) {
      if (count > 0) AddCell().SetupForKey(rewards::ConvertRarityToChestRarity(rarity), count);
    }
    for (const auto& [material, count] : BrinMaterialData::DictMaterialData()) {
      if (count > 0) AddCell().SetupForOtherMaterial(material, count);
    }
    emptyNote->SetActive(rewardTrans->Children().empty());
  }

 private:
  kit::ItemInfoBase& AddCell() {
    kit::ItemInfoBase& made = *engine::Clone(*cell, {.parent = rewardTrans.Get()}).Get<kit::ItemInfoBase>();
    made.SetScale(rewardScale);
    return made;
  }
};
DESCRIBE(MyBagPopUp, rewardTrans, emptyNote, cell, rewardScale);

}  // namespace game::ships
