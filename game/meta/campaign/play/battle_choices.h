// What the dialogs before a battle share: the choice of difficulty, ship and boosters, and paying to start.
//
//   if (!CanStartBattle(energy)) return;
//   StartBattle(*this, GamePlayMode::BossMode, energy, ChosenBoosters(*object));
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/ui/toggle.h"
#include "game/app/catalogs.h"
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/base_popup.h"

namespace game::campaign {

// "campaign/parts/difficulty". One that looks locked can still be chosen: its dialog decides what is played.
class ToggleSelectPlayMode : public engine::Component {
 public:
  void SetLockStatus() { SetLook(false, false); }
  void SetUnlockStatus() { SetLook(true, false); }
  void SetPassStatus() { SetLook(true, true); }
  void SetStatus(int difficulty, int passed) { SetLook(difficulty <= passed, difficulty < passed); }
  void SetToggleManual(bool on) { Get<engine::Toggle>()->Set(on); }
  bool isToggleOn() const { return Get<engine::Toggle>()->isOn; }

 protected:
  // Tints the card. The toggle's mark covers the card of the chosen one.
  static constexpr engine::Color kUnchosen{0.5f, 0.5f, 0.5f};
  void SetLook(bool isOpen, bool isPassed);
};

// One of "campaign/parts/boosters". With none in stock it opens the purchase and stays off.
class ToggleSelectBooster : public engine::Component {
 public:
  BoosterType boosterType = BoosterType::Power;

  bool isToggleCheck() const { return Get<engine::Toggle>()->isOn; }

  void Created() override;
  void Enabled() override { ShowStock(); }
  void Disabled() override { Get<engine::Toggle>()->Show(false); }

 private:
  void ShowStock();
  void Toggled(bool on);
};

std::vector<BoosterType> ChosenBoosters(const engine::SceneObject& dialog);

// What "ShowDialogSelectShip" is opened with.
struct ShipChoice {
  int energy = 5;  // that the battle costs; 0 is not shown
};

// "campaign/parts/ship": the ship in use. A touch opens the ship choice.
class ShipPreview : public engine::Component {
 public:
  engine::Event<> onChosen;  // the ship choice has closed

  void ShowShip();
  void SelectShip();

  void Enabled() override { ShowShip(); }
};

void ShowShipOn(engine::Skeleton& preview, ShipIndex ship);
// Idle, centered on its parent and scaled to fit a square of `room` world units.
void ShowBossOn(engine::Skeleton& preview, BossName boss, float room);

// The dialog's "Play" with its price in energy. While an easier difficulty must be won first, it says so, and
// so does the line "Requirement".
void ShowPlayButton(kit::View dialog, int energy, bool isReached);

// If not, the player is offered energy, or told that the ship in use is too worn.
bool HasEnergyFor(int energy);
bool CanStartBattle(int energy, const char* tooWornText = "lbl-spaceshipwrong");

// Takes the energy, closes the dialog and loads the battle. The battle takes the boosters from the stock.
void StartBattle(BasePopupUI& dialog, GamePlayMode mode, int energy, std::vector<BoosterType> boosters,
                 SceneName scene = SceneName::NEW_Gameplay);

}  // namespace game::campaign
