/*
 * Announces kills and holds back a boss's loot until it explodes. AnnounceKill opens an entry for
 * the boss, DropLoot fills it while listeners run or later, and AnnounceBossExplosion empties it.
 */
#include "game/battle/field/kills.h"

#include <map>

#include "engine/object/scoped.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/data/deeds.h"

namespace game {

namespace {

struct HeldLoot {
  struct Drop {
    engine::Callback<Vec3> drop;
    LootWorth worth;
  };
  IEnemy* killed = nullptr;                     // the boss whose kill is being announced
  std::map<IEnemy*, std::vector<Drop>> byBoss;  // of each that has yet to explode
};

HeldLoot& Held() {
  static engine::Scoped<HeldLoot> held(engine::Scope::Battle);
  return *held;
}

}  // namespace

engine::Event<IEnemy*, Vec3>& EnemyKilled() {
  static engine::Scoped<engine::Event<IEnemy*, Vec3>> killed(engine::Scope::App);
  return *killed;
}

void IEnemy::OnDieEvent() const {
  deeds::Raise(deeds::EnemyKilled{.isCaptain = Type() == EnemyType::Captain, .isBoss = IsBoss(Type())});
}

void AnnounceKill(IEnemy& enemy, Vec3 at) {
  enemy.OnDieEvent();
  const bool isBoss = IsBoss(enemy.Type());
  // A listener may cause another kill, so the outer boss is remembered here and put back after the
  // event.
  IEnemy* outer = std::exchange(Held().killed, isBoss ? &enemy : nullptr);
  // Creates the empty entry before the event; without it DropLoot would find none and drop the
  // loot at once.
  if (isBoss) Held().byBoss[&enemy];
  EnemyKilled().Raise(&enemy, at);
  Held().killed = outer;
}

engine::Event<>& BossMet() {
  static engine::Scoped<engine::Event<>> met(engine::Scope::App);
  return *met;
}

engine::Event<IEnemy*, Vec3>& BossExploded() {
  static engine::Scoped<engine::Event<IEnemy*, Vec3>> exploded(engine::Scope::App);
  return *exploded;
}

void AnnounceBossExplosion(IEnemy& boss, Vec3 at) {
  BossExploded().Raise(&boss, at);
  // Taken out after the event, so loot that listeners add for this boss still falls here, and
  // before the loop, so later loot drops directly.
  if (const auto own = Held().byBoss.extract(&boss)) {
    for (const HeldLoot::Drop& one : own.mapped()) one.drop(at);
  }
  GameEventManager::TriggerEvent(EventString::BossExplDead);
}

IEnemy* KilledBoss() { return Held().killed; }

void DropLoot(Vec3 at, const engine::Callback<Vec3>& drop, LootWorth worth, IEnemy* boss) {
  const auto held = Held().byBoss.find(boss);
  // Covers ordinary enemies, whose `boss` is nullptr, and bosses that have already exploded.
  if (held == Held().byBoss.end()) return drop(at);
  held->second.push_back({drop, worth});
}

std::vector<LootWorth> LootHeldByBosses() {
  std::vector<LootWorth> held;
  for (const auto& [boss, drops] : Held().byBoss) {
    for (const HeldLoot::Drop& one : drops) {
      // Loot with amount 0 counts already, so listing it would pay it twice.
      if (one.worth.amount > 0) held.push_back(one.worth);
    }
  }
  return held;
}

}  // namespace game
