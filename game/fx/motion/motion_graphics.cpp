/*
 * Runs motions that report their end through callbacks, and builds larger motions from them.
 * StartMotion stores the callbacks and hands over to OnStartMotion; FinishMotion or CancelMotion
 * tells the listener, then lets the subclass tidy up. A composite's members report to
 * MemberFinished, where a group counts down and a sequence starts the next one.
 */
#include "game/fx/motion/motion_graphics.h"

namespace game {

void UIMotionGraphicBase::StartMotion(Told finished, Told canceled) {
  onFinished = std::move(finished);
  onCanceled = std::move(canceled);
  isRunning = true;
  OnStartMotion();
}

// A listener may start the motion again; what it has started must then be left alone.
void UIMotionGraphicBase::FinishMotion() {
  // The flag falls before the listener is told, so a second end from within the callback does
  // nothing.
  if (!std::exchange(isRunning, false)) return;
  onCanceled = {};
  std::exchange(onFinished, {})(this);
  if (!isRunning) OnFinishMotion();
}

void UIMotionGraphicBase::CancelMotion() {
  if (!std::exchange(isRunning, false)) return;
  onFinished = {};
  std::exchange(onCanceled, {})(this);
  if (!isRunning) OnCanceledMotion();
}

DESCRIBE(UIMotionGraphicBase, isUseScaleedTime, FinishMotion, CancelMotion);

void UIMotionGraphicComposite::SetRunSpeed(float speed) {
  UIMotionGraphicBase::SetRunSpeed(speed);
  // Speeds multiply down the tree: a member at 2 in a whole at 1.5 runs at 3.
  for (const MotionGraphicConfig& member : members) member.motionGraphic->SetRunSpeed(member.speed * speed);
}

void UIMotionGraphicComposite::StartMember(const MotionGraphicConfig& member, bool waits) {
  member.motionGraphic->SetRunSpeed(member.speed * RunSpeed());
  Run(StartAfter(waits ? member.delay : 0, member.motionGraphic));
}

engine::Routine UIMotionGraphicComposite::StartAfter(float delay, engine::Ref<UIMotionGraphicBase> member) {
  if (delay > 0) co_await engine::Seconds(delay);
  member->StartMotion({this, [this](UIMotionGraphicBase*) {
                         // When a finished composite finishes its members too, they still report
                         // here; the check keeps those reports from counting.
                         if (IsRunning()) MemberFinished();
                       }});
}

void UIMotionGraphicComposite::EndMembers(void (UIMotionGraphicBase::*end)()) {
  // Members still waiting for their delay must be stopped first, or they would start after the
  // end.
  StopRoutines();
  for (const MotionGraphicConfig& member : members) ((*member.motionGraphic).*end)();
}

DESCRIBE(MotionGraphicConfig, motionGraphic, speed, delay);
DESCRIBE(UIMotionGraphicComposite, members);

void UIMotionGraphicGroup::OnStartMotion() {
  EndMembers(&UIMotionGraphicBase::CancelMotion);  // of an earlier start
  // The full count is set before the first start, so a member that ends at once can't finish the
  // group early.
  countMotionRunning = members.size();
  if (members.empty()) return FinishMotion();
  for (const MotionGraphicConfig& member : members) StartMember(member, member.delay > 0);
}

void UIMotionGraphicGroup::MemberFinished() {
  if (--countMotionRunning == 0) FinishMotion();
}

DESCRIBE(UIMotionGraphicGroup);

void UIMotionGraphicSequence::OnStartMotion() {
  EndMembers(&UIMotionGraphicBase::CancelMotion);
  StartAt(0);
}

void UIMotionGraphicSequence::StartAt(size_t index) {
  constexpr float kShortestDelay = 0.005f;
  sequenceIndexCounter = index;
  // Also ends an empty sequence at once, as index 0 then equals the size.
  if (index == members.size()) return FinishMotion();
  StartMember(members[index], members[index].delay > kShortestDelay);
}

DESCRIBE(UIMotionGraphicSequence);

}  // namespace game
