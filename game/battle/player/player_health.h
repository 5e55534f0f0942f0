// The ship's hit points: the one way in which anything in a battle hurts or heals it.
//
//   "PlayerHealth": { "healthMax": 200 }
//
//   player->Health->TakeDamage(12);
//   player->Health->SetTakedDamageScaleModifier(Id(), 0.8f);     a fifth less from every hit, until removed
//
// Every change raises KtCommonDatas::UpdateShipHealthUI, every hit also ShowHurtImg.
#pragma once

#include "game/battle/field/damage.h"
#include "game/battle/field/event_names.h"

namespace game {

class Player;

class PlayerHealth : public Component {
 public:
  float healthMax = 200;   // to begin with
  float OriHealthMax = 0;  // the maximum with which the battle began

  float HealthCurrent() const { return current; }
  float HealthMax() const { return healthMax; }
  float Ratio() const { return healthMax > 0 ? current / healthMax : 0; }
  float Armor() const { return armor + armorGained; }
  float Endurance() const { return healthMax * Hardness(); }
  void SetArmor(float to) { armor = to; }
  void ChangeArmor(float by) { armor += by; }

  // Applies a hit. A dead ship ignores it; a shielded one takes no damage but still reports it.
  void TakeDamage(float damage);
  void ChangeHealthCurrent(float by);
  void ChangeHealthCurrentByRatio(float ofMax);
  void SetHealthCurrent(float to);
  void ChangeHealthMax(float to);  // a full ship stays full, others keep their share
  void Revival(float ofMax);

  // Incoming damage multipliers, one for each source id.
  void SetTakedDamageScaleModifier(int id, float value) { modifiers[id] = value; }
  void RemoveTakedDamageScaleModifier(int id) { modifiers.Remove(id); }
  float TakedDamageScale() const;

  // The ship's durability in percent, which the result screen shows. No battle changes it.
  int StartDurable = 0, LostDurable = 0;
  int EndDurable() const { return StartDurable - std::abs(LostDurable); }

  float armorGained = 0;  // by equipment skills, on top of the armor

  engine::Event<float&> AbsorbHit;  // listeners take their part off a hit before it reaches the health
  engine::Event<> Hurt;             // health fell; a listener that restores some averts the death
  engine::Event<bool> LowHp;        // true when health falls to a fifth, false at each change above it
  engine::Event<float> OnTakedHit;  // what it lost; 0 under a shield
  engine::Event<> DieAction;        // health reached 0

  void Created() override { current = healthMax; }

 private:
  float Hardness() const { return 1 + std::max(Armor(), 0.f) / 100; }  // divides all damage
  void Changed();
  Player& Ship() const;

  float current = 0, armor = 0;
  bool isLow = false;
  engine::OrderedMap<int, float> modifiers;
};

}  // namespace game
