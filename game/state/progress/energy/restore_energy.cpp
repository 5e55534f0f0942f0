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

engine::Routine RestoreEnergy::CounterTime() {
  for (timeCount = kSecondsPerPoint; timeCount > 0; --timeCount) co_await engine::RealSeconds(1);
  isTimeCounter = false;
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, 1);
}

void RestoreEnergy::CatchUp() {
  if (IsFull()) return;
  const TimeSpan away =
      TimeFromToGoogle::Instance()->Now() - DataManager::GetDataDateTime(Const::timelastchangeenergy);
  const int room = VelmUtil::GetMaxEneryCollec() - CurrencyDataSystem::Energy();
  // Even a change of 0 notes the time; a clock that was set back takes nothing away.
  const double points = std::clamp<double>(away.TotalSeconds() / kSecondsPerPoint, 0, room);
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, static_cast<int>(points));
  CheckEnergyTime();
}
DESCRIBE(RestoreEnergy);

}  // namespace game::progress
