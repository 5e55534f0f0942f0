// Spinning the two wheels of the lucky spin. A spin is paid, counted, drawn and granted in one call, so that
// leaving the game while the wheel turns loses nothing; the screen only shows what came out.
#pragma once

#include <memory>

#include "engine/time/routine.h"
#include "game/state/liveops/spin/spin_manager.h"
#include "game/state/rewards/claim.h"

namespace game::liveops {

inline constexpr int kWheelSlots = 14;

struct SpinResult {
  std::vector<int> slots;   // one for each turn
  rewards::Rewards prizes;  // of each turn; a random stone or recipe has become a concrete one
  engine::Outcome came;     // ends once the server has made the equipment; all is left to rewards::Arrivals
};

namespace LuckySpin {

inline constexpr int kSpinCostGem = 20, kSpinMythCostGem = 30, kTenSpinsCostGem = 280;
inline constexpr int kMythSpinsADay = 10;  // after which gems buy no more
inline constexpr int kFirstMythLevel = 11;

const rewards::Rewards& Gifts(SpinType wheel);  // by slot
int SlotOfDraw(SpinType wheel, float draw);
float PercentOf(SpinType wheel, int slot);
bool IsMythLocked();

// Video: it has been watched. TenForGems is the mythic wheel's, Free the normal one's.
enum class Payment { None, Ticket, Free, Video, Gems, TenForGems };
enum class Refusal { Offline, NoTicket, CoolingDown, NoSpinsLeft, NoGems };

std::optional<Refusal> WhyNot(SpinType wheel, Payment payment);
// Null, and nothing happens, if it is refused.
std::shared_ptr<const SpinResult> Spin(SpinType wheel, Payment payment);

}  // namespace LuckySpin
}  // namespace game::liveops
