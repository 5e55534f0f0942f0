// A row of the seven-day login. Today is claimed by a button, a day that was missed after a video.
#include "game/services/ads/ads_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"

namespace game::liveops {

// Shows one day of the seven-day login and lets the player claim it. Setup paints the row from the
// state the manager gives for its day, at the start, when Told is raised and after a successful
// claim. Both buttons check the server first and end in Claim, the second by way of a video.
class Each7DayLogin : public engine::Component {
 public:
  int day = 1;
  engine::TemplateRef rewardLook;
  float scale = 0.65f;  // of a reward

  void Start() override {
    Parts().SetText("Day", engine::Wording::Key("daily-day", day));
    Setup();
    DailyGiftManager::Told().Add(this, &Each7DayLogin::Setup);  // midnight may pass
    for (const rewards::NewReward& reward : DailyGiftManager::LoginRewards(day)) {
      auto& icon = *Clone(*rewardLook, {.parent = &Parts().Find("Rewards")}).Get<kit::ItemInfoIcon>();
      icon.Set(reward);
      icon.object->SetScale(scale);
      icon.SetTextScale(1.4f);
    }
  }
  void Setup() {
    using enum DailyGiftManager::LoginDay;
    const auto state = DailyGiftManager::Get().StateOf(day);
    Parts().Show("Locked", state == Locked);
    Parts().Show("Claimed", state == Claimed);
    Parts().Show("Claim", state == Today);
    Parts().Show("Watch", state == Missed);
    // A missed day keeps the plain card, as a locked one does; its Watch button marks the
    // difference.
    Parts().SetPicture("", state == Today     ? "kit/card_ready"
                           : state == Claimed ? "kit/card_done"
                                              : "kit/card");
  }
  void OnClaimBtnClick() {
    if (IsServerListening()) Claim();
  }
  void OnClaimAdBtnClick() {
    // Checked before the video, so that nobody watches one for a claim that cannot be sent.
    if (!IsServerListening()) return;
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::Login7Days,
                                                   {this, &Each7DayLogin::Claim});
  }

 private:
  kit::View Parts() const { return object; }
  void Claim() {
    // The row is repainted when the manager accepts the claim; a refused one leaves it as it is.
    if (DailyGiftManager::Get().Claim7DayLogin(day)) Setup();
  }
  static bool IsServerListening() {  // the player is told if not
    return static_cast<bool>(kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear));
  }
};
DESCRIBE(Each7DayLogin, day, rewardLook, scale, Setup, OnClaimBtnClick, OnClaimAdBtnClick);

}  // namespace game::liveops
