/*
 * Draws the ships and drones of a profile. Both kinds of icon pass their figure to ShowLevel,
 * which shows either a level or a lock with the darker state's colour. A ship's icon also reports
 * clicks through onSelect, and AnimShipProfileController puts the ship on its stage and starts the
 * wing's routine over for each one.
 */
#include "game/social/profile/profile_parts.h"

#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"
#include "game/app/menu_hub.h"
#include "game/meta/ships/drones/drone_preview.h"
#include "game/state/social/profile/player_profile.h"

namespace game::social {

DESCRIBE(IconInProfile, lockedColor);
DESCRIBE(EachShipIconInProfile, lockedColor, shipIndex, onSelect, OnClick);
DESCRIBE(EachDroneIconInProfile, lockedColor);
DESCRIBE(AnimShipProfileController, ship, wing);

namespace {

constexpr float kThereAndBack = 1;  // seconds

void ShowIdleShip(engine::Skeleton& figure, int index) {
  VelmOther::GetShipSkeletonData(ShipIndex(index), figure);
  figure.Play("idle+L", {.loop = true});
}

}  // namespace

void IconInProfile::ShowLevel(engine::Skeleton& figure, int level, bool isLocked) {
  figure.color = isLocked ? lockedColor : engine::Color{1, 1, 1};
  Parts().Show("Lock", isLocked);
  Parts().Show("Level", !isLocked);
  Parts().SetText("Level", engine::Wording::Key("home-level", level));
}

void IconInProfile::Bob() {
  // Half a second to -5 and half a second back, together kThereAndBack.
  engine::Tween(Parts().Get<engine::Frame>("Bobbing"))
      .To(engine::kAnchoredY, -5, kThereAndBack / 2)
      .Ease(engine::Ease::Linear)
      .BackAndForth();
}

void EachShipIconInProfile::SetLv(int level) {
  engine::Skeleton& figure = Parts().Get<engine::Skeleton>("Figure");
  isLocked = level == -1;
  ShowIdleShip(figure, shipIndex);
  ShowLevel(figure, level, isLocked);
  // A refilled icon always starts unselected, so a selection has to be made after SetLv.
  SetSelected(false);
}

void EachShipIconInProfile::SetSelected(bool on) {
  engine::FadeGroup& mark = Parts().Get<engine::FadeGroup>("Selected");
  // The old pulse must end before alpha is set, or it would go on overwriting the value.
  pulse.End();
  mark.alpha = on ? 1 : 0;
  if (on) pulse = engine::Tween(mark).To(&engine::FadeGroup::alpha, 0, kThereAndBack / 2).BackAndForth();
}

void EachShipIconInProfile::OnClick() {
  if (!isLocked) onSelect.Raise(shipIndex);
}

void EachDroneIconInProfile::Setup(int droneIndex, int level) {
  // Without a preview for this index, the icon's level and lock stay as they were.
  if (const auto* preview = Parts().Get<ships::DroneStand>("Figure").Show(droneIndex))
    ShowLevel(*preview->skeletonGraphic, level, level < 1);
}

void AnimShipProfileController::ShowShip(int index, bool isMe) {
  // The previous routine may be anywhere in its course; left running, it would hide the wing in
  // the middle of the new one.
  spreading.Stop();
  spreading = Run(SpreadWing());
  ShowIdleShip(*ship, index);
  if (isMe) OwnShipShown().Raise(index);
}

// Plays "start" to its end, loops "idle" for 3 seconds, then plays "end" and hides the wing.
engine::Routine AnimShipProfileController::SpreadWing() {
  wing->object->SetActive(true);
  co_await wing->Play("start").Done();
  wing->Play("idle", {.loop = true});
  co_await engine::Seconds(3);
  co_await wing->Play("end").Done();
  wing->object->SetActive(false);
}

}  // namespace game::social
