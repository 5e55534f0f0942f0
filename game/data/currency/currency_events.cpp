/*
 * Holds the currency events in one app-scoped object and hands out references to them, so that
 * those who raise and those who listen meet at the same event.
 */
#include "game/data/currency/currency_events.h"

#include "engine/object/scoped.h"

namespace game::CurrencyDataSystem {
namespace {

struct Events {
  Event<int> gold, crystal, energy, chaosCore;
  Event<ItemType, int> recipe;
  Event<int, int> stone;
  Event<> any;
};
Events& All() {
  // Being local, it is constructed at the first call, even one made during static initialization.
  static engine::Scoped<Events> events(engine::Scope::App);
  return *events;
}

}  // namespace

Event<int>& goldChangeListner() { return All().gold; }
Event<int>& crystalChangeListner() { return All().crystal; }
Event<int>& energyChangeListner() { return All().energy; }
Event<int>& chaosCoreChangeListner() { return All().chaosCore; }
Event<ItemType, int>& OnChangeRecipeListener() { return All().recipe; }
Event<int, int>& stoneChangeListner() { return All().stone; }
Event<>& OnCurrencyChange() { return All().any; }

}  // namespace game::CurrencyDataSystem
