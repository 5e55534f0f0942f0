/*
 * Plays a run from outside: the tests raise game events, tap the screens as a player would, let
 * ticks pass, and then read the run's state, the ship and the wallet. The fixture sets up the
 * engine's parts and the ship, then clones the run and its screens from their templates, and only
 * after that asks for the run's manager. Nearly all of them count on 60 ticks a second, so waits
 * are chosen a little before or after the moment at which something changes. The last test needs
 * no run and checks the arithmetic of the buffs alone.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/platform/ads.h"
#include "engine/ui/button.h"
#include "engine/value/log.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/run/drop_survivor_exp_manager.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/gameplay_survivor_stats_and_buffs.h"
#include "game/battle/survivor/screens/chapter_save_me_ui.h"
#include "game/core/game_event_manager.h"
#include "game/data/deeds.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "tests/game/battle/slain.h"
#include "tests/game/battle/test_ship.h"
#include "tests/game/driver.h"

using namespace game;
using engine::Clone;
using engine::Templates;

namespace {

// Counts the raises of one event.
struct Ear : engine::Component {
  int heard = 0;
  void Hear() { ++heard; }
  // Hears only what is raised after this call, so it has to be made before the event in question.
  static Ear& For(const char* name) {
    Ear& ear = engine::MakeObject("ear").Add<Ear>();
    GameEventManager::StartListening(name, &ear, &Ear::Hear);
    return ear;
  }
};
DESCRIBE(Ear);

// Members are built in the order in which they stand here. The engine's parts must come before
// what uses them, and run last, since the manager's instance comes with the clone of battle/run.
struct RunTest : testing::Test {
  engine::Game game;
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  engine::Screen& screen = game.Add<engine::Screen>();
  engine::Touches& touches = game.Add<engine::Touches>();
  Driver player{game};
  TestShip& ship = MakeShip();
  engine::SceneObject &screens = Clone(Templates::Get().Read("battle/run")),
                      &ui = Clone(Templates::Get().Read("battle/screens"));
  ChapterGameplayManager& run = *ChapterGameplayManager::Instance();

  void RunTicks(float seconds) { game.Run(static_cast<int>(seconds * 60)); }
  // Raises the event by itself, as setting the health to 0 is not a hit that would announce the
  // death.
  void Kill() { ship.health = 0, GameEventManager::TriggerEvent(EventString::ShowSaveMeUI); }
};

TEST_F(RunTest, ABossPaysWhenItExplodesAndGivesNoExperience) {
  Slain boss;
  AnnounceKill(boss, {});
  EXPECT_EQ(run.Gold, 0);
  AnnounceBossExplosion(boss, {});
  // The gold was still 0 after the kill, so all 200 come from the explosion. The enemy counts once
  // although two things were announced.
  EXPECT_EQ(run.Gold, 200);
  EXPECT_EQ(run.EnemyKilled, 1);
  EXPECT_EQ(run.Exp, 0);
}

TEST_F(RunTest, TheClockRunsFromTheFirstWaveOnAndStandsInBossFights) {
  RunTicks(2);
  EXPECT_EQ(run.Time, 0);
  GameEventManager::TriggerEvent(EventString::StartTurn);
  // The extra tenth keeps the wait clear of the edge of a second. After the boss fight it makes
  // 3.1 + 1.1 = 4.2 seconds, which shows as 4.
  RunTicks(3.1f);
  EXPECT_EQ(run.Time, 3);
  engine::Token boss = ControlTime().Ask();
  RunTicks(2);
  EXPECT_EQ(run.Time, 3);
  boss.End();
  RunTicks(1.1f);
  EXPECT_EQ(run.Time, 4);
}

TEST_F(RunTest, OneGainBringsOneLevel) {
  Ear& levels = Ear::For(EventString::LevelUp);
  // Enough for two levels at once, yet only one is given. The next gain, though it is just 1,
  // brings the second, and the one after that changes nothing.
  GameEventManager::TriggerIntEvent(EventString::Experience, run.ExpSo->Threshold(2) + 1);
  EXPECT_EQ(run.Level, 2);
  GameEventManager::TriggerIntEvent(EventString::Experience, 1);
  EXPECT_EQ(run.Level, 3);
  GameEventManager::TriggerIntEvent(EventString::Experience, 1);
  EXPECT_EQ(run.Level, 3);
  EXPECT_EQ(levels.heard, 2);
}

TEST_F(RunTest, ABonusOnSmallGainsAddsUp) {
  auto& stats = *GameplaySurvivorStatsAndBuffs::Instance();
  const auto bonus = [](float percent) {
    return std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "", percent);
  };
  stats.GoldCollectModifier.ApplyBuff(bonus(20));
  stats.ExpGainModifier.ApplyBuff(bonus(24));
  for (int kill = 0; kill < 10; ++kill) {
    GameEventManager::TriggerIntEvent(EventString::Gold, 1);
    GameEventManager::TriggerIntEvent(EventString::Experience, 10);
  }
  // Each kill is worth 1.2 gold and 12.4 experience. Cut to whole numbers every time, ten kills
  // would give 10 and 120. With the fractions kept they give 12 and 124.
  EXPECT_EQ(run.Gold, 12);
  EXPECT_EQ(run.DictRewardCollected[NewCurrency::Gold], 12);
  EXPECT_EQ(run.Exp, 124);
}

TEST_F(RunTest, ASmallShipHealsItsWholeShareOverTime) {
  auto& stats = *GameplaySurvivorStatsAndBuffs::Instance();
  const auto is = [](float value) {
    return std::make_shared<SimpleBuffSource>(BuffModifierType::ORIGIN, "", value);
  };
  ship.healthMax = 150, ship.health = 100;
  stats.RegenRatioBaseHPAmount.ApplyBuff(is(1));
  stats.RegenRatioBaseHPInterval.ApplyBuff(is(5));
  RunTicks(19);
  // One percent of 150 is 1.5, and four such portions make the 6. Rounded to whole points, each
  // would give 1 or 2 and the sum would be 4 or 8.
  EXPECT_FLOAT_EQ(ship.health, 106);
}

TEST_F(RunTest, TheEdgeOfTheScreenCutsNoGainOff) {
  engine::MakeObject("camera").Add<engine::Camera>();
  // The ship stands 0.2 units from either edge, so a text centred on it would stick out. The
  // screen reaches from -3.6 to 3.6.
  for (const float x : {-3.4f, 3.4f}) {
    ship.object->SetWorldPosition({x, -4});
    GameEventManager::TriggerEvent(EventString::LevelUp);
    GameEventManager::TriggerEvent(EventString::TakenExpBooster);
    RunTicks(0.2f);
    for (const char* gain : {"LevelUp/Banner", "LevelUp/PlusExp"}) {
      const engine::Label& text = *screens.Find(gain)->Get<engine::Label>();
      ASSERT_TRUE(text.Awake()) << gain;
      EXPECT_GE(text.Bounds().x, -3.6f) << gain;
      EXPECT_LE(text.Bounds().Max().x, 3.6f) << gain;
    }
  }
}

TEST_F(RunTest, PiecesOfExperienceComeAFewATickUpToALimitAndEndAtTheCharacter) {
  MakePlayArea();
  auto& field = engine::MakeObject("field").Add<DropSurvivorExpManager>();
  const engine::TemplateRef piece("pickups/exp_piece");
  // All three sizes use the same template, so the pool counted below holds every piece, whatever
  // its type.
  field.prefabExpPieces = {piece, piece, piece};
  const auto flying = [&] {
    return std::ranges::count_if(engine::PoolOf(*piece).All(), [](auto* one) { return one->IsActive(); });
  };
  const engine::Vec2 above = ship.object->Position().XY() + engine::Vec2(0, 1.2f);
  // One more than the limit of 100. At 5 a tick they need 20 ticks to come out, and the half
  // second below gives 30.
  for (int i = 0; i < 101; ++i) field.SpawnPiece(DropSurvivorExpManager::PieceType::COMMON_SMALL, above);
  game.Tick();
  EXPECT_EQ(flying(), 5);
  RunTicks(0.5f);  // it takes 0.2 s until they have fallen into reach
  EXPECT_EQ(flying(), 100);
  RunTicks(0.6f);
  EXPECT_EQ(flying(), 0);
}

TEST_F(RunTest, TheFirstOutcomeIsTheOutcome) {
  // The first number is how often the first chapter has been played. It goes from 2 to 3 at the
  // end, while the event reports the 2 from before.
  engine::Prefs().Set("ChapterPlayTurn", "2 5");
  std::vector<deeds::StageEnded> ends;
  deeds::On<deeds::StageEnded>().Add(&game, [&](const deeds::StageEnded& end) { ends.push_back(end); });
  GameEventManager::TriggerIntEvent(EventString::Gold, 7);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterLose);
  // Comes after the loss and must change nothing, just like the gold and the kills below. The
  // wallet gets the 7 collected and the reward for finishing, one time only.
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  GameEventManager::TriggerIntEvent(EventString::Gold, 50);
  GameEventManager::TriggerIntEvent(EventString::Kill, 5);
  EXPECT_EQ(run.State, GameplayState::Lose);
  const int paid = chapter::FinishRewards(false)[NewCurrency::Gold];
  EXPECT_EQ(run.DictRewardFinish[NewCurrency::Gold], paid);
  EXPECT_EQ(run.DictRewardCollected[NewCurrency::Gold], 7);
  EXPECT_EQ(chapter::ChapterCurrency::Get(chapter::CurrencyType::Gold), paid + 7) << "once";
  EXPECT_EQ(run.EnemyKilled, 0);
  ASSERT_EQ(ends.size(), 1u);
  EXPECT_FALSE(ends[0].won);
  EXPECT_EQ(ends[0].playedBefore, 2);
  EXPECT_EQ(engine::Prefs().Text("ChapterPlayTurn"), "3 5 0 0 0 0 0 0 0 0");
}

TEST_F(RunTest, AVideoRevivesOnceAndTheCountdownWaitsForIt) {
  auto& ads = dynamic_cast<engine::DesktopAds&>(engine::Ads::Get());
  ads.showSeconds = 30;
  RunTicks(2);
  Ear& lost = Ear::For(KtCommonDatas::LevelLose);
  Kill();
  RunTicks(4);
  EXPECT_TRUE(game.clock.Paused());
  player.Tap("Video");
  // With the 4 seconds before the tap this makes 24, far more than the offer's ten, but less than
  // the video's 30.
  RunTicks(20);
  EXPECT_TRUE(game.clock.Paused()) << "the offer outlasts its ten seconds while the video runs";
  RunTicks(12);
  EXPECT_FALSE(game.clock.Paused());
  EXPECT_EQ(ship.health, 100);
  EXPECT_EQ(run.State, GameplayState::Playing);

  Kill();
  // Too short for a second offer to run out, so the loss must have come without one.
  RunTicks(1.6f);
  EXPECT_EQ(run.State, GameplayState::Lose) << "there is no second revival";
  EXPECT_EQ(lost.heard, 1);
}

TEST_F(RunTest, WhoeverTurnsAwayDuringTheVideoIsRevivedIntoAPause) {
  RunTicks(2);
  Kill();
  RunTicks(1);
  player.Tap("Video");
  // The window loses focus while the video runs and doesn't get it back, so the revival happens
  // with nobody looking.
  engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Focus, .on = false});
  RunTicks(6);
  EXPECT_EQ(ship.health, 100);
  EXPECT_TRUE(game.clock.Paused());
  EXPECT_TRUE(player.Sees("Resume"));
}

TEST_F(RunTest, GemsReviveOnlyWhoCanPay) {
  using chapter::ChapterCurrency::Change, chapter::ChapterCurrency::Get;
  constexpr auto kGems = rewards::CurrencyType::Crystal;
  Change(kGems, 99 - Get(kGems));
  Kill();
  // With 99 gems the payment is refused and nothing is taken. The gem added at the end of the pass
  // makes 100, which the second try spends down to 0, and the ship lives.
  for (const int left : {99, 0}) {
    ui.GetBelow<ChapterSaveMeUi>(true)->PayGems();
    EXPECT_EQ(Get(kGems), left);
    EXPECT_EQ(ship.health > 0, left == 0) << "before the offer has faded";
    RunTicks(0.5f);
    Change(kGems, 1);
  }
}

TEST_F(RunTest, AVideoThatNeverAnswersDoesNotHoldTheRun) {
  dynamic_cast<engine::DesktopAds&>(engine::Ads::Get()).showSeconds = 1e6f;
  RunTicks(2);
  Kill();
  RunTicks(1);
  player.Tap("Video");
  // The countdown stands still while the video is awaited, but no longer than kLongestAd. After
  // that its own seconds run out, and the run is lost.
  RunTicks(services::AdsManager::kLongestAd + 1 + ChapterSaveMeUi::kSeconds);
  EXPECT_EQ(run.State, GameplayState::Lose);
}

TEST_F(RunTest, WhoeverDoesNotAnswerHasLost) {
  Ear& lost = Ear::For(KtCommonDatas::LevelLose);
  Kill();
  RunTicks(9.8f);
  // Just before the ten seconds are over nothing is decided yet. At 12.3 seconds the loss has been
  // announced, once, and the clock runs again.
  EXPECT_EQ(run.State, GameplayState::Playing);
  RunTicks(2.5f);
  EXPECT_EQ(run.State, GameplayState::Lose);
  EXPECT_EQ(lost.heard, 1);
  EXPECT_FALSE(game.clock.Paused());
}

TEST_F(RunTest, ThePauseStopsTheBattleAndGivesItBack) {
  RunTicks(0.3f);  // the run hides its screens until the ship has flown in
  GameEventManager::TriggerEvent(KtCommonDatas::ShowGameplayUI);
  RunTicks(0.2f);
  player.Tap("PauseButton");
  RunTicks(1);
  EXPECT_TRUE(game.clock.Paused());
  EXPECT_FALSE(player.Sees("PauseButton"));
  player.Tap("Resume");
  // Only three ticks, so that the second tap on the pause button comes while the first pause is
  // still fading out. The end of that fade must not let the clock run.
  RunTicks(0.05f);
  player.Tap("PauseButton");
  RunTicks(1);
  EXPECT_TRUE(game.clock.Paused()) << "paused again while it faded";
  player.Tap("Resume");
  RunTicks(1);
  EXPECT_FALSE(game.clock.Paused());
  ship.health = 0;
  player.Tap("PauseButton");
  RunTicks(0.2f);
  EXPECT_FALSE(game.clock.Paused()) << "the offer to revive it comes first";
}

TEST(RunNumbers, SourcesCountOnceAndTakeNewValues) {
  engine::Game game;
  using enum BuffModifierType;
  Modifier attack;
  EXPECT_EQ(attack.ApplyModifier(7), 7);
  const auto percent = std::make_shared<SimpleBuffSource>(ADD_PERCENT, "", 50.f);
  for (const auto& [type, value] : {std::pair{ADD_ORIGIN, 3.f}, {MUL, 2.f}, {MUL, 1.5f}, {ADD_FINAL, 1.f}}) {
    attack.ApplyBuff(std::make_shared<SimpleBuffSource>(type, "", value));
  }
  attack.ApplyBuff(percent);
  attack.ApplyBuff(percent);
  // Additions to the origin come first, then percent, factors and the final addition: (7 + 3) *
  // 1.5 * 2 * 1.5 + 1 = 46. The percent source was applied twice but counts once, otherwise the
  // result would be 61.
  EXPECT_FLOAT_EQ(attack.ApplyModifier(7), 46);
  percent->Value = 100;
  attack.ApplyBuff(percent);
  // The same source with its new value: 10 * 2 * 3 + 1 = 61.
  EXPECT_FLOAT_EQ(attack.ApplyModifier(7), 61);

  // The huge base lets any source go below it. While there is none, the value reads 0 and not the
  // base.
  Stat interval(1e11f, false);  // the smallest counts, and none is 0
  EXPECT_EQ(interval.ModifiedValue(), 0);
  for (float value : {12.f, 8.f, 9.f})
    interval.ApplyBuff(std::make_shared<SimpleBuffSource>(ORIGIN, "", value));
  EXPECT_EQ(interval.ModifiedValue(), 8);
}

}  // namespace
