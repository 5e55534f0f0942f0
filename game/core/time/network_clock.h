// The game's calendar clock. It takes the true time from a web server and counts real time from there;
// until then, and without a network, it follows the device. In both cases it is 2 seconds late. So the game's
// day does not begin before the server's, and what is read on a new day tells of that day.
//
// The game's day is the server's, which knows the player's zone in whole hours only. So in India this clock
// is half an hour behind the device's; what shows a player the time of day takes engine::Time().Local().
#pragma once

#include "game/core/singletons.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

class TimeFromToGoogle : public Singleton<TimeFromToGoogle> {
 public:
  DateTime Now() const;                            // local
  DateTime Today() const { return Now().Date(); }  // the day on which daily things depend
  DateTime ServersToday() const;                   // tomorrow, if it may have begun there already
  DateTime TimeGoogle() const;                     // the same as Now in UTC
  // Seconds left of a short pause; 0 or less: it is over. So is one that seems to begin later: it was noted
  // in another time zone, or before the clock was set back.
  int PauseLeft(int seconds, DateTime began) const;
  static DateTime UtcNow() { return engine::Time().Utc(); }
  DateTime UbbiasedTime() const { return Now(); }
  static bool isUsingUbbiasedTime(DateTime networkTime, DateTime unbiasedTime);  // at most a minute apart
  // A timestamp for requests: grows with every call, even if the device's clock goes back.
  static int64_t NowToUnixTime();
  static DateTime ConvertStringToDateTime(const std::string& text);  // throws std::invalid_argument
  static std::string GetAgoTimeMHD(TimeSpan span);                   // "3 hour(s) ago"
  void RequestTimeGoogle();  // fetches the time anew; until it comes, the clock goes on as before
  bool HasNetworkTime() const { return hasTimeGoogle; }

  std::string server;  // any URL that sends a Date header; empty: use the device's clock
  // Asks no server: counts on from the device's time at the start, whatever the player sets it to later.
  bool isUsingUnbiasedTime = false;
  int FirstDayPlay = 0;  // the day of the month of the first login
  int zone;              // the UTC offset in whole hours. Logins tell it to the server, so it lasts for a run

  TimeFromToGoogle();
  void Created() override;

 private:
  engine::Routine Fetch();
  void CountFrom(DateTime utc);
  DateTime KnownTime() const;
  engine::RunningRoutine fetching;
  bool hasTimeGoogle = false;
  TimeSpan ahead;  // offset of the network's time from the device's
};

}  // namespace game
