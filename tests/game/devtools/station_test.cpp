// The daily challenges from the menu into their battles, in the whole game against the stand-in.
#include "engine/file/preferences.h"
#include "game/app/loading.h"
#include "game/battle/modes/side/flow.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/progress/challenges/stations.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/daily_challenge.h"
#include "tests/game/devtools/piloted_stage.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

// Starts the whole app online before each test and offers the common way into a station. Both
// drivers act on the same game: ui keeps pace with the server and does the tapping, while alone
// does the waiting for pages and scenes.
struct ChallengeDay : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};

  // The app must be started before it can go online, and Settle comes last so that the tests begin
  // with no exchange pending. A failed assertion here skips the test's body.
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ui.Seconds(1.1f);
    ASSERT_TRUE(Settle());
  }
  // Waits a further 1.5 seconds after the station is found before tapping it, and then gives the
  // dialog 0.7 seconds to open.
  void TapStation() {
    ASSERT_TRUE(alone.WaitFor("Page/Station", 10));
    alone.Seconds(1.5f);
    ui.Tap("Page/Station");
    alone.Seconds(0.7f);
  }
  // The button chooses the price, Play for energy or PlayVideo for a video. Returns when the
  // battle scene is there.
  void StartBy(const std::string& button) {
    TapStation();
    ui.Tap("DialogPlayDailyChallenger/" + button);
    ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }, 45));
  }
};

TEST_F(ChallengeDay, AStationIsWonForEnergyLostForAVideoAndOpenAgainTheNextDay) {
  server.PassStages(8, 3);
  // Exactly the price of one play, so the energy must be 0 once the battle has started.
  CurrencyDataSystem::SetEnergy(10);
  game->Load("NEW_SelectLevel");
  const int gold = CurrencyDataSystem::Gold();
  StartBy("Play");
  EXPECT_EQ(CurrencyDataSystem::Energy(), 0);
  // Adds a pilot to the running battle so that it can be won. The second battle below gets none
  // and is lost.
  const auto pilot = engine::Templates::Get().Build("pilot", engine::Json::Parse(R"({"Pilot": {}})"));
  Clone(*pilot);
  ASSERT_TRUE(alone.Until([] { return Driver::Sees("Win/Next"); }, 400));
  alone.Seconds(1);
  Driver::Picture("station_win");
  const int won = CurrencyDataSystem::Gold();
  EXPECT_GT(won, gold + 500);
  ui.Tap("Win/Next");
  ASSERT_TRUE(alone.WaitFor("Page/Station", 10));
  // The reward was paid by the time the win screen was read; leaving that screen must not pay it
  // again.
  EXPECT_EQ(CurrencyDataSystem::Gold(), won);

  StartBy("PlayVideo");
  // There may be no ship yet while the battle is being set up, so it is tested before it is asked.
  ASSERT_TRUE(alone.Until([] { return Ship() && Ship()->IsDead(); }, 400));  // nobody flies it
  ASSERT_TRUE(alone.WaitFor("Lose/Next", 25));
  alone.Seconds(1);
  Driver::Picture("station_loss");
  ui.Tap("Lose/Next");
  TapStation();
  // Both plays of the day are used up, so tapping the station must not open the dialog.
  EXPECT_FALSE(ui.Sees("DialogPlayDailyChallenger/Title"));
  EXPECT_EQ(ui.TextOf("Station/Remain"), "0/2");
  // Lets the exchange with the server finish before its record is read.
  ASSERT_TRUE(Settle());
  const std::vector<std::string> plays = server.Heard("as5");
  ASSERT_EQ(plays.size(), 2u);
  // The first play must report 10 energy and the second 0. The comma in the pattern keeps 10 from
  // matching a longer number such as 100.
  EXPECT_NE(plays[0].find(R"("e":10,)"), std::string::npos) << plays[0];
  EXPECT_NE(plays[1].find(R"("e":0,)"), std::string::npos) << plays[1];

  PassTime(engine::TimeSpan::Days(1));
  ui.Seconds(1.5f);
  EXPECT_EQ(ui.TextOf("Station/Remain"), "2/2");
}

