/*
 * Switches the magnet on and schedules its own end, with effect, sound and event at both ends.
 */
#include "game/battle/player/player_magnetic_field.h"

#include "engine/object/pool.h"

namespace game {

DESCRIBE(PlayerMagneticField, vfxFieldAppear, vfxFieldDisappear, vfxFieldActive, sfxFieldAppear,
         sfxFieldDisppear, ActivateField, DeactivateField);

void PlayerMagneticField::Show(const engine::TemplateRef& effect) {
  if (effect) Spawn(*effect, {.parent = object, .position = Vec3{}});
}

void PlayerMagneticField::ActivateField(float seconds) {
  // An end left from an earlier start would cut this one short: renewed after 4 of 5 seconds, the
  // magnet would go off 1 second later.
  Cancel(&PlayerMagneticField::DeactivateField);
  isEnabled = true;
  existTime = seconds;
  timeStart = engine::Time().time;
  Show(vfxFieldAppear);
  sfxFieldAppear.PlaySound();
  if (vfxFieldActive) vfxFieldActive->SetActive(true);
  onMagneticFieldAppeared.Raise();
  ActiveMagnet.Raise(static_cast<int>(seconds));
  // Zero switches it off within this call, after listeners have heard it appear. A negative time
  // schedules nothing, so it stays on until DeactivateField is called.
  if (seconds == 0) return DeactivateField();
  if (seconds > 0) After(seconds, &PlayerMagneticField::DeactivateField);
}

void PlayerMagneticField::DeactivateField() {
  Cancel(&PlayerMagneticField::DeactivateField);
  isEnabled = false;
  if (vfxFieldActive) vfxFieldActive->SetActive(false);
  Show(vfxFieldDisappear);
  sfxFieldDisppear.PlaySound();
  onMagneticFieldDisappeared.Raise();
}

}  // namespace game
