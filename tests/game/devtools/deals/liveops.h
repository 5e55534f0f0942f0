// Quests, events, gifts, mails and passes. The server's marks are read from its saved records.
#pragma once

#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/liveops/mail/mail_manager.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/shop.h"
#include "standin/server/messages/liveops/mail.h"
#include "standin/server/messages/tally.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using namespace liveops;
using enum DailyQuest;
using standin::Act;
using standin::Count;

// Builds the tables of deals in which the player claims something from quests, events, gifts,
// mails or passes. A deal brings the server's account into a state where the claim is due, makes
// the claim in its tap, and states in moves what should change. Its marks then read the records
// that the claim touches, and the keys in moves have to be spelled like the keys in marks to meet
// their counterpart. Most marks come from ReadAndKept, and what a tap hands over usually goes
// through TakePrize together with the call that sends the claim. The taps use what the game's
// managers already hold, so a prepare step has to finish before its tap.
DailyQuestManager& Quests() { return DailyQuestManager::Get(); }
NewbieEventManager& Newbie() { return NewbieEventManager::Get(); }

// What the server keeps under these paths, after the game has read the feature.
auto ReadAndKept(std::function<void()> read, std::vector<std::string> paths) {
  // The closure copies both the reader and the paths, so it can be stored in a constant such as
  // passMarks and shared by several deals long after this call has returned.
  return [=](TestServer& server) {
    // The order matters: the read is started, Settle lets it finish, and only then are the paths
    // looked up. Without the Settle the marks could be taken while the read is still under way.
    read();
    Settle();
    Holdings marks;
    for (const std::string& path : paths) marks[path] = KeptBy(server, path);
    return marks;
  };
}
// A flown day: enough for the first quests and the newbie event's first chest.
void FlyABit(TestServer&) {
  // Two rounds send four reports in all, and kb adds up to 30 over them. The claims in the quest
  // and newbie deals rest on these numbers: with smaller ones a quest may be unfinished, and its
  // claim would then have nothing to take.
  for (int play = 0; play < 2; ++play) {
    Report(protocol::EndCampMode{{.l = 5, .s = 1, .e = 13}});
    Report(protocol::EndBossMode{{.kb = 15}});
  }
  // The reports are settled before the two managers read, so that the progress they fetch includes
  // both rounds. The second Settle is for the replies to those reads, because the taps go by the
  // managers' state and do not read again.
  Settle();
  DailyQuestManager::Read(), NewbieEventManager::Read();
  Settle();
}

// --- Quests ---

auto questMarks(const std::string& period) {
  // The period becomes part of the paths: "day" gives quests/day/quests and quests/day/chests. The
  // battle pass record is read as well, because claiming a quest moves it too.
  return ReadAndKept(&DailyQuestManager::Read,
                     {"quests/" + period + "/quests", "quests/" + period + "/chests", "battlePass/data/p"});
}
// Mode and period name the same thing twice, once for the game and once for the server's paths, so
// they have to agree: Daily goes with "day", Weekly with "week". The quests are those whose claims
// should open chest 0.
Deal QuestChestDeal(const std::string& name, DailyQuest mode, const std::string& period, const char* code,
                    std::vector<int> quests) {
  return {.name = name,
          .messages = {code},
          .prepare =
              [=](TestServer& server) {
                FlyABit(server);
                // These claims belong to the preparation, so what they earn is not listed in
                // moves. There only the chest itself counts.
                for (const int quest : quests) Quests().ClaimQuest(quest, mode);
              },
          .tap =
              [=](engine::Component&) {
                // When chest 0 cannot be claimed, the tap ends here: nothing is drawn and no claim
                // is sent.
                if (!Quests().GetRewardStatus(mode).CanClaim(0)) return;
                // The chest is drawn before the claim, and the claim is handed to TakePrize as a
                // callback. It holds its own copy of the mode, so it does not depend on this call
                // still running.
                TakePrize(DailyQuestManager::DrawChest(0, mode), [=] { Quests().ClaimReward(0, mode); });
              },
          .moves =
              [=] {
                // The expected prize is the level entry of the first bonus, so it must stay the
                // same thing that DrawChest(0, mode) yields in the tap. The chest record rises by
                // one.
                return Worth(DailyQuestManager::GetSoReward(mode).GetBonus().at(0).level) +
                       Holdings{{"quests/" + period + "/chests", 1}};
              },
          .marks = questMarks(period)};
}
const Deals questDeals{{.name = "a daily quest",
                        .messages = {"dqq", "d5"},
                        .prepare = FlyABit,
                        .tap = [](engine::Component&) { Quests().ClaimQuest(1, Daily); },
                        .moves =
                            [] {
                              // One claim moves two records: the count of claimed quests by 1 and
                              // the pass record by 200. The 200 is written out here, so it has to
                              // follow if the quest's points are changed.
                              return Holdings{{"quests/day/quests", 1}, {"battlePass/data/p", 200}};
                            },
                        .marks = questMarks("day")},
                       {.name = "a weekly quest",
                        .messages = {"wqq", "d5"},
                        .prepare = FlyABit,
                        .tap = [](engine::Component&) { Quests().ClaimQuest(2, Weekly); },
                        .moves =
                            [] {
                              // The same pair of records as for the daily quest, but under "week"
                              // and with 600 for the pass.
                              return Holdings{{"quests/week/quests", 1}, {"battlePass/data/p", 600}};
                            },
                        .marks = questMarks("week")},
                       QuestChestDeal("a daily chest", Daily, "day", "dqr", {0, 1, 7}),
                       QuestChestDeal("a weekly chest", Weekly, "week", "wqr", {2})};

