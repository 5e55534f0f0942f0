// The online rewards' dialog: today's time on a bar, and a row for each tier.
#include "engine/tween/tween.h"
#include "game/meta/shop/free/day_widgets.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/shop/free/online_reward_time_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/notices/toasts.h"

namespace game::shop {

// The manager owns the time and the claims, and the dialog redraws on its `changed`. Claiming and
// paying are static and tied to the manager, so they need nothing from the dialog.
class DialogOnlineReward : public BasePopupUI {
 public:
  void Opened() override {
    Online().changed.RemoveOwner(this);
    Online().changed.Add(this, &DialogOnlineReward::Refresh);
    CountToRefresh(Parts().Get<kit::Countdown>("Refresh"));
    // Set before Refresh runs, which measures the bar's steps from it.
    openedAt = Online().secondsOnlineTime;
    engine::Tween(this).Roll(0.f, Online().GetProgress(), 0.2f, &DialogOnlineReward::FillBar).InRealTime();
    Parts().Get<kit::List>("Tiers").Show(Manager::onlineTimeConfigs.size(),
                                         {this, &DialogOnlineReward::Fill});
    Refresh();
  }
  void onListnerRech24hEvent() { CloseByBackSystem(); }

 private:
  using Manager = OnlineRewardTimeManager;
  using Way = Manager::Way;
  using State = kit::ClaimButton::State;

  static Manager& Online() { return *Manager::Instance(); }
  kit::View Parts() const { return object; }

  void FillBar(float share) { Parts().Get<kit::ProgressBar>("TimeLine").SetShare(share); }
  void Refresh() {
    // The listener stays registered after closing, so changes can arrive while the dialog is off.
    if (!On()) return;
    const int seconds = Online().secondsOnlineTime;
    Parts().SetText("Banner/Headline", engine::Wording::Key("dialog-onlinereward-txt-onlinetime",
                                                            engine::Format("{0:00}", seconds / 60),
                                                            engine::Format("{0:00}", seconds % 60)));
    // The bar moves on every third second since the opening: opened at 100, it is set at 103 and
    // 106. The opening second itself is left out, so that the Refresh in Opened does not cut short
    // the bar's first roll.
    if (seconds != openedAt && (seconds - openedAt) % 3 == 0) FillBar(Online().GetProgress());
    Parts().Get<kit::List>("Tiers").Refresh();
  }
  void Fill(kit::View row, int tier) {
    const OnlineTimeConfig& config = Manager::onlineTimeConfigs[tier];
    // Claimed is asked first, as a claimed tier has also been reached and would otherwise be
    // offered again.
    const auto stateOf = [tier](Way way) {
      if (Online().IsClaimed(tier, way)) return State::Claimed;
      return Online().IsReached(tier) ? State::Claim : State::NotYet;
    };
    const State free = stateOf(Way::Normal), video = stateOf(Way::Video);
    // The card follows the free reward until that is claimed, and from then on the one for the
    // video.
    row.SetPicture({}, kit::ClaimButton::CardFor(free == State::Claimed ? video : free));
    row.SetText("Target",
                engine::Format("{0:00}:{1:00}", config.targetSeconds / 60, config.targetSeconds % 60));
    // A tier with an amount of 0 marks the end of the list: its reward parts are hidden, "End"
    // shows instead, and the rest of the method is skipped.
    const bool pays = config.reward.amount > 0;
    // For a paying tier this shows everything at first. The lines further down hide what does not
    // fit its state.
    for (const char* part : {"Free", "Action", "Extra", "Watch", "Done"}) row.Show(part, pays);
    row.Show("End", !pays);
    row.Show("Locked", pays && free == State::NotYet);
    if (!pays) return row.SetPicture({}, "kit/card_done");
    row.Get<kit::ItemInfoIcon>("Free").Set(config.reward);
    row.Get<kit::ItemInfoIcon>("Extra").Set(config.rewardVideo);
    row.Show("Action", free != State::NotYet);
    row.Get<kit::ClaimButton>("Action").Set(free);
    row.Show("Watch", video == State::Claim);
    row.Show("Done", video == State::Claimed);
    row.OnClick("Action/Claim", {this, [tier] { Claim(tier, Way::Normal); }});
    row.OnWatch("Watch", {this, [tier] { Watch(tier); }});
  }
  static void Watch(int tier) {
    // The callback belongs to the manager and not to the dialog, so the reward is paid even if the
    // dialog has closed during the video.
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::OnlineReward,
                                                   {&Online(), [tier] { Pay(tier, Way::Video); }});
  }
  static void Claim(int tier, Way way) {
    if (Online().CanClaim(tier, way)) Pay(tier, way);
  }
  // A watched video pays, also if the next day has begun meanwhile.
  static void Pay(int tier, Way way) {
    // Checked again when the reward is taken. If a new day has begun, the tier may not be
    // claimable yet, and marking it would use up the new day's claim.
    const auto mark = [=] {
      if (Online().CanClaim(tier, way)) Online().MarkClaimed(tier, way);
    };
    kit::ClaimFlow::Claim({.rewards = Manager::Draw(tier, way),
                           .reason = ConsumeGemPos::ONLINE_REWARD,
                           .taken = {&Online(), mark}});
  }

  int openedAt = 0;  // in seconds online
};
DESCRIBE(DialogOnlineReward, onListnerRech24hEvent);

}  // namespace game::shop
