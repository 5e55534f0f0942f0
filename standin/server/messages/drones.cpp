// Drones. The game writes their levels itself; the server only hears of each upgrade.
#include "protocol/messages/drones.h"

#include "standin/server/handlers.h"

namespace standin {
namespace {

const Answer<protocol::UpgradeDrone> droneUpgraded([](Context& c, const protocol::UpgradeDrone& told) {
  Require(c.account.numbers.Find("DRL" + std::to_string(told.i)) != nullptr, Status::InvalidParam);
});

}  // namespace
}  // namespace standin
