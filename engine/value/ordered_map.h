// A map that keeps insertion order.
#pragma once

#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace engine {

// Keeps entries in a vector in insertion order and finds a key by linear scan while the map is
// small, through a hash index once it has grown past kScanned. The index is either empty or holds
// the position of each key, and each change to the vector must keep it so. Adding or removing
// entries can invalidate iterators and the pointers that Find returned.
template <class Key, class Value>
class OrderedMap {
 public:
  struct Entry {
    Key key;
    Value value;
  };

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> list) {
    // A key listed twice keeps its first position and takes the last value.
    for (const Entry& entry : list) (*this)[entry.key] = entry.value;
  }

  bool Empty() const { return entries.empty(); }
  int Size() const { return static_cast<int>(entries.size()); }
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

  template <class K>
  Value* Find(const K& key) {
    const int place = Place(key);
    return place < 0 ? nullptr : &entries[place].value;
  }
  template <class K>
  const Value* Find(const K& key) const {
    return const_cast<OrderedMap*>(this)->Find(key);
  }
  template <class K>
  bool Has(const K& key) const {
    return Place(key) >= 0;
  }

  // A new key goes to the end.
  Value& operator[](const Key& key) {
    const int place = Place(key);
    if (place >= 0) return entries[place].value;
    entries.push_back({key, Value{}});
    if (!places.empty()) places[key] = Size() - 1;
    // The 13th entry builds the index for all entries at once; from then on the line above adds
    // each new key.
    if (places.empty() && Size() > kScanned) Index();
    return entries.back().value;
  }

  template <class K>
  bool Remove(const K& key) {
    const int place = Place(key);
    if (place < 0) return false;
    entries.erase(entries.begin() + place);
    // Erasing moves later entries down by one, so their stored positions are stale and the index
    // is rebuilt. Going from 13 entries to 12 leaves it empty, which returns Place to scanning.
    places.clear();
    if (Size() > kScanned) Index();
    return true;
  }
  void Clear() {
    entries.clear();
    places.clear();
  }

  // Order does not matter. Keys are unique, so with equal sizes it is enough to look up the
  // entries of one side in the other.
  friend bool operator==(const OrderedMap& a, const OrderedMap& b) {
    if (a.Size() != b.Size()) return false;
    for (const Entry& entry : a) {
      const Value* other = b.Find(entry.key);
      if (!other || !(*other == entry.value)) return false;
    }
    return true;
  }

 private:
  static constexpr int kScanned = 12;  // up to this size a linear search beats a hash index

  template <class K>
  int Place(const K& key) const {
    if (places.empty()) {
      for (int i = 0; i < Size(); ++i) {
        if (entries[i].key == key) return i;
      }
      return -1;
    }
    // The index is searched by Key, so another key type is converted first; the scan above
    // compares it directly.
    const auto found = places.find(Key(key));
    return found == places.end() ? -1 : found->second;
  }
  void Index() {
    for (int i = 0; i < Size(); ++i) places[entries[i].key] = i;
  }

  std::vector<Entry> entries;
  std::unordered_map<Key, int> places;  // empty while the map is small
};

}  // namespace engine
