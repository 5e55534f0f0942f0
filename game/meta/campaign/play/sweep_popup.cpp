// "selectPlayOptionPopUp": one sweep of the level and difficulty that GameManager holds. It is made when the
// popup opens; the flight and the rewards are only shown. A video adds gold.
#include "engine/tween/tween.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/rewards/arrivals.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"

namespace game::campaign {

// Goes from the flight to the rewards, reached by its end or by a skip, then to collecting, with
// or without the video's bonus. listReward is what the steps share: filled on opening, emptied on
// closing.
class SelectPlayOptionPopUp : public PopUpBase {
 public:
  Ref<PopUpBase> rewardAutoPlayPopUp;  // lies over the flight once that has ended

  void Opened() override { AutoPlayImmediate(); }

  void AutoPlayImmediate() {
    const GameManager& game = *GameManager::Instance();
    // Made before anything moves, so the result is settled however early the player skips.
    listReward = progress::Sweep::Make(game.LevelPlay, game.trialModePlay);
    ShowShipOn(Parts().Get<engine::Skeleton>("Hull"), game.ShipUsingIndex());
    backLock = BackSystem::Instance()->lock.Ask();
    Raid().Play("start");
    flight = engine::Tween(this)
                 .Roll(0.f, 1, Raid().Length("start"),
                       [this](float way) { Parts().Get<kit::ProgressBar>("Way").SetShare(way); })
                 .OnEnd(this, &SelectPlayOptionPopUp::OnSkipAutoPlayBtnClick);
  }

  void OnSkipAutoPlayBtnClick() {
    flight.End();
    backLock.End();
    const kit::View parts = Parts();
    parts.Get<kit::ProgressBar>("Way").SetShare(1);
    parts.Show("Skip", false);
    Raid().speed = 100;  // to its end at once
    Raid().Play("start");
    rewardAutoPlayPopUp->OpenPopupWithoutPushStack(28, 0.5f);
    ShowGold(Gold());
    parts.Get<kit::RewardRow>("Rewards").FadeIn();
    const int bonus = progress::Sweep::GetDoubleGold(Gold());
    // The mark appears only when the bonus is exactly five times the gold: 200 with a bonus of
    // 1000 reads "+1,000(x5)", other bonuses show just the number.
    parts.SetText("Bonus/Text",
                  engine::Format("+{0:N0}{1} <size=34><sprite=0>", bonus, bonus == 5 * Gold() ? "(x5)" : ""));
  }

  void OnDoubleRewardBtnClick() {
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::DoubleGold,
                                                   {this, &SelectPlayOptionPopUp::AddBonus});
  }

  void OnCollectBtnClick() { ClosePopup(); }

  void ClosePopup() override {
    flight.End();
    backLock.End();
    // Emptying the list makes a second close show nothing and tells a late AddBonus() that it is
    // over.
    const rewards::Rewards earned = std::exchange(listReward, {});
    PopUpBase::ClosePopup();
    if (earned.empty()) return;
    kit::ClaimFlow::Show({.title = engine::Wording::Key("sweep-reward"), .rewards = earned});
  }

 private:
  kit::View Parts() const { return object; }
  engine::Skeleton& Raid() const { return Parts().Get<engine::Skeleton>("Raid"); }
  // Relies on a list that is not empty and has the gold first. As a reference it also lets
  // AddBonus() raise the amount in place.
  int& Gold() { return listReward.front().amount; }

  void ShowGold(int gold) {
    // Works on a copy, so the numbers passing by during the count never reach the real rewards.
    rewards::Rewards shown = listReward;
    shown.front().amount = gold;
    Parts().Get<kit::RewardRow>("Rewards").Show(shown);
  }

  void AddBonus() {
    // A video that ends after the popup has closed finds the list empty and adds nothing.
    if (listReward.empty()) return;
    const int old = Gold(), bonus = progress::Sweep::GetDoubleGold(old);
    // The bonus is granted here, before the count; the tween only shows it. With 200 and a bonus
    // of 1000 the row runs from 200 to 1200, and the closing window lists 1200.
    rewards::Claim({{RewardItem::Gold, bonus}}, ConsumeGemPos::NONE, {this, &rewards::Arrivals::Add});
    Gold() += bonus;
    // Keeps the player from collecting or starting another video during the count, which closes
    // the popup itself.
    mainCG->interactable = false;
    flight = engine::Tween(this)
                 .Roll(old, Gold(), 1, &SelectPlayOptionPopUp::ShowGold)
                 .OnEnd(this, &SelectPlayOptionPopUp::CollectWithBonus);
  }

  void CollectWithBonus() {
    Parts().Show("Bonus", false);
    OnCollectBtnClick();
  }

  rewards::Rewards listReward;
  engine::RunningTween flight;
  engine::Token backLock;
};
DESCRIBE(SelectPlayOptionPopUp, rewardAutoPlayPopUp, OnSkipAutoPlayBtnClick, OnDoubleRewardBtnClick,
         OnCollectBtnClick);

}  // namespace game::campaign
