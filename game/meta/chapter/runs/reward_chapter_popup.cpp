// The next milestone of time survived, with its gift; and the chapter home's badges for rewards.
#include "game/state/chapter/milestones.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/liveops/daily/daily_reward_manager.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// Shows one milestone. Its first marker is on once it is reached, the other once it is claimed.
class EachMilestoneChapterReward : public engine::Component {
 public:
  void Setup(int chapterIndex, const engine::Wording& chapterName, int seconds, MilestoneStatus status) {
    const kit::View parts = object;
    parts.SetText("Chapter", engine::Wording::Key("run-milestone-chapter", chapterIndex + 1));
    parts.SetText("PlanetName", chapterName);
    // Beyond the playable chapters a notice takes the place of the time. Otherwise whole minutes
    // are shown, so 300 seconds give 5.
    parts.SetText("Minutes", chapterIndex < kPlayableChapters
                                 ? engine::Wording::Key("run-milestone-minutes", seconds / 60)
                                 : engine::Wording::Key("home-coming-soon"));
    // Locked gives false and false, Claimable true and false, Claimed true and true.
    Mark(status != MilestoneStatus::Locked, status == MilestoneStatus::Claimed);
  }
  // Changes the markers alone; the claim itself is recorded by RewardChapterManager.
  void Claim() { Mark(true, true); }

 private:
  void Mark(bool reached, bool claimed) {
    const kit::View parts = object;
    parts.Show("Reached", reached);
    parts.Show("Locked", !reached);
    parts.Show("Claimed", claimed);
  }
};
DESCRIBE(EachMilestoneChapterReward, Claim);

// Shows the milestone that RewardChapterManager names as next and claims it. The popup stores
// neither index nor status: Opened and Claim each ask the manager, so a claim acts on the state at
// the moment of the tap.
class RewardChapterPopUp : public PopUpBase {
 public:
  void Opened() override {
    const auto [index, milestone] = RewardChapterManager::GetNextIndexChapterAndMilestoneCanClaim();
    const ChapterConfig& planet = PlayerDataManager::Planets().Planet(index);
    const MilestoneStatus status = RewardChapterManager::GetStatus(index, milestone);
    const kit::View parts = object;
    const ChapterReward& reward = planet.chapterRewards[milestone];
    Get<EachMilestoneChapterReward>()->Setup(index, planet.name, reward.time, status);
    parts.Get<engine::Image>("Planet").picture = planet.sprPlanet;
    parts.Get<kit::ItemInfoBase>("Gift").Setup(reward.giftData);
    // Hidden for a locked milestone as well as for one already claimed.
    parts.Show("Buttons", status == MilestoneStatus::Claimable);
  }

  void Claim() {
    const auto [index, milestone] = RewardChapterManager::GetNextIndexChapterAndMilestoneCanClaim();
    const MilestoneStatus status = RewardChapterManager::GetStatus(index, milestone);
    // The status is tested again although the buttons are hidden when nothing can be claimed, and
    // the refusal tells the player which of the two reasons holds.
    if (status != MilestoneStatus::Claimable)
      return ToastManager::Refuse(
          engine::Texts::Of(status == MilestoneStatus::Locked ? "kit-locked" : "kit-claimed"));
    const rewards::GiftData& gift =
        PlayerDataManager::Planets().Planet(index).chapterRewards[milestone].giftData;
    // The gift was looked up with the same index and milestone that are claimed here, before the
    // manager is asked for the next one.
    RewardChapterManager::ClaimReward(index, milestone);
    CanvasPopup::instance()->Show("ShowDialogRewardBrin", kit::GiftsShown{.gifts = {gift}});
    // Run again by hand, since the popup is still open: it asks the manager anew and redraws the
    // milestone, gift and buttons.
    Opened();
  }
};
DESCRIBE(RewardChapterPopUp, Claim);

// Opens the popups of the chapter home and keeps two badges in step with the reward managers. They
// are read at the start and again when the daily or the milestone popup closes, as a claim made
// there can change them. The bag has no badge here, so its popup needs no such callback.
class ChapterHomeController : public engine::Component {
 public:
  engine::Ref<kit::Badge> dailyRewardNoti, chapterBoxNoti;

  void ShowDailyReward() {
    CanvasPopup::instance()->Show("ShowDailyRewardPopUp",
                                  {.closed = {this, &ChapterHomeController::Refresh}});
  }
  void ShowChapterMilestoneReward() {
    CanvasPopup::instance()->Show("ShowChapterRewardPopUp",
                                  {.closed = {this, &ChapterHomeController::Refresh}});
  }
  void ShowMyBag() { CanvasPopup::instance()->Show("ShowMyBagPopUp"); }
  void Start() override { Refresh(); }

 private:
  void Refresh() {
    dailyRewardNoti->Show(liveops::DailyRewardManager::GetNoti());
    chapterBoxNoti->Show(RewardChapterManager::GetNoti());
  }
};
DESCRIBE(ChapterHomeController, dailyRewardNoti, chapterBoxNoti, ShowDailyReward, ShowChapterMilestoneReward,
         ShowMyBag);

}  // namespace game::chapter
