// Heroic mode: the stage reached, the pass, and two leaderboards, which made-up rivals fill.
#include "protocol/messages/passes.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"

namespace standin {
namespace {
using Ranked = protocol::HeroicLeaderBoardData;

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
int HeroicStages(const Context& c) {
  return static_cast<int>(c.Table<HeroicTable>("Heroic/HeroicReward").rewards.size());
}

int WholeNumber(const Account& account, const std::string& key, int other) {
  const double* found = account.numbers.Find(key);
  return found ? static_cast<int>(std::clamp(*found, 0., 1e6)) : other;
}

// A win without a connection arrives only as the account's number "dD", the next stage.
int StageCleared(const Account& account, const HeroicRecord& record) {
  return std::max(record.stage, WholeNumber(account, "dD", 1) - 1);
}

protocol::HeroicData PassOf(Context& c, const HeroicRecord& record) {
  return {.p = record.paid, .f = record.free, .s = StageCleared(c.account, record), .a = record.pass};
}

Ranked RankedOf(const Account& account) {
  const HeroicRecord record = Context::Peek<HeroicRecord>(account);
  const auto profile = Context::Peek<PublicProfile>(account).pushed;
  return {.a = profile ? profile->a : 0,
          .c = account.country,
          .t = record.time,
          .id = account.id,
          .l = WholeNumber(account, "Level", 1),
          .n = account.name.empty() ? "Pilot" + account.id : account.name,
          .s = StageCleared(account, record)};
}

// The same at every call. Every third one lives in the asking player's country.
std::vector<Ranked> HeroicRivals(const Context& c) {
  constexpr const char* kFirst[] = {"Nova", "Iron", "Void", "Solar", "Night", "Astro", "Ember", "Zero"};
  constexpr const char* kLast[] = {"Hawk", "Rider", "Fox", "Ace", "Drift", "Wing", "Storm"};
  constexpr const char* kCountries[] = {"us", "jp", "de", "br", "kr", "fr", "vn", "gb", "id", "es", "th"};
  constexpr int kRivals = 48;
  std::vector<Ranked> rivals;
  for (int i = 0; i < kRivals; ++i) {
    const int stage = std::max(1, HeroicStages(c) * (kRivals - i) * (kRivals - i) / (kRivals * kRivals));
    rivals.push_back({.a = 10 + i * 5 % 6,
                      .c = i % 3 == 1 ? c.account.country : kCountries[i % std::size(kCountries)],
                      .t = (95 + i * 37 % 80) * 1000,
                      .id = "rival" + std::to_string(i),
                      .l = 8 + stage + i % 5,
                      .n = std::string(kFirst[i % std::size(kFirst)]) + kLast[i % std::size(kLast)],
                      .s = stage});
  }
  return rivals;
}

protocol::HeroicRespondGlobalArr HeroicRanking(const Context& c, bool ofCountry) {
  constexpr size_t kListed = 100;
  std::vector<Ranked> all = HeroicRivals(c);
  for (const auto& [id, account] : c.Everybody().All()) all.push_back(RankedOf(account));
  std::erase_if(all,
                [&](const Ranked& one) { return one.s < 1 || (ofCountry && one.c != c.account.country); });
  // The higher stage wins, then the shorter time; a run without a time comes last.
  std::ranges::stable_sort(all, {}, [](const Ranked& one) { return std::tuple(-one.s, one.t == 0, one.t); });

  Ranked own = RankedOf(c.account);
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
  const auto claim = [&](std::vector<int>& claimed, int stage) {
    Require(stage >= 1 && stage <= StageCleared(c.account, record), Status::InvalidParam);
    if (std::ranges::count(claimed, stage) == 0) claimed.push_back(stage);
  };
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
  Require(cheat || stage <= StageCleared(c.account, record) + 1);
  if (cheat) c.account.numbers["dD"] = stage + 1;
  if (cheat || stage > record.stage) record.stage = stage, record.time = static_cast<int>(time);
  return told.d;
});

const Answer<protocol::GetRankingGlobal> heroicWorld([](Context& c, const auto&) {
  return HeroicRanking(c, false);
});
const Answer<protocol::GetRankingCountry> heroicCountry([](Context& c, const auto&) {
  return HeroicRanking(c, true);
});

}  // namespace
}  // namespace standin
