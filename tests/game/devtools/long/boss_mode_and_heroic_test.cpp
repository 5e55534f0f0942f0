// Boss mode and heroic stages, flown by the pilot to a win and to a loss.
#include "engine/file/preferences.h"
#include "game/app/loading.h"
#include "game/battle/drops/loot/coins_and_gems.h"
#include "game/battle/hud/stage/stage_progress.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/after_stage.h"
#include "tests/game/devtools/piloted_stage.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

// Flies boss and heroic stages to their results and checks stars, gems, gold and the tab that the
// player returns to. The first test takes its flights from a table; the fixture after it plays
// online from Home by touch. There a test opens a tab, touches its way into the stage, waits for
// the title, which also brings in the pilot, and then lets the win lead back. The last test
// changes accounts and looks for leftovers of the first one.
TEST(LaterModesFlown, OnlyAWinEarnsAStarAndBothLeadBackToTheirTab) {
  const struct {
    StageChoice choice;
    bool wins;
    const char* tab;
  } flights[] = {
      {{.mode = GamePlayMode::BossMode, .level = 5, .ship = 2, .shipLevel = 10}, true, "BossGroup"},
      {{.mode = GamePlayMode::BossMode, .level = 25, .ship = 3, .shipLevel = 19, .pilot = PilotKind::still},
       false,
       "BossGroup"},
      {{.mode = GamePlayMode::Heroic, .level = 1, .ship = 2, .shipLevel = 10}, true, "HeroicGroup"},
      {{.mode = GamePlayMode::Heroic, .level = 30, .pilot = PilotKind::still}, false, "HeroicGroup"}};
  constexpr int kStagesPassed = 41;
  for (const auto& [choice, wins, tab] : flights) {
    PilotedStage stage(choice);
    // Written after the stage is built and before it flies, so that the result is added to a known
    // total.
    for (int level = 1; level <= kStagesPassed; ++level)
      DataManager::SetData("pL" + std::to_string(level), 1);
    ASSERT_TRUE(stage.Fly().IsOver()) << stage.flight.Line();
    ASSERT_EQ(stage.flight.won, wins) << stage.flight.Line();

    const std::string onwards = wins ? "Win/Next" : "Lose/Next";
    ASSERT_TRUE(stage.ui.WaitFor(onwards, 30));
    stage.Seconds(1);
    stage.ui.Picture(std::string(tab) + (wins ? "_won" : "_lost"));
    // One star for each of the 41 levels, and the bool adds the rest: 42 after a win, 41 after a
    // loss.
    EXPECT_EQ(progress::LevelDataRuntime::StarTotal(), kStagesPassed + wins);
    stage.ui.Tap(onwards);
    EXPECT_TRUE(stage.Until([&] { return stage.ui.Find(tab); }, 10));
  }
}

struct LaterModesFromHome : OnlineTest {
  // Both drive the same game. This one keeps pace with the server and does the taps, while the
  // other does the long waits for scenes and battles.
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    BeginAfterStage(server, 10);
    ShipDataManager::UnlockShip(ShipIndex(1));
    ShipDataManager::SetShipLv(ShipIndex(1), 10);
    ShipDataManager::SetFavShip(ShipIndex(1));
    for (const char* welcomed : {"FVBM", "FVH"}) engine::Prefs().Set(welcomed, 1);
  }
  // A control that does not appear within 20 seconds ends only this walk: the ASSERT returns from
  // here, and the calling test goes on with the failure noted.
  void Touch(std::initializer_list<const char*> way) {
    for (const char* control : way) {
      ASSERT_TRUE(alone.WaitFor(control, 20));
      ui.Seconds(0.7f);
      ui.Tap(control);
    }
  }
  void OpenTab(const char* tab) {
    game->Load("Home");
    Touch({"ToFleet", "Play/Campaign", tab});
  }
  void AwaitTitle(const std::string& title) {
    ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }, 45));
    // The pilot is cloned once the battle scene is there, and it flies from then on without
    // further touches.
    Clone(*engine::Templates::Get().Build("pilot", engine::Json::Parse(R"({"Pilot": {}})")));
    EXPECT_TRUE(alone.Until([&] { return Reads(title); }, 10));
    alone.Seconds(0.8f);
    Driver::Picture(title);
  }
  static bool Reads(const std::string& words) {
    return std::ranges::count(engine::Objects().FindAll<engine::Label>(), words, &engine::Label::Words) > 0;
  }
  void WinAndReturnTo(const std::string& group) {
    // A win may show the spin first, so either screen ends the wait, and the spin is skipped to
    // reach the win screen.
    ASSERT_TRUE(
        alone.Until([] { return Driver::Sees("Win/Next") || Driver::Sees("spinEndGame/Skip"); }, 300));
    if (Driver::Sees("spinEndGame/Skip")) Touch({"spinEndGame/Skip"});
    ASSERT_TRUE(alone.WaitFor("Win/Next", 20));
    alone.Seconds(1);
    Driver::Picture(group + "_online_win");
    // Noted with the win screen already up, so the comparison at the end catches gold that is paid
    // a second time on the way back.
    const int gold = CurrencyDataSystem::Gold();
    ui.Tap("Win/Next");
    ASSERT_TRUE(alone.Until([&] { return Driver::Find(group); }, 20) && Settle());
    alone.Seconds(2);
    Driver::Picture(group + "_back");
    EXPECT_EQ(CurrencyDataSystem::Gold(), gold);
  }
};

