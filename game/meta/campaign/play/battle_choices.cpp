/*
 * Drives the parts that dialogs before a battle share. Cards and boosters keep the player's choice
 * in their own toggles, and ChosenBoosters reads it from there only when asked. Starting takes two
 * steps: CanStartBattle tests energy and ship wear without taking anything, then StartBattle hands
 * mode and boosters to GameManager, takes the energy, closes the dialog and loads the scene.
 * StartBattle does not look at the balance itself, so the test has to come first.
 */
#include "game/meta/campaign/play/battle_choices.h"

#include "game/app/loading.h"
#include "game/app/menu_hub.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

DESCRIBE(ToggleSelectPlayMode);
DESCRIBE(ToggleSelectBooster, boosterType);
DESCRIBE(ShipPreview, onChosen, SelectShip);

// SetStatus derives both flags from the number of passed difficulties. With 1 passed, difficulty 0
// gets the filled star, 1 is open with an empty star, and 2 keeps the lock.
void ToggleSelectPlayMode::SetLook(bool isOpen, bool isPassed) {
  const kit::View parts(object);
  Get<engine::Image>()->color = kUnchosen;
  parts.Get<engine::Label>("Name").color = engine::Palette::Of(isPassed ? "coin" : "text");
  parts.SetPicture("Star", isPassed ? "icons/star" : "icons/star_empty");
  parts.Show("Lock", !isOpen);
}

void ToggleSelectBooster::Created() {
  kit::View(object).Get<engine::Image>("Icon").picture = progress::BoosterData(boosterType).sprite;
  Get<engine::Toggle>()->onChange.Add(this, &ToggleSelectBooster::Toggled);
  // A purchase made while the dialog is open reaches the count through this event; Enabled()
  // covers changes made before it opened.
  BoosterDataSystem::OnChangeBoosterNumber().Add(this, &ToggleSelectBooster::ShowStock);
}

void ToggleSelectBooster::ShowStock() {
  const int stock = BoosterDataSystem::BoosterNumber(boosterType);
  const kit::View parts(object);
  parts.SetText("Amount", stock > 0 ? engine::Format("x{0}", stock) : "");
  parts.Show("More", stock < 1);
}

// Only switching on without stock needs work. The toggle is put back off before the purchase
// opens, so ChosenBoosters cannot list a booster the player does not have.
void ToggleSelectBooster::Toggled(bool on) {
  if (!on || BoosterDataSystem::BoosterNumber(boosterType) > 0) return;
  Get<engine::Toggle>()->Show(false);
  CanvasPopup::instance()->Show(
      boosterType == BoosterType::Super ? "ShowDialogBuySupperBooster" : "ShowDialogBuyBooster",
      progress::BoosterChoice{boosterType});
}

std::vector<BoosterType> ChosenBoosters(const engine::SceneObject& dialog) {
  std::vector<BoosterType> chosen;
  for (const ToggleSelectBooster* booster : dialog.AllBelow<ToggleSelectBooster>()) {
    if (booster->isToggleCheck()) chosen.push_back(booster->boosterType);
  }
  return chosen;
}

void ShowShipOn(engine::Skeleton& preview, ShipIndex ship) {
  VelmOther::GetShipSkeletonData(ship, preview);
  preview.Play("idle", {.loop = true});
}

void ShowBossOn(engine::Skeleton& preview, BossName boss, float room) {
  VelmOther::GetBossSkeletonData(boss, preview);
  // These two bosses are shown in an animation of their own; the others use "idle".
  preview.Play(boss == BossName::SamuraiZ     ? "form2_idle"
               : boss == BossName::MetalJoker ? "tranform_idle"
                                              : "idle",
               {.loop = true});
  // Applies the new animation's first pose, so that Bounds() measures this pose and not the one
  // before.
  preview.Advance(0);

  engine::SceneObject& model = *preview.object;
  const engine::Rect bounds = preview.Bounds();
  // Measuring in the model's own space keeps a scale left from an earlier boss out of the result.
  const engine::Vec3 low = model.ToLocal({bounds.x, bounds.y});
  const engine::Vec3 high = model.ToLocal({bounds.x + bounds.width, bounds.y + bounds.height});
  // The longer side is fitted to the room, and the floor of 1 avoids dividing by zero on empty
  // bounds. A boss 4 wide and 2 high in a room of 2 gets scale 0.5; if its middle is at (3, 1), it
  // moves to (-1.5, -0.5), which puts that middle on the parent's origin.
  const float scale = room / std::max({high.x - low.x, high.y - low.y, 1.f});
  model.SetScale(scale);
  model.SetPosition((low + high) * (-scale / 2));
}

void ShipPreview::ShowShip() {
  const ShipIndex ship = GameManager::Instance()->ShipUsingIndex();
  const kit::View parts(object);
  ShowShipOn(parts.Get<engine::Skeleton>("Hull"), ship);
  parts.SetText("Name", ShipDataManager::GetShipNameTxt(ship));
}

void ShipPreview::SelectShip() {
  // Runs on closing whatever the player did there, so listeners of onChosen must cope with an
  // unchanged ship.
  const auto closed = [this] { ShowShip(), onChosen.Raise(); };
  // The cost to show comes from the surrounding dialog's own button. If that is hidden or priced
  // in something else, 0 is passed and the ship choice shows no cost.
  const auto& play = kit::View(object->GetAbove<BasePopupUI>()->object).Get<kit::PriceButton>("Play");
  const bool takesEnergy = play.object->IsActive() && play.item == RewardItem::Energy;
  CanvasPopup::instance()->Show("ShowDialogSelectShip", ShipChoice{takesEnergy ? play.price : 0},
                                {.closed = {this, closed}});
}

void ShowPlayButton(kit::View dialog, int energy, bool isReached) {
  kit::PriceButton& play = dialog.Get<kit::PriceButton>("Play");
  play.SetPrice(RewardItem::Energy, energy);
  // An empty reason lifts the ban set for a difficulty looked at before.
  play.Forbid(isReached ? std::nullopt : std::optional(engine::Wording::Key("play-beat-easier")));
  dialog.Show("Requirement", !isReached);
}

bool HasEnergyFor(int energy) {
  if (CurrencyDataSystem::SpendableEnergy() >= energy) return true;
  CanvasPopup::instance()->Show("ShowDialogBuyEnergy");
  return false;
}

// Energy is asked about first, so a player who lacks it and also has a worn ship sees only the
// energy offer.
bool CanStartBattle(int energy, const char* tooWornText) {
  if (!HasEnergyFor(energy)) return false;
  if (ships::ShipDamageManager::CanSelectShip(GameManager::Instance()->ShipUsingIndex())) return true;
  ToastManager::Refuse(engine::Texts::Of(tooWornText));
  return false;
}

void StartBattle(BasePopupUI& dialog, GamePlayMode mode, int energy, std::vector<BoosterType> boosters,
                 SceneName scene) {
  if (!dialog.IsOpen()) return;  // a second touch while it closes
  GameManager::Instance()->modePlay = mode;
  GameManager::Instance()->boosterUsingList = std::move(boosters);
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, -energy);
  GameManager::LastEnergyConsume() = energy;  // also 0: the play's report must not repeat an older cost
  dialog.ClosePopup();
  WaitScene::Instance()->LoadScene(scene, true);
}

}  // namespace game::campaign
