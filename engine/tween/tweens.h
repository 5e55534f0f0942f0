// All tweens that run, in the order in which they were started.
#pragma once

#include "engine/event/service.h"
#include "engine/tween/property.h"
#include "engine/tween/tween_run.h"

namespace engine {

// A handle to a started tween. Calls on one that has ended are harmless; co_await gives whether it
// completed.
class RunningTween {
 public:
  RunningTween() = default;
  bool Running() const;                           // also while it is paused
  bool Exists() const { return !run.expired(); }  // and may be restarted
  void End();                                     // stops where it is, without calling OnEnd
  void Complete();  // jumps to its end and calls OnEnd; an endless one to the end of its lap
  void Pause();
  void Resume();
  void Rewind();   // to its start, and waits there
  void Restart();  // from the current values

  friend EndOfOutcome operator co_await(const RunningTween& tween) { return EndOfOutcome(tween.outcome); }

 private:
  friend class Tweens;
  explicit RunningTween(const std::shared_ptr<TweenRun>& run) : run(run), outcome(run->pledge.Get()) {}
  std::weak_ptr<TweenRun> run;
  Outcome outcome;
};

class Tweens : public Service<Tweens> {
 public:
  Tweens();
  static Tweens& Made();  // the game's instance, created on first use

  RunningTween Start(std::unique_ptr<TweenRun> run, bool paused = false);
  void Restart(const std::shared_ptr<TweenRun>& run);
  void End(TweenRun& run);
  void Complete(TweenRun& run);

  // All of this id; or all that move or belong to this object.
  std::vector<std::shared_ptr<TweenRun>> Of(Name id) const;
  std::vector<std::shared_ptr<TweenRun>> Of(const Referable* object) const;
  int Count() const;  // running ones

  // For TweenRun: claim a property, release it, add a shake's offset.
  void Take(TweenRun& run);
  void LetGo(TweenRun& run);
  void Lay(std::shared_ptr<const TweenRun::Access> access, const Vec4& way) { laid.push_back({access, way}); }

 private:
  struct HeldHash {
    size_t operator()(const TweenRun::Held& held) const {
      return static_cast<size_t>(held.owner) * 2654435761u + std::hash<const void*>()(&held.property.Text());
    }
  };
  // A shake's or punch's offset, applied from the tween phase until the frame is drawn.
  struct Laid {
    std::shared_ptr<const TweenRun::Access> access;
    Vec4 way, under = {}, shown = {};
  };
  void Tick();
  void Finish(TweenRun& run, bool ok);
  void LiftSwings();

  std::vector<std::shared_ptr<TweenRun>> runs;
  std::unordered_map<TweenRun::Held, std::vector<TweenRun*>, HeldHash> holders;  // only ever looked up
  std::vector<Laid> laid;
  double lastReal = 0;
};

// TweensOf("ShakeCam").Complete(); TweensOf(1001).End(); TweensOf(*gold).Pause();
class TweensOf {
 public:
  TweensOf(const char* id) : TweensOf(Name(id)) {}
  TweensOf(Name id) : found(Tweens::Made().Of(id)) {}
  TweensOf(int id) : TweensOf(Name(std::to_string(id))) {}
  TweensOf(const Referable& object) : found(Tweens::Made().Of(&object)) {}

  void End();
  void Complete();
  void Pause();
  void Resume();
  int Count() const { return static_cast<int>(found.size()); }

 private:
  std::vector<std::shared_ptr<TweenRun>> found;
};

}  // namespace engine
