// One drone in the hangar: its values and parts, and the buttons that craft, upgrade, equip and try it.
#include "engine/draw/properties.h"
#include "engine/particles/effect.h"
#include "game/data/currency/currency_data.h"
#include "game/fx/sound_fx.h"
#include "game/meta/ships/drones/drone_tab.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::ships {

// Part 0 gives the medium text, 1 the hard and 2 the crazy one; at() throws std::out_of_range for
// any other part.
engine::Wording GetConditionCollectPart(int part, int bossStage) {
  constexpr std::array kConditions{"drones-boss-medium", "drones-boss-hard", "drones-boss-crazy"};
  return engine::Wording::Key(kConditions.at(part), bossStage);
}

// Shows one drone and sends the player's wishes to the distributor of `tab`. The buttons' methods
// don't redraw anything themselves: the events that come back lead to Refresh. Without a tab the
// popup only informs; the controls are hidden, and the methods behind them that dereference `tab`
// must not be called. SetUp subscribes, and both the next SetUp and Disabled unsubscribe.
class UIPopupDroneDetail : public BasePopupUI, public Takes<DroneChoice> {
 public:
  using Color = engine::Color;
  using Wording = engine::Wording;

  Color colorPartUncollected{0.5f, 0.5f, 0.5f}, colorPartCollected{1, 1, 1};
  Color colorTweenNotifyUncollected{1, 0, 0};  // missing parts blink in it
  int loopTimesTweeenNotifyUncollected = 3;
  float durationTweeenNotifyUncollected = 1;
  engine::Ease easeTweeenNotifyUncollected = engine::Ease::OutQuad;
  Wording strTipOnLocked, strTipOnLockedButCanCraft, strTipOnCrafted;
  Color colorTextButtonNotEnoughCurrency{1, 0, 0}, colorTextButtonEnoughCurrency{1, 1, 1};
  Color colorDroneMarkEquip{0, 0, 1}, colorDroneMarkUnequip{1, 0, 0}, colorDroneMarkDisable{0.5f, 0.5f, 0.5f};
  bool closeAfterClickEquipsButton = true;
  // Seconds from the success event to the redraw, during which DroneRequestFx can fly its spark
  // over the old values. Only this redraw waits: a change of currency or an onRefresh still
  // redraws at once.
  float delayUpdateUIAfterCraft = 0, delayUpdateUIAfterUpgrade = 0;
  engine::Event<> onShow;  // also when it turns to another drone

  int DroneIndex() const { return droneIndex; }
  static ShipIndex CurrentInspectedShip() { return UIDroneInteractionHandle::InspectedShip(); }
  UIDroneDataEventsDistributor* DataEventsDistributor() const { return tab ? tab->events.Get() : nullptr; }

  void SetUp(const DroneChoice& choice) override {
    // Checked before anything changes, so a bad index leaves the popup as it was. ShowDrone would
    // not catch it, as it wraps: with 5 drones, index 5 would quietly show drone 0.
    if (!OwnedDrones().GetDroneProfile(choice.droneIndex)) throw std::out_of_range("There is no such drone");
    // Must run while `tab` is still the old one, since it finds the distributor to leave through
    // it.
    StopListening();
    tab = choice.tab;
    if (UIDroneDataEventsDistributor* events = DataEventsDistributor()) {
      events->onCraftDrone.Add(this, [this](int drone) { RefreshLater(drone, delayUpdateUIAfterCraft); });
      events->onUpgradeDrone.Add(this, [this](int drone) { RefreshLater(drone, delayUpdateUIAfterUpgrade); });
      // Whichever drone moved, the buttons and the ship mark may now differ, so the index is not
      // compared.
      for (auto* event : {&events->onDroneEquipped, &events->onDroneUnEquipped})
        event->Add(this, [this](int, ShipIndex) { Refresh(); });
      events->onRefresh.Add(this, &UIPopupDroneDetail::Refresh);
    }
    // Stands outside the branch above, so it is added without a tab too; with one, the colours of
    // the prices depend on what the player owns.
    CurrencyDataSystem::OnCurrencyChange().Add(this, &UIPopupDroneDetail::Refresh);
    ShowDrone(choice.droneIndex);
  }
  void Disabled() override {
    BasePopupUI::Disabled();
    StopListening();
    CompleteBlink();
  }