// --- The newbie event ---

const auto newbieMarks = ReadAndKept(&NewbieEventManager::Read, {"newbie/quests/0", "newbie/chests"});
// Both deals stay with index 0, the first argument of ClaimQuest, which is also the 0 at the end
// of the path newbie/quests/0. Claiming under another index would need another path in
// newbieMarks.
const Deals newbieDeals{
    {.name = "a newbie quest",
     .messages = {"d]"},
     .prepare = FlyABit,
     .tap = [](engine::Component&) { Newbie().ClaimQuest(0, 1); },
     .moves =
         [] {
           // The gems are looked up with the same indices, 0 and 1, that the tap passes to
           // ClaimQuest, so a changed reward needs no change here.
           return Holdings{{"newbie/quests/0", 1}, {"crystal", Newbie().Quests[0][1].rewardGem}};
         },
     .marks = newbieMarks},
    {.name = "a newbie chest",
     .messages = {"d{"},
     .prepare =
         [](TestServer& server) {
           FlyABit(server);
           // Quests 0 to 4 are claimed so that chest 0 becomes due. Their gems arrive during the
           // preparation and are therefore missing from moves on purpose.
           for (int quest = 0; quest < 5; ++quest) Newbie().ClaimQuest(0, quest);
         },
     .tap =
         [](engine::Component&) {
           if (Newbie().RewardStatus.CanClaim(0))
             TakePrize(NewbieEventManager::ChestRewards(0), [] { Newbie().ClaimReward(0); });
         },
     .moves =
         [] {
           // The tap and this line both ask ChestRewards(0), so the expected worth follows the
           // prize that is handed over.
           return Worth(NewbieEventManager::ChestRewards(0)) + Holdings{{"newbie/chests", 1}};
         },
     .marks = newbieMarks}};

// --- Events with milestones ---

template <class Request>
void ReadEvent() {
  // Wrapping the request in a plain function without arguments lets its address be given to
  // ReadAndKept, which expects something it can call with nothing. The request goes out with its
  // default values.
  Ask(Request{});
}

