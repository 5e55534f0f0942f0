/*
 * Passes campaign levels for the open account and removes that account. Passing levels goes
 * through the server when online; offline it queues the wins as messages and writes the progress
 * locally. Removal runs in a fixed order: check the settings, ask the server, and only after its
 * success wipe the local data and end the app.
 */
#include "game/devtools/panels/data_server_tools.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/restart.h"
#include "game/battle/hud/gameplay_scene_control.h"
#include "game/core/constants.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/finished_plays.h"
#include "game/data/settings.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::devtools::DataServerTools {

using namespace progress::LevelDataRuntime;

void UnlockToLevel(int lv) {
  if (Login::Get().IsOnline()) return SetPassToLevel(lv);
  const int64_t start = GameplaySceneControl::Instance()->utcTimeStartLevel;
  const int last = std::min(lv, KtCommonDatas::MAX_LEVEL_CLAIM);
  // One won campaign play is queued for each level. Adding the level to the start time gives each
  // message its own, rising time: level 1 gets start + 1, level 2 start + 2.
  for (int level = 1; level <= last; ++level) {
    TotalDataCachedMsg::AddMessage({.shipUsing = GameManager::ShipUsing(),
                                    .level = level,
                                    .mode = static_cast<int>(GamePlayMode::Campaign),
                                    .difficult = static_cast<int>(TrialModePlay::NORMAL),
                                    .isWin = true,
                                    .timeCreated = start + level});
  }
  WaitScene::Instance()->LoadScene(SceneName::Home);
  // Moves each level up one step and stops at 3: an unpassed level at 0 becomes 1, 2 becomes 3,
  // and 3 stays.
  for (int level = 1; level <= last; ++level)
    DataManager::SetData("pL" + std::to_string(level), std::clamp(GetPassedLevel(level) + 1, 1, 3));
  // The totals are refreshed after the loop so that they take in the new values, and the account
  // is kept last.
  RefreshMaxLevelAndStarTotal();
  AccountData::Now().Keep();
}

void UnlockAllLevel() { UnlockToLevel(KtCommonDatas::MAX_LEVEL_CLAIM); }

void UnlockCurrentLevel() {
  const auto* map = engine::Objects().FindFirst<campaign::ChapterUI>();
  // The level to pass is read from the open map, so without one there is nothing to do.
  if (!map) return;
  SetPassLevelData(map->levelCurrent, TrialModePlay::NORMAL);
  const auto goHome = [] {
    WaitScene::Instance()->LoadScene(SceneName::Home);
    RefreshMaxLevelAndStarTotal();
  };
  CoroutineUtils::PlayCoroutine(goHome, 1);
}

// CreateForceRemoveAccount asks this itself; it is also public so that a caller can ask before
// clearing anything of its own.
bool CanAskForRemoval() {
  const bool hasWord = !TheSettings().deletionWord.empty();
  if (!hasWord) engine::LogError("the account is not removed: settings.json has no \"deletionWord\"");
  return hasWord;
}

// Not a static coroutine: the server ends the session of a removed account, which may restart the game first.
void ClearLevelData() { engine::App().Keep(CreateForceRemoveAccount()); }

engine::Routine CreateForceRemoveAccount() {
  if (!CanAskForRemoval()) co_return;
  const engine::HttpCall call = PostToGate(KtPostRequestHttp::CreateRemoveDataUser(), 0);
  // A failed request ends here with the local data untouched. If the error has no text, the status
  // is logged instead, such as "HTTP 500".
  if (!co_await call) {
    engine::LogError(call->error.empty() ? "HTTP " + std::to_string(call->code) : call->error);
    co_return;
  }
  co_await engine::Seconds(0.5f);
  RemoveDataUserSuccessAction();
}

// Call this only once the server has confirmed the removal, as it erases the account's local data
// and preferences without asking again.
void RemoveDataUserSuccessAction() {
  WebSocketManager::Get().CloseLoginClient();
  AccountData::Now().Forget();
  DataManager::ClearAllData();
  engine::Prefs().DeleteAll();
  KtSceneSystem::RestartGame();
  engine::App().Quit();
}

}  // namespace game::devtools::DataServerTools
