#include "game/battle/field/kills.h"

#include "engine/object/scoped.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/data/deeds.h"

namespace game {

engine::Event<IEnemy*, Vec3>& EnemyKilled() {
  static engine::Scoped<engine::Event<IEnemy*, Vec3>> killed(engine::Scope::App);
  return *killed;
}

engine::Event<>& BossMet() {
  static engine::Scoped<engine::Event<>> met(engine::Scope::App);
  return *met;
}

engine::Event<IEnemy*, Vec3>& BossExploded() {
  static engine::Scoped<engine::Event<IEnemy*, Vec3>> exploded(engine::Scope::App);
  return *exploded;
}

void IEnemy::OnDieEvent() const {
  deeds::Raise(deeds::EnemyKilled{.enemyType = static_cast<int>(Type()), .isBoss = IsBoss(Type())});
}

void AnnounceBossExplosion(IEnemy& boss, Vec3 at) {
  BossExploded().Raise(&boss, at);
  GameEventManager::TriggerEvent(EventString::BossExplDead);
}

}  // namespace game
