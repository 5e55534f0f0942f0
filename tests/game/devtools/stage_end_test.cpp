// How stages end, in the whole game against the stand-in, played by touch.
#include <set>

#include "engine/draw/camera.h"
#include "engine/file/preferences.h"
#include "game/app/loading.h"
#include "game/app/restart.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/kills.h"
#include "game/battle/field/ship_roster.h"
#include "game/battle/field/tutorial_boss.h"
#include "game/battle/modes/tutorial/tutorial_gameplay.h"
#include "game/battle/player/player.h"
#include "game/battle/results/in_game_progress_manager.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_control.h"
#include "game/data/account/finished_plays.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/fx/sound_manager.h"
#include "game/meta/campaign/scene/select_scene.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/state/pvp/match/match_events.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "standin/server/messages/equipment.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/battle/slain.h"
#include "tests/game/devtools/piloted.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

using CurrencyDataSystem::Gem;
using CurrencyDataSystem::Gold;

// Plays stages to their end in the whole app, logged in to a test server, and checks what the
// account owns, what the server hears and where the buttons lead. A test usually sets the progress
// with PassStages, enters a battle with Play, ends it with Win, Die or KillBoss and compares the
// balance with one read before. Settle comes before a look at the server's side. Kill followed by
// SetUp is a game that ends abruptly and logs in again; Kill followed by StartWholeApp leaves out
// the login, for what has to happen before it.
struct StageEnd : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};  // for waits that need no server

  // Tests also call this after Kill to start the game again, so it must work with an account that
  // already has progress.
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline() && Settle());
  }
  // This progress comes from the server and not from a won battle, so the highest level and the
  // star total have to be refreshed by hand before a test relies on them.
  void PassStages(int last) {
    server.PassStages(last);
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  }
  // Mode and level are set before the load, because modes such as Campaign, BossMode, Chapter and
  // Tutorial share the scene NEW_Gameplay and differ in these values alone. The four seconds let
  // the scene open and the battle begin.
  void Play(GamePlayMode mode, int level) {
    GameManager::Instance()->modePlay = mode;
    GameManager::Instance()->LevelPlay = level;
    game->Load(mode == GamePlayMode::ProtectStation ? "NEW_Gameplay_SubGameMode"
               : mode == GamePlayMode::PVP          ? "NEW_Gameplay_PvP"
                                                    : "NEW_Gameplay");
    alone.Seconds(4);
  }
  // Raises the win itself, so no enemy has to be shot. After the 2.5 seconds the win is paid, but
  // the result may still be closed, which is why tests wait for Win/Next afterwards.
  void Win() {
    GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
    alone.Seconds(2.5f);
  }
  // Leaves 1.5 seconds for what follows a death, so a test can tap the offer of a revival right
  // after this call.
  void Die() {
    Player::Instance()->Health->SetHealthCurrent(0);
    Player::Instance()->Die();
    alone.Seconds(1.5f);
  }
  // Keeps the first text it sees, since the wait goes on until the Next button or the dialog of a
  // new level is there. An empty string means that no gain was seen within the 15 seconds.
  std::string ShownExp() {  // on the result, which is about to open
    std::string shown;
    alone.Until(
        [&] {
          if (shown.empty() && ui.Sees("Level/Gain")) shown = ui.TextOf("Level/Gain");
          return ui.Sees("Buttons/Next") || ui.Sees("dialogreward/Title");
        },
        15);
    return shown;
  }
  // Takes the first enemy found, so it suits battles that open with their boss. On return the boss
  // is dead but still explodes, and tests use that moment. With killsShip the ship dies just
  // before it, so that a win and an offer of a revival come together.
  engine::Ref<EnemyEntity> KillBoss(bool killsShip = false) {
    const auto enemies = [] { return engine::Objects().FindAll<EnemyEntity>(); };
    EXPECT_TRUE(alone.Until([&] { return !enemies().empty(); }, 15));
    const engine::Ref<EnemyEntity> boss = enemies()[0];
    alone.Seconds(5);  // it appears
    if (killsShip) Player::Instance()->Die();
    boss->Health()->DecreaseHp(1e9f);
    EXPECT_TRUE(boss->IsDead());
    return boss;
  }
  // What the win of boss mode pays while its boss still explodes; the loot falls later.
  static int GoldOfWin() {
    int loot = 0;
    // Has to run while the boss still holds its loot, thus soon after KillBoss and before the
    // explosion ends or the game is killed.
    for (const auto& [item, amount] : LootHeldByBosses()) loot += item == RewardItem::Gold ? amount : 0;
    EXPECT_GT(loot, 100);
    // A win doubles the gold that was collected: loot of 150 with an end bonus of 50 would make
    // 350.
    return 2 * loot + progress::BossModeManager::GetEndBonusBossMode();
  }
  // The set drops equal frames: three frames of which two are the same count as two. A report may
  // therefore be sent again after a reconnect without looking like a second payment.
  size_t ReportsHeard(const char* code) {  // one that comes again is the same
    const std::vector<std::string> frames = server.Heard(code);
    return std::set(frames.begin(), frames.end()).size();
  }
  // Returns the outcome instead of asserting it, so a test can stop with ASSERT_TRUE where later
  // steps need the scene.
  bool Reaches(SceneName scene) {
    return alone.Until([scene] { return KtSceneSystem::IsScene(scene); }, 10);
  }
  // Tests add this amount to gold, so the first entry of the level's list has to exist and has to
  // be gold.
  static int FirstBonus(int level) {
    return progress::RewardBonusManager::GetBonusRewardCampaign(level, TrialModePlay::NORMAL, false)[0]
        .amount;
  }
};

TEST_F(StageEnd, AWinIsPaidOnceReportedDoubledAndLeadsToTheMap) {
  PassStages(2);
  Play(GamePlayMode::Campaign, 3);
  const int gold = Gold();
  std::vector<deeds::StageEnded> ends;
  // The list is read at the end of the test, when it has to hold a single entry although the win
  // was followed by a late defeat and a doubling.
  deeds::On<deeds::StageEnded>().Add(&server, [&](const deeds::StageEnded& end) { ends.push_back(end); });
  OnCollideResource().Raise(RewardItem::Gold, 120);
  OnCollideResource().Raise(RewardItem::Gem, 3);
  deeds::Raise(deeds::EnemyKilled{});
  deeds::Raise(deeds::EnemyKilled{.isBoss = true});
  // Starts three short of full, so the 100 / 100 on the result shows that the win has filled up
  // the rest.
  progress::PiggyBankFill::OfAccount() = {.current = 97, .max = 100};
  Win();
  // Comes 2.5 seconds after the win and must change neither what was paid nor the result that
  // opens.
  GameEventManager::TriggerEvent(KtCommonDatas::ShowLose);  // too late
  // The 120 gold collected are doubled to 240, and the first bonus of stage 3 comes on top.
  const int paid = gold + 240 + FirstBonus(3);
  EXPECT_EQ(Gold(), paid);
  EXPECT_EQ(progress::LevelDataRuntime::MaxLevelNormal(), 4);
  EXPECT_EQ(progress::PlayerLevelAndExpManager::GetCurrentExp(), 2);  // an account begins with 1
  // The bonus is already in the balance but still noted as unseen. Once the result has been open
  // for a second, the note has to be gone, as is checked below.
  EXPECT_EQ(rewards::Arrivals::All().counted, InGameProgressManager::Instance()->result.rewardEndBonus)
      << "a game killed now shows the bonus in the next menu";

  ASSERT_TRUE(alone.WaitFor("Win/Next", 8));
  alone.Seconds(1);
  EXPECT_TRUE(rewards::Arrivals::All().counted.empty());
  Driver::Picture("win");
  EXPECT_EQ(ui.TextOf("Win/Stage"), "Stage 3 - NORMAL");
  EXPECT_FALSE(ui.Sees("Win/Home"));
  EXPECT_EQ(ui.TextOf("Win/Piggy/Count"), "100 / 100");
  ASSERT_TRUE(Settle());
  ASSERT_EQ(server.Heard("as1").size(), 1u);
  // The fragment names stage 3, the win as s 1 and one kill of either sort. The report of a defeat
  // carries s 0 instead.
  EXPECT_NE(server.Heard("as1")[0].find(R"("l":3,"s":1,"e":0,"ke":1,"kb":1)"), std::string::npos);

  server.Give("NoAds", 1);
  EXPECT_EQ(ui.TextOf("Win/Double/Text"), "+1,500") << "the least offer is more than the gold times 4";
  ui.Tap("Win/Double");
  alone.Seconds(2.5f);
  // The offer is added to what was already paid, and its button then disappears, so it cannot be
  // taken twice.
  EXPECT_EQ(Gold(), paid + 1500);
  EXPECT_FALSE(ui.Sees("Win/Double"));
  ASSERT_EQ(ends.size(), 1u);
  // Of the two kills raised above, the boss is counted apart and not among the enemies too.
  EXPECT_EQ(std::tuple(ends[0].enemies, ends[0].bosses, ends[0].exp), std::tuple(1, 1, 1));
  ui.Tap("Win/Next");
  EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
}

