// The dialog that advertises one pack: a Zarn pack's card, or a ship behind opening doors.
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/app/menu_hub.h"
#include "game/core/ui/ui_extension.h"
#include "game/meta/shop/offers/pack_buttons.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/state/shop/store/products.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

using engine::Frame;
using engine::Tween;

// A starter pack or the frozen pack.
class ShipPackInHome : public engine::Component {
 public:
  // Show and its routines use these refs without checking them, so they must be set before Show is
  // called.
  Ref<Frame> rectDoorTop, rectDoorBot, rectShip;
  Ref<engine::Skeleton> skeletonShip;

  // Reloaded drone data fills the goods and prices again while the dialog stays as it is.
  void Created() override {
    drones::PlayerDroneDataManager::Instance()->onReloadData.Add(this, &ShipPackInHome::ShowGoods);
  }

  // The pack must be stored first, because ShowGoods, Ship and IsFrozen all read it. CountDown and
  // OpenDoors then run side by side.
  void Show(ShopID pack) {
    shopIDReal = pack;
    object->SetActive(true);
    ShowGoods();
    VelmOther::GetShipSkeletonData(Ship(), *skeletonShip);
    kit::View(object).SetText("ShipName", ShipDataManager::GetShipNameTxt(Ship()));
    UIExtension::Appear(*Get<engine::FadeGroup>());
    Run(CountDown());
    Run(OpenDoors());
  }

  // The dialog stays open until the store calls back. The callback closes it whatever arguments it
  // gets.
  void BuyPack() {
    InAppManager::PurchaseProduct(shopIDReal, {this, [this](ShopID, PurchaseCallBack) { ClosePopup(); }});
  }
  // The trial drones are set for either kind of pack: the frozen pack puts in its pair, and a
  // starter pack clears what an earlier trial may have left. StopTryDrone also goes to TryOut as a
  // callback.
  void TryShip() {
    drones::PlayerDroneDataManager& drones = *drones::PlayerDroneDataManager::Instance();
    ClosePopup();
    ships::UpgradeSceneManager::TryOut(Ship(), SceneName::Home, std::nullopt,
                                       {&drones, &drones::PlayerDroneDataManager::StopTryDrone});
    IsFrozen() ? drones.SetTryDrone(2, 3) : drones.StopTryDrone();
  }
  // This reaches DialogShowPackInHome::ClosePopup, which has no card to shrink for a ship pack and
  // goes on to the base class.
  void ClosePopup() {
    if (!IsFrozen()) engine::LogInfo("close " + object->Describe());
    object->GetAbove<BasePopupUI>()->ClosePopup();
  }
  void HideTime() {
    if (IsFrozen()) kit::View(object).Show("Left", false);
  }

 private:
  bool IsFrozen() const { return shopIDReal == ShopID::frozenpack; }
  // Needs a pack that sells a ship. SetUp below refuses other packs before Show is reached.
  ShipIndex Ship() const { return ShipSoldBy(shopIDReal).value(); }

  // The crossed-out price belongs to the product named like the pack plus "real", so frozenpack is
  // compared with frozenpackreal. A pack shown here needs such a twin in ShopID, or the lookup has
  // no value to give.
  void ShowGoods() {
    ShowPackOn(object, shopIDReal, engine::FromName<ShopID>(engine::NameOf(shopIDReal) + "real").value());
    const bool hasGears =
        std::ranges::count(ContentsOfPack(shopIDReal), RewardItem::D_Gear, &rewards::RewardBonus::rewardItem);
    kit::View(object).Show("Gears", hasGears);
  }

  // A starter pack shows the frozen pack's time too.
  engine::Routine CountDown() {
    co_await engine::RealSeconds(0.7f);
    const int secondsLeft = InappPackReqManager::Instance()->FrozenPackLeft();
    // With less than a second left the time is not switched on at all.
    if (secondsLeft < 1) co_return;
    auto& left = kit::View(object).Get<kit::Countdown>("Left");
    // The key is chosen now and kept in the lambda, which is still called after this routine has
    // ended.
    left.format = [key = IsFrozen() ? "dialog_frozenpack_txt_offerend" : "offers-ends-in"](TimeSpan span) {
      return engine::Texts::Of(key, span.Day(), span.Text("hh"), span.Text("mm"), span.Text("ss"));
    };
    left.object->SetActive(true);
    left.For(TimeSpan::Seconds(secondsLeft));
  }

