/*
 * Fires the attacks of many enemies through a small set of shared shots. Each update first drops
 * finished or orphaned volleys, then fires at most one queued request, then the periodic attacks
 * that are due. Both kinds meet in Fire, which sets up a free shot, moves it to the enemy and
 * starts it.
 */
#include "game/battle/enemies/attack/kt_enemy_attack_common.h"

#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/field/ship_facts.h"

namespace game {

DESCRIBE(KtEnemyAttackCommon, linearShots, targetShots);

void KtEnemyAttackCommon::AddEnemyAttack(SceneObject& enemy, const EnemyAttackData& data) {
  attacks.push_back({&enemy, data});
}
void KtEnemyAttackCommon::RemoveEnemyAttack(const SceneObject& enemy) {
  // Ends the periodic attacks only; queued requests and volleys under way go on.
  std::erase_if(attacks, [&](const Attacker& attacker) { return attacker.enemy == &enemy; });
}
bool KtEnemyAttackCommon::Has(const SceneObject& enemy) const {
  return std::ranges::any_of(attacks, [&](const Attacker& attacker) { return attacker.enemy == &enemy; });
}
void KtEnemyAttackCommon::AddAtkFromAtkToQueue(SceneObject& enemy, const EnemyAttackDataExternal& data) {
  requests.push_back({&enemy, data});
}

// The next one in turn that does not fire; one more if all do.
template <class Shot>
Shot& KtEnemyAttackCommon::Next(std::vector<Ref<Shot>>& shots, int& counter) {
  const int count = static_cast<int>(shots.size());
  for (int i = 0; i < count; ++i) {
    // With three shots and a counter of 0, it tries 1, 2, then 0. The list must hold at least one
    // shot, since clones are made from the first.
    Shot& shot = *shots[++counter % count];
    if (!shot.Shooting()) return shot;
  }
  shots.push_back(engine::Clone(*shots.at(0)->object, {.parent = object}).template Get<Shot>());
  return *shots.back();
}

void KtEnemyAttackCommon::Fire(SceneObject& enemy, const Attack& data,
                               const EnemyAttackDataExternal* request) {
  ZedoBaseShot* fired;
  if (data.attackType == Linear || data.attackType == LinearAtShip) {
    ZedoNwayShot& shot = GetLinearShot();
    shot.wayNum = data.wayNumber;
    shot.betweenAngle = static_cast<float>(data.betweenAngle);
    if (request) shot.nextLineDelay = request->nextLineDelay;
    shot.centerAngle = data.attackType == Linear
                           ? 180
                           : ZedoUtil::GetZangleFromTwoPosition(enemy.WorldPosition(), ShipPosition());
    fired = &shot;
  } else {
    ZedoLinearLockOnShot& shot = Next(targetShots, targetCounter);
    if (request) shot.betweenDelayMult = request->betweenDelayMult;
    fired = &shot;
  }
  // Shared shots still carry their last user's values, so all of this is set before Shot.
  fired->bulletNum = std::min(data.bulletNumber, kMostAtOnce);
  fired->bulletSpeed = data.speed;
  fired->SetDamage(data.damage);
  fired->object->SetWorldPosition(enemy.WorldPosition());
  fired->Shot(enemy);
  if (fired->Shooting()) volleys.push_back({&enemy, fired});
}

void KtEnemyAttackCommon::Update() {
  const float delta = engine::Time().delta;
  if (delta == 0) return;
  // What an enemy had begun to fire ends with it.
  std::erase_if(volleys, [](const Volley& volley) {
    const bool fires = volley.shot && volley.shot->Shooting();
    // Cancelling is what stops a shot whose enemy is gone.
    if (fires && !volley.enemy) volley.shot->CancelShot();
    return !fires || !volley.enemy;
  });
  while (!requests.empty()) {
    // Copied, because pop_front destroys the original. Requests of vanished enemies are skipped
    // without using up the tick's one shot.
    const Request request = requests.front();
    requests.pop_front();
    if (!request.enemy) continue;
    Fire(*request.enemy, request.data, &request.data);
    break;
  }
  // Must precede the loop, which dereferences each enemy.
  std::erase_if(attacks, [](const Attacker& attacker) { return !attacker.enemy; });
  for (size_t i = 0; i < attacks.size(); ++i) {
    EnemyAttackData& data = attacks[i].data;
    if ((data.timeCurrent -= delta) > 0) continue;
    // Restarts from the full cooldown: a timeCurrent of 1 and a timeCD of 3 fire after about 1, 4
    // and 7 seconds.
    data.timeCurrent = data.timeCD;
    Fire(*attacks[i].enemy, data);
  }
}

}  // namespace game