  void ShowNextDrone() { ShowDrone(droneIndex + 1); }
  void ShowPrevDrone() { ShowDrone(droneIndex - 1); }

  void OnClickDronePart(int part) {
    constexpr const char* kSources[] = {"drones-part-normal", "drones-part-hard", "drones-part-crazy"};
    // Keeps `part` within kSources, which has three entries, so NUM_PARTS must not grow past them.
    if (part < 0 || part >= SOPlayerDrone::NUM_PARTS) return;
    if (OwnedDrones().IsDronePartCollected(droneIndex, part))
      return ToastManager::Show(engine::Texts::Of("drones-part-owned"));
    ToastManager::Show(engine::Texts::Of(kSources[part], Profile().bossLevelAcquired), 3);
  }

  // Parts are checked before gears, so a player who lacks both hears of the parts and sees them
  // blink. Blinks from an earlier click are completed first, so that two never run on the same
  // cell.
  void CraftDrone() {
    CompleteBlink();
    if (!OwnedDrones().CanCraft(droneIndex)) {
      BlinkMissingParts();
      return Refuse("drones-no-parts");
    }
    if (!OwnedDrones().GetCurrencyToUnlockDrone(droneIndex).IsPlayerOwnEnough())
      return Refuse("drones-no-gears-to-craft");
    tab->events->CraftDrone(droneIndex);
  }

  // The price is looked up by the level being left: at level 3 it is what the step to 4 costs. The
  // first reason found is the only one told, in the order maximum, gold, gears.
  void UpgradeDrone() {
    const drones::CurrencyPackGroup& cost = OwnedDrones().GetCurrencyToUpgradeDrone(Level());
    if (IsMaxLevel()) return Refuse("drones-at-max");
    if (!HasEnough(cost, RewardItem::Gold)) return Refuse("drones-no-gold");
    if (!HasEnough(cost, RewardItem::D_Gear)) return Refuse("drones-no-gears");
    tab->events->UpgradeDrone(droneIndex);
  }

  // The ship is checked before the slot, so that a locked ship is named as the cause. The
  // distributor finishes the change and raises its events within the call, so the popup closes
  // only after them.
  void EquipOrChangeDrone() {
    if (!ShipDataManager::GetShipUnlock(CurrentInspectedShip())) return Refuse("drones-ship-locked");
    if (!tab->CanEquipAnyCell()) return Refuse("drones-no-slot");
    tab->events->EquipOrChangeDrone(droneIndex, {CurrentInspectedShip(), tab->IsUsingCellRight()});
    if (closeAfterClickEquipsButton) CloseByBackSystem();
  }

  // The drone must sit on the inspected ship, because the distributor takes a drone that is not in
  // the right slot to be in the left one. The button is shown only when that holds.
  void UnEquipDrone() {
    tab->events->UnEquipDrone(droneIndex, CurrentInspectedShip());
    if (closeAfterClickEquipsButton) CloseByBackSystem();
  }

  void TryDrone() {
    CloseByBackSystem();
    UIDroneInteractionHandle::TryOut(droneIndex, Tab::Drone);
  }

 private:
  static void Refuse(const char* key) { ToastManager::Refuse(engine::Texts::Of(key)); }
  static bool HasEnough(const drones::CurrencyPackGroup& cost, RewardItem item) {
    return CurrencyDataSystem::GetCurrency(item) >= cost.GetAmountInPack(item);
  }
  // What the player has, then what it costs: 40 gears towards a price of 300 read "40/300".
  static std::string GearsOf(const drones::CurrencyPackGroup& cost) {
    return engine::Format("{0:N0}/{1:N0}", CurrencyDataSystem::GetCurrency(RewardItem::D_Gear),
                          cost.GetAmountInPack(RewardItem::D_Gear));
  }
  kit::View Parts() const { return object; }
  kit::View PartCell(int part) const { return &Parts().Find("Part" + std::to_string(part)); }
  const SOPlayerDrone& Profile() const { return *OwnedDrones().GetDroneProfile(droneIndex); }
  int Level() const { return OwnedDrones().GetDroneLv(droneIndex); }
  bool IsMaxLevel() const { return Level() >= SOPlayerDrone::MAX_UPGRADE_LEVEL; }