TEST_F(ChallengeDay, EachSideModeIsPaidForAndEntered) {
  using namespace progress;
  // Protect is played three times beforehand, so that its next play costs the 20 gems given below
  // instead of energy.
  for (int play = 0; play < 3; ++play) DailyChallengeManager::ReportPlay(DailyChallengeMode::Protect);
  ASSERT_TRUE(Settle());
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, 20);
  // What each mode must cost. The energy is also the amount handed out before the play.
  const struct {
    const char* row;
    GamePlayMode mode;
    int energy, gems;
  } cases[] = {{"Survival", GamePlayMode::Survivor1HP, 10, 0},
               {"Protect", GamePlayMode::ProtectStation, 0, 20},
               {"Rescue", GamePlayMode::RescuePilot, 0, 0},
               {"Bomb", GamePlayMode::BombMaster, 0, 0}};
  for (const auto& [row, mode, energy, gems] : cases) {
    SCOPED_TRACE(row);
    game->Load("NEW_SelectLevel");
    alone.Seconds(1.5f);
    // Handing out exactly the price lets one check serve all rows: the energy must end at 0,
    // whether 10 or nothing was charged.
    CurrencyDataSystem::SetEnergy(energy);
    const int gemsBefore = CurrencyDataSystem::Gem();
    ui.Tap("TabBar/DailyChallenge");
    ui.Seconds(0.7f);
    ui.Tap(std::string("Modes/") + row + "/Play");
    // Not every mode need ask first, so the dialog is given a second to appear and is confirmed
    // only if it does.
    if (alone.Until([] { return Driver::Sees("dcPlay/Play"); }, 1)) ui.Tap("dcPlay/Play");
    ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay_SubGameMode); }, 20));
    alone.Seconds(3);
    EXPECT_EQ(GameManager::Instance()->modePlay, mode);
    EXPECT_EQ(CurrencyDataSystem::Energy(), 0);
    EXPECT_EQ(CurrencyDataSystem::Gem(), gemsBefore - gems);
  }
}

TEST_F(ChallengeDay, FromHomeASideModesScoreReachesItsChestAndPaysOnce) {
  engine::Prefs().Set("Tutorial", 1);
  for (const char* key : {"FTL", "pL1", "pL2"}) server.Give(key, 1);
  CurrencyDataSystem::SetEnergy(10);
  game->Load("Home");
  // Waits for the control and then leaves 0.7 seconds for whatever the tap opens.
  const auto tap = [this](const std::string& path) {
    alone.WaitFor(path, 10);
    ui.Tap(path);
    ui.Seconds(0.7f);
  };
  tap("ToFleet");
  tap("DialogPlayCampaign/Close");  // the next stage
  // The first play of the day is paid with energy, the second with a video.
  for (const bool isFirst : {true, false}) {
    alone.WaitFor("TabBar/DailyChallenge", 10);
    alone.Seconds(1.5f);
    for (const char* control :
         {"TabBar/DailyChallenge", "Protect/Play", isFirst ? "dcPlay/Play" : "dcPlay/PlayVideo"})
      tap(control);
    // Holds the function and not its result, because there is no flow until a battle has begun and
    // each round needs the current one.
    const auto flow = &side::GameplayFlowManagerAbstract::Instance;
    ASSERT_TRUE(alone.Until([=] { return flow() && flow()->IsPlaying(); }, 45));
    // Moves the clock to its end, so that the result comes without the battle being played out.
    flow()->TimeCount = flow()->TimeMax;
    tap("Result/Next");
    alone.WaitFor("TabBar/DailyChallenge", 10);
    alone.Seconds(1.5f);
    tap("TabBar/DailyChallenge");
    // Read after the return to the menu, so that the difference below is the chest's payment
    // alone.
    const int gold = CurrencyDataSystem::Gold();
    tap("Protect/Chest");
    // The first play makes the first row claimable. It is claimed in that round, so the second
    // round must not offer it again.
    ASSERT_EQ(ui.Sees("Row0/Claim"), isFirst);
    if (isFirst) {
      tap("Row0/Claim");
      ui.Seconds(1);
      Driver::Picture("protect_claimed");
      EXPECT_FALSE(ui.Sees("Row1/Claim"));  // the reward is shown over the list
      ui.Back();
      ui.Seconds(0.7f);
    }
    Driver::Picture("protect_rewards");
    ui.Back();
    // The claim pays 300 gold once; the second round adds nothing.
    EXPECT_EQ(CurrencyDataSystem::Gold() - gold, isFirst ? 300 : 0);
    EXPECT_EQ(progress::DailyChallengeManager::ChallengeCoin(), 5);
  }
  EXPECT_EQ(progress::DailyChallengeManager::GetModePlayTime(progress::DailyChallengeMode::Protect), 2);
}