  // Only the ship's tween is awaited. The doors need 0.8 seconds and the ship 0.5, so Fly begins
  // while they still move, but its own half second of waiting lets them finish before the ship
  // flies off.
  engine::Routine OpenDoors() {
    co_await engine::Seconds(0.45f);
    Tween(rectDoorTop).To(engine::kAnchoredY, 315, 0.8f).Ease(engine::Ease::OutBack);
    Tween(rectDoorBot).To(engine::kAnchoredY, -520, 0.8f);
    co_await Tween(rectShip).To(engine::kAnchoredY, 0, 0.5f).Ease(engine::Ease::OutBack);
    co_await Fly();
  }

  // Loops without an end of its own: fly to a random point, perform one act there, pause, and
  // choose again. The idle animation keeps looping underneath, since moves and acts play on track
  // 1.
  engine::Routine Fly() {
    constexpr const char* kActs[] = {"idle+L", "idle-wing", "action-shoot1", "action-shoot1",
                                     "special-attack"};
    engine::Random& random = engine::App().showRandom;
    skeletonShip->Play("idle", {.loop = true});
    co_await engine::Seconds(0.5f);
    for (;;) {
      const float seconds = random.Range(1.5f, 3.f);
      const engine::Vec2 target{random.Range(-100.f, 100.f), random.Range(-70.f, 70.f)};
      // The side is judged from where the ship is now: at x 20 with a target of -60 it plays
      // "Lside-move".
      Perform(target.x > rectShip->AnchoredPosition().x ? "Rside-move" : "Lside-move");
      co_await Tween(rectShip).To(engine::kAnchored, target, seconds);
      // Below(5) must match the length of kActs, where the doubled entry gets two chances in five.
      // A ship without the chosen act skips the pause and flies on.
      if (Perform(kActs[random.Below(5)])) co_await engine::Seconds(random.Range(1.5f, 2.5f));
    }
  }
  // Ships differ in the animations they have, so a missing one is reported to the caller and
  // whatever track 1 was playing goes on.
  bool Perform(engine::Name animation) {
    if (!skeletonShip->Has(animation)) return false;
    skeletonShip->Play(animation, {.track = 1, .loop = true});
    return true;
  }

  // Until Show sets the real pack, a reload of the drone data fills the goods of the frozen pack.
  ShopID shopIDReal = ShopID::frozenpack;
};
DESCRIBE(ShipPackInHome, rectDoorTop, rectDoorBot, rectShip, skeletonShip, BuyPack, TryShip, ClosePopup,
         HideTime);

// The pack decides between two layouts. Only the Zarn path sets card, and ClosePopup uses that to
// tell them apart.
class DialogShowPackInHome : public BasePopupUI, public Takes<OfferChoice> {
 public:
  // Zarn packs are looked up first, as a negative index means any other pack. Of those, one that
  // sells no ship throws before a title or part has been changed.
  void SetUp(const OfferChoice& choice) override {
    const kit::View parts(object);
    if (const int boss = ZarnIndexOf(choice.pack); boss >= 0) return ShowZarnPack(kZarnPacks[boss]);
    if (!ShipSoldBy(choice.pack))
      throw std::invalid_argument(engine::NameOf(choice.pack) + " has no offer dialog");
    parts.SetText("Title", engine::Wording::Key(choice.pack == ShopID::frozenpack ? "offers-frozen"
                                                                                  : "offers-starter"));
    parts.Get<ShipPackInHome>("ShipPack").Show(choice.pack);
  }

  void ClosePopup() override {
    if (card) {
      UIExtension::DisAppear(*card->Get<engine::FadeGroup>());
      Tween(card->object).ScaleTo(0, 0.1f).InRealTime();
    }
    BasePopupUI::ClosePopup();
  }
  void onListnerRech24hEvent() { BackSystem::Instance()->Pop(); }

 private:
  // The card is found by the pack's ShopID name, so the part in the dialog must carry exactly that
  // name.
  void ShowZarnPack(const ZarnPack& pack) {
    card = &kit::View(object).Get<BaseInappPackButton>(engine::NameOf(pack.shopID));
    card->object->SetActive(true);
    card->object->SetScale(0);
    Tween(card->object).ScaleTo(1, 0.15f).InRealTime();
    // Below the pack's level the card is still shown, but with its button off.
    card->SetInfoShop(progress::LevelDataRuntime::GetLevelPassNormal() >= pack.level);
  }

  Ref<BaseInappPackButton> card;
};
DESCRIBE(DialogShowPackInHome, onListnerRech24hEvent);

}  // namespace game::shop
