/*
 * Lets a coin wait or bounce for a while, then glide to the counter. Fly starts the glide by
 * setting flies, and MoveLerp then moves the coin until it arrives, hides it and tells the
 * counter.
 */
#include "game/battle/survivor/run/item_coin_gameplay.h"

#include "game/battle/drops/loot/pickups.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/item_drop_manager_base.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/fx/sound_manager.h"

namespace game {

using namespace engine;

DESCRIBE(MoveLerp, t);
DESCRIBE(ItemCoinGameplay, delayLerp);

void MoveLerp::LateUpdate() {
  if (!flies) return;
  const Vec3 to = ItemDropManagerBase::Instance()->Destination(), at = object->WorldPosition();
  // Smooths t into the share of the remaining way: 0.35 gives about 0.28. A coin 10 units from a
  // resting target is within 0.3 after 11 ticks.
  const float share = t * t * (3 - 2 * t);
  // Only x and y move; the coin keeps its own depth.
  object->SetWorldPosition(Lerp(at, Vec3{to.x, to.y, at.z}, share));
  if (Distance(object->WorldPosition().XY(), to.XY()) > 0.3f) return;
  object->SetActive(false);
  SoundManager::PlaySoundFx("RunCoin");
  GameEventManager::TriggerEvent(EventString::GoldCounted);
}

Routine ItemCoinGameplay::Fly() {
  auto* body = Get<CoinDropItemObject>();  // of coins that burst out and bounce first
  // The last flight left it disabled, so a coin that is used again needs it back on.
  if (body) body->SetEnabled(true);
  co_await Seconds(delayLerp);
  // Off before the glide starts, so that the two don't both move the coin.
  if (body) body->SetEnabled(false);
  Get<MoveLerp>()->flies = true;
}

}  // namespace game
