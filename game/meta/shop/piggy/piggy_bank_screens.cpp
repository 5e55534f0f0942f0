// The piggy bank's offer dialog, and its widget on the fleet's home.
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/properties.h"
#include "game/fx/sound_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/piggy/piggy_bank_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/base_popup.h"

namespace game::shop {

// Shows how far the current tier is filled. Its values are read from the bank when the dialog
// opens and are not followed afterwards.
class DialogPiggyBank : public BasePopupUI {
 public:
  void Opened() override { Run(Fill()); }

  // Closes without waiting for the purchase. The widget below learns of a sale through the
  // purchase event.
  void Buy() {
    ClosePopup();
    PiggyBankManager::BuyPiggy(PiggyBankManager::GetConfig().sku);
  }

 private:
  static constexpr float kBarWidth = 542, kMarkerY = 41.5f;

  engine::Routine Fill() {
    const PiggyPack& tier = PiggyBankManager::GetConfig();
    const int gems = PiggyBankManager::currGem();
    // The share counts from the tier's minimum, not from zero: 2,500 gems in a tier from 1,000 to
    // 3,000 give 1,500 / 2,000, or 0.75. The two limits must differ.
    const float share =
        static_cast<float>(gems - tier.gemMin) / static_cast<float>(tier.gemMax - tier.gemMin);
    const kit::View parts(object);
    InAppManager::GetPrice(parts.Get<engine::Label>("Buy"), tier.sku);
    parts.SetText("Least", engine::Format("{0:N0}", tier.gemMin));
    parts.SetText("Most", engine::Format("{0:N0}", tier.gemMax));
    // The index starts at 0 and the pictures at 1, so index 0 shows "tier1".
    parts.SetPicture("Pig", "piggy_bank/tier" + std::to_string(PiggyBankManager::pigIndex() + 1));
    // Both start at the tier's minimum before the wait, so the final values don't flash up ahead
    // of the roll.
    ShowShare(0);
    ShowGems(tier.gemMin);
    co_await engine::RealSeconds(0.15f);
    // A full bar takes one second.
    engine::Tween(this).Roll(0.f, share, share, &DialogPiggyBank::ShowShare).InRealTime();
    // Runs as long as the bar's roll, so the number and the bar arrive together. A share of 0.75
    // takes 0.75 seconds.
    engine::Tween(this).Roll(tier.gemMin, gems, share, &DialogPiggyBank::ShowGems).InRealTime();
  }
  void ShowShare(float share) {
    kit::View(object).Get<kit::ProgressBar>("Bar").SetShare(share);
    // The marker travels with the end of the bar: half full puts it at x 271.
    engine::kAnchored.set(kit::View(object).Get<engine::Frame>("Marker"), {share * kBarWidth, kMarkerY});
  }
  void ShowGems(int gems) { kit::View(object).SetText("Marker", engine::Format("<sprite=1> {0:N0}", gems)); }
};
DESCRIBE(DialogPiggyBank, Buy);

// Shows the gems saved so far and whether the pig is full. New gems are counted up once, and at
// other times the present state appears directly.
class PggyEarnCrystalUI : public engine::Component {
 public:
  Ref<engine::Skeleton> skePiggy;
  Ref<engine::Label> labelPiggyGem;
  Ref<engine::SceneObject> gobComplete;

  void Created() override {
    InAppManager::Events().handleBuyPack.Add(this, &PggyEarnCrystalUI::ListnerBuyPiggyPack);
  }
  void Enabled() override {
    PiggyBankManager& bank = *PiggyBankManager::Instance();
    // Reads and clears the flag in one step, so the count-up plays on one showing and not again on
    // the next.
    if (!std::exchange(bank.isFlagShowAnimPiggyEarn, false)) return ShowGemPiggy();
    // Starts from the old number, which CountUp then raises to the present one.
    Write(bank.lastGem);
    if (bank.lastGem > 0) {
      skePiggy->Play("action");
      skePiggy->Queue("idle", {.loop = true});
    }
    Run(CountUp());
  }

  void ShowGemPiggy() { Show(PiggyBankManager::currGem(), PiggyBankManager::isPiggyBankFull()); }
  // The bank moves on to its next tier only after this event.
  void ListnerBuyPiggyPack(ShopID sku) {
    // The comparison needs piggy1 to piggy4 to stay next to each other in ShopID. The next tier's
    // minimum is shown because the current values still belong to the pig just sold.
    if (sku >= ShopID::piggy1 && sku <= ShopID::piggy4) Show(PiggyBankManager::GetNextConfig().gemMin, false);
  }

 private:
  // The number is driven by UpdateLastGem through Write, with ShowGemPiggy to set the final state.
  // The four clinks, 0.8 seconds in all, run on their own timing.
  engine::Routine CountUp() {
    co_await engine::RealSeconds(0.5f);
    PiggyBankManager::Instance()->UpdateLastGem({this, &PggyEarnCrystalUI::Write},
                                                {this, &PggyEarnCrystalUI::ShowGemPiggy});
    for (int clink = 0; clink < 4; ++clink) {
      SoundManager::PlaySound("eGem");
      co_await engine::RealSeconds(0.2f);
    }
  }
  // Label, mark and animation are set together here, so they can't disagree about a full pig.
  void Show(int gems, bool isFull) {
    Write(gems);
    gobComplete->SetActive(isFull);
    skePiggy->Play(isFull ? "full" : "idle", {.loop = true});
  }
  void Write(int gems) { labelPiggyGem->SetText(engine::Format("<sprite=1>{0:N0}", gems)); }
};
DESCRIBE(PggyEarnCrystalUI, skePiggy, labelPiggyGem, gobComplete, ShowGemPiggy);

// The widget takes the place of the button's still icon and caption.
static const home::AtMoment piggyOnHome(home::Moment::Opened, [](home::Hub& hub) {
  constexpr int kPiggyFrom = 9;
  // Below 9 this returns before touching the button, which keeps its still icon and caption.
  if (progress::LevelDataRuntime::GetLevelPassNormal() < kPiggyFrom) return;
  engine::SceneObject& button = kit::View(hub.Owner().object).Find("PiggyBank");
  for (const char* part : {"Icon", "Text"}) kit::View(&button).Show(part, false);
  engine::Clone(*engine::TemplateRef("shop/piggy_widget"), {.parent = &button});
  hub.ShowButton(home::Entry::PiggyBank, true);
});

}  // namespace game::shop
