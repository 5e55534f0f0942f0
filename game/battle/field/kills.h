// Kills, for all who count them: the run's experience and coins, missions, statistics.
//
//   EnemyKilled().Add(this, &Run::Count);
//   AnnounceKill(*this, object->WorldPosition());     by every enemy, once, when it is killed
#pragma once

#include "engine/event/event.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/enemy_facts.h"
#include "game/data/currency/reward_item.h"

namespace game {

engine::Event<IEnemy*, Vec3>& EnemyKilled();
void AnnounceKill(IEnemy& enemy, Vec3 at);  // raises that

// Raised when a boss appears; the ship's equipment listens.
engine::Event<>& BossMet();
// Raised when a mini-boss dies, and at a big boss's main explosion. The level then goes on, and the run pays
// its rewards.
engine::Event<IEnemy*, Vec3>& BossExploded();
void AnnounceBossExplosion(IEnemy& boss, Vec3 at);  // raises that, and "BossExplDead"

// Whoever has loot for a kill draws it while EnemyKilled is raised, and hands over how it comes into the
// battle. That happens at once, but a boss keeps its loot until it explodes. The last one's death has won the
// stage by then: whoever saves its outcome meanwhile adds what the bosses hold.
struct LootWorth {
  RewardItem item = RewardItem::Gold;
  int amount = 0;  // 0: it counts already, and is only shown
};
void DropLoot(Vec3 at, LootWorth worth, const engine::Callback<Vec3>& drop);
std::vector<LootWorth> LootHeldByBosses();

}  // namespace game
