// Thirty-five days of a new account against the stand-in. Each day the game is launched, played, and
// everything is claimed; days, weeks, events and the pass's season turn meanwhile.
#include <set>

#include "game/app/menu_hub.h"
#include "game/data/keys.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/daily/daily_reward_manager.h"
#include "game/state/liveops/daily/day_manager.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/mail/mail_manager.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/free/online_reward_time_manager.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "standin/server/messages/liveops/mail.h"
#include "tests/game/driver.h"
#include "tests/game/meta/liveops/long/daily_round.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

using home::Entry;
using home::HasBadge;
using protocol::kQuestClaimable;

// Plays the days one after another and checks the books as it goes. A day claims everything on the
// home screen, shops, spins, upgrades, fights, and visits home again for what the battles earned;
// then a day passes and the game is restarted. Claims are counted under a text key, and the
// difference in their total tells whether a feature had anything to give, which its badge must
// have announced. Balances are compared after each block of steps, so a difference points to the
// block that caused it. The counts and the badge states are judged once more when all days are
// over.
struct FiveWeeks : DailyRound {
  static constexpr int kDays = 35;
  std::map<std::string, int> claims;  // so far, by what was claimed
  // Never reset, so the difference between two readings tells how many claims were made in
  // between.
  int allClaims = 0;
  // Pairs of a badge and a state it was seen in. At the end both states must be there.
  std::set<std::pair<Entry, bool>> badgesSeen;
  // Page and index of the quests whose counter was seen above zero.
  std::set<std::pair<int, int>> newbieQuestsMoved;

  // A fatal failure in here leaves this method but not its caller, so callers wrap it in
  // ASSERT_NO_FATAL_FAILURE.
  void Launch() {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(Settle());
    // Subscribed again after each restart, as the app has been started anew.
    ListenToShops();
  }
  void EnterHome() {
    Driver ui(*game);
    ASSERT_TRUE(Settle());
    // Leaving for an empty scene first makes the home screen load afresh, also when it was open
    // already.
    game->Load("Empty");
    game->Load("Home");
    const auto isClear = [] { return Driver::Sees("ToFleet") || home::FrontInView() == home::Front::Fleet; };
    // Presses Back every half second until the way to the fleet is free, for about 20 seconds at
    // most.
    for (int tries = 0; tries < 40 && !ui.Until(isClear, 0.5f); ++tries) ui.Back();  // the shops' rewards
    if (home::FrontInView() != home::Front::Fleet) ui.Tap("ToFleet");
    // Badges and claims read the achievements, so their data has to be there first.
    ASSERT_TRUE(TickUntil([] { return home::Hub::Now() && AchievementManager::ReadyToGetData(); }));
    ui.Seconds(2);
    ASSERT_TRUE(Settle());
  }
  void Count(const std::string& what) { ++claims[what], ++allClaims; }
  // Claims whatever is due on a numbered track and counts it under one key. The index runs to 20
  // whatever the track's real length, so CanClaim has to answer false past its end; a longer track
  // needs a higher limit.
  void ClaimEach(const std::string& what, const ClaimTrack& track, const std::function<void(int)>& claim) {
    constexpr int kLongestTrack = 20;
    for (int index = 0; index < kLongestTrack; ++index) {
      if (track.CanClaim(index)) claim(index), Count(what);
    }
  }

  // --- Claims, as the screens make them ---