TEST_F(StageEnd, TheBonusIsSeenOnceTheDialogOfANewLevelNoLongerCoversIt) {
  PassStages(2);
  // One point short of the level's total, so a single point of experience brings the new level,
  // whose dialog then covers the result.
  DataManager::SendSetDataAsync("Exp", progress::PlayerLv::PlayerExpTotalEachLv(1) - 1);
  Play(GamePlayMode::Campaign, 3);
  Win();
  ASSERT_TRUE(alone.WaitFor("dialogreward/Title", 10));
  // Even after four more seconds the bonus has to count as unseen, because the dialog is still
  // open. Back closes it, and the note must then clear within two seconds.
  alone.Seconds(4);
  EXPECT_EQ(rewards::Arrivals::All().counted, InGameProgressManager::Instance()->result.rewardEndBonus);
  ui.Back();
  ASSERT_TRUE(alone.Until([] { return rewards::Arrivals::All().counted.empty(); }, 2));
  Kill();
  EXPECT_TRUE(rewards::Arrivals::All().counted.empty()) << "a game killed now must not show it again";
}

TEST_F(StageEnd, TheResultShowsTheExperienceThatItHasPaid) {
  PassStages(3);
  constexpr int kLast = progress::PlayerLv::kLastLevel;
  // A win earns 24 in these cases, and the text shows what the account could take of it. Below the
  // last level a surplus runs on into the next one, so 10 missing still shows +24. In the last
  // level 10 missing shows +10, and with nothing missing there is no text.
  struct {
    const char* name;
    int level, missing;  // experience that leads to the next level, or fills the last one
    bool wins;
    std::string shown;
  } const cases[] = {{"within a level", 5, 40, true, "+24"},
                     {"new level", 5, 10, true, "+24"},
                     {"last level, nearly full", kLast, 10, true, "+10"},
                     {"last level, full", kLast, 0, true, ""},
                     {"lost", 5, 40, false, ""}};
  for (const auto& [name, level, missing, wins, shown] : cases) {
    SCOPED_TRACE(name);
    DataManager::SendSetDataAsync("Level", level);
    // Exp runs on across the levels, so the missing part is taken off the total at which the level
    // ends. With 40 missing, a gain of 24 leaves 16 to go.
    DataManager::SendSetDataAsync("Exp", progress::PlayerLv::PlayerExpTotalEachLv(level) - missing);
    Play(GamePlayMode::Campaign, 3);
    // Replaces what the battle has earned by 24 from one ship, so the shown number does not depend
    // on how the battle went. It has to be set before the end, which pays it.
    InGameProgressManager::Instance()->expEarnedByEachShip = {24};
    wins ? Win() : Die();
    EXPECT_EQ(ShownExp(), shown);
  }
}

TEST_F(StageEnd, TheResultShowsWhatItHasPaidAlsoOnceAnotherPhonesLevelIsRead) {
  PassStages(3);
  Play(GamePlayMode::Campaign, 3);
  InGameProgressManager::Instance()->expEarnedByEachShip = {24};
  // The line is cut before the win, and the server's account then moves to level 6 as if played on
  // another phone. The login brings that level in after the win was paid and before the result
  // opens. The text has to come from the payment; worked out anew from the levels it could differ
  // from 24.
  WebSocketManager::Get().Cut();
  server.AsPlayer([](standin::Context& c) { c.account.numbers["Level"] = 6; });
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  alone.Seconds(0.5f);
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(ShownExp(), "+24");
}

TEST_F(StageEnd, ADefeatGivesATipAndLeadsToTheMarketNowAndThenOnceThatIsOpen) {
  using Advice = std::pair<std::string, bool>;  // and whether a button leads to the market
  const Advice tip{"Catch power-ups to raise your bullet power", false};
  const std::set<Advice> all{tip, {"The Mystic market has new offers every day", true}};
  // Nine and ten passed stages lie on the two sides of the limit from which the market may be
  // advised.
  for (const int passed : {9, 10}) {
    SCOPED_TRACE(passed);
    PassStages(passed);
    std::set<Advice> seen;
    // Which advice comes varies, so defeats are repeated until both have been seen. After nine
    // stages the second one must stay away, and the loop therefore runs through its twelve
    // defeats.
    for (int defeat = 0; defeat < 12 && seen != all; ++defeat) {
      Play(GamePlayMode::Campaign, 4);
      Die();
      ASSERT_TRUE(alone.WaitFor("Lose/Next", 10));
      const bool leadsThere = ui.Sees("Advice/Market");
      seen.emplace(ui.TextOf("Advice/Text"), leadsThere);
      // Without the button there is nothing more to try, and the next Play leaves the lose screen
      // by loading the battle anew.
      if (!leadsThere) continue;
      ui.Tap("Advice/Market");
      EXPECT_TRUE(ui.WaitFor("DialogMysticShop/Tabs"));
    }
    EXPECT_EQ(seen, passed < 10 ? std::set{tip} : all);
  }
}

TEST_F(StageEnd, WavesAndPassPointsUpToTheBattlesShareAreSavedAtTheEnd) {
  ASSERT_TRUE(Settle());
  Play(GamePlayMode::Campaign, 1);
  const auto hasWaves = [] { return liveops::AchievementManager::GetAchievementPassValue(5) > 0; };
  // This wait is expected to run out: no wave may come for ten seconds while the lesson stands.
  // The tap further down ends it.
  EXPECT_FALSE(alone.Until(hasWaves, 10)) << "whoever has not passed the first stage is shown how to steer";
  EXPECT_EQ(ui.TextOf("Hints/Advice"), "Drag to move");
  Driver::Picture("steering_lesson");
  ui.TapAt({360, 640});
  ASSERT_TRUE(alone.Until(hasWaves, 10));
  // Three gains of 400 would make 1,200, but the server is expected to hold 700, so the sum is cut
  // to the battle's share.
  for (int gain = 0; gain < 3; ++gain) InGameProgressManager::Instance()->IncreaseBpPointInGameplay(400);
  Win();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Await(Ask(protocol::GetBattlePass{}))->p, 700);
  EXPECT_GT(Await(Ask(protocol::ReadAchievement{}))->arr.at(5).c, 0);
}

