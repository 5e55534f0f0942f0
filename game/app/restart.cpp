#include "game/app/restart.h"

#include "engine/asset/assets.h"
#include "game/app/game_manager.h"
#include "game/app/hub.h"
#include "game/app/kept.h"
#include "game/core/time/wait_for_second_cache.h"

namespace game {

namespace {
engine::Scoped<ClearSceneControl::Message> message(engine::Scope::App);
}

void ClearSceneControl::SetBuffer(ShowInfoWhenRestartType type, std::string text) {
  *message = {type, std::move(text)};
}
const ClearSceneControl::Message& ClearSceneControl::Buffer() { return *message; }

engine::Routine ClearSceneControl::Clear() {
  if (VelmManager::Exists()) VelmManager::Instance()->UserLogOutEvent();
  const bool wasInMatch = GameManager::Instance()->modePlay == GamePlayMode::PVP;
  std::string list = "=====================================================\nThe restart destroys:\n";
  for (engine::SceneObject* root : std::vector(engine::App().scenes.KeptRoots())) {
    if (std::find(keepObjectNames.begin(), keepObjectNames.end(), root->name.Text()) != keepObjectNames.end())
      continue;
    list += root->name.Text() + "\n";
    Destroy(*root);
  }
  engine::LogInfo(list);
  CoroutineHandler::StopAllCoroutine();
  GameManager::GameStateCurrent() = GameState::InUI;
  co_await engine::NextTick();  // they are gone, and nobody reads the account any more
  engine::EndScope(engine::Scope::Account);
  engine::Assets::Made().ForgetUnused();
  MakeKeptServices();
  if (wasInMatch) GameManager::Instance()->modePlay = GamePlayMode::PVP;  // the login may lead back into it
  KtSceneSystem::LoadScene(SceneName::NEW_Login);
}
DESCRIBE(ClearSceneControl, keepObjectNames);

// The newest request for a scene wins, and another one may just be under way: a battle that begins, for
// instance.
static engine::Routine EnterClearScene() {
  for (bool isThere = false; !isThere;) {
    const auto load = engine::App().scenes.Load(std::string(engine::NameOf(SceneName::ClearScene)));
    isThere = co_await load->done;
  }
}

void KtSceneSystem::RestartGame(ShowInfoWhenRestartType type, std::string text) {
  // Two at once would displace each other for ever.
  static engine::Scoped<engine::RunningRoutine> entering(engine::Scope::App);
  ClearSceneControl::SetBuffer(type, std::move(text));
  if (!entering->Running()) *entering = engine::App().Keep(EnterClearScene());
}

}  // namespace game
