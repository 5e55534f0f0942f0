// The ship's health and the power of its guns, and the screen's red edge when it is hurt.
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/core/singletons.h"
#include "game/data/ship_id.h"

namespace game {

using engine::Image;
using engine::Ref;

class EachBulletLevel : public engine::Component {
 public:
  std::array<engine::PictureRef, 3> sprites;  // on, off, full
  void OnSprite() { Show(0); }
  void OffSprite() { Show(1); }
  void FullSprites() { Show(2); }
  void TranspatentSprite() { Get<Image>()->color = {0, 0, 0, 0}; }

 private:
  void Show(int look);
};

// Fifteen cells that light up, one for each level of power: of the player's ship, or of an opponent's.
// assets/templates/hud/power_bar.json.
class BulletLevelBar : public engine::Component {
 public:
  static constexpr int kCells = 15;
  engine::PictureRef max, normal;  // looks of the icon
  Ref<Image> powerImg;
  Ref<engine::SceneObject> maxPowerImg;  // the glow and lightning of full power

  void SetPower(int value, int maximum);  // only so many cells are there
  void SetPowerPvP(int value);            // unlit cells are not seen
  void SetMaxPower(ShipIndex ship);       // the player's power on this ship, once super mode is over
  // Super mode lights all cells. A power that is set meanwhile shows when it ends.
  void ShowSuper(bool runs);
  void Super(float seconds) { Run(SuperFor(seconds)); }
  void SetMaxPowerEff(bool on);

 private:
  engine::Routine SuperFor(float seconds);
  engine::Routine ShowAfterSuper(ShipIndex ship);
  void Draw();
  int power = 0, cellsInUse = kCells;
  bool isOpponents = false, isSuper = false;
  engine::RunningRoutine waiting;
};

class ShipHpAndBulletLevelUI : public Singleton<ShipHpAndBulletLevelUI> {
 public:
  Ref<Image> valImg, valImgRed;  // the health, and what was just lost
  Ref<engine::Label> valText;
  Ref<Image> gotHurtRedImg, hpBarLowImg;
  Ref<BulletLevelBar> power;

  void UpdateUI();
  void SetVal(float ratio);
  void TakedDamage();
  void SetLowHpWarning(bool low);
  void UpdatePowerUI(int newLevel, int maximum) { power->SetPower(newLevel, maximum); }

  void Created() override;
  void LateUpdate() override;

 private:
  void Show();
  void Hide();
  void ShowSuper(int runs) { power->ShowSuper(runs == 1); }
  float shown = -1, shownMax = 0;
  int level = -1, maxLevel = 0;
  bool isLow = false;
};

}  // namespace game
