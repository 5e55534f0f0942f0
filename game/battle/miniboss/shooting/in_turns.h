// A list whose entries come one after the other, and are stirred a little after each pass.
#pragma once

#include "game/core/util/random_utility.h"

namespace game::miniboss {

// Moves `index` on to the next entry. At the end of the list it begins again, after so many random swaps. An
// even number of them leaves a list of two as it was.
template <class T>
void NextInTurn(std::vector<T>& list, int& index, int swaps = 2) {
  const int count = static_cast<int>(list.size());
  if (++index < count) return;
  index = 0;
  for (int swap = 0; swap < swaps && count >= 2; ++swap) {
    const int one = Rules().Below(count);
    std::swap(list[one], list[(one + Rules().Range(1, count)) % count]);
  }
}

}  // namespace game::miniboss
