// Wings in the hangar.
#include "game/data/currency/currency_data.h"
#include "game/state/ships/wing_evolution.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

// Takes wings from collecting to their last level, with uses and recipes set through the game's
// managers and gems given by the server. Evolving needs all three, in the amounts that
// CostToEvolve names. The taps go through the wing slot and its list, and the results are read
// from WingManager, the texts on screen and, after a new login, the server.
TEST_F(Hangar, AWingIsEquippedEvolvedAndTakenOff) {
  constexpr WingType kWing = WingType::WingHeal;
  WingManager::CollectWing(kWing);
  const WingEvolveCost cost = CostToEvolve(kWing);
  // Counting starts at 1 to leave the wing one use short: a cost of 10 uses would get 9 here. The
  // first Evolve must therefore fail, and the single use added later makes it possible.
  for (int use = 1; use < cost.uses; ++use) WingManager::IncreaseTimeUseWing(kWing);
  // The 7 gems above the price are what must remain at the end, even though replies are dropped
  // and doubled.
  server.Give("crystal", cost.gems + 7);
  CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, cost.recipes);
  Enter();
  const NetworkTrouble slow = MakeLineBad();
  ui.Tap("WingSlot");
  ui.Tap("WingList/WingHeal");
  ui.Tap("Controls/Equip");
  EXPECT_EQ(WingManager::GetWingUsingOnShip({}), kWing);
  // A wing that is on a ship leaves the list of those to choose from.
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
  EXPECT_EQ(ui.TextOf("Exp/Next"), "3,000");
  ui.Tap("Controls/Unequip");
  EXPECT_TRUE(ui.WaitFor("WingSlot/Badge"));
  ui.Picture("hangar_slot");

  LogInAgain();
  EXPECT_EQ(server.Number("WL3"), 2);
  EXPECT_EQ(server.Number("crystal"), 7);
  EXPECT_EQ(CurrencyDataSystem::GetRecipe(ItemType::Wing), 0);
}

TEST_F(Hangar, ADoubleTapEvolvesAWingOnce) {
  constexpr WingType kWing = WingType::WingHeal;
  WingManager::CollectWing(kWing);
  // Uses, gems and recipes suffice for two evolutions, so a lack of them cannot be what stops the
  // second tap. It must be ignored because it comes 0.15 seconds after the first.
  for (int use = 0; use < 1000; ++use) WingManager::IncreaseTimeUseWing(kWing);
  server.Give("crystal", 5000);
  CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, 500);
  Enter();
  ui.Tap("WingSlot");
  ui.Tap("WingList/WingHeal");
  ui.Tap("Evolve");
  ui.Seconds(0.15f);
  ui.TapAt(Driver::PlaceOf(*ui.Find("Evolve")));
  EXPECT_EQ(WingManager::GetWingLevel(kWing), 2);
  ui.Tap("Evolve");
  EXPECT_EQ(WingManager::GetWingLevel(kWing), 3);
}

TEST_F(Hangar, AWingEvolvesToItsLastLevelOnceItsGemsAreThere) {
  constexpr WingType kWing = WingType::WingEvil;
  WingManager::CollectWing(kWing);
  // Two raises bring the wing from level 1 to 3, one short of the last. The cost is asked for only
  // afterwards, for the step to 4.
  for (int level = 1; level < 3; ++level) WingManager::IncreaseWingLevel(kWing);
  const WingEvolveCost cost = CostToEvolve(kWing);
  for (int use = 0; use < cost.uses; ++use) WingManager::IncreaseTimeUseWing(kWing);
  CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, cost.recipes);
  ASSERT_TRUE(Settle());
  // One gem is lacking, so the first Evolve brings up the shop's offer instead of the new level.
  server.Give("crystal", cost.gems - 1);
  Enter();
  ui.Tap("WingSlot");
  ui.Seconds(0.5f);
  ui.Picture("hangar_wing_list");
  ui.Tap("WingList/WingEvil");
  ui.Tap("Evolve");
  ui.Tap("No");  // the offer of the shop lies over the wing
  server.Give("crystal", cost.gems);
  ui.Tap("Evolve");
  ui.Seconds(1.5f);
  ui.Picture("hangar_wing_last");
  EXPECT_EQ(ui.TextOf("Step"), "Evolve  4/4");
  EXPECT_EQ(ui.TextOf("Exp/Next"), "MAX");
  EXPECT_FALSE(ui.Find("Evolve")->Get<engine::Button>()->Answers());
}

}  // namespace
}  // namespace game::ships
