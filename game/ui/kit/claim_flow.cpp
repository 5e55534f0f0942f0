/*
 * Guards reward claims with one shared block, grants the rewards and brings up the dialog that
 * shows them. Claim gets its token from Begin, runs the order's `taken`, then grants: plain
 * rewards are shown from the reply's callback, while equipment goes through ClaimEquipment, which
 * holds the token until the wait is over. In both cases the goods are put on the list of
 * rewards::Arrivals before Show is asked, so what can't be shown now is still there for
 * ShowNextArrivals.
 */
#include "game/ui/kit/claim_flow.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using ships::InventoryRuntimeManager::ItemsWithIds;

namespace {
bool IsInBattle() { return GameManager::GameStateCurrent() == GameState::InGameplay; }
// A dialog that opens then would lie over the battle that begins, or be closed with the old scene.
bool IsLoading() { return WaitScene::Exists() && WaitScene::Instance()->loading->IsShown(); }
// A paused battle does not count, so a reward can be shown over the pause.
bool IsFighting() { return IsInBattle() && !engine::Time().Paused(); }

// All that he has not seen yet. Items that he has used up meanwhile leave the list.
RewardsShown Arrived(const engine::Wording& title) {
  // What is taken off the list goes back at once, because it has to stay listed until a dialog has
  // shown it.
  const rewards::Claimed all = rewards::Arrivals::TakeAll();
  const RewardsShown shown{title, all.counted, ItemsWithIds(all.items)};
  rewards::Arrivals::Add(shown.Goods());
  return shown;
}
}  // namespace

engine::Token ClaimFlow::Begin(Server server) {
  // The waiting overlay may call the lambda after the flow is gone, so it holds a Ref and tests it
  // first.
  const engine::Ref flow = Instance();
  engine::Block& pending = flow->pending;
  if (pending.On()) {
    // Another claim is pending. Only a caller that needs the server gets the overlay; the others
    // are refused without a word.
    if (server == Server::MustHear)
      WebSocketManager::Get().ShowWaitingWhile([flow] { return flow && flow->pending.On(); });
    return {};
  }
  if (server == Server::NotNeeded || WebSocketManager::Get().ConnectReady()) return pending.Ask();
  SayOffline();
  return {};
}

bool ClaimFlow::Claim(const Order& order) {
  const bool hasEquipment = rewards::HasEquipment(order.rewards);
  engine::Token claim = Begin(hasEquipment ? Server::MustHear : order.server);
  if (!claim) return false;

  // Comes after the guard, so that a claim turned away by Begin leaves the prize unmarked.
  order.taken();
  ClaimFlow& flow = *Instance();
  // True means only that the routine has begun; the reply comes later.
  if (hasEquipment) return flow.Keep(flow.ClaimEquipment(order, std::move(claim))), true;
  const auto show = [order](const rewards::Claimed& claimed) {
    rewards::Arrivals::Add(claimed);
    Show({order.title, claimed.counted}, order.dialog, order.closed);
  };
  return rewards::Claim(order.rewards, order.reason, {&flow, show});
}

engine::Routine ClaimFlow::ClaimEquipment(Order order, engine::Token claim) {
  const engine::Token overlay = WebSocketManager::Get().ShowWaiting();
  engine::Pledge made;
  const auto leave = [&made](const rewards::Claimed& claimed) {
    rewards::Arrivals::Add(claimed);
    made.End(true);
  };
  rewards::Claim(order.rewards, order.reason, {this, leave});
  co_await ShowWhatComes(made.Get(), order.title, order.dialog, order.closed);
}

engine::Routine ClaimFlow::ShowWhatComes(engine::Outcome reply, engine::Wording title, Dialog dialog,
                                         engine::Callback<> closed) {
  // Made before the wait, so that it knows the place where the reward was asked for.
  const StillHere stillHere("reward");
  if (!co_await reply || !stillHere()) co_return;
  Show(Arrived(title), dialog, closed);
}

void ClaimFlow::Show(RewardsShown shown, Dialog dialog, engine::Callback<> closed) {
  if ((shown.items.empty() && shown.Totals().empty()) || IsLoading() || IsFighting()) return closed();
  CanvasPopup::instance()->Show(dialog == Dialog::Bigger ? "ShowDialogRewardBigger" : "ShowDialogReward",
                                std::move(shown), {.closed = std::move(closed)});
}

bool ClaimFlow::ShowNextArrivals() {
  // A ship goes first and alone; other arrivals wait for a later call.
  if (const std::optional<ShipIndex> ship = IsLoading() ? std::nullopt : rewards::Arrivals::Ship()) {
    CanvasPopup::instance()->Show("ShowUnlockedNewShipEndGame", ships::ShipChoice{*ship});
    return true;
  }
  const RewardsShown arrived = Arrived(RewardsShown().title);
  if (arrived.Totals().empty() && arrived.items.empty()) return false;
  Show(arrived, Dialog::Bigger);
  return true;
}

DESCRIBE(ClaimFlow);

}  // namespace game::kit
