// The player turns to something else in a battle.
#include "game/app/loading.h"
#include "tests/game/devtools/piloted.h"

namespace game {
namespace {

using Kind = engine::InputEvent::Kind;

// Goes from the home scene straight into a battle of the given mode, with or without the window's
// focus. The focus is set before the loading starts, so a battle can also be loaded while the
// player is away.
struct Battle : PilotedGame {
  explicit Battle(GamePlayMode mode, bool hasFocus = true) {
    engine::Input::Get().Add({.kind = Kind::Focus, .on = hasFocus});
    GameManager::Instance()->modePlay = mode;
    GameManager::Instance()->LevelPlay = 1;
    // Relies on the order of the enumerators: BombMaster and the modes after it share one scene,
    // those before it use the ordinary one.
    const bool isSide = mode >= GamePlayMode::BombMaster;
    WaitScene::Instance()->LoadScene(isSide ? SceneName::NEW_Gameplay_SubGameMode : SceneName::NEW_Gameplay,
                                     true);
    Until([&] { return IsIn(isSide ? "NEW_Gameplay_SubGameMode" : "NEW_Gameplay"); }, 10);
  }
};

TEST(APauseWhileLoading, IsNotHiddenByTheLoadingScreen) {
  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::Campaign}) {
    Battle app(mode);
    app.Seconds(0.2f);
    // Both events are added before the next tick, so the app is back at once. The pause must
    // outlast that, with its Resume button visible despite the loading.
    for (const Kind kind : {Kind::Pause, Kind::Resume}) engine::Input::Get().Add({kind});
    EXPECT_TRUE(app.ui.WaitFor("Resume", 3)) << engine::NameOf(mode);
  }
}

TEST(AWindowThatLosesTheFocus, PausesTheBattleAndLiftsTheFinger) {
  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::Campaign, GamePlayMode::Survivor1HP}) {
    SCOPED_TRACE(engine::NameOf(mode));
    Battle app(mode);
    app.Seconds(6);
    engine::Input& input = engine::Input::Get();
    input.Add({Kind::Down, 1, {360, 300}});
    app.Seconds(0.2f);
    EXPECT_FALSE(engine::Time().Paused());
    // The focus goes and returns twice without a tick between, ending with the focus on. The
    // battle must still be paused: a return does not lift the pause, and a second loss does not
    // toggle it.
    for (const bool on : {false, true, false, true}) input.Add({.kind = Kind::Focus, .on = on});
    app.Seconds(1);
    EXPECT_TRUE(engine::Time().Paused());
    // No Up was ever sent for the finger put down above, so losing the focus has to release it.
    EXPECT_FALSE(input.pointer.held);
    app.ui.Tap("Resume");
    EXPECT_TRUE(app.Until([] { return !engine::Time().Paused(); }, 6));
  }
}

TEST(AWindowThatLosesTheFocus, LetsNoBattleBeginWithoutThePlayer) {
  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::Campaign, GamePlayMode::Tutorial}) {
    SCOPED_TRACE(engine::NameOf(mode));
    Battle app(mode, false);
    app.Seconds(5);
    EXPECT_TRUE(engine::Time().Paused());
    EXPECT_FALSE(WaitScene::Instance()->IsHoldingShowLoading) << "or the loading would seem to take too long";
    engine::Input::Get().Add({.kind = Kind::Focus, .on = true});
    // The tutorial goes on as soon as the focus returns; the other modes wait for a tap on Resume.
    if (mode != GamePlayMode::Tutorial) app.ui.Tap("Resume");
    EXPECT_TRUE(app.Until([] { return !engine::Time().Paused(); }, 6));
  }
}

}  // namespace
}  // namespace game
