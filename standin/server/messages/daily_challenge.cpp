// The side modes' scores of the day, their milestones, the challenge coins and the shop that takes them.
#include "protocol/messages/daily_challenge.h"

#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"

namespace standin {
namespace {

struct Challenges {
  protocol::DcData data;
  int day = 0, month = 0;  // of the last request; the player's day lasts until he is told of the next
  KEPT("challenges", data, day, month);
};

struct MilestonePrizes {
  std::vector<TableReward> rewards;
  FIELDS(rewards);
};
struct MilestoneTable {
  std::vector<MilestonePrizes> listListReward;
  FIELDS(listListReward);
};
struct ChallengeOffer {
  int cost = 0;
  FIELDS(cost);
};
struct ChallengeShop {
  std::vector<ChallengeOffer> shopList;
  FIELDS(shopList);
};

std::vector<bool>& BoughtIn(protocol::DcData& data, int period) {
  return period == 0 ? data.ds : period == 1 ? data.ws : data.ms;
}

// Without what belonged to a day, week or month that is over.
protocol::DcData& ChallengesNow(Context& c) {
  Challenges& kept = c.Kept<Challenges>();
  protocol::DcData& data = kept.data;
  const int today = c.Kept<LoginDays>().last;
  const DateTime date{today * TimeSpan::kDay};
  const int month = date.Year() * 12 + date.Month();
  if (kept.month != month) data.ms.clear();
  const auto week = [](int day) { return (day + 1) / 7; };  // from Sunday, as the shop counts down
  if (week(kept.day) != week(today)) data.ws.clear();
  if (kept.day != today) {
    data.ps = data.cs = data.pp = data.cp = 0;
    data.ds = data.ss = data.sp = {};
  }
  kept.day = today;
  kept.month = month;

  data.ss.resize(protocol::kSurvivalMilestones.size());
  data.sp.resize(protocol::kProtectedMilestones.size());
  for (int period = 0; period < 3; ++period)
    BoughtIn(data, period).resize(c.Table<ChallengeShop>(protocol::kDcShops[period]).shopList.size());
  return data;
}

const AnswerOfToday<protocol::GetDataDc> challengesRead([](Context& c, const auto&) {
  return ChallengesNow(c);
});

const Answer<protocol::PlaySurvivalDc> sideModePlayed([](Context& c, const protocol::PlaySurvivalDc& told) {
  Require(told.cs >= 0, Status::InvalidParam);
  protocol::DcData& data = ChallengesNow(c);
  if (told.cs == told.kStationProtected) {
    ++data.pp;
    data.cp = 100;
  } else {
    ++data.ps;
    data.cs = std::max(data.cs, told.cs);
  }
});

// The game grants the row itself; only its coins are kept here.
const Answer<protocol::ClaimDc> milestoneClaimed([](Context& c, const protocol::ClaimDc& told) {
  Require(told.rs.has_value() != told.rp.has_value(), Status::InvalidParam);
  protocol::DcData& data = ChallengesNow(c);
  const int index = told.rs ? *told.rs : *told.rp;
  std::vector<bool>& claimed = told.rs ? data.ss : data.sp;
  Require(index >= 0 && index < std::ssize(claimed), Status::InvalidParam);
  Require(told.rs ? data.cs >= protocol::kSurvivalMilestones[index]
                  : data.cp >= protocol::kProtectedMilestones[index]);
  if (claimed[index]) return;  // the report has come twice
  claimed[index] = true;
  const auto& table =
      c.Table<MilestoneTable>(told.rs ? "DailyChallenge/SurvivalReward" : "DailyChallenge/ProtectedReward");
  for (const TableReward& prize : table.listListReward.at(index).rewards) {
    if (prize.rewardItem == "ChallengeCoin") data.c += prize.amount;
  }
});

const Answer<protocol::BuyShopDc> challengeOfferBought([](Context& c, const protocol::BuyShopDc& asked) {
  Require(asked.p >= 0 && asked.p < 3, Status::InvalidParam);
  protocol::DcData& data = ChallengesNow(c);
  std::vector<bool>& bought = BoughtIn(data, asked.p);
  Require(asked.i >= 0 && asked.i < std::ssize(bought), Status::InvalidParam);
  Require(!bought[asked.i]);
  bought[asked.i] = true;
  data.c -= c.Table<ChallengeShop>(protocol::kDcShops[asked.p]).shopList[asked.i].cost;
  Require(data.c >= 0);
  return protocol::DcCoins{data.c};
});

}  // namespace
}  // namespace standin
