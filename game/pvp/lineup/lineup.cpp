/*
 * Lets the player fill the slots of an arena lineup from a list of ships. A click on a slot notes
 * its index in the arena's `slotPicking` and opens the list; a ship switched there is raised as an
 * event, and the slot with that index shows it. What the slots show is provisional until the
 * confirm event, on which each slot writes its ship to the popup's copy and to KtPvPConfig. After
 * that `slotPicking` goes back to -1, which means that no slot is being edited, and another slot
 * can be clicked.
 */
#include "game/pvp/lineup/lineup.h"

#include "engine/draw/screen.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/properties.h"
#include "engine/ui/raise.h"
#include "engine/ui/toggle.h"
#include "game/app/menu_hub.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/looks/colors.h"
#include "game/pvp/lineup/pop_up_arena_1v1.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::pvp {
using engine::Tween;

namespace {
constexpr float kSlotFocusSeconds = 0.25f;
constexpr std::array kStats{"Attack", "Health", "Armor", "Bullet"};  // in the order of their icons

// Slots and icons must sit below an object that has both PopUpArena1v1 and SelectShipArenaPopUp,
// as neither lookup checks for null.
PopUpArena1v1& ArenaAbove(const engine::Component& part) { return *part.object->GetAbove<PopUpArena1v1>(); }
SelectShipArenaPopUp& LineupAbove(const engine::Component& part) {
  return *ArenaAbove(part).Get<SelectShipArenaPopUp>();
}
}  // namespace

// --- A slot ---

void EachSlotShipInPvp::Created() {
  // Sets `index`, which SelectShip compares and Enabled needs for the delay and the stored ship.
  TakePosition();
  PopUpArena1v1& arena = ArenaAbove(*this);
  arena.selectShipEvent.Add(this, &EachSlotShipInPvp::SelectShip);
  arena.confirmSelectShipEvent.Add(this, &EachSlotShipInPvp::ConfirmSelectShip);
  arena.onSwapSlotShipEvent.Add(this, &EachSlotShipInPvp::OnSwapListen);
}

void EachSlotShipInPvp::Enabled() {
  constexpr float kStartSizeY = 310, kEndSizeY = 560;
  SetStatsDetailNull();
  engine::Frame& child = Parts().Get<engine::Frame>("Child");
  engine::FadeGroup* content = &Parts().Get<engine::FadeGroup>("Content");
  // Starts folded again, as an earlier showing has left the height at 560. The slots unfold one
  // after another: slot 2 waits 0.2 s, grows for 0.25 s, and its content follows at 0.45 s.
  child.SetHeight(kStartSizeY);
  content->alpha = 0;
  Tween(child)
      .To(engine::kSize, {child.Width(), kEndSizeY}, 0.25f)
      .Delay(0.1f * index)
      .OnEnd(this, [content] { UIExtension::ShowCanvas(content, 0.2f); });
  // An empty slot is stored as -1 and keeps the prompts set above.
  if (const int stored = KtPvPConfig::Instance()->GetShipInSlot(index); stored != -1) ForceSelect(stored);
}

void EachSlotShipInPvp::OnClick() { LineupAbove(*this).OnSelectBtnClick(*this); }

// Every slot hears the event. While `slotPicking` is -1 none of them matches, so the lineup can't
// change by it.
void EachSlotShipInPvp::SelectShip(int ship) {
  if (index == ArenaAbove(*this).slotPicking) ForceSelect(ship);
}

// Changes what the slot holds and shows, but stores nothing; that waits for ConfirmSelectShip.
void EachSlotShipInPvp::ForceSelect(int ship) {
  shipUsingThisSlot = ship;
  Load(ship);
  SetStatsDetail(ship);
}

// The slots that were not edited answer too and write the ship they already hold.
void EachSlotShipInPvp::ConfirmSelectShip() { LineupAbove(*this).AddShipToList(index, shipUsingThisSlot); }

