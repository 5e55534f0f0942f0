// Which day is it, and how long ago was that? The whole game asks here, by these rules:
//
//  - The time is a web server's, counted on from there; until that has come, and without a network, it is the
//    device's. In both cases it is 2 seconds late, so that the game's day does not begin before the server's.
//  - A day is the server's, which knows the player's zone in whole hours only. So in India Now() is half an
//    hour behind the device; what shows a player the time of day takes engine::Time().Local().
//  - A moment is kept in universal time, so that a flight changes nothing.
//  - No pause lasts longer than it is long. A moment that is still to come was noted by a wrong clock: the
//    pause that it began is over, and no time has passed since.
//  - A day comes only once. Whoever begins something anew asks whether the last day GoesOn().
//  - A day of the year, or a month, is saved with its year, or it would come again after one. Where older
//    versions of the game have saved none, it is this year's.
//  - What belongs to the device begins its day with dateChanged; what belongs to an account, at NewDay()
//    (game/app/new_day.h), which may have to wait for a login or may have come on another phone. AccountDay()
//    (game/data/account/daily_values.h) tells which one it has. What the server keeps, such as quests, has
//    the day that Reports::Today() tells (game/net/session/reports.h).
//  - An offer that comes only once waits for HasNetworkTime(). Begun on a wrong date, it would be over
//    as soon as the right one is known.
//
// Moments in the account's data: game/data/account/account_helpers.h.
#pragma once

#include "game/core/singletons.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

class TimeFromToGoogle : public Singleton<TimeFromToGoogle> {
 public:
  DateTime Now() const;         // local
  DateTime TimeGoogle() const;  // the same in universal time, to be kept

  DateTime Today() const { return Now().Date(); }
  // Whether that day goes on, even if a flight west has brought back the one before. One that is farther
  // ahead was noted by a wrong clock.
  bool GoesOn(DateTime day) const;
  // The day of which an answer tells if it is asked for now. Shortly before midnight the server may be on the
  // next day already: until IsDaySure(), reads wait for it.
  DateTime ServersToday() const;
  bool IsDaySure() const { return Today() == ServersToday(); }

  // All are 0 if nothing is noted. A pause has its begin noted, or its end; what is left are whole seconds.
  TimeSpan Since(std::optional<DateTime> moment) const;
  int PauseLeft(int seconds, std::optional<DateTime> began) const;
  int PauseLeftUntil(std::optional<DateTime> end, int seconds) const;
  static DateTime UtcNow() { return engine::Time().Utc(); }
  DateTime UbbiasedTime() const { return Now(); }
  static bool isUsingUbbiasedTime(DateTime networkTime, DateTime unbiasedTime);  // at most a minute apart
  // A timestamp for requests: grows with every call, even if the device's clock goes back.
  static int64_t NowToUnixTime();
  static DateTime ConvertStringToDateTime(const std::string& text);  // throws std::invalid_argument
  static std::string GetAgoTimeMHD(TimeSpan span);                   // "3 hour(s) ago"
  void RequestTimeGoogle();  // fetches the time anew; until it comes, the clock goes on as before
  bool HasNetworkTime() const { return hasTimeGoogle; }

  engine::Event<> dateChanged;  // Today() is another day: at midnight, or when a wrong date is set right

  std::string server;  // any URL that sends a Date header; empty: use the device's clock
  // Asks no server: counts on from the device's time at the start, whatever the player sets it to later.
  bool isUsingUnbiasedTime = false;
  int FirstDayPlay = 0;  // the day of the month of the first login
  int zone;              // the UTC offset in whole hours. Logins tell it to the server, so it lasts for a run

  TimeFromToGoogle();
  void Created() override;
  void Update() override;

 private:
  engine::Routine Fetch();
  void CountFrom(DateTime utc);
  DateTime KnownTime() const;
  engine::RunningRoutine fetching;
  bool hasTimeGoogle = false;
  DateTime today;  // when last looked at
  TimeSpan ahead;  // offset of the network's time from the device's
};

}  // namespace game
