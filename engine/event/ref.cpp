#include "engine/event/ref.h"

#include "engine/event/end_routines.h"

namespace engine {

RefSlot* refSlots = nullptr;

namespace {
// Lives as long as the program: references may be looked at until its very end.
struct Slots {
  std::vector<RefSlot> all{1};  // slot 0 belongs to nobody
  std::vector<uint32_t> free;
  uint32_t lastId = 0;
};
Slots& TheSlots() {
  static Slots& slots = *new Slots;
  return slots;
}
}  // namespace

Referable::Referable() {
  Slots& slots = TheSlots();
  if (slots.free.empty()) {
    slot = static_cast<uint32_t>(slots.all.size());
    slots.all.emplace_back();
    refSlots = slots.all.data();
  } else {
    slot = slots.free.back();
    slots.free.pop_back();
  }
  id = ++slots.lastId;
  refSlots[slot].id = id;
}

Referable::~Referable() {
  refSlots[slot].id = 0;
  if (routines) endRoutinesOf(*this);
  TheSlots().free.push_back(slot);
}

void ThrowEmpty(const char* function) {
  // "... [with T = engine::Sprite]"
  std::string_view type = function;
  const size_t with = type.find("T = ");
  type = with == type.npos ? "something" : type.substr(with + 4);
  throw EmptyReference(std::string(type.substr(0, type.find_first_of("];"))));
}

void Referable::EndOwnLife() { ++refSlots[slot].life; }

}  // namespace engine
