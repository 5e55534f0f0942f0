/*
 * Drives the chapter state that is kept on the device: energy that refills with time, player
 * levels, the checkpoint of an unfinished run, and what a finished run pays and opens. Many tests
 * change something, restart the game and read it again, so they check what was saved and not just
 * what is in memory. A checkpoint goes to a plain file and to a checked one with an older copy,
 * and the damage tests spoil these in turn to see which is believed. Saves that must leave an
 * older copy need the file work finished between them.
 */
#include "engine/file/files.h"
#include "engine/file/preferences.h"
#include "engine/input/input.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/milestones.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/run_result.h"
#include "tests/game/online.h"

using namespace game;
using namespace game::chapter;
using rewards::NewCurrency;
using Purse = rewards::CurrencyType;

namespace {

// Being Referable lets the fixture own the listeners it adds. The helpers look up the managers at
// each call and keep no reference, since tests restart the game in between.
struct Chapter : OnlineTest, engine::Referable {
  static PlayerDataManager& Profile() { return *PlayerDataManager::Instance(); }
  static int Energy() { return ChapterCurrency::Get(Purse::Energy); }
  // The wallet is changed by amounts, so the target is turned into a difference: from 30 to 28 it
  // passes -2.
  static void SetEnergy(int to) { ChapterCurrency::Change(Purse::Energy, to - Energy()); }
  // Runs the game at 60 ticks a second, so timers count as they do in play, unlike a jump of the
  // clock.
  void Play(int seconds) {
    for (int tick = 0; tick < seconds * 60; ++tick) game->Tick();
  }
  // One digit for each milestone's status: 0 not reached, 1 ready to claim, 2 claimed. "110" means
  // that two of them wait to be claimed.
  static std::string Milestones(int chapterIndex) {
    std::string digits;
    for (int milestone = 0; milestone < kMilestones; ++milestone)
      digits += std::to_string(static_cast<int>(RewardChapterManager::GetStatus(chapterIndex, milestone)));
    return digits;
  }
};

TEST_F(Chapter, EnergyGrowsUntilItsCap) {
  EXPECT_EQ(Energy(), 30);
  EXPECT_FALSE(ChapterCurrency::isRecoverTime());
  SetEnergy(28);
  // A point takes 300 seconds; the extra second keeps the check off the exact edge.
  Play(301);
  EXPECT_EQ(Energy(), 29);

  EXPECT_FALSE(ChapterCurrency::BuyEnergyByGem());
  ChapterCurrency::Change(Purse::Crystal, 100);
  EXPECT_TRUE(ChapterCurrency::BuyEnergyByGem());
  EXPECT_EQ(ChapterCurrency::Get(Purse::Crystal), 0);
  Play(300);
  // The purchase lifts 29 to 44, above the cap of 30. The countdown that had already begun still
  // adds its point, which makes 45, and no new one starts.
  EXPECT_EQ(Energy(), 45) << "a countdown that runs still ends";
  EXPECT_FALSE(ChapterCurrency::isRecoverTime());
}

TEST_F(Chapter, EnergyCatchesUpForTheTimeAway) {
  // A point comes for each full five minutes. 23 minutes give four, and the three left over are
  // dropped, as the countdown starts again at 300. 123 minutes would give 24 but stop at the cap.
  // A clock set back by 600 minutes gives nothing and takes nothing.
  const struct {
    int minutes, energy, countdown;
  } cases[] = {{23, 24, 300}, {123, 30, 0}, {4, 20, 300}, {-600, 20, 300}};
  for (const auto& c : cases) {
    SetEnergy(20);
    PassTime(engine::TimeSpan::Minutes(c.minutes - 1));
    Restart();
    EXPECT_EQ(Energy(), c.energy) << c.minutes;
    EXPECT_EQ(ChapterCurrency::recoverSecond(), c.countdown) << c.minutes;
  }
  SetEnergy(28);
  Play(100);
  // Here the game stays alive and hears of the pause, so the catching up has to happen on the
  // return, without a restart.
  game->paused.Raise(true);
  PassTime(engine::TimeSpan::Minutes(23));
  game->paused.Raise(false);
  EXPECT_EQ(Energy(), 30) << "in the background";
  EXPECT_FALSE(ChapterCurrency::isRecoverTime());
  engine::Input::Get();
  SetEnergy(20);
  // The clock jumps with no pause reported, so a single tick must notice the gap and add the four
  // points.
  game->clock.manual->Sleep(engine::TimeSpan::Minutes(23));
  game->Tick();
  EXPECT_EQ(Energy(), 24) << "behind a closed lid";
}

TEST_F(Chapter, LevelsFollowTheTableAndEndWithIt) {
  const int first = Profile().GetExpTarget(1), second = Profile().GetExpTarget(2);
  Profile().AddExp(first - 1);
  EXPECT_EQ(Profile().GetLevelAndExp(), (LevelAndExp{1, first - 1}));
  // The total is now one short of both targets together. Level 1 uses up the first, which leaves
  // second - 1 in level 2.
  Profile().AddExp(second);
  EXPECT_EQ(Profile().GetLevelAndExp(), (LevelAndExp{2, second - 1}));
  // Far more than the table asks for: the level stops at the last row and the rest stays within
  // its target.
  Profile().AddExp(1'000'000'000);
  const auto [level, exp] = Profile().GetLevelAndExp();
  EXPECT_LE(exp, Profile().GetExpTarget(level + 1));
  EXPECT_EQ(Profile().GetLevelRewardByIndex(level).energy, 5);
  // The first list has two entries and the others three. Tables of unequal length must be refused
  // when they are created.
  EXPECT_THROW((ChapterPlayerConfigSO{"0 100", "0 100 300", "0 5 5", {}}.Create()), std::invalid_argument);
}

TEST_F(Chapter, EveryChapterHasACountOfRunsFromTheFirstStartOn) {
  // The call itself matters: the first use of the profile writes the files checked below.
  Profile();
  EXPECT_TRUE(engine::Files::Get().Read("PlayingSaveData")) << "without a run";
  EXPECT_FALSE(ChapterSavingManager::GetPlayingData().HoldsRun());
  EXPECT_EQ(engine::Prefs().Text("ChapterPlayTurn"), "0 0 0 0 0 0 0 0 0 0");
  // A shorter list, as if saved with fewer chapters, keeps its counts and is filled up with zeros
  // to ten.
  engine::Prefs().Set("ChapterPlayTurn", "2 4 1");
  Restart();
  Profile();
  EXPECT_EQ(engine::Prefs().Text("ChapterPlayTurn"), "2 4 1 0 0 0 0 0 0 0");
}

TEST_F(Chapter, ACheckpointIsKeptOnceItIsSaved) {
  using namespace ChapterSavingManager;
  SetPlayingData({.levelPlaying = 3, .gold = -5});
  EXPECT_EQ(GetPlayingData().gold, 0);
  SavePlayingData();
  // This change is not saved, so the restart must bring back level 3.
  SetPlayingData({.levelPlaying = 4});
  Restart();
  EXPECT_EQ(GetPlayingData().levelPlaying, 3);

  ClearPlayingData();
  // A cleared checkpoint is still a whole file, with -1 as the level for no run. The text has no
  // field for the marks.
  EXPECT_EQ(
      engine::Files::Get().Read("PlayingSaveData"),
      R"({"LevelPlaying":-1,"ModeSaving":0,"PlayingTurnIndex":0,"Gold":0,"InGameLevel":1,"ExpSaving":0,"Hp":1,)"
      R"("DictAllUsingActiveSkills":null,"DictPassiveSkills":null,"AllSkillDict":null,"UnqualifiedSkillDict":null})");
}

constexpr const char *kPlain = "PlayingSaveData", *kChecked = "saves/device/UnfinishedRun.json";

// Changes one character near the end and keeps the length, so only a check of the content can
// notice. The choice of 7 or 8 makes sure that it really differs. The file must exist and have
// nine characters or more.
void Damage(const std::string& file) {
  std::string text = engine::Files::Get().Read(file).value();
  char& damaged = text[text.size() - 9];
  damaged = damaged == '7' ? '8' : '7';
  engine::Files::Get().Write(file, text);
}

TEST_F(Chapter, ADamagedCheckpointLosesAMinuteAtMost) {
  using namespace ChapterSavingManager;
  // With the plain file spoilt, the checked one gives the newest turn, 6. With the checked one
  // spoilt, its older copy with turn 5 wins, even where the plain file is whole and newer.
  const struct {
    std::vector<std::string> damaged;
    int turn;
  } cases[] = {{{kPlain}, 6}, {{kChecked}, 5}, {{kPlain, kChecked}, 5}};
  for (const auto& c : cases) {
    for (const int turn : {5, 6}) {
      SetPlayingData({.levelPlaying = 2, .playingTurnIndex = turn, .marks = {.trial = 1}});
      SavePlayingData();
      engine::Files::Get().Finish();  // else the second save takes the first one's place
    }
    std::ranges::for_each(c.damaged, &Damage);
    Restart();
    EXPECT_EQ(GetPlayingData().playingTurnIndex, c.turn) << c.damaged[0];
    EXPECT_EQ(GetPlayingData().marks.trial, 1) << "else the trial goes on as its chapter";
  }
  // The plain file alone is enough.
  for (const std::string& file : engine::Files::Get().AllIn("saves/device")) {
    // The beginning of the name also matches the older copy, so both checked files go.
    if (file.starts_with(kChecked)) engine::Files::Get().Remove(file);
  }
  engine::Files::Get().Write(kPlain, R"({"LevelPlaying":3,"Gold":-5,"PlayingTurnIndex":2})");
  Restart();
  EXPECT_EQ(GetPlayingData().levelPlaying, 3);
  EXPECT_EQ(GetPlayingData().gold, 0);
}

TEST_F(Chapter, ARunWhoseFilesAreAllDamagedIsGivenUpOnce) {
  using namespace ChapterSavingManager;
  // Level 7 is given up although its text can be read, and so is text that breaks off. Level 2 can
  // go on, and -1 holds no run that could be lost.
  for (const auto& [plain, isGivenUp] : {std::pair(R"({"LevelPlaying":7,"PlayingTurnIndex":2})", true),
                                         {"{\"LevelPl", true},
                                         {R"({"LevelPlaying":2,"PlayingTurnIndex":2})", false},
                                         {R"({"LevelPlaying":-1})", false}}) {
    // The checked files are removed first, so the plain text decides alone.
    for (const std::string& file : engine::Files::Get().AllIn("saves/device")) {
      if (file.find("UnfinishedRun") != file.npos) engine::Files::Get().Remove(file);
    }
    engine::Files::Get().Write("PlayingSaveData", plain);
    Restart();
    EXPECT_EQ(GiveUpDamagedRun(), isGivenUp) << plain;
    // The first call has used up the verdict, so the player is not told twice.
    EXPECT_FALSE(GiveUpDamagedRun());
  }
}

TEST_F(Chapter, ATrialWhoseSavesAreBothDamagedIsNotTakenForAChapterRun) {
  using namespace ChapterSavingManager;
  for (const int turn : {5, 6}) {
    SetPlayingData({.levelPlaying = 2, .playingTurnIndex = turn, .marks = {.trial = 1}});
    SavePlayingData();
    engine::Files::Get().Finish();
  }
  // Both checked copies are spoilt while the plain file stays whole. It still names level 2 but
  // cannot say that this was a trial, so it must not be resumed.
  for (const char* ending : {"", ".old"}) Damage(std::string(kChecked) + ending);
  // The verdict has to outlast a restart until GiveUpDamagedRun hands it out.
  for (int start = 0; start < 2; ++start) {  // the first ends before the player is told
    Restart();
    EXPECT_NE(GetPlayingData().levelPlaying, 2);
  }
  EXPECT_TRUE(GiveUpDamagedRun());
  Restart();
  EXPECT_FALSE(GiveUpDamagedRun());
}

TEST_F(Chapter, ARunThatWasLeftDecidedIsPaidOnce) {
  using namespace ChapterSavingManager;
  // The 30 gold of the checkpoint are not added to the outcome: the player gets 40, not 70.
  SetPlayingData({.levelPlaying = 1, .gold = 30});
  SetOutcome(
      RunResult{.seconds = 310, .collected = {{NewCurrency::Gold, 40}}, .finish = {{NewCurrency::Exp, 500}}},
      false);
  Restart();
  EXPECT_FALSE(GetPlayingData().HoldsRun());
  // The second round repeats the settling after a restart. Gift, experience and count of runs must
  // stay as they were.
  for (int start = 0; start < 2; ++start) {
    SettleDecidedRun();
    EXPECT_EQ(Arrivals::All(), (std::vector{CurrencyGift(Purse::Gold, 40)}));
    EXPECT_EQ(Profile().Data().totalExp, 500);
    EXPECT_EQ(GetChapterPlayerTurn(1), 1);
    Restart();
  }
}

TEST_F(Chapter, RunsPayTheDeviceAndOpenMilestonesAndTrials) {
  int kills = 0;
  ChapterVelmOther::Hubs().evtPushMission.Add(this, [&](MissionType, int amount) { kills += amount; });
  SettleRun({.seconds = 610,
             .enemiesKilled = 40,
             .collected = {{NewCurrency::Gold, 7}},
             .finish = {{NewCurrency::Gold, 2500}, {NewCurrency::Exp, 500}}});
  SettleRun({.seconds = 60});
  EXPECT_EQ(kills, 40);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 0) << "the account's gold is another purse";

  ASSERT_TRUE(GoOnline());  // as another account than the one played so far
  Restart();
  // The 7 collected and the 2500 for finishing add up. The shorter second run leaves the longest
  // time at 610, which is enough for two milestones.
  EXPECT_EQ(ChapterCurrency::Get(Purse::Gold), 2507);
  EXPECT_EQ(Profile().Data().totalExp, 500);
  EXPECT_EQ(Profile().GetTimeLongest(), 610);
  EXPECT_EQ(Milestones(0), "110");

  RewardChapterManager::SetRewardStatus(0, 0, MilestoneStatus::Claimed);
  // Chapter 1 has not been reached, so this claim must have no effect; its digits stay 000 below.
  RewardChapterManager::SetRewardStatus(1, 0, MilestoneStatus::Claimed);
  SettleRun({.won = true, .seconds = 880});
  EXPECT_EQ(Milestones(0) + Milestones(1), "211000");
  EXPECT_EQ(RewardChapterManager::GetNextIndexChapterAndMilestoneCanClaim(), std::pair(0, 1));
  // The win moves the player on to the next chapter, whose longest time starts from 0.
  EXPECT_EQ(std::pair(Profile().GetChapterPass(), Profile().GetTimeLongest()), std::pair(1, 0));
  EXPECT_EQ(Profile().GetArenaMode(0, 1).status, ArenaStatus::Locked);

  Profile().SetChapterArenaPlay(0, 0);
  SettleRun({.won = true, .isTrial = true});
  EXPECT_EQ(Profile().GetArenaMode(0, 1).status, ArenaStatus::Open);
  Profile().SetArenaModeStatus(0, 1, ArenaStatus::Claimed);
  // Winning trial 0 again must not turn the next trial back from Claimed to Open.
  SettleRun({.won = true, .isTrial = true});
  // No such chapter exists, and the count of passed chapters must stay at 1.
  SettleRun({.chapter = 99, .won = true});
  Restart();
  EXPECT_EQ(Profile().GetArenaMode(0, 0).status, ArenaStatus::Cleared);
  EXPECT_EQ(Profile().GetArenaMode(0, 1).status, ArenaStatus::Claimed);
  EXPECT_EQ(Profile().GetChapterPass(), 1);
}

TEST_F(Chapter, GiftsGoToTheWalletOrSayThatTheyCannot) {
  using rewards::GiftType;
  const engine::LogCapture log;
  // The payable gift stands last, so the list has to go on after those that cannot be paid. One
  // error is logged for the whole list.
  const rewards::GiftData gifts[] = {{GiftType::Equipment},
                                     {.materialType = rewards::MaterialType::Other},
                                     {GiftType::Currency, Purse::TalentCore, 2}};
  CurrencyConverter::ChangeCurrency(gifts);
  EXPECT_EQ(ChapterCurrency::Get(Purse::TalentCore), 2);
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
}

TEST(ChapterCounters, AreShortFromTenThousand) {
  // From 10000 on, the thousands come before the k and the hundreds digit after it, left out when
  // zero. The rest is cut, not rounded: 10099 becomes 10k and 12345 becomes 12k3.
  for (const auto& [value, text] :
       {std::pair{9999, "9999"}, {10099, "10k"}, {10100, "10k1"}, {12345, "12k3"}})
    EXPECT_EQ(ChapterExtension::ToStringNumber(value), text);
}

}  // namespace
