// The seasonal event, in both variants. Points last from year to year; all else begins anew.
#include "protocol/messages/seasonal.h"

#include "protocol/messages/home.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/liveops/event_rounds.h"
#include "standin/server/messages/liveops/leftovers.h"
#include "standin/server/messages/liveops/milestones.h"
#include "standin/server/messages/tally.h"

namespace standin {
namespace {
using protocol::HalloweenEventType;

// Both the length of the event's window and the number of gifts in each line.
constexpr int kSeasonDays = 14;
constexpr int kDroppedADay = 60;
constexpr int kMostOfOneBattle = 19;  // a larger report is a pack or a gift, which the day's limit spares

// `target` is in the units of the act's tally, such as kills or gold, and `points` is what a claim
// pays.
struct SeasonMission {
  Act act;
  int target, points;
};
// Claims are kept by index into this list, and the client names a mission by it too. Inserting or
// reordering entries would turn old claims into claims of other missions.
constexpr SeasonMission kSeasonMissions[] = {
    {Act::Login, 7, 100},        {Act::CampaignPlayed, 20, 80},     {Act::EnemyKilled, 3000, 80},
    {Act::BossKilled, 10, 80},   {Act::HeroicPlayed, 8, 60},        {Act::ChallengePlayed, 8, 60},
    {Act::EnergySpent, 300, 80}, {Act::DailyQuestClaimed, 40, 100}, {Act::Spin, 15, 60},
    {Act::ChestOpened, 10, 80},  {Act::StoreItemBought, 2, 80},     {Act::GoldSpent, 50000, 60},
    {Act::GemsSpent, 500, 120}};

// `points` is the price of one exchange, and `limit` is how often a round allows it.
struct SeasonOffer {
  int points, limit;
};
// Their rewards: assets/config/Hlw/HlwExchange.json
constexpr SeasonOffer kSeasonOffers[] = {{1800, 1}, {600, 1}, {240, 3}, {80, 5},  {100, 3},
                                         {60, 10},  {40, 10}, {50, 5},  {30, 10}, {20, 20}};

struct SeasonRound {
  int round = 0;
  int unlockedDays = 0;
  bool isPaid = false;
  std::vector<int> free, paid, missions;  // claimed
  std::vector<int> exchanges;             // an offer's index for each time that it was taken
  FIELDS(round, unlockedDays, isPaid, free, paid, missions, exchanges);
};
// The points stand outside the round, so a fresh round leaves them alone. `dropped` belongs to
// `dropDay` only and means nothing on a later day.
struct SeasonRecord {
  SeasonRound current;
  int firstDay = 0;
  int points = 0;
  int dropDay = 0, dropped = 0;
  FIELDS(current, firstDay, points, dropDay, dropped);
};
struct SeasonRecords {
  SeasonRecord halloween, christmas;
  KEPT("seasonal", halloween, christmas);
};

struct ConfiguredSeason {
  std::string type, firstDay, lastDay;
  FIELDS(type, firstDay, lastDay);

  // Months and days have two digits each, so comparing them as text follows the calendar. From
  // 12-20 to 01-05, the day 12-31 passes by the first test and 01-03 by the second, while 06-10
  // fails both. Both end days belong to the season.
  bool Includes(DateTime time) const {
    const std::string day = time.Text("MM-dd");
    const bool hasBegun = day >= firstDay, isLeft = day <= lastDay;
    return firstDay <= lastDay ? hasBegun && isLeft : hasBegun || isLeft;  // Christmas goes over New Year
  }
  bool IsChristmas() const { return type == "Noel"; }
};
const ConfiguredSeason& Season(Context& c) { return c.Table<ConfiguredSeason>("SeasonalEvent"); }

// Only a buyer of the pass gets his gifts by mail, the free ones too. Others have to come and fetch them.
void MailSeason(Context& c, SeasonRound& round) {
  if (!round.isPaid) return;
  Gifts gifts = Leftovers(c, "Hlw/HlwLoginPaid", round.paid, kSeasonDays);
  std::ranges::copy(Leftovers(c, "Hlw/HlwLoginFree", round.free, kSeasonDays), std::back_inserter(gifts));
  MailLeftovers(c, Season(c).IsChristmas() ? "event-christmas" : "event-halloween", gifts);
}

// Hands out a reference into the kept records, so whatever is changed through it is stored.
SeasonRecord& RecordOf(Context& c, HalloweenEventType type) {
  SeasonRecords& records = c.Kept<SeasonRecords>();
  return type == HalloweenEventType::Hlw ? records.halloween : records.christmas;
}

// The season that the player was last told of. A claim that comes late still counts for it.
struct SeasonOfAccount {
  // The members are set up in the order of their declaration: `when` needs the record, and `round`
  // needs both. Keep that order when adding fields. Merely building one can change the record, as
  // the day's drops are reset here.
  SeasonOfAccount(Context& c, HalloweenEventType type)
      : c(c),
        record(RecordOf(c, type)),
        when(EventRound::Since(c, record.firstDay, kSeasonDays)),
        round(when.Of(record.current)) {
    // Notes today and compares the day noted before, so the drops are cleared once on each new day
    // and kept for the rest of it.
    if (std::exchange(record.dropDay, c.Today()) != c.Today()) record.dropped = 0;
  }

