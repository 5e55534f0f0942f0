#include "game/meta/ships/scene/kt_upgrade_scene.h"

#include "engine/object/world.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/event_configs.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"

namespace game::ships {

DESCRIBE(KtTutorialPanel, fx, cg);
DESCRIBE(KtUpgradeScene, inventoryBtn, upgradeShipBtn, tutCanvasLook, ShowTutEquip);

engine::SceneObject& KtTutorialPanel::Setup(engine::Button& btn, engine::Callback<> OnCompleteStep,
                                            engine::Vec2 offset, bool isCopySize) {
  Clear();
  const auto layOver = [middle = btn.Get<engine::Frame>()->WorldArea().Center()](engine::Frame& frame) {
    frame.SetAnchors(engine::Anchors::At({0.5f, 0.5f}));
    frame.SetPivot({0.5f, 0.5f});
    frame.Settle();
    frame.object->SetWorldPosition({middle.x, middle.y, 0});
  };
  engine::SceneObject& copy = engine::Clone(*btn.object, {.parent = object});
  layOver(*copy.Get<engine::Frame>());
  if (isCopySize) copy.Get<engine::Frame>()->SetSize(btn.Get<engine::Frame>()->Size());
  if (OnCompleteStep) copy.Get<engine::Button>()->onClick.Add(this, [OnCompleteStep] { OnCompleteStep(); });
  fx->object->SetActive(true);
  layOver(*fx);
  fx->SetAnchoredPosition(fx->AnchoredPosition() + offset);
  UIExtension::ShowCanvas(cg.Get());
  return copy;
}

void KtTutorialPanel::Hide() {
  UIExtension::HideCanvas(cg.Get());
  fx->object->SetActive(false);
  Clear();
}

void KtTutorialPanel::Clear() {
  const std::vector<engine::SceneObject*> children(object->Children().begin(), object->Children().end());
  for (size_t i = children.size() - 1; i > 0; --i) engine::Destroy(*children[i]);
}

bool KtUpgradeScene::IsTutorialOn() {
  return KtEventConfigs::Instance()->tutorialType == KtEventConfigs::TutorialType::Equipment;
}

KtTutorialPanel& KtUpgradeScene::GetTutCanvas() {
  if (!tutCanvas) tutCanvas = engine::Clone(*tutCanvasLook).Get<KtTutorialPanel>();
  return *tutCanvas;
}

void KtUpgradeScene::Start() {
  UpgradeUIController::Instance()->OnHideLoadingCanvas.Add(this, [this] { Run(ShowTutUpgradeShip()); });
}

engine::Routine KtUpgradeScene::ShowTutUpgradeShip() {
  if (!LightweightLoginProcess::IsOnlineType()) co_return;
  co_await engine::Seconds(0.2f);
  if (!IsTutorialOn()) co_return;
  UpgradeUIController::Instance()->OnSpaceshipTabClick();  // the button lies there
  GetTutCanvas().Setup(*upgradeShipBtn, {this, [this] {
                                           CompleteStep();
                                           After(0.1f, &KtUpgradeScene::ShowTutSelectInventoryTab);
                                         }});
}

void KtUpgradeScene::ShowTutSelectInventoryTab() {
  if (!IsTutorialOn()) return;
  GetTutCanvas().Setup(*inventoryBtn, {this, [this] { CompleteStep(), ShowTutEquip(); }}, {0, -60});
}

void KtUpgradeScene::ShowTutEquip() {
  if (IsTutorialOn()) onShowTutInventory.Raise();
}

void KtUpgradeScene::CompleteStep() {
  ++KtEventConfigs::Instance()->tutStep;
  GetTutCanvas().Hide();
}

}  // namespace game::ships
