// "PatrolPopUp": how long the patrol has flown, what it has earned, and the claim.
#include "game/core/time/time_texts.h"
#include "game/state/chapter/patrol.h"
#include "game/state/chapter/profile_rewards.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// Draws the patrol's flight time, hourly rates and earnings, which Setup reads afresh from
// PatrolManager on opening and whenever the timer has moved while the window is open. Claiming
// gets the gifts from the manager, adds those of the level reward and passes both as one list to a
// dialog. The window remembers no reward, just the time it last drew.
class PatrolPopUp : public PopUpBase {
 public:
  engine::Ref<PopUpBase> quickEarnPopUp;

  void Opened() override { Setup(); }
  void Update() override {
    if (IsOpen() && shownTime != PatrolManager::Timer()) Setup();
  }

  void OnClaimBtnClick() {
    std::vector<rewards::GiftData> gifts = PatrolManager::Instance()->Claim();
    // With nothing to collect the method ends before the level reward is touched, so that one
    // stays unclaimed.
    if (gifts.empty()) return;
    const auto levelReward = ClaimLevelReward();  // before a run can reach the next level
    gifts.insert(gifts.end(), levelReward.begin(), levelReward.end());
    CanvasPopup::instance()->Show(levelReward.empty() ? "ShowChapterDialogReward" : "ShowDialogLevelReward",
                                  kit::GiftsShown{gifts});
  }

  // Quick earn grants nothing, so the template hides its button.
  void OnQuickEarnBtnClick() { quickEarnPopUp->Show(); }
  void OnQuickEarnConfirm() {}

  void Setup() {
    using engine::Wording;
    const PatrolManager& patrol = *PatrolManager::Instance();
    const kit::View parts(object);
    shownTime = patrol.Timer();
    // The timer counts seconds and the division drops the rest: 3725 becomes 62 minutes, shown as
    // 1 hour and 2 minutes.
    const auto [hours, minutes] = VelmUtil::ConvertMinuteToHourMinute(shownTime / 60);
    parts.SetText("Time",
                  Wording::Key("patrol-time", engine::Texts::Of("time-hours-and-minutes", hours, minutes)));
    parts.SetText("GoldRate/Value", engine::Format("{0:N0}", patrol.PerHour(rewards::NewCurrency::Gold)));
    parts.SetText("ExpRate/Value", engine::Format("{0:N0}", patrol.PerHour(rewards::NewCurrency::Exp)));
    parts.Get<kit::RewardRow>("Earned").Show(patrol.GetReward());
    parts.Get<engine::Button>("Claim").SetInteractable(!patrol.GetReward().empty());
  }

 private:
  int shownTime = 0;
};
DESCRIBE(PatrolPopUp, quickEarnPopUp, Setup, OnClaimBtnClick, OnQuickEarnBtnClick, OnQuickEarnConfirm);

}  // namespace game::chapter
