// The rich account's tickets for both wheels.
#include "game/devtools/rich/rich_account.h"
#include "game/state/liveops/spin/spin_manager.h"

namespace game::liveops {
namespace {

const RichShare ticketsForBothWheels([] {
  SpinManager::ChangeSpinTicket(std::max(0, 25 - SpinManager::SpinTicket()));
  SpinManager::ChangeMythSpinTicket(std::max(0, 9 - SpinManager::MythSpinTicket()));
});

}  // namespace
}  // namespace game::liveops
