// The offer to revive a ship that has died in a stage, assets/templates/results/save_me.json: free the first
// time on a device, and once in each stage for a video, gems or an item. The battle stands still meanwhile.
#include "engine/file/preferences.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "game/app/back_system.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/widgets/progress.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// ShowSaveMeUI() stops time and starts the countdown; from there the offer ends in Revive() or in
// ShowLose(). Both go through Hide(), which clears isShown, and both do nothing once it is clear,
// so an offer has one outcome even if a video's callback comes late.
class GameplaySaveMeUI : public engine::Component, public ISaveMeOffer {
 public:
  static constexpr float kLeadIn = 0.5f, kSeconds = 7;

  Ref<engine::Image> countDownImg;
  Ref<kit::ProgressBar> slider;  // how far the stage has come
  Ref<Label> countDownTxt, crystalSaveMeTxt, percentHpAdSaveMetxt, reviveItemSaveMeTxt;
  Ref<SceneObject> btnSaveMeAd, btnSaveMeCrystal, btnSaveMeFree, btnSaveMeCurr;

  void Start() override {
    engine::Objects().FindFirst<GameplayUiManagerBase>()->saveMeUI = this;
    services::AdsManager::Instance();  // a video is to be loaded by the time the ship dies
    percentHpAdSaveMetxt->SetText("<color=green>+" +
                                  engine::Texts::Of("percent", progress::SaveMe::PercentByVideo(Level())));
    // The object stays active but unseen, ready for the HUD to call.
    Hide();
  }

  void ShowSaveMeUI() override {
    // Without an offer the defeat follows at once.
    if (!IsOffered()) return GameEventManager::TriggerEvent(KtCommonDatas::ShowLose);
    isShown = true;
    // The popups already open are the base line; one more than these counts as lying over the
    // offer and holds the countdown.
    popupsBelow = BackSystem::Instance()->getPopupAliveCount();
    still = engine::Time().scale.Ask(0);
    GameEventManager::TriggerEvent(EventString::PausedGameplay);
    UIExtension::ShowCanvas(Get<FadeGroup>(), 0.5f);

    // A device without the entry counts as not having used its free revival.
    const bool isFree = engine::Prefs().Int(progress::SaveMe::kFreeOneUsed, 0) == 0;
    btnSaveMeFree->SetActive(isFree);
    btnSaveMeAd->SetActive(!isFree);
    // The item and the gems share one place: whoever owns a revive item is not offered the gem
    // price.
    btnSaveMeCurr->SetActive(!isFree && ReviveItems() > 0);
    btnSaveMeCrystal->SetActive(!isFree && ReviveItems() <= 0);
    crystalSaveMeTxt->SetText(engine::Format("{0:N0} <sprite=3>", ProcessSaveMeCrystal()));
    reviveItemSaveMeTxt->SetText(engine::Format("{0}/1", ReviveItems()));
    // Counted when shown, whether or not the player pays. The free offer is not counted, so a paid
    // one can still follow in the same stage.
    if (!isFree) saveMeTimes = 1;
    // Early stages still show a fifth of the bar: turn 2 of 20 would be 0.1 and is drawn as 0.2.
    slider->SetShare(std::clamp(StageShare(), 0.2f, 1.f));
    cor = Run(CountDown());
  }

  void ResetToDefault() {
    countDownImg->SetFilled(1);
    countDownTxt->SetText("10");
  }

  void Hide() override {
    isShown = false;
    cor.Stop();
    paying.Stop();
    // Gives up the hold on the clock that ShowSaveMeUI() took; without this the battle would stand
    // still after a revival.
    still.End();
    UIExtension::HideImmedialyCanvas(Get<FadeGroup>());
  }

  static int ProcessSaveMeCrystal() { return progress::SaveMe::GemPrice(Level()); }

  void SaveMeFree() {
    if (!isShown) return;
    // Marked when it is taken, not when it is shown, so a free revival that was let go is offered
    // again.
    engine::Prefs().Set(progress::SaveMe::kFreeOneUsed, 1);
    Revive(1);
  }

