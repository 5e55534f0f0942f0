// The battle pass. Seasons last thirty days on the player's clock, from the day when the server was first
// asked.
#include "protocol/messages/home.h"
#include "protocol/messages/passes.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/liveops/leftovers.h"

namespace standin {
namespace {

constexpr int kPassSeasonDays = 30;
constexpr int kPassSeasonNames = 6;  // the game's texts "pass-name-1" and on

struct PassCalendar {
  int firstDay = 0;
  KEPT("passCalendar", firstDay);
};
struct PassRecord {
  protocol::BattlePassData data;
  KEPT("battlePass", data);
};

int PassDay(Context& c) {
  int& firstDay = c.Shared<PassCalendar>().firstDay;
  if (firstDay == 0) firstDay = c.Today();
  return std::max(c.Today() - firstDay, 0);
}
int PassSeason(Context& c) { return PassDay(c) / kPassSeasonDays + 1; }

struct PassLevel {
  std::vector<TableReward> rewardFreeAndPaid;
  FIELDS(rewardFreeAndPaid);
};
struct PassLevels {
  std::vector<PassLevel> rewards;
  FIELDS(rewards);
};
Gifts PassLeftovers(Context& c, const protocol::BattlePassData& pass) {
  const std::vector<PassLevel>& levels = c.Table<PassLevels>("BattlePass").rewards;
  Gifts gifts;
  for (int level = 1; level <= std::min<int>(pass.l, std::ssize(levels)); ++level) {
    const std::vector<TableReward>& rewards = levels[level - 1].rewardFreeAndPaid;
    if (std::ranges::count(pass.f, level) == 0) gifts.push_back(rewards[0]);
    if (pass.a && level > 1 && std::ranges::count(pass.b, level) == 0) gifts.push_back(rewards[1]);
  }
  return gifts;
}

protocol::BattlePassData& PassOfThisSeason(Context& c) {
  protocol::BattlePassData& pass = c.Kept<PassRecord>().data;
  if (const int season = PassSeason(c); pass.i != season) {
    BeginDay(c);  // a pass that was sold may be the first to tell of it
    MailLeftovers(c, "fleet-pass", PassLeftovers(c, pass));
    pass = {.l = 1, .n = "pass-name-" + std::to_string((season - 1) % kPassSeasonNames + 1), .i = season};
  }
  pass.e = kPassSeasonDays - PassDay(c) % kPassSeasonDays;
  return pass;
}

const AnswerOfToday<protocol::GetBattlePass> passRead([](Context& c, const auto&) {
  return PassOfThisSeason(c);
});
const Overhear<protocol::GetDayLogin> passOfNewDay([](Context& c, const auto&) { PassOfThisSeason(c); });

const Answer<protocol::SaveBattlePass> passSaved([](Context& c, const protocol::SaveBattlePass& told) {
  // A game that has not heard of the new season yet speaks of the old one. What it tells still counts there,
  // but a pass that it sells counts for the new one.
  protocol::BattlePassData& pass = told.a ? PassOfThisSeason(c) : c.Kept<PassRecord>().data;
  const auto claim = [&](std::vector<int>& claimed, int level) {
    Require(level >= 1 && level <= pass.l, Status::InvalidParam);
    if (std::ranges::count(claimed, level) == 0) claimed.push_back(level);
  };
  const std::pair progress(told.l.value_or(pass.l), told.p.value_or(pass.p));
  Require(progress.first >= 1 && progress.second >= 0, Status::InvalidParam);
  Require(progress >= std::pair(pass.l, pass.p));  // the player has gone on on another phone
  std::tie(pass.l, pass.p) = progress;
  pass.a |= told.a.value_or(false);
  pass.w |= told.w.value_or(false);
  if (told.f) claim(pass.f, *told.f);
  if (told.b) Require(pass.a), claim(pass.b, *told.b);
});

}  // namespace
}  // namespace standin