TEST_F(StageEnd, WhatIsChosenOnTheMapFliesAndIsPaidOnce) {
  using namespace BoosterDataSystem;
  PassStages(3);
  ShipDataManager::UnlockShip(ShipIndex(1));
  ShipDataManager::SetShipLv(ShipIndex(1), 7);
  drones::PlayerDroneDataManager::Instance()->UnlockDroneWithoutCondition(std::vector{0});
  for (const BoosterType booster : {BoosterType::Power, BoosterType::Bomb, BoosterType::Shield})
    SetBoosterNumber(booster, 2);
  // The server has to know the ship, the drone and the boosters before the energy is read, so that
  // the later difference comes from the start of the stage alone.
  ASSERT_TRUE(Settle());
  const int energy = CurrencyDataSystem::Energy();

  game->Load("NEW_SelectLevel");
  // Chooses stage 2 on hard, the second ship, drone 0 for the left slot and two boosters. Ship2 is
  // ShipIndex 1, since these names count from one and the index from zero. Shield is not tapped,
  // so both shields must be left at the end.
  for (const char* control : {"Level2", "Modes/Hard", "Fleet/Ship", "Ships/Ship2", "DialogSelectShip/Select",
                              "LeftSlot", "Drone0", "Select", "Boosters/Power", "Boosters/Bomb"})
    ui.Tap(control);
  ui.WaitFor("Buttons/Play");
  // The place is read once, because the first tap may take the button away. The second tap lands
  // on the same spot and must not charge again, so exactly 6 energy is gone below.
  const engine::Vec2 play = ui.PlaceOf(*ui.Find("Buttons/Play"));
  ui.TapAt(play);
  ui.TapAt(play);
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay));
  alone.Seconds(7);
  Driver::Picture("arrival");

  EXPECT_EQ(GameManager::Instance()->LevelPlay, 2);
  EXPECT_EQ(GameManager::Instance()->trialModePlay, TrialModePlay::HARD);
  EXPECT_EQ(ShipRoster()->CurrentShipIndex().value, 1);
  drones::PlayerDroneGameplayManager& escort = *drones::PlayerDroneGameplayManager::Instance();
  EXPECT_EQ(escort.Flying().size(), 1u);
  EXPECT_EQ(escort.At(drones::Side::Left).droneIndex, 0);
  EXPECT_FALSE(ui.Find("Buttons/Shield"));
  // A chosen bomb still counts on arrival and goes when its button is tapped. Of the two Power
  // boosters one has gone without a tap in the battle.
  EXPECT_EQ(BombNumber(), 2);
  ui.Tap("Buttons/Bomb");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(CurrencyDataSystem::Energy(), energy - 6);
  EXPECT_EQ(server.Number("powerB"), 1);
  EXPECT_EQ(BombNumber(), 1);
  EXPECT_EQ(BoosterNumber(BoosterType::Shield), 2);
}

TEST_F(StageEnd, RevivalIsFreeOnceThenPaidOnceThenTheStageIsLost) {
  PassStages(3);
  server.Give("crystal", 60);
  Play(GamePlayMode::BossMode, 5);
  const int gold = Gold();
  // The bank is set full so that the lose screen has a reason to show its button, which is looked
  // for below.
  progress::PiggyBankFill::OfAccount() = {.current = 100, .max = 100};
  Die();
  Driver::Picture("save_me_free");
  EXPECT_FALSE(ui.Sees("SaveMe/Gems"));
  ui.Tap("SaveMe/Free");
  EXPECT_FALSE(Player::Instance()->IsDead());

  Die();
  Driver::Picture("save_me");
  // Read before the tap, as the offer closes with it. A revival costs 50 of the 60 gems, and the
  // second tap on the same spot must leave the other 10 alone.
  const engine::Vec2 price = Driver::PlaceOf(*Driver::Find("SaveMe/Gems"));
  ui.Tap("SaveMe/Gems");
  ui.TapAt(price);
  EXPECT_EQ(Gem(), 10);
  EXPECT_FALSE(Player::Instance()->IsDead());

  // The free and the paid revival are both used, so the third death has to settle the stage within
  // a second and without an offer.
  Die();
  // In these tests endLevelWin is 0 while the battle is undecided, 1 once it is won and 2 once it
  // is lost.
  ASSERT_TRUE(alone.Until([] { return InGameProgressManager::Instance()->endLevelWin == 2; }, 1));
  alone.Seconds(9);
  Driver::Picture("lose");
  EXPECT_TRUE(ui.Sees("Lose/Buttons/Piggy"));
  // No gold was raised in this battle, and the defeat still pays 1.
  EXPECT_EQ(Gold(), gold + 1);
  EXPECT_EQ(GameManager::Instance()->LoseStreak, 1);
  EXPECT_EQ(progress::PlayerLevelAndExpManager::GetCurrentExp(), 1);
  ASSERT_TRUE(Settle());
  ASSERT_EQ(server.Heard("as2").size(), 1u);
  EXPECT_NE(server.Heard("as2")[0].find(R"("s":0)"), std::string::npos);
}

TEST_F(StageEnd, WhatAFullPhoneRefusesIsSaidOverTheBattleToo) {
  // With the free revival marked as used, the offer shows its other ways, such as gems, from the
  // first death on.
  engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 1);
  server.Give("crystal", 60);
  Play(GamePlayMode::BossMode, 5);
  Die();
  const engine::LogCapture log;
  // Held in an optional so that the disk can be freed before the test ends. The music setting
  // written next is what meets the full disk.
  std::optional<FullDisk> full(std::in_place);
  engine::Prefs().Set("music", 1);
  ui.Seconds(0.5f);
  ui.Tap("SaveMe/Gems");
  EXPECT_TRUE(ToastSays(engine::Texts::Of("notice-no-room")));
  full.reset();  // the picture needs room too
  Driver::Picture("save_me_full_phone");
}

TEST_F(StageEnd, AWinWhoseEquipmentFillsThePhoneIsNotTalkedOverAndTheMapSaysSo) {
  PassStages(3);
  Play(GamePlayMode::Campaign, 4);
  const engine::LogCapture log;
  // Stays in force to the end of the test, so the map is loaded with the disk still full.
  const FullDisk full;
  Win();
  // Waits until the saving is really stuck; without this step the missing toast below would prove
  // nothing.
  ASSERT_TRUE(ui.Until([] { return engine::Files::Get().IsStuck(); }));
  ui.Seconds(0.5f);
  EXPECT_FALSE(ToastSays(engine::Texts::Of("notice-no-room")));
  game->Load("NEW_SelectLevel");
  EXPECT_TRUE(ui.WaitFor("Note/Ok"));
}

TEST_F(StageEnd, AVideoRevivesByHalfAndAnItemFully) {
  engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 1);
  const auto items = [] { return CurrencyDataSystem::GetCurrency(RewardItem::ReviveItem); };
  for (const auto& [button, share, itemsLeft] :
       {std::tuple{"SaveMe/Video", 0.5f, 1}, {"SaveMe/Item", 1.f, 0}}) {
    // Gives an item in the first round. The video leaves it alone, so the second round finds it
    // still there and spends it.
    if (items() == 0) CurrencyDataSystem::ChangeCurrency(RewardItem::ReviveItem, 1);
    Play(GamePlayMode::BossMode, 5);
    Die();
    // As long as an item for a revival is owned, the price in gems must not be shown.
    EXPECT_FALSE(ui.Sees("SaveMe/Gems"));
    Driver::Picture("save_me_item");
    ui.Tap(button);
    ASSERT_TRUE(alone.Until([] { return !Player::Instance()->IsDead(); }, 15)) << button;
    const PlayerHealth& health = *Player::Instance()->Health;
    EXPECT_NEAR(health.HealthCurrent() / health.HealthMax(), share, 0.02f);
    EXPECT_EQ(items(), itemsLeft);
  }
}

