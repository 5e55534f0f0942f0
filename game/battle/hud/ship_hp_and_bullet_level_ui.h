// The ship's health and the power of its guns, and the screen's red edge when it is hurt.
#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/core/singletons.h"

namespace game {

using engine::Image;
using engine::Ref;

// Cells that light up, one for each level of power.
class BulletLevelBar : public engine::Component {
 public:
  engine::PictureRef on, off, full;      // looks of a cell
  Ref<engine::SceneObject> maxPowerImg;  // the glow of full power
  std::vector<Ref<Image>> eachBulletLevel;

  void SetPower(int value, int max);
  void Super(bool runs);  // super mode lights all cells

 private:
  void Draw();
  int value = 0, max = 0;
  bool isSuper = false;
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
  // Levels count from 0, and the first one is worth a cell too.
  void UpdatePowerUI(int newLevel, int maximum) { power->SetPower(newLevel + 1, maximum + 1); }

  void Created() override;
  void LateUpdate() override;

 private:
  void Show();
  void Hide();
  void ShowSuper(int runs) { power->Super(runs == 1); }
  float shown = -1, shownMax = 0;
  int level = -1, maxLevel = 0;
  bool isLow = false;
};

}  // namespace game
