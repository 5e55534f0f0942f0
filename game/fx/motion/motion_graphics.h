// Motions of a screen that can be put together: a group runs its members side by side, a sequence one after
// another, and both are motions themselves. A single motion answers OnStartMotion and calls FinishMotion.
#pragma once

#include "engine/object/scene_object.h"

namespace game {

class UIMotionGraphicBase : public engine::Component {
 public:
  using Told = engine::Callback<UIMotionGraphicBase*>;

  bool isUseScaleedTime = true;  // for single motions: game time, not real time

  // One of the two is called, once, when it no longer runs.
  void StartMotion(Told finished = {}, Told canceled = {});
  void FinishMotion();
  void CancelMotion();
  bool IsRunning() const { return isRunning; }
  float RunSpeed() const { return runSpeed; }
  virtual void SetRunSpeed(float speed) { runSpeed = speed; }

 protected:
  virtual void OnStartMotion() = 0;
  virtual void OnFinishMotion() {}
  virtual void OnCanceledMotion() {}

 private:
  Told onFinished, onCanceled;
  float runSpeed = 1;
  bool isRunning = false;
};

struct MotionGraphicConfig {
  engine::Ref<UIMotionGraphicBase> motionGraphic;
  float speed = 1;  // relative to the whole
  float delay = 0;  // game seconds
};

// What groups and sequences share.
class UIMotionGraphicComposite : public UIMotionGraphicBase {
 public:
  std::vector<MotionGraphicConfig> members;

  void SetRunSpeed(float speed) override;

 protected:
  void StartMember(const MotionGraphicConfig& member, bool waits);
  virtual void MemberFinished() = 0;
  void OnFinishMotion() override { EndMembers(&UIMotionGraphicBase::FinishMotion); }
  void OnCanceledMotion() override { EndMembers(&UIMotionGraphicBase::CancelMotion); }
  void EndMembers(void (UIMotionGraphicBase::*end)());

 private:
  engine::Routine StartAfter(float delay, engine::Ref<UIMotionGraphicBase> member);
};

class UIMotionGraphicGroup : public UIMotionGraphicComposite {
 protected:
  void OnStartMotion() override;
  void MemberFinished() override;

 private:
  size_t countMotionRunning = 0;
};

class UIMotionGraphicSequence : public UIMotionGraphicComposite {
 protected:
  void OnStartMotion() override;
  void MemberFinished() override { StartAt(sequenceIndexCounter + 1); }

 private:
  void StartAt(size_t index);

  size_t sequenceIndexCounter = 0;
};

}  // namespace game
