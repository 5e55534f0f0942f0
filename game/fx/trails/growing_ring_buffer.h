// A queue with an index, in one array that doubles when it is full and never shrinks.
#pragma once

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace game {

// Keeps `count` items from `begin` on, wrapping past the array's end, so that adding and removing
// move no other items unless the array has to grow. Popped and cleared items stay in their slots
// until they are overwritten.
template <class T>
class GrowingRingBuffer {
 public:
  explicit GrowingRingBuffer(int capacity = 0) : buffer(std::max(capacity, 0)) {}

  int Capacity() const { return static_cast<int>(buffer.size()); }
  int Count() const { return count; }
  bool IsEmpty() const { return count == 0; }
  const T& operator[](int index) const {  // 0 is the oldest
    if (index < 0 || index >= count) throw std::out_of_range("Out of bounds of the RingBuffer");
    return buffer[(begin + index) % Capacity()];
  }

  void Add(const T& item) {
    if (count == Capacity()) Grow();
    buffer[(begin + count++) % Capacity()] = item;
  }
  T Pop() {  // the oldest
    if (IsEmpty()) throw std::out_of_range("The RingBuffer is empty.");
    const T oldest = buffer[begin];
    begin = --count == 0 ? 0 : (begin + 1) % Capacity();
    return oldest;
  }
  void Clear() { begin = count = 0; }

 private:
  static constexpr int kInitialCapacity = 4;

  void Grow() {
    // Puts the oldest in slot 0, so that the new slots open behind the newest. With begin = 2, a
    // full array of 4 has its order in slots 2, 3, 0, 1.
    std::rotate(buffer.begin(), buffer.begin() + begin, buffer.end());
    begin = 0;
    buffer.resize(buffer.empty() ? kInitialCapacity : buffer.size() * 2);
  }

  std::vector<T> buffer;
  int begin = 0, count = 0;
};

}  // namespace game
