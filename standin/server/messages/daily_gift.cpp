// The daily gift goes on by one for each day on which it was claimed, round and round. The seven-day login
// follows the calendar from the account's first read.
#include "protocol/messages/daily_gift.h"

#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"

namespace standin {
namespace {

constexpr int kDaysOfLoginEvent = 7;

// received counts the claims so far and lastDay is the day of the latest one. firstDay stays 0
// until the seven-day login is first looked at, and loginDaysClaimed holds its claimed days as
// numbers from 1 to 7.
struct DailyGifts {
  int received = 0, lastDay = 0;
  int firstDay = 0;
  std::vector<int> loginDaysClaimed;
  KEPT("dailyGift", received, lastDay, firstDay, loginDaysClaimed);

  bool HasClaimed(int loginDay) const { return std::ranges::count(loginDaysClaimed, loginDay) > 0; }
};

struct GiftCalendar {
  std::vector<Json> gifts;
  FIELDS(gifts);
};

int DayOfLoginEvent(Context& c) {
  DailyGifts& kept = c.Kept<DailyGifts>();
  // A firstDay of 0 means not started, so the first call, from a read or a claim, fixes it. The
  // result is at least 1 and goes on past 7: the tenth day gives 10.
  if (kept.firstDay == 0) kept.firstDay = c.Today();
  return std::max(c.Today() - kept.firstDay, 0) + 1;
}

const AnswerOfToday<protocol::ReadDailyGift> readDailyGift([](Context& c, const auto&) {
  const DailyGifts& kept = c.Kept<DailyGifts>();
  const int isReceived = kept.lastDay >= c.Today();
  const int days = static_cast<int>(c.Table<GiftCalendar>("DailyGift/DailyGift").gifts.size());
  // A claim made today is taken off again, so the same gift stays on show until tomorrow. With 30
  // gifts and 30 received, the place is 30 % 30 + 1 = 1; after the claim it is (31 - 1) % 30 + 1,
  // still 1.
  protocol::DailyGiftData data{.i = (kept.received - isReceived) % days + 1,
                               .s = isReceived,
                               .c = c.Kept<LoginDays>().count,
                               .r = {},
                               .d = DayOfLoginEvent(c)};
  // Each day is 2 if claimed, 1 if open and 0 if still to come. On the third day with only the
  // first claimed, the list is 2, 1, 1, 0, 0, 0, 0.
  for (int day = 1; day <= kDaysOfLoginEvent; ++day)
    data.r.push_back(kept.HasClaimed(day) ? 2 : day <= data.d);
  return data;
});

const Answer<protocol::ClaimDailyGift> claimDailyGift([](Context& c, const auto&) {
  DailyGifts& kept = c.Kept<DailyGifts>();
  const int day = c.Kept<LoginDays>().last;
  if (std::exchange(kept.lastDay, day) != day) ++kept.received;  // another phone may have claimed it too
});

const Answer<protocol::Claim7DayLogin> claimLoginDay([](Context& c, const protocol::Claim7DayLogin& asked) {
  Require(asked.d >= 1 && asked.d <= kDaysOfLoginEvent, Status::InvalidParam);
  // A day that was missed can still be claimed later; only days not yet reached or already claimed
  // are refused.
  Require(asked.d <= DayOfLoginEvent(c) && !c.Kept<DailyGifts>().HasClaimed(asked.d));
  c.Kept<DailyGifts>().loginDaysClaimed.push_back(asked.d);
});

}  // namespace
}  // namespace standin