// Changes the pictures alone; `shipUsingThisSlot` is cleared by SelectShipArenaPopUp::Reset.
void EachSlotShipInPvp::Reset() {
  Parts().Show("Plus", true);
  Parts().Show("Figure", false);
}

// Takes ship indices 0 to 7, one for each height in the table; `at` throws on others, also on -1,
// so callers must sort out empty slots first. Ship 4 stands at 180 / 100 = 1.8.
void EachSlotShipInPvp::Load(int ship) {
  constexpr std::array kShipYPos{164.2f, 164.2f, 173.4f, 173.4f, 180.f, 173.4f, 173.4f, 160.f};
  Parts().Show("Plus", false);
  Parts().Show("Figure", true);
  engine::Skeleton& figure = Parts().Get<engine::Skeleton>("Figure");
  VelmOther::GetShipSkeletonData(ShipIndex(ship), figure);
  figure.Play("idle", {.loop = true});
  Parts().Find("Ship").SetPosition({0, kShipYPos.at(ship) / 100, 0});
}

void EachSlotShipInPvp::SetStatsDetail(int ship) {
  const std::array data = ShipDataManager::GetFinalShipData(ShipIndex(ship));  // the level comes first
  Parts().SetText("Name", ShipDataManager::GetShipNameTxt(ShipIndex(ship)));
  // Skips the level in data[0]: Attack is sprite 0 with data[1], Bullet is sprite 3 with data[4].
  for (int stat = 0; stat < std::ssize(kStats); ++stat)
    Parts().SetText(kStats[stat], engine::Format("<sprite={0}> {1:N0}", stat, data[stat + 1]));
}

void EachSlotShipInPvp::SetStatsDetailNull() {
  Parts().SetText("Name", engine::Wording::Key("arena-select-ship"));
  Parts().SetText("Power", engine::Wording::Key("arena-combat-power"));
  for (int stat = 0; stat < std::ssize(kStats); ++stat)
    Parts().SetText(kStats[stat], engine::Format("<sprite={0}>", stat));
}

void EachSlotShipInPvp::DoSkeletonScale(bool focus, float seconds) {
  Tween(Parts().Find("Ship")).ScaleTo(focus ? 0.35f : 0.2f, seconds);
}

void EachSlotShipInPvp::MoveUp(bool up, float seconds, engine::Ease ease) {
  const engine::Vec2 screen = engine::Screen::Get().Size();
  // Tall screens leave more room: 1080 x 1920 has a ratio of 1.78 and rises by 170, 1536 x 2048
  // has 1.33 and rises by 100.
  const float rise = screen.y / screen.x > 1.7f ? 170 : 100;
  Tween(Parts().Get<engine::Frame>("Child")).To(engine::kAnchoredY, up ? rise : 0, seconds).Ease(ease);
}

// The place among the siblings decides number, background and colour, so this must run again
// whenever the slots are reordered.
void EachSlotShipInPvp::TakePosition() {
  index = object->Index();
  Parts().Get<engine::Image>("Child").picture = bgSpr.at(index);
  Parts().SetText("Number", std::to_string(index + 1));
  for (const Ref<engine::Image>& image : change) image->color = LineupAbove(*this).colors.at(index);
}

engine::Routine EachSlotShipInPvp::TakePositionAfterDrop() {
  // Lets two frames end before the index is read; the new sibling order has to be in place by
  // then.
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  TakePosition();
}

DESCRIBE(EachSlotShipInPvp, bgSpr, change, OnClick);

// --- The three slots ---

void SelectShipArenaPopUp::Created() {
  PopUpArena1v1& arena = *Get<PopUpArena1v1>();
  arena.onSwapSlotShipEvent.Add(this, &SelectShipArenaPopUp::OnSwapSlotListen);
  arena.confirmSelectShipEvent.Add(this, [this] { Run(OnConfirmSelectShip()); });
}

void SelectShipArenaPopUp::Enabled() {
  // The play button is decided from this copy, so it has to start from the stored lineup, with -1
  // for empty slots.
  for (int slot = 0; slot < kLineupSize; ++slot)
    currentShipsSelected[slot] = KtPvPConfig::Instance()->GetShipInSlot(slot);
}

