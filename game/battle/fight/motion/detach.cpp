/*
 * Moves a piece out of its owner's hierarchy but keeps their lifetimes tied, through a component
 * on the owner that lists such pieces.
 */
#include "game/battle/fight/motion/detach.h"

namespace game::fight {
namespace {

class DetachedPieces : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> pieces;

  void Destroyed() override {
    for (const engine::Ref<engine::SceneObject>& piece : pieces) {
      // A piece may have been destroyed before its owner.
      if (piece) Destroy(*piece);
    }
  }
};

}  // namespace

void Detach(engine::SceneObject& piece, engine::SceneObject& owner) {
  piece.SetParent(nullptr);
  // An object that is its own owner needs no entry.
  if (&piece != &owner) owner.GetOrAdd<DetachedPieces>().pieces.emplace_back(&piece);
}

}  // namespace game::fight
