// The game's calendar clock. It takes the true time once from a public web server and counts real time from
// there; until then, and without a network, it follows the device.
#pragma once

#include "game/core/singletons.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

class TimeFromToGoogle : public Singleton<TimeFromToGoogle> {
 public:
  DateTime Now() const;         // local
  DateTime TimeGoogle() const;  // the same in universal time
  static DateTime UtcNow() { return engine::Time().Utc(); }
  DateTime UbbiasedTime() const { return Now(); }
  static bool isUsingUbbiasedTime(DateTime networkTime, DateTime unbiasedTime);  // at most a minute apart
  // A number for a request: grows with every call, also when the device's clock goes back.
  static int64_t NowToUnixTime();
  static DateTime ConvertStringToDateTime(const std::string& text);  // throws std::invalid_argument
  static std::string GetAgoTimeMHD(TimeSpan span);                   // "3 hour(s) ago"
  void RequestTimeGoogle();
  bool HasNetworkTime() const { return hasTimeGoogle; }

  std::string server;    // any that sends a date; none: the device's clock serves
  int FirstDayPlay = 0;  // the day of the month of the first login

  void Created() override;

 private:
  engine::Routine Fetch();
  bool hasTimeGoogle = false;
  TimeSpan ahead;  // of the network's time before the device's real time
};

}  // namespace game
