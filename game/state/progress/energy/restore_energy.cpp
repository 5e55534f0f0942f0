#include "game/state/progress/energy/restore_energy.h"

#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"

namespace game::progress {

bool RestoreEnergy::IsFull() { return CurrencyDataSystem::Energy() >= VelmUtil::GetMaxEneryCollec(); }

void RestoreEnergy::Init() {
  // Who plays offline after a log-out begins like a new player. The server has numbers of its own.
  if (!AccountData::Now().numbers.Has("energy")) DataManager::SetLocalData("energy", Const::EnergyMax);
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

// After the phone's sleep more than a point has come back. It is added at once, since the next change of
// energy, such as the price of a battle, starts the time anew.
engine::Routine RestoreEnergy::CounterTime() {
  timeCount = kSecondsPerPoint;
  do co_await engine::RealSeconds(1);
  while (--timeCount > 0 && PointsSinceChange() == 0);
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
  const TimeSpan away = TimeExtension::SinceNoted(Const::timelastchangeenergy);
  const int room = VelmUtil::GetMaxEneryCollec() - CurrencyDataSystem::Energy();
  return static_cast<int>(std::min<double>(away.TotalSeconds() / kSecondsPerPoint, room));
}
DESCRIBE(RestoreEnergy);

}  // namespace game::progress