  // Whoever flies west on the first day is a day earlier there.
  int Day() const { return std::clamp(c.Today() - when.first + round.unlockedDays, 0, kSeasonDays - 1); }
  // With a limit of 3, exchanges of {2, 5, 2} leave one for offer 2.
  int Left(int offer) const {
    return kSeasonOffers[offer].limit - static_cast<int>(std::ranges::count(round.exchanges, offer));
  }
  // Gives one status for each day of the season. Day() counts from 0, so the first gift is open at
  // once: two days after the start and with one day unlocked, Day() is 3 and four gifts are within
  // reach. A closed line has no day reached.
  std::vector<int> Line(const std::vector<int>& claimed, bool isOpen) const {
    std::vector<int> days;
    for (int day = 0; day < kSeasonDays; ++day)
      days.push_back(MilestoneStatus(claimed, day, isOpen && day <= Day()));
    return days;
  }
  std::vector<int> FreeLine() const { return Line(round.free, true); }
  std::vector<int> PaidLine() const { return Line(round.paid, round.isPaid); }
  // Capped at the target, so that MissionStatuses can test for equality and the client never sees
  // more than the whole. Only deeds within the season's days count.
  int Progress(const SeasonMission& mission) const {
    return std::min(Tally(c, mission.act, when.first, when.last), mission.target);
  }
  std::vector<int> MissionStatuses() const {
    std::vector<int> statuses;
    for (int i = 0; const SeasonMission& mission : kSeasonMissions)
      statuses.push_back(MilestoneStatus(round.missions, i++, Progress(mission) == mission.target));
    return statuses;
  }

  protocol::HalloweenData Read() const {
    // Outside the season the client gets nothing but the pass and the flag; the lines, missions
    // and offers stay empty.
    if (!when.isRunning) return {.pa = round.isPaid, .s = 1};
    protocol::HalloweenData data{.p = record.points,
                                 .pa = round.isPaid,
                                 .pr = PaidLine(),
                                 .fr = FreeLine(),
                                 .d = Day(),
                                 .e = when.secondsLeft,
                                 .lp = std::max(kDroppedADay - record.dropped, 0)};
    const std::vector<int> statuses = MissionStatuses();
    for (int i = 0; const SeasonMission& mission : kSeasonMissions)
      data.q.push_back({mission.points, Progress(mission), statuses[i++], mission.target});
    for (int i = 0; const SeasonOffer& offer : kSeasonOffers)
      data.ex.push_back({offer.points, Left(i++), offer.limit});
    return data;
  }
  // Exchanges are left out: points in hand alone don't light the badge.
  bool HasClaimable() const {
    const auto offers = [](const std::vector<int>& statuses) { return std::ranges::count(statuses, 1) > 0; };
    return when.isRunning && (offers(MissionStatuses()) || offers(FreeLine()) || offers(PaidLine()));
  }

