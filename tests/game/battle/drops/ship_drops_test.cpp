/*
 * Checks which ship a ship bonus offers and what collecting one does. The first test draws from
 * the chooser many times and compares the shares; the second drops bonuses right on the ship and
 * reads from a recording roster whether they changed the ship or called a wingman. The choice
 * depends on mode, unlocked ships and passed levels, so the second test changes these step by step
 * and its parts rely on their order.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/app/game_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/drops/ship_pickups.h"
#include "game/battle/field/ship_roster.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/battle/test_ship.h"

using namespace game;

namespace {

// Records requests without acting on them, so the current ship stays at index 0. Both lists hold
// numbers, which are one higher than indices: index 5 is noted as 6.
struct NotingRoster : engine::Component, IShipRoster {
  std::vector<int> changes, wingmen;  // ship numbers
  ShipIndex CurrentShipIndex() const override { return ShipIndex(0); }
  void ChangeShip(ShipIndex ship) override { changes.push_back(ship.Number().value); }
  void CallShipSupport(ShipNumber ship) override { wingmen.push_back(ship.value); }
};

TEST(ShipDrops, TheChoiceFavoursStrongShipsAsMoreAreCollected) {
  engine::Game game;
  const std::vector ships{ShipIndex(0), ShipIndex(1), ShipIndex(7)};
  // The shares follow from weights: ship 0 counts 100, while ship 7 rises from 50 to 150. That
  // gives 50/150 at first and 150/250 from three collected on, with no further growth at nine.
  for (const auto& [collected, share] : {std::pair{0, 50 / 150.f}, {3, 150 / 250.f}, {9, 150 / 250.f}}) {
    ShipBoosterRandomizer chooser{collected};
    std::array<float, kShipCount> drawn{};
    for (int i = 0; i < 2000; ++i) drawn[chooser.GetRandomShip(ships, ShipIndex(1))->value] += 1.f / 2000;
    EXPECT_EQ(drawn[1], 0);
    EXPECT_NEAR(drawn[7], share, 0.04f);
  }
  EXPECT_FALSE(ShipBoosterRandomizer().GetRandomShip({ShipIndex(2)}, ShipIndex(2)));
}

TEST(ShipDrops, TheyChangeTheShipOrCallAWingmanAndAreCounted) {
  engine::Game game;
  game.Add<engine::Collisions>();
  MakePlayArea();
  MakeShip();
  NotingRoster& roster = Ship()->Object().Add<NotingRoster>();
  GameManager::Instance()->modePlay = GamePlayMode::PVP;
  DropBonusManager& director = *engine::Clone(*engine::TemplateRef("battle/drops")).Get<DropBonusManager>();
  // Otherwise ship bonuses could come down as bombs and the roster would hear nothing.
  director.isDropShipChangeToDropBomb = false;
  const auto collect = [&](int count) {
    for (int i = 0; i < count; ++i) director.DropItem(DropBoosterType::Ship, ShipPosition(), 100);
    game.Run(3);
    return director.shipBoosterRandomizer.collectedCount;
  };
  for (const int ship : {2, 5}) ShipDataManager::UnlockShip(ShipIndex(ship));
  // Of the two unlocked ships, numbers 3 and 6, this rules out 3. Each of the 40 bonuses must
  // therefore concern 6, about half as a change and half as a wingman.
  director.pvpShipUsings = {ShipNumber(3)};
  EXPECT_EQ(collect(40), 40);
  EXPECT_NEAR(roster.changes.size(), 20, 10);
  EXPECT_EQ(std::ranges::count(roster.changes, 6) + std::ranges::count(roster.wingmen, 6), 40);

  GameManager::Instance()->modePlay = GamePlayMode::Heroic;
  // The count is a running total, so an unchanged 40 means that none of these five was collected.
  EXPECT_EQ(collect(5), 40);

  // The campaign offers nothing at first, then the first two ships, then what the player owns.
  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
  const std::set<int> offers[] = {{}, {2}, {2}, {3, 6}};
  for (int level = 1; level <= 4; ++level) {
    roster.changes.clear();
    collect(40);
    EXPECT_EQ(std::set(roster.changes.begin(), roster.changes.end()), offers[level - 1]) << level;
    // Passing the level comes after the check, so each row describes what is offered with only the
    // earlier levels passed.
    progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  }

  director.DropSpecificBomb(7, {0, 5}, 100);  // the index wraps round
  EXPECT_EQ(engine::Objects().FindAll<BonusItemObjectBomb>().size(), 1);
}

}  // namespace
