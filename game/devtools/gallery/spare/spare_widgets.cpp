// The gallery's page of widgets that no screen holds. Those that need a screen round them are put into it.
#include "engine/object/game.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/app/loading.h"
#include "game/meta/ships/drones/drone_tab.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/shop/offers/pack_buttons.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// Start sets up the pack cards that stand on the page itself, while the two Open methods put other
// widgets into the screen they need. OpenDialog clones one in front of the popups. OpenHangar
// loads another scene, which this page doesn't outlive, so its routine is kept by the app, is
// static and touches no member.
class SpareWidgetsPage : public engine::Component {
 public:
  void Start() override {
    for (auto* card : object->AllBelow<shop::BaseInappPackButton>()) card->SetInfoShop(true);
  }
  void OpenHangar() { engine::App().Keep(FurnishHangar()); }
  void OpenDialog(std::string part) {
    // The name completes a path: "offer" would give "gallery/parts/offer". That template needs a
    // BasePopupUI at its root, which is used without a test.
    const engine::TemplateRef look("gallery/parts/" + part);
    engine::SceneObject& dialog =
        engine::Clone(*look, {.parent = CanvasPopup::instance()->gobPanelPopupFront.Get()});
    dialog.Get<BasePopupUI>()->OpenPopup();
  }

 private:
  static engine::Routine FurnishHangar() {
    using ships::UpgradeSceneController;
    // The scene isn't there at once, so the routine waits for its controller before it looks for
    // pages.
    WaitScene::Instance()->LoadScene(SceneName::Upgrade, true);
    while (!UpgradeSceneController::instanceExists()) co_await engine::NextTick();
    const kit::View hangar(UpgradeSceneController::Instance()->object);
    for (const std::string tab : {"Ship", "Drones"}) {
      // The part after # is also the page's name: "hangar_controls#Drones" goes below
      // "Pages/Drones".
      engine::Clone(*engine::TemplateRef("gallery/parts/hangar_controls#" + tab),
                    {.parent = &hangar.Find("Pages/" + tab)});
    }
    using DroneTab = ships::UIDroneInteractionHandle;
    DroneTab* drones = &hangar.Get<DroneTab>("Pages/Drones");
    // Bound after the cloning above, so that buttons among the new controls can be found by their
    // paths.
    hangar.OnClick("Pages/Drones/CraftDrone", {drones, &DroneTab::CraftDrone});
    hangar.OnClick("Pages/Drones/DeselectAll", {drones, &DroneTab::DeselectAll});
  }
};
DESCRIBE(SpareWidgetsPage, OpenHangar, OpenDialog);

}  // namespace game
