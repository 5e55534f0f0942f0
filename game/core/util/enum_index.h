// Converts between an enum's values and their indices in declaration order.
#pragma once

#include "engine/value/enum_names.h"

namespace game::MGUtils {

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

}  // namespace game::MGUtils
