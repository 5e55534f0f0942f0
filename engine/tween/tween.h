// Tweens: values animated over time.
//
//   Tween(object).MoveTo({0, 2}, 0.5f).Ease(Ease::OutBack).OnEnd(this, &Panel::Opened);
//   const bool ended = co_await Tween(object).ScaleTo(0, 0.2f);
//   shake = Tween(camera).ShakePosition(0.3f, 1);     a RunningTween: End, Complete, Pause ...
//
//   Sequence().Append(Tween(a).MoveXTo(3, 1)).Join(Tween(b).TurnBy(360, 1))
//       .Wait(0.5f).Call(this, &Door::Shut);
//
// A tween starts when its expression ends. After its delay it reads the start value and ends any other tween
// of the same property; steps of one sequence don't compete. It goes on while its target is inactive and
// ends with its target's life. One that is ended early does not call OnEnd. Shakes and punches lie on top of
// whatever else moves the value and leave nothing behind.
#pragma once

#include "engine/object/scene_object.h"
#include "engine/tween/property.h"
#include "engine/tween/tweens.h"

namespace engine {

extern const Property<SceneObject, Vec3> kPosition, kWorldPosition, kScale;
extern const Property<SceneObject, float> kAngle, kWorldAngle;
extern const Property<SceneObject, Vec3> kTurn;  // about all three axes

class Tween {
 public:
  static constexpr int kEndless = -1;

  explicit Tween(Referable& target) : run(std::make_unique<TweenRun>()) { run->target = &target; }
  template <class T>
  explicit Tween(T* target) : Tween(*Checked(target)) {}
  template <class T>
  explicit Tween(const Ref<T>& target) : Tween(*target) {}
  template <class T>
  explicit Tween(const LifeRef<T>& target) : Tween(*target) {}
  Tween(Tween&&) = default;
  Tween& operator=(Tween&&) = delete;
  ~Tween() {
    if (run) Start();
  }

  // --- Transform. Call InWorld first to use world space instead of the parent's. ---
  Tween&& InWorld();
  Tween&& MoveTo(Vec2 to, float seconds);  // z stays
  template <std::same_as<Vec3> V>
  Tween&& MoveTo(V to, float seconds) {
    return To(*place, to, seconds);
  }
  Tween&& MoveBy(Vec2 way, float seconds);
  Tween&& MoveXTo(float x, float seconds) { return MoveAxis(axes::kX, {x, 0, 0}, seconds); }
  Tween&& MoveYTo(float y, float seconds) { return MoveAxis(axes::kY, {0, y, 0}, seconds); }
  Tween&& MoveZTo(float z, float seconds) { return MoveAxis(axes::kZ, {0, 0, z}, seconds); }
  Tween&& JumpTo(Vec2 to, float power, int count, float seconds);  // in arcs; a negative power arcs down
  Tween&& MoveAlong(Path path, float seconds);                     // z stays
  Tween&& Facing(float turned = 0);                                // points its up axis along the motion

  Tween&& TurnTo(float angle, float seconds);    // the shortest way
  Tween&& TurnBy(float degrees, float seconds);  // also several turns
  Tween&& TurnBy(Vec3 degrees, float seconds);   // about x, y and z
  Tween&& ScaleTo(float to, float seconds) { return ScaleTo(Vec3{to, to, to}, seconds); }
  Tween&& ScaleTo(Vec3 to, float seconds) { return To(kScale, to, seconds); }

