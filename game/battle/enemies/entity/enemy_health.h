// An enemy's hit points.
#pragma once

#include "game/battle/enemies/damage/health_bar.h"

namespace game {

class EnemyEntity;

class EnemyHealth : public Component {
 public:
  Ref<BaseHealthBar> healthBar;  // a boss without one uses the HUD's
  bool isBoss = false;           // stored only
  int hpGoneToInvoke = 0;        // halfHpGone is raised once at so many tenths of hpMax; 0: never

  float hpMax = 0, hpCurrent = 0;
  float damagePercentTaked = 1;
  bool isBlockDamage = false;
  Event<> halfHpGone;
  Event<float> onChangeHealthAction;  // with what is left, 0 to 1

  void Setup(float hp);
  void DecreaseHp(float val);
  void IncreaseHp(float val);
  void FullHeal();
  float Ratio() const { return hpMax > 0 ? hpCurrent / hpMax : 0; }
  float GetMaxHp() const { return hpMax; }

  void RefreshRatio();
  void ShowHealthBar();
  void HideHealthBar();
  void NextHealthLayer();
  // Sets how many layers a boss's bar has.
  void SetMaxLayerHealthBoss(int num);
  void SetBossName(const std::string& name);

  void Created() override;
  void Disabled() override;

 private:
  Ref<EnemyEntity> enemy;
  bool halfWasGone = false;
};

// A part of a larger enemy that has a collider but no hit points of its own. Healers ask it for the parent's
// health.
class ISharesHealth {
 public:
  virtual ~ISharesHealth() = default;
  virtual EnemyHealth* SharedHealth() const = 0;
};

}  // namespace game
