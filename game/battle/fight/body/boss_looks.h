// What changes a boss's look, and the sky's behind it.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/field/damage.h"

namespace game::fight {

using engine::Ref;

// Beside a skeleton: shows other materials in place of its slots' own. Numbers outside the list do nothing.
class MiniBossCustomMaterialRuntime : public Component {
 public:
  struct CustomMaterial {
    std::string originMaterial;  // empty: the skeleton's own
    engine::MaterialRef replaceMaterial;
  };
  std::vector<CustomMaterial> customMaterials;

  void ApplyOverrideMaterial(int index);
  void RemoveOverrideMaterial(int index);
  void Flash(int index, float duration);
  void StopFlash() { flash.Stop(); }  // the material stays as it is

 private:
  bool Has(int index) const { return index >= 0 && index < std::ssize(customMaterials); }
  engine::Routine RemoveAfter(int index, float duration);
  engine::RunningRoutine flash;
};

// Beside a skeleton: finds it, for whoever changes its materials.
class MiniBossMaterialChanger : public Component {
 public:
  Ref<engine::Skeleton> skeletonRenderer;
  void Created() override { skeletonRenderer = Get<engine::Skeleton>(); }
};

// Beside a boss: its drawing lights up at every hit that costs it something.
class BossHitFlash : public Component {
 public:
  Ref<engine::Drawer> body;  // default: the first skeleton below
  float strength = 0.22f;
  float seconds = 0.14f;  // of one flash; under steady fire they follow each other

  void Start() override;
  void LateUpdate() override;

 private:
  void Hit(float damage);
  float left = 0;  // 1 to 0
};

// A tint that its boss gives the sky, in place of the one before.
class MiniBossTintBackgroundColor : public Component {
 public:
  float delay = -1, fadeDuration = 2.5f;
  engine::Color fillColor, additiveColor{0, 0, 0};

  void StartApply();
  void SampleOriginTint() { isOrigin = true; }  // from now on it brings the sky's own colors back

 private:
  bool isOrigin = false;
};

}  // namespace game::fight
