// The app as a whole: what is kept, the way from scene to scene, and a restart.
#include <fstream>

#include "engine/input/input.h"
#include "engine/platform/device.h"
#include "engine/sound/sounds.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/app/restart.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/data/account/data_manager.h"
#include "game/ui/notices/session_voice.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/engine/file/full_disk.h"
#include "tests/engine/ui/interface_fixture.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

using namespace game;

namespace {

// Starts the app through its first scene, and 120 steps later it stands at Home. The app is
// prepared and "FirstOpen" stored before the load. The tests begin from that state.
struct Application : engine::InterfaceTest {
  Application() {
    PrepareApp(game);
    engine::Prefs().Set("FirstOpen", 1);
    game.Load("NEW_Init");
    game.Run(120);
  }
  Driver ui{game};

  // All that could keep a player from going on.
  bool IsFree() {
    // The loading screen is asked for twice: it may no longer count as shown while its object is
    // still active, and then the player is not free yet.
    return !BackSystem::Instance()->isLock() && !touches.block.On() &&
           !WaitScene::Instance()->loading->IsShown() &&
           !WaitScene::Instance()->loading->cg->object->IsActive();
  }
};

TEST_F(Application, ReachesHomeAndQuitsAtTheSecondPress) {
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::Home));
  EXPECT_TRUE(IsFree());
  engine::Texts::Get().SetLanguage("de");
  ui.Back();
  game.Run(2);
  EXPECT_TRUE(ToastSays("Zum Beenden noch einmal auf Zurück tippen."));
  // With the two steps above, the second press comes 1.5 s after the first, which is too late. It
  // counts as a new first press, so the one half a second later quits.
  game.Run(88);
  ui.Back();
  EXPECT_FALSE(game.Quits()) << "the second press came too late";
  game.Run(30);
  ui.Back();
  EXPECT_TRUE(game.Quits());
}

TEST_F(Application, NoLoadLastsForEver) {
  const engine::LogCapture log;
  // Time stands still for the whole test, so the loading screen may not depend on scaled time to
  // go away.
  const engine::Token pause = engine::Time().scale.Ask(0);
  WaitScene::Instance()->LoadScene("Nowhere");
  game.Run(60);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::Home));
  EXPECT_TRUE(IsFree());

  // With true, the loading screen stays until the scene reports that it is ready, which nobody
  // does here. It must still be there after 10 s and have given up after 16.
  WaitScene::Instance()->LoadScene(SceneName::Home, true);
  game.Run(10 * 60);
  EXPECT_FALSE(IsFree()) << "it waits for the scene to say that it is ready";
  game.Run(6 * 60);
  EXPECT_TRUE(IsFree());

  WaitScene::Instance()->LoadScene(SceneName::Home, true);
  game.Run(60);
  // This is the report the screen waits for. It frees the player within a second, long before the
  // time limit.
  WaitScene::Instance()->HideHoldShowLoading();
  game.Run(60);
  EXPECT_TRUE(IsFree());
}

TEST_F(Application, BalancesBelowZeroAreLiftedAtHome) {
  const char* const lifted[] = {"energy", "crystal", "gold",    "bombB",  "shieldB",
                                "powerB", "superB",  "ship2TK", "ship7TK"};
  for (const char* key : lifted) DataManager::SetData(key, -7);
  // Not among the keys that are lifted, so it shows that Home corrects certain balances and not
  // every negative number.
  DataManager::SetData("ship9TK", -1);
  game.Load("Home");
  game.Run(2);
  for (const char* key : lifted) EXPECT_EQ(DataManager::GetDataInt(key), 0) << key;
  EXPECT_EQ(DataManager::GetDataInt("ship9TK"), -1);
}

