// Components that return a pooled object automatically: after a time, off the screen, past a height, or with
// its parent. They only deactivate it, which works for every pool.
#pragma once

#include "engine/asset/asset_ref.h"
#include "engine/draw/drawer.h"
#include "engine/skeleton/skeleton.h"

namespace game {

class KtPushToPool : public engine::Component {
 public:
  float delay = 0;  // seconds of game time
  engine::Ref<engine::SceneObject> obj;

  void Enabled() override { timelife = delay; }
  void Update() override;

 protected:
  void Push();
  float timelife = 0;
};
class KtPushToOldPool : public KtPushToPool {};

class KtPushToPoolOutScreen : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> obj;
  void Created() override;

 private:
  void Seen(bool seen);
};
class KtPushToOldPoolOutScreen : public KtPushToPoolOutScreen {};

enum class OutRangeType { Upper, Lower };
ENUM_NAMES(OutRangeType, Upper, Lower);

// Returns the object when it passes a height, or after `delay` seconds at the latest.
class KtPushToPoolOutRangeY : public KtPushToPool {
 public:
  KtPushToPoolOutRangeY() { delay = 3; }
  OutRangeType outRangeType = OutRangeType::Upper;
  float value = 0;  // a height in the world
  void Update() override;
  void LateUpdate() override;
};

// Returns the object when its parent is deactivated, so that it does not come back with the parent.
class KtDisablePushToPool : public engine::Component {
 public:
  void Disabled() override { object->SetActive(false); }
};

// Loads skeletons that will be needed soon.
class KtPreInitializeSkeleton : public engine::Component {
 public:
  std::vector<engine::AssetRef<engine::SkeletonData>> animDatas;
  void Created() override;
  // Makes a skeleton ready to play before its object wakes; one that is ready keeps its state.
  static void RegisterRuntime(engine::Skeleton& animation) { animation.Created(); }

 private:
  std::vector<engine::Loading<engine::SkeletonData>> held;
};

}  // namespace game
