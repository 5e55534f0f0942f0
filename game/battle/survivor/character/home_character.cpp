// The character on the chapter's home screen, with the board and the weapon that it wears.
#include "engine/object/world.h"
#include "game/battle/survivor/character/player_model_control.h"
#include "game/battle/survivor/character/player_model_effect.h"
#include "game/battle/survivor/skills/skill_library.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game {
namespace {

// Dresses the home screen's character in the equipped gear and keeps it in step with later
// changes. At the start it loads body and board, then shows the weapon; after that, the equipment
// manager's event drives it. A new board replaces just the board, while a new weapon also changes
// how the character stands and where it aims. That aim is handed to the effect component, which
// moves the aim point.
struct ModelConfigByWeapon {
  engine::ConfigRef<WeaponSkill> weapon;
  Vec3 characterPosition, characterRotation;
  Vec3 targetRotation{0, 1};  // where it aims, from itself
};
DESCRIBE(ModelConfigByWeapon, weapon, characterPosition, characterRotation, targetRotation);

class UIHomePlayerModelControl : public Component {
 public:
  Ref<PlayerModelControl> playerModelControl;
  Ref<PlayerModelEffect> playerModelEffect;
  Ref<SceneObject> characterContainer;
  ModelConfigByWeapon defaultModelConfig;
  std::vector<ModelConfigByWeapon> modelConfigByWeapons;

  void Start() override {
    Gear().evtChangeEquipment.Add(this, &UIHomePlayerModelControl::Follow);
    playerModelControl->LoadModelsByEquipments();
    ShowWeapon();
  }

 private:
  static chapter::EquipmentManager& Gear() { return *chapter::EquipmentManager::Instance(); }

  void Follow(rewards::EItemType slot, const std::string&) {
    if (slot == rewards::EItemType::Weapon) return ShowWeapon();
    const chapter::ItemOwner* worn = Gear().GetItemEquipedSlot(slot);
    if (slot == rewards::EItemType::Skateboard && worn)
      playerModelControl->ChangeSkateboard(Gear().GetSkateBoardModel(worn->eItemName));
  }

  void ShowWeapon() {
    // RemoveWeapon destroys the model, so each change clones a fresh one and the old one does not
    // come back into the hands.
    if (WeaponModelAbstract* held = playerModelControl->HeldWeapon()) playerModelControl->RemoveWeapon(*held);
    const chapter::ItemOwner* worn = Gear().GetItemEquipedSlot(rewards::EItemType::Weapon);
    // With no weapon worn this stays null: no model is added, and the default stance is kept
    // below.
    const WeaponSkill* weapon = worn ? SurvivorSkillSOLibrary::Get().GetWeaponSO(worn->eItemName) : nullptr;
    if (weapon)
      playerModelControl->AddWeapon(
          *Clone(*weapon->prefabUIWeaponModel, {.parent = object}).Get<WeaponModelAbstract>());

    const ModelConfigByWeapon* config = &defaultModelConfig;
    for (const ModelConfigByWeapon& one : modelConfigByWeapons) {
      // Compares addresses, so an entry counts only if it refers to the very object that the
      // library returned. If several do, the last one wins.
      if (&*one.weapon == weapon) config = &one;
    }
    characterContainer->SetPosition(config->characterPosition);
    characterContainer->SetRotation(engine::Quat::Euler(config->characterRotation));
    // The effect reads this place only while its isUseFixedRelativeAimTargetPosition is set.
    playerModelEffect->fixedRelativeAimTargetPosition = config->targetRotation;
  }
};
DESCRIBE(UIHomePlayerModelControl, playerModelControl, playerModelEffect, characterContainer,
         defaultModelConfig, modelConfigByWeapons);

}  // namespace
}  // namespace game