TEST_F(ChallengeDay, TheSecondPopupStartsAStationTooAndANewDayBringsItsFirstPrice) {
  game->Load("NEW_SelectLevel");
  alone.Seconds(1.5f);
  GameManager::Instance()->LevelPlay = 1;
  // Uses up the first play, so that the popup opens with the video as its price.
  progress::CountStationPlay(1);
  CanvasPopup::instance()->Show("ShowDailyChallengePrepare", progress::StationChoice{});
  ASSERT_TRUE(alone.WaitFor("DailyChallengePrepare/PlayVideo"));
  // The day changes while the popup is open, and it must then offer the energy price without being
  // opened again.
  PassTime(engine::TimeSpan::Days(1));
  ui.Seconds(1.5f);
  CurrencyDataSystem::SetEnergy(10);
  ui.Tap("DailyChallengePrepare/Play");
  ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }, 20));
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::DailyChallenge);
  EXPECT_EQ(CurrencyDataSystem::Energy(), 0);
  // The play counted yesterday no longer matters: of the new day's two plays one is left.
  EXPECT_EQ(progress::StationPlaysLeft(1), 1);
}

TEST_F(ChallengeDay, WithoutAnAnswerTheTabOpensAllTheSame) {
  for (const char* key : {"pL1", "pL2"}) server.Give(key, 1);
  game->Load("NEW_SelectLevel");
  alone.Seconds(1.5f);
  // Earlier exchanges must be finished before the server begins to drop requests, so that only the
  // tab's own are lost.
  ASSERT_TRUE(Settle());
  server.Behave({.drop = 1});
  // Has to exist before the tap and live to the end of the test, as the network errors may come at
  // any time in between.
  const NetworkTrouble expected;
  ui.Tap("TabBar/DailyChallenge");
  EXPECT_TRUE(alone.Until([] { return Driver::Find("Modes/Survival"); }, 60));
  EXPECT_FALSE(progress::DailyChallengeManager::ReadyToGetData());
}

// The server keeps no score of this mode, and must not take its claim for another's.
TEST_F(ChallengeDay, RescuesRewardsStayLockedAndAreNeverReported) {
  using namespace progress;
  // Gives another mode a score of 900, which a claim sent under the wrong mode could draw on.
  DailyChallengeManager::ReportPlay(DailyChallengeMode::Survival1Hp, 900);
  ASSERT_TRUE(Settle() && Await(DailyChallengeManager::Fetch()));
  CanvasPopup::instance()->Show("ShowRescueRewardPopUp");
  ASSERT_TRUE(alone.WaitFor("Row0/Goal"));
  EXPECT_FALSE(Driver::Find("Row0/Claim"));
  // Claims directly, since the popup has no button for it, and the server must still hear nothing.
  DailyChallengeManager::ClaimReward(DailyChallengeMode::Rescue, 0);
  ASSERT_TRUE(Settle());
  EXPECT_TRUE(server.Heard(protocol::ClaimDc::kCode).empty());
}

TEST(StationLoot, IsOfTheStationsKind) {
  const auto stones = [] {
    int all = 0;
    for (int number = 1; number <= 10; ++number) all += CurrencyDataSystem::GetStone(number);
    return all;
  };
  const auto recipes = [] {
    int all = 0;
    for (int type = 1; type <= 4; ++type) all += CurrencyDataSystem::GetRecipe(static_cast<ItemType>(type));
    return all;
  };
  // Indexed by the numeric value of DailyChallengeType, so the order here must follow that enum.
  const std::function<int()> stocks[] = {&CurrencyDataSystem::Gold, &CurrencyDataSystem::Gem, stones,
                                         recipes};
  constexpr uint64_t kSeed = 8;  // with some others hardly a stone falls
  for (int page = 2; page <= 6; ++page) {
    PilotedStage stage({.mode = GamePlayMode::DailyChallenge,
                        .level = page,
                        .ship = 3,
                        .shipLevel = page < 5 ? 30 : 50,
                        .pilot = PilotKind::immortal},
                       kSeed);
    // Pages count from 1 and the list from 0, so page 2 reads entry 1.
    const DailyChallengeType kind = progress::RefreshDCDatas().at(page - 1).dcType;
    // Set before Fly, because the kind decides which stock the flight is expected to fill.
    GameManager::Instance()->dailyChallengeType = kind;
    const auto& stock = stocks[static_cast<int>(kind)];
    const int before = stock();
    ASSERT_TRUE(stage.Fly().won) << stage.flight.Line();
    stage.Seconds(5);
    EXPECT_GT(stock() - before, 1) << stage.flight.Line();
  }
}

}  // namespace
}  // namespace game