TEST_F(StageEnd, WhoeverTurnsAwayDuringTheVideoIsRevivedIntoAPause) {
  engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 1);
  Play(GamePlayMode::BossMode, 5);
  Die();
  ui.Tap("SaveMe/Video");
  // The focus is not given back in this test, so the ship revives while nobody is looking. The
  // battle has to wait in the pause menu instead of going on.
  engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Focus, .on = false});
  ASSERT_TRUE(alone.Until([] { return !Player::Instance()->IsDead(); }, 15));
  alone.Seconds(1);
  EXPECT_TRUE(engine::Time().Paused());
  EXPECT_TRUE(ui.Sees("Paused/Resume"));
}

TEST_F(StageEnd, AWinOnABrokenLineReachesTheServerOnce) {
  PassStages(2);
  for (const bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Play(GamePlayMode::Campaign, 3);
    const int gold = Gold();
    const size_t reports = ReportsHeard("as1");
    OnCollideResource().Raise(RewardItem::Gold, 100);
    GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
    // The line breaks about two seconds after the win, when the report may or may not have got
    // through. The checks below accept both.
    alone.Seconds(1.95f);
    WebSocketManager::Get().Cut();
    alone.Seconds(0.1f);
    const int paid = Gold();
    // At least the doubled 100. The second round wins stage 3 again, so no first bonus is counted
    // on here.
    EXPECT_GE(paid, gold + 200);
    if (restarts) KtSceneSystem::RestartGame();
    // Remembers that the win was in the list of unsent messages at some moment, since the list may
    // be empty again by the time it is compared.
    bool wasListed = TotalDataCachedMsg::HasMsgCached();
    ASSERT_TRUE(TickUntil([&] {
      wasListed = wasListed || TotalDataCachedMsg::HasMsgCached();
      return wasListed || ReportsHeard("as1") > reports;
    }));
    ASSERT_TRUE(GoOnline() && Settle());
    // A win takes one of two ways: heard as as1, or listed and sent with the next login, where it
    // is not heard as as1. So 1 + 0 and 0 + 1 are right, while 2 would be a win sent twice and 0 a
    // lost one.
    EXPECT_EQ(ReportsHeard("as1") - reports + wasListed, 1u);
    EXPECT_EQ(server.Number("gold"), paid);
  }
}

TEST_F(StageEnd, AStageIsWonFromTheLastKillOn) {
  PassStages(3);
  Play(GamePlayMode::Campaign, 4);
  const int gold = Gold();
  OnCollideResource().Raise(RewardItem::Gold, 100);
  CoinDropManager::Instance()->DropCoins(CoinDropItemType::SILVER, 10, {0, 5}, 1, {});  // still in the air
  // The win has begun but is not settled. Being called away, pressing Back and an offer of a
  // revival now follow in turn, and none of them may pause or undo it.
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  game->paused.Raise(true);
  ui.Back();
  GameEventManager::TriggerEvent(KtCommonDatas::ShowSaveMeUI);
  alone.Seconds(0.5f);
  EXPECT_FALSE(engine::Time().Paused());
  // The game ends before the win has run its course, so the next start has to find it on the disk
  // and settle it.
  Kill();
  SetUp();
  EXPECT_EQ(progress::LevelDataRuntime::MaxLevelNormal(), 5);
  // The 240 are twice 120: the 100 raised and 20 for the ten silver coins, which count although
  // they were still in the air.
  EXPECT_EQ(Gold(), gold + 240 + FirstBonus(4));
  EXPECT_EQ(ReportsHeard("as1"), 1u);
}

TEST_F(StageEnd, WhoeverIsCalledAwayAsHisShipDiesIsOfferedToReviveIt) {
  PassStages(5);
  Play(GamePlayMode::BossMode, 5);
  // No time passes before the pause, so it falls between the death and the offer. The offer must
  // still come once the game goes on.
  Player::Instance()->Die();
  game->paused.Raise(true);
  game->paused.Raise(false);
  EXPECT_TRUE(alone.WaitFor("SaveMe/Panel/Body/Free", 3));
}

TEST_F(StageEnd, NobodyLosesOrLeavesWhileTheLastBossExplodes) {
  PassStages(5);
  // The bomb is owned and also chosen for the battle, so its button exists and a tap on it could
  // spend it.
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 1);
  GameManager::Instance()->boosterUsingList = {BoosterType::Bomb};
  Play(GamePlayMode::BossMode, 5);
  const Ref<EnemyEntity> boss = KillBoss();
  // The next four steps would normally spend the bomb, pause the game, destroy the ship and slow
  // down time. While the boss explodes they must have no effect, as the checks after the next
  // second show.
  alone.TapAt(Driver::PlaceOf(*Driver::Find("Buttons/Bomb")));
  alone.TapAt(Driver::PlaceOf(*Driver::Find("PauseButton")));
  Ship()->TakeHit(1e6f);
  TimeControl::Instance()->RegisterTimeScale(boss.Get(), 0.4f);  // as a drone's sword does
  alone.Seconds(1);
  EXPECT_FALSE(engine::Time().Paused());
  EXPECT_EQ(engine::Time().scale.Now(), 1);
  EXPECT_EQ(BoosterDataSystem::BombNumber(), 1);
  EXPECT_FALSE(Ship()->IsDead());
  // Makes sure that the checks above ran before the win was settled; otherwise they would not
  // concern the explosion.
  EXPECT_EQ(InGameProgressManager::Instance()->endLevelWin, 0) << "it still explodes";
  EXPECT_TRUE(alone.Until([] { return InGameProgressManager::Instance()->endLevelWin == 1; }, 5));
}

TEST_F(StageEnd, WhoLeavesTheGameWhileTheLastBossExplodesHasWonWithItsLoot) {
  PassStages(5);
  for (const bool comesBack : {true, false}) {
    SCOPED_TRACE(comesBack);
    const int before = Gold();
    Play(GamePlayMode::BossMode, 5);
    KillBoss();
    alone.Seconds(0.5f);
    game->paused.Raise(true);
    // Read right after the game was sent to the background. The win and its loot have to be paid
    // by then, since the player may not come back, and neither way of going on may add to it.
    const int gold = Gold();
    EXPECT_GT(gold, before + 100);
    if (comesBack) {
      game->paused.Raise(false);
      EXPECT_TRUE(alone.WaitFor("spinEndGame/Free", 15)) << "which follows the result";
    } else {
      Kill();
      SetUp();
    }
    ASSERT_TRUE(Settle());
    EXPECT_EQ(Gold(), gold);
    // The count runs over both rounds, so one report per round makes 1 and then 2.
    EXPECT_EQ(ReportsHeard("as2"), comesBack ? 1u : 2u);
    EXPECT_NE(server.Heard("as2").back().find(R"("s":1,"e":0,"ke":0,"kb":1)"), std::string::npos)
        << server.Heard("as2").back();
  }
}

