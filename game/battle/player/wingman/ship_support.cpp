/*
 * Brings in the wingman for one visit, steers it and fires its main gun. A call to the roster ends
 * in Visit(), a routine that flies the ship in, lets Update() steer until the time is up, flies it
 * out and switches the object off. The flag isAIHandle ties the two together: while it is set,
 * Update() moves the ship sideways; the flights before and after move it up and down. The gun
 * keeps its own clock and asks the controller which ship is out.
 */
#include "game/battle/player/wingman/ship_support.h"

#include "engine/collision/collisions.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using engine::Ease;
using engine::Tween;

DESCRIBE(ShipSupportController, shipReferences, shipContainer, trailFX, moveSpeed, lengthClaimp);
DESCRIBE(ShipSupportAttack);
DESCRIBE(PlayerRoster, wingman);

void PlayerRoster::CallShipSupport(ShipNumber ship) {
  if (!shipSupport) shipSupport = Clone(*wingman).Get<ShipSupportController>();
  shipSupport->object->SetActive(true);
  shipSupport->CallShipSupport(ship);
}

void ShipSupportController::CallShipSupport(ShipNumber ship) {
  // A former visit is stopped first; left running, it would send the new ship away at the old
  // one's time.
  visit.Stop();
  flight.End();
  isAIHandle = false;
  index = ship.Index().Clamped();
  object->SetPosition({0, -8});
  trailFX->SetActive(false);
  ShowModel();
  visit = Run(Visit());
}

void ShipSupportController::ShowModel() {
  for (const auto& model : models) {
    if (model) model->object->SetActive(false);
  }
  // A reference, so that the clone lands in the array and is reused at the next visit. Model()
  // dereferences this slot.
  engine::Ref<ShipAnimation>& model = models[index.value];
  if (!model)
    model = Clone(*shipReferences.at(index.value), {.parent = shipContainer.Get()}).Get<ShipAnimation>();
  model->object->SetActive(true);
}

Routine ShipSupportController::Visit() {
  // The stay includes the flight in: at ship level 10 it is 9 + 2 = 11 seconds, of which the
  // flight takes about 1.2.
  const double leaves = engine::Time().time + TIMELIFE_DEFAULT + 0.2 * ShipDataManager::GetShipLv(index);
  flight = Tween(object).MoveYTo(-3.5f, 1.133f).Delay(0.1f);
  co_await flight;
  isAIHandle = true;
  Get<ShipSupportAttack>()->EnableAttack();
  co_await engine::Seconds(static_cast<float>(leaves - engine::Time().time));

  isAIHandle = false;
  trailFX->SetActive(true);
  const float y = object->Position().y;
  flight = engine::Sequence()
               .Append(Tween(object).MoveYTo(y - 1, 1.25f).Ease(Ease::InOutSine))
               .Append(Tween(object).MoveYTo(y + 20, 1).Ease(Ease::InSine));
  co_await flight;
  trailFX->SetActive(false);
  object->SetActive(false);
}

// --- Steering ---

void ShipSupportController::Update() {
  const float seconds = engine::Time().delta;
  const float step = isAIHandle ? NextStep() : 0;
  if (step != 0) {
    const auto& corners = UIPosToWorld::Get().corners;
    Vec3 at = object->Position();
    // With the default values, steps of 0.3 to 1.5 give 0.9 to 4.5 units a second.
    at.x = std::clamp(at.x + 0.75f * step * moveSpeed * seconds, corners[0].x + 0.5f, corners[2].x - 0.5f);
    object->SetPosition(at);
  }
  // Eases towards the step as a share of the longest one, so between -1 and 1. The min keeps a
  // long tick from overshooting.
  bank += (step / lengthClaimp.y - bank) * std::min(1.f, 8 * seconds);
  Model().Bank(bank);
  timeCheckNotMoving = step == 0 ? timeCheckNotMoving + seconds : 0;
  if (timeCheckNotMoving > PlayerController::TIME_CHECK_NOT_MOVING) Model().Idle();
}

void ShipSupportController::ChooseTarget() {
  const auto& corners = UIPosToWorld::Get().corners;
  const auto area =
      engine::Probe::Box(((corners[0] + corners[2]) * 0.5f).XY(), (corners[2] - corners[0]).XY());
  std::array<engine::Hit, 50> hits;
  const int count = engine::Colliders().Into(hits, area, Layers::EnemyPhysic());
  targetCurrent = nullptr;
  // Also the reach: an enemy about 31.6 units away or farther is not chosen.
  float nearest = std::sqrt(1000.f);
  for (const engine::Hit& hit : std::span(hits).first(count)) {
    const float distance = Distance(hit->WorldPosition().XY(), object->WorldPosition().XY());
    if (distance >= nearest) continue;
    nearest = distance;
    targetCurrent = hit.collider->object;
  }
}

float ShipSupportController::NextStep() {
  if (engine::Time().tick % 60 == 0) ChooseTarget();
  const float x = object->Position().x;
  if (targetCurrent) {
    // Forgotten here, so that a fresh point is picked once the target is lost.
    wanderTo.reset();
    const float to = targetCurrent->WorldPosition().x;
    return std::abs(to - x) < 0.1f ? 0 : StepTowards(to);
  }
  // The pause runs down only near the point. StepTowards() keeps to the shortest step even there,
  // so the ship sways about the point meanwhile.
  if (wanderTo && std::abs(*wanderTo - x) <= 0.25f) timeIdle -= engine::Time().delta;
  if (!wanderTo || timeIdle < 0) PickPoint();
  return StepTowards(*wanderTo);
}

void ShipSupportController::PickPoint() {
  wanderTo = UIPosToWorld::RandomInTop(0.5f).x;
  timeIdle = Rules().Range(0.5f, 1.25f);
}

float ShipSupportController::StepTowards(float x) const {
  const float way = x - object->Position().x;
  return (way > 0 ? 1.f : -1.f) * std::clamp(std::abs(way), lengthClaimp.x, lengthClaimp.y);
}

// --- Its gun ---

void ShipSupportAttack::EnableAttack() {
  if (IShipAttack* weapon = Get<ShipSupportController>()->ShipAttackComp()) weapon->Fire();
}

void ShipSupportAttack::Update() {
  const ShipSupportController& controller = *Get<ShipSupportController>();
  const ShipIndex ship = controller.ShipSupportIndex();
  const ShipGun* gun = ShipGun::Of(ship);
  // A ship without such a gun relies on the weapon that EnableAttack() has started.
  if (!gun) return;
  sec += engine::Time().delta;
  if (sec < gun->interval[powerCurrent]) return;
  sec = 0;
  gun->Fire({.from = *object, .ship = ship, .power = powerCurrent});
  controller.Model().Recoil();
}

}  // namespace game
