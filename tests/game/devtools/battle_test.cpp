/*
 * Plays battles through the piloted game and checks how they end: lost at once, left from the
 * pause, won or lost at the last boss, carried on past an earlier boss, and repeated from a seed.
 * Each test builds its own PilotedGame, calls StartBattle, lets game time run with Seconds or
 * Until, then reads the run, the ship or the enemy manager. Tests that need a late part of the
 * level set durationIndex before the waves begin, so they need not play the minutes before it.
 */
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/arrivals.h"
#include "tests/game/devtools/piloted.h"

using namespace game;

namespace {

TEST(Battle, LeadsFromHomeToTheSummaryAndBack) {
  PilotedGame play;
  play.StartBattle();
  ASSERT_TRUE(play.Until([&] { return play.Run().Time > 2; }, 15)) << "ship, clock and waves";
  play.LoseNow();
  ASSERT_TRUE(play.Until([&] { return play.Run().State == GameplayState::Lose; }, 5));
  EXPECT_FALSE(chapter::Arrivals::All().empty()) << "a game that is killed now shows its gold at home";
  play.GoHome();
  EXPECT_FALSE(Driver::Find("DialogReward")) << "the summary has shown it";
  EXPECT_FALSE(play.game.clock.Paused());
  EXPECT_FALSE(Ship());
  play.StartBattle();
  EXPECT_EQ(play.Run().State, GameplayState::Playing);
}

TEST(Battle, LeavingFromThePauseLeavesNothingStanding) {
  PilotedGame play;
  play.StartBattle();
  play.Seconds(8);
  for (const char* button : {"PauseButton", "Home", "Leave"}) {
    play.ui.Tap(button);
    play.Seconds(0.3f);
    play.ui.Picture(std::string("after_") + button);
  }
  ASSERT_TRUE(play.Until([&] { return play.IsIn("Home"); }, 10));
  EXPECT_FALSE(play.game.clock.Paused());
}

// Hits the boss hard, and tells whether its fight is over.
bool FinishesBoss() {
  // As a condition of Until this runs again and again, so a boss that survives one hit takes the
  // next. Call it only while the boss fight is on: in another chapter state it returns true at
  // once.
  for (IEnemy* enemy : engine::Objects().FindAll<IEnemy>()) {
    if (enemy->Type() == EnemyType::MiniBoss || enemy->Type() == EnemyType::Boss)
      dynamic_cast<ITakeDamage*>(enemy)->TakedDamage(1e6f);
  }
  return EnemyManager::Instance()->chapterState != EnemyManager::ChapterState::Boss;
}

// The level's last minute and its boss, with a ship that nothing hurts.
TEST(Battle, IsWonByWhoeverLivesAtItsEnd) {
  for (const bool lives : {true, false}) {
    PilotedGame play;
    play.StartBattle();
    play.Seconds(0.1f);
    EnemyManager& enemies = *EnemyManager::Instance();
    enemies.durationIndex = enemies.DurationNumber() - 1;
    ASSERT_TRUE(play.Until([&] { return enemies.isPlaying; }, 15));
    // A shield of 200 outlasts the whole fight. One of 58 has run out when the 59.8 seconds below
    // are over, so the single hit after them kills.
    Ship()->EnableShield(lives ? 200.f : 58.f);
    play.Run().Level = 50;  // no offer stops the clock
    play.Seconds(59.8f);
    if (lives) {
      play.Seconds(10);
      EXPECT_EQ(play.Run().State, GameplayState::Playing) << "the boss lives";
      const int gold = play.Run().Gold;
      ASSERT_TRUE(play.Until(FinishesBoss, 120));
      EXPECT_GE(play.Run().Gold, gold + 200);
    } else {
      Ship()->TakeHit(1e6f);
    }
    play.Seconds(2);
    // The dead ship has not lost yet: the run stays Playing while the player may still be revived,
    // and turns to Lose only after GiveUp.
    EXPECT_EQ(play.Run().State, lives ? GameplayState::Win : GameplayState::Playing);
    if (!lives) play.ui.Tap("GiveUp");
    play.Seconds(4);
    EXPECT_EQ(play.Run().State, lives ? GameplayState::Win : GameplayState::Lose);
    play.GoHome();
  }
}

TEST(Battle, GoesOnWithAnotherPieceAfterABoss) {
  PilotedGame play;
  play.StartBattle();
  play.Seconds(0.1f);
  EnemyManager& enemies = *EnemyManager::Instance();
  // The index counts from 0, and beating this minute's boss moves it on to 5.
  enemies.durationIndex = 4;  // the fifth minute
  ASSERT_TRUE(play.Until([&] { return enemies.isPlaying; }, 15));
  Ship()->EnableShield(300.f);
  const auto piece = [] { return engine::Audio().music->clip; };
  play.Seconds(2);
  const auto ofLevel = piece();
  ASSERT_TRUE(play.Until([] { return engine::Objects().FindFirst<IBossSetup>() != nullptr; }, 80));
  const auto ofBoss = piece();
  EXPECT_NE(ofBoss, ofLevel);
  ASSERT_TRUE(play.Until(FinishesBoss, 120));
  play.Seconds(2);
  EXPECT_NE(piece(), ofBoss);
  EXPECT_NE(piece(), ofLevel);
  EXPECT_EQ(enemies.durationIndex, 5);
}

// 90 seconds of each level, twice from the same seed.
TEST(Battle, RepeatsExactly) {
  for (int level : {1, 2, 3}) {
    std::string first;
    for (int round : {0, 1}) {
      PilotedGame play(level, 7);
      play.StartBattle();
      play.Seconds(97);
      EXPECT_GT(play.Run().EnemyKilled, 60);
      EXPECT_EQ(play.Run().State, GameplayState::Playing);
      const std::string digest = play.Digest();
      // Round 0 compares the digest with itself. Round 1, a fresh game with the same level and
      // seed, has to match it.
      if (round == 0) first = digest;
      EXPECT_EQ(digest, first) << "level " << level;
    }
  }
}

}  // namespace
