// "campaign/daily_tab": a page of side modes, and the shop for challenge coins.
#include "game/app/loading.h"
#include "game/core/time/time_texts.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/net/login/login.h"
#include "game/net/session/reports.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;
using progress::DailyChallengeMode;
using progress::Enumly;
namespace Challenges = progress::DailyChallengeManager;

namespace {

// Runs the tab of side modes and the coin shop. The header, the mode rows and the shop derive from
// ChallengeView, which calls their Write when they appear and when the challenges or currencies
// change, so they draw from shared state and keep little of their own. A row opens its dialog only
// after HasTodaysChallenges, which reports being offline if the day's data isn't there. Modes
// without a dialog start at ButtonEnterMode, which takes the energy and loads the scene itself.
bool HasTodaysChallenges() {
  if (!Challenges::ReadyToGetData()) SayOffline();
  return Challenges::ReadyToGetData();
}

}  // namespace

class DailyChallengeSelectScene : public engine::Component {
 public:
  void Start() override { kit::View(object).Get<kit::Tabs>("Tabs").Choose(0); }
};
DESCRIBE(DailyChallengeSelectScene);

// A part of the tab that is written when it appears, and whenever the day's state changes.
class ChallengeView : public engine::Component {
 public:
  void Created() override {
    for (engine::Event<>* event : {&Challenges::Changed(), &CurrencyDataSystem::OnCurrencyChange()}) {
      event->Add(this, [this] {
        // A hidden part skips the change, as Enabled writes it anew when it appears again.
        if (On()) Write(object);
      });
    }
  }
  void Enabled() override { Write(object); }

 protected:
  virtual void Write(kit::View parts) = 0;
  void WriteOwn() { Write(object); }
};

class DCTabController : public ChallengeView {
 public:
  void Start() override { Every(1, &DCTabController::WriteOwn); }

 private:
  void Write(kit::View parts) override {
    // The countdown also shows offline if the day's data is there; with neither, the line says
    // that there is no connection.
    parts.SetText("Reset", Login::Get().IsOnline() || Challenges::ReadyToGetData()
                               ? Wording::Key("dc-reset", TimeExtension::GetHMToEndDay(Reports::Today()))
                               : Wording::Key("kit-no-connection"));
    parts.SetText("Buff", Challenges::GetDailyBuffString());
    parts.SetText("Debuff", Challenges::GetDailyDebuffString());
  }
};
DESCRIBE(DCTabController);

// The row of Survival or Protect.
class EachModeDc : public ChallengeView {
 public:
  DailyChallengeMode mode = DailyChallengeMode::Survival1Hp;

  void OnPlayBtnClick() { Open("ShowPlaySurvival", "ShowPlayProtected"); }
  void OnChestBtnClick() {
    // Hidden at the touch; the next Write brings it back if a reward is still unclaimed.
    kit::View(object).Get<kit::Badge>("Badge").Show(false);
    Open("ShowSurvivalRewardPopUp", "ShowProtectedRewardPopUp");
  }

 private:
  void Write(kit::View parts) override {
    parts.Get<kit::Badge>("Badge").Show(Challenges::HasRewardToClaim(mode));
  }

  void Open(const char* forSurvival, const char* forProtect) const {
    // This relies on the order of DailyChallengeMode: modes after Protect have no dialog here, so
    // they leave before HasTodaysChallenges could show a message.
    if (mode > DailyChallengeMode::Protect || !HasTodaysChallenges()) return;
    CanvasPopup::instance()->Show(mode == DailyChallengeMode::Protect ? forProtect : forSurvival);
  }
};
DESCRIBE(EachModeDc, mode, OnPlayBtnClick, OnChestBtnClick);

// Starts a mode that has no dialog.
class ButtonEnterMode : public engine::Component {
 public:
  int energyRequired = 3;
  GamePlayMode gamePlayMode = GamePlayMode::Campaign;
  SceneName sceneName = SceneName::NEW_Gameplay;

