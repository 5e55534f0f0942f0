// The hangar's buttons.
#include "engine/particles/effect.h"
#include "engine/ui/button.h"
#include "game/core/game_event_manager.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/net/login/login.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::ships {

// A click sound and a short lock. The tabs' buttons are no more than this.
class Buttons : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> noti;  // a badge, hidden at first

  virtual void OnBtnClick() { SoundManager::PlaySoundUI("ClickButtonMachine"); }

  // Sets a flag and leaves the button's look alone; a subclass has to test the flag itself, as
  // UpgradeBtn does.
  engine::Routine DelayAllowClick() {
    allowClick = false;
    co_await engine::Seconds(0.6f);
    allowClick = true;
  }
  // Greys the button for as long as the lock lasts.
  engine::Routine PlayAnimCor() {
    Get<engine::Button>()->SetInteractable(false);
    co_await engine::Seconds(0.6f);
    Get<engine::Button>()->SetInteractable(true);
  }
  void Rest() { Run(PlayAnimCor()); }
  // A button hidden in the middle of its lock takes clicks again as soon as it reappears.
  void Enabled() override { allowClick = true; }
  void Start() override {
    if (noti) noti->SetActive(false);
  }

 protected:
  static UpgradeSceneController& Hangar() { return *UpgradeSceneController::Instance(); }
  static void Replay(engine::Effect& effect) {
    effect.object->SetActive(true);
    effect.Play();
  }

  bool allowClick = true;
};
DESCRIBE(Buttons, noti, OnBtnClick, Rest);

// Asks for an upgrade of the shown ship by raising the hangar's event; it changes no level itself.
// Its look follows the ship: at the top level the button is disabled and the other label is shown.
class UpgradeBtn : public Buttons {
 public:
  engine::Ref<engine::Effect> upgradeFx;
  engine::Ref<engine::SceneObject> notMaxLevel, maxLevel;
  bool requiredCampain = false;
  int campaignLevelReq = 0;

  void OnBtnClick() override {
    Buttons::OnBtnClick();
    // A missing price or a running lock ends the click here, after the sound and without starting
    // a new lock.
    if (!Hangar().showroom->GetCurrentShip().CheckEnoughResourcesForAction(true) || !allowClick) return;
    // The flag alone decides on the refusal; the level number just fills in the message.
    if (requiredCampain) {
      ToastManager::Refuse(engine::Texts::Of("hangar-pass-to-upgrade", campaignLevelReq));
    } else {
      SoundManager::PlaySoundUI("Upgrade");
      Hangar().OnUpgradeBtnClick.Raise();
      Replay(*upgradeFx);
    }
    // Runs after a refusal too, so quick taps do not pile up messages.
    Run(DelayAllowClick());
  }

  void Start() override {
    Buttons::Start();
    // The ship in the event can be ignored, since the carousel has already moved when this
    // listener is called.
    Hangar().OnSelectedShipClick.Add(this, [this](ShipIndex) { ShowLevelState(); });
    Hangar().CurrentShipMaxLevel.Add(this, &UpgradeBtn::ShowLevelState);
    // Neither event need have come yet, so the first state is drawn by hand.
    ShowLevelState();
  }

 private:
  void ShowLevelState() {
    const bool isMax = ShipUpgrades::IsMaxLevel(Hangar().CurrentShip());
    Get<engine::Button>()->SetInteractable(!isMax);
    notMaxLevel->SetActive(!isMax);
    maxLevel->SetActive(isMax);
  }
};
DESCRIBE(UpgradeBtn, upgradeFx, notMaxLevel, maxLevel, requiredCampain, campaignLevelReq);

class ButtonTryNow : public Buttons {
 public:
  void OnBtnClick() override {
    Buttons::OnBtnClick();
    // A drone's trial is ended before the shown ship's begins.
    drones::PlayerDroneDataManager::Instance()->StopTryDrone();
    UpgradeSceneManager::TryOut(Hangar().CurrentShip(), SceneName::Upgrade, Tab::Spaceship);
  }
};
DESCRIBE(ButtonTryNow);

// Buys the shown ship for its price, however far the campaign has come.
class ButtonBuyNow : public Buttons {
 public:
  engine::Ref<engine::Effect> unlockFx;

  void OnBtnClick() override {
    if (!RequireOnline()) return;
    if (!Hangar().showroom->GetCurrentShip().UnlockShip()) return;
    // The ship stays the same; raising its selection again makes the listeners redraw it as owned.
    Hangar().OnSelectedShipClick.Raise(Hangar().CurrentShip());
    Replay(*unlockFx);
  }
};
DESCRIBE(ButtonBuyNow, unlockFx);

// Turns the hangar's carousel by one ship. On the campaign's map it turns nothing.
class ButtonArrow : public engine::Component {
 public:
  void OnNextShipBtnClick() { Turn(true); }
  void OnPreviousShipBtnClick() { Turn(false); }

 private:
  // The event does the turning: the carousel listens to it first, then the displays that follow
  // the shown ship.
  static void Turn(bool forward) {
    if (const auto hangar = UpgradeSceneController::Instance())
      hangar->OnSelectedShipClick.Raise(ShipIndex(hangar->showroom->CaculateIndex(forward)));
    // Sent without a hangar as well, so slots shown elsewhere are still refreshed.
    GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
  }
};
DESCRIBE(ButtonArrow, OnNextShipBtnClick, OnPreviousShipBtnClick);

}  // namespace game::ships
