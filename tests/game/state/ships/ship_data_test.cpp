/*
 * Checks how a stored ship level turns into damage, health, armor and power, and how the battle
 * formula multiplies the result. The tests put levels into the player's data, either straight
 * under keys such as SL0 or through UnlockShip and SetShipLv, and read them back through the
 * getters. Writing the key skips the rule that a level can only rise, which lets a test start at
 * whatever level it needs. The fixture owns the running game whose data they share.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "game/data/account/data_manager.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

using namespace game;
using namespace game::ShipDataManager;

namespace {

struct Ships : testing::Test {
  engine::Game game;
};

TEST_F(Ships, AFreshAccountHasTheFirst) {
  EXPECT_EQ(GetAllShipLv(), (std::vector{1, -1, -1, -1, -1, -1, -1, -1}));
  EXPECT_EQ(GetTotalShipUnlock(), 1);
  EXPECT_EQ(GetShipLv(ShipIndex(-3)), 1);
  EXPECT_EQ(GetShipLv(ShipIndex(12)), -1);
}

// How much a level adds: more in each band from 10, 20, 30 and 40 on.
TEST_F(Ships, GrowWithTheirLevel) {
  const SOShipStat& ship = GetSO(ShipIndex(0));
  const struct {
    int level, band;
  } cases[] = {{2, -1}, {9, -1}, {10, 0}, {19, 0}, {20, 1}, {29, 1},
               {30, 2}, {39, 2}, {40, 3}, {49, 3}, {50, 3}};
  EXPECT_EQ(GetShipDmg(ShipIndex(0)), ship.attBase + ship.attAdd);
  // Only the step between two neighbouring levels is compared, so the base value drops out. From 9
  // to 10 the ship gains attAdd plus the first entry of AddAt10203040; from 8 to 9 just attAdd.
  // Level 50 opens no fifth band.
  for (const auto& [level, band] : cases) {
    DataManager::SetData("SL0", level - 1);
    const int before = GetShipDmg(ShipIndex(0));
    DataManager::SetData("SL0", level);
    EXPECT_EQ(GetShipDmg(ShipIndex(0)) - before, ship.attAdd + (band < 0 ? 0 : ship.AddAt10203040[band]))
        << level;
  }
}

TEST_F(Ships, PowerRisesWithTheLevel) {
  // The pairs sit on both sides of a threshold: 4 and 5, 24 and 25, 34 and 35, 49 and 50.
  const std::pair<int, int> cases[] = {{1, 7},   {4, 7},   {5, 8},   {24, 11}, {25, 12},
                                       {34, 12}, {35, 13}, {49, 14}, {50, 15}};
  for (const auto& [level, power] : cases) {
    DataManager::SetData("SL0", level);
    EXPECT_EQ(GetShipPower(ShipIndex(0)), power) << level;
  }
  EXPECT_EQ(GetShipPower(ShipIndex(5)), 7) << "not owned";
}

TEST_F(Ships, OwnedOnesStrengthenAll) {
  // Ship 0 keeps its own level here, so the differences come from owning the others.
  const int damage = GetShipDmg(ShipIndex(0)), hp = GetShipHp(ShipIndex(0)),
            armor = GetShipArmor(ShipIndex(0));
  for (int ship = 1; ship < TotalShip; ++ship) UnlockShip(ShipIndex(ship));
  EXPECT_EQ(GetShipDmg(ShipIndex(0)) - damage, 280);
  EXPECT_EQ(GetShipHp(ShipIndex(0)) - hp, 175);
  EXPECT_EQ(GetShipArmor(ShipIndex(0)) - armor, 280);
}

TEST_F(Ships, LevelsOnlyRise) {
  DataManager::SetData("SL2", 5);
  SetShipLv(ShipIndex(2), 3);
  SetShipLv(ShipIndex(2), -1);
  UnlockShip(ShipIndex(2));
  EXPECT_EQ(GetShipLv(ShipIndex(2)), 5);
  SetShipLv(ShipIndex(2), 6);
  EXPECT_EQ(GetShipLv(ShipIndex(2)), 6);
}

TEST_F(Ships, BattleDamageCountsPowerUpgradeAndBonuses) {
  EXPECT_NEAR(KtFormulas::GetDamageShipByLevelPower(ShipIndex(2), 4, 3), 17.4135f, 1e-3f);
  // The wing bonus is in percent and the booster's is a fraction, so 20 and 0.1 give the factors
  // 1.2 and 1.1.
  KtFormulas::DmgMultiplyByWing() = 20;
  KtFormulas::DmgIncreaseByBooster() = 0.1f;
  EXPECT_NEAR(KtFormulas::GetDamageShipByLevelPower(ShipIndex(2), 4, 3), 17.4135f * 1.2f * 1.1f, 1e-3f);
  // Both bonuses belong to the battle and must be gone once its scope ends.
  engine::EndScope(engine::Scope::Battle);
  EXPECT_NEAR(KtFormulas::GetDamageShipByLevelPower(ShipIndex(2), 4, 3), 17.4135f, 1e-3f);
}

}  // namespace