  Context& c;
  SeasonRecord& record;
  const EventRound when;
  SeasonRound& round;
};

// Once a year. An account's days begin with its first one in the season, so whoever comes late can still have
// all of them.
bool IsSeasonDue(Context& c, HalloweenEventType type) {
  // Far longer than the 14 days, so a season can't start twice within one run, yet well short of a
  // year. One that began on day 20000 can't be due before day 20181.
  constexpr int kLongerThanASeason = 180;
  const bool isOver = c.Today() - RecordOf(c, type).firstDay > kLongerThanASeason;
  return isOver && Season(c).Includes(c.LocalNow());
}

// For whatever tells the player of it: a season that is due begins.
SeasonOfAccount SeasonNow(Context& c, HalloweenEventType type) {
  if (IsSeasonDue(c, type)) {
    SeasonRecord& record = RecordOf(c, type);
    // The mail comes first, while the record still describes the old round. The new first day must
    // then be set before SeasonOfAccount is built, because that works out the window from it.
    MailSeason(c, record.current);
    record.firstDay = c.Today();
  }
  return SeasonOfAccount(c, type);
}

// One set of handlers for a variant, so the two differ only in the record that they use. Reading
// and the notice go through SeasonNow and may begin a season; claims, purchases and exchanges
// build SeasonOfAccount directly and never do.
template <HalloweenEventType kType>
struct SeasonAnswers {
  AnswerOfToday<protocol::GetHalloween<kType>> read{
      [](Context& c, const auto&) { return SeasonNow(c, kType).Read(); }};
  AnswerOfToday<protocol::GetHalloweenNoti<kType>> notice{[](Context& c, const auto&) {
    const SeasonOfAccount season = SeasonNow(c, kType);
    using Notice = protocol::StatusStruct;
    // The badge wins if there is something to claim; otherwise 0 means that the season runs and 1
    // that it doesn't.
    return Notice{season.HasClaimable() ? Notice::kBadgeOn : season.when.isRunning ? 0 : 1};
  }};
  Answer<protocol::BuyHalloween<kType>> buy{[](Context& c, const auto&) {
    const SeasonOfAccount season(c, kType);
    // Opens the paid line for the days already reached too, not just from today on.
    season.round.isPaid = true;
  }};
  Answer<protocol::ClaimLoginHalloween<kType>> claimDay{[](Context& c, const auto& told) {
    const SeasonOfAccount season(c, kType);
    // Either line may be asked for, or both in one message.
    if (told.fr) ClaimMilestone(season.round.free, season.FreeLine(), *told.fr);
    if (told.pr) ClaimMilestone(season.round.paid, season.PaidLine(), *told.pr);
  }};
  Answer<protocol::ClaimQuestHalloween<kType>> claimMission{[](Context& c, const auto& told) {
    const SeasonOfAccount season(c, kType);
    // Taken before ClaimMilestone is given the list of claims, so the points depend on how the
    // mission stood then: status 1 pays, any other pays nothing.
    const std::vector<int> before = season.MissionStatuses();
    ClaimMilestone(season.round.missions, before, told.i);
    if (before[told.i] == 1) season.record.points += kSeasonMissions[told.i].points;
  }};
  Answer<protocol::ExchangeGift<kType>> exchange{[](Context& c, const auto& told) {
    const SeasonOfAccount season(c, kType);
    // The range must be checked first, since Left and the price both look the offer up by this
    // index.
    Require(told.i >= 0 && told.i < std::ssize(kSeasonOffers), Status::InvalidParam);
    // Limit and price are both checked before anything changes, so an exchange can't take the
    // points below zero. With 250 points, an offer of 240 leaves 10.
    Require(season.Left(told.i) > 0 && season.record.points >= kSeasonOffers[told.i].points);
    season.record.points -= kSeasonOffers[told.i].points;
    season.round.exchanges.push_back(told.i);
  }};
  // Each unlock moves Day() one further. Day() stops at the last day, so surplus unlocks have no
  // effect.
  Answer<protocol::UnlockLevel<kType>> unlockDay{
      [](Context& c, const auto&) { ++SeasonOfAccount(c, kType).round.unlockedDays; }};
};
const SeasonAnswers<HalloweenEventType::Hlw> halloweenAnswers;
const SeasonAnswers<HalloweenEventType::Noel> christmasAnswers;

const Answer<protocol::IncreasePointHalloween> socksCollected([](Context& c, const auto& told) {
  // Building the season also clears yesterday's drops. The reference outlives the temporary
  // because it points into the kept record.
  SeasonRecord& record = SeasonOfAccount(c, HalloweenEventType::Noel).record;
  // Compares with the room that is left rather than with the sum, which could itself overflow.
  // Negative reports are refused, so nobody loses points by one.
  Require(told.p >= 0 && told.p <= INT32_MAX - record.points, Status::InvalidParam);
  record.points += told.p;
  // A report of 19 counts towards the day's limit, one of 20 doesn't. The count may pass the
  // limit: 50 and then 15 make 65, and Read then shows 0 left.
  if (told.p <= kMostOfOneBattle) record.dropped += told.p;
});

const Overhear<protocol::GetDayLogin> endSeason([](Context& c, const auto&) {
  // The login may begin a due season, which mails the old round's gifts; if the season it finds is
  // over instead, its gifts are mailed here.
  const SeasonOfAccount season =
      SeasonNow(c, Season(c).IsChristmas() ? HalloweenEventType::Noel : HalloweenEventType::Hlw);
  if (season.when.IsOver(season.round)) MailSeason(c, season.round);
});

// Puts the event's packs on sale in the mystic shop. Only socks can be reported, so Halloween has none.
const LoginValue eventPacksOnSale("e1", [](Context& c) {
  constexpr auto kNoel = HalloweenEventType::Noel;
  // A due season counts as on, because the player's record still holds the old first day until
  // something tells them of the event. Asking here doesn't begin it.
  const bool isOn = IsSeasonDue(c, kNoel) || SeasonOfAccount(c, kNoel).when.isRunning;
  return Season(c).IsChristmas() && isOn ? 1 : 0;
});

}  // namespace
}  // namespace standin