  Tween&& ShakePosition(float strength, float seconds, ShakeStyle style = {}) {
    return Shake(*place, Vec3{strength, strength}, seconds, style);
  }
  Tween&& ShakePosition(Vec3 strength, float seconds, ShakeStyle style = {}) {
    return Shake(*place, strength, seconds, style);
  }
  Tween&& ShakeAngle(float strength, float seconds, ShakeStyle style = {}) {
    return Shake(*angle, strength, seconds, style);
  }
  Tween&& PunchPosition(Vec3 by, float seconds, float vibrato = 10, float elasticity = 1) {
    return Punch(*place, by, seconds, vibrato, elasticity);
  }
  Tween&& PunchAngle(float by, float seconds, float vibrato = 10, float elasticity = 1) {
    return Punch(*angle, by, seconds, vibrato, elasticity);
  }
  Tween&& PunchScale(float by, float seconds, float vibrato = 10, float elasticity = 1) {
    return Punch(kScale, Vec3{by, by, by}, seconds, vibrato, elasticity);
  }

  // --- Any other value of the target. ---
  template <class Owner, class T>
  Tween&& To(const Property<Owner, T>& property, std::type_identity_t<T> to, float seconds) {
    return Move(property, std::make_unique<Straight>(ToNumbers(to), Straight::kTo), seconds);
  }
  template <class Owner, class T>
  Tween&& By(const Property<Owner, T>& property, std::type_identity_t<T> way, float seconds) {
    return Move(property, std::make_unique<Straight>(ToNumbers(way), Straight::kBy), seconds);
  }
  template <class Owner, class T>
  Tween&& Shake(const Property<Owner, T>& property, std::type_identity_t<T> strength, float seconds,
                ShakeStyle style = {}) {
    return Move(property, std::make_unique<Shaking>(ToNumbers(strength), style), seconds);
  }
  template <class Owner, class T>
  Tween&& Punch(const Property<Owner, T>& property, std::type_identity_t<T> by, float seconds,
                float vibrato = 10, float elasticity = 1) {
    return Move(property, std::make_unique<Punching>(ToNumbers(by), vibrato, elasticity), seconds);
  }
  // A field: To(&Gauge::fill, 1, 0.3f).
  template <class Owner, class T>
  Tween&& To(T Owner::*field, std::type_identity_t<T> to, float seconds) {
    return To(Property<Owner, T>{NameOf(&field, sizeof field), [field](Owner& owner) { return owner.*field; },
                                 [field](Owner& owner, T value) { owner.*field = value; }},
              to, seconds);
  }
  // Passes an interpolated value to a callback: Roll(0, 250, 1, &Hud::ShowGold), or a function. A new roll
  // of one operation ends the old one.
  template <class T, class Call>
  Tween&& Roll(T from, std::type_identity_t<T> to, float seconds, Call call) {
    Property<Referable, float> share;
    share.get = [](Referable&) { return 0.f; };
    share.set = [from, to, call](Referable& owner, float t) {
      const T value = Between(from, to, t);
      if constexpr (std::is_member_function_pointer_v<Call>) {
        CallOn(owner, call, value);
      } else {
        call(value);
      }
    };
    if constexpr (std::is_member_function_pointer_v<Call>) share.name = NameOf(&call, sizeof call);
    return To(share, 1, seconds);
  }

  // --- Options ---
  Tween&& Ease(Easing ease);  // without it OutQuad: fast, then slower
  template <class T>
  Tween&& From(T value) {  // starts there, not where the value stands
    run->start = ToNumbers(value);
    return std::move(*this);
  }
  Tween&& Only(unsigned parts);  // moves only these components: axes::kX | axes::kY
  Tween&& Added();               // additive: on top of what others do to the value, permanently
  Tween&& Delay(float seconds);
  Tween&& Loop(int laps = kEndless, Looping looping = Looping::Restart);
  Tween&& BackAndForth(int laps = kEndless) { return Loop(laps, Looping::BackAndForth); }
  Tween&& InRealTime();
  Tween&& Id(Name id);
  Tween&& Id(int id) { return Id(Name(std::to_string(id))); }
  Tween&& Group(const Referable& object);  // found by TweensOf(object) too
  // Stays after its end, to be restarted, as long as the owner exists.
  Tween&& Kept(const Referable& owner);

