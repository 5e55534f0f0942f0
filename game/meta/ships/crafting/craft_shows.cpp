// The crafting screen's fusion and renewal, from the button to the success text.
#include "game/core/pools/pool_by_id.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/crafting/craft_inventory_ui.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/notices/toasts.h"

namespace game::ships {

using engine::Seconds;
using engine::Tween;

namespace {
void ShowHangarBars(bool show) {
  UpgradeUIController::Instance()->bottomTab->SetCG(show);
  if (const auto topBar = kit::TopBarControl::Instance()) topBar->SetCG(show);
}
}  // namespace

void CraftInventoryUI::Disabled() {
  // The top bar isn't part of this screen. If the screen goes away in the middle of a show, the
  // bar would otherwise stay hidden.
  if (const auto topBar = kit::TopBarControl::Instance()) topBar->SetCG(true);
}

engine::Routine CraftInventoryUI::GlowIdly(float delay) {
  if (delay > 0) co_await Seconds(delay);
  // Waits out the sweep and then the pause: with a Duration of 1 and effTimeCD of 1, a glow starts
  // every 2 seconds. The loop has no end of its own; BeginShow stops it through idleGlow.
  for (;;) co_await Seconds(eff->Trigger() + effTimeCD);
}

// --- Fusion ---

bool CraftInventoryUI::CanFusion() const {
  const Item* first = slots[0]->itemConnect.Get();
  // All three slots must hold an item of the same name and rarity. The first is compared with
  // itself too, which does no harm. A vanished item counts as an empty slot.
  return first && std::ranges::all_of(slots, [first](const auto& slot) {
           const Item* item = slot->itemConnect.Get();
           return item && item->data.name == first->data.name && item->data.rarity == first->data.rarity;
         });
}

void CraftInventoryUI::SetFusionBtnState() { Light(*fusionBtn, CanFusion(), true); }

void CraftInventoryUI::StartFusionEvent() {
  if (!CanFusion()) return ToastManager::Refuse(engine::Texts::Of("craft-not-eligible"));
  if (!ClickIsOnline()) return;
  // CanFusion has just found an item in every slot, so the Refs can be followed. The data is
  // returned as a copy, which keeps the first item as it was before the reply changes it.
  const auto data = [this](int slot) { return slots[slot]->itemConnect->data; };
  Run(PlayFusion(EquipmentWSExtension::FusionItemReq(data(0).id, data(1).id, data(2).id), data(0)));
}

engine::Routine CraftInventoryUI::PlayFusion(Asked<protocol::FuseItems> asked, ItemData oldItemData) {
  if (asked.Ended()) co_return;  // refused at once, and he knows why
  BeginShow();
  // The pass is also the index into each slot's lightEffs, read with at(), so every slot needs at
  // least lightningTrailNumber of them. With the defaults the passes last 3 x 0.4 + 2 x 0.2 = 1.6
  // seconds.
  for (int pass = 0; pass < lightningTrailNumber; ++pass) {
    for (const auto& [from, to] : lightningTrailDatas) {
      SceneObject& trail = PoolByID::Instance()->GetInstance(*lightningTrail, from->WorldPosition(),
                                                             engine::Quat(), altar->object);
      Tween(trail).MoveTo(to->Position(), lightningTrailMoveTime);
    }
    SoundManager::PlaySound("lightning");
    co_await Seconds(eff->TriggerReverse(lightningTrailMoveTime));
    for (const auto& slot : slots) slot->ShowEffectByLevel(pass);
    if (pass + 1 < lightningTrailNumber) co_await Seconds(lightningTrailSpawnTimeCD);
  }
  eff->SetValue(350, 0.95f);
  co_await Seconds(0.2f);
  for (const int feeder : {1, 2}) Tween(slots[feeder]->object).MoveTo(slots[0]->object->Position(), 0.5f);
  // The request went out before the show, so the lightning covers the wait. If the reply is
  // already there, this goes straight on.
  co_await asked;
  // As long as the feeders' move, so they have reached the result's slot even when the reply was
  // early.
  co_await Seconds(0.5f);
  ResetFeeders();
  // A result that is no longer in its slot is handled like a failed request, since the rest of the
  // show reads it.
  if (!asked || !slots[0]->itemConnect) {
    SayOffline();
    slots[0]->HideAllLightEffect();
    // BeginShow stopped the idle glow. On success LightResult starts it again; here it has to be
    // done by hand.
    idleGlow = Keep(GlowIdly(0));
    co_return CloseFusionSuccessPanel();
  }
  co_await Flash();
  LightResult();
  // This show presents the item itself, so it is taken off the list of arrivals.
  rewards::Arrivals::Remove({{}, {slots[0]->itemConnect->data.id}});
  fusionSuccessText->FusionSuccessShow(slots[0]->itemConnect->data, oldItemData);
}

void CraftInventoryUI::ResetFeeders() {
  for (const auto& [slot, origin] : {std::pair{slots[1], originPos1}, {slots[2], originPos2}}) {
    // Tweens are completed before the position is set, or a late step could pull the slot away
    // from its origin again. The slots stay hidden until ShowTab.
    engine::TweensOf(*slot->object).Complete();
    slot->HideAllLightEffect();
    slot->object->SetActive(false);
    slot->object->SetPosition(origin);
  }
}

// --- Renewal ---

void CraftInventoryUI::PriceRenewal() {
  const Item* item = slots[0]->itemConnect.Get();
  // A cost of 0 means an empty slot or a rarity without renewal. The reason tells them apart: the
  // tab's guide for the first, "items-no-modifiers" for the second.
  const int cost = item ? EquipmentDataSOProvider::GetRenewalCost(item->data.rarity) : 0;
  const auto reason = engine::Wording::Key(item ? "items-no-modifiers" : "craft-guide-Renew");
  for (const auto& button : {renewBtn, repairBtn}) {
    button->tag->SetActive(cost > 0);
    button->SetPrice(rewards::IconOf(RewardItem::ChaosCore), cost, &CurrencyDataSystem::ChaosCore);
    button->Forbid(cost > 0 ? std::nullopt : std::optional(reason));
  }
}

bool CraftInventoryUI::CanRenew() const {
  if (!slots[0]->itemConnect) return false;
  // Asking one button is enough for both actions, as PriceRenewal gives the two the same price.
  const bool canPay = renewBtn->IsUsable();
  if (!canPay) ToastManager::Refuse(engine::Texts::Of("craft-few-cores"));
  return canPay && ClickIsOnline();
}

void CraftInventoryUI::StartRenewEvent() {
  if (CanRenew())
    Run(PlayRenewal(EquipmentWSExtension::RenewModReq(slots[0]->itemConnect->data), slots[0]->itemConnect));
}

void CraftInventoryUI::StartRepairEvent() {
  if (CanRenew())
    Run(PlayRenewal(EquipmentWSExtension::RollModReq(slots[0]->itemConnect->data), slots[0]->itemConnect));
}

// Serves both kinds of request. Unlike a fusion, the show starts only after the reply, so until
// then the player can change slots or tabs.
template <class Request>
engine::Routine CraftInventoryUI::PlayRenewal(Asked<Request> asked, engine::Ref<Item> item) {
  if (asked.Ended()) co_return;  // refused at once, and he knows why
  if (!co_await asked) co_return SayOffline();
  if (!item || slots[0]->itemConnect != item) co_return;  // he has gone on
  // Copied now, because the item may change or vanish during the 1.75 seconds of waiting below.
  const ItemData renewed = item->data;
  BeginShow();
  co_await Seconds(0.25f);
  co_await Flash();
  LightResult();
  fusionSuccessText->RenewSuccessShow(renewed);
}

// --- What both shows share ---

void CraftInventoryUI::BeginShow() {
  // Set first: it keeps the back key from closing the screen and DropVanishedItems from emptying
  // the slots.
  isInShow = true;
  // The idle glow sweeps the same material number as the show and would fight with it.
  idleGlow.Stop();
  SetGuild(false);
  for (const auto& group : controls) UIExtension::HideCanvas(group.Get());
  background->SetActive(true);
  InventoryUI::Instance()->Hide();
  ShowHangarBars(false);
  // Touches are off so that a tap can't empty a slot in the middle of the show.
  altar->catchesTouches = false;
}

engine::Routine CraftInventoryUI::Flash() {
  fusionEff->Play();
  SoundManager::PlaySound("UnlockShipSuccess");
  co_await Seconds(0.5f);
  // The lights start to burn out half a second into the flash, and the last second gives them time
  // to do so.
  slots[0]->TurnOffAllLightEffect();
  co_await Seconds(1);
}

void CraftInventoryUI::LightResult() {
  if (const Item* item = slots[0]->itemConnect.Get())
    slots[0]->SetLightSuccessEffect(true, item->data.rarity);
  slots[0]->element->Refresh(false, true);
  eff->SetValue(0, 0.5f);
  // The delay outlasts the half-second fade to 0, so the first idle sweep doesn't cut it off.
  idleGlow = Keep(GlowIdly(0.75f));
}

void CraftInventoryUI::CloseFusionSuccessPanel() {
  isInShow = false;
  background->SetActive(false);
  for (const auto& group : controls) UIExtension::ShowCanvas(group.Get());
  InventoryUI::Instance()->InitInventory(1);
  ShowHangarBars(true);
  altar->catchesTouches = true;
  // Empties the slots and brings back what the show hid: the feeders put away by ResetFeeders and
  // the guide line.
  ShowTab();
}

}  // namespace game::ships