// Callers take entry n for slot n, so the order must match the slots' indices.
std::vector<EachSlotShipInPvp*> SelectShipArenaPopUp::Slots() const {
  return object->AllBelow<EachSlotShipInPvp>(true);
}

// Reads what the slots show, including a choice not confirmed yet, unlike `currentShipsSelected`.
// There must not be more slots than entries in Ships, since transform does not check.
SelectShipArenaPopUp::Ships SelectShipArenaPopUp::GetListShipUsing() const {
  Ships ships{};
  std::ranges::transform(Slots(), ships.begin(), &EachSlotShipInPvp::shipUsingThisSlot);
  return ships;
}

// Leaves KtPvPConfig alone, so the next Enabled brings the stored lineup back into the copy.
void SelectShipArenaPopUp::Reset() {
  for (EachSlotShipInPvp* slot : Slots()) slot->shipUsingThisSlot = -1;
  currentShipsSelected.fill(-1);
}

// Writes the copy and the stored lineup together to keep them equal. A slot out of range throws
// before anything is stored.
void SelectShipArenaPopUp::AddShipToList(int slot, int ship) {
  currentShipsSelected.at(slot) = ship;
  KtPvPConfig::Instance()->SetShipInSlot(slot, ship);
}

void SelectShipArenaPopUp::StoreOrder() {
  const Ships shown = GetListShipUsing();
  for (int slot = 0; slot < kLineupSize; ++slot) {
    // Writes just the slots that differ: with 4, 2, 7 stored and 2, 4, 7 shown, slots 0 and 1 are
    // written and slot 2 is not.
    if (KtPvPConfig::Instance()->GetShipInSlot(slot) != shown[slot]) AddShipToList(slot, shown[slot]);
  }
}

void SelectShipArenaPopUp::OnSelectBtnClick(EachSlotShipInPvp& slot) {
  PopUpArena1v1& arena = *Get<PopUpArena1v1>();
  if (arena.slotPicking != -1) return;
  // Must be set before the list opens, as the icons compare their slot with it in Setup.
  arena.slotPicking = slot.object->Index();
  kit::View(object).Get<BasePopupUI>("ShipList").OpenPopup(-1200, 0.5f);
  Run(Focus(&slot));
}

engine::Routine SelectShipArenaPopUp::Focus(Ref<EachSlotShipInPvp> slot) {
  // Clicks stay off until the routine ends, 0.5 s in all, twice the length of the movement.
  // `raised` is a member and lasts longer, until the confirmation.
  const engine::Token clicksOff = PreventClick().Ask();
  Get<PopUpArena1v1>()->ShowPlayBtn(false);
  slot->DoSkeletonScale(true, kSlotFocusSeconds);
  slot->MoveUp(true, kSlotFocusSeconds, engine::Ease::InSine);
  raised = engine::Raise(*slot->object);
  co_await engine::RealSeconds(2 * kSlotFocusSeconds);
}

engine::Routine SelectShipArenaPopUp::OnConfirmSelectShip() {
  PopUpArena1v1& arena = *Get<PopUpArena1v1>();
  // A confirmation without an edited slot has nothing to move back.
  if (arena.slotPicking == -1) co_return;
  const engine::Token clicksOff = PreventClick().Ask();
  EachSlotShipInPvp* slot = Slots().at(arena.slotPicking);
  slot->DoSkeletonScale(false, kSlotFocusSeconds);
  slot->MoveUp(false, kSlotFocusSeconds, engine::Ease::InSine);
  Tween(slot->Get<engine::Frame>()).To(engine::kSize, oriSizeDelta, kSlotFocusSeconds);
  co_await engine::RealSeconds(kSlotFocusSeconds);
  // Lowered after the wait, so that the slot stays in front while it moves back.
  raised.End();
  arena.slotPicking = -1;
  // The wait above also gives all slots time to store their ships, whichever listener was called
  // first. One -1 left keeps the button hidden.
  arena.ShowPlayBtn(std::ranges::count(currentShipsSelected, -1) == 0);
}

