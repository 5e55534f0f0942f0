/*
 * Sets up the account features below the hub after a login, makes them drop their state at
 * log-out, and stores what a first login needs. Login events drive both directions, and the phase
 * lets only the first of repeated calls through. The two first-login paths share one marker, so
 * the starting energy is not filled again once that is set.
 */
#include "game/app/hub.h"

#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_information.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/net/login/login.h"
#include "game/net/pellar_log.h"

namespace game {

void VelmManager::Start() {
  Login::Get().ended.Add(this, [this](bool) { SetUp(); });
  Login::Get().accountCloses.Add(this, &VelmManager::UserLogOutEvent);
  // The data may have been applied before this Start, in which case waiting for the login's end
  // could miss it.
  if (isDayReq()) SetUp();
}

void VelmManager::SetUp() {
  if (std::exchange(phase, Phase::SetUp) == Phase::SetUp) return;
  for (AccountFeature* feature : object->AllBelow<AccountFeature>(true))
    Guarded(this, "setting up a feature", [&] { feature->Init(); });
}

void VelmManager::UserLogOutEvent() {
  // A log-out before any setup still reaches the features; only a repeated one is dropped.
  if (std::exchange(phase, Phase::LoggedOut) == Phase::LoggedOut) return;
  std::vector<AccountFeature*> features = object->AllBelow<AccountFeature>(true);
  // An unlisted class gets the end iterator and sorts last, keeping its place among the others:
  // with logOutOrder {B, A}, features A, C, B are called as B, A, C.
  std::ranges::stable_sort(features, {}, [this](AccountFeature* feature) {
    return std::ranges::find(logOutOrder, dynamic_cast<engine::Component&>(*feature).Class().name);
  });
  for (AccountFeature* feature : features) Guarded(this, "logging out", [&] { feature->UserLogOutEvent(); });
  onLogOut.Raise();
}
DESCRIBE(VelmManager, onLogOut, logOutOrder, UserLogOutEvent);

// --- First login ---

namespace {
void MarkFirstLogin() {
  if (FirstTimeLogin::GetFirstTimeLogin() != 0) return;
  CurrencyDataSystem::SetEnergy(Const::EnergyMax);
  DataManager::SendSetDataAsync(DBF::FIRST_LOGIN, 1);
}
}  // namespace

int FirstTimeLogin::GetFirstTimeLogin() { return DataManager::GetDataInt(DBF::FIRST_LOGIN); }

void FirstTimeLogin::SetFirstTimeLogin() {
  PellarLog::LogSuccess("Done Tutorial");
  MarkFirstLogin();
  TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  MGEncryptedData::SetString("timefirstlogin", clock.Now().Text(Const::timeParseFormat));
  clock.FirstDayPlay = clock.Now().Day();
  deeds::Raise(deeds::FirstLogin{AccountInfomation::GetConnectStr()});
}

void FirstTimeLogin::SetChangeAccountLogin() {
  engine::LogInfo("an account that needs no tutorial");
  MarkFirstLogin();
  CurrencyDataSystem::ChangeGold(1000);
}

}  // namespace game
