// Stat modifiers (buffs) that skills, gear and talents apply for the length of a run.
//
//   auto sharper = std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "sharp eye", 20);
//   stats->AllSkillAtkModifier.ApplyBuff(sharper);            everybody's attack is worth 20 % more
//   sharper->Value = 30, stats->AllSkillAtkModifier.ApplyBuff(sharper);
//
// A source counts once, however often it is applied; applying it again takes over its new value.
#pragma once

#include "engine/event/event.h"
#include "engine/value/enum_names.h"

namespace game {

enum class BuffModifierType { ORIGIN, ADD_ORIGIN, ADD_FINAL, MUL, ADD_PERCENT };
ENUM_NAMES(BuffModifierType, ORIGIN, ADD_ORIGIN, ADD_FINAL, MUL, ADD_PERCENT);

struct SimpleBuffSource {
  BuffModifierType ModifierType = BuffModifierType::ADD_ORIGIN;
  std::string BuffName;  // a label for developers
  float Value = 0;
};
using BuffSource = std::shared_ptr<const SimpleBuffSource>;

// Combines the values of several buff sources: sum, product, maximum or minimum.
class ModifierElement {
 public:
  enum class Joins { Sum, Product, Largest, Smallest };
  explicit ModifierElement(Joins joins, float initValue = 0)
      : joins(joins), initValue(initValue), total(joins == Joins::Product ? 1.f : 0.f) {}

  float Total() const { return total; }
  void Add(const BuffSource& source);
  void Remove(const BuffSource& source);

 private:
  void RecalculateTotal();
  Joins joins;
  float initValue, total;  // Largest and Smallest count initValue once there is a source
  std::vector<BuffSource> sources;
};

class Modifier {
 public:
  virtual ~Modifier() = default;
  engine::Event<> onChanged;

  virtual void ApplyBuff(const BuffSource& source);
  virtual void RemoveBuff(const BuffSource& source);
  float ApplyModifier(float base) const;

 protected:
  virtual ModifierElement* ElementOf(BuffModifierType type);

 private:
  ModifierElement AdditiveOrigin{ModifierElement::Joins::Sum}, Multiplier{ModifierElement::Joins::Product},
      AdditivePercent{ModifierElement::Joins::Sum}, AdditiveFinal{ModifierElement::Joins::Sum};
};

// A Modifier with a base value of its own.
class Stat : public Modifier {
 public:
  explicit Stat(float initValue = 0, bool isUseMaxOrigin = true)
      : origin(isUseMaxOrigin ? ModifierElement::Joins::Largest : ModifierElement::Joins::Smallest,
               initValue) {}
  float Origin() const { return origin.Total(); }  // the base value; 0 before its first source
  float ModifiedValue() const { return ApplyModifier(Origin()); }

 protected:
  ModifierElement* ElementOf(BuffModifierType type) override;

 private:
  ModifierElement origin;
};

}  // namespace game
