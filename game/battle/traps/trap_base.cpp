/*
 * Carries a trap through its life: it is listed with the enemy manager while its object is on, and
 * reported to a callback when that goes off. A level's record enters through TrapBase::SetUp,
 * which keeps it and calls StartFromLevel; the longer SetUp takes a callback instead and keeps no
 * record. Leave and Reject both switch the object off, and Disabled then does the rest.
 */
#include "game/battle/traps/trap_base.h"

#include "engine/draw/sprite.h"
#include "game/battle/enemies/spawn/enemy_manager.h"

namespace game::traps {

DESCRIBE(TrapBase, delay, damage, timeMove, isAddToSceneObjectList, Coll, Explosion);

void TrapBase::SetUp(const TrapData& data) {
  // The members are filled before StartFromLevel, as a kind may read them from there on, like the
  // rocket its timeMove.
  trapData = data;
  damage = data.damage;
  timeMove = data.timeMove;
  StartFromLevel(data);
}

void TrapBase::Enabled() {
  if (EnemyManager::Exists())
    EnemyManager::Instance()->AddToObjectRuntimeList(*object, isAddToSceneObjectList);
}

void TrapBase::Disabled() {
  // The flag must be the same as in Enabled, since it names the list that the trap was put in.
  if (EnemyManager::Exists())
    EnemyManager::Instance()->RemoveInsideObjectRuntimeList(*object, isAddToSceneObjectList);
  if (engine::App().Closing()) return;
  if (!trapData && !callbackOnDisabled)
    engine::LogInfo("error when push trap to pool: " + object->Describe() +
                    " has neither a record nor a group");
  callbackOnDisabled(this);
}

void TrapBase::Reject(std::string_view why) {
  engine::LogWarning(engine::Format("The trap {0} is skipped: {1}", object->name.Text(), why));
  Leave();
}

void TrapGeneralBase::SetUp(const TrapData& data, TrapCallback onDisabled, bool) {
  isAlive = true;
  recordDelay = data.delay;
  timeMove = data.timeMove;
  damage = data.damage;
  dropRatio = data.dropRatio;
  dropType = data.dropType;
  callbackOnDisabled = std::move(onDisabled);
}

void TrapGeneralBase::Explosion() {
  // The flag falls before OnExplosion runs, so an Explosion called from within it does nothing.
  if (std::exchange(isAlive, false)) OnExplosion();
}

void TrapGeneralBase::Place(const TrapData& data) {
  object->SetWorldPosition({data.pos.x, data.pos.y, data.pos.z});
  object->SetWorldAngle(data.angle);
}

void TrapGeneralBase::HidePlaceholder() {
  if (auto* sprite = Get<engine::Sprite>()) sprite->SetEnabled(false);
}

}  // namespace game::traps