TEST_F(StageEnd, AGameThatCrashesWhileTheLastBossExplodesHasWonTheStage) {
  PassStages(5);
  size_t stages = 0;
  for (const bool isRevived : {false, true}) {
    SCOPED_TRACE(isRevived);
    Play(GamePlayMode::BossMode, 5);
    const int gold = Gold();
    OnCollideResource().Raise(RewardItem::Gold, 100);
    // In the second round the ship dies first and is revived for free while the boss explodes, and
    // the win must hold all the same.
    KillBoss(isRevived);
    if (isRevived) ui.Tap("SaveMe/Panel/Body/Free");
    alone.Seconds(0.5f);
    // Worked out before the kill, while the loot can still be read. The 200 are the 100 collected,
    // doubled by the win.
    const int won = 200 + GoldOfWin();
    ++stages;
    // The first start settles the win. The second one shows that it is not paid or reported again.
    for (int starts = 0; starts < 2; ++starts) {
      Kill();
      SetUp();
      EXPECT_EQ(Gold(), gold + won);
      EXPECT_EQ(progress::BossModeManager::GetBossModePlayable(0), 1);
      ASSERT_EQ(ReportsHeard("as2"), stages);
      EXPECT_NE(server.Heard("as2").back().find(R"("s":1,"e":0,"ke":0,"kb":1)"), std::string::npos);
    }
  }
}

TEST_F(StageEnd, AWinThatAKillCutShortIsPaidOnceThoughTheNextBattleBeginsBeforeTheLogin) {
  // A row describes the second battle, which follows a first one whose win was cut short by a
  // kill. The flags tell whether it is won, whether the login ends during its explosion and
  // whether the game is killed once more.
  const struct {
    const char* next;
    bool isWon, endsAfterLogin, isKilled;
  } cases[] = {{"is lost before the login ends", false, false, false},
               {"explodes its boss as the login ends", true, true, false},
               {"explodes its boss as the login ends, and is killed", true, true, true},
               {"is killed too, before the login ends", true, false, true}};
  PassStages(5);
  size_t stages = 0;
  for (const auto& [next, isWon, endsAfterLogin, isKilled] : cases) {
    SCOPED_TRACE(next);
    int gold = Gold();
    // Adds the win to the expected balance half a second after the kill, while the loot is still
    // held. It does not matter which later start pays it.
    const auto explodeBoss = [&] {
      Play(GamePlayMode::BossMode, 5);
      KillBoss();
      alone.Seconds(0.5f);
      gold += GoldOfWin();
    };
    explodeBoss();
    Kill();
    // Starts without logging in, so the next battle begins while the first win is still open.
    StartWholeApp(*game);
    if (isWon) {
      explodeBoss();
    } else {
      Play(GamePlayMode::BossMode, 5);
      Die();  // too early for a revival
      // This defeat pays 1, as nothing was raised in the battle.
      ++gold;
    }
    if (endsAfterLogin) {
      ASSERT_TRUE(GoOnline());
      // The login has to end while the boss still explodes; otherwise this row would test an
      // ordinary win.
      ASSERT_EQ(InGameProgressManager::Instance()->endLevelWin, 0);
    }
    if (isKilled) {
      Kill();
      StartWholeApp(*game);
    } else {
      ASSERT_TRUE(alone.Until([] { return InGameProgressManager::Instance()->endLevelWin != 0; }, 8));
    }
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(Gold(), gold);
    EXPECT_EQ(server.Number("gold"), gold);
    // Both battles have to be reported once. The addition inside the check is carried out once, so
    // stages is also right for the next row.
    EXPECT_EQ(ReportsHeard("as2"), stages += 2);
  }
}

TEST_F(StageEnd, AVictoryThatTheNextStartSettlesCountsForItsAchievements) {
  PassStages(4);
  Play(GamePlayMode::Campaign, 5);
  // Just the death of the last boss is announced, and the game is killed at once. The win
  // therefore has to be settled by the start in SetUp.
  GameEventManager::TriggerEvent(KtCommonDatas::LastBossDied);
  Kill();
  SetUp();
  EXPECT_EQ(progress::LevelDataRuntime::MaxLevelNormal(), 6);
  constexpr int kStagePassed = 0, kVictories = 4;
  const auto achievements = Await(Ask(protocol::ReadAchievement{}))->arr;
  // The first four stages were passed without a battle, so the stage count reads 5 while a single
  // victory is counted.
  EXPECT_EQ(achievements.at(kStagePassed).c, 5);
  EXPECT_EQ(achievements.at(kVictories).c, 1);
}

TEST_F(StageEnd, AKilledGameKeepsTheKillsOfItsBattle) {
  constexpr int kAliens = 6;
  // A row is a moment at which a battle ends or moves on, with the event that brings it about. The
  // kill made before it has to be saved by then.
  const struct {
    const char* when;
    GamePlayMode mode;
    std::function<void()> comes;
  } cases[] = {
      {"a run's next turn", GamePlayMode::Chapter,
       [] { EnemyManager::Instance()->onEnterDurationActions.Raise(); }},
      {"a run's defeat", GamePlayMode::Chapter, [] { Player::Instance()->Die(); }},
      {"a stage is given up", GamePlayMode::Campaign, [&] { game->Load("NEW_SelectLevel"); }},
      {"a station is held", GamePlayMode::ProtectStation,
       [] { GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin); }},
      {"a station's defender is shot down", GamePlayMode::ProtectStation, [] { Player::Instance()->Die(); }},
      {"a match's result", GamePlayMode::PVP, [] { pvp::MatchNews().ended.Raise(false); }},
  };
  int killed = 0;
  for (const auto& battle : cases) {
    Play(battle.mode, 1);
    Slain enemy;
    AnnounceKill(enemy, {});
    // The game is killed a tenth of a second after this, so the row's event has to be what saves
    // the kill.
    battle.comes();
    ui.Seconds(0.1f);  // the server hears of it once it is on the disk
    Kill();
    SetUp();
    // One kill is added per row and the account lives on through the restarts, so the count goes
    // up by one from row to row.
    EXPECT_EQ(liveops::AchievementManager::GetAchievementPassValue(kAliens), ++killed) << battle.when;
  }
}

TEST_F(StageEnd, AWinIsOnTheDiskAtOnce) {
  Play(GamePlayMode::Campaign, 1);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  const int gold = Gold();
  // No time passes since the event, so the win must have been written while the event was handled.
  // SetUp does not follow, and the account is read before a new start could settle anything.
  Kill();
  EXPECT_EQ(DataManager::GetDataInt("pL1"), 1);
  EXPECT_EQ(Gold(), gold);
}

TEST_F(StageEnd, AProtectedStationIsOnTheDiskAtOnce) {
  // Reports still waiting from the login would be counted below too, so they are sent first.
  ASSERT_TRUE(Settle());
  Play(GamePlayMode::ProtectStation, 1);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  Kill();
  // The report is not sent yet but already waits among the saved changes, from where a later login
  // can deliver it.
  EXPECT_EQ(AccountData::Now().changes.reports.size(), 1u);
}

TEST_F(StageEnd, ThePauseSwitchesAndLeavesWithNothingRecorded) {
  PassStages(3);
  Play(GamePlayMode::Campaign, 4);
  const int gold = Gold();
  OnCollideResource().Raise(RewardItem::Gold, 100);
  ASSERT_TRUE(alone.WaitFor("PauseButton"));
  ui.Tap("PauseButton");
  ui.Tap("Paused/Resume");
  alone.Seconds(1);
  engine::SceneObject& panel = *Driver::Find("Paused/Panel");
  // The centre less half the height is the panel's nearer edge. A panel 600 high would need its
  // centre at 1579 or beyond, so it no longer covers the countdown.
  EXPECT_GE(Driver::PlaceOf(panel).y - panel.Get<engine::Frame>()->Height() / 2, 1279) << "3, 2, 1";
  // Back is pressed while the countdown still runs and has to bring the pause menu again, on which
  // the next taps depend.
  ui.Back();
  alone.Seconds(1);
  ui.Tap("Paused/Sound/Lever");
  ui.Tap("Paused/Music/Lever");
  EXPECT_FALSE(SoundManager::GetSoundPref() || SoundManager::GetMusicPref());
  ui.Tap("Paused/Home");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  EXPECT_TRUE(alone.Until([] { return !engine::Time().Paused(); }, 0.5f));
  // Leaving through the pause menu drops the 100 gold collected and does not count as a defeat.
  EXPECT_EQ(Gold(), gold);
  EXPECT_EQ(GameManager::Instance()->LoseStreak, 0);
  EXPECT_TRUE(AccountData::Now().numbers.Has("FTSM"));

  Play(GamePlayMode::Campaign, 4);
  // The account is closed and forgotten in the middle of a battle, so the scene change ends that
  // battle under a new account. What leaving had recorded in the old one must not appear in the
  // new one.
  AccountData::Close();
  AccountData::Now().Forget();  // the next one is new
  game->Load("Empty");
  alone.Seconds(1);
  EXPECT_FALSE(AccountData::Now().numbers.Has("FTSM"));
}

