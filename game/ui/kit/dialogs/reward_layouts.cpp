/*
 * Lays out reward cells in two ways: in two rows that reuse one cell per kind, and in a grid whose
 * cells are destroyed after use. RewardRows::Init makes its cells once under trItemOrin; Place
 * lends them to the rows, and PutBack returns them. RewardGrid::Fit takes columns, height and
 * scrolling from the number of children, so it must run after cells are added or removed.
 */
#include "game/ui/kit/dialogs/reward_layouts.h"

#include "engine/asset/config.h"
#include "engine/platform/device.h"
#include "engine/ui/arrangers.h"
#include "engine/ui/mask.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/reward_looks.h"

namespace game::kit {

void RewardRows::Prepare(size_t count) {
  // Five and six split into 3 and 2 or 3 and 3; otherwise the top row takes up to four, so seven
  // become 4 and 3.
  inTop = count == 5 || count == 6 ? 3 : 4;
  // The minimum keeps the unsigned difference from wrapping: a count of 2 leaves 0 below.
  const size_t inBottom = count - std::min(count, inTop);
  trItemParentBot->SetActive(inBottom > 0);
  // More than four shrink to fit: of ten, six are below, at 4.3 / 6, about 0.72.
  trItemParentBot->SetScale(inBottom <= 4 ? 1 : 4.3f / static_cast<float>(inBottom));
}

void RewardRows::Init() {
  if (!dictRewardItem.empty()) return;
  for (const auto& entry : engine::Config<rewards::SO_RewardItemBag>("RewardItemBag").rewardItemCategories) {
    if (!dictRewardItem.contains(entry.rewardItem))
      dictRewardItem[entry.rewardItem].init(*ItemInfoIcon::Make(*trItemOrin, entry.rewardItem).object);
  }
}

std::vector<ItemRewardContent> RewardRows::Place(rewards::Rewards totals) {
  Init();
  PutBack();
  // Kinds without a cell go before the count is taken, so the rows fit what is shown and at()
  // finds each one. A kind may stand in the totals only once, as it has a single cell.
  std::erase_if(totals, [this](const auto& reward) { return !dictRewardItem.contains(reward.rewardItem); });
  Prepare(totals.size());
  std::vector<ItemRewardContent> cells;
  for (const rewards::RewardBonus& reward : totals) {
    const ItemRewardContent& cell = dictRewardItem.at(reward.rewardItem);
    // Tweens left from the last showing must be over before scale and alpha are reset.
    engine::TweensOf(*cell.gobItem).End();
    cell.gobItem->SetParent(&RowOf(cells.size()), engine::KeepPlace::Local);
    cell.gobItem->SetScale(1);
    cell.labelNum->SetText(CountText(reward));
    UIExtension::HideImmedialyCanvas(cell.cvasItem.Get());
    cell.outLine->color.a = 0;
    cells.push_back(cell);
  }
  return cells;
}

void RewardRows::PutBack() {
  for (const auto& [kind, cell] : dictRewardItem) {
    if (!(trItemOrin == cell.gobItem->Parent()))
      cell.gobItem->SetParent(trItemOrin.Get(), engine::KeepPlace::Local);
  }
}

std::string RewardRows::CountText(const rewards::RewardBonus& reward) {
  // 999 of a kind read "x999"; from 1000 on, and for gold always, the x is left out.
  const bool isCounted = reward.rewardItem != RewardItem::Gold && reward.amount < 1000;
  return engine::Format(isCounted ? "x{0}" : "{0:N0}", reward.amount);
}

DESCRIBE(RewardRows, trItemParentTop, trItemParentBot, trItemOrin);

// --- Grid ---

void RewardGrid::Fit() {
  constexpr float kMargins = 20;
  const int count = static_cast<int>(content->Children().size());
  const bool scrolls = count > fitting;
  engine::Grid& grid = *content->Get<engine::Grid>();
  grid.columns = std::clamp(count, 1, columns);
  grid.align = engine::Anchors::At({0.5f, scrolls ? 1 : 0.5f});
  const float pitch = grid.cell.y + grid.spacing.y;
  Frame& frame = *content->Get<Frame>();
  // Whole rows plus one: ten cells in four columns need 3.
  frame.SetHeight(scrolls ? static_cast<float>(count / columns + 1) * pitch + kMargins
                          : Get<Frame>()->Height());
  frame.Changed();
  Get<engine::Mask>()->SetEnabled(scrolls);
  Get<engine::TouchArea>()->SetEnabled(scrolls);
  Get<engine::ScrollView>()->SetScrolls(scrolls);
  // An earlier showing may have left the view scrolled.
  Get<engine::ScrollView>()->ScrollTo({}, true);
}

void RewardGrid::Clear() {
  for (SceneObject* cell : std::vector(content->Children())) Destroy(*cell);
  Fit();
}

// Callers dereference these pointers, so each cell put into the grid needs a FadeGroup.
std::vector<FadeGroup*> RewardGrid::Cells() const {
  std::vector<FadeGroup*> cells;
  for (const SceneObject* cell : content->Children()) cells.push_back(cell->Get<FadeGroup>());
  return cells;
}

DESCRIBE(RewardGrid, content, columns, fitting);

}  // namespace game::kit