  // Also drops a delayed Refresh, so that none from RefreshLater runs once the popup is closed or
  // set up anew. May be called when nothing was added.
  void StopListening() {
    if (tab && tab->events) tab->events->RemoveListener(this);
    CurrencyDataSystem::OnCurrencyChange().RemoveOwner(this);
    Cancel(&UIPopupDroneDetail::Refresh);
  }

  void ShowDrone(int drone) {
    const int count = OwnedDrones().NumDronesAvailable();
    // Wraps at both ends. With 5 drones, the step after 4 gives (5 + 5) % 5 = 0 and the step
    // before 0 gives (-1 + 5) % 5 = 4. It relies on a count above zero and an index no lower than
    // -count.
    droneIndex = (drone + count) % count;
    // Blinks end before Refresh, so the colours that it sets on the cells for the new drone are
    // the last ones.
    CompleteBlink();
    Parts().Get<DroneStand>().Show(droneIndex);
    Refresh();
    // Raised last, because listeners such as UIFxUnlockDrone read DroneIndex() and must find the
    // new drone.
    onShow.Raise();
  }

  // Starts the wait over instead of adding a second one. An answer may arrive after the player has
  // turned to another drone; nothing is scheduled then, as ShowDrone redraws the first when it
  // comes back.
  void RefreshLater(int drone, float seconds) {
    Cancel(&UIPopupDroneDetail::Refresh);
    if (drone == droneIndex) After(seconds, &UIPopupDroneDetail::Refresh);
  }

  // Redraws everything from the current data, so it can run at any time and in any number. The
  // exits near the end matter: UpdateEquipButtons dereferences `tab`, and the equip and upgrade
  // buttons are for drones of level 1 or more.
  void Refresh() {
    const bool isCrafted = Level() >= 1, hasParts = OwnedDrones().CanCraft(droneIndex);
    Parts().SetText("Title", Profile().droneName);
    Parts().Get<engine::Image>("Glow").color = Profile().colorTheme;
    UpdateLevelStatInfo();
    Parts().SetText("Tip", isCrafted  ? strTipOnCrafted
                           : hasParts ? strTipOnLockedButCanCraft
                                      : strTipOnLocked);
    ShowShipUsingDrone(Parts(), droneIndex);
    UpdatePartInfoSection();
    Parts().Show("Controls", static_cast<bool>(tab));
    Parts().Show("Craft", !isCrafted);
    Parts().Show("Crafted", isCrafted);
    if (!tab) return;
    if (!isCrafted) return UpdateCraftButton();
    UpdateEquipButtons();
    UpdateUpgradeButton();
  }

  void UpdateLevelStatInfo() {
    const kit::View parts = Parts();
    const SOPlayerDrone& drone = Profile();
    // A gain is shown only if there is a next level to reach from a crafted one.
    const bool isCrafted = Level() >= 1, showsGain = isCrafted && !IsMaxLevel();
    // A drone that is not crafted has a level below 1 and is described by its values at level 1.
    const int level = std::max(1, Level());
    parts.Show("Locked", !isCrafted);
    parts.Show("Level", isCrafted);
    parts.SetText("Level", Wording::Key("drones-level-of", level, SOPlayerDrone::MAX_UPGRADE_LEVEL));
    parts.SetText("Locked/Count", engine::Format("{0}/{1}", OwnedDrones().CountCollectedParts(droneIndex),
                                                 SOPlayerDrone::NUM_PARTS));

    const auto asNumber = [](int value) { return engine::Format("{0:N0}", value); };
    const auto showStat = [&](const std::string& name, auto valueAt, auto write) {
      // `next` is read at the maximum level too, though it is not shown then, so the getters must
      // accept MAX_UPGRADE_LEVEL + 1.
      const auto now = (drone.*valueAt)(level), next = (drone.*valueAt)(level + 1);
      // Value and gain are rounded separately: from 100.4 to 104.6 the text is 100 with +4, since
      // the difference of 4.2 rounds to 4. `write` turns the whole number into text, so that
      // LifeTime can show 894 seconds as 14:54.
      const std::string text = write(static_cast<int>(std::lround(now)));
      parts.SetText(name + "/Value", showsGain
                                         ? engine::Format("{0} <color=green>(+{1})</color>", text,
                                                          write(static_cast<int>(std::lround(next - now))))
                                         : text);
    };
    showStat("Attack", &SOPlayerDrone::GetDamage, asNumber);
    showStat("Capacity", &SOPlayerDrone::GetEnergyCapcity, asNumber);
    showStat("LifeTime", &SOPlayerDrone::GetLifeTime, &LifeTimeText);
    showStat("Power", &SOPlayerDrone::GetCombatPower, asNumber);

    const auto showSkill = [&](const std::string& name, const SkillDescription& skill) {
      parts.SetText(name + "/About", showsGain
                                         ? skill.GetDescriptionWithUpgradePreview(level, level + 1, true)
                                         : skill.GetDesciption(level));
    };
    showSkill("NormalSkill", drone.normalSkill);
    showSkill("SpecialSkill", drone.specialSkill);
  }

