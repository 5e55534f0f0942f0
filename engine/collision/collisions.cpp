/*
 * Finds pairs of touching colliders once a step and calls their contact callbacks. Join and Leave
 * keep one Spot for each entered collider in the array of its layer. Step first refreshes the
 * spots, then searches a grid and adds the swept pairs, and only then tells contacts, because
 * callbacks may enable or disable colliders and so alter `spots` and the pair lists. A Pair goes
 * from new to told and is renewed while it is found again; once a step passes without that, or a
 * side leaves, it ends and its slot is freed for reuse.
 */
#include "engine/collision/collisions.h"

#include "engine/object/game.h"

namespace engine {

// How pairs are found. Of two layers that meet, the fuller one looks up the emptier one: thousands of bullets
// look for a few dozen targets. Targets are entered in every cell that they cover, a little enlarged, so that
// whatever is small needs to look into one cell only, that of its center. The grid repeats itself in both
// directions, so it has no border; what is far apart but shares a cell is told apart by its place.
namespace {
constexpr int kSide = 32;  // cells, each 1 unit wide
constexpr float kSmall = 0.25f;

// Not rounded down but towards 0: the cells there are larger, and nothing else changes.
int CellAt(float x, float y) {
  // The mask also wraps negative numbers: (33.5, -2) has the cell coordinates 1 and 30, so its
  // index is 30 * 32 + 1 = 961.
  return (static_cast<int>(x) & (kSide - 1)) | (static_cast<int>(y) & (kSide - 1)) * kSide;
}
template <class Visit>
void EachCell(Vec2 center, Vec2 half, Visit visit) {
  const int left = static_cast<int>(center.x - half.x), bottom = static_cast<int>(center.y - half.y);
  // A span is cut to 32 cells, since a wider one would wrap round and visit the same cell twice.
  const int right = std::min(static_cast<int>(center.x + half.x), left + kSide - 1);
  const int top = std::min(static_cast<int>(center.y + half.y), bottom + kSide - 1);
  for (int y = bottom; y <= top; ++y) {
    for (int x = left; x <= right; ++x) visit((x & (kSide - 1)) | (y & (kSide - 1)) * kSide);
  }
}
}  // namespace

Collisions::Collisions() {
  App().On(Phase::Collisions, Callback<>(this, &Collisions::Step));
  Objects().destroying.Add(this, &Collisions::LeaveBelow);
}

int Collisions::Count() const {
  size_t count = 0;
  for (const std::vector<Spot>& layer : spots) count += layer.size();
  return static_cast<int>(count);
}

// --- Coming and going ---

void Collisions::Join(Collider& collider) {
  if (collider.place >= 0 || collider.object->Dying()) return;
  Enter(collider.object->layer.number,
        {{}, {}, collider.object, &collider, collider.As<CircleCollider>() != nullptr});
}

void Collisions::Enter(int layer, const Spot& spot) {
  spot.collider->layer = layer;
  spot.collider->place = static_cast<int>(spots[layer].size());
  spots[layer].push_back(spot);
}

void Collisions::Remove(Collider& collider) {
  std::vector<Spot>& list = spots[collider.layer];
  // The last spot fills the gap, so its collider must learn the new place. The -1 is written at
  // the end because the removed spot may itself be the last one.
  list[collider.place] = list.back();
  list[collider.place].collider->place = collider.place;
  list.pop_back();
  collider.place = -1;
}

void Collisions::Leave(Collider& collider) {
  if (collider.place < 0) return;
  Remove(collider);
  // Telling runs callbacks that may change this list, so the walk starts again at its head after
  // each pair it ends. A new pair goes silently, as its Touched was never called.
  for (int link = collider.pairs; link >= 0;) {
    Pair& pair = pairs[link / 2];
    if (pair.state == Pair::kNew) {
      Unlink(link / 2);
      link = collider.pairs;
    } else if (pair.state == Pair::kTold) {
      Tell(link / 2, Component::kParted);
      link = collider.pairs;
    } else {  // it is being told at this moment, and will be parted then
      pair.state = Pair::kParting;
      link = pair.next[link % 2];
    }
  }
}

void Collisions::LeaveBelow(SceneObject* dying) {
  for (Collider* collider : dying->AllBelow<Collider>(true)) Leave(*collider);
}

// --- Finding pairs ---

void Collisions::Look(Spot& spot) {
  // A circle needs no outline here, as center and radius are enough for ShapeOf. For the others
  // Bounds also lays out the outline that ShapeOf reads later in the step.
  if (spot.round) {
    const Affine& at = spot.object->InWorld();
    const auto& circle = static_cast<const CircleCollider&>(*spot.collider);
    const float radius = circle.radius * WidestScale(at);
    spot.center = at.Point(circle.offset);
    spot.half = {radius, radius};
  } else {
    const Rect box = spot.collider->Bounds();
    spot.center = box.Center();
    spot.half = box.Size() / 2;
  }
}

Outline Collisions::ShapeOf(const Spot& spot) {
  return spot.round ? Outline{{&spot.center, 1}, spot.half.x} : spot.collider->outline;
}

void Collisions::Step() {
  ++step;
  for (int layer = 0; layer < 32; ++layer) {
    for (size_t i = 0; i < spots[layer].size(); ++i) {
      const int now = spots[layer][i].object->layer.number;
      if (now != layer) {
        // Copied, as both arrays change. Removal puts the last spot at i, so i steps back to visit
        // that one too.
        const Spot spot = spots[layer][i--];
        Remove(*spot.collider);
        Enter(now, spot);
        // A higher layer is still to come in this loop and will look at the spot then; a lower one
        // is already done.
        if (now < layer) Look(spots[now].back());
      } else {
        Look(spots[layer][i]);
      }
    }
  }

  uint32_t looksUp[32] = {}, targets = 0;
  const Layers& table = Layers::Get();
  for (int a = 0; a < table.Count(); ++a) {
    for (int b = a; b < table.Count(); ++b) {
      if (!table.Meet(a, b) || spots[a].empty() || spots[b].empty()) continue;
      const bool fuller = spots[a].size() > spots[b].size();
      looksUp[fuller ? a : b] |= 1u << (fuller ? b : a);
      targets |= 1u << (fuller ? b : a);
    }
  }
  met.clear();
  if (targets) FillGrid(targets);
  for (int layer = 0; layer < 32; ++layer) {
    if (looksUp[layer]) FindPairs(layer, looksUp[layer]);
  }
  for (const auto& [a, b] : swept) {
    if (a && b && a->place >= 0 && b->place >= 0 && table.Meet(a->layer, b->layer)) Found(*a, *b);
  }
  swept.clear();
  TellAll();
}

void Collisions::SweepAlong(SceneObject& object, Vec2 way) {
  for (Component* component : object.Components()) {
    Collider* moving = component->As<Collider>();
    if (!moving || moving->place < 0) continue;
    for (const Hit& hit : Find(Probe::Of(*moving).Moved(way, Length(way)), LayerMask::All(), SortBy::Id))
      swept.push_back({moving, hit.collider});
  }
}

void Collisions::FillGrid(uint32_t layers) {
  // Counted first, so that all cells share one array.
  starts.assign(kSide * kSide + 1, 0);
  const auto each = [&](auto visit) {
    for (int layer = 0; layer < 32; ++layer) {
      if (!(layers >> layer & 1)) continue;
      for (Spot& spot : spots[layer]) {
        EachCell(spot.center, spot.half + Vec2{kSmall, kSmall}, [&](int cell) { visit(cell, spot, layer); });
      }
    }
  };
  each([&](int cell, Spot&, int) { ++starts[cell]; });
  int sum = 0;
  // Each start first becomes the end of its cell's part, and filling from the back moves it down
  // to the beginning. Counts 2, 0, 3 give the ends 2, 2, 5 and finally the starts 0, 2, 2; the
  // extra last entry stays at the total and closes the last cell.
  for (int& start : starts) start = sum += start;
  cells.resize(sum);
  each([&](int cell, Spot& spot, int layer) {
    cells[--starts[cell]] = {spot.center, spot.half, &spot, layer, spot.round};
  });
}

void Collisions::FindPairs(int layer, uint32_t others) {
  for (Spot& spot : spots[layer]) {
    ++lookUp;
    // A target from 1.1 to 1.9 is entered from 0.85 to 2.15. A bullet of half width 0.2 at 2.05
    // therefore finds it in cell 2 alone.
    if (spot.half.x <= kSmall && spot.half.y <= kSmall) {
      LookInCell(CellAt(spot.center.x, spot.center.y), spot, others);
    } else {
      EachCell(spot.center, spot.half, [&](int cell) { LookInCell(cell, spot, others); });
    }
  }
}

void Collisions::LookInCell(int cell, Spot& spot, uint32_t others) {
  for (int i = starts[cell]; i < starts[cell + 1]; ++i) {
    const InCell& other = cells[i];
    if (!(others >> other.layer & 1)) continue;
    const Vec2 apart = other.center - spot.center, reach = other.half + spot.half;
    // For two circles reach.x is the sum of the radii, so this test is exact. A repeat in another
    // cell does no harm, because Found then only renews `seen`.
    if (spot.round && other.round) {
      if (LengthSquared(apart) > reach.x * reach.x) continue;
    } else {
      if (std::abs(apart.x) > reach.x || std::abs(apart.y) > reach.y) continue;
      if (std::exchange(other.spot->tested, lookUp) == lookUp) continue;  // in another cell
      if (!Overlap(ShapeOf(spot), ShapeOf(*other.spot))) continue;
    }
    Found(*spot.collider, *other.spot->collider);
  }
}

void Collisions::Found(Collider& a, Collider& b) {
  // Link 7, for example, is pair 3 as seen from side 1, and ~7 & 1 = 0 picks the other side.
  for (int link = a.pairs; link >= 0; link = pairs[link / 2].next[link % 2]) {
    if (pairs[link / 2].sides[~link & 1] != &b) continue;
    pairs[link / 2].seen = step;
    return;
  }
  if (a.object == b.object || !a.Started() || !b.Started()) return;
  // The order of the sides does not depend on which one looked the other up, so calls and sorting
  // by ids come out the same.
  const bool inOrder = a.layer != b.layer ? a.layer < b.layer : a.Id() < b.Id();
  int index = static_cast<int>(pairs.size());
  if (freePairs.empty()) {
    pairs.emplace_back();
  } else {
    index = freePairs.back();
    freePairs.pop_back();
  }
  Pair& pair = pairs[index];
  pair.sides[0] = inOrder ? &a : &b;
  pair.sides[1] = inOrder ? &b : &a;
  pair.seen = step;
  pair.state = Pair::kNew;
  pair.lingers = false;
  for (int side = 0; side < 2; ++side) {
    Collider& collider = *pair.sides[side];
    pair.before[side] = -1;
    pair.next[side] = collider.pairs;
    if (collider.pairs >= 0) pairs[collider.pairs / 2].before[collider.pairs % 2] = 2 * index + side;
    collider.pairs = 2 * index + side;
    for (const Component* component : collider.object->Components()) {
      pair.lingers |= (component->Class().callbacks & Component::kTouching) != 0;
    }
  }
  ++touching;
  met.push_back(ChangeOf(index));
}

void Collisions::Unlink(int index) {
  Pair& pair = pairs[index];
  for (int side = 0; side < 2; ++side) {
    // A `before` of -1 means that the pair heads its list, so the collider's own `pairs` has to
    // change instead.
    const int next = pair.next[side], before = pair.before[side];
    if (next >= 0) pairs[next / 2].before[next % 2] = before;
    (before >= 0 ? pairs[before / 2].next[before % 2] : pair.sides[side]->pairs) = next;
  }
  pair.state = Pair::kFree;
  // A Change that still names this slot now fails the serial test in TellAll.
  ++pair.serial;
  freePairs.push_back(index);
  --touching;
}

// --- Telling ---

Collisions::Change Collisions::ChangeOf(int pair) const {
  return {pair, pairs[pair].serial, {pairs[pair].sides[0]->Id(), pairs[pair].sides[1]->Id()}};
}

void Collisions::TellAll() {
  parted.clear();
  lingering.clear();
  // Both lists are gathered before the first callback. A pair whose layers no longer meet also
  // ends here, since nothing renews its `seen`.
  for (int i = 0; i < static_cast<int>(pairs.size()); ++i) {
    const Pair& pair = pairs[i];
    if (pair.state != Pair::kTold) continue;
    if (pair.seen != step) {
      parted.push_back(ChangeOf(i));
    } else if (pair.lingers) {
      lingering.push_back(ChangeOf(i));
    }
  }
  const auto tell = [this](std::vector<Change>& changes, Component::Callback what) {
    std::sort(changes.begin(), changes.end(), [](const Change& a, const Change& b) { return a.ids < b.ids; });
    for (const Change& change : changes) {
      // What ended meanwhile has another serial.
      if (pairs[change.pair].serial == change.serial) Tell(change.pair, what);
    }
  };
  tell(parted, Component::kParted);
  tell(met, Component::kTouched);
  tell(lingering, Component::kTouching);
}

void Collisions::Tell(int index, Component::Callback what) {
  Pair& pair = pairs[index];  // none is added while contacts are told
  // Marks the pair as busy: if a callback disables a side, Leave only sets kParting, and the slot
  // stays until this call is over.
  pair.state = what == Component::kParted ? Pair::kParting : Pair::kTelling;
  const size_t first = receivers.size();
  for (int side = 0; side < 2; ++side) {
    for (Component* component : pair.sides[side]->object->Components()) {
      // Components that only handle Parted are gathered too, as the contact may end during these
      // calls.
      if (component->On() && component->Started() &&
          component->Class().callbacks & (what | Component::kParted)) {
        receivers.push_back({component, side});
      }
    }
  }
  const size_t last = receivers.size();
  if (last > first) {
    const Vec2 point = Meeting(pair.sides[0]->InWorld(), pair.sides[1]->InWorld());
    const auto call = [&](Component::Callback now) {
      // By index, because a callback that ends other contacts runs Tell again and pushes onto the
      // same stack, which may move it.
      for (size_t i = first; i < last; ++i) {
        const auto [component, side] = receivers[i];
        Collider &own = *pair.sides[side], &other = *pair.sides[1 - side];
        TellComponent(*component, now, {own, other, *other.object, point});
      }
    };
    call(what);
    if (pair.state == Pair::kParting && what != Component::kParted) call(Component::kParted);
  }
  receivers.resize(first);
  if (pair.state == Pair::kParting) {
    Unlink(index);
  } else {
    pair.state = Pair::kTold;
  }
}

void TellComponent(Component& component, Component::Callback what, const Contact& contact) {
  if (!(component.Class().callbacks & what)) return;
  if (what == Component::kTouched) {
    Guarded(&component, "Touched", [&] { component.Touched(contact); });
  } else if (what == Component::kTouching) {
    Guarded(&component, "Touching", [&] { component.Touching(contact); });
  } else {
    Guarded(&component, "Parted", [&] { component.Parted(contact); });
  }
}

}  // namespace engine
