/*
 * Collects setup steps that features register, runs them in Step order after the tutorial, then
 * waits for the level select scene to set campaign mode.
 */
#include "game/app/home_setup.h"

#include <map>

#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/data/account/account_data.h"

namespace game::BrinHomeSetup {
namespace {

// A function-local static is built on first use, so registrations from other files work whatever
// order their globals are constructed in.
std::multimap<Step, std::function<void()>>& Steps() {
  static std::multimap<Step, std::function<void()>> all;
  return all;
}

engine::Routine ChooseCampaign() {
  co_await engine::Until([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); });
  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
}

}  // namespace

AfterTutorial::AfterTutorial(Step place, std::function<void()> setUp) {
  Steps().emplace(place, std::move(setUp));
}

void SetupByTut() {
  for (const auto& [place, setUp] : Steps()) engine::Guarded(nullptr, "a step after the tutorial", setUp);
  engine::Routines::Get().Start(ChooseCampaign(), &AccountData::Now(), engine::Lasts::Program);
}

}  // namespace game::BrinHomeSetup
