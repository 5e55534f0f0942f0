/*
 * Gives a booster for gems or for a daily video. BoosterVideoOffer shows either its button or a
 * countdown, records the use after the video and raises onWatched, but adds nothing to the stock.
 * In DialogBuyBooster that is the work of Watched, while Buy pays with gems; both close the dialog
 * when they succeed.
 */
#include "game/meta/campaign/play/booster_offer.h"

#include "game/core/time/time_texts.h"
#include "game/data/account/daily_values.h"
#include "game/data/currency/booster_data.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;

DESCRIBE(BoosterVideoOffer, onWatched, LoadButtonWatch, BuyByWatch);

void BoosterVideoOffer::LoadUI(BoosterType type) {
  boosterType = type;
  LoadButtonWatch();
}

void BoosterVideoOffer::LoadButtonWatch() {
  const kit::View parts(object);
  const bool isUsed = progress::IsBoosterVideoUsed(boosterType);
  parts.Show("Watch", !isUsed);
  parts.Show("Again", isUsed);
  if (!isUsed) return;
  kit::Countdown& again = parts.Get<kit::Countdown>("Again");
  // The inner parts are the three numbers of the time left, not the view: 1, 2 and 5 are written
  // 01:02:05.
  again.format = [](engine::TimeSpan left) {
    const auto parts = VelmUtil::ConvertSecondToFullOption(static_cast<int>(left.TotalSeconds()));
    return engine::Format("{0:00}:{1:00}:{2:00}", parts[0], parts[1], parts[2]);
  };
  // Counts to the end of the account's day and not for 24 hours from the video, so a video watched
  // late in the day is soon on offer again.
  again.For(engine::TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay(AccountDay())));
}

void BoosterVideoOffer::BuyByWatch() {
  // The use is recorded and the button swapped before listeners hear of it, so one that closes the
  // dialog at once leaves nothing undone.
  const auto watched = [this] {
    progress::UseBoosterVideo(boosterType), LoadButtonWatch(), onWatched.Raise();
  };
  services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::BuyBooster, {this, watched});
}

// Sells one booster, for gems or for the day's video.
class DialogBuyBooster : public BasePopupUI, public Takes<progress::BoosterChoice> {
 public:
  void SetUp(const progress::BoosterChoice& choice) override {
    boosterType = choice.boosterType;
    const BoosterDataSO& booster = progress::BoosterData(boosterType);
    const kit::View parts(object);
    parts.Get<engine::Image>("Goods/Icon").picture = booster.sprite;
    parts.SetText("About", Wording::Key(booster.decs));
    parts.Get<kit::PriceButton>("Buy").SetPrice(RewardItem::Gem, booster.pricex1);
    parts.SetText("Buy", engine::Format("x{0}", booster.pricex1));
    parts.Get<BoosterVideoOffer>("Video").LoadUI(boosterType);
  }

  void Buy() {
    if (!IsOpen()) return;
    // A refused purchase leaves this dialog open and asks whether to go to the shop for gems.
    if (progress::BuyBooster(boosterType)) return ClosePopup();
    const auto openShop = [] { CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{}); };
    CanvasPopup::instance()->ShowDialogConfirm(Wording::Key("booster-buy-more"),
                                               Wording::Key("booster-get-gems"), {this, openShop});
  }

  // The booster is added here because the offer only reports that the video was watched. Any other
  // listener of onWatched has to do the same.
  void Watched() {
    BoosterDataSystem::ChangeBoosterNumber(boosterType, 1);
    ClosePopup();
  }

 private:
  BoosterType boosterType = BoosterType::Power;
};
DESCRIBE(DialogBuyBooster, Buy, Watched);

}  // namespace game::campaign
