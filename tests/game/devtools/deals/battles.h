// What battles bring, and the challenges and seasons around them.
#pragma once

#include "game/app/game_manager.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/reports.h"
#include "standin/server/messages/tally.h"
#include "tests/game/arena_results.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using namespace progress;
using pvp::PvPManager;
using standin::Act;

// --- Stages ---

enum class Line { Online, Offline };

struct StageFlown {
  const char* report;
  GamePlayMode mode;
  Act counted;
  int socks = 0;
};
// Builds the deal of one flown stage. The report is sent either way; offline adds "as0" and one
// more entry in the account's plays, socks add "e8" and their own count. [=] copies `flown` and
// the rest, so the deal can be played long after the arguments are gone.
Deal StageDeal(const std::string& name, const StageFlown& flown, Line line = Line::Online) {
  const bool isOffline = line == Line::Offline;
  Holdings moves{{"counted", 1}, {"plays", isOffline}, {"gold", 700}, {"socks", flown.socks}};
  std::vector<std::string> messages{flown.report};
  if (isOffline) messages.push_back("as0");
  if (flown.socks > 0) messages.push_back("e8");
  return {.name = name,
          .messages = messages,
          .tap =
              [=](engine::Component&) {
                if (isOffline) GoOffline();
                StageResult result{
                    .mode = flown.mode, .level = 5, .allResourcesEarned = {{RewardItem::Gold, 700}}};
                // Socks are told twice, to the event as a drop and to the result as a reward; the
                // event's points must still rise by 7 for 7 and not by 14.
                if (flown.socks > 0) {
                  liveops::HalloweenEventManager::Get().CountDrop(flown.socks);
                  result.allResourcesEarned.push_back({RewardItem::NoelSock, flown.socks});
                }
                AddEndBonus(result);
                Save(result);
                Deliver(result);
              },
          .moves = [=] { return moves; },
          .marks =
              [=](TestServer& server) {
                // The game reads the event first and Settle() follows; only then are the server's
                // own numbers taken. The socks come from its features, the other two from its
                // tally and its list of plays.
                liveops::HalloweenEventManager::Get().Read();
                Settle();
                Holdings marks{{"socks", KeptBy(server, "seasonal/christmas/points")}};
                server.AsPlayer([&](standin::Context& c) {
                  marks["counted"] = standin::Tally(c, flown.counted);
                  marks["plays"] = static_cast<double>(c.account.plays.size());
                });
                return marks;
              },
          .isEarned = true};
}
// Building a Deals object is what registers its entries: the constructor appends them to the one
// list behind Deals::All(). The objects sit in an unnamed namespace of a header, so each source
// file that includes it adds its entries again.
const Deals stageDeals{
    StageDeal("a campaign stage", {"as1", GamePlayMode::Campaign, Act::CampaignPlayed}),
    StageDeal("a campaign stage offline", {"as1", GamePlayMode::Campaign, Act::CampaignPlayed},
              Line::Offline),
    StageDeal("a stage with socks", {"as1", GamePlayMode::Campaign, Act::CampaignPlayed, 7}),
    StageDeal("a stage with socks offline", {"as1", GamePlayMode::Campaign, Act::CampaignPlayed, 7},
              Line::Offline),
    StageDeal("a boss", {"as2", GamePlayMode::BossMode, Act::BossModePlayed}),
    StageDeal("a heroic stage", {"as3", GamePlayMode::Heroic, Act::HeroicPlayed}),
    StageDeal("a station", {"as5", GamePlayMode::DailyChallenge, Act::ChallengePlayed}),
    {.name = "an arena match",
     .messages = {"as9"},
     .tap = [](engine::Component&) { Deliver({.mode = GamePlayMode::PVP}); },
     .moves =
         [] {
           return Holdings{{"counted", 1}};
         },
     .marks = CountedAs(Act::ArenaPlayed),
     .isEarned = true},
    {.name = "a heroic win",
     .messages = {"dE", "u"},
     .prepare = [](TestServer& server) { server.Give("dD", 1); },
     .tap = [](engine::Component&) { liveops::HeroicManager::RecordWin(1, 60); },
     .moves =
         [] {
           // "dD" is one of the account's numbers, which Owned() lists, and goes from 1 to 2.
           // "heroic/stage" is kept among the features, where Owned() does not look, so `marks`
           // has to tell it.
           return Holdings{{"dD", 1}, {"heroic/stage", 1}};
         },
     .marks =
         [](TestServer& server) {
           return Holdings{{"heroic/stage", KeptBy(server, "heroic/stage")}};
         }},
    {.name = "a boss's three-star prize",
     .messages = {"v", "a+"},
     .prepare = [](TestServer& server) { server.Give("BMPL0", 3); },
     .tap =
         [](engine::Component&) {
           // Once the prize is received, a second tap must find nothing to take. TakePrize marks
           // the prize before it claims it, and the reward is looked up before either.
           if (BossModeManager::CanTakeThreeStarReward(0))
             TakePrize({BossModeManager::RewardForThreeStar(0)},
                       [] { BossModeManager::SetReceivedReward(0, 1); });
         },
     .moves =
         [] {
           return Holdings{{"items", 1}, {"received", 1}};
         },
     .marks =
         [](TestServer&) {
           return Holdings{{"received", BossModeManager::GetReceivedReward(0)}};
         }},
    {.name = "a sweep",
     .messages = {"as8"},
     .prepare = [](TestServer& server) { server.Give("ATPR", 5); },
     .tap =
         [](engine::Component&) {
           GameManager::Instance()->LevelPlay = 1;
           const engine::Outcome shown = CanvasPopup::instance()->Show("ShowPlayOptionPopUp");
           TickUntil([&] { return shown.Ended(); });
         },
     .moves =
         [] {
           // Energy and "ATPR" have exact prices, so 5 of the latter become 4. The gold is drawn,
           // so kSome stands for a gain whose size is not known beforehand.
           return Holdings{{"energy", -10}, {"ATPR", -1}, {"gold", kSome}, {"counted", 1}};
         },
     .marks = CountedAs(Act::CampaignSwept),
     .isEarned = true}};