DESCRIBE(SelectShipArenaPopUp, colors, oriSizeDelta);

// --- A ship of the list: "arena/ship_icon". Its place in the list is its ship index. ---

class EachIconShipInSelectPvp : public engine::Component {
 public:
  // Stores nothing itself; the slot already shows the ship and writes it on the confirm event.
  void OnConfirmBtnClick() { object->GetAbove<BasePopupUI>()->CloseByBackSystem(); }
  void SayAlreadySelected() { ToastManager::Refuse(engine::Texts::Of("arena-ship-taken")); }

  void Created() override {
    // Picture names count from 1: ship 0 has "rewards/ship_1".
    Parts().SetPicture("Ship", "rewards/ship_" + std::to_string(Ship() + 1));
    Parts().SetText("Name", ShipDataManager::GetShipNameTxt(ShipIndex(Ship())));
    Get<engine::Toggle>()->onChange.Add(this, &EachIconShipInSelectPvp::OnValueChangeFunc);
    ArenaAbove(*this).selectShipEvent.Add(this, &EachIconShipInSelectPvp::Refresh);
  }

  void Enabled() override { Setup(); }

  void Disabled() override {
    if (engine::Toggle* toggle = Get<engine::Toggle>()) toggle->Show(false);
  }

  void Setup() {
    constexpr std::array kOrdinals{"1st", "2nd", "3rd"};
    const SelectShipArenaPopUp::Ships lineup = LineupAbove(*this).GetListShipUsing();
    // A ship in no slot gets kLineupSize, which matches neither case below. With the lineup 4, -1,
    // 2 and slot 0 being edited, ship 4 counts as the edited one, ship 2 is marked "3rd", and ship
    // 5 gets 3 and no mark.
    const int slotUsingMe = static_cast<int>(std::ranges::find(lineup, Ship()) - lineup.begin());
    const bool isOfEditedSlot = slotUsingMe == ArenaAbove(*this).slotPicking;
    const bool isInOtherSlot = slotUsingMe < kLineupSize && !isOfEditedSlot;
    const bool isUnlocked = ShipDataManager::GetShipUnlock(ShipIndex(Ship()));

    Parts().Show("Selected", isInOtherSlot);
    if (isInOtherSlot) Parts().SetText("Ordinal", kOrdinals[slotUsingMe]);
    // Hidden before the toggle is set: where that raises onChange, both are shown again, and
    // hiding them later would undo it.
    Parts().Show("Selecting", false);
    Parts().Show("Confirm", false);
    Parts().Show("Padlock", !isUnlocked);
    Get<KtGrayscaleUI>()->SetValue(isUnlocked ? 0 : 1);
    engine::Toggle& toggle = *Get<engine::Toggle>();
    // Blocking ships of other slots keeps a ship from being in the lineup twice.
    toggle.SetInteractable(isUnlocked && !isInOtherSlot);
    toggle.Set(isUnlocked && isOfEditedSlot);
  }

  // Every icon hears every choice, so the button leaves the old icon as it appears on the new one.
  void Refresh(int chosen) { Parts().Show("Confirm", chosen == Ship()); }

  // The group switches the old ship off before the new one on, so the new one has the last word.
  void OnValueChangeFunc(bool on) {
    Parts().Show("Selecting", on);
    // Raised for off as well as on: going from ship 2 to ship 5 raises 2, then 5, and the slot
    // ends on 5.
    ArenaAbove(*this).selectShipEvent.Raise(Ship());
  }

 private:
  kit::View Parts() const { return object; }
  int Ship() const { return object->Index(); }
};
DESCRIBE(EachIconShipInSelectPvp, OnConfirmBtnClick, SayAlreadySelected, Setup, Refresh, OnValueChangeFunc);

}  // namespace game::pvp
