/*
 * Puts a drone's animated figure on a stand and replaces it when another drone is asked for. The
 * stand clones the object that the drone's profile names, starts its crafted idle and returns it,
 * so that a caller can change the look. A profile slot records a drone only if its stand returned
 * a figure.
 */
#include "game/meta/ships/drones/drone_preview.h"

#include "engine/object/world.h"
#include "game/meta/ships/drones/drone_events.h"
#include "game/ui/kit/view.h"

namespace game::ships {

DESCRIBE(UIDronePreviewObject, skeletonGraphic, colorOnUnCrafted, colorOnCrafted, animIdleUncrafted,
         animIdleCrafted, animHighlight, highlightDuration, StartShowHighlight);
DESCRIBE(DroneStand);
DESCRIBE(UIDroneInPlayerProfile, container, droneIndex, droneLevel);

void UIDronePreviewObject::Play(engine::Name animation, engine::Color color) {
  skeletonGraphic->color = color;
  if (skeletonGraphic->Playing() != animation) skeletonGraphic->Play(animation, {.loop = true});
}

void UIDronePreviewObject::StandStill() {
  skeletonGraphic->ClearAll(0);
  skeletonGraphic->speed = 0;
}

void UIDronePreviewObject::StartShowHighlight() {
  Play(animHighlight, colorOnCrafted);
  // A second highlight drops the pending return to idle, which would otherwise cut it short.
  Cancel(&UIDronePreviewObject::StartShowCrafted);
  After(highlightDuration, &UIDronePreviewObject::StartShowCrafted);
}

UIDronePreviewObject* DroneStand::Show(int drone) {
  // Asking for the drone already shown keeps its figure and whatever animation that is playing.
  if (std::exchange(shown, drone) == drone) return Preview();
  if (preview) engine::Destroy(*std::exchange(preview, {})->object);
  const SOPlayerDrone* profile = OwnedDrones().GetDroneProfile(drone);
  if (!profile) return nullptr;
  preview = engine::Clone(*profile->previewObjectUI, {.parent = object}).Get<UIDronePreviewObject>();
  preview->object->name = profile->droneName;
  preview->StartShowCrafted();
  return Preview();
}

void UIDroneInPlayerProfile::SetDrone(int drone, int level) {
  droneIndex = container->Show(drone) ? drone : kNoDrone;
  droneLevel = level;
  kit::View(object).Show("Sign", droneIndex == drones::kNoDrone);
}

}  // namespace game::ships