  void ClaimQuests() {
    DailyQuestManager& quests = DailyQuestManager::Get();
    for (const DailyQuest mode : {DailyQuest::Daily, DailyQuest::Weekly}) {
      // The index moves on whether or not the quest could be claimed, so it stays in step with the
      // list.
      for (int index = 0; const QuestTable::Quest& quest : quests.GetQuests(mode)) {
        // The key is the mode and the quest's text, such as "Daily " and the text. The final
        // checks build the same key.
        if (quests.ClaimQuest(index++, mode)) Count(engine::NameOf(mode) + " " + quest.text);
      }
      // Chests come after the quests, whose points open them, so one visit can claim both.
      for (int chest = 0; chest < std::ssize(quests.GetRewardPointRequired(mode)); ++chest) {
        if (quests.ClaimReward(chest, mode))
          Take(quests.DrawChest(chest, mode)), Count(engine::NameOf(mode) + " chest");
      }
    }
    namespace Achievements = AchievementManager;
    for (int index = 0; index < Achievements::kTotalAchievement; ++index) {
      // Several steps of one achievement can be due at once, for example after a day of many
      // kills, so it is claimed until nothing is left.
      while (Achievements::IsClaimable(index)) {
        const int step = Achievements::GetAchievementDoneState(index);
        // Read before the claim, which moves the achievement to its next step. The claim pays the
        // gems itself, so they are booked and not taken.
        ledger.Gain({{Gem, Achievements::GetAchievementReward(index)}});
        Achievements::ClaimAchievement(index);
        ASSERT_TRUE(Settle());
        // The step must have moved by one. If it had not, the loop would claim the same step again
        // without end.
        ASSERT_EQ(Achievements::GetAchievementDoneState(index), step + 1) << "achievement " << index;
        Count("achievement " + std::to_string(index));
      }
    }
  }

  void ClaimNewbie() {
    NewbieEventManager& event = NewbieEventManager::Get();
    for (int page = 0; page < std::ssize(event.Quests); ++page) {
      event.SelectDay(page);
      for (int index = 0; const NewbieEventManager::Quest& quest : event.Quests[page]) {
        // Must stand before the claim below, where the index is advanced; the other way round it
        // would note the next quest.
        if (quest.counter > 0) newbieQuestsMoved.insert({page, index});
        if (event.ClaimQuest(page, index++)) ledger.Gain({{Gem, quest.rewardGem}}), Count("newbie quest");
      }
    }
    for (int chest = 0; chest < event.kChests; ++chest) {
      if (event.ClaimReward(chest)) Take(event.ChestRewards(chest)), Count("newbie chest");
    }
  }

  void ClaimSeason() {
    HalloweenEventManager& season = Season();
    // Once the season is over its points are no longer known, and neither the claims nor the
    // comparison make sense.
    if (season.eventStatus != kEventRunning) return;
    // Compares the season's points with the tally from drops, rewards, missions and exchanges up
    // to this visit.
    EXPECT_EQ(season.eventPoint, socks);
    ClaimEach("season's free day", season.loginFreeReward,
              [&](int index) { season.ClaimFreeLogin(index), Take(season.FreeLoginReward(index)); });
    ClaimEach("season's paid day", season.loginPaidReward,
              [&](int index) { season.ClaimPaidLogin(index), Take(season.PaidLoginReward(index)); });
    // Missions pay in points alone, so they go into the tally and there is nothing to take.
    ClaimEach("season's mission", season.questStatus,
              [&](int index) { season.ClaimQuest(index), socks += season.questData[index].p; });
  }
  void ExchangeSocks() {
    // A different offer each day, going round the list. An offer that cannot be had is passed over
    // until its turn comes again.
    const int offer = day % std::ssize(Season().ExchangeRewards());
    if (Season().eventStatus != kEventRunning || !Season().CanExchange(offer)) return;
    // The price is paid in points; the offer itself is booked and claimed like other rewards.
    socks -= Season().exchangeData[offer].p;
    Season().ExchangeGift(offer), Take({Season().ExchangeRewards()[offer]});
  }

