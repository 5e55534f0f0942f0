// The daily gift's calendar. Today's gift is claimed as it is, or twice over after a video.
#include "engine/ui/scroll_view.h"
#include "game/net/session/ask_until_told.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/rewards/reward_draws.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/base_popup.h"

namespace game::liveops {

// "daily/gift_day": it only shows.
class EachDayGift : public engine::Component {
 public:
  void InIt(int day, const rewards::RewardBonus& gift) const {
    Parts().SetText("Day", engine::Wording::Key("daily-gift-day", day));
    kit::ItemInfoIcon& icon = Parts().Get<kit::ItemInfoIcon>();
    icon.Set(gift);
    icon.FadeIn();
  }
  void SetSelectedImg(const std::string& picture) const { Parts().SetPicture("", picture); }
  void Select(bool on) const { Parts().Show("Rays", on); }
  void Claimed(bool on) const { Parts().Show("Claimed", on); }

 private:
  kit::View Parts() const { return object; }
};
DESCRIBE(EachDayGift);

// Start makes the cells once, and ShowToday repaints them from the manager's state, both at the
// start and whenever Told is raised. The plain claim and the doubled one meet in Claim, which
// differs by the factor and by whether the server must be heard.
class DailyGiftController : public BasePopupUI {
 public:
  engine::TemplateRef dayLook;
  std::array<std::string, 2> onOff;  // the cards of a past day and of today

  void Start() override {
    // Days count from one and gifts from zero, hence the day - 1 below. ShowToday relies on the
    // cells being made in this order.
    for (int day = 1; day <= std::ssize(DailyGiftManager::Gifts()); ++day) {
      engine::SceneObject& made = Clone(*dayLook, {.parent = &Parts().Find("Days")});
      made.name = engine::Name("Day" + std::to_string(day));
      made.Get<EachDayGift>()->InIt(day, DailyGiftManager::Gifts()[day - 1]);
    }
    object->SetIndex(-1);
    DailyGiftManager::Told().Add(this, &DailyGiftController::ShowToday);  // midnight may pass
    // At -1 the day is not known yet, so nothing is painted and the server is asked. The handler
    // for Told has to be in place before that.
    if (DailyGiftManager::Get().daysLoginAfterDailyGift == -1)
      AskUntilTold(protocol::ReadDailyGift{});
    else
      ShowToday();
  }

  void ClaimDailyGift() { Claim(1); }
  void ClaimX2DailyGift() {
    if (!kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear)) return;  // no video in vain
    // The doubled claim runs from the video's callback, not from the click.
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::DailyGiftx2,
                                                   {this, [this] { Claim(2); }});
  }

 private:
  kit::View Parts() const { return object; }

  void ShowToday() {
    const DailyGiftManager& state = DailyGiftManager::Get();
    const int today = state.daysLoginAfterDailyGift;
    for (int day = 0; engine::SceneObject * made : Parts().Find("Days").Children()) {
      // The day is raised inside the first declarator, so the second one already sees the new
      // value. If today is 3 and its gift is received, days 1 to 3 are claimed.
      const bool isToday = ++day == today, isClaimed = day < today || (isToday && state.isReceived);
      const EachDayGift& cell = *made->Get<EachDayGift>();
      // The flag serves as index: with today at 3, days 1 and 2 take onOff[0], day 3 takes
      // onOff[1], and later days the plain card.
      cell.SetSelectedImg(day > today ? "kit/card" : onOff[isToday]);
      cell.Select(isToday && !isClaimed);
      cell.Claimed(isClaimed);
    }
    if (today > 13) Parts().Get<engine::ScrollView>().ScrollTo({0, 1000}, true);

    const std::optional<rewards::RewardBonus> gift = state.Waiting();
    Parts().Show("Offline", false);
    Parts().Show("Claim", gift.has_value());
    Parts().Show("Double", gift && DailyGiftManager::CanDouble(*gift));
    Parts().Show("NextDay", state.isReceived);
    // The way out is hidden while a gift waits, so the player leaves by claiming.
    Parts().Show("Close", !gift);
  }

  void Claim(int times) {
    // Asked again here, since a video may lie between the click and this call. If the gift is gone
    // by then, nothing is paid.
    const std::optional<rewards::RewardBonus> gift = DailyGiftManager::Get().Waiting();
    if (!gift) return;
    const bool isGems = gift->rewardItem == RewardItem::Gem;
    CloseByBackSystem();  // also if the claim is refused: there is no close button while a gift waits
    using enum kit::ClaimFlow::Server;
    // The factor applies to the amount: a gift of 50 pays 100 after a video. The gift is marked as
    // received from the taken callback, not before.
    kit::ClaimFlow::Claim({.rewards = {{rewards::GetRewardItem(gift->rewardItem), gift->amount * times}},
                           .reason = isGems ? ConsumeGemPos::DAILY_GIFT_REWARD : ConsumeGemPos::NONE,
                           .server = times == 1 ? MustHear : NotNeeded,  // a watched video pays on any line
                           .taken = {this, [] { DailyGiftManager::Get().MarkAsReceived(); }}});
  }
};
DESCRIBE(DailyGiftController, dayLook, onOff, ClaimDailyGift, ClaimX2DailyGift);

}  // namespace game::liveops
