// MGUtils: for code outside this repository. Of the game only developer tools call it.
#pragma once

#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/touch.h"
#include "engine/value/enum_names.h"
#include "game/core/util/random_utility.h"

namespace game::MGUtils {

using engine::Color;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

// --- Chance, from the gameplay generator ---

inline Vec3 GetRandomVector3(Vec3 from, Vec3 to) { return RandomUtility::InsideBox(from, to); }
inline float GetRandomPosOrNeg(float absMin, float absMax) {
  return RandomUtility::OnEitherSide(absMin, absMax);
}
Vec2 RandomInsideCircleRange(float minRadius, float maxRadius);
inline int RollEqualChance(int totalChances) { return Rules().Below(totalChances); }
// A weighted random index; -1 only if no chance is above 0.
int RollChance(const std::vector<float>& chances);
std::vector<int> GetRandomIndexes(int totalLength, int randomLength);

// --- Numbers ---

inline float NormalizeFloat(float value, float min, float max) { return (value - min) / (max - min); }
inline float AddResist(float baseResist, float addedResist) { return baseResist + addedResist; }
float RoundToTwoDecimalPlaces(float value);
float RoundToOneDecimalPlaces(float value);
int GetUpgradeGold(int level, float basePrice, float rate);  // in whole tens
std::string GetCompactNumber(float rawNumber);               // 1.5K, 2.5M
float FullAngleTo360(float angle);
// Clamps an angle to the nearer limit. The limits may lie on both sides of 0.
float ClampAngle(float angle, float min, float max);
void SetBoolByInt(bool& flag, int byInt);  // a negative number leaves it

// --- Colors and texts ---

char GetHex(int value);        // 'F' if the value is not a hex digit
int HexToInt(char character);  // -1 if it is not a hex digit
Color HexToRGB(const std::string& text);
Color TintColorPerc(Color from, Color to, float percentage = 1);
// The other color with the first one's alpha.
inline Color TintColor(Color from, Color toBase) { return toBase.WithAlpha(from.a); }
std::string Base64Encode(const std::string& plainText);
std::string Base64Decode(const std::string& encoded);  // throws std::invalid_argument

// --- An enumeration's values by their index in declaration order ---

template <class E>
E GetEnumValueByIndex(int index) {  // throws std::out_of_range
  return engine::AllValues<E>().at(static_cast<size_t>(index));
}
template <class E>
int GetEnumIndexByValue(E value) {  // -1: it is none of them
  const std::vector<E> values = engine::AllValues<E>();
  const auto found = std::find(values.begin(), values.end(), value);
  return found == values.end() ? -1 : static_cast<int>(found - values.begin());
}

// --- Searches ---

// Depth first; inactive ones too.
SceneObject* FindChildEndsWith(const SceneObject& object, std::string_view text);
// Active ones, the object itself included.
std::vector<SceneObject*> FindChildrenEndWith(SceneObject& object, std::string_view text);
std::vector<SceneObject*> FindChildrenContain(SceneObject& object, std::string_view text);
std::vector<SceneObject*> FindChildrenContainSpriteName(SceneObject& object, std::string_view text);
template <class T>
std::vector<T*> FindSceneObjectsOfTypeAll() {
  std::vector<T*> found;
  for (SceneObject* root : engine::App().scenes.Active().Roots()) {
    const std::vector<T*> below = root->AllBelow<T>(true);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

// --- Changes of objects ---

void ActivateOnlyOne(SceneObject* active, const std::vector<SceneObject*>& all);
// The new one takes the current one's place, and is the current one from then on.
void ReplaceTransformRef(engine::Ref<SceneObject>& current, SceneObject& by);
// Sets a described field by its name; nothing if there is none.
void SetVar(engine::Component& component, const std::string& name, const engine::Json& value);
inline void KillTween(engine::RunningTween& tween) { tween.End(); }
// Makes an image a line from a to b, both in the world. The width is in interface units. Without `repos` it
// begins where it is.
void UIDrawLine(Vec2 a, Vec2 b, engine::Frame& image, float lineWidth, bool repos = true);

// --- Places ---

// The center of its pictures; its own position if it has none.
Vec3 GetCenterOfObject(SceneObject& object);
float Get2DRotationToward(Vec3 target, Vec3 from);
// 180 where the first looks at the second, 0 where it looks away. It looks down unless told otherwise.
float GetFrontAngle2D(const SceneObject& first, const SceneObject& second, Vec2 front = {});
Vec3 PointOnArc(float radius, float angle);  // the angle from the top, clockwise
std::array<Vec2, 2> CalcPerpendicularPoints2D(Vec2 start, Vec2 end, float width = 1);
void ClampDistance(SceneObject& target, Vec3 center, float maxDistance);

// --- The device ---

// Calls back once the frame time has met the target for `continuousFrames` frames in a row. Gives up after
// `maxCheckFrames`.
engine::Routine InvokeOnAchievedDeltaTime(float desiredDeltaTime, std::function<void()> onAchieved,
                                          int continuousFrames, int maxCheckFrames = 200);
inline engine::Routine InvokeOnAchievedFrameRate(float desiredFrameRate, std::function<void()> onAchieved,
                                                 int continuousFrames, int maxCheckFrames = 200) {
  return InvokeOnAchievedDeltaTime(1 / desiredFrameRate, std::move(onAchieved), continuousFrames,
                                   maxCheckFrames);
}
engine::Quat GetGyro();  // the device's attitude, in the world's axes

enum class TriggerKind {
  PointerDown,
  PointerUp,
  PointerClick,
  PointerEnter,
  PointerExit,
  BeginDrag,
  Drag,
  EndDrag
};
// Listens to touches of any object.
void AddTriggerListener(SceneObject& target, TriggerKind kind, engine::Callback<> callback);

}  // namespace game::MGUtils