  void ClaimSpentGems() {
    EventSpendGemManager& event = EventSpendGemManager::Get();
    ClaimEach("spent gems", event.rewardStatus,
              [&](int index) { event.ClaimReward(index), Take(event.RewardOf(index)); });
  }
  void ClaimEventsWithoutBadge() {
    EventPurchaseManager& purchases = EventPurchaseManager::Get();
    if (purchases.eventStatus == kEventRunning) {
      ClaimEach("purchases", purchases.eachStatus,
                [&](int index) { purchases.ClaimEvent(index), Take(purchases.RewardOf(index)); });
    }
    EventMainStageManager& stages = EventMainStageManager::Get();
    if (constexpr auto kTab = PopUpMainStageTab::Tab1; stages.Active(kTab)) {
      ClaimEach("stages", stages.RewardStatus(kTab),
                [&](int index) { stages.ClaimReward(index, kTab), Take(stages.RewardOf(index, kTab)); });
    }
    EventUserLevelManager& levels = EventUserLevelManager::Get();
    for (const auto track : {EventUserLevelType::Free, EventUserLevelType::Active999}) {
      // A track that is not open yet is passed over, and what has gathered on it can be claimed on
      // a later visit.
      if (!levels.IsOpen(track)) continue;
      ClaimEach("levels", levels.RewardStatus(track), [&](int index) {
        levels.ClaimReward(track, index), Take({{Gem, levels.GemsOf(track, index)}});
      });
    }
  }

  void ClaimPass() {
    using namespace BattlePassManager;
    // Levels count from 1, and the last one is included.
    for (int level = 1; level <= Levels(); ++level) {
      for (const Track track : {Track::Free, Track::Paid}) {
        if (!CanClaim(level, track)) continue;
        track == Track::Free ? ClaimFreeReward(level) : ClaimPaidReward(level);
        Take({RewardOf(level, track)});
        // The season is part of the key, so the first and the second pass are counted apart.
        Count(engine::Format("pass {0} {1}", Now().season, track == Track::Free ? "free" : "paid"));
      }
    }
  }

  void ClaimMail() {
    for (const MailManager::MailData& mail : MailManager::Mails()) {
      // Counts letters when they are first read, whether or not they carry gifts.
      if (!mail.ir) MailManager::ReadMail(mail.id), Count("mail");
      if (MailManager::HasUnclaimedGifts(mail))
        MailManager::ClaimCommon(mail.id), Take(MailManager::GiftsOf(mail));
    }
  }
  void ClaimGift() {
    // Fetched before it is marked as received, since the mark ends its waiting.
    const auto gift = DailyGiftManager::Get().Waiting();
    if (gift) DailyGiftManager::Get().MarkAsReceived(), Take({*gift}), Count("gift");
  }
  void ClaimSevenDays() {
    for (int login = 1; login <= DailyGiftManager::kLoginDays; ++login) {
      if (!DailyGiftManager::Get().Claim7DayLogin(login)) continue;
      // Paid in the chapters' currencies, which have lines of their own, apart from gold and gems
      // outside.
      for (const auto& [currency, amount] : DailyGiftManager::LoginRewards(login))
        ledger.GainInChapter(engine::NameOf(currency), amount);
      Count("seven days");
    }
  }
  void ClaimChaptersCalendar() {
    using Calendar = DailyRewardManager;
    constexpr auto kAvailable = BrinUtil::UiState::Available;
    for (int date = 1; date <= Calendar::kChestDays; ++date) {
      // Days have their own bound, as the loop runs to the last chest. Chests lie on even dates,
      // so date 4 can give both and date 5 just the day's gifts.
      if (date <= Calendar::kDays && Calendar::DailyRewardStatus(date) == kAvailable) {
        Calendar::ClaimDailyReward(date), Count("chapter's day");
        for (const rewards::GiftData& gift : Calendar::GiftsOfDay(date)) ledger.GainInChapter(gift);
      }
      if (date % 2 == 0 && Calendar::ChestRewardStatus(date) == kAvailable)
        Calendar::ClaimDailyChest(date), ledger.GainInChapter(Calendar::GiftOfChest(date)),
            Count("chapter's chest");
    }
  }

  // --- Badges ---

