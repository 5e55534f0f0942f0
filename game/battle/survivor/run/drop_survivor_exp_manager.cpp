/*
 * Shows kills as pieces that wait in a queue, fall, then chase the ship and vanish. Drop queues a
 * piece for a kill, and Update spawns a few of them a frame and passes each to Move. Move switches
 * a piece from falling to following once the ship is near.
 */
#include "game/battle/survivor/run/drop_survivor_exp_manager.h"

#include "engine/math/noise.h"
#include "engine/object/pool.h"
#include "engine/time/clock.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/fx/looks/shared_effects.h"
#include "game/fx/sound_manager.h"

namespace game {

DESCRIBE(DropSurvivorExpManager, maxNumExpPiece, maxPieceSpawnEachFrame, prefabExpPieces, rPositionYStopFall,
         fallSpeed, collectRadius, durationFollowTarget, vfxCollect);

void DropSurvivorExpManager::SpawnPiece(PieceType type, Vec2 position) {
  // Queued pieces count towards the limit too, so spawning them later can't exceed it. A piece
  // beyond it is lost, not delayed.
  if (std::ssize(pieces) + std::ssize(queued) < maxNumExpPiece) queued.push_back({type, position});
}

void DropSurvivorExpManager::Drop(IEnemy* enemy, Vec3 at) {
  // The enemy type's number serves as the piece type, which the assert ties at the upper end.
  // Types above Captain drop nothing.
  static_assert(static_cast<int>(EnemyType::Captain) == static_cast<int>(PieceType::COMMON_LARGE));
  if (enemy->Type() <= EnemyType::Captain) SpawnPiece(static_cast<PieceType>(enemy->Type()), at.XY());
}

void DropSurvivorExpManager::Update() {
  for (int i = 0; i < maxPieceSpawnEachFrame && !queued.empty(); ++i, queued.pop_front()) {
    const PieceInitData& next = queued.front();
    pieces.push_back(
        {&engine::Spawn(*GetPrefabByType(next.pieceType), {.inWorld = Vec3(next.spawnPosition)})});
  }
  for (Piece& piece : pieces) Move(piece);
  std::erase_if(pieces, [](const Piece& piece) { return !piece.object; });
}

void DropSurvivorExpManager::Move(Piece& piece) const {
  constexpr float kDepth = 5, kFlutter = 0.1f, kFasterEachSecond = 4;
  if (!piece.object) return;
  const double now = engine::Time().time;
  const Vec2 player = ShipPosition().XY();
  Vec2 at = piece.object->Position().XY();
  if (piece.followsSince < 0) {
    const float flutter = kFlutter * engine::NoiseRepeating({0, static_cast<float>(now)}, 1, 1);
    // The floor follows the play area: -0.9 with a height of 10 stops pieces at y = -4.5.
    at.y = std::max(at.y - fallSpeed * engine::Time().delta * (1 + flutter),
                    rPositionYStopFall * UIPosToWorld::Get().height / 2);
    // Once set, followsSince stays, so a piece keeps chasing a ship that leaves the radius again.
    if (Distance(at, player) < collectRadius) piece.followsSince = now;
    return piece.object->SetPosition({at, kDepth});
  }
  const auto followed = static_cast<float>(now - piece.followsSince);
  // The share grows with time and starts from the current place each frame, so the piece speeds
  // up. It reaches 1 after 0.25 seconds.
  piece.object->SetPosition({Lerp(at, player, kFasterEachSecond * followed), kDepth});
  if (followed <= durationFollowTarget) return;
  piece.object->SetActive(false);
  SoundManager::PlaySoundFx("RunExperience");
  if (vfxCollect) ShowShared(vfxCollect, player);
}

}  // namespace game