// --- Side modes ---

using Side = DailyChallengeMode;

// Fetch() and Settle() let the game read the server before its numbers are taken. A 0 in a path
// picks the first entry where the node is a list, and a missing entry counts as 0.
Holdings SideMarks(TestServer& server) {
  DailyChallengeManager::Fetch();
  Settle();
  return {{"coins", KeptBy(server, "challenges/data/c")},
          {"claimed", KeptBy(server, "challenges/data/ss/0")},
          {"survived", KeptBy(server, "challenges/data/cs")},
          {"protected", KeptBy(server, "challenges/data/pp")},
          {"bought", KeptBy(server, "challenges/data/ds/0")}};
}
// The caller gives the moves, as the mode decides what a score becomes: 60 in Survivor is kept as
// 60000, while a protected station with score 0 counts as 1.
Deal SideDeal(const std::string& name, Side mode, int score, Line line, const Holdings& moves) {
  return {.name = name,
          .messages = {"dcp"},
          .tap =
              [=](engine::Component&) {
                if (line == Line::Offline) GoOffline();
                DailyChallengeManager::ReportPlay(mode, score);
              },
          .moves = [=] { return moves; },
          .marks = SideMarks,
          .isEarned = true};
}
const Deals sideDeals{
    SideDeal("a run of Survivor", Side::Survival1Hp, 60, Line::Online, {{"survived", 60000}}),
    SideDeal("a run of Survivor offline", Side::Survival1Hp, 60, Line::Offline, {{"survived", 60000}}),
    SideDeal("a protected station offline", Side::Protect, 0, Line::Offline, {{"protected", 1}}),
    {.name = "a milestone of Survivor",
     .messages = {"dcc"},
     .prepare = [](TestServer&) { DailyChallengeManager::ReportPlay(Side::Survival1Hp, 180); },
     .tap =
         [](engine::Component&) {
           // Only a claimable milestone is taken, so another tap moves nothing. The 20 coins and
           // the claimed mark are read from the challenge data, not from the account's numbers.
           if (DailyChallengeManager::GetRewardStatus(Side::Survival1Hp, 0) == MilestoneStatus::Claimable)
             TakePrize(DailyChallengeManager::GetSo(Side::Survival1Hp).listListReward.at(0).rewards,
                       [] { DailyChallengeManager::ClaimReward(Side::Survival1Hp, 0); });
         },
     .moves =
         [] {
           return Holdings{{"gold", 1000}, {"coins", 20}, {"claimed", 1}};
         },
     .marks = SideMarks},
    {.name = "gold of the challenge shop",
     .messages = {"dcb"},
     .prepare =
         [](TestServer&) {
           // The price is 30 coins and the first milestone brings only 20, so a score of 360 opens
           // two, and both are claimed. Settle() comes before the tap, so that the coins are there
           // to be spent.
           DailyChallengeManager::ReportPlay(Side::Survival1Hp, 360);
           for (const int milestone : {0, 1})
             DailyChallengeManager::ClaimReward(Side::Survival1Hp, milestone);
           Settle();
         },
     .tap = [](engine::Component&) { DailyChallengeManager::BuyShop(Enumly::Daily, 0); },
     .moves =
         [] {
           return Holdings{{"gold", 2000}, {"coins", -30}, {"bought", 1}};
         },
     .marks = SideMarks,
     .holdsElsewhere = true}};

