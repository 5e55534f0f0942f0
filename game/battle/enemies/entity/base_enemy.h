// The regular wave enemy. Its level may give it an element: an effect that goes with it and adds a skill.
#pragma once

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

class ElementEffect;
class EnemyAttack;
class EnemyLook;

class BaseEnemy : public EnemyEntity {
 public:
  Ref<SceneObject> specialEff;              // deactivated when the enemy returns to its pool
  std::vector<TemplateRef> elementEffects;  // lightning, fire, ice, poison
  TemplateRef explosion;                    // the effect of enemies that explode

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void Freeze(float time) override;

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 protected:
  void TouchBody(const engine::Contact& contact) override;  // ramming the ship costs its life
  void FinishDeath() override;

 private:
  void SetupElement(const EnemyBaseData& base);

  Ref<EnemyAttack> attack;
  Ref<EnemyLook> look;
  LifeRef<ElementEffect> element;
};

}  // namespace game