  void ExpectBadge(Entry entry, bool isShown, bool isDue) {
    EXPECT_EQ(isShown, isDue) << "the badge of " << engine::NameOf(entry);
    badgesSeen.insert({entry, isShown});
  }
  void ExpectBadge(Entry entry, bool isDue) { ExpectBadge(entry, HasBadge(entry), isDue); }
  void ExpectSpinBadge() {
    // Due while there is a ticket or when the wait for a video has run out on either wheel.
    ExpectBadge(Entry::Spin, SpinManager::SpinTicket() > 0 || SpinManager::CdAdBtn() <= 0 ||
                                 SpinManager::CdAdMysticBtn() <= 0);
  }

  // A feature's badge is on when the visit begins if, and only if, the feature has something to claim.
  void VisitHomeAndClaim() {
    const bool hasTalents = progress::LevelDataRuntime::GetLevelPassNormal() >= 3;
    ASSERT_NO_FATAL_FAILURE(EnterHome());
    ExpectSpinBadge();
    // Both entries must show the same state, as one season stands behind them.
    ExpectBadge(Entry::Halloween, HasBadge(Entry::Christmas));
    ExpectBadge(Entry::Talent, hasTalents && chapter::TalentManager::Instance()->isNoti());
    const struct Feature {
      Entry entry;
      void (FiveWeeks::*claim)();
      bool followsClaims = true;
      // Filled when the array is built, so all these badges are read before the first claim. Read
      // later, a badge could already be changed by another feature's rewards.
      bool wasShown = HasBadge(entry);
    } features[] = {
        {Entry::Quests, &FiveWeeks::ClaimQuests},           {Entry::Newbie, &FiveWeeks::ClaimNewbie},
        {Entry::Christmas, &FiveWeeks::ClaimSeason, false},  // until the server is asked again
        {Entry::SpendGem, &FiveWeeks::ClaimSpentGems},      {Entry::Service, &FiveWeeks::ClaimMail},
        {Entry::DailyGift, &FiveWeeks::ClaimGift},          {Entry::SevenDays, &FiveWeeks::ClaimSevenDays}};
    for (const auto& [entry, claim, followsClaims, wasShown] : features) {
      const int before = allClaims;
      (this->*claim)();
      // Compares both ways: a badge without a claim fails, and so does a claim without a badge.
      ExpectBadge(entry, wasShown, allClaims > before);
      // With everything claimed the badge must be off at once, except where the table says that it
      // waits for the server.
      if (followsClaims) ExpectBadge(entry, false);
    }
    // Read after the features above, so that any levels their claims have brought to the pass
    // count for the badge and for the claims alike.
    const bool passWaits = HasBadge(Entry::BattlePass);
    const int beforePass = allClaims;
    ClaimPass();
    ExpectBadge(Entry::BattlePass, passWaits, allClaims > beforePass);
    ExpectBadge(Entry::BattlePass, false);
    ClaimEventsWithoutBadge();
    ClaimChaptersCalendar();
    // Comes after the season's claims, so socks gained on this visit can be spent at once.
    ExchangeSocks();
    ExpectBalances("claims");
  }