  void UpdatePartInfoSection() {
    for (int part = 0; part < SOPlayerDrone::NUM_PARTS; ++part) {
      const bool isCollected = OwnedDrones().IsDronePartCollected(droneIndex, part);
      engine::Image& icon = PartCell(part).Get<engine::Image>("Icon");
      icon.picture = Profile().parts[part];
      // White leaves the picture's own colours as they are; the cell behind it takes the
      // configurable colour instead.
      icon.color = isCollected ? Color{1, 1, 1} : colorPartUncollected;
      PartCell(part).Get<engine::Image>().color = isCollected ? colorPartCollected : colorPartUncollected;
      PartCell(part).Show("Check", isCollected);
    }
  }

  void BlinkMissingParts() {
    for (int part = 0; part < SOPlayerDrone::NUM_PARTS; ++part) {
      if (OwnedDrones().IsDronePartCollected(droneIndex, part)) continue;
      // The handle is kept so that CompleteBlink can end the tween early. From sets the starting
      // colour, so a blink does not depend on what the cell shows at that moment.
      blinks.push_back(
          engine::Tween(PartCell(part).Get<engine::Image>())
              .To(engine::kSpriteColor, colorTweenNotifyUncollected, durationTweeenNotifyUncollected)
              .From(colorPartUncollected)
              .Ease(easeTweeenNotifyUncollected)
              .BackAndForth(loopTimesTweeenNotifyUncollected));
    }
  }
  void CompleteBlink() {
    // The list is emptied before the first tween completes, so each is completed once and a second
    // call finds nothing.
    for (engine::RunningTween& blink : std::exchange(blinks, {})) blink.Complete();
  }

  void ShowPrice(const char* path, const Wording& text, bool isEnough) {
    Parts().SetText(path, text);
    Parts().Get<engine::Label>(path).color =
        isEnough ? colorTextButtonEnoughCurrency : colorTextButtonNotEnoughCurrency;
  }
  // Only the button's face, so that a lacking price stays red.
  void Grey(const std::string& button, bool isGrey) {
    engine::GreyOut(Parts().Find(button + "/Face"), isGrey ? 1 : 0);
  }

  void UpdateCraftButton() {
    const drones::CurrencyPackGroup& cost = OwnedDrones().GetCurrencyToUnlockDrone(droneIndex);
    // The text looks at gears alone, while its colour and the grey face follow the whole cost.
    const bool isFree = cost.GetAmountInPack(RewardItem::D_Gear) < 1;
    ShowPrice("Craft/Gears", isFree ? Wording::Key("drones-free") : GearsOf(cost), cost.IsPlayerOwnEnough());
    // The button is greyed but not disabled, so a click still reaches CraftDrone, which says what
    // is lacking.
    Grey("Craft", !cost.IsPlayerOwnEnough() || !OwnedDrones().CanCraft(droneIndex));
  }

