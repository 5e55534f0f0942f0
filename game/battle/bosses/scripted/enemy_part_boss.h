// The body or a wing of one form of BigBoss1. It has a share of the form's health, and passes every hit on to
// the boss in full.
#pragma once

#include "game/battle/bosses/scripted/big_boss1.h"
#include "game/battle/fight/body/boss_part.h"

namespace game::bosses {

class EnemyPartBoss : public BossPart {
 public:
  BigBoss1::PartType partType = BigBoss1::PartType::Body;
  bool isDisable = false;

  void SetInfo(PartInfo info, BigBoss1& boss);
  void DisablePart();

  bool IsBlockDamage() const override { return isDisable || !main || main->IsBlockDamage(); }

  void Enabled() override;
  void Touched(const Contact& contact) override;

 private:
  void HurtBoss(float damage) override;
  void Break() override;

  Ref<BigBoss1> main;
};

}  // namespace game::bosses
