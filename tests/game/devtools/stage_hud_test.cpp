/*
 * Plays short piloted battles and checks what the battle screen shows against what the stocks,
 * counters and results hold. Each test builds its own PilotedStage, waits in AwaitFirstTurn for a
 * turn to begin, and then acts by tapping through stage.ui, raising events or calling the managers
 * directly. Time moves on through Seconds, Until and Fly, so a check made after one of them reads
 * what the actions before it have led to. Labels are read through Driver, and the rest from the
 * managers and data systems.
 */
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/hud/stage/clear_enemy_end_game_ui.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/hud/stage/piggy_bank_in_game_ui.h"
#include "game/battle/player/player.h"
#include "game/battle/results/event_point_drop_manager.h"
#include "game/battle/results/in_game_progress_manager.h"
#include "game/core/game_event_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/clear_enemy_process_ui.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "tests/game/battle/slain.h"
#include "tests/game/devtools/piloted_stage.h"

using namespace game;

namespace {

void AwaitFirstTurn(PilotedStage& stage) {
  ASSERT_TRUE(stage.Until([&] { return !stage.flight.turnSeconds.empty(); }, 20));
}

TEST(StageHud, EachBoosterLeavesTheStockOnceWhenItWorks) {
  using enum BoosterType;
  PilotedStage stage({.level = 3, .pilot = PilotKind::still});
  // The list holds one case of each sort: Power is spent without a tap, Super is tapped too late,
  // Shield is tapped in time, and Bomb has a stock of zero.
  GameManager::Instance()->boosterUsingList = {Power, Super, Shield, Bomb, ShipDamage};
  for (const BoosterType booster : {Power, Super, Shield}) BoosterDataSystem::SetBoosterNumber(booster, 2);
  BoosterDataSystem::SetBoosterNumber(Bomb, 0);
  AwaitFirstTurn(stage);
  stage.Seconds(3);
  EXPECT_FALSE(Driver::Sees("Boosters/Buttons/Bomb")) << "none is in stock";
  // The place is read before the tap because the button is gone afterwards. The second tap goes to
  // the same coordinates and must not spend anything else.
  const engine::Vec2 shield = Driver::PlaceOf(*Driver::Find("Boosters/Buttons/Shield"));
  stage.ui.Tap("Boosters/Buttons/Shield");
  stage.ui.TapAt(shield);  // no other booster may have moved there
  EXPECT_FALSE(Ship()->TakesDamage());
  EXPECT_FALSE(Driver::Sees("Boosters/Buttons/Shield"));
  stage.ui.TapAt({360, 640});
  Ship()->SetIceAdverseEffect(5);
  InfiniteStoneDropManager::Instance()->DropStone(ShipPosition(), 3, true);
  InfiniteStoneDropManager::Instance()->DropStone({-2, 0}, 5, true);
  ItemdropOnGamePlayManager::Instance()->DropRecipe(RecipeType::Armor);
  CoinDropManager::Instance()->DropCoins({2, 0}, EnemyType::Captain);
  // Laid on the ship itself, so that it is picked up within the 0.6 seconds below and the pumpkin
  // counter reads 1.
  Clone(*TemplateRef("loot/token"), {.position = ShipPosition()});
  stage.Seconds(0.6f);
  EXPECT_EQ(Driver::TextOf("Top/Pumpkins/Text"), "1");
  EXPECT_TRUE(Driver::Sees("Rings/Shield") && Driver::Sees("Rings/Ice"));
  Driver::Picture("stage_hud");
  // The win has to come before the tap on Super: from here on a booster must no longer be taken
  // from the stock.
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  stage.ui.Tap("Boosters/Buttons/Super");  // it would be wasted now
  // From a stock of 2, Power and Shield end at 1 after one use each, while Super keeps its 2.
  for (const auto& [booster, left] :
       {std::pair{Power, 1}, {Super, 2}, {Shield, 1}, {Bomb, 0}, {ShipDamage, 0}})
    EXPECT_EQ(BoosterDataSystem::BoosterNumber(booster), left) << engine::NameOf(booster);
}

// Two limits are met in turn. First the season's allowance of 4 runs out, then the allowance is
// raised to 60 and the battle's own limit stops the drops at 15.
TEST(StageHud, KillsDropSocksUpToTheDaysAndTheBattlesLimit) {
  PilotedStage stage({.level = 3, .pilot = PilotKind::still});
  AwaitFirstTurn(stage);
  Slain enemy;
  enemy.type = EnemyType::Special;
  liveops::HalloweenEventManager& season = liveops::HalloweenEventManager::Get();
  EventPointDropManager& drops = *EventPointDropManager::Instance();
  season.Setup({.lp = 4});
  drops.DropHlwPoint();
  // Ends as soon as the season allows no more; the bound of 300 only keeps the loop finite. The
  // further DropHlwPoint below must then leave the count at 4.
  for (int kills = 0; kills < 300 && season.MayDrop(); ++kills) EnemyKilled().Raise(&enemy, ShipPosition());
  drops.DropHlwPoint();
  EXPECT_EQ(drops.eventPointDropCount, 4);
  season.pointCounterInOneDay = 60;
  enemy.type = EnemyType::Boss;
  // Stops at the first kill that changes the count, so the range below measures a single boss drop
  // of 3 to 5 points, a total of 7 to 9.
  for (int kills = 0; kills < 200 && drops.eventPointDropCount == 4; ++kills)
    AnnounceKill(enemy, ShipPosition());
  EXPECT_TRUE(drops.eventPointDropCount >= 4 + 3 && drops.eventPointDropCount <= 4 + 5)
      << drops.eventPointDropCount;
  for (int kills = 0; kills < 4000; ++kills) drops.DropNoelPoint(ShipPosition(), EnemyType::Normal);
  // The day's counter runs down as points drop: from 4 to 15 are 11 points, and 60 less 11 leaves
  // 49.
  EXPECT_EQ(std::pair(drops.eventPointDropCount, season.pointCounterInOneDay), std::pair(15, 49));
  stage.Seconds(0.6f);
  EXPECT_TRUE(Driver::Sees("Top/Socks/Text"));
  Driver::Picture("stage_socks");
}

TEST(StageHud, TheTryOutsBoostersWorkAgainAndAgainForNothing) {
  PilotedStage stage({.mode = GamePlayMode::TryNow, .pilot = PilotKind::still});
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 1);
  AwaitFirstTurn(stage);
  stage.Seconds(2);
  // Taken right before the taps, so that a higher count half a second later can be put down to
  // them.
  const int kills = stage.flight.kills;
  for (const char* button : {"Bomb", "Power", "Super", "Bomb"})
    stage.ui.Tap(std::string("Boosters/Buttons/") + button);
  stage.Seconds(0.5f);
  EXPECT_GT(stage.flight.kills, kills);
  EXPECT_TRUE(Driver::Sees("Rings/Super"));
  // Bomb was tapped twice with one in stock, and the one is still there.
  EXPECT_EQ(BoosterDataSystem::BoosterNumber(BoosterType::Bomb), 1);
}