TEST_F(LaterModesFromHome, ABossIsWonAndItsGemsStopAtTheLimit) {
  namespace Bosses = progress::BossModeManager;
  const int limit = Bosses::MaxCrystalCanEarnByEachMode(0);
  // Leaves room for a single gem. If the limit were 30, the count would start at 29, and the
  // battle's gems must bring it to 30/30 and no further.
  Bosses::IncreaseCrystalEarnInBossMode(5, 0, limit - 1);
  OpenTab("TabBar/Boss");
  Touch({"BossGroup/Previous", "Fight", "DialogPlayBossMode/Play"});
  AwaitTitle("BOSS 1");
  EXPECT_TRUE(Reads("RED FALCON"));
  // The manager belongs to the battle, so its drops can be changed only now that the scene has
  // loaded.
  GemDropManager::Instance()->mediumConfig = {100, {3, 3}};
  WinAndReturnTo("BossGroup");
  EXPECT_EQ(ui.TextOf("BossLevel"), "Boss 1 - Stage 5");
  EXPECT_EQ(ui.TextOf("Modes/Normal/Gems"), engine::Format("{0}/{0}", limit));
  EXPECT_EQ(server.Number("BMPL0"), 1);
}

TEST_F(LaterModesFromHome, AHeroicStageIsWonAgainstTheClock) {
  OpenTab("TabBar/Heroic");
  Touch({"Stage1/Top", "PrepareHeroic/Play"});
  AwaitTitle("HEROIC 1");
  alone.Seconds(8);
  const engine::Ref<ProcessTimeUI> box = engine::Objects().FindAll<ProcessTimeUI>().at(0);
  // The box shows whole seconds, so one second later the number must be lower by exactly one.
  const int left = std::stoi(box->text->Words());
  Driver::Picture("time_box");
  alone.Seconds(1);
  EXPECT_EQ(std::stoi(box->text->Words()), left - 1);
  ASSERT_TRUE(alone.Until([] { return Driver::Find("LastWave"); }, 200));
  // The box itself still exists at the last wave; it is only switched off.
  EXPECT_FALSE(box->On());
  Driver::Picture("last_wave");
  WinAndReturnTo("HeroicGroup");
  EXPECT_EQ(Await(Ask(protocol::GetHeroicReward{}))->s, 1);
  EXPECT_GT(Await(Ask(protocol::GetRankingGlobal{}))->ue.t, 30'000);
  // Stage 2 can be opened only if the win on stage 1 has counted.
  Touch({"Stage2/Top"});
  EXPECT_TRUE(ui.WaitFor("PrepareHeroic/Play"));
}

TEST_F(LaterModesFromHome, TheNextAccountInheritsNothing) {
  using liveops::HeroicManager;
  HeroicManager::RecordWin(1, 90);
  HeroicManager::Get().GrantPass();
  progress::BossModeManager::SetReceivedReward(0, 1);
  // Confirms that the first account really had the pass; otherwise the check that the next one
  // lacks it would prove nothing.
  ASSERT_TRUE(Settle() && HeroicManager::Get().Active());
  Login::Get().Left({});
  Login::Get().WithFacebook();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }) && Settle());
  EXPECT_EQ(HeroicManager::Stage(), 0);
  EXPECT_FALSE(HeroicManager::Get().Active());
  EXPECT_EQ(progress::BossModeManager::GetReceivedReward(0), 0);
}

}  // namespace
}  // namespace game
