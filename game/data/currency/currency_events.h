// What screens listen to when balances change.
//
//   CurrencyDataSystem::goldChangeListner().Add(this, &TopBar::ShowGold);
#pragma once

#include "engine/event/event.h"
#include "game/data/currency/reward_item.h"

namespace game::CurrencyDataSystem {

using engine::Event;

// Raised with the amount added; 0 when the server has sent a new balance.
Event<int>& goldChangeListner();
Event<int>& crystalChangeListner();
Event<int>& energyChangeListner();     // SetEnergy passes the new value
Event<int>& chaosCoreChangeListner();  // the new value
Event<ItemType, int>& OnChangeRecipeListener();
Event<int, int>& stoneChangeListner();  // number of the stone, amount
Event<>& OnCurrencyChange();            // what can be bought, or its price, may be another now

}  // namespace game::CurrencyDataSystem
