// The app goes to the background while a battle's loading screen is up.
#include "game/app/loading.h"
#include "tests/game/devtools/piloted.h"

namespace game {
namespace {

TEST(APauseWhileLoading, IsNotHiddenByTheLoadingScreen) {
  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::Campaign}) {
    PilotedGame app;
    GameManager::Instance()->modePlay = mode;
    GameManager::Instance()->LevelPlay = 1;
    WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true);
    ASSERT_TRUE(app.Until([&] { return app.IsIn("NEW_Gameplay"); }, 10));
    app.Seconds(0.2f);
    for (const auto kind : {engine::InputEvent::Kind::Pause, engine::InputEvent::Kind::Resume})
      engine::Input::Get().Add({kind});
    EXPECT_TRUE(app.ui.WaitFor("Resume", 3)) << engine::NameOf(mode);
  }
}

}  // namespace
}  // namespace game