TEST_F(StageEnd, TheThirdLossInARowBringsAdvice) {
  PassStages(3);
  ships::UpgradeSceneManager::Get().Reset();  // the hangar has been visited
  // Two losses are set by hand, so the defeat below is the third.
  GameManager::Instance()->LoseStreak = 2;
  Play(GamePlayMode::Campaign, 4);
  Die();  // too early for a revival
  ASSERT_TRUE(alone.WaitFor("Lose/Next", 10));
  EXPECT_TRUE(ui.Find("Lose/Upgrade/Hand") && progress::TutorialManager::FirstLose())
      << "the first loss's hint";
  EXPECT_EQ(ships::UpgradeSceneManager::Get().Tab, ships::Tab::Spaceship);
  ui.Tap("Lose/Next");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  alone.Seconds(1.5f);
  Driver::Picture("lose_streak");
  ui.Tap("Body/Challenges");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(campaign::BottomSelectUI::Instance()->currentGroup,
            campaign::BottomSelectUI::Group::DailyChallenge);

  // The streak is set to three again and the map loaded anew, so that the advice returns and its
  // other button can be tried.
  GameManager::Instance()->LoseStreak = 3;
  game->Load("NEW_SelectLevel");
  alone.Seconds(1.5f);
  ui.Tap("Body/UpgradeShip");
  ASSERT_TRUE(Reaches(SceneName::Upgrade));
  // Back is locked while the hangar opens, so a press before this point could be lost.
  ASSERT_TRUE(alone.Until([] { return !BackSystem::Instance()->isLock(); }, 10));
  ui.Back();
  EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel)) << "the fleet has no home yet";
}

TEST_F(StageEnd, SkippingTheTutorialAsksFirst) {
  Play(GamePlayMode::Tutorial, 1);
  TutorialGameplayController::Instance()->btnSkipTut->SetActive(true);
  // Puts the tutorial into the pause of a hint by hand, without playing up to one. Back has to
  // close the question and lift this pause as well, so the time scale must return to 1.
  TutorialGameplayController::Instance()->SetPause(true);
  ui.Tap("Hints/Skip");
  alone.Seconds(1);
  EXPECT_TRUE(engine::Time().Paused());
  ui.Back();
  alone.Seconds(1);
  EXPECT_EQ(engine::Time().scale.Now(), 1) << "the hint's slow motion is over too";
  ui.Tap("Hints/Skip");
  alone.Seconds(1);
  ui.Tap("Yes");
  EXPECT_TRUE(alone.Until(progress::TutorialManager::IsFinished));
}

TEST_F(StageEnd, NeitherASteeringThumbNorAPhoneCallGivesUpARevival) {
  const char* giveUp = "SaveMe/Panel/Body/GiveUp";
  for (const auto& [mode, level] : {std::pair(GamePlayMode::BossMode, 5), {GamePlayMode::Chapter, 1}}) {
    Play(mode, level);
    Player::Instance()->Die();
    // Ten taps 0.07 seconds apart fall into about the first 0.7 seconds after the death, as from a
    // thumb that was still steering. They go to the button's place and must not count as giving
    // up.
    for (int taps = 0; taps < 10; ++taps) {
      alone.TapAt(Driver::PlaceOf(*Driver::Find(giveUp)));
      alone.Seconds(0.07f);
    }
    ASSERT_TRUE(alone.WaitFor(giveUp, 1)) << engine::NameOf(mode);
    game->paused.Raise(true);
    // Twelve seconds are more than the eight in which the offer runs out in the test of the
    // countdown, so the countdown has to stand still during the call.
    alone.Seconds(12);
    game->paused.Raise(false);
    ASSERT_TRUE(alone.WaitFor(giveUp, 1)) << engine::NameOf(mode);
    // A tap that comes later is meant, and it does close the offer.
    ui.Tap(giveUp);
    alone.Seconds(1);
    EXPECT_FALSE(Driver::Sees(giveUp)) << engine::NameOf(mode);
  }
}

TEST_F(StageEnd, WhatADeadShipHasEarnedIsPaidAndReportedOnceHoweverThePlayerAnswersTheOffer) {
  const struct {
    const char* answer;
    int kills;  // how often the game is killed in front of the offer
    int part;   // of a drone, which the boss drops
    bool revives = false, wins = false;
  } cases[] = {{"closes the game", 1, 0},
               {"closes it twice", 2, 1},
               {"revives and gives up", 0, 2, true},
               {"revives and wins", 0, 0, true, true}};
  const auto collect = [](int gold, int gems) {
    OnCollideResource().Raise(RewardItem::Gold, gold);
    OnCollideResource().Raise(RewardItem::Gem, gems);
  };
  const auto stonesToday = [] {
    return DataManager::GetDataInt(InfiniteStoneDropManager::KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY);
  };
  constexpr int kAliens = 6;  // an achievement
  const auto owned = [&] {
    return std::array{Gem(), CurrencyDataSystem::GetStone(3), CurrencyDataSystem::GetRecipe(ItemType::Armor),
                      stonesToday(), liveops::AchievementManager::GetAchievementPassValue(kAliens)};
  };
  PassStages(5);
  progress::BossModeManager::SetBossModePlayable(0, 3);  // its first wins have brought their gems
  size_t stages = 0;
  for (const auto& [answer, kills, part, revives, wins] : cases) {
    SCOPED_TRACE(answer);
    // The free revival is given back for the round, because a round before may have used it.
    engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 0);
    const int gold = Gold();
    auto expected = owned();
    // One more is expected of whatever owned lists, and the gems then get the rest: 1 + 6 for the
    // 7 collected before the death, or 1 + 8 when 2 more follow the revival.
    for (int& one : expected) ++one;
    expected[0] += revives ? 8 : 6;
    Play(GamePlayMode::BossMode, 5);
    collect(100, 7);
    deeds::Raise(deeds::EnemyKilled{});
    InfiniteStoneDropManager::Instance()->DropStone(ShipPosition(), 2, true);
    ItemdropOnGamePlayManager::Instance()->DropRecipe(RecipeType::Armor);
    drones::PlayerDroneGameplayManager::Instance()->droneIndexCollectedCurrentLevel = 2;
    drones::PlayerDroneGameplayManager::Instance()->partIndexCollectedCurrentLevel = part;
    alone.Seconds(1);
    Die();
    // The first restart finds a dead ship and an unanswered offer and has to settle the defeat. A
    // second one must not pay it again.
    for (int kill = 0; kill < kills; ++kill) {
      Kill();
      StartWholeApp(*game);
      ASSERT_TRUE(GoOnline());
    }
    if (revives) {
      ui.Tap("SaveMe/Panel/Body/Free");
      // Collected after the revival, so the end has to pay both parts together and not the later
      // one alone.
      collect(50, 2);
      alone.Seconds(4);
    }
    if (revives && !wins) {
      Die();
      ui.Tap("SaveMe/Panel/Body/GiveUp");
      EXPECT_TRUE(alone.Until([] { return InGameProgressManager::Instance()->endLevelWin == 2; }, 5));
    }
    if (wins) Win();
    ASSERT_TRUE(Settle());
    EXPECT_EQ(owned(), expected);
    EXPECT_TRUE(drones::PlayerDroneDataManager::Instance()->IsDronePartCollected(2, part));
    // A defeat pays the collected gold undoubled: 100, or 100 + 50 after a revival. The won round
    // has other gold too and is left out here.
    if (!wins) EXPECT_EQ(Gold() - gold, revives ? 150 : 100);
    EXPECT_EQ(server.Number("gold"), Gold());
    EXPECT_EQ(server.Number("crystal"), Gem());
    EXPECT_EQ(ReportsHeard("as2"), ++stages);
  }
}

