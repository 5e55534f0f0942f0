/*
 * Starts the menu music, leads the buttons to the campaign or the settings, and moves the ship.
 * Enabled stores the resting place and starts a tween of share, from which Update works out the
 * position.
 */
#include "game/ui/home/home_screen.h"

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/fx/sound_manager.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Ease;
using engine::Tween;

void NewHomeController::Start() { SoundManager::PlayMenuMusicBg(); }

void NewHomeController::ClickPlaySingle() {
  // Set before the load, so that the new scene finds the mode in place.
  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
  WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay);
}

void NewHomeController::ClickSettings() { CanvasPopup::instance()->Show("settingPanel"); }

DESCRIBE(NewHomeController, ClickPlaySingle, ClickSettings);

void HomeShip::Enabled() {
  rest = object->Position();
  object->SetPosition(rest + engine::Vec3{0, -6});
  Tween(this).To(&HomeShip::share, 1, 1.1f).Ease(Ease::OutCubic);
}

void HomeShip::Update() {
  time += engine::Time().delta;
  const float x = std::sin(time * 0.7f) * sway;
  // The cosine follows the sideways speed: the ship leans most in the middle of its drift and is
  // upright at either end.
  const float lean = std::cos(time * 0.7f);
  object->SetPosition(rest + engine::Vec3{x, std::sin(time * 1.3f) * rise - (1 - share) * 6});
  object->SetAngle(-lean * 5);
}

DESCRIBE(HomeShip, sway, rise);

}  // namespace game
