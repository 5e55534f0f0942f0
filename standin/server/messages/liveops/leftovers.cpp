/*
 * Turns rewards that were reached but not collected into mails. Leftovers gathers them from a
 * reward table and marks them claimed in the caller's record, and MailLeftovers adds up equal
 * gifts and sends them through SendMail.
 */
#include "standin/server/messages/liveops/leftovers.h"

#include <algorithm>

#include "standin/server/messages/liveops/mail.h"

namespace standin {
namespace {

struct RewardRow {
  std::vector<TableReward> level;
  FIELDS(level);
};
struct RewardRows {
  std::vector<RewardRow> rewardBonusAllLevel;
  FIELDS(rewardBonusAllLevel);
};

}  // namespace

Gifts Leftovers(Context& c, const std::string& table, std::vector<int>& claimed, int reached) {
  Gifts gifts;
  const std::vector<RewardRow>& rows = c.Table<RewardRows>(table).rewardBonusAllLevel;
  for (int row = 0; row < std::min<int>(reached, std::ssize(rows)); ++row) {
    // Rows are indexed from 0, as in the claimed list, and a shorter table limits the count.
    if (std::ranges::count(claimed, row) > 0) continue;
    claimed.push_back(row);
    gifts.insert(gifts.end(), rows[row].level.begin(), rows[row].level.end());
  }
  return gifts;
}

void MailLeftovers(Context& c, const std::string& event, const Gifts& gifts) {
  constexpr ptrdiff_t kShownByOneMail = 10;
  Gifts sums;
  for (const protocol::Gift& gift : gifts) {
    const auto same = std::ranges::find(sums, gift.n, &protocol::Gift::n);
    // Gifts of the same name become one entry, which keeps the mails few.
    same == sums.end() ? sums.push_back(gift) : void(same->v += gift.v);
  }
  // 23 different gifts go out as mails of 10, 10 and 3; an empty list sends none.
  for (auto first = sums.begin(), last = first; first != sums.end(); first = last) {
    last = first + std::min(kShownByOneMail, sums.end() - first);
    SendMail(c, {.t = event + "\nmail-leftovers", .m = "mail-leftovers-text", .g = {first, last}});
  }
}

}  // namespace standin