TEST_F(StageEnd, TheCountdownStandsUnderTheShopAndThenLoses) {
  engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 1);
  Play(GamePlayMode::BossMode, 5);
  Die();
  // No gems were given in this test, so the tap on the price opens the shop over the offer.
  ui.Tap("SaveMe/Gems");
  // Nine seconds under the shop must leave the stage undecided. After Back, eight seconds are
  // enough for the countdown to end in a defeat.
  alone.Seconds(9);
  EXPECT_EQ(InGameProgressManager::Instance()->endLevelWin, 0);
  ui.Back();
  alone.Seconds(8);
  EXPECT_EQ(InGameProgressManager::Instance()->endLevelWin, 2);
}

TEST_F(StageEnd, AConnectionThatDiedUnnoticedIsReplacedForTheOffers) {
  PassStages(2);
  Play(GamePlayMode::Campaign, 3);
  // Held to the end of the test, so that the ship outlives the 45 seconds below.
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  server.Behave({.drop = 1});
  alone.Seconds(45);
  // The state under test: the login still counts as online although its connection is no longer
  // ready.
  ASSERT_TRUE(Login::Get().IsOnline() && !WebSocketManager::Get().ConnectReady());
  OnCollideResource().Raise(RewardItem::Gold, 100);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  // The win has to start a new login by itself. The server answers again from the next line on,
  // and the offer of doubling can then appear.
  ASSERT_TRUE(alone.Until([] { return Login::Get().Busy(); }, 10));
  server.Behave({});
  EXPECT_TRUE(ui.WaitFor("Win/Double", 12));
}

TEST_F(StageEnd, AnOfflineWinIsPaidAtOnceAndArrivesLater) {
  PassStages(2);
  // Brings the account close enough to level 2 that this win reaches it.
  server.Give("Exp", 29);
  GoOffline();
  Play(GamePlayMode::Campaign, 3);
  const int gems = Gem();
  OnCollideResource().Raise(RewardItem::Gold, 500);
  drones::PlayerDroneGameplayManager::Instance()->droneIndexCollectedCurrentLevel = 2;
  drones::PlayerDroneGameplayManager::Instance()->partIndexCollectedCurrentLevel = 1;
  Win();
  EXPECT_EQ(progress::PlayerLevelAndExpManager::GetCurrentLevel(), 2);
  EXPECT_GE(Gem(), gems + 10);  // the new level's reward, before the bar shows it
  ASSERT_EQ(TotalDataCachedMsg::GetMsgList().size(), 1u);
  // The message for the server holds the 500 gold doubled plus the stage's first bonus.
  EXPECT_EQ(TotalDataCachedMsg::GetMsgList()[0].goldCollect, 1000 + FirstBonus(3));
  alone.Seconds(6);
  Driver::Picture("level_up");
  ui.Back();
  ASSERT_TRUE(alone.WaitFor("Win/Next"));
  EXPECT_FALSE(ui.Sees("Win/Double"));
  ui.Tap("Win/Next");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));

  // The win was paid while offline, so the login that delivers it must leave the balance as it is
  // here.
  const int gold = Gold();
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(Settle());
  EXPECT_FALSE(TotalDataCachedMsg::HasMsgCached());
  EXPECT_EQ(Gold(), gold);
  EXPECT_TRUE(drones::PlayerDroneDataManager::Instance()->IsDronePartCollected(2, 1));
  EXPECT_EQ(progress::LevelDataRuntime::MaxLevelNormal(), 4);
}

TEST_F(StageEnd, EquipmentWonOfflineArrivesOnce) {
  const auto onServer = [this] { return server.Kept<standin::Inventory>().items.size(); };
  // Going offline first forces a full login, in which waiting wins are sent and the inventory is
  // compared.
  const auto logInAgain = [] {
    GoOffline();
    return GoOnline() && Settle();
  };
  PassStages(3);
  GoOffline();
  Play(GamePlayMode::Campaign, 4);
  Win();
  alone.Seconds(6);
  Driver::Picture("win_offline_weapon");
  // The first login delivers the weapon, and the second shows that it is not delivered again. Both
  // sides have to hold one item afterwards.
  ASSERT_TRUE(logInAgain() && logInAgain());
  EXPECT_EQ(onServer(), 1u);
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), 1u);
}

TEST_F(StageEnd, TheFirstWinOfStageFourLeadsIntoTheHangar) {
  PassStages(3);
  Play(GamePlayMode::Campaign, 4);
  alone.Seconds(4);
  // Two drags of 340 to the right take the ship to the edge and the camera with it. With the
  // camera in the middle, the comparison of the two views below could pass without proving
  // anything.
  for (int drags = 0; drags < 2; ++drags) ui.Drag({360, 300}, {700, 300});
  alone.Seconds(2);
  ASSERT_GT(engine::Camera::Main()->object->WorldPosition().x, 1) << "it follows the ship to the edge";
  Win();
  ASSERT_TRUE(Settle());
  alone.Seconds(6);
  Driver::Picture("win_leads_on");
  EXPECT_FALSE(ui.Sees("Win/Next"));
  const engine::Canvas& lesson = *ui.Find("KtTutCanvas")->Get<engine::Canvas>();
  // The main camera is the answer unless another one lists the lesson's sorting layer among those
  // it shows.
  const engine::Camera* drawnBy = engine::Camera::Main();
  for (const engine::Camera* camera : engine::Objects().FindAll<engine::Camera>())
    if (std::ranges::count(camera->shows, lesson.sortingLayer)) drawnBy = camera;
  EXPECT_EQ(lesson.View().Center().x, drawnBy->View().Center().x)
      << "else the lit button lies beside its place";
  ui.Tap("Upgrade");
  EXPECT_TRUE(Reaches(SceneName::Upgrade));
}

TEST_F(StageEnd, TheHangarsLessonAndTheShipOutlastAGameThatEndsOnTheWinScreen) {
  // The kill comes when the server has heard of the win but the player has not left the result.
  // What the result would have led to must therefore be remembered beyond the end of the game.
  const auto winAndKill = [this](int stage) {
    PassStages(stage - 1);
    Play(GamePlayMode::Campaign, stage);
    Win();
    ASSERT_TRUE(Settle());
    Kill();
    SetUp();
  };
  server.Give("gold", 5000);
  winAndKill(4);
  game->Load("Upgrade");
  ASSERT_TRUE(ui.Until([] { return Driver::Find("KtTutCanvas/UpgradeShip"); }, 8));

  winAndKill(10);
  game->Load("NEW_SelectLevel");
  ASSERT_TRUE(ui.Until([] { return Driver::Find("unlockedNewShipEndGame"); }, 8));
  ui.Seconds(2);
  ui.Tap("unlockedNewShipEndGame/Close");
  ui.Seconds(5);
  // After the dialog was closed, five more seconds on the map must not bring it back.
  EXPECT_FALSE(Driver::Find("unlockedNewShipEndGame")) << "once";
}

