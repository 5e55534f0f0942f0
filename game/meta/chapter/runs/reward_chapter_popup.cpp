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

class RewardChapterPopUp : public PopUpBase {
 public:
  void Opened() override {
    const auto [index, milestone] = RewardChapterManager::GetNextIndexChapterAndMilestoneCanClaim();
    const ChapterConfig& planet = PlayerDataManager::Planets().Planet(index);
    const MilestoneStatus status = RewardChapterManager::GetStatus(index, milestone);
    const kit::View parts = object;
    parts.SetText("Chapter", engine::Wording::Key("run-milestone-chapter", index + 1));
    parts.SetText("PlanetName", planet.name);
    parts.Get<engine::Image>("Planet").picture = planet.sprPlanet;
    parts.SetText("Minutes",
                  engine::Wording::Key("run-milestone-minutes", planet.chapterRewards[milestone].time / 60));
    parts.Get<kit::ItemInfoBase>("Gift").Setup(planet.chapterRewards[milestone].giftData);
    parts.Show("Reached", status != MilestoneStatus::Locked);
    parts.Show("Locked", status == MilestoneStatus::Locked);
    parts.Show("Claimed", status == MilestoneStatus::Claimed);
    parts.Show("Buttons", status == MilestoneStatus::Claimable);
  }

  void Claim() {
    const auto [index, milestone] = RewardChapterManager::GetNextIndexChapterAndMilestoneCanClaim();
    const MilestoneStatus status = RewardChapterManager::GetStatus(index, milestone);
    if (status != MilestoneStatus::Claimable)
      return ToastManager::Show(status == MilestoneStatus::Locked ? "Locked" : "Claimed");
    const rewards::GiftData& gift =
        PlayerDataManager::Planets().Planet(index).chapterRewards[milestone].giftData;
    RewardChapterManager::ClaimReward(index, milestone);
    CanvasPopup::instance()->Show("ShowDialogRewardBrin", kit::GiftsShown{.gifts = {gift}});
    Opened();
  }
};
DESCRIBE(RewardChapterPopUp, Claim);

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
