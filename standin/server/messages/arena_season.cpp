/*
 * Keeps each player's arena points for the season and for his own day, and answers the requests
 * that read them, claim rewards, add a pass and start anew. RecordArenaResult brings in the
 * matches; it and the handlers reach the records through ArenaSeasonOf and ArenaDayOf. A season
 * record goes through a fixed order: it gathers points, is claimed once its season has ended, and
 * is then reset to the current season. A day record begins again by itself when it is opened on
 * another day.
 */
#include "standin/server/messages/arena_season.h"

#include "protocol/arena_ranks.h"
#include "protocol/messages/pvp_season.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

// A season is two weeks of universal time, from a Monday.
constexpr int64_t kArenaSeasonLength = 14 * TimeSpan::kDay;
// The division rounds down: days 28 to 41 after tick 0 are season 2, and day 42 begins season 3.
int ArenaSeasonAt(DateTime time) { return static_cast<int>(time.ticks / kArenaSeasonLength); }
int ArenaSeasonNow(const Context& c) { return ArenaSeasonAt(c.now); }

// It stays as it is when its season ends, until the player has claimed the rewards and resets it.
struct ArenaSeason {
  // 0 until the record is first opened, which puts in the season of that moment.
  int season = 0;
  int points = 0, wins = 0, losses = 0, streak = 0;
  bool plus = false, premium = false;
  bool normalClaimed = false, plusClaimed = false, premiumClaimed = false;
  KEPT("arenaSeason", season, points, wins, losses, streak, plus, premium, normalClaimed, plusClaimed,
       premiumClaimed);
};

struct ArenaDay {
  int day = 0, points = 0;
  std::vector<bool> claimed = std::vector<bool>(protocol::kArenaDailyMilestones.size());
  KEPT("arenaDay", day, points, claimed);
};

ArenaSeason& ArenaSeasonOf(Context& c, const std::string& id) {
  ArenaSeason& record = c.Kept<ArenaSeason>(id);
  if (record.season == 0) record.season = ArenaSeasonNow(c);
  return record;
}

ArenaDay& ArenaDayOf(Context& c, const std::string& id) {
  // The day is that of the record's player, whose clock may differ from that of whoever asks.
  // Other refuses an id without an account.
  const int today = c.DayOf(c.Other(id));
  ArenaDay& record = c.Kept<ArenaDay>(id);
  // What is not named here takes its default, so the points and the claimed flags go back to
  // nothing.
  if (record.day != today) record = {.day = today};
  return record;
}

const Answer<protocol::GetPvPDailyReward> arenaDayRead([](Context& c, const auto&) {
  const ArenaDay& today = ArenaDayOf(c, c.account.id);
  return protocol::ArenaRewardStruct{today.points, today.claimed};
});

const Answer<protocol::ClaimPvPDailyReward> arenaDayClaimed([](Context& c, const auto& told) {
  ArenaDay& today = ArenaDayOf(c, c.account.id);
  Require(told.r >= 0 && told.r < std::ssize(today.claimed), Status::InvalidParam);
  Require(today.points >= protocol::kArenaDailyMilestones[told.r]);
  // Claiming a milestone again sets the same flag and is not refused.
  today.claimed[told.r] = true;
});

const Answer<protocol::GetSeasonData> arenaSeasonRead([](Context& c, const auto&) {
  const ArenaSeason& record = ArenaSeasonOf(c, c.account.id);
  const bool runs = record.season == ArenaSeasonNow(c);
  // In ticks, to turn the time left into milliseconds: three days into a season, 11 days are left,
  // which gives 950400000.
  constexpr int64_t kMillisecond = TimeSpan::kDay / 86'400'000;
  return protocol::ArenaSeasonData{
      .p = runs ? record.points : 0,
      .op = runs ? 0 : record.points,
      .rs = record.season,
      .s = ArenaSeasonNow(c),
      .pa = record.plus,
      .ma = record.premium,
      .w = record.wins,
      .l = record.losses,
      .et = (kArenaSeasonLength - c.now.ticks % kArenaSeasonLength) / kMillisecond,
      .nr = record.normalClaimed,
      .pr = record.plusClaimed,
      .mr = record.premiumClaimed};
});

// Each track is granted once; a later claim brings only a pass that was bought since.
const Answer<protocol::ClaimEndSeason> arenaSeasonClaimed([](Context& c, const auto&) {
  ArenaSeason& record = ArenaSeasonOf(c, c.account.id);
  Require(record.season != ArenaSeasonNow(c));
  const auto grant = [&](bool isOwned, bool& isClaimed) {
    // The flag is touched only if the track is owned, so a pass bought later can still be claimed.
    // The result is the rank plus one, and 0 means nothing granted: without passes the first claim
    // gives (rank + 1, 0, 0), and after buying plus the next gives (0, rank + 1, 0).
    return isOwned && !std::exchange(isClaimed, true) ? protocol::ArenaRankOf(record.points) + 1 : 0;
  };
  return protocol::ClaimAllArenaEndSeason{grant(true, record.normalClaimed),
                                          grant(record.plus, record.plusClaimed),
                                          grant(record.premium, record.premiumClaimed)};
});

// The game repeats it until it hears the reply.
const Answer<protocol::BuySeasonPack> arenaPassBought([](Context& c, const auto& told) {
  ArenaSeason& record = ArenaSeasonOf(c, c.account.id);
  // A pass can be added but not taken away, and a missing field counts as false.
  record.plus |= told.pa.value_or(false);
  record.premium |= told.ma.value_or(false);
});

// The game repeats it until it hears the reply: a second one changes nothing.
const Answer<protocol::ResetToNewSeason> arenaSeasonReset([](Context& c, const auto&) {
  ArenaSeason& record = ArenaSeasonOf(c, c.account.id);
  if (record.season == ArenaSeasonNow(c)) return;
  // The reset wipes the points from which the rewards are worked out, so they must be claimed
  // first.
  Require(record.normalClaimed);
  record = {.season = ArenaSeasonNow(c)};
});

}  // namespace

void RecordArenaResult(Context& c, const std::string& id, bool won, DateTime entered) {
  // Opening a record for an unknown id would refuse the whole request, and with it the other
  // player's result.
  if (!c.Everybody().All().Find(id)) return;
  ArenaSeason& record = ArenaSeasonOf(c, id);
  // Before the points, which depend on the streak with this match in it.
  record.streak = protocol::ArenaStreakAfter(record.streak, won);
  const auto add = [&](int& points) {
    // A total stops at zero: 5 points with a change of -8 become 0.
    points = std::max(points + protocol::ArenaPointsOf(won, record.streak), 0);
  };
  add(ArenaDayOf(c, id).points);
  // The day's points count in any case. The season's count only if the match was entered in the
  // record's season, even if that has ended since, and the normal reward, which rests on them, is
  // not yet claimed.
  if (record.season != ArenaSeasonAt(entered) || record.normalClaimed) return;
  add(record.points);
  ++(won ? record.wins : record.losses);
}

}  // namespace standin
