#include "game/state/progress/energy/restore_energy.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"

namespace game::progress {

bool RestoreEnergy::IsFull() { return CurrencyDataSystem::Energy() >= VelmUtil::GetMaxEneryCollec(); }

void RestoreEnergy::Init() {
  if (!std::exchange(isListening, true))
    CurrencyDataSystem::energyChangeListner().Add(this, &RestoreEnergy::CheckEnergyTime);
  engine::LogInfo("==Init RestoreEnergy Done==");
}

void RestoreEnergy::UserLogOutEvent() {
  CurrencyDataSystem::energyChangeListner().Remove(this, &RestoreEnergy::CheckEnergyTime);
  isListening = isTimeCounter = false;
  counting.Stop();
}

void RestoreEnergy::CheckEnergyTime() {
  if (isTimeCounter || IsFull()) return;
  isTimeCounter = true;
  counting = Run(CounterTime());
}

// The last change may lie further back than the countdown: the phone has slept, or no display has collected a
// night's energy yet. A single point would note a new change, and the rest would be lost.
engine::Routine RestoreEnergy::CounterTime() {
  for (timeCount = kSecondsPerPoint; timeCount > 0; --timeCount) co_await engine::RealSeconds(1);
  isTimeCounter = false;
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, std::max(PointsSinceChange(), 1));
}

void RestoreEnergy::CatchUp() {
  if (IsFull()) return;
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, PointsSinceChange());  // even 0 notes the time
  CheckEnergyTime();
}

int RestoreEnergy::PointsSinceChange() {
  if (IsFull()) return 0;
  const TimeSpan away =
      TimeFromToGoogle::Instance()->Now() - DataManager::GetDataDateTime(Const::timelastchangeenergy);
  const int room = VelmUtil::GetMaxEneryCollec() - CurrencyDataSystem::Energy();
  // A clock that was set back takes nothing away.
  return static_cast<int>(std::clamp<double>(away.TotalSeconds() / kSecondsPerPoint, 0, room));
}
DESCRIBE(RestoreEnergy);

}  // namespace game::progress
