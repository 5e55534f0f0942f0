// Random choices. All use the gameplay generator, Game::random.
#pragma once

#include <span>

#include "engine/object/class_info.h"
#include "engine/object/game.h"

namespace game {

using engine::Random;

// The random number generator for gameplay.
inline Random& Rules() { return engine::App().random; }

namespace RandomUtility {

// A weighted random index; a weight of 0 is never chosen. -1 only if no weight is above 0.
int GetWeightedRandomIndex(std::span<const float> weights);
// The same with the random number given, from 0 to 1.
int WeightedIndexAt(std::span<const float> weights, float draw);
std::vector<int> GetShuffledIndexArray(int length);
engine::Vec3 InsideBox(engine::Vec3 from, engine::Vec3 to);
float OnEitherSide(float absMin, float absMax);  // of 0

}  // namespace RandomUtility

// A random range whose values may snap to a step. Without a step it is continuous.
struct RandomRangeWithStep {
  float min = 1, max = 1, step = -1;

  float GetRandomValue() const;
  static RandomRangeWithStep Default() { return {}; }
  static RandomRangeWithStep Constant(float value) { return {value, value, -1}; }
};

namespace MathExtension {
// True with a chance of ratio / maxVal; 0 is never.
bool IsRandomRight(float ratio, float maxVal = 1);
}  // namespace MathExtension

namespace EnumUtil {

// Values in ascending order; masks and positions count along this order.
template <class E>
std::vector<E> Ascending() {
  std::vector<E> values = engine::AllValues<E>();
  std::sort(values.begin(), values.end());
  return values;
}
template <class E>
E RandomInsideEnum() {
  const std::vector<E> values = Ascending<E>();
  return values[Rules().Below(static_cast<int>(values.size()))];
}
// Among the first `to` values.
template <class E>
E RandomInsideEnumTo(int to) {
  const std::vector<E> values = Ascending<E>();
  return values[Rules().Below(std::clamp(to, 1, static_cast<int>(values.size())))];
}

}  // namespace EnumUtil

namespace EnumMaskUtility {
// Calls visit(value, isSet) for at most 32 values. Bit i belongs to the i-th value, whatever its number.
template <class E, class Visit>
void ForeachEnum(int mask, Visit visit) {
  const std::vector<E> values = EnumUtil::Ascending<E>();
  for (size_t i = 0; i < values.size() && i < 32; ++i) {
    visit(values[i], (static_cast<uint32_t>(mask) >> i & 1) != 0);
  }
}
}  // namespace EnumMaskUtility

// A shuffle bag: random values without an immediate repeat, or values in turn.
template <class T>
struct MGProcRandom {
  int uniqueRolls = 1;   // copies of the list in one bag
  std::vector<T> array;  // at least one

  // Draws from the bag, which is refilled and shuffled only when it is empty.
  T GetRandomValue() {
    if (availableItems.empty()) Init();
    lastElement = availableItems.back();
    availableItems.pop_back();
    return *lastElement;
  }
  T GetNextValue() {
    lastSeqIndex = lastSeqIndex + 1 < static_cast<int>(array.size()) ? lastSeqIndex + 1 : 0;
    return array.at(lastSeqIndex);
  }
  void Init() {
    if (array.empty()) throw std::logic_error("there is nothing to choose from");
    availableItems.clear();
    for (int i = 0; i < std::max(uniqueRolls, 1); ++i) {
      availableItems.insert(availableItems.end(), array.begin(), array.end());
    }
    Rules().Shuffle(availableItems);
    if (lastElement && availableItems.back() == *lastElement) {
      std::rotate(availableItems.begin(), availableItems.end() - 1, availableItems.end());
    }
  }

 private:
  std::vector<T> availableItems;
  std::optional<T> lastElement;
  int lastSeqIndex = -1;
};

}  // namespace game

// In data: { "uniqueRolls": 2, "array": [...] }. DESCRIBE can't name a template, so its fields are read here.
template <class T>
struct engine::Value<game::MGProcRandom<T>> {
  using Picker = game::MGProcRandom<T>;
  using List = Value<std::vector<T>>;
  static void Read(Picker& to, const Json& from, Reading& reading) {
    for (const auto& [key, value] : from.Members()) {
      if (key == "uniqueRolls") {
        to.uniqueRolls = value.Int();
      } else if (key == "array") {
        List::Read(to.array, value, reading);
      } else if (reading.strict) {
        throw JsonError(value, "MGProcRandom has no field '" + key + "'");
      }
    }
  }
  static Json Write(const Picker& from) {
    Json json;
    json["uniqueRolls"] = from.uniqueRolls;
    json["array"] = List::Write(from.array);
    return json;
  }
  static void Copy(Picker& to, const Picker& from, const Copying& copying) {
    to.uniqueRolls = from.uniqueRolls;
    List::Copy(to.array, from.array, copying);
  }
};
