/*
 * Fills in the TweenRun that a Tween holds until it starts. Methods that choose a value end in
 * Move, which sets the motion and the access to the property; the options then change fields of
 * the same run. Only writes to that access, so it has to come after the method that chose the
 * value. A sequence takes over the whole run of each step.
 */
#include "engine/tween/tween.h"

namespace engine {

const Property<SceneObject, Vec3> kPosition{"position", [](SceneObject& o) { return o.Position(); },
                                            [](SceneObject& o, Vec3 to) { o.SetPosition(to); }};
// Named like kPosition, so tweens in world space and in the parent's space count as moving the
// same value.
const Property<SceneObject, Vec3> kWorldPosition{"position", [](SceneObject& o) { return o.WorldPosition(); },
                                                 [](SceneObject& o, Vec3 to) { o.SetWorldPosition(to); }};
const Property<SceneObject, Vec3> kScale{"scale", [](SceneObject& o) { return o.Scale(); },
                                         [](SceneObject& o, Vec3 to) { o.SetScale(to); }};
const Property<SceneObject, Vec3> kTurn{"rotation", [](SceneObject& o) { return o.Rotation().ToEuler(); },
                                        [](SceneObject& o, Vec3 to) { o.SetRotation(Quat::Euler(to)); }};
const Property<SceneObject, float> kAngle{"rotation", [](SceneObject& o) { return o.Angle(); },
                                          [](SceneObject& o, float to) {
                                            const Quat now = o.Rotation();
                                            // A pure turn about z can be set directly. Otherwise x
                                            // and y are read back and kept, so a tilted object
                                            // stays tilted.
                                            if (now.x == 0 && now.y == 0) return o.SetAngle(to);
                                            const Vec3 turned = now.ToEuler();
                                            o.SetRotation(Quat::Euler({turned.x, turned.y, to}));
                                          },
                                          axes::kZ};
const Property<SceneObject, float> kWorldAngle{"rotation", [](SceneObject& o) { return o.WorldAngle(); },
                                               [](SceneObject& o, float to) { o.SetWorldAngle(to); },
                                               axes::kZ};

// The raw bytes of a member pointer serve as a key, not as text: the size is passed because they
// may hold zeros.
Name Tween::NameOf(const void* member, size_t size) {
  return std::string_view(static_cast<const char*>(member), size);
}

// --- What ---

Tween&& Tween::InWorld() {
  // Affects only what is called afterwards, as Move copies the functions of the property it is
  // given.
  place = &kWorldPosition;
  angle = &kWorldAngle;
  return std::move(*this);
}

Tween&& Tween::MovePart(unsigned parts, std::unique_ptr<Motion> motion, float seconds) {
  return Move(*place, std::move(motion), seconds).Only(parts);
}
Tween&& Tween::MoveTo(Vec2 to, float seconds) {
  return MovePart(axes::kX | axes::kY, std::make_unique<Straight>(ToNumbers(to), Straight::kTo), seconds);
}
Tween&& Tween::MoveBy(Vec2 way, float seconds) {
  return MovePart(axes::kX | axes::kY, std::make_unique<Straight>(ToNumbers(way), Straight::kBy), seconds);
}
Tween&& Tween::JumpTo(Vec2 to, float power, int count, float seconds) {
  return MovePart(axes::kX | axes::kY, std::make_unique<Jump>(ToNumbers(to), power, count), seconds);
}
Tween&& Tween::MoveAlong(Path path, float seconds) {
  return MovePart(axes::kX | axes::kY, std::make_unique<AlongPath>(std::move(path)), seconds);
}

Tween&& Tween::Facing(float turned) {
  // The target is cast and the angle property chosen now, so InWorld must come before this too.
  run->heading = [object = &As<SceneObject>(), to = angle, turned](Vec3 along) {
    // A way shorter than 1e-5 gives no usable direction and leaves the angle alone. Heading
    // straight up gives 90 - 90 = 0, as the up axis already points there.
    if (LengthSquared(along) > 1e-10f) to->set(*object, AngleOf(along.XY()) - 90 + turned);
  };
  return std::move(*this);
}

Tween&& Tween::TurnTo(float to, float seconds) {
  return Move(*angle, std::make_unique<Straight>(ToNumbers(to), Straight::kShortestTurn), seconds);
}
Tween&& Tween::TurnBy(float degrees, float seconds) { return By(*angle, degrees, seconds); }
Tween&& Tween::TurnBy(Vec3 degrees, float seconds) { return By(kTurn, degrees, seconds); }

// --- How ---

Tween&& Tween::Ease(Easing ease) {
  run->ease = std::move(ease);
  return std::move(*this);
}
Tween&& Tween::Only(unsigned parts) {
  run->access->parts = run->access->written = parts;
  return std::move(*this);
}
Tween&& Tween::Added() {
  run->added = true;
  return std::move(*this);
}
Tween&& Tween::Delay(float seconds) {
  run->delay = std::max(0.f, seconds);
  return std::move(*this);
}
Tween&& Tween::Loop(int laps, Looping looping) {
  run->laps = laps;
  run->looping = looping;
  return std::move(*this);
}
Tween&& Tween::InRealTime() {
  run->time = TimeKind::Real;
  return std::move(*this);
}
Tween&& Tween::Id(Name id) {
  run->id = id;
  return std::move(*this);
}
Tween&& Tween::Group(const Referable& object) {
  run->group = const_cast<Referable*>(&object);
  return std::move(*this);
}
Tween&& Tween::Kept(const Referable& owner) {
  run->keptFor = const_cast<Referable*>(&owner);
  return std::move(*this);
}

// --- Steps ---

Tween&& Tween::Insert(float at, Tween&& step) {
  const float end = at + step.run->Total();
  // Steps stay sorted by their start. The search is for a strictly later one, so steps with equal
  // starts keep the order in which they came.
  const auto later = std::find_if(run->steps.begin(), run->steps.end(),
                                  [&](const TweenRun::Step& other) { return other.at > at; });
  // Empties step.run, so the step's destructor doesn't start it as a tween of its own; its Total
  // had to be read before.
  run->steps.insert(later, {at, std::move(step.run)});
  run->lastStep = at;
  // A step with a Total of 3 at 0 makes this 3; joining one of 1 at 0 keeps 3, and the next Append
  // begins at 3.
  run->seconds = std::max(run->seconds, end);
  return std::move(*this);
}
Tween&& Tween::Wait(float seconds) {
  // lastStep stays, so a Join after a Wait still begins with the step before the wait.
  run->seconds += std::max(0.f, seconds);
  return std::move(*this);
}

}  // namespace engine
