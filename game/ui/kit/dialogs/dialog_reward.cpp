// The dialogs that tell what the player has got, and the one that tells what a chest holds.
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/cells/item_cell.h"
#include "game/ui/kit/dialogs/queued_dialog.h"
#include "game/ui/kit/dialogs/reward_layouts.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/view.h"

namespace game::kit {

using engine::RealSeconds;
using engine::Routine;
using engine::Tween;

namespace {
// Adds to what the grid already holds, so the caller clears it first. Fit comes last, because it
// counts the cells.
void AddCells(RewardGrid& grid, const RewardsShown& shown) {
  for (const ships::ItemData& item : shown.items) EquipmentUiInfo::Make(*grid.content, item);
  for (const auto& [kind, amount] : shown.Totals())
    ItemInfoIcon::Make(*grid.content, kind).ShowNum(kind, true, amount);
  grid.Fit();
}

// RewardRows::Place leaves the outline at alpha 0; this brings it back.
void FadeOutlineIn(const ItemRewardContent& cell) {
  Tween(cell.outLine).To(engine::kSpriteAlpha, 1, 0.3f).InRealTime();
}
}  // namespace

// A band of light opens, and the rewards drop into it. It can't be closed before all are there.
class DialogReward : public QueuedDialog<RewardsShown> {
 public:
  Ref<RewardRows> rows;
  Ref<RewardGrid> grid;
  Ref<Frame> rectItemPanel;
  Ref<FadeGroup> trim;  // title and light around the band
  std::string sound1, sound2;

  // Makes the cells of the rows ahead of time; Place would otherwise do it at the first reward.
  void Init() override { rows->Init(); }
  bool CanClose() const override { return isInDone; }
  // The exchange lets only the first press start Withdraw; presses during the reveal or the
  // withdrawal do nothing. The queue gets its turn at the end of Withdraw.
  void ClosePopup() override {
    if (std::exchange(isInDone, false)) Run(Withdraw());
  }
  // A dialog disabled midway may not get to the end of Reveal or Withdraw, so the flag and the
  // lock are reset here.
  void Disabled() override {
    isInDone = false;
    backLock.End();
    BasePopupUI::Disabled();
  }

 private:
  static constexpr float kSlit = 10, kWidth = 800, kHeight = 433;

  void Show(const RewardsShown& shown) override {
    View(object).SetText("Title", shown.title);
    isInDone = false;
    backLock = BackSystem::Instance()->lock.Ask();
    const bool hasItems = !shown.items.empty();
    grid->Clear();
    // With equipment, everything goes into the grid, and the empty list given to Place just clears
    // the rows. Without it, the grid stays empty. Reveal tells the two cases apart by whether
    // `kinds` is empty.
    kinds = rows->Place(hasItems ? rewards::Rewards() : shown.Totals());
    if (hasItems) AddCells(*grid, shown);
    for (FadeGroup* cell : grid->Cells()) cell->Show(false);
    OpenPopup(200, hasItems ? 0 : 0.15f);
    Run(Reveal(shown.Goods()));
  }

  Tween ResizeBand(engine::Vec2 to, float seconds) {
    return std::move(Tween(rectItemPanel).To(engine::kSize, to, seconds).InRealTime());
  }

  Routine Reveal(rewards::Claimed goods) {
    UIExtension::HideImmedialyCanvas(trim.Get());
    UIExtension::HideImmedialyCanvas(closeBtn->Get<FadeGroup>());
    rectItemPanel->SetSize({kSlit, 0});
    SoundManager::PlaySound(sound1);
    co_await ResizeBand({kSlit, kHeight}, 0.2f);
    // Kept without waiting: cells of the grid come while the band still widens, those in the rows
    // only once it has its full width.
    const RunningTween widening = ResizeBand({kWidth, kHeight}, 0.4f);
    UIExtension::ShowCanvas(trim.Get(), 0.4f);
    if (kinds.empty()) {
      for (FadeGroup* cell : grid->Cells()) UIExtension::PushIn(*cell);
      SoundManager::PlaySound(sound2);
    } else {
      co_await widening;
      for (const ItemRewardContent& cell : kinds) {
        UIExtension::PushIn(*cell.cvasItem, 1.2f, 0.2f, 0.2f);
        FadeOutlineIn(cell);
        SoundManager::PlaySound(sound2);
        co_await RealSeconds(0.1f);
      }
    }
    UIExtension::ShowCanvas(closeBtn->Get<FadeGroup>());
    // Only now do the goods leave the list, so if the reveal is cut short, they are still there
    // for ClaimFlow::ShowNextArrivals.
    rewards::Arrivals::Remove(goods);
    isInDone = true;
    backLock.End();
  }

  Routine Withdraw() {
    backLock = BackSystem::Instance()->lock.Ask();
    UIExtension::HideCanvas(closeBtn->Get<FadeGroup>());
    for (const ItemRewardContent& cell : kinds) {
      UIExtension::PushOut(*cell.cvasItem, 0.8f, 0.2f, 0.2f);
      co_await RealSeconds(0.1f);
    }
    for (FadeGroup* cell : grid->Cells()) UIExtension::PushOut(*cell);
    UIExtension::HideCanvas(trim.Get(), 0.1f);
    co_await ResizeBand({kSlit, kHeight}, 0.1f);
    ResizeBand({kSlit, 0}, 0.1f);
    rows->PutBack();
    grid->Clear();
    backLock.End();
    // Must come last. It may call Show for the next record, which takes a new lock and fills rows
    // and grid again; ending the lock or clearing the cells after that would undo it.
    QueuedDialog::ClosePopup();
  }

  std::vector<ItemRewardContent> kinds;  // the cells in the rows
  // True from the end of Reveal until the first close, or until the dialog is disabled.
  bool isInDone = false;
  engine::Token backLock;
};
DESCRIBE(DialogReward, rows, grid, rectItemPanel, trim, sound1, sound2);

// All at once, and larger.
class DialogRewardBigger : public QueuedDialog<RewardsShown> {
 public:
  Ref<RewardGrid> grid;
  std::string sound;

  void DisablePopup() override {
    grid->Clear();
    BasePopupUI::DisablePopup();
  }

 private:
  void Show(const RewardsShown& shown) override {
    View(object).SetText("Title", shown.title);
    // The next record of the queue comes without DisablePopup in between, so old cells are cleared
    // here as well.
    grid->Clear();
    AddCells(*grid, shown);
    for (FadeGroup* cell : grid->Cells()) UIExtension::PushIn(*cell, 1.2f, 0.2f, 0.2f);
    SoundManager::PlaySound(sound);
    OpenPopup(200, 0);
    Run(StayUntilRead([goods = shown.Goods()] { rewards::Arrivals::Remove(goods); }));
  }
};
DESCRIBE(DialogRewardBigger, grid, sound);

// Shows only the totals, not single items, and leaves rewards::Arrivals alone, as nothing is
// granted here.
class DialogRewardInfo : public BasePopupUI, public Takes<RewardsShown> {
 public:
  Ref<RewardRows> rows;

  void Init() override { rows->Init(); }
  void SetUp(const RewardsShown& shown) override {
    for (const ItemRewardContent& cell : rows->Place(shown.Totals())) {
      // Place hides the cells for a reveal. There is none here, so they are shown at once.
      cell.cvasItem->Show(true);
      FadeOutlineIn(cell);
    }
  }
  void DisablePopup() override {
    // The cells are kept for the next opening, so they are put back rather than destroyed.
    rows->PutBack();
    BasePopupUI::DisablePopup();
  }
};
DESCRIBE(DialogRewardInfo, rows);

}  // namespace game::kit
