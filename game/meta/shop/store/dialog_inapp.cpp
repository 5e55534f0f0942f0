// The shop: a page of resources and a page of packs. Its sections are templates that look after themselves.
#include "engine/object/world.h"
#include "engine/platform/device.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/raise.h"
#include "engine/ui/scroll_view.h"
#include "game/app/hub.h"
#include "game/core/constants.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/meta/shop/daily_store/daily_shop_ui.h"
#include "game/meta/shop/offers/pack_carousels.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/shop/purchases.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/highlight.h"

namespace game::shop {

// Each way in, from another screen or from a tab, goes through Go and Enter, which switch the page
// and scroll to a section. shownPage holds the open page, and the scrolling helpers and the chest
// routine depend on it.
class DialogInapp : public BasePopupUI, public Takes<rewards::ShopChoice> {
 public:
  Ref<FadeGroup> cvasResource, cvasPack;
  Ref<kit::Tabs> tabs;
  Ref<Frame> rectShopGem, rectShopGold, rectShopChest;
  Ref<SceneObject> bannerNoAds, eventWinter, gobBtnRareKey;
  Ref<PackCarousel> inappStoneSalePack;
  std::string webShop;  // its address; without one there is no button

  // A touch on the open page's own tab counts too: it leads back to the gems, or to the top of the packs.
  void Start() override {
    // The order of the children is fixed: tab 0 is resources and tab 1 is packs, the same order
    // that SwitchTo uses to mark the chosen tab.
    const auto& buttons = tabs->object->Children();
    kit::View(buttons.at(0)).OnClick({}, {this, [this] { Go(Entry::Gems); }});
    kit::View(buttons.at(1)).OnClick({}, {this, [this] { Go(Entry::Packs); }});
  }
  void Opened() override { Run(kit::KeepShowingArrivals(&kit::IsFree<DialogInapp>)); }
  void SetUp(const rewards::ShopChoice& choice) override {
    eventWinter->SetActive(ships::ChestManager::Get().EventOnline());
    kit::View(object).Show("WebShop", !webShop.empty());
    // Stays off until the packs are entered through Entry::Packs.
    bannerNoAds->SetActive(false);
    ShowHome(false);
    // The number is cast directly, so tab 5 with entry 1 opens the packs page and moves the stone
    // row to its second card.
    Go(static_cast<Entry>(choice.tab), choice.entry);
  }
  // The routines are stopped before the page is left, so neither acts on a closed shop. A tutorial
  // still under way is ended here, which also takes the key button back from above the dark layer.
  void ClosePopup() override {
    teaching.Stop();
    if (Tutorials().isShopTutorialWorking()) EndTeaching();
    entering.Stop();
    if (shownPage) LeavePage();
    ShowHome(true);
    BasePopupUI::ClosePopup();
  }
  void Disabled() override {
    // Brings the home back even if the shop is switched off without ClosePopup. While the engine
    // is closing its objects the home is left alone.
    if (!engine::Objects().Closing()) ShowHome(true);
    BasePopupUI::Disabled();
  }
  void onListnerRech24hEvent() { BackSystem::Instance()->Pop(); }

  void ClickRestorePurchase() { Purchases::Instance()->RestorePurchases(); }
  void ClickShop() { engine::Device::Get().Open(webShop); }

 private:
  // The order is part of the contract with ShopChoice: a value inserted in the middle would send
  // its callers to the wrong section.
  enum class Entry { Gems, Gold, Miscellaneous, Packs, Top, StonePack, Chests };  // a ShopChoice's tab

  // The shop covers the home, which need not be drawn meanwhile.
  static void ShowHome(bool on) {
    const Ref<home::Hub> hub = home::Hub::Now();
    // Without a home hub there is nothing to hide.
    if (!hub) return;
    if (engine::Canvas* canvas = hub->Owner().object->GetAbove<engine::Canvas>())
      canvas->object->GetOrAdd<FadeGroup>().Show(on);
  }

  // Stops an entry still under way, so two quick touches don't scroll against each other.
  void Go(Entry entry, int subchild = 0) {
    entering.Stop();
    entering = Run(Enter(entry, subchild));
  }

  engine::Routine Enter(Entry entry, int subchild) {
    const engine::Token backLock = BackSystem::Instance()->lock.Ask();
    SoundManager::PlaySoundUI(GAMESTATE::SOUND_CLICK);
    // Packs and StonePack lie on the packs page, and all other entries, Top included, on the
    // resource page.
    FadeGroup& page = entry == Entry::Packs || entry == Entry::StonePack ? *cvasPack : *cvasResource;
    // Must be worked out before SwitchTo, which changes shownPage.
    const bool isSwitched = shownPage.Get() != &page;
    if (entry == Entry::Packs) bannerNoAds->SetActive(true);
    if (isSwitched) SwitchTo(page, &page == cvasResource.Get() && entry != Entry::Miscellaneous);
    if (&page == cvasResource.Get()) kit::View(page.object).Get<DailyShopUI>("DailyStore").Init();

    switch (entry) {
      case Entry::Gems:
        // Stops 100 above the section, which leaves a margin over it.
        JumpTo(TopOf(*rectShopGem) - 100);
        break;
      case Entry::Gold:
        JumpTo(TopOf(*rectShopGold));
        break;
      case Entry::Miscellaneous:
        JumpTo(TopOf(kit::View(page.object).Get<Frame>("DailyStore")));
        break;
      case Entry::Packs:
        // Reached when the packs are already open: the tab then acts as a way back to the top.
        // After a switch the page isn't scrolled.
        if (!isSwitched) GlideTo(0, 0.1f);
        break;
      case Entry::Top:
        GlideTo(0, 0.2f, engine::Ease::InBounce);
        break;
      case Entry::StonePack:
        GlideTo(480, 0.1f, engine::Ease::InBounce);
        inappStoneSalePack->MoveToStonePack(subchild);
        break;
      case Entry::Chests:
        if (Tutorials().isShopTutorialWorking()) teaching = Run(TeachChests());
        Run(StayAtChests());
        break;
    }
    // Nothing follows this wait. It keeps the routine alive, and with it backLock, for 0.4 seconds
    // after a change of page.
    if (isSwitched) co_await engine::RealSeconds(0.4f);
  }

