/*
 * Holds the account's battle pass for the running season: level, points, claimed rewards and
 * whether it is paid. LoginSetup replaces this with the server's answer, then puts back what was
 * saved here but is not in that answer yet. Claims and points change the state at once and are
 * reported through Save, while the premium pass and a bought level go out as orders. Points gained
 * while the season is unknown or a level is being bought are put by and added later. Listeners of
 * UpdateUI, such as the badge, follow the changes.
 */
#include "game/state/liveops/battle_pass/battle_pass_manager.h"

#include "engine/asset/config.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/account_record.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/liveops/battle_pass/new_battle_pass_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::liveops {
namespace BattlePassManager {
namespace {
using protocol::SaveBattlePass;

constexpr int kNextSeasonRead = 0;  // of what is saved while the season is unknown

struct Pass : State {
  engine::DateTime endsOn;  // when the season does; long past before the first read
};
engine::Scoped<Pass> pass(engine::Scope::Account);

// At the season's end the next one has to be read first.
bool IsKnown() { return TimeFromToGoogle::Instance()->Today() < pass->endsOn; }

struct PassEvents {
  engine::Event<> activated, changed;
};
engine::Scoped<PassEvents> passEvents(engine::Scope::App);

const std::vector<rewards::BattlePassReward>& Table() {
  return engine::Config<rewards::SO_BattlePassReward>("BattlePass").rewards;
}

std::vector<int>& ClaimedOf(Track track) {
  return track == Track::Free ? pass->freeLvClaimed : pass->paidLvClaimed;
}

void Save(const SaveBattlePass& change) { Report(change, IsKnown() ? pass->season : kNextSeasonRead); }

// True if the answer already holds this save or belongs to another season. Level and points
// compare as a pair: a save of level 5 with 40 points is settled by 5 and 40 or by 6 and 0, but
// not by 5 and 30.
bool IsTold(const SaveBattlePass& save, int64_t season, const protocol::BattlePassData& told) {
  const auto isIn = [](const std::vector<int>& levels, std::optional<int> level) {
    return level && std::ranges::count(levels, *level) > 0;
  };
  return (season != kNextSeasonRead && season != told.i) || isIn(told.f, save.f) || isIn(told.b, save.b) ||
         (save.w && told.w) || (save.l && std::pair(*save.l, *save.p) <= std::pair(told.l, told.p));
}

// One that the server hears of only after the season's end counts for the next.
const OrderKind<SaveBattlePass> premiumPasses(
    "premiumPass", {.what = OrderFor::Claim, .done = [](const auto&) {
                      Ask(protocol::GetBattlePass{});  // an older read may still come
                    }});

// Sets the flag together with the extra energy. endsOn and the premium order must be in place
// before the call, as they decide how long that energy lasts.
void SetPaid(bool isPaid) {
  pass->isPaid = isPaid;
  // A pass of which the server has not heard yet counts until it tells for which season that is.
  const DateTime until = premiumPasses.OpenOrders().empty() ? pass->endsOn : DateTime::Of(9999, 1, 1);
  VelmUtil::RaiseMaxEnergy(isPaid ? PlusEnergy : 0, until);
  CurrencyDataSystem::energyChangeListner().Raise(0);
}

struct OfSeason {
  int season = 0;
  FIELDS(season);
};
const OrderKind<SaveBattlePass, OfSeason> passLevels("passLevel", {.done = [](const auto& order) {
                                                       const int level = *order.asked.l;
                                                       // If a read has already brought this level, setting
                                                       // the points to 0 would lose those gained on it
                                                       // since.
                                                       if (!IsKnown() || pass->level >= level) return;
                                                       pass->level = level, pass->point = 0;
                                                       SaveBattlePassData();  // an older read may still come
                                                     }});

// What is gained before the pass is known, or while a level is being bought, comes on top afterwards, also in
// a later run.
const AccountRecord<int> laterPoints("earlyPassPoints");

bool MustPointsWait() { return !IsKnown() || IsBuyingLevel(); }

// IncreaseBpPoint carries over one level at most, so whole levels are added first. If MaxBpExp
// were 100, 250 points would give two levels, and the other 50 might complete a third.
void AddLaterPoints() {
  const int points = MustPointsWait() ? 0 : laterPoints.Take();
  if (points == 0) return;
  pass->level += points / MaxBpExp;
  IncreaseBpPoint(points % MaxBpExp, true);
}

engine::Routine BuyLevel() {
  const int level = pass->level + 1;
  // The new level starts at 0 points, since the price covers the missing ones. The season goes
  // along so that LoginSetup can end the order once another season runs.
  passLevels.Place({.l = level, .p = 0}, {pass->season},
                   [] { CurrencyDataSystem::ChangeGem(-PriceOfOneLv(), ConsumeGemPos::BATTLE_PASS_REWARD); });
  UpdateUI().Raise();
  co_await engine::Until([] { return !IsBuyingLevel(); });
  // Refused: the server is in another season already, or the player has gone further on another phone.
  if (pass->level < level) co_await AskUntilTold(protocol::GetBattlePass{});
  AddLaterPoints();
  UpdateUI().Raise();
}

engine::Routine ShowButtonWhenRead(home::Hub& hub) {
  co_await engine::Until([] { return pass->readyToGetData; });
  hub.ShowButton(home::Entry::BattlePass, true);
}

const shop::ProductGrant premiumPass({shop::ShopID::battlepass}, [](shop::ShopID) {
  ActiveBattlePass();
  UpdateUI().Raise();
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, kGemsWithPass, ConsumeGemPos::BATTLE_PASS_REWARD);
});

const AfterLogin readPass(LoginRead::BattlePass, [] { AskUntilTold(protocol::GetBattlePass{}); });
const home::AtMoment readPassAtHome(home::Moment::BattlePass, [](home::Hub& hub) {
  hub.Owner().Run(ShowButtonWhenRead(hub));
  AskUntilTold(protocol::GetBattlePass{});
});
// Makes ShowButtonWhenRead wait for a new read on the next visit instead of passing on the old
// one.
const home::AtMoment passLeftAtHome(home::Moment::Left, [](home::Hub&) { pass->readyToGetData = false; });
const OnReply<protocol::GetBattlePass> passRead([](const auto&, const auto& told) { LoginSetup(told); });
const ReadEachDay<protocol::GetBattlePass> newPassSeason;

}  // namespace