  // The two badges that follow what can be watched. Each video is followed by a pause.
  void WatchEverything() {
    shop::MysticShopManager& market = *shop::MysticShopManager::Instance();
    const auto isLoaded = [] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); };
    Driver ui(*game);
    // In the first round both badges must be on and everything is watched. In the second they must
    // be off, and it returns before watching.
    for (const bool isBefore : {true, false}) {
      // The badges depend on a video being ready, so they are not read until one is.
      ASSERT_TRUE(ui.Until(isLoaded, 60));
      ui.Seconds(0.2f);
      ExpectBadge(Entry::BlackMarket, isBefore);
      ExpectBadge(Entry::Video, isBefore);
      if (!isBefore) return;
      for (const shop::ShopID line : market.kVideoProducts) {
        ASSERT_TRUE(ui.Until(isLoaded, 60));
        market.WatchVideo(line);
        // The line stops being available once its video has counted; the next one is not started
        // before that.
        ASSERT_TRUE(ui.Until([&] { return !market.mysticShop.IsVideoAvail(line); }, 60));
      }
      shop::DailyVideoManager& videos = *shop::DailyVideoManager::Instance();
      // Slots 0 to 2 are the ones that Shop watches daily; the rest are watched here alone.
      for (int slot = 3; slot < std::ssize(videos.Slots()); ++slot) videos.AddVideoWatched(slot);
      for (int slot = 0; slot < 3; ++slot) videos.AddVideoWatched(slot);
    }
  }

  // Its badge counts marks of its own, at five and at ten minutes, against the rewards that were taken.
  void StayOnline() {
    shop::OnlineRewardTimeManager& clock = *shop::OnlineRewardTimeManager::Instance();
    constexpr auto kWay = shop::OnlineRewardTimeManager::Way::Normal;
    // One moment before the first mark and one at each mark. Six seconds on top of 280 stay below
    // 300, so the badge must still be off.
    for (const int seconds : {280, 300, 600}) {
      clock.secondsOnlineTime = seconds;
      Driver(*game).Seconds(6);
      ExpectBadge(Entry::OnlineReward, seconds >= 300);
      // Claimed at the first moment it is due, and counted once per call.
      if (clock.CanClaim(0, kWay))
        clock.MarkClaimed(0, kWay), Take(clock.Draw(0, kWay)), Count("online reward");
    }
  }

  void ExpectBalances(const char* after) {
    // Answers still on their way would look like differences, so they are awaited first.
    ASSERT_TRUE(Settle());
    EXPECT_EQ(ledger.Differences(), "") << "after " << after;
  }

  void PlayDay() {
    VisitHomeAndClaim();
    EXPECT_EQ(DayManager::DayCount(), day + 1);
    // Ten days on and four off: day 9 runs, day 10 does not, day 14 runs again. The next event has
    // seven days on and three off, and the season runs once, from day 0 to 13.
    EXPECT_EQ(EventPurchaseManager::Get().eventStatus == kEventRunning, day % 14 < 10);
    EXPECT_EQ(EventSpendGemManager::Get().eventStatus == kEventRunning, day % 10 < 7);
    EXPECT_EQ(Season().eventStatus == kEventRunning, day < 14);
    // Open on days 0 to 7, eight in all.
    EXPECT_EQ(NewbieEventManager::Get().EventFinish == 0, day < 8);
    // Whole division: day 29 is still in season 1, day 30 begins season 2.
    EXPECT_EQ(BattlePassManager::Now().season, 1 + day / 30);
    // Happens on days 0, 10, 20 and 30, the online reward on the day after each.
    if (day % 10 == 0) WatchEverything(), ExpectBalances("the videos");
    if (day % 10 == 1) StayOnline(), ExpectBalances("the online reward");
    Shop(), ExpectBalances("the shop");
    SpinWheels(), ExpectBalances("the wheels");
    ExpectSpinBadge();
    ClaimQuests();  // a purchase counts on this visit only

    VelmOther::Instance()->SaveTime();  // the next night is an absence then
    // Leaves the home screen, so that the visit after the battles begins with a fresh one.
    game->Load("Empty");
    Upgrade(), UnlockTalent(), ExpectBalances("the upgrades");
    Fight(), ExpectBalances("the battles");
    // Claims what the battles and upgrades have earned, with the badges checked again.
    VisitHomeAndClaim();
  }
};