  // --- Calls: OnEnd(this, &Panel::Opened), OnEnd(this, [this] { ... }) ---
  template <class T, class Call>
  Tween&& OnStep(T* owner, Call call) {  // each tick; may take the progress, 0 to 1
    run->stepped = Callback<float>(owner, std::move(call));
    return std::move(*this);
  }
  template <class T, class Call>
  Tween&& OnLap(T* owner, Call call) {
    run->lapped = Callback<>(owner, std::move(call));
    return std::move(*this);
  }
  template <class T, class Call>
  Tween&& OnEnd(T* owner, Call call) {
    run->ended = Callback<>(owner, std::move(call));
    return std::move(*this);
  }

  // --- Steps of a sequence ---
  Tween&& Append(Tween&& step) { return Insert(run->seconds, std::move(step)); }
  Tween&& Join(Tween&& step) { return Insert(run->lastStep, std::move(step)); }  // begins with the last one
  Tween&& Insert(float at, Tween&& step);
  Tween&& Wait(float seconds);
  template <class T, class Operation>
  Tween&& Call(T* owner, Operation operation) {
    return Append(std::move(Tween().OnEnd(owner, std::move(operation))));
  }

  // --- Start. It is automatic; call it only to get the handle. ---
  RunningTween Start() { return Tweens::Made().Start(std::move(run)); }
  RunningTween Paused() { return Tweens::Made().Start(std::move(run), true); }
  operator RunningTween() && { return Start(); }

 private:
  friend Tween Sequence();
  Tween() : run(std::make_unique<TweenRun>()) {}

  template <class T>
  static T* Checked(T* target) {
    if (!target) throw EmptyReference();
    return target;
  }
  template <class T>
  static T Between(T from, T to, float t) {
    if constexpr (std::is_integral_v<T>) {
      return t == 1 ? to : static_cast<T>(std::llround(from + (static_cast<double>(to) - from) * t));
    } else {
      return Lerp(from, to, t);
    }
  }
  static Name NameOf(const void* member, size_t size);
  template <class T, class Base, class Taken>
  static void CallOn(Referable& owner, void (Base::*operation)(Taken), T value) {
    (dynamic_cast<Base&>(owner).*operation)(value);
  }
  // Casts the target to the property's owner type; a component may stand for its object.
  template <class Owner>
  Owner& As() {
    if constexpr (std::is_same_v<Owner, Referable>) return *run->target;
    if (auto* owner = dynamic_cast<Owner*>(run->target.Get())) return *owner;
    if constexpr (std::is_same_v<Owner, SceneObject>) {
      if (auto* component = dynamic_cast<Component*>(run->target.Get())) return *component->object;
    }
    throw std::logic_error(run->target->Describe() + " has no such value");
  }
  template <class Owner, class T>
  Tween&& Move(const Property<Owner, T>& property, std::unique_ptr<Motion> motion, float seconds) {
    Owner* owner = &As<Owner>();
    run->access = std::make_shared<TweenRun::Access>(TweenRun::Access{
        static_cast<Referable*>(owner), property.name, property.parts,
        [owner, get = property.get] { return ToNumbers(get(*owner)); },
        [owner, set = property.set](const Vec4& value) { set(*owner, FromNumbers<T>(value)); }});
    run->motion = std::move(motion);
    run->seconds = std::max(0.f, seconds);
    return std::move(*this);
  }
  Tween&& MovePart(unsigned parts, std::unique_ptr<Motion> motion, float seconds);
  Tween&& MoveAxis(unsigned axis, Vec3 to, float seconds) {
    return MovePart(axis, std::make_unique<Straight>(ToNumbers(to), Straight::kTo), seconds);
  }

  std::unique_ptr<TweenRun> run;
  const Property<SceneObject, Vec3>* place = &kPosition;
  const Property<SceneObject, float>* angle = &kAngle;
};

inline Tween Sequence() { return Tween(); }
inline EndOfOutcome operator co_await(Tween&& tween) { return operator co_await(tween.Start()); }

}  // namespace engine