const State& Now() { return *pass; }
engine::Event<>& ABP() { return passEvents->activated; }
engine::Event<>& UpdateUI() { return passEvents->changed; }

void LoginSetup(const protocol::BattlePassData& told) {
  // Assigns only the State part; endsOn follows below, and isPaid keeps its value until SetPaid
  // decides it.
  static_cast<State&>(*pass) = {.freeLvClaimed = told.f,
                                .paidLvClaimed = told.b,
                                .level = told.l,
                                .point = told.p,
                                .isPaid = pass->isPaid,
                                .remainingDays = told.e,
                                .season = told.i,
                                .seasonName = told.n,
                                .firstVisitSeason = told.w,
                                .readyToGetData = true};
  constexpr int kMostDays = 100'000;  // that can be added to a date
  // At least one day, so that IsKnown holds even if the server tells 0 remaining days.
  pass->endsOn = TimeFromToGoogle::Instance()->Today() + TimeSpan::Days(std::clamp(told.e, 1, kMostDays));

  const auto isTold = [&](const auto& save, int64_t season) { return IsTold(save, season, told); };
  // Without this a reward claimed just before the read would look unclaimed and could be claimed
  // again.
  for (const SaveBattlePass& save : Unlisted<SaveBattlePass>(isTold)) {
    if (save.l) pass->level = *save.l, pass->point = *save.p;
    if (save.f) pass->freeLvClaimed.push_back(*save.f);
    if (save.b) pass->paidLvClaimed.push_back(*save.b);
    pass->firstVisitSeason |= save.w.has_value();
  }
  for (const Order& level : passLevels.OpenOrders()) {
    if (protocol::Read<OfSeason>(level.note).season != told.i)
      ServerData::EndOrder(level.id, false);  // it would raise the new season's level
  }
  AddLaterPoints();
  SetPaid(told.a || !premiumPasses.OpenOrders().empty());
  UpdateUI().Raise();
}

// If MaxBpExp were 100, 70 points and 50 more would make the next level with 20. The carry happens
// once, so `value` should not exceed MaxBpExp. With saveNow false the report waits for a later
// save, such as the one after a stage.
void IncreaseBpPoint(int value, bool saveNow) {
  if (MustPointsWait()) return laterPoints.Set(laterPoints.Get() + value);
  pass->point += value;
  if (pass->point >= MaxBpExp) ++pass->level, pass->point -= MaxBpExp;
  UpdateUI().Raise();
  if (saveNow) SaveBattlePassData();
}

