// The drones on the battle's screen: a bar for each slot, and the buttons of a try-now battle.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle/drones/fleet/gameplay_manager.h"

namespace game::drones {

// A drone's icon, what is left of its lifetime without the equipment's bonus, and its special attack's gauge.
class HUDDroneLifetime : public Component {
 public:
  bool isShowLifeTimeDroneRight = true;
  Ref<engine::FadeGroup> canvasGroup;  // on a child, which is off while the bar is hidden
  engine::Ease curveAlphaAppear = engine::Ease::OutQuad;
  float durationAppear = 0.5f;
  bool isUseDroneThemeFill = true;
  Ref<engine::Image> imageIcon, imageFill;
  engine::Gradient tintOverFillAmount;
  std::vector<Ref<engine::Image>> imageSpecialFill;
  Vec2 fillSpecialRange{0, 1};  // at the cooldown's start and end
  Ref<SceneObject> imageSpecialNotify;
  float amountFillStartShowNotify = 0.9f;

  void Show(bool isUseTween) { Fade(true, isUseTween); }
  void Hide(bool isUseTween) { Fade(false, isUseTween); }
  bool IsVisible() const { return canvasGroup->object->IsActive(); }
  engine::Event<> onBeganShow, onFinishedShowHide;

  void Start() override;
  void Update() override;

 private:
  Side OwnSide() const { return isShowLifeTimeDroneRight ? Side::Right : Side::Left; }
  void OnChangedDrone();
  void Fade(bool in, bool isUseTween);
  void FinishFade();

  Ref<PlayerDroneGameplayManager> fleet;
  bool isShow = true;
  engine::RunningTween fade;
  engine::Color colorTheme;
  float droneLifeTime = 1;
};

// Shows the frame behind the bars while one of them is seen.
class HUDDroneLifetimeGroup : public Component {
 public:
  Ref<HUDDroneLifetime> HUDDroneLifetimeLeft, HUDDroneLifetimeRight;
  Ref<SceneObject> frame;

  void OnFinishedShowHideHUD();
  void Start() override;
};

class UIInGameTryDroneSkills : public Component {
 public:
  // The flying drones, by side; kNoDrone for an empty slot.
  struct HostileDrones {
    std::array<int, 2> droneIndex{kNoDrone, kNoDrone}, droneLevel{};
  };

  std::vector<Ref<SceneObject>> graphics;
  Ref<engine::Button> buttonPerformSpecialSkill, buttonLevelUpDrone, buttonSummonHostileDrone;
  Ref<engine::Label> textDroneLevel;
  TemplateRef prefabVfxLevelUpDrone;

  void PerformDroneSpecialSkill();
  void LevelUpDrone();
  void SummonHostileDrone();
  // For whoever sends hostile copies. The button is shown only while somebody listens.
  engine::Event<const HostileDrones&> onSendHostileDrones;

  void Start() override;
  void LateUpdate() override;

 private:
  Routine RaiseLevel(Ref<PlayerDroneEntity> drone, int level);
  void ShowLevel(int level);

  Ref<PlayerDroneGameplayManager> fleet;
  bool isPerformingSpecialAttack = false;
};

}  // namespace game::drones
