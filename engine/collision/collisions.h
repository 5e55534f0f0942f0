// Collision detection: finds touching pairs, calls their contact callbacks, and answers spatial queries.
//
//   game.Add<Collisions>();
//
// Each step gathers all contacts first, ended ones before new ones. A pair is checked again just before its
// callbacks: if one side was disabled meanwhile, it is dropped. Otherwise both sides are called, whatever
// the first one does; the one whose layer comes first in the layer table is called first. Colliders on one
// object never collide. Disabling a collider, or pooling or destroying its object, ends its contacts at
// once.
#pragma once

#include "engine/collision/contact.h"
#include "engine/collision/probe.h"
#include "engine/object/layers.h"
#include "engine/object/world.h"

namespace engine {

class Collisions : public Service<Collisions> {
 public:
  Collisions();

  // Queries use the current transforms and return hits in a fixed order, equal distances by id. A changed
  // layer counts from the next step.
  Hit First(const Probe& probe, LayerMask layers = LayerMask::All(), SortBy sort = SortBy::Distance);
  std::vector<Hit> All(const Probe& probe, LayerMask layers = LayerMask::All(),
                       SortBy sort = SortBy::Distance);
  // Writes as many hits as fit into `room` and returns their number.
  int Into(std::span<Hit> room, const Probe& probe, LayerMask layers = LayerMask::All(),
           SortBy sort = SortBy::Distance);

  // The object is about to move so far: in this step its colliders touch whatever lies on that way.
  void SweepAlong(SceneObject& object, Vec2 way);

  Vec2 gravity{0, -9.81f};  // for bodies

  int Count() const;                         // enabled colliders
  int Touching() const { return touching; }  // pairs

 private:
  friend class Collider;

  // A collider's broad-phase data, kept in plain arrays by layer.
  struct Spot {
    Vec2 center, half;  // its bounding box in the world
    SceneObject* object;
    Collider* collider;
    bool round;
    uint32_t tested = 0;  // the last look-up that was tested against it
  };
  // Two colliders that touch. Each has a list of its pairs: link 2 * i + side leads to side's next one.
  struct Pair {
    Collider* sides[2];
    int next[2], before[2];
    uint32_t seen;        // the last step in which they overlapped
    uint32_t serial = 0;  // changes when this slot is reused
    enum State : uint8_t { kFree, kNew, kTelling, kParting, kTold } state;
    bool lingers;  // a component present when the contact began overrides Touching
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
  void Look(Spot& spot);  // updates the spot from its collider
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
  std::vector<int> starts;                          // of each cell's part of `cells`
  std::vector<std::array<Ref<Collider>, 2>> swept;  // pairs that SweepAlong found for this step
  std::vector<Change> parted, met, lingering;
  struct Receiver {
    Component* component;
    int side;
  };
  std::vector<Receiver> receivers;  // stack of components whose contact callbacks are running
  std::vector<Hit> hits;            // result of the last query
  uint32_t step = 0, lookUp = 0;
  int touching = 0;
};

inline Collisions& Colliders() { return Collisions::Get(); }

}  // namespace engine
