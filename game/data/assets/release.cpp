/*
 * Deactivates pooled objects when a countdown ends, when they leave the screen or when they pass a
 * height, and loads skeletons ahead of their use. The countdown restarts whenever the component is
 * enabled, so a reused instance gets its full time again.
 */
#include "game/data/assets/release.h"

namespace game {

void KtPushToPool::Push() {
  if (obj && obj->IsActive()) obj->SetActive(false);
}
void KtPushToPool::Update() {
  // Checked before time is taken off, so a `delay` of 0 returns the object at its first Update.
  if (timelife <= 0) return Push();
  timelife -= engine::Time().delta;
}

void KtPushToPoolOutScreen::Created() {
  if (auto* drawer = Get<engine::Drawer>()) drawer->seenChanged.Add(this, &KtPushToPoolOutScreen::Seen);
}
void KtPushToPoolOutScreen::Seen(bool seen) {
  if (!seen && obj && obj->Awake()) obj->SetActive(false);
}

void KtPushToPoolOutRangeY::Update() {
  const float height = object->WorldPosition().y;
  const bool out = outRangeType == OutRangeType::Upper ? height >= value : height <= value;
  if (out) Push();
}
// The countdown runs here because this class's Update, which watches the height, replaces the one
// that counts down.
void KtPushToPoolOutRangeY::LateUpdate() {
  timelife -= engine::Time().delta;
  if (timelife <= 0) Push();
}

void KtPreInitializeSkeleton::Created() {
  for (const auto& skeleton : animDatas) {
    if (skeleton) held.push_back(skeleton.Load());
  }
}

DESCRIBE(KtPushToPool, delay, obj);
DESCRIBE(KtPushToOldPool);
DESCRIBE(KtPushToPoolOutScreen, obj);
DESCRIBE(KtPushToOldPoolOutScreen);
DESCRIBE(KtPushToPoolOutRangeY, outRangeType, value);
DESCRIBE(KtDisablePushToPool);
DESCRIBE(KtPreInitializeSkeleton, animDatas);

}  // namespace game
