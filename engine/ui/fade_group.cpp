/*
 * Answers touch questions by walking from the object itself up to the root: one enabled FadeGroup
 * with the flag off is enough for a no, while disabled groups are passed over.
 */
#include "engine/ui/fade_group.h"

namespace engine {

DESCRIBE(FadeGroup, alpha, grey, interactable, catchesTouches, SetAlpha, SetInteractable, Show);

namespace {
bool AllAbove(const SceneObject& object, bool FadeGroup::*allows) {
  for (const SceneObject* at = &object; at; at = at->Parent()) {
    const FadeGroup* group = at->Get<FadeGroup>();
    if (group && group->IsEnabled() && !(group->*allows)) return false;
  }
  return true;
}
}  // namespace

bool IsInteractable(const SceneObject& object) { return AllAbove(object, &FadeGroup::interactable); }
bool CatchesTouches(const SceneObject& object) { return AllAbove(object, &FadeGroup::catchesTouches); }

}  // namespace engine
