#include "engine/event/ref.h"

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
  TheSlots().free.push_back(slot);
}

void Referable::EndOwnLife() { ++refSlots[slot].life; }

}  // namespace engine