// --- The arena ---

Holdings ArenaMarks(TestServer& server) {
  // Without this, Fetch() could answer from what the game already holds and not ask the server.
  PvPManager::Get().ClearCache();
  PvPManager::Get().Fetch();
  Settle();
  return {{"claimed", KeptBy(server, "arenaDay/claimed/0")},
          {"pass points", KeptBy(server, "battlePass/data/p")},
          {"season", KeptBy(server, "arenaSeason/season")},
          {"season claimed", KeptBy(server, "arenaSeason/normalClaimed")},
          {"plus", KeptBy(server, "arenaSeason/plus")}};
}
// The matches come first, so that they belong to the season which the 14 days then end.
void EndArenaSeason(TestServer& server) {
  PlayArena(server, 3, 0);
  server.PassTime(engine::TimeSpan::Days(14));
  Settle();
}
const Deals arenaDeals{
    {.name = "a daily reward of the arena",
     .messages = {"pdc", "d5"},
     .prepare = [](TestServer& server) { PlayArena(server, 3, 0); },
     .tap =
         [](engine::Component&) {
           PvPManager& arena = PvPManager::Get();
           if (arena.ProcessStatus(0) == pvp::DailyStatus::Claimable)
             TakePrize(PvPManager::ProcessReward(0), [&] { arena.ClaimDailyReward(0); });
         },
     .moves =
         [] {
           // One claim moves numbers in three places: gold in the balance, the day's claim and 100
           // points of the pass.
           return Holdings{{"gold", 1000}, {"claimed", 1}, {"pass points", 100}};
         },
     .marks = ArenaMarks},
    {.name = "the arena's plus pass",
     .messages = {"psb", "d2"},
     .tap = [](engine::Component&) { shop::InAppManager::PurchaseProduct(shop::ShopID::arenaplus); },
     .moves =
         [] {
           return Holdings{{"plus", 1}};
         },
     .marks = ArenaMarks,
     .isEarned = true},
    {.name = "the rewards of an arena season",
     .messages = {"psc"},
     .prepare = EndArenaSeason,
     .tap = [](engine::Component&) { PvPManager::Get().ClaimSeason(); },
     .moves =
         [] {
           // Asked right before the tap, while the ended season's rank is known. The ranks add up
           // from 0 through the old one: at index 2, three rewards are expected. operator+ sums
           // those of one name, and Worth() leaves out items that have no name in Holdings.
           Holdings moves{{"season claimed", 1}};
           for (int rank = 0; rank <= PvPManager::Get().GetOldRankIndex(); ++rank)
             moves = moves + Worth({PvPManager::SeasonReward(pvp::Track::Normal, rank)});
           return moves;
         },
     .marks = ArenaMarks},
    {.name = "a new arena season",
     .messages = {"psr"},
     .prepare =
         [](TestServer& server) {
           // The old season's rewards are claimed and awaited here, so that their goods do not
           // move during the tap, and only the season's number rises.
           EndArenaSeason(server);
           Await(PvPManager::Get().ClaimSeason());
         },
     .tap =
         [](engine::Component&) {
           if (PvPManager::Get().AllowShowResetBtn()) PvPManager::Get().ResetToNewSeason();
         },
     .moves =
         [] {
           return Holdings{{"season", 1}};
         },
     .marks = ArenaMarks}};

}  // namespace
}  // namespace game::deals
