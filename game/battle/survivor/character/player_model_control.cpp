/*
 * Puts the visible character together from separately cloned models and keeps their links right
 * when one is exchanged. Weapons are kept in a list in the order they were added;
 * SetCharacterUseWeapon moves one of them into the body's hands and the one before into the hidden
 * container. That way a weapon outlasts a change of body. For slashes, the caller's three
 * callbacks are stored here and made by the events of the body's animation.
 */
#include "game/battle/survivor/character/player_model_control.h"

#include "engine/object/world.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game {

DESCRIBE(SOSurvivorCharacter, id, name, description, model);
DESCRIBE(PlayerModelControl, defaultCharacterSO, defaultItemSkateboard, characterContainer,
         skateboardContainer, weaponContainer, isUseTargetIK, aimTargetTransform, dronePoints);

namespace {

constexpr float kReplacedStays = 0.1f;  // seconds that the old body or board is still seen

void AttachModel(SceneObject& model, SceneObject& to) {
  model.SetParent(&to, engine::KeepPlace::Local);
  model.SetPosition({});
  model.SetAngle(0);
  model.SetScale(1);
}

}  // namespace

// --- Body and board ---

void PlayerModelControl::SetUp() {
  if (characterModel) {
    characterModel->SetUpTargetIK(isUseTargetIK ? aimTargetTransform.Get() : nullptr);
    characterModel->SetUpLegIK(skateboardModel.Get());
  }
  // Choosing the held weapon again brings it from the container into the hands of a new body.
  SetCharacterUseWeapon(HeldWeapon());
}

void PlayerModelControl::LoadModelsByEquipments() {
  using chapter::EquipmentManager;
  ChangeCharacter(*defaultCharacterSO);
  const auto* worn = EquipmentManager::Instance()->GetItemEquipedSlot(rewards::EItemType::Skateboard);
  ChangeSkateboard(worn ? EquipmentManager::GetSkateBoardModel(worn->eItemName) : defaultItemSkateboard);
}

void PlayerModelControl::ChangeCharacter(const SOSurvivorCharacter& character) {
  // A held weapon hangs below the body's bones and would be destroyed along with them, so it is
  // moved out first.
  if (HeldWeapon()) PutAway(*HeldWeapon());
  if (characterModel) Destroy(*characterModel->object, kReplacedStays);
  // The old body is still seen for a moment, but nothing may rig or animate it any more.
  characterModel = nullptr;
  if (character.PrefabModel()) {
    characterModel = Clone(*character.PrefabModel(), {.parent = characterContainer.Get(), .position = Vec3()})
                         .Get<PlayerCharacterModel>();
    // The event numbers in the animation's keys are used directly as indices into slashCalls.
    characterModel->animEventDistributor->onAnimEventTriggered.Add(this, &PlayerModelControl::MakeSlashCall);
  }
  SetUp();
}

void PlayerModelControl::ChangeSkateboard(const engine::TemplateRef& board) {
  if (skateboardModel) Destroy(*skateboardModel->object, kReplacedStays);
  skateboardModel =
      board ? Clone(*board, {.parent = skateboardContainer.Get(), .position = Vec3()}).Get<SkateBoardModel>()
            : nullptr;
  if (characterModel) characterModel->SetUpLegIK(skateboardModel.Get());
}

// --- Weapons ---

void PlayerModelControl::AddWeapon(WeaponModelAbstract& weapon) {
  weaponModelsUsing.emplace_back(&weapon);
  SetCharacterUseWeapon(&weapon);
}

void PlayerModelControl::RemoveWeapon(WeaponModelAbstract& weapon) {
  // A weapon that was never added is neither touched nor destroyed.
  if (std::erase(weaponModelsUsing, &weapon) == 0) return;
  // With A, B and C added and C held, removing C puts B into the hands, while removing A leaves C
  // there. The held one is put away before it is destroyed, which also brings gloves back below
  // their pair.
  if (HeldWeapon() == &weapon)
    SetCharacterUseWeapon(weaponModelsUsing.empty() ? nullptr : weaponModelsUsing.back().Get());
  Destroy(*weapon.object);
}

void PlayerModelControl::SetCharacterUseWeapon(WeaponModelAbstract* weapon) {
  if (HeldWeapon()) PutAway(*HeldWeapon());
  weaponUsedByCharacter = weapon;
  // Without a body the weapon counts as held but stays hidden, until ChangeCharacter brings a body
  // and calls SetUp.
  if (weapon) characterModel ? MoveToHands(*weapon) : PutAway(*weapon);
}

