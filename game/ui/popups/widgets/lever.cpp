#include "game/ui/popups/widgets/lever.h"

#include "engine/tween/tween.h"
#include "engine/ui/properties.h"

namespace game {

void LeverButtonUI::Setup(bool isOff) {
  IsOn = !isOff;
  Show(IsOn);
}

void LeverButtonUI::Show(bool on) {
  const float x = on ? xBoundPos : -xBoundPos;
  engine::Tween(core).To(engine::kAnchoredX, x, object->Awake() ? 0.15f : 0).InRealTime();
  if (borderSprites.size() == 2) borderImg->picture = borderSprites[on ? 0 : 1];
}

DESCRIBE(LeverButtonUI, core, xBoundPos, borderImg, borderSprites, btn, IsOn);

}  // namespace game
