/*
 * Counts what players do, by day and by act, and sums the counts over any span of days. The
 * handlers here overhear messages and turn each into calls of Count, which files the deed under
 * the day from DayOfDeed. Tally reads the same record, so quests and events need no counters of
 * their own, just a first day to sum from. The highest campaign level won is kept beside the days,
 * as it is no sum.
 */
#include "standin/server/messages/tally.h"

#include "protocol/messages/drones.h"
#include "protocol/messages/equipment.h"
#include "protocol/messages/home.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/session.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/talents.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"

namespace standin {
namespace {

struct Tallies {
  engine::OrderedMap<int, engine::OrderedMap<Act, int>> days;
  int campaignLevel = 0;
  KEPT("tally", days, campaignLevel);
};

// The message's own time decides, so a deed that is reported late counts for its day, but within
// the last login day and today. With 100 and 102 as bounds, day 99 becomes 100 and day 105 becomes
// 102. The clamp needs the lower bound not to exceed the upper.
int DayOfDeed(Context& c) {
  const int day = static_cast<int>(c.made.ticks / TimeSpan::kDay);
  return std::clamp(day, c.Kept<LoginDays>().last, c.Today());  // his clock may be wrong
}

// Clamps before the cast, since casting a double beyond the range of int is undefined.
int WithinInt(double count) { return static_cast<int>(std::clamp<double>(count, 0, INT_MAX)); }

// For messages that count as one deed, whatever they contain.
template <class Message, Act kAct>
struct CountEach : Overhear<Message> {
  CountEach() : Overhear<Message>([](Context& c, const Message&) { Count(c, kAct); }) {}
};
const CountEach<protocol::EnergyPack, Act::EnergyBought> countEnergyPacks;
const CountEach<protocol::UpgradeShip, Act::ShipUpgraded> countShipUpgrades;
const CountEach<protocol::UpgradeDrone, Act::DroneUpgraded> countDroneUpgrades;
const CountEach<protocol::UpgradeItem, Act::ItemUpgraded> countItemUpgrades;
const CountEach<protocol::FuseItems, Act::ItemsFused> countFusions;
const CountEach<protocol::DailyVideo, Act::DailyVideoWatched> countDailyVideos;
const CountEach<protocol::ClaimDailyQuest, Act::DailyQuestClaimed> countDailyQuests;
const CountEach<protocol::Spin, Act::Spin> countSpins;
const CountEach<protocol::RequestPushSaveTalent, Act::TalentUnlocked> countTalents;

void CountLogin(Context& c) {
  // Either of the two messages below may come, or both; once today has a login, no more are added.
  if (Tally(c, Act::Login, c.Today()) == 0) Count(c, Act::Login);
}
const Overhear<protocol::GetDayLogin> countDayLogin([](Context& c, const auto&) { CountLogin(c); });
const Overhear<protocol::CheckDayOfWeek> countDayOfWeek([](Context& c, const auto&) { CountLogin(c); });

// `play` is whichever part of the message holds the figures: its `d` in some modes, the message
// itself in others.
void CountPlay(Context& c, Act mode, const auto& play) {
  Count(c, mode);
  Count(c, Act::EnergySpent, play.e);
  Count(c, Act::EnemyKilled, play.ke);
  Count(c, Act::BossKilled, play.kb);
}
const Overhear<protocol::EndCampMode> countCampaign([](Context& c, const protocol::EndCampMode& told) {
  CountPlay(c, Act::CampaignPlayed, told.d);
  // A lost stage still counts as played, with its energy and kills, but not as won.
  if (told.d.s == 0) return;
  Count(c, Act::CampaignWon);
  int& passed = c.Kept<Tallies>().campaignLevel;
  // Replaying an earlier level must not lower it.
  passed = std::max(passed, told.d.l);
});
const Overhear<protocol::EndBossMode> countBossMode([](Context& c, const auto& told) {
  CountPlay(c, Act::BossModePlayed, told.d);
});
const Overhear<protocol::TestHeroicMode> countHeroic([](Context& c, const auto& told) {
  CountPlay(c, Act::HeroicPlayed, told.d);
});
const Overhear<protocol::PlayDailyChallenge> countChallenge([](Context& c, const auto& told) {
  CountPlay(c, Act::ChallengePlayed, told);
});
const Overhear<protocol::PlayArena> countArena([](Context& c, const auto& told) {
  CountPlay(c, Act::ArenaPlayed, told);
});
const Overhear<protocol::AutoPlayCampaign> countSweep([](Context& c, const auto& told) {
  Count(c, Act::CampaignSwept);
  Count(c, Act::EnergySpent, told.e);
});

struct StorePrice {
  std::string shopID, priceDefault;
  FIELDS(shopID, priceDefault);
};
struct StorePrices {
  std::vector<StorePrice> skuListAndroid;
  FIELDS(skuListAndroid);
};
// "$4.99" counts as five dollars.
const Overhear<protocol::RequestPushBuyIAP> countPurchases([](Context& c, const auto& told) {
  Count(c, Act::Purchase);
  for (const StorePrice& product : c.Table<StorePrices>("FleetProducts").skuListAndroid) {
    // Skips the currency sign, and stoi stops at the dot: 4, and one more makes 5. A product that
    // isn't listed counts as a purchase without dollars.
    if (product.shopID == told.sku) Count(c, Act::DollarsPaid, std::stoi(product.priceDefault.substr(1)) + 1);
  }
});

constexpr auto kCountChests = [](Context& c, const auto& asked) { Count(c, Act::ChestOpened, asked.v); };
const Overhear<protocol::OpenChests> countChests(kCountChests);
const Overhear<protocol::OpenSetChests> countSetChests(kCountChests);

const Overhear<protocol::ChangeAsset2Req> countGems([](Context& c, const protocol::ChangeAsset2Req& told) {
  // The sign chooses the act. A change of zero goes to the spent gems, where Count ignores it.
  if (const double* change = told.d.Find("crystal"))
    Count(c, *change > 0 ? Act::GemsGained : Act::GemsSpent, WithinInt(std::abs(*change)));
  // Negated so that only losses count: -300 gives 300, while a gain turns negative, is clamped to
  // 0 and is ignored.
  if (const double* change = told.d.Find("gold")) Count(c, Act::GoldSpent, WithinInt(-*change));
});

}  // namespace

// Both end days are included. The sum is a double so that many large days can't overflow before
// the result is clamped.
int Tally(Context& c, Act act, int firstDay, int lastDay) {
  double sum = 0;
  for (const auto& [day, counts] : c.Kept<Tallies>().days) {
    const int* count = counts.Find(act);
    if (count && day >= firstDay && day <= lastDay) sum += *count;
  }
  return WithinInt(sum);
}

int CampaignLevelPassed(Context& c) { return c.Kept<Tallies>().campaignLevel; }

void Count(Context& c, Act act, int times) {
  // Leaves before the record is touched, so reports of nothing add no entries and negative ones
  // can't reduce a count.
  if (times <= 0) return;
  int& count = c.Kept<Tallies>().days[DayOfDeed(c)][act];
  // Adds as double, so a full count stays at INT_MAX instead of overflowing.
  count = WithinInt(static_cast<double>(count) + times);
}

}  // namespace standin
