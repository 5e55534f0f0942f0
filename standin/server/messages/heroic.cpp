// Heroic mode: the stage reached, the pass, and two leaderboards, which made-up rivals fill.
#include "protocol/messages/passes.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/players.h"

namespace standin {
namespace {
using Ranked = protocol::HeroicLeaderBoardData;

// The kept half of the player's progress; the stage to show comes from StageCleared, since the
// account's own number may be ahead of this record. The time belongs to the stage kept here.
struct HeroicRecord {
  int stage = 0;
  int time = 0;  // of that stage's run, in milliseconds
  bool pass = false;
  std::vector<int> free, paid;  // stages whose reward was claimed
  KEPT("heroic", stage, time, pass, free, paid);
};

struct HeroicTable {
  std::vector<Json> rewards;
  FIELDS(rewards);
};
// The reward table has one entry for each stage, so its length is also the highest stage that a
// report may name.
int HeroicStages(const Context& c) {
  return static_cast<int>(c.Table<HeroicTable>("Heroic/HeroicReward").rewards.size());
}

// A win without a connection arrives only as the account's number "dD", the next stage.
int StageCleared(const Account& account, const HeroicRecord& record) {
  // With dD at 6 and a recorded stage of 4 the result is 5. Without dD the default of 1 gives 0,
  // so the record decides alone.
  return std::max(record.stage, WholeNumber(account, "dD", 1) - 1);
}

// Both the read and the save answer with this, so the game sees the same state after a claim as
// after a fresh request.
protocol::HeroicData PassOf(Context& c, const HeroicRecord& record) {
  return {.p = record.paid, .f = record.free, .s = StageCleared(c.account, record), .a = record.pass};
}

Ranked RankedOf(const PublicPlayer& who, int stage, int time) {
  return {
      .a = who.avatar, .c = who.country, .t = time, .id = who.id, .l = who.level, .n = who.name, .s = stage};
}
Ranked RankedOf(const Account& account) {
  const HeroicRecord record = Context::Peek<HeroicRecord>(account);
  return RankedOf(PublicFace(account), StageCleared(account, record), record.time);
}

std::vector<Ranked> HeroicRivals(const Context& c) {
  std::vector<Ranked> rivals;
  // Times follow from the index alone and stay the same between requests. Index 3 gives 95 + 111 %
  // 80 = 126 seconds, stored as 126000 milliseconds.
  for (const MadeUpPlayer& one : MadeUpPlayers(c))
    rivals.push_back(RankedOf(one, one.ShareOf(HeroicStages(c)), (95 + one.index * 37 % 80) * 1000));
  return rivals;
}

protocol::HeroicRespondGlobalArr HeroicRanking(const Context& c, bool ofCountry) {
  constexpr size_t kListed = 100;
  std::vector<Ranked> all = HeroicRivals(c);
  for (const auto& [id, account] : c.Everybody().All()) all.push_back(RankedOf(account));
  // Accounts that have cleared nothing are left out, and so are other countries when the board is
  // of one country.
  std::erase_if(all,
                [&](const Ranked& one) { return one.s < 1 || (ofCountry && one.c != c.account.country); });
  // The higher stage wins, then the shorter time; a run without a time comes last.
  std::ranges::stable_sort(all, {}, [](const Ranked& one) { return std::tuple(-one.s, one.t == 0, one.t); });

  Ranked own = RankedOf(c.account);
  // The place is looked up after sorting but before the list is cut, so a player in place 130
  // still learns it. One who was filtered out keeps the default rank.
  if (const auto place = std::ranges::find(all, own.id, &Ranked::id); place != all.end())
    own.r = static_cast<int>(place - all.begin()) + 1;
  all.resize(std::min(all.size(), kListed));
  return {all, own};
}

const Answer<protocol::GetHeroicReward> heroicRead([](Context& c, const auto&) {
  return PassOf(c, Context::Peek<HeroicRecord>(c.account));
});

// The game repeats these until it hears a reply, so each may come twice.
const Answer<protocol::SaveHeroicReward> heroicSaved([](Context& c, const protocol::SaveHeroicReward& told) {
  HeroicRecord& record = c.Kept<HeroicRecord>();
  // A repeated claim passes without a second entry, because the game may send it again. The stage
  // must lie between 1 and the highest cleared.
  const auto claim = [&](std::vector<int>& claimed, int stage) {
    Require(stage >= 1 && stage <= StageCleared(c.account, record), Status::InvalidParam);
    if (std::ranges::count(claimed, stage) == 0) claimed.push_back(stage);
  };
  // The pass is handled before the claims, so one message can bring the pass and claim a paid
  // reward.
  if (told.a) {
    Require(*told.a == protocol::SaveHeroicReward::kPass, Status::InvalidParam);
    record.pass = true;
  }
  if (told.f) claim(record.free, *told.f);
  if (told.p) Require(record.pass), claim(record.paid, *told.p);
  return PassOf(c, record);
});

const Answer<protocol::SaveHeroicStage> heroicWon([](Context& c, const protocol::SaveHeroicStage& told) {
  HeroicRecord& record = c.Kept<HeroicRecord>();
  const auto& [cheat, stage, time] = told.d;
  Require(stage >= 0 && stage <= HeroicStages(c) && time >= 0 && time <= INT32_MAX, Status::InvalidParam);
  // An honest report may go one stage beyond the highest cleared: after stage 5, stage 6 is
  // accepted and 7 is refused.
  Require(cheat || stage <= StageCleared(c.account, record) + 1);
  // A cheat may also lower the stage. StageCleared takes the larger of the two values, so dD has
  // to move together with the record.
  if (cheat) c.account.numbers["dD"] = stage + 1;
  // A repeated report of the recorded stage changes nothing, so the time of its first report
  // stays.
  if (cheat || stage > record.stage) record.stage = stage, record.time = static_cast<int>(time);
});

const Answer<protocol::GetRankingGlobal> heroicWorld([](Context& c, const auto&) {
  return HeroicRanking(c, false);
});
const Answer<protocol::GetRankingCountry> heroicCountry([](Context& c, const auto&) {
  return HeroicRanking(c, true);
});

}  // namespace
}  // namespace standin
