#include "game/app/new_day.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "protocol/messages/home.h"

namespace game {

namespace {
constexpr const char kStonesToday[] = "InfStoneCollectedDay";
constexpr float kLatest = 15;  // seconds that the server's day may be late; mostly it is less than one
}  // namespace

engine::Event<>& NewDay() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

bool MayServersDayBeLate() {
  const engine::DateTime now = TimeFromToGoogle::Instance()->Now();
  return now - now.Date() < engine::TimeSpan::Seconds(kLatest);
}

void UpdateDailyData::Created() {
  Every(1, &UpdateDailyData::CheckDay, engine::TimeKind::Real);
  Login::Get().ended.Add(this,
                         [this](bool) { After(0, &UpdateDailyData::CheckDay, engine::TimeKind::Real); });
}

void UpdateDailyData::CheckDay() {
  const AccountData& account = AccountData::Now();
  // A login may bring a later day, but whoever plays on through midnight need not wait for it.
  if (!account.applied || (Login::Get().Busy() && playing != account.id)) return;
  playing = account.id;
  const engine::DateTime now = TimeFromToGoogle::Instance()->Now();
  if (DataManager::GetDataString(DBF::LAST_DAY).starts_with(now.Text("yyyyMMdd"))) return;
  // The server hears of the day first: what is read for the new day may count it. Every login tells it too.
  TellServer();
  if (MayServersDayBeLate()) {
    for (const float later : {2.f, kLatest})
      After(later, &UpdateDailyData::TellServer, engine::TimeKind::Real);
  }
  UpdateDataOnNewDay();
  DataManager::SendSetDataDateTimeAsync(DBF::LAST_DAY, now);
}

void UpdateDailyData::TellServer() {
  if (Login::Get().IsOnline()) AskUntilTold(protocol::GetDayLogin{});
}

void UpdateDailyData::UpdateDataOnNewDay() {
  DataManager::SendSetDataAsync(kStonesToday, 0);
  NewDay().Raise();
}
DESCRIBE(UpdateDailyData, UpdateDataOnNewDay);

}  // namespace game
