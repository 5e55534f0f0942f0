// Kills, for all who count them (the run's experience, missions, statistics), and what they drop.
//
//   AnnounceKill(*this, object->WorldPosition());     by every enemy, once, when it is killed
//   EnemyKilled().Add(this, &Run::Count);             by whoever counts it, or has loot for it:
//   DropLoot(at, {this, &Run::ScatterCoins}, {RewardItem::Gold, 5});
#pragma once

#include "engine/event/event.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/enemy_facts.h"
#include "game/data/currency/reward_item.h"

namespace game {

engine::Event<IEnemy*, Vec3>& EnemyKilled();
void AnnounceKill(IEnemy& enemy, Vec3 at);  // raises that, and before it the deed of the same name

// Raised when a boss appears; the ship's equipment listens.
engine::Event<>& BossMet();
// Raised when a mini-boss dies, and at a big boss's main explosion. The level then goes on, and the run pays
// its rewards.
engine::Event<IEnemy*, Vec3>& BossExploded();
void AnnounceBossExplosion(IEnemy& boss, Vec3 at);  // raises that, and "BossExplDead"

struct LootWorth {
  RewardItem item = RewardItem::Gold;
  int amount = 0;
};
// The boss whose kill is being announced; nullptr while it is another enemy's.
IEnemy* KilledBoss();
// Calls `drop` with `at`. Only a boss's loot waits until it explodes, and gets the place of that. Loot
// without a worth counts already, and is only shown. What comes after the kill names its boss.
void DropLoot(Vec3 at, const engine::Callback<Vec3>& drop, LootWorth worth = {}, IEnemy* boss = KilledBoss());
// The last boss's death has won the battle: whoever saves its outcome before the explosion adds this.
std::vector<LootWorth> LootHeldByBosses();

}  // namespace game
