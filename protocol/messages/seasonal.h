// The seasonal event. Its two variants have the same messages under codes of their own.
#pragma once

#include "protocol/message.h"

namespace protocol {

enum class HalloweenEventType { Hlw, Noel };
ENUM_NAMES(HalloweenEventType, Hlw, Noel);

constexpr const char* SeasonalCode(HalloweenEventType type, const char* hlw, const char* noel) {
  return type == HalloweenEventType::Hlw ? hlw : noel;
}

// For a variant that is known only when the game runs:
//   InSeason(type, []<HalloweenEventType kType> { Ask(GetHalloweenNoti<kType>{}); });
// Throws std::out_of_range if it is neither.
template <class Call>
auto InSeason(HalloweenEventType type, Call call) {
  if (type == HalloweenEventType::Hlw) return call.template operator()<HalloweenEventType::Hlw>();
  if (type == HalloweenEventType::Noel) return call.template operator()<HalloweenEventType::Noel>();
  throw std::out_of_range("there is no such seasonal event");
}

struct HalloweenQuest {
  int p = 0, c = 0, s = 0, m = 0;  // the points that it pays, progress, status, target
  FIELDS(p, c, s, m);
};
struct HalloweenExchange {
  int p = 0, c = 0, l = 0;  // its price in points, how often it is left, and of how many
  FIELDS(p, c, l);
};
struct HalloweenData {
  int p = 0;        // the event's points
  bool pa = false;  // the paid track was bought
  std::vector<HalloweenQuest> q;
  std::vector<int> pr, fr;  // each day's paid and free reward: 0 locked, 1 can be claimed, 2 claimed
  std::vector<HalloweenExchange> ex;
  int s = 0, d = 0;   // 0 running, 1 over; the day, from 0
  int e = 0, lp = 0;  // seconds left; points that stages may still drop today
  FIELDS(p, pa, q, pr, fr, ex, s, d, e, lp);
};
template <HalloweenEventType kType>
struct GetHalloween {
  int d = 0;  // the year
  REQUEST(SeasonalCode(kType, "d%", "e1"), kFlat, HalloweenData, d);
};

// The paid track was bought.
template <HalloweenEventType kType>
struct BuyHalloween {
  static constexpr bool kIsListed = true, kCountsLate = true;
  REQUEST(SeasonalCode(kType, "d^", "e2"), kFlat, Nothing);
};
template <HalloweenEventType kType>
struct ClaimLoginHalloween {
  static constexpr bool kIsListed = true, kCountsLate = true;
  std::optional<int> fr, pr;  // the index of a free or a paid reward
  REPORT(SeasonalCode(kType, "d&", "e3"), kData, fr, pr);
};
template <HalloweenEventType kType>
struct ClaimQuestHalloween {
  static constexpr bool kIsListed = true, kCountsLate = true;
  int i = 0;  // the quest
  REPORT(SeasonalCode(kType, "d*", "e4"), kData, i);
};
template <HalloweenEventType kType>
struct ExchangeGift {
  static constexpr bool kIsListed = true;
  int i = 0;  // the offer
  REPORT(SeasonalCode(kType, "d(", "e5"), kData, i);
};
template <HalloweenEventType kType>
struct UnlockLevel {
  static constexpr bool kIsListed = true;
  REPORT(SeasonalCode(kType, "d)", "e6"), kFlat);
};

struct StatusStruct {
  static constexpr int kBadgeOn = 2;
  int s = 0;  // kBadgeOn, or anything else
  FIELDS(s);
};
template <HalloweenEventType kType>
struct GetHalloweenNoti {
  REQUEST(SeasonalCode(kType, "d_", "e7"), kFlat, StatusStruct);
};

// Only Noel has it.
struct IncreasePointHalloween {
  static constexpr bool kIsListed = true;
  int p = 0;  // event currency that a stage earned, or that was given
  REPORT("e8", kData, p);
};

}  // namespace protocol
