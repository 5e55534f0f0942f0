/*
 * A mixed set of helpers for chance, numbers, colors, object trees, geometry and the device. Most
 * compute a result from their arguments alone; the object helpers change the scene directly. The
 * tree searches share one recursive walk, except the one that stops at its first match. The frame
 * time check is a coroutine that spans many frames and reports through a callback.
 */
#include "game/core/outside/mg_utils.h"

#include <chrono>
#include <numeric>

#include "engine/draw/sprite.h"
#include "engine/platform/device.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/core/util/numbers.h"

namespace game {

using engine::Component;
using engine::SceneObject;
using engine::Sprite;
using engine::Vec2;
using engine::Vec3;

// --- Chance ---

engine::Vec2 MGUtils::RandomInsideCircleRange(float minRadius, float maxRadius) {
  const engine::Vec2 direction = Rules().OnCircle();
  // Direction and distance are drawn separately, so an even draw of the distance puts points more
  // densely near the inner radius.
  return direction * Rules().Range(minRadius, maxRadius);
}

int MGUtils::RollChance(const std::vector<float>& chances) {
  // The draw is a share of the sum, so the chances need not add up to 1: for 1 and 3, a draw of
  // 0.5 is logged as 2 out of 4.
  const float sum = std::accumulate(chances.begin(), chances.end(), 0.f), draw = Rules().Range(0.f, 1.f);
  engine::LogInfo(engine::Format("randomVal:{0} chances.Sum(): {1}", draw * sum, sum));
  return RandomUtility::WeightedIndexAt(chances, draw);
}

std::vector<int> MGUtils::GetRandomIndexes(int totalLength, int randomLength) {
  std::vector<int> indices = RandomUtility::GetShuffledIndexArray(totalLength);
  // Asking for 8 of 5 gives 5. Without the limit, resize would append zeros and so repeat index 0.
  // The inner max keeps the upper bound of clamp from falling below its lower one.
  indices.resize(std::clamp(randomLength, 0, std::max(totalLength, 0)));
  return indices;
}

// --- Numbers, colors and texts ---

// std::nearbyint rounds halves to even.
float MGUtils::RoundToTwoDecimalPlaces(float value) { return std::nearbyint(value * 100) / 100; }
float MGUtils::RoundToOneDecimalPlaces(float value) { return std::nearbyint(value * 10) / 10; }

int MGUtils::GetUpgradeGold(int level, float basePrice, float rate) {
  // Level 1 costs the base price, rounded to tens. A base of 104 with rate 1.5 gives 156 at level
  // 2, then 15.6, 16 and finally 160.
  return Rounded(std::pow(rate, static_cast<float>(level - 1)) * basePrice / 10) * 10;
}

std::string MGUtils::GetCompactNumber(float number) {
  // Rounded down, so 999.9 shows as 999; negative numbers of whatever size end here too. 1500 goes
  // on to become 1.5K.
  if (number < 1e3f) return std::to_string(static_cast<int64_t>(std::floor(number)));
  if (number < 1e6f) return engine::Format("{0:F1}K", number / 1e3f);
  if (number < 1e9f) return engine::Format("{0:F1}M", number / 1e6f);
  return engine::Format("{0:F1}B", number / 1e9f);
}

float MGUtils::FullAngleTo360(float angle) {
  // fmod keeps the sign, hence the added turn: -450 leaves -90 and gives 270.
  if (angle < 0) return std::fmod(angle, 360.f) + 360;
  return angle >= 360 ? std::fmod(angle, 360.f) : angle;
}

float MGUtils::ClampAngle(float angle, float min, float max) {
  // Decided once, before the angle is shifted. In a range from -30 to 30, 350 becomes -10 and is
  // returned; in one from 300 to 400, 10 becomes 370.
  const bool outside = angle < min || angle > max;
  if (outside && min < 0 && max > 0) angle -= 360;
  if (outside && min > 0) angle += 360;
  if (angle >= min && angle <= max) return angle;
  // Still outside, so the nearer end wins. Differences between angles ignore whole turns, so the
  // shift above does not affect the choice.
  const float toMin = std::abs(engine::AngleBetween(angle, min)),
              toMax = std::abs(engine::AngleBetween(angle, max));
  return toMin < toMax ? min : max;
}

void MGUtils::SetBoolByInt(bool& flag, int byInt) {
  // A negative number leaves the flag as it was.
  if (byInt >= 0) flag = byInt > 0;
}

// Values outside 0 to 15 give 'F'.
char MGUtils::GetHex(int value) { return value >= 0 && value < 16 ? "0123456789ABCDEF"[value] : 'F'; }

int MGUtils::HexToInt(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

Color MGUtils::HexToRGB(const std::string& text) {
  const auto channel = [&](int at) {
    // "80" gives 128, about 0.5. The digits must start at the first character, and `at` throws if
    // there are fewer than six characters.
    return (16 * HexToInt(text.at(at)) + HexToInt(text.at(at + 1))) / 255.f;
  };
  return {channel(0), channel(2), channel(4)};
}

namespace {
struct Hsv {
  float h = 0, s = 0, v = 0;
};
Hsv ToHsv(Color c) {
  const float max = std::max({c.r, c.g, c.b}), range = max - std::min({c.r, c.g, c.b});
  // Gray has no hue; leaving here also avoids dividing by a range of 0 and, for black, by a
  // maximum of 0.
  if (range <= 0) return {0, 0, max};
  // Counts in sixths of the color circle, with red at 0, green at 2 and blue at 4. A red with some
  // blue comes out negative, and Repeat wraps it: -0.5 ends at about 0.92.
  const float h = max == c.r   ? (c.g - c.b) / range
                  : max == c.g ? 2 + (c.b - c.r) / range
                               : 4 + (c.r - c.g) / range;
  return {engine::Repeat(h / 6, 1), range / max, max};
}
Color FromHsv(Hsv c) {
  const auto channel = [&](float shift) {
    // For pure red, with hue 0, the shifts 5, 3 and 1 clamp to 0, 1 and 1, so red keeps the full
    // value and the other two drop to 0.
    const float k = engine::Repeat(shift + c.h * 6, 6);
    return c.v - c.v * c.s * engine::Clamp01(std::min(k, 4 - k));
  };
  return {channel(5), channel(3), channel(1)};
}
}  // namespace

Color MGUtils::TintColorPerc(Color from, Color to, float percentage) {
  const Hsv a = ToHsv(from), b = ToHsv(to);
  const float t = engine::Clamp01(percentage);
  // The hue moves in a straight line between its two numbers, so halfway from red (0) to blue
  // (2/3) lies green (1/3). Alpha stays that of `from`.
  return FromHsv({engine::Lerp(a.h, b.h, t), engine::Lerp(a.s, b.s, t), engine::Lerp(a.v, b.v, t)})
      .WithAlpha(from.a);
}

std::string MGUtils::Base64Encode(const std::string& plainText) { return engine::ToBase64(plainText); }
std::string MGUtils::Base64Decode(const std::string& encoded) {
  const std::optional<std::string> text = engine::FromBase64(encoded);
  // Malformed input throws, so callers with text from outside must be ready to catch.
  if (!text) throw std::invalid_argument("this is no base64 text");
  return *text;
}

// --- Objects ---

namespace {

template <class Test>
void Gather(SceneObject& object, bool inactiveToo, const Test& test, std::vector<SceneObject*>& found) {
  // Leaving here skips the whole branch below an inactive object, even children that are switched
  // on themselves.
  if (!inactiveToo && !object.IsActive()) return;
  if (test(object)) found.push_back(&object);
  for (SceneObject* child : object.Children()) Gather(*child, inactiveToo, test, found);
}
template <class Test>
std::vector<SceneObject*> Where(SceneObject& object, bool inactiveToo, const Test& test) {
  std::vector<SceneObject*> found;
  Gather(object, inactiveToo, test, found);
  return found;
}

}  // namespace

SceneObject* MGUtils::FindChildEndsWith(const SceneObject& object, std::string_view text) {
  // The given object itself is not tested, and inactive ones count. The search goes depth first,
  // so a match deep below the first child wins over the second child.
  for (SceneObject* child : object.Children()) {
    if (child->name.Text().ends_with(text)) return child;
    if (SceneObject* found = FindChildEndsWith(*child, text)) return found;
  }
  return nullptr;
}
std::vector<SceneObject*> MGUtils::FindChildrenEndWith(SceneObject& object, std::string_view text) {
  return Where(object, false, [&](const SceneObject& one) { return one.name.Text().ends_with(text); });
}
std::vector<SceneObject*> MGUtils::FindChildrenContain(SceneObject& object, std::string_view text) {
  return Where(object, false,
               [&](const SceneObject& one) { return one.name.Text().find(text) != std::string::npos; });
}
std::vector<SceneObject*> MGUtils::FindChildrenContainSpriteName(SceneObject& object, std::string_view text) {
  // Unlike the two searches by object name, this one enters inactive branches.
  return Where(object, true, [&](const SceneObject& one) {
    const Sprite* sprite = one.Get<Sprite>();
    return sprite && sprite->picture && sprite->picture.name.Text().find(text) != std::string::npos;
  });
}

void MGUtils::ActivateOnlyOne(SceneObject* active, const std::vector<SceneObject*>& all) {
  // With nullptr the whole list is switched off; an `active` that is not in the list is left
  // untouched.
  for (SceneObject* one : all) one->SetActive(one == active);
}

void MGUtils::ReplaceTransformRef(engine::Ref<SceneObject>& current, SceneObject& by) {
  by.SetParent(current->Parent(), engine::KeepPlace::Local);
  by.SetScale(current->Scale());
  by.SetPosition(current->Position());
  current->SetActive(false);
  by.SetActive(true);
  // Comes last, because the lines above still read the old object through this reference.
  current = &by;
}

Vec3 MGUtils::GetCenterOfObject(SceneObject& object) {
  const auto center = [](const Sprite& sprite) { return Vec3(sprite.Bounds().Center()); };
  // The object's own sprite goes first, then that of a child called "Sprite", and then a blend of
  // those below.
  if (const Sprite* own = object.Get<Sprite>()) return center(*own);
  const SceneObject* child = object.Find("Sprite");
  if (const Sprite* named = child ? child->Get<Sprite>() : nullptr) return center(*named);
  Vec3 middle;
  // Each further sprite pulls the point halfway toward itself, so later ones weigh more: centers
  // at 2, 4 and 8 give 3 and then 5.5, not the mean.
  for (const Sprite* sprite : object.AllBelow<Sprite>())
    middle = middle == Vec3() ? center(*sprite) : engine::Lerp(middle, center(*sprite), 0.5f);
  return middle == Vec3() ? object.WorldPosition() : middle;
}

void MGUtils::SetVar(Component& component, const std::string& name, const engine::Json& value) {
  const engine::Field* field = component.Class().FindField(name);
  // An unknown name is ignored without a message.
  if (!field) return;
  engine::Reading reading;
  reading.from = component.object;
  // The field's reader writes straight into the component's memory at the described offset, so no
  // setter of the component runs.
  field->type->read(reinterpret_cast<char*>(&component) + field->offset, value, reading);
}

// --- Places ---

float MGUtils::Get2DRotationToward(Vec3 target, Vec3 from) { return engine::AngleOf((target - from).XY()); }

float MGUtils::GetFrontAngle2D(const SceneObject& first, const SceneObject& second, Vec2 front) {
  // A front of nearly zero length stands for "not given"; the object's downward direction takes
  // its place.
  if (engine::LengthSquared(front) < 1e-10f) front = -first.Up().XY();
  const Vec2 way = (second.WorldPosition() - first.WorldPosition()).XY();
  // Straight ahead gives 180, sideways 90 and directly behind 0.
  return 180 - std::abs(engine::AngleBetween(engine::AngleOf(front), engine::AngleOf(way)));
}

// Angle 0 points up and grows clockwise, so 90 points right.
Vec3 MGUtils::PointOnArc(float radius, float angle) { return engine::Direction(90 - angle) * radius; }

std::array<Vec2, 2> MGUtils::CalcPerpendicularPoints2D(Vec2 start, Vec2 end, float width) {
  // The way turned by a quarter. From (0, 0) toward (5, 0) with width 2 the points are (0, -2) and
  // (0, 2), both beside the start and twice the width apart.
  const Vec2 way = engine::Normalized(end - start), across = Vec2{way.y, -way.x} * width;
  return {start + across, start - across};
}

void MGUtils::ClampDistance(SceneObject& target, Vec3 center, float maxDistance) {
  const Vec3 offset = target.WorldPosition() - center;
  // Targets within the distance stay where they are; others are pulled back along the line to the
  // center.
  if (engine::Length(offset) > maxDistance) {
    target.SetWorldPosition(center + engine::Normalized(offset) * maxDistance);
  }
}

void MGUtils::UIDrawLine(Vec2 a, Vec2 b, engine::Frame& image, float lineWidth, bool repos) {
  // With the pivot in the middle of the left edge, the image starts at its position and turns
  // around that end, so it reaches from `a` to `b`.
  image.SetPivot({0, 0.5f});
  // Dividing by the world scale keeps the drawn length independent of how the parents are scaled:
  // distance 2 gives 200 at scale 1 and 100 at scale 2.
  image.SetSize({engine::Distance(a, b) * 100 / image.object->WorldScale().y, lineWidth});
  if (repos) image.object->SetWorldPosition({a, image.object->WorldPosition().z});
  image.object->SetWorldAngle(engine::AngleOf(b - a));
}

// --- The device ---

engine::Quat MGUtils::GetGyro() {
  engine::Quat attitude = engine::Device::Get().attitude;
  // Flipping z and w equals flipping x and y, since a quaternion and its negative are the same
  // rotation: turns around z stay, those around x and y reverse. The device's own value is
  // untouched, as this is a copy.
  attitude.z = -attitude.z;
  attitude.w = -attitude.w;
  return attitude;
}

engine::Routine MGUtils::InvokeOnAchievedDeltaTime(float desired, std::function<void()> onAchieved,
                                                   int continuousFrames, int maxCheckFrames) {
  using Watch = std::chrono::steady_clock;
  co_await engine::NextTick();  // the present frame may have loaded something
  engine::LogInfo(
      engine::Format("Start testing for achieving deltaTime of {0:F5} in continuously {1} frames.", desired,
                     continuousFrames));
  int inARow = 0;
  for (int frame = 1; frame <= maxCheckFrames; ++frame) {
    const Watch::time_point before = Watch::now();
    co_await engine::NextTick();
    const float took = std::chrono::duration<float>(Watch::now() - before).count();
    // A single slow frame starts the count anew. With a limit of 0.02 and three frames wanted,
    // 0.01, 0.03, 0.01, 0.01, 0.01 succeeds at the fifth.
    inARow = took <= desired ? inARow + 1 : 0;
    if (inARow < continuousFrames) continue;
    engine::LogInfo(
        engine::Format("Achieved deltaTime of {0} in continuously {1} frames, tested in totally {2} frames.",
                       desired, continuousFrames, frame));
    // Runs on success alone; when the frames run out there is just a log entry.
    if (onAchieved) onAchieved();
    co_return;
  }
  engine::LogInfo(engine::Format(
      "Failed to achieve deltaTime of {0} in continuously {1} frames, tested in totally {2} frames.", desired,
      continuousFrames, maxCheckFrames));
}

void MGUtils::AddTriggerListener(SceneObject& target, TriggerKind kind, engine::Callback<> callback) {
  engine::TouchEvents& events = target.GetOrAdd<engine::TouchEvents>();
  const auto index = static_cast<size_t>(kind);
  // The order here and in `drags` must match that of `TriggerKind`: 0 to 4 pick from this array,
  // and 6 picks the second of the drags.
  engine::Event<>* const touches[] = {&events.onPress, &events.onRelease, &events.onClick, &events.onEnter,
                                      &events.onLeave};
  if (index < std::size(touches)) return touches[index]->Add(std::move(callback));
  engine::Event<const engine::Touch*>* const drags[] = {&events.onDragBegin, &events.onDrag,
                                                        &events.onDragEnd};
  events.drags = true;
  // The wrapper drops the touch, because the callback takes no argument, and registers under the
  // callback's owner.
  drags[index - std::size(touches)]->Add(callback.Owner(), [callback](const engine::Touch*) { callback(); });
}

}  // namespace game