  void UpdateEquipButtons() {
    const kit::View parts = Parts();
    const ShipIndex ship = CurrentInspectedShip();
    const std::optional<ShipIndex> holder = OwnedDrones().GetShipUsingDrone(droneIndex);
    // An empty `holder` never equals a ship, so a drone that nobody carries is not "here".
    const bool isHere = holder == ship, canTake = isHere || tab->CanEquipAnyCell();
    // Say ship 2 carries the drone, ship 4 is inspected and a slot can take it: Change is shown,
    // with 2 as the source and 4 as the destination. If no slot can take it, the greyed Equip is
    // shown instead.
    const bool isMove = holder && !isHere && canTake;
    parts.Show("Unequip", isHere);
    parts.Show("Change", isMove);
    parts.Show("Equip", !isHere && !isMove);
    engine::GreyOut(parts.Find("Equip"), canTake ? 0 : 1);

    parts.Show("Source", isMove);
    parts.Show("Destination", canTake);
    if (isMove)
      parts.Get<engine::Image>("Source/Ship").picture = OwnedDrones().GetSpriteShipUsingDrone(*holder);
    parts.Get<engine::Image>("Destination/Ship").picture = OwnedDrones().GetSpriteShipUsingDrone(ship);
    // A drone that is here marks the side it sits on, and any other the side that the tab would
    // put it in. The opposite side gets the disabled colour.
    const bool isRight = isHere ? DroneSlot{ship, true}.Drone() == droneIndex : tab->IsUsingCellRight();
    const Color mark = isHere ? colorDroneMarkUnequip : colorDroneMarkEquip;
    parts.Get<engine::Image>("Destination/Left").color = isRight ? colorDroneMarkDisable : mark;
    parts.Get<engine::Image>("Destination/Right").color = isRight ? mark : colorDroneMarkDisable;
  }

  void UpdateUpgradeButton() {
    const drones::CurrencyPackGroup& cost = OwnedDrones().GetCurrencyToUpgradeDrone(Level());
    // Only the maximum level disables the button. A lacking price merely greys its face below, so
    // that UpgradeDrone can still tell the reason.
    Parts().Get<engine::Button>("Upgrade").SetInteractable(!IsMaxLevel());
    Parts().SetText("Upgrade/Text", Wording::Key(IsMaxLevel() ? "drones-maxed" : "gear-upgrade"));
    Parts().Show("Upgrade/Cost", !IsMaxLevel());
    ShowPrice("Upgrade/Gold",
              engine::Format("{1:N0} <sprite={0}>", kGoldSprite, cost.GetAmountInPack(RewardItem::Gold)),
              HasEnough(cost, RewardItem::Gold));
    ShowPrice("Upgrade/Gears", GearsOf(cost), HasEnough(cost, RewardItem::D_Gear));
    Grey("Upgrade", !IsMaxLevel() && !cost.IsPlayerOwnEnough());
  }

  static constexpr int kGoldSprite = 2;

  int droneIndex = kNoDrone;
  Ref<UIDroneInteractionHandle> tab;
  std::vector<engine::RunningTween> blinks;
};
DESCRIBE(UIPopupDroneDetail, colorPartUncollected, colorPartCollected, colorTweenNotifyUncollected,
         loopTimesTweeenNotifyUncollected, durationTweeenNotifyUncollected, easeTweeenNotifyUncollected,
         strTipOnLocked, strTipOnLockedButCanCraft, strTipOnCrafted, colorTextButtonNotEnoughCurrency,
         colorTextButtonEnoughCurrency, colorDroneMarkEquip, colorDroneMarkUnequip, colorDroneMarkDisable,
         closeAfterClickEquipsButton, delayUpdateUIAfterCraft, delayUpdateUIAfterUpgrade, ShowNextDrone,
         ShowPrevDrone, OnClickDronePart, CraftDrone, UpgradeDrone, EquipOrChangeDrone, UnEquipDrone,
         TryDrone);

// What the popup shows of a request: the wait, then a failure, or a spark that flies to the drone and bursts.
class DroneRequestFx : public engine::Component {
 public:
  // Only vfxlSuccessFly may be left unset, and the burst then follows the answer at once. The
  // others are played or stopped without a check.
  Ref<engine::Effect> vfxStart, vfxlWait, vfxFailed, vfxlSuccessFly, vfxSuccessExplode;
  Ref<engine::SceneObject> positionStartFlyVfx, positionEndFlyVfx;
  float durationFly = 0.5f;
  SoundFxToPlay sfxStart, sfxSuccess;

  void Created() override { Popup().onShow.Add(this, &DroneRequestFx::OnShow); }
  void Disabled() override {
    // The flight ends before the effects are switched off, since Explode, which is tied to its
    // end, would switch one on again.
    tweenFlyVfx.End();
    for (const auto& effect : {vfxStart, vfxlWait, vfxFailed, vfxlSuccessFly, vfxSuccessExplode}) {
      if (effect) effect->object->SetActive(false);
    }
    if (events) events->RemoveListener(this);
  }

 protected:
  virtual void Listen(UIDroneDataEventsDistributor& to) = 0;

