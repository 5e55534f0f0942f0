/*
 * Lets the player start a public match once no slot of the lineup is empty. The ships themselves
 * belong to SelectShipArenaPopUp on the same object; this popup reads them, shows or hides the
 * play button, and carries the events that slots and ship list share. While it is enabled the
 * lobby's mode cards are hidden, and its end empties the slots and brings the cards back.
 */
#include "game/pvp/lineup/pop_up_arena_1v1.h"

#include "engine/ui/drag_list.h"
#include "engine/ui/properties.h"
#include "game/net/login/login.h"
#include "game/pvp/lineup/lineup.h"
#include "game/pvp/lobby/pvp_room_ui.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"

namespace game::pvp {
namespace {
bool HasEmptySlot(const SelectShipArenaPopUp& lineup) {
  return std::ranges::count(lineup.GetListShipUsing(), -1) > 0;
}

void ShowLobbyModes(bool on) {
  if (PvPRoomUI::Exists()) PvPRoomUI::Instance()->ShowModes(on);
}
}  // namespace

Ref<PopUpArena1v1>& PopUpArena1v1::Instance() {
  static engine::Scoped<Ref<PopUpArena1v1>> newest(engine::Scope::App);
  return *newest;
}

void PopUpArena1v1::Created() {
  Instance() = this;
  kit::View(object).Get<kit::PriceButton>("Play").SetPriceIfOwned(RewardItem::Energy, kEnergyOfMatch);
  KtPvPConfig::Instance()->TakeStoredLineup();
  kit::View(object).Get<BasePopupUI>("ShipList").onCloseAction.Add(this, [this] {
    if (IsOpen()) confirmSelectShipEvent.Raise();
  });
}

void PopUpArena1v1::Enabled() {
  ShowLobbyModes(false);
  Run(OfferPlayIfComplete());
}

// Counts what the slots show after two frame ends, not at once. With a gap in the lineup nothing
// changes here.
engine::Routine PopUpArena1v1::OfferPlayIfComplete() {
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  if (!HasEmptySlot(*Get<SelectShipArenaPopUp>())) ShowPlayBtn(true);
}

// The registry makes a new one for every showing, so nothing else needs a reset.
void PopUpArena1v1::Disabled() {
  BasePopupUI::Disabled();
  if (engine::Objects().Closing()) return;
  ResetAll();
  ShowLobbyModes(true);
}

void PopUpArena1v1::ResetAll() { Get<SelectShipArenaPopUp>()->Reset(); }

void PopUpArena1v1::ShowPlayBtn(bool val) {
  const kit::View parts(object);
  parts.Show("PleaseSelect3Ship", !val);
  parts.Show("RecommendSwap", val);
  // The slots can be dragged only while the button is offered, so a lineup with a gap keeps its
  // order.
  parts.Get<engine::DragList>("Slots").SetLocked(!val);
  // Out of sight it is switched off, since a safe area would leave it on the screen.
  engine::SceneObject* play = &parts.Find("Play");
  if (val) play->SetActive(true);
  // Ends the slide of an earlier call, or two would pull the same y, one to 119 and one to -100.
  sliding.End();
  sliding = engine::Tween(play->Get<engine::Frame>())
                .To(engine::kAnchoredY, val ? 119 : -100, 0.5f)
                .OnEnd(this, [=] { play->SetActive(val); });
}

void PopUpArena1v1::SetRoomId(const std::string& text) {
  // An empty text hides the id, which is how FindingPlayerPopUp clears it when the player leaves.
  kit::View(object).Show("Room",
                         !text.empty() && KtPvPConfig::Instance()->modeCurrent == PvPSelectMode::Public);
  kit::View(object).SetText("Room/Id", text);
}

void PopUpArena1v1::OnStartBtnClick() {
  SelectShipArenaPopUp& lineup = *Get<SelectShipArenaPopUp>();
  if (HasEmptySlot(lineup)) return ToastManager::Refuse(engine::Texts::Of("arena-lineup-open"));
  if (!RequireOnline()) return;
  lineup.StoreOrder();
  PvPWSExtension::JoinPublicRoomPvP();
}

DESCRIBE(PopUpArena1v1, OnStartBtnClick, OnSwapSlot);

}  // namespace game::pvp
