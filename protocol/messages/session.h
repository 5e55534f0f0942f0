// The session's own messages: login, ping, log-out, and the account's numbers and texts.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct LoginRes {
  std::optional<std::string> n;  // the user name
  std::optional<bool> iP;        // still in a PvP battle
  FIELDS(n, iP);
};
struct LoginReq {
  std::string k, n;   // account id, user name
  int a = 1;          // always 1
  std::string i, cc;  // token, country
  int tz = 0;         // hours ahead of universal time
  REQUEST("c", kFlat, LoginRes, k, n, a, i, cc, tz);
};

struct Ping {
  REPORT("b", kFlat);
};
struct Logout {
  REPORT("d", kFlat);
};
struct ForceLogout {
  PUSH("e", Nothing);
};

// The reply is a map of sections: "w" and "x" numbers, "y" groups, "z" texts, "zz" single values of features,
// and whatever sections features add.
struct ReadAll {
  static constexpr const char* kReplyCode = "9";
  REQUEST("w", kFlat, Json);
};

// Writes come from the account's list of unconfirmed changes, which gives them their ids. Those of numbers
// are answered with the values that the server has now.
inline constexpr const char *kAddNumbers = "s", *kSetNumbers = "u", *kSetTexts = "v", *kAddPlays = "as0";
using NumberMap = OrderedMap<std::string, double>;
using TextMap = OrderedMap<std::string, std::string>;

struct ChangeAsset2Req {
  std::optional<int> t;  // why gems changed
  int64_t tId = 0;       // the change's id
  std::string des;       // what kind of write it is
  NumberMap d;           // what is added to each number
  REQUEST(kAddNumbers, kFlat, NumberMap, t, tId, des, d);
};
struct SetAsset2Req {
  int64_t tId = 0;  // these three as above
  std::string des;
  NumberMap d;  // the new values
  REQUEST(kSetNumbers, kFlat, NumberMap, tId, des, d);
};
struct SetAsset4Req {
  int64_t tId = 0;
  std::string des;
  TextMap d;  // the new texts
  REPORT(kSetTexts, kFlat, tId, des, d);
};
// Battles that were finished offline, as a record. Each is also reported as an EndCampMode or the like, which
// is what counts.
struct PushLocalDataReq {
  std::vector<Json> d;
  REPORT(kAddPlays, kTrackedFlat, d);
};

}  // namespace protocol