// Each event's prize is looked up twice by the same index, once in the tap and once in moves.
// Whoever changes the index has to change it in CanClaim, in the claim and in moves alike.
const Deals eventDeals{
    {.name = "a prize of the purchase event",
     .messages = {"e%"},
     .prepare =
         [](TestServer& server) { server.Give("pL8", 1), Report(protocol::RequestPushBuyIAP{"gem499"}); },
     .tap =
         [](engine::Component&) {
           EventPurchaseManager& event = EventPurchaseManager::Get();
           if (event.eachStatus.CanClaim(0)) TakePrize(event.RewardOf(0), [&] { event.ClaimEvent(0); });
         },
     .moves =
         [] {
           return Worth(EventPurchaseManager::RewardOf(0)) + Holdings{{"purchaseEvent/claimed", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetPurchaseEvent>, {"purchaseEvent/claimed"})},
    {.name = "a prize for spent gems",
     .messages = {"dx"},
     .prepare =
         [](TestServer& server) {
           server.Give("pL6", 1);
           // The 100 gems are entered in the server's tally directly and not spent in the game, so
           // the deal needs no gems and its moves show no loss of them.
           server.AsPlayer([](standin::Context& c) { Count(c, Act::GemsSpent, 100); });
         },
     .tap =
         [](engine::Component&) {
           EventSpendGemManager& event = EventSpendGemManager::Get();
           if (event.rewardStatus.CanClaim(0)) TakePrize(event.RewardOf(0), [&] { event.ClaimReward(0); });
         },
     .moves =
         [] {
           return Worth(EventSpendGemManager::RewardOf(0)) + Holdings{{"spendGemEvent/claimed", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetSpendGemEvent>, {"spendGemEvent/claimed"})},
    {.name = "an item for spent gems",
     .messages = {"dx", "a+"},
     .prepare =
         [](TestServer& server) {
           server.Give("pL6", 1);
           // The tally is raised to 5000 instead of 100 because this deal takes the prize at index
           // 4 of the same event, not the one at index 0.
           server.AsPlayer([](standin::Context& c) { Count(c, Act::GemsSpent, 5000); });
         },
     .tap =
         [](engine::Component&) {
           EventSpendGemManager& event = EventSpendGemManager::Get();
           if (event.rewardStatus.CanClaim(4)) TakePrize(event.RewardOf(4), [&] { event.ClaimReward(4); });
         },
     .moves =
         [] {
           // The claimed record counts claims, not indices: taking prize 4 alone still moves it by
           // 1, not by 5.
           return Worth(EventSpendGemManager::RewardOf(4)) + Holdings{{"spendGemEvent/claimed", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetSpendGemEvent>, {"spendGemEvent/claimed"})},
    {.name = "a prize for passed stages",
     .messages = {"e!"},
     .prepare =
         [](TestServer& server) {
           server.Give("mainstage499", 1);
           // The passed stages are also set on the server and not played, and they are what makes
           // the first prize of the tab due.
           server.PassStages(5);
         },
     .tap =
         [](engine::Component&) {
           constexpr auto kTab = PopUpMainStageTab::Tab1;
           EventMainStageManager& event = EventMainStageManager::Get();
           if (event.CanClaim(0, kTab))
             TakePrize(event.RewardOf(0, kTab), [&] { event.ClaimReward(0, kTab); });
         },
     .moves =
         [] {
           // Tab and index are repeated from the tap. The 0 at the end of the record's path
           // belongs to this tab, so a deal for another tab would need its own path here and in
           // marks.
           return Worth(EventMainStageManager::RewardOf(0, PopUpMainStageTab::Tab1)) +
                  Holdings{{"progressEvents/stages/0", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetMainStageEvent>, {"progressEvents/stages/0"})},
    {.name = "a prize for account levels",
     .messages = {"e#"},
     .prepare = [](TestServer& server) { server.Give("Level", 5); },
     .tap =
         [](engine::Component&) {
           constexpr auto kTrack = EventUserLevelType::Free;
           EventUserLevelManager& event = EventUserLevelManager::Get();
           // This manager gives a bare number of gems, so the prize for TakePrize is put together
           // here. What is called Gem as a reward is counted as "crystal" in the holdings, which
           // is why moves uses that name.
           if (event.RewardStatus(kTrack).CanClaim(0))
             TakePrize({{RewardItem::Gem, event.GemsOf(kTrack, 0)}}, [&] { event.ClaimReward(kTrack, 0); });
         },
     .moves =
         [] {
           return Holdings{{"crystal", EventUserLevelManager::GemsOf(EventUserLevelType::Free, 0)},
                           {"progressEvents/levels/0", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetEventUserLevel>, {"progressEvents/levels/0"})}};

// --- Gifts and mails ---

auto Mails(std::vector<protocol::Gift> gifts, int count) {
  // Returns a prepare step that keeps its own copy of the gifts. Every mail carries the whole
  // list, so five mails with one item each make five items.
  return [=](TestServer& server) {
    server.AsPlayer([=](standin::Context& c) {
      // The mailbox is emptied first, so that the mail at index 0 is one sent here and no older
      // claimed mail enters the count in ClaimedMails.
      c.Kept<standin::Mailbox>().mails.clear();
      for (int i = 0; i < count; ++i) standin::SendMail(c, {.t = "Well flown", .g = gifts});
    });
  };
}
// Stands in for ReadAndKept where the mark is not a value under a path but a count: it reads and
// settles in the same order, then counts the mails in the server's mailbox whose ic is true. An
// empty mailbox gives 0.
Holdings ClaimedMails(TestServer& server) {
  ReadEvent<protocol::Get100Mail>();
  Settle();
  return {{"claimed mails",
           std::ranges::count(server.Kept<standin::Mailbox>().mails, true, &protocol::MailData::ic)}};
}
const Deals giftDeals{
    {.name = "the daily gift",
     .messages = {"5"},
     .tap =
         [](engine::Component&) {
           // With no gift waiting the tap does nothing. Otherwise the gift is handed over as a
           // list of one.
           if (const auto gift = DailyGiftManager::Get().Waiting())
             TakePrize({*gift}, [] { DailyGiftManager::Get().MarkAsReceived(); });
         },
     .moves =
         [] {
           // The 1000 gold is a fixed expectation, while the tap takes whatever Waiting returns.
           // If the day's gift is changed, this number has to change with it.
           return Holdings{{"gold", 1000}, {"dailyGift/received", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::ReadDailyGift>, {"dailyGift/received"})},
    {.name = "a day of the login week",
     .messages = {"d="},
     .tap = [](engine::Component&) { DailyGiftManager::Get().Claim7DayLogin(1); },
     .moves =
         [] {
           return Holdings{{"chapter gold", 2000}, {"dailyGift/loginDaysClaimed", 1}};
         },
     .marks =
         [](TestServer& server) {
           // The chapter gold is not among the server's paths read here but comes from the game's
           // own ChapterCurrency. It is added under its own key so that the 2000 in moves has
           // something to be compared with.
           return ReadAndKept(&ReadEvent<protocol::ReadDailyGift>, {"dailyGift/loginDaysClaimed"})(server) +
                  Holdings{{"chapter gold", chapter::ChapterCurrency::Get(rewards::CurrencyType::Gold)}};
         }},
    {.name = "a mail",
     .messages = {"df"},
     .prepare = Mails({{"Gem", 50}, {"Gold", 100}}, 1),
     .tap =
         [](engine::Component&) {
           const protocol::MailData mail = MailManager::Mails().at(0);
           // A mail without unclaimed gifts is left alone, so neither the prize nor the claim
           // happens for it.
           if (MailManager::HasUnclaimedGifts(mail))
             TakePrize(MailManager::GiftsOf(mail), [&] { MailManager::ClaimCommon(mail.id); });
         },
     .moves =
         [] {
           // The one mail carries both gifts, so a single claim moves three entries: 50 Gem
           // counted as crystal, 100 Gold as gold, and one claimed mail.
           return Holdings{{"crystal", 50}, {"gold", 100}, {"claimed mails", 1}};
         },
     .marks = ClaimedMails},
    {.name = "five mails with an item each",
     .messages = {"df", "a+"},
     .prepare = Mails({{"MythItemRandom", 1}}, 5),
     .tap =
         [](engine::Component&) {
           std::vector<std::string> ids;
           // The ids are gathered first and go out in one ClaimAll call, so the five mails are
           // claimed together and not in five separate claims.
           for (const protocol::MailData& mail : MailManager::Mails()) ids.push_back(mail.id);
           MailManager::ClaimAll(ids);
         },
     .moves =
         [] {
           return Holdings{{"items", 5}, {"claimed mails", 5}};
         },
     .marks = ClaimedMails}};

// --- Passes and achievements ---

constexpr int kChestsOpened = 17;  // an achievement

// Each of the three deals of the battle pass moves a different one of these records: l for a
// bought level, f for a free reward, b for a paid one. Reading all three every time also shows a
// claim that moved the wrong one.
const auto passMarks = ReadAndKept(&ReadEvent<protocol::GetBattlePass>,
                                   {"battlePass/data/l", "battlePass/data/f", "battlePass/data/b"});
const Deals passDeals{
    {.name = "a level of the battle pass",
     .messages = {"d5"},
     .prepare = [](TestServer& server) { server.Give("crystal", BattlePassManager::PriceOfOneLv()); },
     .tap = [](engine::Component&) { BattlePassManager::BuyPassOneLv(); },
     .moves =
         [] {
           // The price given in the preparation is the price taken off here, from the same
           // function, so the bought level uses up exactly what was given.
           return Holdings{{"crystal", -BattlePassManager::PriceOfOneLv()}, {"battlePass/data/l", 1}};
         },
     .marks = passMarks},
    {.name = "a reward of the battle pass",
     .messages = {"d5"},
     .tap =
         [](engine::Component&) {
           constexpr auto kTrack = BattlePassManager::Track::Free;
           // The 1 is repeated in the check, the reward and the claim, and ClaimFreeReward fits
           // only the Free track chosen above.
           if (BattlePassManager::CanClaim(1, kTrack))
             TakePrize({BattlePassManager::RewardOf(1, kTrack)},
                       [] { BattlePassManager::ClaimFreeReward(1); });
         },
     .moves =
         [] {
           return Worth({BattlePassManager::RewardOf(1, BattlePassManager::Track::Free)}) +
                  Holdings{{"battlePass/data/f", 1}};
         },
     .marks = passMarks},
    {.name = "an item of the battle pass",
     .messages = {"d5", "a+"},
     .prepare =
         [](TestServer& server) {
           server.AsPlayer([](standin::Context& c) {
             c.account.features["battlePass"]["data"]["a"] = true;
             // The record is raised to 5 because the tap claims reward 5 of the paid track. The
             // two fields are written straight into the server's record, so no level is bought and
             // no gems move.
             c.account.features["battlePass"]["data"]["l"] = 5;
           });
         },
     .tap =
         [](engine::Component&) {
           constexpr auto kTrack = BattlePassManager::Track::Paid;
           if (BattlePassManager::CanClaim(5, kTrack))
             TakePrize({BattlePassManager::RewardOf(5, kTrack)},
                       [] { BattlePassManager::ClaimPaidReward(5); });
         },
     .moves =
         [] {
           // The prize is expected as one more item, without saying which, so Worth is not used as
           // it is for the free reward.
           return Holdings{{"items", 1}, {"battlePass/data/b", 1}};
         },
     .marks = passMarks},
    {.name = "a reward of the heroic pass",
     .messages = {"dG"},
     .prepare = [](TestServer& server) { server.Give("dD", 2); },
     .tap =
         [](engine::Component&) {
           HeroicManager& heroic = HeroicManager::Get();
           // Check, prize and claim name the same reward, 1 on the Free track, and moves looks up
           // that same pair again.
           if (heroic.CanClaim(1, HeroicTrack::Free))
             TakePrize(heroic.RewardOf(1, HeroicTrack::Free),
                       [&] { heroic.ClaimReward(1, HeroicTrack::Free); });
         },
     .moves =
         [] {
           return Worth(HeroicManager::RewardOf(1, HeroicTrack::Free)) + Holdings{{"heroic/free", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::GetHeroicReward>, {"heroic/free"})},
    {.name = "an achievement",
     .messages = {"~"},
     .prepare =
         [](TestServer&) { AchievementManager::ChangeAchievementPassValue(kChestsOpened, 5000, true); },
     .tap = [](engine::Component&) { AchievementManager::ClaimAchievement(kChestsOpened); },
     .moves =
         [] {
           // The 17 in the path is kChestsOpened written out, here and in marks. A deal for
           // another achievement has to change both strings as well as the constant.
           return Holdings{{"crystal", 10}, {"achievements/all/17/cm", 1}};
         },
     .marks = ReadAndKept(&ReadEvent<protocol::ReadAchievement>, {"achievements/all/17/cm"})}};

}  // namespace
}  // namespace game::deals
