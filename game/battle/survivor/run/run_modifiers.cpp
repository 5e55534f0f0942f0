/*
 * Collects buffs and works out what they make of a value. A Modifier sorts each source into one of
 * its elements by type, and a Stat has one more for ORIGIN. Each element keeps its total ready,
 * recalculated when its sources change, so reading a value is cheap.
 */
#include "game/battle/survivor/run/run_modifiers.h"

namespace game {

void ModifierElement::Add(const BuffSource& source) {
  // The same source counts once however often it is applied. The total is still worked out anew,
  // so applying it again picks up a changed Value.
  if (std::find(sources.begin(), sources.end(), source) == sources.end()) sources.push_back(source);
  RecalculateTotal();
}

void ModifierElement::Remove(const BuffSource& source) {
  if (std::erase(sources, source) > 0) RecalculateTotal();
}

void ModifierElement::RecalculateTotal() {
  // Starts from what changes nothing: 1 for a product, 0 for a sum. Largest and Smallest start
  // from initValue, which stays the bound: with 5, a Largest of 3 and 4 is 5. Starting over also
  // lets a factor of 0 be removed, which dividing couldn't undo.
  total = joins == Joins::Product ? 1 : joins == Joins::Sum ? 0 : initValue;
  for (const BuffSource& source : sources) {
    switch (joins) {
      case Joins::Sum:
        total += source->Value;
        break;
      case Joins::Product:
        total *= source->Value;
        break;
      case Joins::Largest:
        total = std::max(total, source->Value);
        break;
      case Joins::Smallest:
        total = std::min(total, source->Value);
        break;
    }
  }
}

ModifierElement* Modifier::ElementOf(BuffModifierType type) {
  switch (type) {
    case BuffModifierType::ADD_ORIGIN:
      return &AdditiveOrigin;
    case BuffModifierType::ADD_FINAL:
      return &AdditiveFinal;
    case BuffModifierType::MUL:
      return &Multiplier;
    case BuffModifierType::ADD_PERCENT:
      return &AdditivePercent;
    case BuffModifierType::ORIGIN:
      return nullptr;  // only a stat has one
  }
  return nullptr;
}

ModifierElement* Stat::ElementOf(BuffModifierType type) {
  return type == BuffModifierType::ORIGIN ? &origin : Modifier::ElementOf(type);
}

void Modifier::ApplyBuff(const BuffSource& source) {
  if (ModifierElement* element = ElementOf(source->ModifierType)) element->Add(source);
  // Raised after the element has changed, so listeners read the new value. It is raised even when
  // no element takes the type.
  onChanged.Raise();
}

void Modifier::RemoveBuff(const BuffSource& source) {
  if (ModifierElement* element = ElementOf(source->ModifierType)) element->Remove(source);
  onChanged.Raise();
}

float Modifier::ApplyModifier(float base) const {
  // Base 100 with 20 on the origin, a factor of 1.5, 10 percent and 5 at the end gives 120 * 1.5 *
  // 1.1 + 5 = 203. The final addition isn't multiplied.
  return AdditiveFinal.Total() +
         (base + AdditiveOrigin.Total()) * Multiplier.Total() * (1 + AdditivePercent.Total() / 100);
}

}  // namespace game