void SaveBattlePassData() {
  if (MustPointsWait()) return;
  // Only the latest counts, unless a claim relies on an earlier one.
  const auto isProgress = [](const SaveBattlePass& save, int64_t = 0) { return save.l.has_value(); };
  // Three waiting progress reports give way to the one saved below. If a claim is among them they
  // all stay, and the new one joins them.
  if (std::ranges::all_of(Unlisted<SaveBattlePass>(), isProgress)) Unlisted<SaveBattlePass>(isProgress);
  Save({.l = pass->level, .p = pass->point});
}

void VisitedBattlePass() {
  pass->firstVisitSeason = true;
  Save({.w = true});
}

void ActiveBattlePass() {
  // The order comes first: SetPaid looks for it to let the energy last beyond endsOn.
  premiumPasses.Place({.a = true});
  SetPaid(true);
  ABP().Raise();
}

// True tells the caller to stop for now; the waiting display is tied to the same condition and
// needs no closing.
bool MustAwaitSeason() {
  if (!IsKnown()) WebSocketManager::Get().ShowWaitingWhile([] { return !IsKnown(); });
  return !IsKnown();
}

// --- Buying a level ---

int PriceOfOneLv() { return std::max(MaxBpExp - pass->point, 0) / 10; }
bool IsBuyingLevel() { return !passLevels.OpenOrders().empty(); }

// The price is a tenth of the missing points, rounded down: if MaxBpExp were 100, 35 points would
// leave 65, which cost 6 gems. A second call during a purchase does nothing, so one order is open
// at a time.
void BuyPassOneLv() {
  if (IsKnown() && !IsBuyingLevel() && CurrencyDataSystem::Gem() >= PriceOfOneLv())
    engine::Routines::Get().Start(BuyLevel(), &AccountData::Now(), engine::Lasts::Program);
}

// --- Rewards ---

int Levels() { return static_cast<int>(Table().size()); }

// Levels count from 1, the table from 0. A level outside the table throws, so callers check the
// range first, as CanClaim does.
const rewards::RewardBonus& RewardOf(int level, Track track) {
  return Table().at(level - 1).rewardFreeAndPaid.at(static_cast<size_t>(track));
}

bool IsClaimed(int level, Track track) { return std::ranges::count(ClaimedOf(track), level) > 0; }

bool CanClaim(int level, Track track) {
  const int reached = std::min(pass->level, Levels());
  return IsKnown() && level >= 1 && level <= reached && !IsClaimed(level, track) &&
         (track == Track::Free ||
          (pass->isPaid && level > 1 && RewardOf(level, track).rewardItem != RewardItem::none));
}

// Compares the claims made with those possible. At level 10 there are 10 free rewards and, with
// the pass, 9 paid ones, as level 1 has none: 2 * 10 - 1 = 19.
bool AreRewardsWaiting() {
  const int reached = std::min(pass->level, Levels());
  return IsKnown() && std::ssize(pass->freeLvClaimed) + std::ssize(pass->paidLvClaimed) <
                          (pass->isPaid ? 2 * reached - 1 : reached);
}

// Records and reports the claim; the reward itself is not paid out here. The level is marked
// before UpdateUI is raised, so that the badge already counts it.
void ClaimFreeReward(int level) {
  if (!CanClaim(level, Track::Free)) return;
  pass->freeLvClaimed.push_back(level);
  Save({.f = level});
  UpdateUI().Raise();
  services::TrackingManager::Instance()->ClaimBattlePass(level);
}

void ClaimPaidReward(int level) {
  if (!CanClaim(level, Track::Paid)) return;
  pass->paidLvClaimed.push_back(level);
  Save({.b = level});
  UpdateUI().Raise();
}

}  // namespace BattlePassManager

// Saves the pass after each stage, and keeps the badge of its button.
class BattlePassKeeper : public engine::Component {
 public:
  void Created() override {
    NewBattlePassManager::Setup();
    deeds::On<deeds::StageSaved>().Add(
        this, [](const deeds::StageSaved&) { BattlePassManager::SaveBattlePassData(); });
    // The badge is worked out anew on each UpdateUI, so code that changes levels or claims has to
    // raise it.
    BattlePassManager::UpdateUI().Add(
        this, [] { home::SetBadge(home::Entry::BattlePass, BattlePassManager::AreRewardsWaiting()); });
  }
};
DESCRIBE(BattlePassKeeper);

}  // namespace game::liveops
