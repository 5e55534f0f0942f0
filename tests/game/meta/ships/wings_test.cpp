// Wings in the hangar.
#include "game/data/currency/currency_data.h"
#include "game/state/ships/wing_evolution.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

TEST_F(Hangar, AWingIsEquippedEvolvedAndTakenOff) {
  constexpr WingType kWing = WingType::WingHeal;
  WingManager::CollectWing(kWing);
  const WingEvolveCost cost = CostToEvolve(kWing);
  for (int use = 1; use < cost.uses; ++use) WingManager::IncreaseTimeUseWing(kWing);
  server.Give("crystal", cost.gems + 7);
  CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, cost.recipes);
  Enter();
  MakeLineBad();
  ui.Tap("WingSlot");
  ui.Tap("WingList/WingHeal");
  ui.Tap("Controls/Equip");
  EXPECT_EQ(WingManager::GetWingUsingOnShip({}), kWing);
  EXPECT_FALSE(ui.Find("WingList/WingHeal"));
  EXPECT_FALSE(EquipFreeWing(kWing, {})) << "it is on a ship";

  ui.Tap("ShipTab");
  ui.Tap("WingSlot/Wing");
  ui.Tap("Evolve");
  EXPECT_EQ(WingManager::GetWingLevel(kWing), 1) << "one use is lacking";
  WingManager::IncreaseTimeUseWing(kWing);
  ui.Tap("Evolve");
  ui.Seconds(1.5f);
  ui.Picture("hangar_wing");
  EXPECT_EQ(ui.TextOf("Step"), "Evolve  2/4");
  EXPECT_EQ(ui.TextOf("Exp/Next"), "3000");
  ui.Tap("Controls/Unequip");
  EXPECT_TRUE(ui.WaitFor("WingSlot/Badge"));
  ui.Picture("hangar_slot");

  LogInAgain();
  EXPECT_EQ(server.Number("WL3"), 2);
  EXPECT_EQ(server.Number("crystal"), 7);
  EXPECT_EQ(CurrencyDataSystem::GetRecipe(ItemType::Wing), 0);
}

}  // namespace
}  // namespace game::ships
