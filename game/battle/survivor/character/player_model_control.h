// The character as it is seen, in a run and at home: puts body, board and weapon together, plays the attacks'
// animations, and hands out the points that drones follow.
#pragma once

#include "engine/asset/config.h"
#include "engine/object/template.h"
#include "engine/text/texts.h"
#include "game/battle/survivor/character/player_character_model.h"

namespace game {

struct SOSurvivorCharacter {
  int id = 0;
  engine::Wording name, description;
  engine::TemplateRef model;  // with a PlayerCharacterModel
  const engine::TemplateRef& PrefabModel() const { return model; }
};

class PlayerModelControl : public Component {
 public:
  engine::ConfigRef<SOSurvivorCharacter> defaultCharacterSO;
  engine::TemplateRef defaultItemSkateboard;
  engine::Ref<SceneObject> characterContainer, skateboardContainer,
      weaponContainer;  // the last holds hidden ones
  bool isUseTargetIK = true;
  engine::Ref<SceneObject> aimTargetTransform;
  std::vector<engine::Ref<SceneObject>> dronePoints;

  void SetUp();  // rigs the body to what it has
  void LoadModelsByEquipments();
  void ChangeCharacter(const SOSurvivorCharacter& character);
  void ChangeSkateboard(const engine::TemplateRef& board);  // none takes it away
  PlayerCharacterModel* Character() const { return characterModel.Get(); }

  // --- Weapons. It holds the one that was added last ---
  void AddWeapon(WeaponModelAbstract& weapon);
  void RemoveWeapon(WeaponModelAbstract& weapon);  // and destroys it
  void SetCharacterUseWeapon(WeaponModelAbstract* weapon);
  WeaponModelAbstract* HeldWeapon() const { return weaponUsedByCharacter.Get(); }

  // When all are taken, the first is shared.
  SceneObject& UseDronePoint();
  void UnUseDronePoint(const SceneObject& point);

  // --- Animations. Each plays only while its kind of weapon is held ---
  void TriggerGunShootAnim(float speed);
  void SetGloveRelax() { SetGloveState(0); }
  void SetGloveShootPose() { SetGloveState(1); }
  void TriggerGloveShootLeft() { SetGloveState(2); }
  void TriggerGloveShootRight() { SetGloveState(2); }
  // Swings a sword or throws a card. At speed 1 the three calls come after 0.08, 0.2 and 0.4
  // seconds; with another weapon at once. Those still due from the slash before are made first.
  void TriggerSwordSlash(bool isLeftToRight, engine::Callback<> onStart, engine::Callback<> onShoot,
                         engine::Callback<> onEnd, float speed);
  void StopSwordSlash() { slashCalls = {}; }

 private:
  bool Holds(WeaponModelType type) const;
  void MoveToHands(WeaponModelAbstract& weapon);
  void PutAway(WeaponModelAbstract& weapon);
  void SetGloveState(int state);
  void MakeSlashCall(int index);

  engine::Ref<PlayerCharacterModel> characterModel;
  engine::Ref<SkateBoardModel> skateboardModel;
  std::vector<engine::Ref<WeaponModelAbstract>> weaponModelsUsing;
  engine::Ref<WeaponModelAbstract> weaponUsedByCharacter;
  std::vector<const SceneObject*> usedDronePoints;
  std::array<engine::Callback<>, 3> slashCalls;  // by the animation's event
};

}  // namespace game
