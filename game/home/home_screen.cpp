/*
 * Starts the menu music, leads from the home screen into a chapter battle and moves the ship. Play
 * sets the mode, sends the screen's controls and the ship away together, and loads the battle once
 * they have gone. The ship's place is worked out each frame from `rest`, a drift and `away`; the
 * tweens change only `away`.
 */
#include "game/home/home_screen.h"

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/touch.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/menu_hub.h"
#include "game/core/ui/arrives.h"
#include "game/fx/sound_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Ease;
using engine::Tween;

void NewHomeController::Start() { SoundManager::PlayMenuMusicBg(); }

engine::Routine NewHomeController::Play() {
  // Held by the routine until it ends, so a second tap can't start another battle during either
  // wait.
  const engine::Token block = engine::Touches::Get().block.Ask();
  GameManager::Instance()->modePlay = GamePlayMode::Chapter;
  GameManager::Instance()->ResetBoosterUsing();
  SoundManager::PlaySound("ShipStartFly");
  Arrives::SendAway(*screen);
  constexpr float kSeconds = 0.7f;
  if (HomeShip* ship = engine::Objects().FindFirst<HomeShip>()) ship->FlyOff(kSeconds);
  co_await engine::RealSeconds(kSeconds);
  WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true);  // the ship hides it
  co_await engine::RealSeconds(1);  // the loading screen keeps touches off from here on
}

void NewHomeController::ClickSettings() { CanvasPopup::instance()->ShowSettingHome(); }

DESCRIBE(NewHomeController, screen, ClickPlaySingle, ClickSettings);

void HomeShip::Enabled() {
  VelmOther::GetShipSkeletonData(ShipDataManager::GetFavShipIndex(), *object->GetBelow<engine::Skeleton>());
  rest = object->Position();
  Tween(this).To(&HomeShip::away, 0, 1.2f).Ease(Ease::OutCubic);
}

void HomeShip::Update() {
  time += engine::Time().delta;
  object->SetPosition(rest + engine::Vec3{std::sin(time * 0.7f) * sway, std::sin(time * 1.3f) * rise + away});
  // The cosine matches the sideways sine: the lean is greatest in mid-crossing and zero at the
  // turning points.
  object->SetAngle(std::cos(time * 0.7f) * -5);
}

void HomeShip::FlyOff(float seconds) {
  if (engine::Skeleton* hull = object->GetBelow<engine::Skeleton>()) hull->Play("booster", {.track = 1});
  // InBack first pulls the ship a little down, then sends it up to 14.
  Tween(this).To(&HomeShip::away, kFarAbove, seconds).Ease(Ease::InBack);
}

DESCRIBE(HomeShip, sway, rise);

}  // namespace game
