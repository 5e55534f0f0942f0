// The chapter mode's login rewards: the week's seven days, and the chests of the current ten days.
#include "game/state/liveops/daily/daily_reward_manager.h"
#include "game/state/liveops/daily/day_manager.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/global_ui.h"

namespace game::liveops {

using BrinUtil::UiState;

// The states come from the preferences, where any number may stand.
static UiState KnownState(UiState state) {
  // The test relies on Locked being the lowest state and Claimed the highest, so a new state
  // belongs between them.
  if (state < UiState::Locked || state > UiState::Claimed) throw std::out_of_range("no state of a reward");
  return state;
}

// One day of the week. The gifts are made once in Start; after that RefreshUi switches the three
// state marks from the stored status, and a click claims and then refreshes.
class EachDailyReward : public engine::Component {
 public:
  int day = 1;
  float rewardScale = 0.85f;

  void Start() override {
    Parts().SetText("Day", engine::Wording::Key("daily-day", day));
    for (const rewards::GiftData& gift : DailyRewardManager::GiftsOfDay(day))
      kit::ItemInfoBase::Make(Parts().Find("Gifts"), gift).SetScale(rewardScale);
    RefreshUi();
  }
  void RefreshUi() {
    const UiState state = KnownState(DailyRewardManager::DailyRewardStatus(day));
    Parts().Show("Locked", state == UiState::Locked);
    Parts().Show("Available", state == UiState::Available);
    Parts().Show("Collected", state == UiState::Claimed);
  }
  void OnBtnClick() {
    // The status is read again at the click, because the marks on the screen may be older than the
    // stored state.
    const UiState state = KnownState(DailyRewardManager::DailyRewardStatus(day));
    if (state != UiState::Available)
      return ToastManager::Refuse(
          engine::Texts::Of(state == UiState::Claimed ? "kit-claimed" : "pass-locked"));
    ToastManager::Show(engine::Texts::Of("kit-claim"));
    // The claim goes before the refresh, which reads the status back from the manager.
    DailyRewardManager::ClaimDailyReward(day);
    CanvasPopup::instance()->Show("ShowDialogRewardBrin",
                                  kit::GiftsShown{DailyRewardManager::GiftsOfDay(day)});
    RefreshUi();
  }

 private:
  kit::View Parts() const { return object; }
};
DESCRIBE(EachDailyReward, day, rewardScale, RefreshUi, OnBtnClick);

// One chest of the ten-day block. Its day is worked out once in Start, and status, claim and gift
// are all looked up by that day.
class EachDailyRewardChest : public engine::Component {
 public:
  int index = 1;  // among the block's chests
  Ref<kit::ChestInfoBase> infoBase;

  void Start() override {
    // The chests stand two days apart and end with the block. If MaxDayOfWeek gives 20, index 1 is
    // day 12 and index 5 is day 20. The lines below and RefreshUi need this value.
    myDay = DailyRewardManager::MaxDayOfWeek() - 10 + 2 * index;
    infoBase->Setting(DailyRewardManager::GiftOfChest(myDay));
    Parts().SetText("Day", std::to_string(myDay));
    RefreshUi();
  }
  void RefreshUi() {
    const UiState state = KnownState(DailyRewardManager::ChestRewardStatus(myDay));
    Parts().Get<kit::Badge>().Show(state == UiState::Available);
    // A locked chest and an available one share the closed picture; the badge tells them apart.
    Parts().SetPicture("Chest", state == UiState::Claimed ? "daily/icon_chest_off" : "daily/ChestClose");
  }
  void OnBtnClick() {
    // Open bubbles go first, before a locked chest passes the click on to its own info below.
    PopUpInfoManager::ClearAllBubble().Raise();
    const UiState state = KnownState(DailyRewardManager::ChestRewardStatus(myDay));
    if (state == UiState::Claimed) return ToastManager::Refuse(engine::Texts::Of("kit-claimed"));
    if (state == UiState::Locked) {
      ToastManager::Refuse(engine::Texts::Of("kit-locked"));
      return infoBase->OnPointerClick();
    }
    DailyRewardManager::ClaimDailyChest(myDay);
    CanvasPopup::instance()->Show("ShowDialogRewardBrin",
                                  kit::GiftsShown{{DailyRewardManager::GiftOfChest(myDay)}});
    RefreshUi();
  }

 private:
  kit::View Parts() const { return object; }

  int myDay = 0;
};
DESCRIBE(EachDailyRewardChest, index, infoBase, RefreshUi, OnBtnClick);

// Reads the day count once at the start and does not follow later changes.
class NewDailyRewardPopUp : public PopUpBase {
 public:
  void Start() override {
    const kit::View parts = object;
    const int count = DayManager::DayCount();
    parts.SetText("Count", engine::Wording::Key("daily-reward-count", count));
    // The bar covers the current ten days: with a MaxDayOfWeek of 20, a count of 14 gives 4 / 10 =
    // 0.4. Counts outside the block are held at empty or full.
    parts.Get<kit::ProgressBar>("Bar").SetShare(
        engine::Clamp01((count - (DailyRewardManager::MaxDayOfWeek() - 10)) / 10.f));
  }
};
DESCRIBE(NewDailyRewardPopUp);

}  // namespace game::liveops