TEST_F(FiveWeeks, QuestsMoveBadgesFollowAndBalancesAddUp) {
  engine::Prefs().Set("Tutorial", 1);
  ASSERT_NO_FATAL_FAILURE(Launch());
  for (const char* key : {"FTL", "FPV", "pL6", "pL8"}) server.Give(key, 1);  // all events have begun
  progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  // Wealth enough for all the days. It comes before the ledger is opened and so becomes part of
  // the opening balances.
  server.Give("gold", 20'000'000), server.Give("crystal", 50'000);
  Take({{Stone1, 5000}, {RecipeWeapon, 500}, {D_Gear, 5000}, {Zarn_Food, 5000}});
  // The gifts must have arrived before the balances are taken, or they would show up later as a
  // surplus.
  ASSERT_TRUE(Settle());
  ledger.Open();

  for (; day < kDays; ++day) {
    SCOPED_TRACE("day " + std::to_string(day));
    PlayDay();
    // Assertions in helpers end the helper alone; without this the remaining days would run on a
    // broken state.
    if (HasFatalFailure()) return;
    // Sent in the evening, so it is read on a later visit. It is one of the two letters expected
    // at the end.
    if (day == 20) {
      server.AsPlayer([](standin::Context& c) {
        standin::SendMail(c, {.t = "Sorry", .m = "For the outage", .g = {{"Gem", 7}, {"MythItemRandom", 1}}});
      });
    }
    PassTime(engine::TimeSpan::Days(1));
    Restart();
    ASSERT_NO_FATAL_FAILURE(Launch());
    // Passing time and restarting may neither lose nor add anything unbooked. The day number has
    // not moved yet, so a failure is reported under the day just played.
    ExpectBalances("the night");
  }

  for (const QuestTable::Quest& quest : DailyQuestManager::GetQuests(DailyQuest::Daily))
    EXPECT_EQ(claims["Daily " + quest.text], kDays) << quest.text;
  for (const QuestTable::Quest& quest : DailyQuestManager::GetQuests(DailyQuest::Weekly))
    EXPECT_GE(claims["Weekly " + quest.text], 4) << quest.text;  // there are four whole weeks at least
  for (int index = 0; index < AchievementManager::kTotalAchievement; ++index) {
    constexpr int kFriends = 14;  // without a source
    // Fails as well if the one without a source is ever claimed, which would mean that it has
    // gained one.
    EXPECT_EQ(claims["achievement " + std::to_string(index)] > 0, index != kFriends)
        << "achievement " << index;
  }
  for (int page = 0; page < protocol::kNewbieQuestDays; ++page) {
    // The page ends at the first index without a quest.
    for (int index = 0; protocol::NewbieQuestAt(page, index); ++index)
      EXPECT_TRUE(newbieQuestsMoved.contains({page, index}))
          << "newbie quest " << index << " of day " << page;
  }
  // Exact counts, for example five daily chests on 35 days make 175, and days 1, 11, 21 and 31
  // give four online rewards. The pass is bought once, on day 1, so the paid track of season 2
  // must stay at zero.
  const std::pair<const char*, int> counts[] = {
      {"Daily chest", 5 * kDays}, {"gift", kDays}, {"seven days", 7},         {"chapter's day", kDays},
      {"chapter's chest", 15},    {"mail", 2},     {"season's free day", 14}, {"season's paid day", 14},
      {"season's mission", 13},   {"stages", 6},   {"online reward", 4},      {"pass 2 paid", 0}};
  // A key that was never counted reads as 0, so a missing claim fails here with its name.
  for (const auto& [what, count] : counts) EXPECT_EQ(claims[what], count) << what;
  for (const char* what :
       {"Weekly chest", "newbie chest", "spent gems", "purchases", "levels", "pass 1 paid", "pass 2 free"})
    EXPECT_GT(claims[what], 0) << what;
  // A badge that stayed on or off throughout would prove little, so both states must have been
  // seen.
  for (const auto& [entry, isShown] : badgesSeen)
    EXPECT_TRUE(badgesSeen.contains({entry, !isShown}))
        << "the badge of " << engine::NameOf(entry) << " never changed";
}

}  // namespace
}  // namespace game::liveops
