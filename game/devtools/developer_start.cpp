/*
 * Carries out a developer's start options in two steps. PrepareDeveloperStart sets up the panels,
 * checks the popup's key and queues FollowDeveloperOptions for after the first scene. That one
 * starts the wait for the popup and fills the account, once at that point and again whenever a
 * login ends.
 */
#include "game/devtools/developer_start.h"

#include "game/app/scene_names.h"
#include "game/devtools/panels/developer_cheat.h"
#include "game/devtools/rich/rich_account.h"
#include "game/net/login/login.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

namespace {

// Takes the name by value, because the routine needs it after its caller has returned.
engine::Routine OpenPopupAfterStart(std::string name) {
  co_await engine::Until([] {
    return !KtSceneSystem::IsScene(SceneName::NEW_Init) && !KtSceneSystem::IsScene(SceneName::NEW_Login);
  });
  CanvasPopup::instance()->ShowSample(name);
}

void FollowDeveloperOptions() {
  engine::Game& game = engine::App();
  if (!game.options.popup.empty()) game.Keep(OpenPopupAfterStart(game.options.popup));
  if (game.options.account.empty()) return;
  RichShare::GiveAll();
  Login::Get().ended.Add(&game, [](bool) { RichShare::GiveAll(); });  // a login brings the server's numbers
}

}  // namespace

void PrepareDeveloperStart(engine::Game& game) {
  devtools::KeepPanels(game, std::getenv("STARVEIL_TOOLS") != nullptr);
  if (game.options.popup.empty() && game.options.account.empty()) return;
  // Called only for its exception: a wrong key fails here, not after the login.
  if (!game.options.popup.empty()) PopupTable::Find(game.options.popup);
  engine::Prefs().Set("FirstOpen", 1);  // to the home screen, not into a newcomer's first battle
  game.afterFirstScene.push_back({"developer options", &FollowDeveloperOptions});
}

}  // namespace game
