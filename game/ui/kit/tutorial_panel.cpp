/*
 * Lays a clone of a button over the button itself and moves the pointer `fx` there, then shows the
 * panel. Setup and Hide both clear away the clone before, so the object that Setup returns is good
 * only until the next of these calls.
 */
#include "game/ui/kit/tutorial_panel.h"

#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/core/ui/ui_extension.h"

namespace game::kit {

DESCRIBE(KtTutorialPanel, fx, cg);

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
  // Must follow layOver, which puts the pointer back on the button's middle; so offsets don't add
  // up from one step to the next.
  fx->SetAnchoredPosition(fx->AnchoredPosition() + offset);
  UIExtension::ShowCanvas(cg.Get());
  return copy;
}

void KtTutorialPanel::Hide() {
  UIExtension::HideCanvas(cg.Get());
  fx->object->SetActive(false);
  Clear();
}

// Keeps the first child and destroys those after it, walking a copy of the list so that it doesn't
// depend on the children while they go.
void KtTutorialPanel::Clear() {
  const std::vector<engine::SceneObject*> children(object->Children().begin(), object->Children().end());
  for (size_t i = children.size() - 1; i > 0; --i) engine::Destroy(*children[i]);
}

}  // namespace game::kit
