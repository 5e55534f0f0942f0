// The equipment tutorial's first two steps, and the panel that all its steps share.
//
//   KtUpgradeScene::Instance()->GetTutCanvas().Setup(*button, {this, &InventoryUI::NextStep});
#pragma once

#include "engine/object/template.h"
#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"

namespace game::ships {

// Darkens the screen and lays a working copy of one button over it, with a pointer.
class KtTutorialPanel : public engine::Component {
 public:
  engine::Ref<engine::Frame> fx;
  engine::Ref<engine::FadeGroup> cg;

  // `OnCompleteStep` runs after what the button does by its template. The offset is the pointer's.
  engine::SceneObject& Setup(engine::Button& btn, engine::Callback<> OnCompleteStep, engine::Vec2 offset = {},
                             bool isCopySize = true);
  void Hide();
  void Clear();
};

class KtUpgradeScene : public OSingeton<KtUpgradeScene> {
 public:
  engine::Ref<engine::Button> inventoryBtn, upgradeShipBtn;
  engine::TemplateRef tutCanvasLook;
  engine::Event<> onShowTutInventory;  // the inventory leads on from here

  static bool IsTutorialOn();
  KtTutorialPanel& GetTutCanvas();
  void ShowTutSelectInventoryTab();
  void ShowTutEquip();

  void Start() override;

 private:
  engine::Routine ShowTutUpgradeShip();
  void CompleteStep();

  engine::Ref<KtTutorialPanel> tutCanvas;
};

}  // namespace game::ships
