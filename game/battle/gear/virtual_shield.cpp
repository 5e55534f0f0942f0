/*
 * Gives the ship a shield sized as a share of its maximum health and keeps the bar in step with
 * it. A ship change makes VirtualShieldUI read the skill's value, then create, refit or switch off
 * the one VirtualShieldEffect. While active, the effect listens to AbsorbHit and lowers the damage
 * that is passed to it by reference. Its points change only through SetPoints, which also updates
 * the bar.
 */
#include "game/battle/gear/virtual_shield.h"

#include "engine/tween/tween.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::gear {
namespace {

// nullptr if it can't be read: the ship then flies without one.
const SceneObject* ShieldTemplate(const engine::TemplateRef& source) {
  try {
    return &*source;
  } catch (const std::exception& e) {
    engine::LogError("Error when load virtual shield! " + source.Key() + ": " + e.what());
    return nullptr;
  }
}

}  // namespace

DESCRIBE(VirtualShieldEffect, eff, expEff);
DESCRIBE(VirtualShieldUI, cg, text, fillImg, virtualShieldRef);

void VirtualShieldEffect::Enabled() {
  object->GetAbove<PlayerHealth>()->AbsorbHit.Add(this, &VirtualShieldEffect::Absorb);
}

void VirtualShieldEffect::Disabled() {
  // Without this removal AbsorbHit would still hold a handler of a shield that is switched off.
  if (auto* health = object->GetAbove<PlayerHealth>()) health->AbsorbHit.RemoveOwner(this);
}

void VirtualShieldEffect::Setup(float val) {
  maxVal = val;
  // Dating the last hit 5 s back shortens the first wait: set up at 100 s, it counts as hit at 95
  // and fills from 110.
  lastTimeTakedDmg = engine::Time().time - 5;
  SetEffect(false);
  SetPoints(0);
}

// A hit restarts the wait even when the pool is empty. With 30 points left, a hit of 50 absorbs
// 30, returns 20 and breaks the bubble.
float VirtualShieldEffect::TakeDamage(float dmg) {
  lastTimeTakedDmg = engine::Time().time;
  const float absorbed = std::min(dmg, valCurrent);
  SetPoints(valCurrent - absorbed);
  if (!isShow) return dmg - absorbed;
  SoundManager::PlaySoundFx(valCurrent > 0 ? "GearShieldHit" : "GearShieldBreak", 1, 0.1f);
  if (valCurrent > 0) {
    engine::Tween(eff).ScaleTo(1, 0.25f).From(Vec3{1.2f, 1.2f, 1});
  } else {
    SetEffect(false);
  }
  return dmg - absorbed;
}

void VirtualShieldEffect::SetEffect(bool show) {
  eff->SetActive(isShow = show);
  if (!show) expEff->ShowAt(object->WorldPosition());
}

void VirtualShieldEffect::Update() {
  constexpr float kSecondsToFill = 5;
  // A hit during the refill stops it again for the full wait. A pool of 200 gains 40 points a
  // second, and the min keeps the last step from passing maxVal.
  if (engine::Time().time - lastTimeTakedDmg < TimeRecuperate || valCurrent >= maxVal || Ship()->IsDead())
    return;
  SetPoints(std::min(maxVal, valCurrent + maxVal / kSecondsToFill * engine::Time().delta));
  // The bubble returns with the first points regained, not when the pool is full.
  if (!isShow) SetEffect(true);
}

void VirtualShieldEffect::SetPoints(float to) {
  valCurrent = to;
  // Divides by maxVal, so that must be above 0; SetShare calls Setup only for a positive share.
  // The cast drops fractions: 0.9 points read as 0.
  if (VirtualShieldUI::Exists()) VirtualShieldUI::Instance()->SetValue(to / maxVal, static_cast<int>(to));
}

// --- The bar ---

void VirtualShieldUI::Start() {
  Player::Instance()->playerController->ChangeShipAction.Add(this, &VirtualShieldUI::SetVirtualShield);
}

void VirtualShieldUI::SetVirtualShield(ShipIndex) {
  // The skill's value is a percentage: 30 on a ship with 1000 maximum health makes a pool of 300.
  SetShare(ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::MakeVirtualShield) / 100);
}

void VirtualShieldUI::SetShare(float ofHealth) {
  Player& ship = *Player::Instance();
  if (ofHealth <= 0) {
    if (virtualShieldObj) virtualShieldObj->object->SetActive(false);
    // A shield that is switched off no longer reports its points, so the bar is emptied here.
    return SetValue(0, 0);
  }
  if (!virtualShieldObj) {
    const SceneObject* source = ShieldTemplate(virtualShieldRef);
    if (!source) return;
    virtualShieldObj = Clone(*source, {.parent = ship.object, .position = Vec3{}}).Get<VirtualShieldEffect>();
  }
  virtualShieldObj->object->SetActive(true);
  // The same object serves later ships, and Setup empties it and takes the maximum health of this
  // moment.
  virtualShieldObj->Setup(ofHealth * ship.HealthMax());
}

void VirtualShieldUI::SetValue(float ratio, int points) {
  // Fades only when the ratio crosses between zero and above zero; going from 0.4 to 0.3 starts no
  // fade.
  if (std::exchange(shown, ratio > 0) != (ratio > 0))
    engine::Tween(cg).To(&engine::FadeGroup::alpha, shown ? 1.f : 0.f, 0.2f);
  engine::Tween(fillImg).To(&engine::Image::filled, ratio, 0.2f);
  text->SetText(std::to_string(points));
}

}  // namespace game::gear