TEST_F(Application, ARestartForgetsTheAccountAndSaysWhy) {
  engine::Prefs().Set("Tutorial", 1);
  DataManager::SetData("gold", 500);
  CanvasPopup::instance()->Show("piggybank");
  game.Run(30);
  // The reference turns empty when the popup canvas is destroyed, which proves below that the
  // restart made a new one.
  const engine::Ref<CanvasPopup> before = CanvasPopup::instance();
  // Compared after the restart: objects kept across scenes must neither pile up nor go missing.
  const size_t kept = game.scenes.KeptRoots().size();
  bool cameLate = false;
  // Due after 2 s. The test runs on for more than 4 s after the restart, so it would have fired if
  // the restart had not dropped it.
  CoroutineUtils::PlayCoroutine([&] { cameLate = true; }, 2);

  WaitScene::Instance()->LoadScene(
      SceneName::Upgrade);  // whose load begins only after the restart was asked for
  KtSceneSystem::RestartGame(ShowInfoWhenRestartType::Popup, "Please login again.");
  game.Run(60);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::NEW_Login));
  const NoteLoginUIPopup& note = *engine::Objects().FindFirst<NoteLoginUIPopup>();
  EXPECT_EQ(note.noteText->Words(), "Please login again.");
  EXPECT_FALSE(before);
  EXPECT_EQ(game.scenes.KeptRoots().size(), kept);
  // The note is the only popup that counts, so the one opened before the restart has left the back
  // stack as well.
  EXPECT_EQ(BackSystem::Instance()->Top(), &note);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);

  ui.Tap(note.ok->object->name.Text());
  game.Run(180);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::NEW_SelectLevel));
  EXPECT_TRUE(IsFree());
  // The message was handed over through this buffer and must be gone once shown, or the next start
  // could show it again.
  EXPECT_TRUE(ClearSceneControl::Buffer().bufferStr.empty());
  EXPECT_FALSE(cameLate) << "it belonged to the time before";
}

TEST_F(Application, ClosingANoteTouchesNothingBelowIt) {
  const auto tell = [this] {
    SessionVoice::Instance()->Note("Your device is full");
    ui.Seconds(1);
  };
  // An empty string means that no dialog may be left. The comparison gives 0 or 1, which is also
  // the number of popups expected.
  const auto expectOnly = [this](const char* dialog) {
    ui.Seconds(0.6f);
    EXPECT_FALSE(ui.Find("Note/Ok"));
    EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), *dialog != 0);
    EXPECT_TRUE(!*dialog || ui.Find(dialog));
  };
  tell();
  CanvasPopup::instance()->Show("piggybank");
  ui.Seconds(1);
  // The dialog was opened after the note, yet going back must close the note and leave the dialog.
  ui.Back();
  expectOnly("piggybank");
  ui.Back();
  tell();
  // The place is taken now, because the taps below must hit the same spot even when the button
  // there has gone or belongs to another note.
  const engine::Vec2 ok = Driver::PlaceOf(*ui.Find("Note/Ok"));
  SessionVoice::Instance()->Note("A save is damaged");
  // The first tap closes the first note. The second falls at once on the same place and must not
  // close the note that follows, which would then be lost unread.
  for (int tap = 0; tap < 2; ++tap) ui.TapAt(ok);
  ui.Seconds(1);
  EXPECT_EQ(ui.TextOf("Note/Message"), "A save is damaged");
  for (int tap = 0; tap < 2; ++tap) ui.TapAt(ok);
  expectOnly("");
}

TEST_F(Application, TheWaitingOverlayGoesByItself) {
  ServerProcessUI& overlay = *ServerProcessUI::Instance();
  overlay.ShowWaiting();
  game.Run(90);
  // Shown again after 1.5 s. Another 1.5 s later it is still there, 2.5 s after this call it has
  // gone, so the limit lies between the two and starts anew with a call.
  overlay.ShowWaiting();
  game.Run(90);
  EXPECT_TRUE(overlay.waitingUI->object->IsActive()) << "it counts from the latest call";
  const engine::LogCapture log;
  game.Run(60);
  EXPECT_FALSE(overlay.waitingUI->object->IsActive());
  EXPECT_TRUE(log.Has("Force hide waiting"));

  // With 20 levels passed, the overlay outlasts 200 steps, 3.3 s, which is more than it was given
  // above.
  CampaignProgress::Get().passed = 20;
  overlay.ShowWaiting();
  game.Run(200);
  EXPECT_TRUE(overlay.waitingUI->object->IsActive()) << "a longer campaign takes longer to load";
  // Has to be hidden first, so that the state read below can only come from the call made during
  // gameplay.
  overlay.HideWaiting();

  GameManager::GameStateCurrent() = GameState::InGameplay;
  overlay.ShowWaiting();
  EXPECT_FALSE(overlay.waitingUIState);
}