void PlayerModelControl::MoveToHands(WeaponModelAbstract& weapon) {
  const PlayerCharacterModel& body = *characterModel;
  // Indexed by WeaponModelType, so the order must match that enum and a new type needs an entry.
  // The glove pair's own object goes to the gun's point; its two gloves are moved to the hands
  // below.
  const std::array placePoints{body.gunPlacePoint, body.gunPlacePoint, body.swordPlacePoint,
                               body.cardPlacePoint};
  AttachModel(*weapon.object, *placePoints[static_cast<size_t>(weapon.ModelType())]);
  if (auto* gun = weapon.As<WeaponModelGun>()) {
    // AttachModel has just reset place and scale, so the gun's own values must be set after it.
    gun->object->SetPosition(gun->initPositionOnCharacter);
    gun->object->SetScale(gun->initScaleOnCharacter);
    characterModel->SetUpGunIK(gun);
  } else if (auto* gloves = weapon.As<WeaponModelGlovePair>()) {
    AttachModel(*gloves->gloveLeft, *body.leftGlovePlacePoint);
    AttachModel(*gloves->gloveRight, *body.rightGlovePlacePoint);
  }
  weapon.ShowModel();
}

void PlayerModelControl::PutAway(WeaponModelAbstract& weapon) {
  // The gloves sit on the hands, outside the pair's object. They must return to it, or hiding the
  // pair would leave them in view.
  if (auto* gloves = weapon.As<WeaponModelGlovePair>()) {
    AttachModel(*gloves->gloveLeft, *weapon.object);
    AttachModel(*gloves->gloveRight, *weapon.object);
  }
  AttachModel(*weapon.object, *weaponContainer);
  weapon.HideModel();
  if (!characterModel) return;
  // Frees the arms from a gun's grips, so that they follow the animation again.
  characterModel->ClearAllWeaponIK();
  characterModel->gloveAttackState = 0;
}

// --- Drones ---

SceneObject& PlayerModelControl::UseDronePoint() {
  for (const engine::Ref<SceneObject>& point : dronePoints) {
    if (std::ranges::count(usedDronePoints, point.Get()) > 0) continue;
    usedDronePoints.push_back(point.Get());
    return *point;
  }
  // The shared point is not noted a second time, so usedDronePoints holds each point at most once.
  return *dronePoints.at(0);
}

void PlayerModelControl::UnUseDronePoint(const SceneObject& point) { std::erase(usedDronePoints, &point); }

// --- Animations ---

bool PlayerModelControl::Holds(WeaponModelType type) const {
  return characterModel && HeldWeapon() && HeldWeapon()->ModelType() == type;
}

void PlayerModelControl::TriggerGunShootAnim(float speed) {
  if (!Holds(WeaponModelType::GUN)) return;
  // Scales the time of the whole move: at speed 2, a key at 0.2 is reached after 0.1 seconds.
  characterModel->attackSpeed = speed;
  characterModel->SetTrigger("ShootGun");
}

void PlayerModelControl::SetGloveState(int state) {
  if (Holds(WeaponModelType::GLOVE)) characterModel->gloveAttackState = state;
}

void PlayerModelControl::TriggerSwordSlash(bool isLeftToRight, engine::Callback<> onStart,
                                           engine::Callback<> onShoot, engine::Callback<> onEnd,
                                           float speed) {
  const auto makeAllCalls = [this] {
    for (int i = 0; i < std::ssize(slashCalls); ++i) MakeSlashCall(i);
  };
  // If the last slash was cut short after onStart, its onShoot and onEnd are made here, before the
  // new calls take their places.
  makeAllCalls();
  slashCalls = {std::move(onStart), std::move(onShoot), std::move(onEnd)};
  // With another weapon no animation would tell the events, so the calls are made now and the
  // attack does not wait for them.
  if (!Holds(WeaponModelType::SWORD) && !Holds(WeaponModelType::CARD)) return makeAllCalls();
  characterModel->attackSpeed = speed;
  characterModel->SetTrigger(isLeftToRight ? "TriggerSlashLeft" : "TriggerSlashRight");
}

void PlayerModelControl::MakeSlashCall(int index) {
  // The callback is taken out before it runs. So it is made just once, and it may itself begin or
  // stop a slash, which overwrites the array, without being destroyed while running.
  if (index < std::ssize(slashCalls)) std::exchange(slashCalls[index], {})();
}

}  // namespace game
