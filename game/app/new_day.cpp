#include "game/app/new_day.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "protocol/messages/home.h"

namespace game {

namespace {
constexpr const char kStonesToday[] = "InfStoneCollectedDay";
}  // namespace

engine::Event<>& NewDay() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void UpdateDailyData::Created() { day = TimeFromToGoogle::Instance()->Today(); }

void UpdateDailyData::Update() {
  const AccountData& account = AccountData::Now();
  // A login may tell that the day has begun on another phone. Whoever plays on meanwhile need not wait for
  // it.
  if (!account.applied || (Login::Get().Busy() && playing != account.id)) return;
  playing = account.id;
  // The server begins a player's day once it hears of it: before anything is read for that day. Every login
  // tells it too.
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const DateTime before = std::exchange(day, clock.Today());
  if (day != before && Login::Get().IsOnline()) AskUntilTold(protocol::GetDayLogin{});
  if (DataManager::GetDataString(DBF::LAST_DAY).starts_with(AccountDay().Text("yyyyMMdd"))) return;
  DropWhatNotesItsDay();
  UpdateDataOnNewDay();
  DataManager::SendSetDataDateTimeAsync(DBF::LAST_DAY, clock.Now());
  TimeExtension::NoteTime(DBF::LAST_DAY_BEGAN);
}

void UpdateDailyData::UpdateDataOnNewDay() {
  DataManager::SendSetDataAsync(kStonesToday, 0);
  NewDay().Raise();
}
DESCRIBE(UpdateDailyData, UpdateDataOnNewDay);

}  // namespace game
