// Dialogs about one ship: a new one after a battle, for sale or as a gift, how worn it is, and its values.
#include "engine/skeleton/skeleton.h"
#include "engine/ui/properties.h"
#include "game/app/loading.h"
#include "game/app/menu_hub.h"
#include "game/core/constants.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {
namespace {

// Fills the name, description and model that both new-ship dialogs share. It returns the model
// with the ship's skeleton data already loaded, so a caller can start its own animation at once.
engine::Skeleton& PresentShip(kit::View popup, ShipIndex ship) {
  popup.SetText("ShipName", ShipDataManager::GetShipNameTxt(ship));
  popup.SetText("About", ShipDataManager::GetSO(ship).ShipDescription);
  engine::Skeleton& model = popup.Get<engine::Skeleton>("Model");
  VelmOther::GetShipSkeletonData(ship, model);
  return model;
}

// Hands the ship to the scene manager before the load is requested, so the choice is in place when
// the upgrade scene comes up.
engine::Routine FetchShipInHangar(ShipIndex ship) {
  co_await engine::RealSeconds(0.2f);
  UpgradeSceneManager& entry = UpgradeSceneManager::Get();
  entry.Set(ship);
  // Ship 1 alone sets this flag; for other ships it is left as it was.
  if (ship == ShipIndex(1)) entry.BackToSelectSceneAfter = true;
  WaitScene::Instance()->LoadScene(SceneName::Upgrade, false, true);
}

}  // namespace

// A ship that can now be fetched in the hangar.
class NewShipEndGamePopUp : public BasePopupUI, public Takes<ShipChoice> {
 public:
  engine::Name startAnimation = "idle";

  void SetUp(const ShipChoice& choice) override {
    // The choice is kept because the close handler reads the callback from here when the dialog
    // closes, which lets GetNow still change what happens then.
    shown = choice;
    PresentShip(object, choice.shipIndex).Play(startAnimation, {.loop = true});
    WhenClosed({this, [this] { shown.callback(); }});
  }
  // Drops the callback before closing, so the close handler no longer reaches the caller's one.
  // The routine is kept by the app and not by this dialog, which is closing while the routine
  // still has its wait and the scene load ahead.
  void GetNow() {
    shown.callback = {};
    CloseByBackSystem();
    engine::App().Keep(FetchShipInHangar(shown.shipIndex));
  }

 private:
  ShipChoice shown;
};
DESCRIBE(NewShipEndGamePopUp, startAnimation, GetNow);

// Unveils a ship that a stage has brought.
class UnlockNewShipEndGamePopUp : public PopUpBase, public Takes<ShipChoice> {
 public:
  engine::Ref<engine::Frame> shipRect;
  engine::Ref<engine::FadeGroup> context;

  void SetUp(const ShipChoice& choice) override {
    WhenClosed(choice.callback);
    Run(FlyIn(choice.shipIndex));
  }

 private:
  // The ship rises from 1000 below its place to y = 0 in one second, with the rest of the dialog
  // hidden until it lands.
  engine::Routine FlyIn(ShipIndex ship) {
    const engine::Ref<engine::Skeleton> model = &PresentShip(object, ship);
    // These tokens are locals of the routine, so clicks and the back action stay blocked until the
    // flight is over.
    const engine::Token clicks = PreventClick().Ask(), back = BackSystem::Instance()->lock.Ask();
    context->Show(false);
    shipRect->SetAnchoredPosition({0, -1000});
    model->Play("start-ingame");
    co_await engine::Tween(shipRect).To(engine::kAnchoredY, 0, 1).InRealTime();
    model->Play("idle", {.loop = true});
    UIExtension::ShowCanvas(context.Get());
    // Takes one arrival of this ship off the list only after it has been shown; if the routine
    // ends early, the arrival stays.
    rewards::Arrivals::Remove({.counted = {{rewards::RewardOf(ship), 1}}});
  }
};
DESCRIBE(UnlockNewShipEndGamePopUp, shipRect, context);

// A ship's durability, and the time until it is whole.
class PopUpShipDamagedInfo : public BasePopupUI, public Takes<ShipChoice> {
 public:
  void SetUp(const ShipChoice& choice) override { ship = choice.shipIndex; }
  // Reads everything anew on each update, so the bar and the countdown move while the dialog is
  // open. The countdown is seen only while the ship has damage.
  void Update() override {
    using namespace ShipDamageManager;
    const kit::View parts(object);
    parts.Get<kit::ProgressBar>("Bar").Set(GetShipDurability(ship), 100);
    parts.SetText("State", GetShipDurabilityDescription(ship));
    parts.Show("Repair", GetShipDamaged(ship) > 0);
    parts.SetText("Repair", kit::Countdown::Usual(engine::TimeSpan::Seconds(GetCdSave(ship))));
  }

 private:
  ShipIndex ship;
};
DESCRIBE(PopUpShipDamagedInfo);

// What a ship's values mean.
class DialogStatDescription : public BasePopupUI {
 public:
  Ref<engine::FadeGroup> cvas;  // its content

  void Opened() override {
    engine::Tween(cvas).From(0.f).To(&engine::FadeGroup::alpha, 1, Const::timeUIScale);
  }
};
DESCRIBE(DialogStatDescription, cvas);

}  // namespace game::ships
