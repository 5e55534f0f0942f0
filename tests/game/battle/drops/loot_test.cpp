/*
 * Follows loot from the kill that earns it to the moment it is counted for the player: coins,
 * gems, stones, equipment and recipes. The fixture sets a game mode and level, creates the loot
 * managers and adds up what the ship collects. Tests then call the managers directly or announce
 * kills, and raise rates or caps so that chance does not decide the outcome. A second fixture does
 * the same against a server, where stones get a drop rate and equipment is granted in reply to
 * kills.
 */
#include <gtest/gtest.h>

#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/data/account/data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/inventory.h"
#include "tests/game/battle/slain.h"
#include "tests/game/battle/test_ship.h"
#include "tests/game/online.h"

using namespace game;

namespace {

struct Loot : testing::Test {
  engine::Game game;
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  TestShip& ship = MakeShip();
  // Filled by the listener added in SetUp. Reading a missing item through [] inserts it with 0,
  // which matters wherever the whole map is compared.
  std::map<RewardItem, int> collected;

  void SetUp() override {
    MakePlayArea();
    // The mode and level are set before the loot managers are created, and the single tick at the
    // end lets them start before a test uses them.
    Play(GamePlayMode::Campaign, 10);
    engine::Clone(*TemplateRef("stage/loot"));
    OnCollideResource().Add(&ship, [this](RewardItem item, int amount) { collected[item] += amount; });
    game.Run(1);
  }
  // Static, so that LootOnline can use it without deriving from Loot. The difficulty falls back to
  // NORMAL on each call unless it is given.
  static void Play(GamePlayMode mode, int level, TrialModePlay difficulty = TrialModePlay::NORMAL) {
    GameManager& next = *GameManager::Instance();
    next.modePlay = mode, next.LevelPlay = level, next.trialModePlay = difficulty;
  }
  template <class Pickup>
  static size_t Falling() {
    return engine::Objects().FindAll<Pickup>().size();
  }
};

TEST_F(Loot, CoinsFlyToAMagnetAndFallOnlyInTheirModes) {
  CoinDropManager::Instance()->DropCoins(CoinDropItemType::GOLD, 4, {2, 4}, 1.5f, {.useBounce = true});
  ship.magnet = 1;
  game.Run(25);
  // After 25 ticks the four coins are still on their way; 65 ticks later the magnet has brought
  // them in. None is left over to disturb the count of zero below.
  EXPECT_EQ(Falling<CoinDropItemObject>(), 4u);
  game.Run(65);
  EXPECT_EQ(collected[RewardItem::Gold], 4 * 8) << "7.5 each, rounded to the even";
  Play(GamePlayMode::TryNow, 1);
  CoinDropManager::Instance()->DropCoinOnBossBurned({});
  EXPECT_EQ(Falling<CoinDropItemObject>(), 0u);
}

TEST_F(Loot, APauseHidesGemsAndLeavesCoinsAsTheyAre) {
  engine::Clone(*TemplateRef("battle/drops"));
  CoinDropManager& coins = *CoinDropManager::Instance();
  coins.DropCoins(CoinDropItemType::GOLD, 1, {2, 4}, 1, {});
  GemDropManager::Instance()->DropGems({2, 4}, 1);
  // Hidden objects are still found by the search, so the flag can be read in either state. Coins
  // answer only to the manager's own calls and gems only to the pause events, so neither way of
  // hiding undoes the other.
  const auto expectHidden = [&](bool coin, bool gem) {
    EXPECT_EQ(engine::Objects().FindFirst<CoinDropItemObject>()->Hidden(), coin);
    EXPECT_EQ(engine::Objects().FindFirst<GemDropItem>()->Hidden(), gem);
  };
  coins.HideActiveCoins();
  expectHidden(true, false);
  GameEventManager::TriggerEvent(EventString::PausedGameplay);
  expectHidden(true, true);
  GameEventManager::TriggerEvent(EventString::ResumedGameplay);
  expectHidden(true, false);
  coins.ShowHiddenActiveCoins();
  expectHidden(false, false);
  GameEventManager::TriggerEvent(EventString::PausedGameplay);
  expectHidden(false, true);
}

TEST_F(Loot, ABossHoldsWhatItsKillHasEarnedUntilItExplodes) {
  Slain boss;
  Play(GamePlayMode::BossMode, 10);
  // A rate of 100 makes the gem certain, so the check for held gems below does not hang on a roll.
  GemDropManager::Instance()->mediumConfig.dropRate = 100;
  AnnounceKill(boss, {});
  game.Run(20);
  std::map<RewardItem, int> held;
  // The same item may be held in several portions, so they are summed before they are compared
  // with what is collected.
  for (const auto& [item, amount] : LootHeldByBosses()) held[item] += amount;
  EXPECT_TRUE(held[RewardItem::Gold] > 0 && held[RewardItem::Gem] > 0);
  EXPECT_EQ(Falling<FallingPickup>(), 0u);

  AnnounceBossExplosion(boss, {0, 3});
  // Counts the released loot by hand, without waiting for the ship to reach it.
  for (CountedLoot* one : engine::Objects().FindAll<CountedLoot>()) one->Count();
  // The maps must agree in their keys as well as their amounts, so no lookup of an absent item in
  // `collected` may come before this line.
  EXPECT_EQ(collected, held);
  EXPECT_TRUE(LootHeldByBosses().empty());
}

TEST_F(Loot, EquipmentWaitsForTheBossWhoseKillHasEarnedItAndForNoOther) {
  Slain boss, twin, enemy;
  enemy.type = EnemyType::Captain;
  Play(GamePlayMode::Campaign, 80);
  ItemdropOnGamePlayManager& items = *ItemdropOnGamePlayManager::Instance();
  // Recipes fall as the same kind of object as equipment, so their cap stays at 0 throughout to
  // keep them out of the counts. With the item cap at 0 too, the first boss earns nothing.
  items.itemDropCapping = items.recipeDropCapping = 0;
  EnemyKilled().Add(&ship, [&](const IEnemy* killed, Vec3) {  // so often that it surely earns what it may
    for (int i = 0; i < 2000; ++i) items.HandleEnemyDie(killed->Type(), {});
  });
  const auto seenWhenItComes = [&] {
    // Earning a piece and receiving it are separate steps. This event is the arrival, and only
    // then can the piece fall or be held back.
    ships::EquipmentEvents().droppedInBattle.Raise(ships::ItemData::Random());
    game.Run(10);
    return Falling<ItemDropGamePlay>();
  };
  AnnounceKill(boss, {});
  items.itemDropCapping = 1;
  // The captain uses up the cap of 1. Its piece falls at once although the boss has not exploded
  // yet, because that boss did not earn it.
  AnnounceKill(enemy, {});
  EXPECT_EQ(seenWhenItComes(), 1u);

  items.itemDropCapping = 2;
  // The twin takes the second place under the cap, leaving the captain after it nothing to earn.
  // The first boss's explosion therefore releases nothing, and the count stays at 1 until the twin
  // explodes.
  AnnounceKill(twin, {});
  AnnounceKill(enemy, {});
  AnnounceBossExplosion(boss, {});
  EXPECT_EQ(seenWhenItComes(), 1u);
  AnnounceBossExplosion(twin, {});
  game.Run(10);
  EXPECT_EQ(Falling<ItemDropGamePlay>(), 2u);
}

TEST_F(Loot, ABossDropsNoGemsBeyondItsLimit) {
  Play(GamePlayMode::BossMode, 10, TrialModePlay::HARD);
  DataManager::SendSetDataStringAsync("EarnedCrystalBM", "0 0 0 0 29 0 ");
  GemDropManager& gems = *GemDropManager::Instance();
  gems.hardConfig.dropRate = 100;
  // Two gems are asked for, but with 29 already stored the limit leaves room for one.
  gems.DropGemsOfBoss({0, -4}, 2);
  game.Run(60);
  EXPECT_EQ(collected[RewardItem::Gem], 1);
}

TEST_F(Loot, OneStoneALevelCountsTowardsTheDay) {
  InfiniteStoneDropManager& stones = *InfiniteStoneDropManager::Instance();
  EXPECT_EQ(stones.DropRate(), 0) << "offline";
  // Dropped low and to the side so that the ship misses it. While it is out no other stone may
  // drop; once it is lost, the level's chance is open again.
  stones.DropStone({3, -9.5f}, 2, false);
  EXPECT_FALSE(stones.IsCappingAllowDrop());
  game.Run(300);
  EXPECT_TRUE(stones.IsCappingAllowDrop()) << "it has left the screen";
  stones.DropStone({0, -3}, 2, true);
  auto* stone = engine::Objects().FindFirst<InfiniteStoneObject>();
  game.Run(60);
  // The ship has already taken this stone. Collecting it again, or letting it vanish afterwards,
  // must neither count twice nor reopen the level's chance.
  stone->CollectItem();
  stone->VanishOnOutsideScreen();
  EXPECT_EQ(collected[RewardItem::Stone3], 1);
  EXPECT_FALSE(stones.IsCappingAllowDrop());
  stones.UpdateStoneCollectedData();
  // The second call finds nothing new to add, so the day's count stays at 1.
  stones.UpdateStoneCollectedData();
  EXPECT_EQ(DataManager::GetDataInt("InfStoneCollectedDay"), 1);
}

TEST_F(Loot, ChancesOfEquipmentAndRecipes) {
  using enum GamePlayMode;
  using enum TrialModePlay;
  const struct {
    GamePlayMode mode;
    int level;
    TrialModePlay difficulty;
    EnemyType type;
    int item, recipe;
  } cases[] = {
      {Campaign, 4, NORMAL, EnemyType::Boss, 0, 0},       {Campaign, 20, NORMAL, EnemyType::Captain, 66, 166},
      {Campaign, 20, HARD, EnemyType::Captain, 82, 166},  {Campaign, 50, NORMAL, EnemyType::Boss, 414, 666},
      {BossMode, 10, CRAZY, EnemyType::MiniBoss, 2, 660}, {BossMode, 10, CRAZY, EnemyType::Normal, 0, 0},
      {Heroic, 45, NORMAL, EnemyType::Normal, 6, 33},     {DailyChallenge, 6, NORMAL, EnemyType::Boss, 0, 0},
  };
  for (const auto& c : cases) {
    Play(c.mode, c.level, c.difficulty);
    // The chances depend on the current mode, level and difficulty, hence Play before each row.
    // `c` has to be a reference, since subtracting the array from its address gives the row number
    // shown on failure.
    EXPECT_EQ(ItemdropOnGamePlayManager::ItemChance(c.type), c.item) << &c - cases;
    EXPECT_EQ(ItemdropOnGamePlayManager::RecipeChance(c.type), c.recipe) << &c - cases;
  }
}

TEST_F(Loot, EquipmentIsOwnedOnArrivalAndShownOneByOne) {
  for (int i = 0; i < 3; ++i) ships::EquipmentEvents().droppedInBattle.Raise(ships::ItemData::Random());
  // Ownership is settled as the events arrive, before any tick. After 20 ticks only two of the
  // three pieces are on show.
  EXPECT_EQ(ItemdropOnGamePlayManager::Instance()->listEquipCollect.size(), 3u);
  game.Run(20);
  EXPECT_EQ(Falling<ItemDropGamePlay>(), 2u);
  game.Run(240);
  EXPECT_EQ(Falling<ItemDropGamePlay>(), 0u) << "the ship has them all";
}

TEST_F(Loot, FourRecipesABattleAndNoneOfAWing) {
  ItemdropOnGamePlayManager& items = *ItemdropOnGamePlayManager::Instance();
  // Equipment is switched off so that only recipes are counted; 500 boss kills are plenty to reach
  // their limit of four.
  items.itemDropCapping = 0;
  for (int i = 0; i < 500; ++i) items.HandleEnemyDie(EnemyType::Boss, {});
  EXPECT_EQ(Falling<ItemDropGamePlay>(), 4u);
  EXPECT_EQ(items.dictRecipeCollect[RecipeType::Wing], 0);
}

// Runs in the shared App instead of a game of its own. If going online fails, the fatal assertion
// ends SetUp and the test body is not run.
struct LootOnline : OnlineTest {
  void SetUp() override {
    OnlineTest::SetUp();
    ASSERT_TRUE(GoOnline());
    engine::App().Add<engine::Collisions>();
    MakePlayArea();
    MakeShip();
    for (int level = 1; level < 12; ++level) progress::LevelDataRuntime::SetPassLevelData(level, {});
    Loot::Play(GamePlayMode::Campaign, 5, TrialModePlay::HARD);
    engine::Clone(*TemplateRef("battle/enemies"));
    engine::Clone(*TemplateRef("stage/loot"));
    engine::App().Tick();
  }
};

TEST_F(LootOnline, ATurnsStoneComesFromOneOfItsKills) {
  InfiniteStoneDropManager& stones = *InfiniteStoneDropManager::Instance();
  EXPECT_FLOAT_EQ(stones.DropRate(), 3.6f);
  auto stage = std::make_shared<LevelData>();
  stage->turns.emplace_back().baseEnemy.resize(8);
  EnemyManager::Instance()->levelDataCurrent = stage;
  // The raised rate takes effect through UpdateDropRate, and both come before the turn begins,
  // since entering the turn settles which kill brings the stone.
  stones.highestDropRateCampaignHard = 200, stones.isEnableCapping = false;
  stones.UpdateDropRate();
  GameEventManager::TriggerEvent(KtCommonDatas::EnterTurn);
  const int due = stones.CountEnemyDeathToDrop();
  for (int kill = 1; kill <= 8; ++kill) {
    stones.TryDropStoneOnEnemyDead({}, true);
    // Exactly one stone per turn: if the third kill is due, the count is 0 after two kills and
    // stays 1 from the third to the eighth.
    EXPECT_EQ(stones.CountStoneShownOnScreen(), kill >= due);
  }
}

TEST_F(LootOnline, TheServerGrantsOnePieceOfEquipmentABattle) {
  ItemdropOnGamePlayManager& items = *ItemdropOnGamePlayManager::Instance();
  for (int i = 0; i < 2000; ++i) items.HandleEnemyDie(EnemyType::Boss, {});
  ASSERT_TRUE(TickUntil([&] { return !items.listEquipCollect.empty(); }));
  // Waiting for the first piece is not enough, as further grants could still be under way.
  // Settling first gives them time to show up in the count.
  ASSERT_TRUE(Settle());
  EXPECT_EQ(items.listEquipCollect.size(), 1u);
}

}  // namespace
