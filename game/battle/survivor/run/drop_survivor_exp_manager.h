// Pieces of experience that fall from kills and fly to the character. They are for show: the kill itself has
// paid.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/kills.h"

namespace game {

class DropSurvivorExpManager : public engine::Component {
 public:
  enum class PieceType { COMMON_SMALL, COMMON_MEDIUM, COMMON_LARGE };

  int maxNumExpPiece = 100, maxPieceSpawnEachFrame = 5;
  std::array<engine::TemplateRef, 3> prefabExpPieces;  // by type
  float rPositionYStopFall = -0.9f;                    // the floor, in half heights of the play area
  float fallSpeed = 1, collectRadius = 1, durationFollowTarget = 0.5f;
  engine::TemplateRef vfxCollect;

  void SpawnPiece(PieceType type, engine::Vec2 position);  // nothing, while there are too many
  const engine::TemplateRef& GetPrefabByType(PieceType type) const {
    return prefabExpPieces[static_cast<size_t>(type)];
  }

  void Created() override { EnemyKilled().Add(this, &DropSurvivorExpManager::Drop); }
  void Update() override;

 private:
  struct PieceInitData {
    PieceType pieceType;
    engine::Vec2 spawnPosition;
  };
  struct Piece {
    engine::LifeRef<engine::SceneObject> object;
    double followsSince = -1;
  };

  void Drop(IEnemy* enemy, engine::Vec3 at);
  void Move(Piece& piece) const;

  std::vector<Piece> pieces;
  std::deque<PieceInitData> queued;
};

}  // namespace game
