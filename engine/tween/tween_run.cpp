/*
 * Turns a point in time into values. Prepare readies a run, then Seek works out the lap and the
 * share of it; Move writes the value of a run with a motion, while SeekSteps hands the time down
 * to the runs of a sequence. Steps are TweenRuns themselves, so sequences nest, and `root` leads
 * from each to the outermost run, whose `running` flag is checked after callbacks because they may
 * end the whole. Seek claims the property from Tweens, and LetGo gives it back.
 */
#include "engine/tween/tween_run.h"

#include <climits>

#include "engine/tween/property.h"
#include "engine/tween/tweens.h"

namespace engine {

void TweenRun::Access::Set(Vec4 value) const {
  if (written != axes::kAll) {
    const Vec4 now = get();
    if (!(written & axes::kX)) value.x = now.x;
    if (!(written & axes::kY)) value.y = now.y;
    if (!(written & axes::kZ)) value.z = now.z;
    if (!(written & axes::kW)) value.w = now.w;
  }
  set(value);
}

void TweenRun::Prepare(TweenRun& of) {
  root = &of;
  life = target.Get();
  Reset();
  for (auto* call : {&lapped, &ended}) call->Renew();
  stepped.Renew();
  for (Step& step : steps) step.run->Prepare(of);
}

// The delay counts once, not per lap: delay 0.5, seconds 2 and 3 laps make 6.5.
float TweenRun::Total() const {
  return laps < 0 ? std::numeric_limits<float>::infinity() : delay + seconds * static_cast<float>(laps);
}

// A run with a property lives by that property's owner and its target, whatever its callbacks say;
// a sequence lives while one callback owner or one step does. `any` tells "nobody to ask" from
// "all gone", so a sequence without any owners still counts as alive.
bool TweenRun::CountOwners(bool& any) const {
  if (access) {
    any = true;
    return access->owner && (!target || life);
  }
  for (const auto* call : {&lapped, &ended}) {
    if (!call->set) continue;
    any = true;
    if (call->owner) return true;
  }
  for (const Step& step : steps) {
    if (step.run->CountOwners(any)) return true;
  }
  return false;
}
bool TweenRun::Alive() const {
  bool any = false;
  return CountOwners(any) || !any;
}

bool TweenRun::Moves(const Referable* object) const {
  if (target == object || (access && access->owner == object)) return true;
  return std::any_of(steps.begin(), steps.end(), [&](const Step& step) { return step.run->Moves(object); });
}

void TweenRun::Reset() {
  LetGo();
  begun = false;
  lap = 0;
  lastSeek = 0;
  last = {};
  for (Step& step : steps) step.place = Place::Before, step.run->Reset();
}

// Goes from the last step to the first, so that where two steps move one value, the earlier one's
// start remains. An added motion takes off only its own part.
void TweenRun::GoBack() {
  for (size_t i = steps.size(); i-- > 0;) steps[i].run->GoBack();
  if (begun && motion && !motion->Swings() && Alive()) {
    access->Set(added ? access->get() - last : from);
    last = {};
  }
}

void TweenRun::LetGo() {
  if (std::exchange(holds, false)) Tweens::Made().LetGo(*this);
  for (Step& step : steps) step.run->LetGo();
}

void TweenRun::Begin() {
  begun = true;
  if (motion) {
    from = start ? *start : access->get();
    motion->Begin(from, seconds);
  }
}

void TweenRun::Seek(double to, bool silently) {
  double now = to - delay;
  if (now < 0) {
    if (!begun) return;
    now = 0;
  }
  // Claiming comes before Begin, so rivals have stopped when Begin reads the value to start from.
  if (motion && !holds) holds = true, Tweens::Made().Take(*this);
  if (!begun) Begin();

  const int lastLap = laps < 0 ? INT_MAX : std::max(laps, 1) - 1;
  // With seconds 2 and 3 laps, time 5 is lap 2 at 1, and time 6 is the end of lap 2, not a lap 3.
  // An endless tween without duration stays in its lap, or the loop below would count to INT_MAX.
  int lapNow = seconds > 0 || laps > 0 ? lastLap : lap;
  float at = seconds;
  if (seconds > 0 && now < seconds * (lastLap + 1.)) {
    lapNow = static_cast<int>(now / seconds);
    at = static_cast<float>(now - lapNow * static_cast<double>(seconds));
  }
  // A long tick may span several laps; each is ended singly, so `lapped` is called for each.
  while (lap < lapNow) {
    EndLap();
    if (!root->running) return;
  }
  lap = lapNow;
  if (looping == Looping::BackAndForth && lap % 2 == 1) at = seconds - at;
  const float share = seconds > 0 ? at / seconds : looping == Looping::BackAndForth && lap % 2 == 1 ? 0 : 1;
  if (motion) {
    Move(share);
  } else {
    SeekSteps(at);
  }
  if (!silently && root->running) stepped(share);
}

void TweenRun::EndLap() {
  const bool back = looping == Looping::BackAndForth && lap % 2 == 1;
  if (!steps.empty()) SeekSteps(back ? 0 : seconds);
  ++lap;
  // BackAndForth leaves the steps at their ends, from where the next lap walks back.
  if (looping != Looping::BackAndForth) {
    for (size_t i = steps.size(); i-- > 0;) {
      if (looping == Looping::Restart) steps[i].run->GoBack();
    }
    // What was taken at the first start stays, so that each lap is the same.
    for (Step& step : steps) {
      step.place = Place::Before;
      step.run->lap = 0;
      step.run->lastSeek = 0;
      if (looping == Looping::Onward) step.run->Reset();
    }
    lastSeek = 0;
  }
  lapped();
}

void TweenRun::Move(float share) {
  const bool swings = motion->Swings();
  const float t = swings && ease == Easing() ? share : ease(share);
  Vec4 way = motion->At(t);
  if (looping == Looping::Onward) way = way + motion->At(1) * static_cast<float>(lap);
  if (swings) {
    if (share > 0 && share < 1) Tweens::Made().Lay(access, way);
  } else if (added) {
    // Adds just the change since the last call, so what others did meanwhile stays: `last` 3 and
    // `way` 5 add 2.
    access->Set(access->get() + (way - last));
    last = way;
  } else {
    access->Set(from + way);
  }
  if (heading) {
    const Vec4 ahead = motion->At(std::min(1.f, t + 0.01f)) - motion->At(std::max(0.f, t - 0.01f));
    heading({ahead.x, ahead.y, ahead.z});
  }
}

// Forwards, steps go on in their order; backwards, the last one first. Calls are made on the way forwards
// only.
void TweenRun::SeekSteps(float to) {
  const bool back = to < std::exchange(lastSeek, to);
  for (size_t n = 0; n < steps.size(); ++n) {
    Step& step = steps[back ? steps.size() - 1 - n : n];
    const float end = step.at + step.run->Total();
    // Skips steps already passed or not yet reached in this direction. It can't stop at the first
    // of them, since steps may overlap.
    if (back ? step.place == Place::Before || to >= end : step.place == Place::After || to < step.at)
      continue;
    const bool passed = back ? to <= step.at : to >= end;
    // The clamp brings a step that is jumped over to its exact end: at 1 with a total of 2, a seek
    // to 5 gives it 2.
    if (step.run->Alive()) step.run->Seek(std::clamp(to, step.at, end) - step.at);
    if (!root->running) return;
    step.place = !passed ? Place::Inside : back ? Place::Before : Place::After;
    if (!passed) continue;
    step.run->LetGo();
    if (!back) {
      step.run->lapped();
      step.run->ended();
    }
    if (!root->running) return;
  }
}

}  // namespace engine