TEST_F(StageEnd, TheFirstBossBringsASpinAndAShip) {
  PassStages(4);
  Play(GamePlayMode::Campaign, 5);
  OnCollideResource().Raise(RewardItem::Gold, 500);
  Win();
  alone.Seconds(6);
  EXPECT_FALSE(ui.Sees("Win/Next"));  // the spin is waited for
  ui.Tap("spinEndGame/Free");
  ASSERT_TRUE(alone.Until([] { return Driver::Find("dialogreward"); }, 8));
  // The reward stays open for six seconds. The spin must be gone by then and the result must not
  // have come, since it waits until Back closes the reward.
  alone.Seconds(6);
  EXPECT_FALSE(Driver::Find("spinEndGame") || Driver::Find("Win/Summary"));  // and so is its reward
  ui.Back();
  ASSERT_TRUE(alone.WaitFor("Win/Next", 6));
  EXPECT_FALSE(ui.Sees("Win/Double"));
  ui.Tap("Win/Next");
  ui.Seconds(2);
  ui.Back();  // closes the new ship's dialog
  EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  EXPECT_TRUE(ShipDataManager::GetShipUnlock(ShipIndex(1)));
}

TEST_F(StageEnd, AWonShipIsOwnedAtOnceAndUnveiledWhicheverWayThePlayerTakes) {
  server.Give("SEGC", 0);  // no spin
  // Two stages that bring a ship, left by two different buttons; the new ship has to be shown
  // before either of them leads on.
  for (const auto& [stage, ship, button, scene] :
       {std::tuple(5, ShipIndex(1), "Buttons/Home", SceneName::Home),
        {10, ShipIndex(2), "Buttons/Upgrade", SceneName::Upgrade}}) {
    PassStages(stage - 1);
    Play(GamePlayMode::Campaign, stage);
    Win();
    EXPECT_TRUE(ShipDataManager::GetShipUnlock(ship)) << "also if the game is killed now";
    ASSERT_TRUE(alone.WaitFor("Win/Next", 8));
    alone.Seconds(1);
    Driver::Picture("won_ship" + std::to_string(stage));
    const engine::Vec2 place = Driver::PlaceOf(*Driver::Find(button));
    // The second tap lands where the button was and must not open the dialog again, so a single
    // popup is alive below.
    for (int tap = 0; tap < 2; ++tap) ui.TapAt(place);
    ASSERT_TRUE(ui.Until([] { return Driver::Find("unlockedNewShipEndGame"); }, 2));
    ui.Seconds(2);
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);
    Driver::Picture("new_ship" + std::to_string(stage));
    ui.Tap("unlockedNewShipEndGame/Close");
    EXPECT_TRUE(Reaches(scene));
  }
}

TEST_F(StageEnd, StageTenHandsOverAMissingShipAndAsksForARating) {
  // Stage 10 already counts as passed here, but its ship was not handed over, so winning the stage
  // again has to make up for it.
  PassStages(10);
  server.Give("SEGC", 0);  // no spin
  Play(GamePlayMode::Campaign, 10);
  Win();
  ASSERT_TRUE(alone.WaitFor("Win/Next", 8));
  ui.Tap("Win/Next");
  // The dialogs come one after the other, and the scene must not change before Back has closed
  // both.
  for (const char* dialog : {"new_ship", "rate"}) {
    ui.Seconds(2);
    Driver::Picture(dialog);
    ASSERT_TRUE(KtSceneSystem::IsScene(SceneName::NEW_Gameplay)) << dialog;
    ui.Back();
  }
  EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  EXPECT_TRUE(ShipDataManager::GetShipUnlock(ShipIndex(2)));
}

TEST_F(StageEnd, ALostTutorialShowsNoEmptyBox) {
  // The second defeat pays nothing, so the box for what was collected has to be missing then.
  for (const bool isPaid : {true, false}) {  // only the first one is
    Play(GamePlayMode::Tutorial, 1);
    Die();
    ASSERT_TRUE(alone.WaitFor("Lose/Next", 10));
    Driver::Picture(isPaid ? "tutorial_lost" : "tutorial_lost_again");
    EXPECT_EQ(ui.Sees("Lose/Collected"), isPaid);
  }
}

TEST_F(StageEnd, WhatOnlyTheVideoHasBroughtIsShownAsCollected) {
  PassStages(4);
  for (const auto& [kind, prize] :
       {std::pair(DailyChallengeType::Gold, "Collected/Gold"), {DailyChallengeType::Gem, "Collected/Gem"}}) {
    GameManager::Instance()->dailyChallengeType = kind;
    Play(GamePlayMode::DailyChallenge, 1);
    Die();
    ui.Back();  // no revival
    // Emptied before the lose screen opens, so the box is hidden at first and what it shows later
    // was brought by the video.
    InGameProgressManager::Instance()->result.allResourcesEarned.clear();
    ASSERT_TRUE(alone.WaitFor("Lose/Double", 15));
    EXPECT_FALSE(ui.Sees("Lose/Collected"));
    ui.Tap("Lose/Double");
    EXPECT_TRUE(ui.WaitFor(prize, 8));
    Driver::Picture("challenge_lost_video");
  }
}

TEST_F(StageEnd, TheTutorialWaitsForATouchPaysOnceAndLeadsToTheMap) {
  int gold = Gold();  // with the coins that the ship happens to collect
  // Adds what the ship picks up to the expected balance. The tutorial pays this once, not doubled,
  // with 1,000 on top.
  OnCollideResource().Add(&server, [&](RewardItem, int amount) { gold += amount; });
  // A difficulty left over from another mode, which the way into the tutorial has to set back to
  // NORMAL.
  GameManager::Instance()->trialModePlay = TrialModePlay::CRAZY;  // of a chapter trial
  WaitScene::Instance()->LoadNextScene();
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay));
  EXPECT_EQ(GameManager::Instance()->trialModePlay, TrialModePlay::NORMAL);
  alone.Seconds(9);
  Driver::Picture("tutorial_move");
  // Nine seconds without a touch must not bring enemies; the drag below is what starts them.
  EXPECT_FALSE(EnemyManager::Instance()->IsReadyToPlay());
  EXPECT_FALSE(ui.Sees("PauseButton"));
  ui.Drag({360, 200}, {400, 240});
  EXPECT_TRUE(alone.Until([] { return EnemyManager::Instance()->IsReadyToPlay(); }));

  DropBonusManager::Instance()->DropItem(DropBoosterType::Healing, {-2.5f, 4, 0}, 100);
  alone.Seconds(2.5f);
  EXPECT_EQ(ui.TextOf("Adviser"), "Collect To Heal");
  Driver::Picture("tutorial_heal");
  alone.Seconds(5);
  TutorialBossBeaten().Raise();
  alone.Seconds(1);
  Driver::Picture("tutorial_boss");
  alone.Seconds(5);
  Win();
  ASSERT_TRUE(alone.WaitFor("Win/Next"));
  Driver::Picture("tutorial_end");
  EXPECT_EQ(Gold(), gold + 1000);
  ui.Tap("Win/Next");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  alone.Seconds(0.5f);

  // A second pass through the tutorial must not pay the 1,000 again, so the same sum is expected
  // at the end.
  Play(GamePlayMode::Tutorial, 1);
  Win();
  EXPECT_EQ(progress::TutorialManager::FirstLose(), 0) << "its hand is not the first loss's hint";
  EXPECT_EQ(Gold(), gold + 1000);
}

}  // namespace
}  // namespace game