  void EnterGameMode() {
    // A refused start leaves hasEntered false, so the button can be tried again.
    if (hasEntered || !CanStartBattle(energyRequired)) return;
    hasEntered = true;
    GameManager::Instance()->modePlay = gamePlayMode;
    if (energyRequired > 0) CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, -energyRequired);
    GameManager::LastEnergyConsume() = energyRequired;  // also 0, as in StartBattle
    WaitScene::Instance()->LoadScene(sceneName, true);
  }

 private:
  bool hasEntered = false;  // a second touch while the scene loads would pay again
};
DESCRIBE(ButtonEnterMode, energyRequired, gamePlayMode, sceneName, EnterGameMode);

class ShopDcTab : public ChallengeView {
 public:
  void Start() override {
    for (kit::ItemInfoIcon* goods : object->AllBelow<kit::ItemInfoIcon>()) goods->FadeIn(0.1f);
    Every(1, &ShopDcTab::UpdateResetTxt);
  }

  void UpdateResetTxt() {
    const kit::View parts(object);
    // One reading of the day serves all three countdowns, so they can't disagree if the day
    // changes in between.
    const engine::DateTime today = Reports::Today();
    parts.SetText("Daily/Reset", Wording::Key("dc-shop-reset", TimeExtension::GetHMToEndDay(today)));
    parts.SetText("Weekly/Reset", Wording::Key("dc-shop-reset", TimeExtension::GetDHMToEndWeek(today)));
    parts.SetText("Monthly/Reset", Wording::Key("dc-shop-reset", TimeExtension::GetDHMToEndMonth(today)));
  }

 private:
  void Write(kit::View parts) override {
    parts.SetText("Coins", engine::Format("{0:N0}", Challenges::ChallengeCoin()));
    for (const Enumly period : {Enumly::Daily, Enumly::Weekly, Enumly::Monthly}) {
      // A slot's place under "Daily/Offers", "Weekly/Offers" or "Monthly/Offers" is its index in
      // Shop(period), so the layout must not hold more slots than there are offers: at() would
      // throw.
      for (int index = 0;
           engine::SceneObject * slot : parts.Find(engine::NameOf(period) + "/Offers").Children())
        WriteOffer(slot, period, index++);
    }
    UpdateResetTxt();
  }

  void WriteOffer(kit::View slot, Enumly period, int index) {
    const auto& [reward, cost] = Challenges::Shop(period).at(index);
    const bool isBought = Challenges::IsBought(period, index);
    slot.SetPicture({}, isBought ? "kit/card_done" : "kit/card");
    slot.Get<kit::ItemInfoIcon>("Goods").Set(reward);
    slot.SetText("Name", rewards::GetRewardName(reward.rewardItem));
    slot.Show("Bought", isBought);
    slot.Show("Buy", !isBought);
    slot.Get<kit::PriceButton>("Buy").SetPrice(rewards::IconOf(RewardItem::ChallengeCoin), cost,
                                               &Challenges::ChallengeCoin);
    const auto lacking = [] {
      // If the day's data isn't there, HasTodaysChallenges has already said so, and a message
      // about coins would mislead.
      if (HasTodaysChallenges()) ToastManager::Refuse(engine::Texts::Of("dc-no-coins"));
    };
    // period and index are copied into the handler, because the loop's own values are gone by the
    // time of the touch.
    slot.OnBuy("Buy", {this, [=, this] { Run(Buy(period, index)); }}, {this, lacking});
  }

  engine::Routine Buy(Enumly period, int index) {
    // An empty token means that the purchase may not begin. Otherwise the token is held until the
    // routine ends, past the server's answer and its display.
    const engine::Token claim = kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear);
    if (!claim) co_return;
    const auto bought = Challenges::BuyShop(period, index);
    co_await kit::ClaimFlow::ShowWhatComes(bought);
    if (!bought) Challenges::Fetch();  // the server knows better
  }
};
DESCRIBE(ShopDcTab, UpdateResetTxt);

}  // namespace game::campaign
