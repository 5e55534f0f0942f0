/*
 * Gives energy back over time with a countdown that runs only while energy is lacking. Init
 * listens for changes of energy, each change calls CheckEnergyTime, and the countdown ends in a
 * change of its own, which starts the next one until the maximum is reached. `isTimeCounter` keeps
 * a second countdown from starting beside the first.
 */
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
  // A repeated Init must not add the listener twice.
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
  timeCount = CurrencyDataSystem::kSecondsPerEnergy;
  do co_await engine::RealSeconds(1);
  while (--timeCount > 0 && CurrencyDataSystem::RecoveredEnergy() == 0);  // the phone may have slept
  // Cleared before the change of energy, whose listener would otherwise take the countdown for
  // still running and start no new one.
  isTimeCounter = false;
  // ChangeEnergy adds recovered energy by itself, so the point is given here only if there is
  // none; otherwise it would count twice.
  CurrencyDataSystem::ChangeEnergy(CurrencyDataSystem::RecoveredEnergy() == 0 ? 1 : 0);
}

void RestoreEnergy::CatchUp() {
  if (IsFull()) return;
  CurrencyDataSystem::ChangeEnergy(0);
  CheckEnergyTime();
}
DESCRIBE(RestoreEnergy);

}  // namespace game::progress