TEST(StageHud, AllThatAFlightCollectsIsPaid) {
  PilotedStage stage({.level = 1, .ship = 3, .shipLevel = 30, .pilot = PilotKind::immortal});
  AwaitFirstTurn(stage);
  const int before = CurrencyDataSystem::Gold();
  int collected = 0;
  // Adds up only the gold among the picked up items, as a count independent of the one on the
  // screen.
  OnCollideResource().Add(&stage.flight, [&](RewardItem item, int amount) {
    collected += item == RewardItem::Gold ? amount : 0;
  });
  ASSERT_TRUE(stage.Fly().won);
  EXPECT_EQ(Driver::TextOf("Top/Gold/Text"), std::to_string(collected));
  stage.Seconds(4);
  const progress::StageResult& result = InGameProgressManager::Instance()->result;
  int bonus = 0;
  for (const auto& [item, amount] : result.rewardEndBonus) bonus += item == RewardItem::Gold ? amount : 0;
  EXPECT_GT(collected, 0);
  // Gold from the flight counts twice and the end bonus once: 100 collected with a bonus of 30
  // adds 230.
  EXPECT_EQ(CurrencyDataSystem::Gold(), before + 2 * collected + bonus);
  EXPECT_EQ(result.killEnemyCount, stage.flight.kills);
  EXPECT_GE(result.clearedPercent, 90);
  // One point of experience for each turn that the flight has recorded.
  EXPECT_EQ(result.exp, std::ssize(stage.flight.turnSeconds));
}