  void SaveMeByAd() {
    if (!CanPay()) return;
    // Fixed when the button is pressed: 50 percent becomes a share of 0.5.
    const float share = static_cast<float>(progress::SaveMe::PercentByVideo(Level())) / 100;
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::SaveMe,
                                                   {this, [this, share] { Revive(share); }});
  }

  void SaveMeByCrystal() {
    // A routine, since the login may have to be waited for. While it runs the countdown stands and
    // CanPay() refuses a second payment.
    if (CanPay()) paying = Run(PayGems());
  }

  void SaveMeByCurrency() {
    if (!CanPay()) return;
    if (ReviveItems() < 1) return ToastManager::Refuse(engine::Texts::Of("result-no-revive-item"));
    // Paid right before the revival, with no wait between in which the offer could end.
    CurrencyDataSystem::ChangeCurrency(RewardItem::ReviveItem, -1);
    Revive(1);
  }

  void ShowLose() {
    if (!isShown) return;
    Hide();
    GameEventManager::TriggerEvent(KtCommonDatas::ShowLose);
  }

 private:
  static int Level() { return GameManager::Instance()->LevelPlay; }
  static int ReviveItems() { return CurrencyDataSystem::GetCurrency(RewardItem::ReviveItem); }

  static float StageShare() {
    // Half a bar stands for a stage whose turns cannot be counted. Otherwise turn 3 of 12 gives
    // 0.25; the casts keep the division from being a whole number.
    const EnemyManager& enemies = *EnemyManager::Instance();
    if (GameManager::Instance()->modePlay == GamePlayMode::Survivor1HP || !enemies.levelDataCurrent)
      return 0.5f;
    return static_cast<float>(enemies.GetTurnCurrentIndex()) /
           static_cast<float>(enemies.levelDataCurrent->turns.size());
  }

  // The login is waited for, a video or the shop lies over the offer, or the player has left the game.
  bool IsChoicePending() const {
    return engine::Input::Get().IsAway() || paying.Running() ||
           services::AdsManager::Instance()->ShowingAd() ||
           BackSystem::Instance()->getPopupAliveCount() > popupsBelow;
  }

  bool IsOffered() const {
    const GamePlayMode mode = GameManager::Instance()->modePlay;
    // Too early means turn index 0 or 1. Boss and one-health stages are exempt and get the offer
    // from the start.
    const bool isEarly = EnemyManager::Instance()->GetTurnCurrentIndex() <= 1 &&
                         mode != GamePlayMode::BossMode && mode != GamePlayMode::Survivor1HP;
    return WebSocketManager::Get().IsLogined() && !isEarly && saveMeTimes == 0;
  }

  // The order matters: RequireOnline() is reached only for a visible offer with nothing else
  // pending.
  bool CanPay() const { return isShown && !IsChoicePending() && RequireOnline(); }

  engine::Routine PayGems() {
    while (!WebSocketManager::Get().IsLogined()) {
      // Gives up as soon as the connection is refused, which lets the countdown go on.
      if (!RequireOnline()) co_return;
      co_await engine::NextTick();
    }
    if (CurrencyDataSystem::Gem() < ProcessSaveMeCrystal()) {
      // The offer stays open beneath the shop, and the player can press again after buying.
      CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
      co_return;
    }
    CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -ProcessSaveMeCrystal(), ConsumeGemPos::BUY_SAVE_ME);
    Revive(1);
  }

  engine::Routine CountDown() {
    ResetToDefault();
    {
      // Held for the block, so clicks count again when the lead-in is over.
      const engine::Token noClicks = PreventClick().Ask();  // the thumb still steers
      // Real seconds, because the game clock is stopped by now.
      co_await engine::RealSeconds(kLeadIn);
    }
    for (float left = kSeconds; left > 0;) {
      // Starts at 6 and shows 0 throughout the last second: 0.4 left rounds up to 1, less 1.
      countDownTxt->SetText(std::to_string(static_cast<int>(std::ceil(left)) - 1));
      countDownImg->SetFilled(left / kSeconds);
      co_await engine::NextTick();
      if (!IsChoicePending()) left -= engine::Clock::kTick;  // real time may have leapt ahead
    }
    ShowLose();
    GameEventManager::TriggerEvent(EventString::PausedGameplay);
  }

  void Revive(float shareOfHealth) {
    if (!isShown) return;
    // Comes first: time must run again before the battle is told to resume and the ship is
    // revived.
    Hide();
    GameEventManager::TriggerEvent(KtCommonDatas::HideSaveMeUI);
    GameEventManager::TriggerEvent(EventString::ResumedGameplay);
    ShipPowers()->Revival(shareOfHealth);
  }

  int saveMeTimes = 0;  // paid offers in this stage
  int popupsBelow = 0;
  bool isShown = false;
  engine::RunningRoutine cor, paying;
  engine::Token still;
};

DESCRIBE(GameplaySaveMeUI, countDownImg, slider, countDownTxt, crystalSaveMeTxt, percentHpAdSaveMetxt,
         reviveItemSaveMeTxt, btnSaveMeAd, btnSaveMeCrystal, btnSaveMeFree, btnSaveMeCurr, SaveMeFree,
         SaveMeByAd, SaveMeByCrystal, SaveMeByCurrency, ShowLose);

}  // namespace game
