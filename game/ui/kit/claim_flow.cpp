#include "game/ui/kit/claim_flow.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using ships::InventoryRuntimeManager::ItemsWithIds;

namespace {
bool IsInBattle() { return GameManager::GameStateCurrent() == GameState::InGameplay; }
// A dialog that opens then would lie over the battle that begins, or be closed with the old scene.
bool IsLoading() { return WaitScene::Exists() && WaitScene::Instance()->loading->IsShown(); }
bool IsFighting() { return IsInBattle() && !engine::Time().Paused(); }
void SayOffline() { ToastManager::Refuse(engine::Texts::Of("network-offline")); }
}  // namespace

void ClaimFlow::Created() {
  TSingleton::Created();
  ships::EquipmentEvents().given.Add(this, [](const rewards::ItemIds& ids) {
    IsInBattle() ? rewards::Arrivals::Add({.counted = {}, .items = ids}) : Show({.items = ItemsWithIds(ids)});
  });
}

engine::Token ClaimFlow::Begin(Server server) {
  const engine::Ref flow = Instance();
  engine::Block& pending = flow->pending;
  if (pending.On()) {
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

  order.taken();
  // The flow owns the reply, so that the player sees what came even after the screen has closed.
  ClaimFlow& flow = *Instance();
  flow.untilGranted.push_back(std::move(claim));
  if (hasEquipment) flow.untilGranted.push_back(WebSocketManager::Get().ShowWaiting());
  const auto stillHere = hasEquipment ? std::make_shared<StillHere>("reward") : nullptr;
  const auto granted = [&flow, order, stillHere](const rewards::Claimed& claimed) {
    flow.untilGranted.clear();
    if (stillHere && !(*stillHere)()) return rewards::Arrivals::Add(claimed);
    Show({order.title, claimed.counted, ItemsWithIds(claimed.items)}, order.dialog, order.closed);
  };
  return rewards::Claim(order.rewards, order.reason, {&flow, granted});
}

void ClaimFlow::Show(RewardsShown shown, Dialog dialog, engine::Callback<> closed) {
  if (shown.items.empty() && shown.Totals().empty()) return closed();
  if (IsLoading() || IsFighting()) {
    rewards::Claimed unseen{.counted = shown.rewards};
    for (const ships::ItemData& item : shown.items) unseen.items.push_back(item.id);
    rewards::Arrivals::Add(unseen);
    return closed();
  }
  CanvasPopup::instance()->Show(dialog == Dialog::Bigger ? "ShowDialogRewardBigger" : "ShowDialogReward",
                                std::move(shown), {.closed = std::move(closed)});
}

bool ClaimFlow::ShowArrivals(Dialog dialog) {
  if (const std::optional<ShipIndex> ship = IsLoading() ? std::nullopt : rewards::Arrivals::TakeShip()) {
    CanvasPopup::instance()->Show("ShowUnlockedNewShipEndGame", ships::ShipChoice{*ship});
    return true;
  }
  const rewards::Claimed came = rewards::Arrivals::TakeAll();
  if (came.counted.empty() && came.items.empty()) return false;
  Show({.rewards = came.counted, .items = ItemsWithIds(came.items)}, dialog);
  return true;
}

DESCRIBE(ClaimFlow);

}  // namespace game::kit