TEST(StageHud, TimeStandsUntilTheCountdownHasRunOutUnbroken) {
  PilotedStage stage({.level = 3, .difficulty = TrialModePlay::HARD, .pilot = PilotKind::still});
  AwaitFirstTurn(stage);
  stage.ui.Tap("PauseButton");
  stage.Seconds(1);
  EXPECT_EQ(Driver::TextOf("Paused/Stage"), "Stage 3 - HARD");
  EXPECT_FALSE(Driver::Sees("Paused/Home")) << "before stage 3 is passed";
  Driver::Picture("stage_pause");
  stage.ui.Tap("Paused/Resume");
  stage.Seconds(2);
  // Pausing again 2 seconds into the countdown must cancel it. If it ran on, time would start
  // during the next 4 seconds.
  stage.game.paused.Raise(true);
  stage.Seconds(4);
  EXPECT_TRUE(engine::Time().Paused());
  stage.ui.Back();
  // Back starts a full countdown again: time still stands after 2.5 seconds and runs after 3.7.
  stage.Seconds(2.5f);
  EXPECT_TRUE(engine::Time().Paused());
  stage.Seconds(1.2f);
  EXPECT_FALSE(engine::Time().Paused());
}

TEST(StageHud, TheFirstOutcomeHolds) {
  PilotedStage stage({.mode = GamePlayMode::Heroic, .pilot = PilotKind::still});
  AwaitFirstTurn(stage);
  stage.Seconds(4);
  // The clock rounds up, so 12.3 seconds left are shown as 13.
  EXPECT_EQ(Driver::TextOf("Top/Time/Text"),
            std::to_string(int(std::ceil(EnemyManager::Instance()->TurnTimeLeft()))));
  Driver::Picture("stage_heroic");
  GameplayUiManager& hud = *GameplayUiManager::Instance();
  // Collects the calls in the order they come, so one comparison at the end proves both their
  // order and that none came twice.
  std::string heard;
  hud.onOutcome.Add(&hud, [&](bool won) { heard += won ? "won " : "lost "; });
  hud.onShowWinUI.Add(&hud, [&] { heard += "win screen"; });
  hud.onShowLoseUI.Add(&hud, [&] { heard += "lose screen"; });
  for (const char* event : {KtCommonDatas::LevelWin, KtCommonDatas::ShowSaveMeUI, KtCommonDatas::ShowLose})
    GameEventManager::TriggerEvent(event);
  hud.ShowLoseUI();
  hud.ShowWinUI();
  // A pause after the outcome must not keep the win screen away.
  stage.game.paused.Raise(true);
  stage.Seconds(2.2f);
  EXPECT_EQ(heard, "won win screen");
}

TEST(StageHud, TheMissionPaysOnceAndItsRowsAndThePiggyShowTheirNumbers) {
  PilotedStage stage({.pilot = PilotKind::still});
  AwaitFirstTurn(stage);
  const int gems = CurrencyDataSystem::Gem();
  // Both 79 and 80 percent are accepted, after which even 100 is refused. The three calls together
  // pay 5 gems.
  for (const int percent : {79, 80})
    EXPECT_TRUE(progress::ClearEnemyMission::Settle(1, TrialModePlay::HARD, percent));
  EXPECT_FALSE(progress::ClearEnemyMission::Settle(1, TrialModePlay::HARD, 100));
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 5);

  SceneObject& hud = *GameplayUiManager::Instance()->object;
  // The explicit return type is needed: a deduced one would be a value, not the object that hangs
  // in the scene.
  const auto place = [&](const char* key, float y) -> SceneObject& {
    SceneObject& made = Clone(*TemplateRef(key), {.parent = &hud});
    made.Get<engine::Frame>()->position = {0, y};
    return made;
  };
  auto& piggy = *place("stage/piggy", -250).Get<PiggyBankInGameUI>();
  piggy.object->name = "Piggy bank";
  piggy.Setup(90, 100);
  // 90 saved and 25 collected make 115, which the label must cap at the capacity of 100.
  piggy.gemCollected = 25;
  piggy.ShowPiggy();
  place("stage/clear_enemy_result", 200).Get<ClearEnemyEndGameUI>()->Setup(95, 70, hud);
  auto& row = *place("campaign/clear_enemy_row", 380).Get<campaign::ClearEnemyProcessUI>();
  row.Setup(85, TrialModePlay::CRAZY);
  stage.Seconds(1.2f);
  Driver::Picture("stage_mission");
  EXPECT_EQ(Driver::TextOf("Piggy bank/Count"), "100 / 100");
  EXPECT_EQ(Driver::TextOf("Hud/Clear"), "Clear 70%");
  // On CRAZY the bar is measured against a goal of 90 percent, so 85 fills about 0.944 of it.
  EXPECT_NEAR(row.processImg->Share(), 85 / 90.f, 0.001f);
}

}  // namespace
