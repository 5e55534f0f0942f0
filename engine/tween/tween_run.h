// The state of a running tween: a value that moves, or a sequence of steps that are tweens themselves. Made
// through Tween.
#pragma once

#include "engine/event/callback.h"
#include "engine/math/curve.h"
#include "engine/time/routine.h"
#include "engine/time/timers.h"
#include "engine/tween/motion.h"
#include "engine/value/name.h"

namespace engine {

enum class Looping {
  Restart,
  BackAndForth,  // each way is a lap
  Onward,        // each lap goes on where the last one ended
};

// A callback that is no longer called once its owner's life has ended.
template <class... Args>
struct LifeCall {
  LifeCall() = default;
  LifeCall(Callback<Args...> call) : call(std::move(call)), owner(this->call.Owner()), set(true) {}
  void operator()(Args... args) const {
    if (owner) call(args...);
  }
  void Renew() { owner = call.Owner(); }  // for the owner's present life
  Callback<Args...> call;
  LifeRef<Referable> owner;
  bool set = false;
};

struct TweenRun {
  // The tweened property: its owner, getter and setter.
  struct Access {
    Ref<Referable> owner;
    Name property;       // empty: never competes with other tweens
    unsigned parts = 0;  // components it claims; other tweens may move the rest
    std::function<Vec4()> get;
    std::function<void(const Vec4&)> set;
    unsigned written = 15;  // components it writes; the rest stays as others set it
    void Set(Vec4 value) const;
  };
  std::shared_ptr<Access> access;
  std::unique_ptr<Motion> motion;
  std::optional<Vec4> start;  // where it begins, if not where the value stands
  Easing ease;
  bool added = false;                       // on top of what others do to the value
  std::function<void(Vec3 along)> heading;  // called with the direction of motion

  // The steps, if it is a sequence.
  enum class Place { Before, Inside, After };
  struct Step {
    float at;
    std::unique_ptr<TweenRun> run;
    Place place = Place::Before;
  };
  std::vector<Step> steps;
  float lastStep = 0;

  Ref<Referable> target, group;
  LifeRef<Referable> life;  // of the target
  Name id;
  float seconds = 0, delay = 0;
  int laps = 1;  // negative: endless
  Looping looping = Looping::Restart;
  TimeKind time = TimeKind::Game;
  LifeCall<> lapped, ended;
  LifeCall<float> stepped;
  std::optional<Ref<Referable>> keptFor;  // may be restarted while this exists

  double elapsed = 0;
  bool running = false, paused = false, begun = false;
  struct Held {
    int owner;
    Name property;
    bool swings;
    bool operator==(const Held&) const = default;
  };
  bool holds = false;        // it has claimed its property
  std::optional<Held> held;  // the claim's key; nullopt if it does not compete
  int lap = 0;
  float lastSeek = 0;
  Vec4 from, last;
  TweenRun* root = nullptr;  // the sequence it belongs to, or itself
  Pledge pledge;

  void Prepare(TweenRun& root);  // for a fresh start
  float Total() const;           // with its delay and all laps
  bool Alive() const;            // a target or a callback owner still exists
  bool Moves(const Referable* object) const;
  // Sets all values to their state at that time. `silently` skips this tween's callbacks.
  void Seek(double to, bool silently = false);
  void Reset();   // rewinds its state; the values stay
  void GoBack();  // rewinds the values too
  void LetGo();   // releases its claim on the property

 private:
  void Begin();
  void Move(float share);
  void SeekSteps(float to);
  void EndLap();
  bool CountOwners(bool& any) const;
};

}  // namespace engine
