// The world of colliders: finds who touches whom, tells both, and answers questions about space.
//
//   game.Add<Collisions>();
//
// Each step gathers all contacts first, partings before new ones. A pair is checked once more just before it
// is told: if one side was switched off meanwhile, nothing happened. Then both sides hear of it, whatever the
// first one does; the one whose layer stands first in the layer table comes first. Colliders on one object
// never meet. Switching a collider off, pooling or destroying its object parts it from all others at once.
#pragma once

#include "engine/collision/contact.h"
#include "engine/collision/probe.h"
#include "engine/object/layers.h"
#include "engine/object/world.h"

namespace engine {

class Collisions : public Service<Collisions> {
 public:
  Collisions();

  // These see every transform as it is now, and answer in a fixed order; equal distances by id. A changed
  // layer counts from the next step.
  Hit First(const Probe& probe, LayerMask layers = LayerMask::All(), SortBy sort = SortBy::Distance);
  std::vector<Hit> All(const Probe& probe, LayerMask layers = LayerMask::All(),
                       SortBy sort = SortBy::Distance);
  // As many as there is room for; gives their number.
  int Into(std::span<Hit> room, const Probe& probe, LayerMask layers = LayerMask::All(),
           SortBy sort = SortBy::Distance);

  Vec2 gravity{0, -9.81f};  // for bodies

  int Count() const;                         // colliders that are on
  int Touching() const { return touching; }  // pairs

 private:
  friend class Collider;

  // What the search needs of a collider, in plain arrays by layer.
  struct Spot {
    Vec2 center, half;  // its box in the world
    SceneObject* object;
    Collider* collider;
    bool round;
  };
  // Two colliders that touch. Each has a list of its pairs: link 2 * i + side leads to side's next one.
  struct Pair {
    Collider* sides[2];
    int next[2], before[2];
    uint32_t seen;        // the step that found them together
    uint32_t serial = 0;  // changes when the place is used again
    enum State : uint8_t { kFree, kNew, kTelling, kParting, kTold } state;
    bool lingers;  // somebody who was there from the start wants to hear of every step
  };
  struct Change {
    int pair;
    uint32_t serial;
    std::array<int, 2> ids;
  };
  struct InCell {
    Vec2 center, half;
    Spot* spot;
    int layer;
    bool round;
  };

  void Join(Collider& collider);
  void Leave(Collider& collider);
  void LeaveBelow(SceneObject* dying);
  void Enter(int layer, const Spot& spot);
  void Remove(Collider& collider);

  void Step();
  void Look(Spot& spot);  // brings it up to date
  static Outline ShapeOf(const Spot& spot);
  void FillGrid(uint32_t layers);
  void FindPairs(int layer, uint32_t others);
  void LookInCell(int cell, Spot& spot, uint32_t others);
  void Found(Collider& a, Collider& b);

  void Unlink(int pair);
  Change ChangeOf(int pair) const;
  void TellAll();
  void Tell(int pair, Component::Callback what);
  const std::vector<Hit>& Find(const Probe& probe, LayerMask layers, SortBy sort);

  std::vector<Spot> spots[32];
  std::vector<Pair> pairs;
  std::vector<int> freePairs;
  std::vector<InCell> cells;
  std::vector<int> starts;  // of each cell's part of `cells`
  std::vector<Change> parted, met, lingering;
  struct Receiver {
    Component* component;
    int side;
  };
  std::vector<Receiver> receivers;  // of the contacts that are being told, the innermost last
  std::vector<Hit> hits;            // of the last question
  uint32_t step = 0;
  int touching = 0;
};

inline Collisions& Colliders() { return Collisions::Get(); }

}  // namespace engine
