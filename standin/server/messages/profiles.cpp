// Profiles and the campaign leaderboard, made from what the accounts have stored.
#include <numeric>

#include "protocol/messages/leader_board.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/players.h"

namespace standin {
namespace {
using BoardEntry = protocol::LeaderBoardElem;
// The counts of ships and drones fix the length of the lists in a career, and the stages bound the
// search for stars.
constexpr int kProfileShips = 8, kProfileDrones = 8, kProfileStages = 80, kNoDronePair = 999999;

struct ShipFigures {
  int attBase = 0, attAdd = 0, hpBase = 0, hpAdd = 0, armorBase = 0, armorAdd = 0;
  FIELDS(attBase, attAdd, hpBase, hpAdd, armorBase, armorAdd);
};

// Of the bare ships.
std::vector<int> ShipPowers(const Context& c, const std::vector<int>& levels) {
  std::vector<int> powers;
  // The ship's number comes from the powers gathered so far, so each pass has to add exactly one,
  // even for a ship that isn't owned. A base of 270 and 25 per level make 345 at level 3. Levels
  // above 999 count as 999.
  for (const int level : levels) {
    const auto& ship = c.Table<ShipFigures>("ShipStat/Ship" + std::to_string(powers.size() + 1));
    const int base = 5 * ship.attBase + 10 * ship.hpBase + 5 * ship.armorBase;
    const int perLevel = 5 * ship.attAdd + 10 * ship.hpAdd + 5 * ship.armorAdd;
    powers.push_back(level < 1 ? 0 : base + std::min(level, 999) * perLevel);
  }
  return powers;
}

// The board sends only `entry`; the drones are for the profile.
struct Career {
  BoardEntry entry;
  std::vector<int> drones, dronePairs;
};

// The part that real and made-up players share. The score is 100 for each stage and 25 for each
// star, so 12 stages and 30 stars make 1950. The first of the highest ships counts as chosen until
// a caller sets another. `ships` is moved away last, since the choice and the powers read it.
Career CareerOf(const Context& c, const PublicPlayer& who, int passed, int stars, std::vector<int> ships) {
  Career career;
  BoardEntry& entry = career.entry;
  entry.id = who.id, entry.n = who.name, entry.cc = who.country, entry.a = who.avatar, entry.lv = who.level;
  entry.w = passed + 1, entry.str = stars, entry.sc = 100 * passed + 25 * stars;
  entry.fS = static_cast<int>(std::ranges::max_element(ships) - ships.begin());
  const std::vector<int> powers = ShipPowers(c, ships);
  entry.cp = std::accumulate(powers.begin(), powers.end(), 0);
  entry.sp = std::move(ships);
  return career;
}

Career CareerOf(const Context& c, const Account& account) {
  int passed = 0, stars = 0;
  for (int stage = 1; stage <= kProfileStages; ++stage) {
    const int won = std::min(WholeNumber(account, "pL" + std::to_string(stage), 0), 3);
    // `passed` is the highest stage with a star, not the number of such stages: stars on 1, 2 and
    // 5 alone give 5.
    if (won > 0) passed = stage, stars += won;
  }
  std::vector<int> ships;
  for (int i = 0; i < kProfileShips; ++i) {
    // Without a stored level the first ship counts as level 1 and the others as not owned, which
    // the list shows as -1.
    const int level = WholeNumber(account, "SL" + std::to_string(i), i == 0);
    ships.push_back(level > 0 ? level : -1);
  }
  Career career = CareerOf(c, PublicFace(account), passed, stars, ships);
  for (int i = 0; i < kProfileDrones; ++i)
    career.drones.push_back(WholeNumber(account, "DRL" + std::to_string(i), 0));
  // Only the device knows the chosen ship and the drones' slots, until it pushes them.
  if (const auto pushed = Context::Peek<PublicProfile>(account).pushed)
    career.entry.fS = pushed->fS, career.dronePairs = pushed->drE;
  return career;
}

Career CareerOf(const Context& c, const MadeUpPlayer& one) {
  // ShareOf gives at least 1, so everyone owns the first ship. Index 24 gets a quarter of
  // everything: 2 ships at levels 5 and 6, 20 stages and 50 stars.
  const int owned = one.ShareOf(kProfileShips), crafted = one.ShareOf(kProfileDrones);
  std::vector<int> ships(kProfileShips, -1);
  for (int i = 0; i < owned; ++i) ships[i] = one.ShareOf(22 + 4 * i);
  Career career = CareerOf(c, one, one.ShareOf(kProfileStages), one.ShareOf(kProfileStages * 5 / 2), ships);
  for (int i = 0; i < kProfileDrones; ++i) career.drones.push_back(i < crafted ? one.ShareOf(20 - i) : 0);
  career.dronePairs.assign(kProfileShips, kNoDronePair);
  // The chosen ship is the strongest, set by the shared CareerOf, so its index always fits this
  // list.
  career.dronePairs[career.entry.fS] = crafted > 1 ? (crafted - 1) * 1000 : 999;
  return career;
}

// Best first; without a country, of the world.
std::vector<Career> Careers(const Context& c, const std::optional<std::string>& country) {
  std::vector<Career> all;
  for (const MadeUpPlayer& one : MadeUpPlayers(c)) all.push_back(CareerOf(c, one));
  // Added after the made-up players, and the stable sort keeps that order, so on equal scores the
  // made-up ones rank higher.
  for (const auto& [id, account] : c.Everybody().All()) all.push_back(CareerOf(c, account));
  std::erase_if(all, [&](const Career& one) { return country && one.entry.cc != *country; });
  // Sorts by the negated score to put the highest first.
  std::ranges::stable_sort(all, {}, [](const Career& one) { return -one.entry.sc; });
  return all;
}

// The rank is the place in the list counted from 1, so `all` must already be sorted.
int RankAmong(const std::vector<Career>& all, const std::string& id) {  // 0: not among them
  const auto found = std::ranges::find(all, id, [](const Career& one) { return one.entry.id; });
  return found == all.end() ? 0 : static_cast<int>(found - all.begin()) + 1;
}

const Answer<protocol::LeaderBoardReq> readBoard([](Context& c, const protocol::LeaderBoardReq& asked) {
  constexpr size_t kListed = 100;
  const std::vector<Career> all = Careers(c, asked.cc);
  // The rank comes from the whole list, so a player below the hundred rows still learns theirs.
  // Someone from another country than the asked one gets rank 0 but still their own score.
  protocol::LeaderBoardContent board{{}, RankAmong(all, c.account.id), CareerOf(c, c.account).entry.sc};
  for (size_t i = 0; i < std::min(all.size(), kListed); ++i) board.arr.push_back(all[i].entry);
  return protocol::Write(board);
});

const Answer<protocol::ReadProfileReq> readProfile([](Context& c, const protocol::ReadProfileReq& asked) {
  using std::to_string;
  const std::vector<Career> all = Careers(c, {});
  const int rank = RankAmong(all, asked.k);
  // Rank 0 would index before the start of the list.
  Require(rank > 0, Status::InvalidParam);
  // These are references into `all`, which has to live until the reply is built. The rank within
  // the country needs a second, filtered list.
  const auto& [entry, drones, dronePairs] = all[rank - 1];
  return protocol::ReadProfileResp{.cc = entry.cc,
                                   .str = to_string(entry.str),
                                   .sc = to_string(entry.sc),
                                   .a = entry.a,
                                   .ti = to_string(entry.ti),
                                   .w = to_string(entry.w),
                                   .rank = to_string(rank),
                                   .lv = to_string(entry.lv),
                                   .id = entry.id,
                                   .cp = to_string(entry.cp),
                                   .n = entry.n,
                                   .rankC = to_string(RankAmong(Careers(c, entry.cc), entry.id)),
                                   .fS = entry.fS,
                                   .sp = entry.sp,
                                   .cpS = ShipPowers(c, entry.sp),
                                   .dr = drones,
                                   .drE = dronePairs};
});

}  // namespace
}  // namespace standin