TEST_F(Application, ToastsAreUsedAgain) {
  // With true, inactive toasts are counted too, so those waiting to be used again are included.
  const auto count = [] { return engine::Objects().FindAll<ToastObj>(true).size(); };
  for (int i = 0; i < 5; ++i) {
    ToastManager::Show("Copied", 0.5f);
    ToastManager::Show("Copied", 0.5f);
    // 1.5 s are enough for both toasts to go, so the next pair can take their objects. Ten toasts
    // thus need two.
    game.Run(90);
  }
  EXPECT_EQ(count(), 2u);
  EXPECT_TRUE(engine::Objects().FindAll<ToastObj>().empty());

  ToastManager::Show("Copied", 60);
  game.Run(30);
  engine::Objects().FindFirst<ToastObj>()->Hide();
  game.Run(30);
  EXPECT_TRUE(engine::Objects().FindAll<ToastObj>().empty()) << "hidden before its time";
}

TEST_F(Application, AToastIsNoLargerThanItsText) {
  // The short text comes again after the long one: a toast that is used again must also shrink.
  for (const char* text : {"Copied", "Please activate the package to claim more gems", "Copied"}) {
    ToastManager::Show(text, 0.5f);
    game.Run(30);
    const engine::Label& shown = *engine::Objects().FindFirst<ToastObj>()->text;
    const engine::Rect& lines = shown.Laid().covered;
    EXPECT_NEAR(lines.width, shown.Get<engine::Frame>()->Width(), 2) << text;
    EXPECT_LE(lines.height, shown.Get<engine::Frame>()->Height()) << text;
    game.Run(60);
  }
}

TEST_F(Application, ARefusalSoundsUnlikeGoodNews) {
  const auto heard = [] {
    return std::pair(engine::Audio().Begun("toast"), engine::Audio().Begun("button_no"));
  };
  ToastManager::Show("Copied");
  EXPECT_EQ(heard(), std::pair(1, 0));
  ToastManager::Refuse("Not enough gold");
  ToastManager::Refuse("Not enough gold");
  EXPECT_EQ(heard(), std::pair(1, 1)) << "two at once are heard as one";
}

TEST(Saves, TellOfDamageAndOncePerFullDisk) {
  const TestFolder phone("phone");
  const engine::GameOptions options{.data = phone.path};
  {
    engine::Game game(options);
    engine::Prefs().Set("music", 0);
  }
  // The temporary stream is closed at the end of the statement, so the damaged text is on the disk
  // before the second game reads it.
  std::ofstream(phone.path + "/saves/device/preferences.json") << "damaged";
  const engine::LogCapture log;
  engine::Game game(options);
  StartWholeApp(game);
  Driver ui(game);
  // The disk is full for as long as this holds a value: emplace fills it, reset makes room.
  std::optional<FullDisk> full;
  // ASSERT_TRUE leaves this lambda but not the test, so the steps after a missing note still run.
  const auto expectNote = [&](const char* text) {
    ASSERT_TRUE(ui.WaitFor("Note/Ok"));
    EXPECT_EQ(ui.TextOf("Note/Message"), engine::Texts::Of(text));
    // Remembered so that the disk can be filled again after the picture. The 70 s that follow must
    // pass under the same trouble without a second note.
    const bool isFull = full.has_value();
    full.reset();  // the picture needs room too
    ui.Picture(text);
    if (isFull) full.emplace();
    ui.Tap("Note/Ok");
    ui.Seconds(70);
    EXPECT_FALSE(ui.Find("Note/Ok")) << "again";
  };
  expectNote("notice-save-damaged");
  // The second round expects the note anew, so a disk that fills again after lasting room must be
  // told of again.
  for (const int volume : {1, 2}) {
    full.emplace();
    engine::Prefs().Set("music", volume);
    expectNote("notice-no-room");
    // Four times there is room for 5 s and then none for 4 s. That counts as the same full disk,
    // so no note may come.
    for (int gap = 0; gap < 4; ++gap) {  // room that does not last
      full.reset();
      game.files.Finish();
      ui.Seconds(5);
      full.emplace();
      // A new value each time, so that there is something to save while the disk is full.
      engine::Prefs().Set("music", 3 + gap);
      ui.Seconds(4);
      EXPECT_FALSE(ui.Find("Note/Ok")) << "again";
    }
    full.reset();
    game.files.Finish();
    // 25 s of room are long enough to end the trouble, unlike the 5 s above, and the next full
    // disk is a new one.
    ui.Seconds(25);
  }
}

}  // namespace
