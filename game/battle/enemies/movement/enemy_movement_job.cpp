#include "game/battle/enemies/movement/enemy_movement_job.h"

#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/lists.h"
#include "game/fx/vfx_control.h"

namespace game {

DESCRIBE(EnemyMovementJob);

namespace {
constexpr float kSetsOff = 0.2f;      // seconds after a flight was asked for
constexpr float kStands = 0.25f;      // before that, if the enemy has broken off another one
constexpr float kShowsItself = 0.1f;  // and between the two for a straight one: a spark shows where it begins
constexpr float kFirmAfter = 0.25f;   // a flight this old can be pushed
// Whoever was moved off its way flies on for at least so long. In less than a tick it would end far beyond.
constexpr float kShortestReturn = 0.25f;
constexpr double kLongestRest = 15;
constexpr int kIdleLook = 60;  // ticks
}  // namespace

// --- Who flies ---

int EnemyMovementJob::Find(const SceneObject& enemy) const {
  const auto found = places.find(enemy.Id());
  return found != places.end() && flyers[found->second].enemy ? found->second : -1;
}

int EnemyMovementJob::PlaceOf(SceneObject& enemy) {
  const auto [at, isNew] = places.try_emplace(enemy.Id(), static_cast<int>(flights.size()));
  const int place = at->second;
  if (isNew) {
    flights.emplace_back();
    flyers.emplace_back();
  } else if (!flyers[place].enemy) {  // of its last life
    flights[place] = {};
    flyers[place] = {};
  } else {
    return place;
  }
  flyers[place].enemy = &enemy;
  flyers[place].id = enemy.Id();
  return place;
}

void EnemyMovementJob::RemoveByIndex(int place) {
  places.erase(flyers[place].id);
  if (place + 1 < Count()) places[flyers.back().id] = place;
  ArrayExtension::RemoveBySwapBack(flights, place);
  ArrayExtension::RemoveBySwapBack(flyers, place);
}

Outcome EnemyMovementJob::Begin(int place, Kind kind, engine::Pledge arrives) {
  Flight& flight = flights[place];
  flight.kind = kind;
  flight.over = false;
  flight.time = 0;
  flight.restsSince = 0;
  flyers[place].arrives = std::move(arrives);
  return flyers[place].arrives.Get();
}

void EnemyMovementJob::BeginNext(int place) {
  Flight& flight = flights[place];
  Next next = *std::exchange(flyers[place].next, std::nullopt);
  // It breaks off, also from a flight that would begin in this tick.
  if (flight.kind == Kind::Flies && flight.wait <= engine::Time().delta) {
    next.wait = kStands + kSetsOff;
    if (next.way.IsStraight()) {
      next.wait += kShowsItself;
      Run(ShowStart(flyers[place].enemy));
    }
  }
  flight.wait = next.wait;
  flight.linear = next.linear;
  flight.duration = next.duration;
  flyers[place].way = std::move(next.way);
  Begin(place, Kind::Flies, std::move(next.arrives));
}

engine::Routine EnemyMovementJob::ShowStart(engine::LifeRef<SceneObject> enemy) {
  co_await engine::Seconds(kStands);
  if (enemy && UIPosToWorld::IsInsideScreen(enemy->WorldPosition()))
    KtVfxRuntime::ShowEnemyEff(enemy->WorldPosition());
}

Outcome EnemyMovementJob::AddMoveData(SceneObject& enemy, PointData way, float duration,
                                      bool isMoveLinearType, bool atOnce) {
  const int place = PlaceOf(enemy);
  std::optional<Next>& next = flyers[place].next;
  next = Next{std::move(way), duration, isMoveLinearType, atOnce ? 0 : kSetsOff, {}};
  const Outcome arrives = next->arrives.Get();
  if (flights[place].kind == Kind::Rests) BeginNext(place);
  return arrives;
}

Outcome EnemyMovementJob::AddChaseData(SceneObject& enemy, float speed, float seconds) {
  const int place = PlaceOf(enemy);
  Flight& flight = flights[place];
  if (flight.kind == Kind::Chases)
    engine::LogError("Error add chase data: " + enemy.Describe() + " already chases");
  flight.speed = speed;
  flight.duration = seconds;
  flight.wait = flight.kind == Kind::Rests ? 0 : kSetsOff;
  flyers[place].next.reset();
  return Begin(place, Kind::Chases);
}

void EnemyMovementJob::RemoveMoveData(SceneObject& enemy) {
  const int place = Find(enemy);
  if (place < 0 || flights[place].kind == Kind::Rests) return;
  flights[place].kind = Kind::Rests;
  flights[place].restsSince = engine::Time().time;
  flyers[place].next.reset();
  flyers[place].arrives.End(false);
}

void EnemyMovementJob::RemoveChaseData(SceneObject& enemy) {
  const int place = Find(enemy);
  if (place >= 0 && flights[place].kind == Kind::Chases) RemoveMoveData(enemy);
}

// --- What acts on them ---

void EnemyMovementJob::Affect(SceneObject& enemy, const Effect& effect) {
  if (effect.seconds > 0) flyers[PlaceOf(enemy)].effects.push_back(effect);
}
void EnemyMovementJob::Freeze(SceneObject& enemy, float duration) {
  Affect(enemy, {.seconds = duration, .slow = 1});
}
void EnemyMovementJob::Slow(SceneObject& enemy, float duration, float ratio) {
  Affect(enemy, {.seconds = duration, .slow = ratio});
}
void EnemyMovementJob::AddForce(SceneObject& enemy, Vec2 force, float duration) {
  Affect(enemy, {.seconds = duration, .force = force});
}

// --- A tick ---

// Strong at first, then fading.
Vec2 EnemyMovementJob::Effect::Push() const { return force.value_or(Vec2()) * (2 * seconds * seconds); }

// Only whoever roams can be pushed off course, and flies on from there to where it wanted, in the time left.
bool EnemyMovementJob::PushBack(Flight& flight, const PointData& way, const Effect& effect, float delta) {
  if (!effect.force || flight.time <= kFirmAfter || !way.IsStraight()) return false;
  const UIPosToWorld::Area& area = UIPosToWorld::Get();
  // Up to the screen's edge. Whoever is farther out is not pulled in, which would show as a jump.
  const float right = std::max(area.corners[2].x, std::abs(flight.at.x));
  const float top = std::max(area.corners[1].y, std::abs(flight.at.y));
  const Vec2 pushed = flight.at.XY() + effect.Push();
  flight.at = {std::clamp(pushed.x, -right, right), std::clamp(pushed.y, -top, top)};
  if (effect.seconds > delta) return true;
  flight.duration -= flight.time;
  flight.time = 0;  // so it begins anew from here
  return true;
}

void EnemyMovementJob::Fly(Flight& flight, const PointData& way, const Effect& effect, float delta) {
  if (PushBack(flight, way, effect, delta) || effect.slow == 1) return;
  flight.time += delta * (1 - effect.slow);                         // slowed by more than 1 it flies back
  if (!way.IsStraight()) flight.time = std::max(flight.time, 0.f);  // a curve leads nowhere before its start
  const float share = flight.duration > 0 ? flight.time / flight.duration : 1;
  flight.at = flight.linear ? way.OnPolyline(share) : way.OnCurve(share);
  flight.over = share >= 1;
}

void EnemyMovementJob::Chase(Flight& flight, const Effect& effect, float delta) const {
  flight.time += delta;
  flight.over = flight.time >= flight.duration;
  const float speed = flight.speed * engine::Clamp01(1 - effect.slow);
  flight.at += effect.force ? effect.Push() : Normalized((ship - flight.at).XY()) * (speed * delta);
}

void EnemyMovementJob::Update() {
  const float delta = engine::Time().delta;
  if (delta == 0) return;
  ship = ShipPosition();
  for (int i = Count() - 1; i >= 0; --i) {
    Flight& flight = flights[i];
    SceneObject* enemy = flyers[i].enemy.Get();
    if (!enemy) {
      RemoveByIndex(i);
      continue;
    }
    if (flyers[i].next && (flyers[i].next->wait -= delta) <= 0) BeginNext(i);
    std::vector<Effect>& effects = flyers[i].effects;
    const bool flies = flight.kind != Kind::Rests && flight.wait <= 0;
    if (!flies) {
      // Tweens may move it: a push comes on top. But a curve begins at its own first point, so whoever waits
      // for one would jump back.
      if (flight.kind == Kind::Rests || flyers[i].way.IsStraight()) {
        for (const Effect& effect : effects)
          if (effect.force) enemy->SetWorldPosition(enemy->WorldPosition() + effect.Push());
      }
      flight.wait -= delta;
    } else {
      if (flight.time == 0) {  // it begins where the enemy really is
        flight.at = enemy->WorldPosition();
        std::vector<Vec3>& points = flyers[i].way.points;
        if (flight.kind == Kind::Flies && points.size() == 2 && points.front() != flight.at) {
          points.front() = flight.at;
          flight.duration = std::max(flight.duration, kShortestReturn);
        }
      }
      const Effect effect = effects.empty() ? Effect() : effects.front();
      flight.kind == Kind::Flies ? Fly(flight, flyers[i].way, effect, delta) : Chase(flight, effect, delta);
      enemy->SetWorldPosition(flight.at);
    }
    for (Effect& effect : effects) effect.seconds -= delta;
    std::erase_if(effects, [](const Effect& effect) { return effect.seconds <= 0; });
    if (flight.over) {
      flight.over = false;
      if (flight.kind == Kind::Chases) flight.restsSince = engine::Time().time;
      flight.kind = Kind::Rests;
      flyers[i].arrives.End(true);
      if (flyers[i].next) BeginNext(i);
    }
  }
  if (engine::Time().tick % kIdleLook == 0) WakeIdle();
}

// Whoever called a flight off gives the enemy another one. After a long rest without it, the enemy roams: a
// laser enemy between its beams, a turret on its meteorite.
void EnemyMovementJob::WakeIdle() {
  std::vector<engine::LifeRef<SceneObject>> idle;
  for (int i = 0; i < Count(); ++i) {
    double& since = flights[i].restsSince;
    if (flights[i].kind != Kind::Rests || since == 0 || engine::Time().time - since <= kLongestRest) continue;
    since = 0;
    idle.push_back(flyers[i].enemy);
  }
  for (const engine::LifeRef<SceneObject>& enemy : idle) Run(Wake(enemy));
}

engine::Routine EnemyMovementJob::Wake(engine::LifeRef<SceneObject> enemy) {
  co_await engine::Seconds(0.5f);
  auto* movement = enemy ? enemy->Get<EnemyMovement>() : nullptr;
  if (!movement) co_return;
  engine::LogInfo("Restart random move from idle enemy " + enemy->Describe());
  movement->StartRandomMove();
}

}  // namespace game
