// Equipment that enemies drop. The game rolls whether something falls; the server draws what it is.
#include "standin/server/handlers.h"
#include "standin/server/messages/equipment.h"

namespace standin {
namespace {

constexpr int kDropModes = 3;  // campaign, boss mode, heroic
constexpr int kLastDropLevel = 80;

// A drop starts common and climbs a rarity as long as its luck holds. The chance to climb rises evenly from
// 10 % to 42 % over the levels, and by 5 % for each harder mode.
int DrawDropRarity(Context& c, int mode, int level) {
  constexpr int kBestDrop = 3;  // mythical
  const float chance =
      0.1f + 0.004f * static_cast<float>(std::min(level, kLastDropLevel)) + 0.05f * static_cast<float>(mode);
  int rarity = 0;
  while (rarity < kBestDrop && c.random.Chance(chance)) ++rarity;
  return rarity;
}

const Answer<protocol::RequestPushDropItem> dropItem([](Context& c,
                                                        const protocol::RequestPushDropItem& asked) {
  Require(asked.md >= 0 && asked.md < kDropModes && asked.w >= 0, Status::InvalidParam);
  return GiveItem(c, {.r = DrawDropRarity(c, asked.md, asked.w), .tr = 0});
});

}  // namespace
}  // namespace standin
