// The equipment tutorial's first two steps, and what the hangar's equipment screens share.
//
//   KtUpgradeScene::Instance()->GetTutCanvas().Setup(*button, {this, &InventoryUI::NextStep});
#pragma once

#include "engine/object/template.h"
#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/ui/kit/tutorial_panel.h"
#include "game/ui/popups/own_popup.h"

namespace game::ships {

using kit::KtTutorialPanel;

class KtUpgradeScene : public OSingeton<KtUpgradeScene> {
 public:
  engine::Ref<engine::Button> inventoryBtn, upgradeShipBtn;
  engine::Ref<engine::SceneObject> rectContainer;  // of the hangar's own dialogs
  engine::TemplateRef tutCanvasLook;
  engine::Event<> onShowTutInventory;  // the inventory leads on from here

  static bool IsTutorialOn();
  KtTutorialPanel& GetTutCanvas();
  void ShowItemDetail(const ItemChoice& choice) { itemDetail.Show(*rectContainer, choice); }
  engine::Routine ShowTutUpgradeShipAsync();
  void ShowTutSelectInventoryTab();
  void ShowTutEquip();

  void Start() override;

 private:
  void CompleteStep();

  engine::Ref<KtTutorialPanel> tutCanvas;
  OwnPopup itemDetail{&CanvasPopup::GetItemDetailPopupInInventory};
};

}  // namespace game::ships