  // Sections refresh themselves when their page is activated.
  void SwitchTo(FadeGroup& page, bool fades) {
    // Both pages are switched off first, even the one about to open, so that its activation below
    // is a real change and the sections refresh.
    for (FadeGroup* each : {cvasResource.Get(), cvasPack.Get()}) {
      UIExtension::DisAppearNow(*each);
      each->object->SetActive(false);
    }
    shownPage = &page;
    page.object->SetActive(true);
    fades ? UIExtension::Appear(page, 0.1f) : UIExtension::AppearNow(page);
    // The comparison serves as the index: 0 for resources, 1 for packs.
    tabs->Choose(&page == cvasPack.Get());
  }

  // Hides the open page at once; only the dialog around it fades out.
  void LeavePage() {
    if (shownPage.Get() == cvasResource.Get()) {
      UIExtension::DisAppearNow(*cvasResource);
    } else {
      for (PackCarousel* row : cvasPack->object->AllBelow<PackCarousel>()) row->onOut();
    }
    // Also ends StayAtChests at its next check and turns the remaining steps of a glide into
    // no-ops in JumpTo.
    shownPage = nullptr;
  }

  // Needs an open page. Each page has a scroll view of its own.
  engine::ScrollView& Scroll() const { return kit::View(shownPage->object).Get<engine::ScrollView>(); }
  // How far below the top of its page a section begins.
  float TopOf(Frame& section) const {
    Frame& content = *Scroll().content;
    const engine::Vec3 center = section.object->ToWorld(engine::Vec3(section.LocalArea().Center()));
    const float belowCenter = content.LocalArea().Center().y - content.object->ToLocal(center).y;
    return belowCenter * 100 + (content.Height() - section.Height()) / 2;  // a local unit is 100 of a frame's
  }
  void JumpTo(float y) {
    // A glide calls this at each step and may outlast the page.
    if (shownPage) Scroll().ScrollTo({0, y}, true);
  }
  void GlideTo(float y, float seconds, engine::Easing ease = engine::Ease::OutQuad) {
    engine::Tween(this).Roll(Scroll().Scrolled().y, y, seconds, &DialogInapp::JumpTo).Ease(ease).InRealTime();
  }

  static Tutorial& Tutorials() { return VelmManager::Instance()->tutorial; }
  // Jumps once in any case. During a tutorial it repeats every 0.2 seconds, which holds the chests
  // in view even if the player scrolls or the sections change height.
  engine::Routine StayAtChests() {
    do {
      JumpTo(TopOf(*rectShopChest) - 100);
      co_await engine::RealSeconds(0.2f);
    } while (Tutorials().isTutorial && shownPage.Get() == cvasResource.Get());
  }
  engine::Routine TeachChests() {
    if (ships::ChestManager::ChestRareCount() < 1) co_return EndTeaching();  // no key button to point at
    TutorialHighlight::Instance()->ShowTutorial(*gobBtnRareKey);
    co_await engine::RealSeconds(0.5f);
    // The button stays raised for as long as this token is held, and EndTeaching ends it.
    keyOnTop = engine::Raise(*gobBtnRareKey, "tutorial", 1);
    KeyClick().Add(this, &DialogInapp::EndTeaching);
  }
  // Reached by a click on the key, by closing the shop, or straight away when there is no rare
  // chest. In the last case no button has been raised yet. Removing the listener keeps later
  // clicks from ending the tutorial again.
  void EndTeaching() {
    Tutorials().EndTutorialShop();
    TutorialHighlight::Instance()->EndTutorialWithLastStep();
    keyOnTop.End();
    KeyClick().RemoveOwner(this);
  }
  engine::Event<>& KeyClick() const { return kit::View(gobBtnRareKey.Get()).Get<engine::Button>().onClick; }

  Ref<FadeGroup> shownPage;  // none while it is closed
  engine::RunningRoutine entering, teaching;
  engine::Token keyOnTop;  // above the tutorial's dark layer
};
DESCRIBE(DialogInapp, cvasResource, cvasPack, tabs, rectShopGem, rectShopGold, rectShopChest, bannerNoAds,
         eventWinter, gobBtnRareKey, webShop, inappStoneSalePack, ClickRestorePurchase, ClickShop,
         onListnerRech24hEvent);

}  // namespace game::shop
