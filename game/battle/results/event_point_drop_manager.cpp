/*
 * Drops the seasonal event's points where enemies die. Created() listens for kills only during the
 * Noel event and in modes that pay loot; each kill then passes the limits, a draw by enemy type
 * and a second draw for the number of points. The points are counted against the battle and the
 * event manager together.
 */
#include "game/battle/results/event_point_drop_manager.h"

#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/field/kills.h"
#include "game/core/util/random_utility.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/stages/stage_result.h"

namespace game {
namespace {

// The range sets the chance: 16 to 40 are 25 of 250 draws, so one kill in ten.
struct SockOdds {
  int from, to;      // of a draw below 250, both included
  int fewest, most;  // points
};
// By EnemyType.
constexpr std::array<SockOdds, 5> kSockOdds{
    {{0, 1, 1, 1}, {2, 15, 1, 1}, {16, 40, 1, 2}, {41, 60, 3, 5}, {41, 60, 3, 5}}};

}  // namespace

void EventPointDropManager::Created() {
  Singleton::Created();
  *hlwPointName, *noelPointName;  // read now, not at the first drop
  if (liveops::HalloweenEventManager::Get().type != liveops::HalloweenEventType::Noel) return;
  if (!progress::PaysLoot(GameManager::Instance()->modePlay)) return;
  EnemyKilled().Add(this, &EventPointDropManager::OnKill);
}

void EventPointDropManager::OnKill(IEnemy* enemy, engine::Vec3 at) {
  // An enemy without a type has no row in the table, and the lookup would throw.
  if (enemy->Type() != EnemyType::None) DropNoelPoint(at, enemy->Type());
}

bool EventPointDropManager::MayDrop() const {
  return eventPointDropCount < eventDropMax && liveops::HalloweenEventManager::Get().MayDrop();
}

void EventPointDropManager::Count(int points) {
  eventPointDropCount += points;
  liveops::HalloweenEventManager::Get().CountDrop(points);
}

void EventPointDropManager::DropHlwPoint() {
  if (MayDrop()) Count(1);
}

void EventPointDropManager::DropNoelPoint(engine::Vec3 at, EnemyType type) {
  if (!MayDrop()) return;
  const SockOdds& odds = kSockOdds.at(static_cast<size_t>(type));
  const int draw = Rules().Below(250);
  if (draw < odds.from || draw > odds.to) return;
  // Both ends can come up: for 3 to 5 points it is 3 plus a draw of 0, 1 or 2.
  const int points = odds.fewest + Rules().Below(odds.most - odds.fewest + 1);
  // Handed to DropLoot() with the place to scatter from. It holds the number of points by value,
  // as it may be called after this method has returned.
  const auto scatter = [this, points](engine::Vec3 from) {
    for (int i = 0; i < points; ++i) {
      const engine::Vec2 offset = Rules().InCircle();
      engine::Spawn(*noelPointName, {.inWorld = from + engine::Vec3{offset.x, offset.y, 0}});
    }
  };
  DropLoot(at, {this, scatter}, {RewardItem::NoelSock, points});
  Count(points);
}

DESCRIBE(EventPointDropManager, hlwPointName, noelPointName, eventDropMax);

}  // namespace game
