/*
 * Keeps on/off controls and, within a group, switches the others off before one goes on. Toggles
 * enter their group's list when created and leave it when destroyed. Every change of state runs
 * through Change, with or without events.
 */
#include "engine/ui/toggle.h"

namespace engine {

DESCRIBE(Toggle, isOn, group, mark, offMark, onPicture, onChange, Set, Show);
DESCRIBE(ToggleGroup, allowsNone, SetAllOff);

void Toggle::Created() {
  Pressable::Created();
  if (!group) group = object->GetAbove<ToggleGroup>();
  if (group) group->toggles.push_back(this);
  // Must come before ShowState, which may already put onPicture in its place.
  if (const Image* shown = Shown()) offPicture = shown->picture;
  ShowState();
}

void Toggle::Destroyed() {
  if (group) std::erase(group->toggles, Ref<Toggle>(this));
}

void Toggle::Act() {
  // A press can't switch off the chosen one here; Set(false) still can.
  if (isOn && group && !group->allowsNone) return;
  Set(!isOn);
}

void Toggle::Set(bool on) { Change(on, true); }
void Toggle::Show(bool on) { Change(on, false); }

void Toggle::Change(bool on, bool tell) {
  if (isOn == on) return;
  if (on && group) {
    // Walks a copy, since onChange handlers may alter the list. The nested Change(false) skips
    // this loop, so it goes no deeper.
    for (const Ref<Toggle>& other : std::vector<Ref<Toggle>>(group->toggles)) {
      if (other && other != this) other->Change(false, tell);
    }
  }
  isOn = on;
  ShowState();
  if (tell) onChange.Raise(on);
}

void Toggle::ShowState() {
  if (mark) mark->SetActive(isOn);
  if (offMark) offMark->SetActive(!isOn);
  if (Image* shown = Shown(); shown && onPicture) shown->picture = isOn ? onPicture : offPicture;
}

Toggle* ToggleGroup::Chosen() const {
  for (const Ref<Toggle>& toggle : toggles) {
    if (toggle && toggle->isOn) return toggle.Get();
  }
  return nullptr;
}

void ToggleGroup::SetAllOff() {
  for (const Ref<Toggle>& toggle : std::vector<Ref<Toggle>>(toggles)) {
    if (toggle) toggle->Set(false);
  }
}

void ToggleGroup::Start() {
  if (!allowsNone && !Chosen() && !toggles.empty()) toggles.front()->Set(true);
}

}  // namespace engine
