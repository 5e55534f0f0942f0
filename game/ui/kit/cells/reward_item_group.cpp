/*
 * Fills a group with cells for what a stage has brought and lets them appear in turn. Show stores
 * the earnings and, if the group is on, calls Enabled, which clears the old cells and starts
 * Reveal; otherwise the data waits until the group is enabled. isCollected decides which half of
 * the earnings is read, in IsEmpty and Reveal alike.
 */
#include "game/ui/kit/cells/reward_item_group.h"

#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game::kit {

void RewardItemGroup::Show(StageEarnings earned) {
  earnings = std::move(earned);
  if (On()) Enabled();
}

bool RewardItemGroup::IsEmpty() const {
  if (!isCollected) return earnings.endBonus.empty();
  return earnings.resources.empty() && earnings.items.empty() && earnings.dronePart.droneIndex < 0;
}

void RewardItemGroup::Enabled() {
  // A Reveal that still waits between two cells must end before its cells are destroyed.
  StopRoutines();
  for (SceneObject* old : std::vector(object->Children())) Destroy(*old);
  Run(Reveal());
}

engine::Routine RewardItemGroup::Reveal() {
  const float scale = isCollected ? 0.8f : 1;
  if (isCollected) {
    for (const ships::ItemData& item : earnings.items)
      UIExtension::PushIn(EquipmentUiInfo::Make(*object, item).GetCG(), scale);
  }
  // All take their places first, so that none moves while the others come.
  std::vector<engine::Ref<FadeGroup>> cells;
  for (const auto& [kind, amount] : isCollected ? earnings.resources : earnings.endBonus) {
    ItemInfoIcon& cell = ItemInfoIcon::Make(*object, kind);
    cell.ShowNum(kind, !rewards::ShipOf(kind), amount);
    cell.SetTextScale(1.15f);
    cells.push_back(&cell.GetCG());
  }
  if (isCollected && earnings.dronePart.droneIndex >= 0)
    cells.push_back(UIItemRewardDrone::Make(*object, earnings.dronePart).Get<FadeGroup>());
  for (const engine::Ref<FadeGroup>& cell : cells) cell->Show(false);
  for (const engine::Ref<FadeGroup>& cell : cells) {
    UIExtension::PushIn(*cell, scale);
    // The items above start together; of five cells here, the last starts about 0.4 seconds after
    // the first.
    co_await engine::Seconds(0.1f);
  }
}

DESCRIBE(RewardItemGroup, isCollected);

}  // namespace game::kit
