#include "game/app/new_day.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/reports.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/home.h"

namespace game {

namespace {
constexpr const char kStonesToday[] = "InfStoneCollectedDay";
const OnReply<protocol::GetDayLogin> dayTold([](const auto&, const auto&) { ServersNewDay().Raise(); });
}  // namespace

engine::Event<>& NewDay() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

engine::Event<>& ServersNewDay() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void UpdateDailyData::Created() { serversDay = TimeFromToGoogle::Instance()->ServersDay(); }

void UpdateDailyData::Update() {
  const AccountData& account = AccountData::Now();
  // A login may bring a later day, but whoever plays on through midnight need not wait for it.
  if (!account.applied || (Login::Get().Busy() && playing != account.id)) return;
  playing = account.id;
  // What was done before a day is told before it.
  if (WebSocketManager::Get().ConnectReady() && Reports::AreAnyDue()) return;
  // A day begins for the server once it hears of it. Every login tells it too.
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  if (std::exchange(serversDay, clock.ServersDay()) != clock.ServersDay()) TellServer();
  if (DataManager::GetDataString(DBF::LAST_DAY).starts_with(clock.Today().Text("yyyyMMdd"))) return;
  UpdateDataOnNewDay();
  DataManager::SendSetDataDateTimeAsync(DBF::LAST_DAY, clock.Now());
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
