/*
 * Keeps the list of unseen gifts in memory and writes the whole list to the device's file after
 * each Add or Remove.
 */
#include "game/state/chapter/arrivals.h"

#include "engine/object/scoped.h"
#include "game/data/files/account_file.h"

namespace game::chapter {

// The save. Like the wallet it belongs to the device.
struct ChapterArrivals {
  std::vector<rewards::GiftData> gifts;

  void Default() {}
};
DESCRIBE(ChapterArrivals, gifts);

namespace {
struct Kept {
  ChapterArrivals list = QFile::LoadDataLocal<ChapterArrivals>();
};
engine::Scoped<Kept> kept(engine::Scope::App);
}  // namespace

const std::vector<rewards::GiftData>& Arrivals::All() { return kept->list.gifts; }

void Arrivals::Add(std::span<const rewards::GiftData> gifts) {
  std::ranges::copy(gifts, std::back_inserter(kept->list.gifts));
  QFile::SaveLocal(kept->list);
}

// Each seen gift erases at most one equal entry, so of two equal gifts one stays if only one was
// seen. A gift that isn't listed is skipped. The span must not view All() itself, because erasing
// shifts the elements under it.
void Arrivals::Remove(std::span<const rewards::GiftData> seen) {
  std::vector<rewards::GiftData>& gifts = kept->list.gifts;
  for (const rewards::GiftData& gift : seen) {
    if (const auto found = std::ranges::find(gifts, gift); found != gifts.end()) gifts.erase(found);
  }
  QFile::SaveLocal(kept->list);
}

}  // namespace game::chapter