  UIPopupDroneDetail& Popup() const { return *object->GetAbove<UIPopupDroneDetail>(); }
  static void Replay(const Ref<engine::Effect>& effect) {
    // Disabled leaves the effects inactive, so they have to be switched on before they can play.
    effect->object->SetActive(true);
    effect->Play();
  }

  // Runs each time the popup turns to a drone, not just when it opens. Without leaving the old
  // distributor first, every turn would add the same handlers again. The distributor is looked up
  // anew because the popup may have been given another tab.
  virtual void OnShow() {
    if (events) events->RemoveListener(this);
    events = Popup().DataEventsDistributor();
    if (events) Listen(*events);
  }
  // Wires the three events of one kind of request. Success and failure both stop the waiting
  // effect that the start set going.
  void Follow(engine::Event<>& started, engine::Event<int>& succeeded, engine::Event<>& failed) {
    started.Add(this, [this] { Replay(vfxStart), Replay(vfxlWait), sfxStart.PlaySound(); });
    succeeded.Add(this, [this](int) { vfxlWait->Stop(), Fly(); });
    failed.Add(this, [this] { vfxlWait->Stop(), Replay(vfxFailed); });
  }
  virtual void Explode() {
    if (vfxlSuccessFly) vfxlSuccessFly->Stop();
    Replay(vfxSuccessExplode);
    sfxSuccess.PlaySound();
    // The stand may hold no preview, in which case the burst plays without the highlight.
    if (auto* preview = kit::View(Popup().object).Get<DroneStand>().Preview()) preview->StartShowHighlight();
  }

 private:
  void Fly() {
    if (!vfxlSuccessFly) return Explode();
    // Puts the spark back at its start before it plays, as the last flight left it at the drone.
    vfxlSuccessFly->object->SetWorldPosition(positionStartFlyVfx->WorldPosition());
    Replay(vfxlSuccessFly);
    tweenFlyVfx = engine::Tween(vfxlSuccessFly->object)
                      .InWorld()
                      .MoveTo(positionEndFlyVfx->WorldPosition(), durationFly)
                      .OnEnd(this, &DroneRequestFx::Explode);
  }

  Ref<UIDroneDataEventsDistributor> events;
  engine::RunningTween tweenFlyVfx;
};
DESCRIBE(DroneRequestFx, vfxStart, vfxlWait, vfxFailed, vfxlSuccessFly, vfxSuccessExplode,
         positionStartFlyVfx, positionEndFlyVfx, durationFly, sfxStart, sfxSuccess);

// Ties the effects to the events of an upgrade, so crafting does not set them off.
class UIFxUpgradeDrone : public DroneRequestFx {
  void Listen(UIDroneDataEventsDistributor& to) override {
    Follow(to.onStartUpgradeDrone, to.onUpgradeDrone, to.onFailedUpgradeDrone);
  }
};
DESCRIBE(UIFxUpgradeDrone);

// It also keeps the backdrop of the drone, which lights up once that is crafted.
class UIFxUnlockDrone : public DroneRequestFx {
 public:
  Ref<engine::Image> bgr;
  engine::PictureRef bgrLocked, bgrCrafted;
  // Despite its name, it acts at each onShow, thus also when the popup turns to another drone.
  bool playVfxChangeBgrOnEnable = false;
  Ref<engine::Effect> vfxChangeBgr;

 private:
  void Listen(UIDroneDataEventsDistributor& to) override {
    Follow(to.onStartCraftDrone, to.onCraftDrone, to.onFailedCraftDrone);
  }
  void OnShow() override {
    DroneRequestFx::OnShow();
    ShowBackdrop();
    if (playVfxChangeBgrOnEnable) Replay(vfxChangeBgr);
  }
  void Explode() override {
    DroneRequestFx::Explode();
    // The backdrop changes with the burst, not with the answer, so the old one stays while the
    // spark flies.
    ShowBackdrop();
    Replay(vfxChangeBgr);
  }
  void ShowBackdrop() {
    // Reads the drone shown at this moment; if the player has turned to another during the flight,
    // the backdrop fits that one.
    bgr->picture = OwnedDrones().GetDroneLv(Popup().DroneIndex()) >= 1 ? bgrCrafted : bgrLocked;
  }
};
DESCRIBE(UIFxUnlockDrone, bgr, bgrLocked, bgrCrafted, playVfxChangeBgrOnEnable, vfxChangeBgr);

}  // namespace game::ships
