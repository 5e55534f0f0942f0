/*
 * Keeps the arena standing in step with the server and turns claims into granted rewards. The
 * handlers at the top carry replies and finished orders into the manager; the methods raise events
 * for the screens. Passes, resets and claims are placed as orders, so the local state may run
 * ahead of the server, and a season read lays the open orders over what it was told. A season's
 * track can be paid by a claim's reply, a later read or a late pass, and a mark in the account's
 * data lets only the first of them pay.
 */
#include "game/state/pvp/season/pvp_manager.h"

#include "engine/asset/config.h"
#include "game/app/loading.h"
#include "game/app/new_day.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::pvp {
namespace {

// In the account's data: the last season whose rewards of that track were paid.
std::string PaidSeasonKey(Track track) { return "paidArena" + engine::NameOf(track); }

const shop::ProductGrant arenaPasses({ProductOf(Track::Plus), ProductOf(Track::Premium)},
                                     [](shop::ShopID sku) {
                                       PvPManager::Get().Buy(sku == ProductOf(Track::Plus) ? Track::Plus
                                                                                           : Track::Premium);
                                     });
const OrderKind<protocol::BuySeasonPack> passes("arenaPass",
                                                {.what = OrderFor::Claim, .done = [](const auto&) {
                                                   PvPManager::Get().PassConfirmed();
                                                 }});
// Until the server has confirmed it.
bool IsPassOrdered(Track paid) {
  // Buy sets one of the two fields in each order, so the field that is present in the stored
  // request tells which pass it is for.
  return std::ranges::any_of(passes.OpenOrders(), [paid](const Order& order) {
    const auto bought = protocol::Read<protocol::BuySeasonPack>(order.request);
    return paid == Track::Plus ? bought.pa.has_value() : bought.ma.has_value();
  });
}

const OnReply<protocol::GetPvPDailyReward> arenaDayRead([](const auto&, const auto& told) {
  // A reply that tells of another day is dropped, since its points and claims would overwrite
  // those of today.
  if (Requests::Get().TellsOfToday()) PvPManager::Get().GetDailyData(told);
});
const ReadEachDay<protocol::GetPvPDailyReward> newArenaDay;
const ReadIfUnlisted<protocol::ClaimPvPDailyReward> arenaDayClaims([] {
  AskUntilTold(protocol::GetPvPDailyReward{});
});
const OnReply<protocol::GetSeasonData> arenaSeasonRead([](const auto&, const auto& told) {
  PvPManager::Get().GetSeasonData(told);
});
// If its reply is lost, the read that shows it has paid what was claimed.
const OrderKind<protocol::ClaimEndSeason> seasonClaims(
    "arenaSeason", {.what = OrderFor::Claim,
                    .done =
                        [](const auto& order) {
                          // An order can finish without a reply. Nothing is paid then, and
                          // GetSeasonData pays the tracks that it finds claimed.
                          if (order.reply) PvPManager::Get().ClaimAll(*order.reply);
                        },
                    .trace =
                        [](const auto&) {
                          Json claimed = Json::List();
                          for (const Track track : kTracks)
                            claimed.Add(PvPManager::Get().Of(track).endSeasonClaimStatus);
                          return claimed;
                        },
                    .read = []() -> engine::Outcome { return Ask(protocol::GetSeasonData{}); }});
// No match counts before the server has heard it.
const OrderKind<protocol::ResetToNewSeason> seasonResets("arenaReset", {.what = OrderFor::Claim});

// Without a connection, or after a time-out, the lobby shows what it can.
engine::Routine ShowLobbyOnceKnown() {
  const auto isKnown = [] {
    return PvPManager::Get().getDailyDataSuccess && PvPManager::Get().GetRankingDataSuccess();
  };
  // Ends when both are known or when neither request is under way any more, so a failed read can't
  // hold the loading screen. If the scene has changed during a tick, the routine ends without
  // touching the overlay, which may serve another scene by then.
  while (!isKnown() && AreOnTheirWay<protocol::GetSeasonData, protocol::GetPvPDailyReward>()) {
    co_await engine::NextTick();
    if (!KtSceneSystem::IsScene(SceneName::PvP_Room)) co_return;
  }
  WaitScene::Instance()->HideHoldShowLoading();
}

}  // namespace

PvPManager& PvPManager::Get() {
  static engine::Scoped<PvPManager> manager(engine::Scope::Account);
  return *manager;
}

PvPManager::PvPManager() { NewDay().Add(this, &PvPManager::ClearDaily); }

void PvPManager::Fetch() const {
  if (!GetRankingDataSuccess()) AskUntilTold(protocol::GetSeasonData{});
  if (!getDailyDataSuccess) AskUntilTold(protocol::GetPvPDailyReward{});
}

// Get() is asked anew on each tick, so no reference to an account's manager is held across a
// suspension. There is no time limit.
engine::Routine PvPManager::WaitGetDailyDataSuccess() {
  while (!Get().getDailyDataSuccess) co_await engine::NextTick();
}

engine::Routine PvPManager::WaitGetRankingDataSuccess() {
  while (!Get().GetRankingDataSuccess()) co_await engine::NextTick();
}

// --- The season and its pass ---

void PvPManager::GetSeasonData(const protocol::ArenaSeasonData& told) {
  totalPoint = told.p, oldPoint = told.op, totalWin = told.w, totalLose = told.l;
  rewardSeason = told.rs, seasonNow = told.s, endTime = told.et;
  // Whole seconds, rounded down: 1999 ms gives 1, while 999 ms or a negative time gives 0, at
  // which MayPlay refuses.
  turnsIn = std::max<int64_t>(told.et / 1000, 0);
  // The server may not know of an ordered pass yet, so its flag alone would take away a pass that
  // the player has paid for.
  StateOf(Track::Plus).active = told.pa || IsPassOrdered(Track::Plus);
  StateOf(Track::Premium).active = told.ma || IsPassOrdered(Track::Premium);
  StateOf(Track::Normal).endSeasonClaimStatus = told.nr;
  StateOf(Track::Plus).endSeasonClaimStatus = told.pr;
  StateOf(Track::Premium).endSeasonClaimStatus = told.mr;
  // The player has begun the new season, and the server has yet to hear of it.
  if (AllowShowResetBtn() && !seasonResets.OpenOrders().empty()) BeginSeason();

  // A track that is claimed and not paid: the reply to its claim was lost.
  rewards::Rewards owed;
  // If BeginSeason has just run, the season numbers are equal and nothing is owed. TakeTrack skips
  // tracks with a paid mark, so repeated reads leave the list empty and raise no event.
  for (const Track track : kTracks) {
    if (CheckSeasonEnd() && Of(track).endSeasonClaimStatus) TakeTrack(track, GetOldRankIndex(), owed);
  }
  Pay(owed);
  if (!owed.empty()) claimAllEvent.Raise();
  ClaimLatePass();
}

bool PvPManager::MayPlay() const { return CheckSeasonEqual() && turnsIn != 0; }

// The track's number picks the row: Normal 0, Plus 1, Premium 2. An index outside the table
// throws.
rewards::RewardBonus PvPManager::SeasonReward(Track track, int rankIndex) {
  const auto& table = engine::Config<rewards::SO_RewardEndBonus>("Arena/ArenaEndSeasonReward");
  return table.rewardBonusAllLevel.at(static_cast<int>(track)).level.at(rankIndex);
}

bool PvPManager::MustAwaitAnswer() {
  // It captures nothing, so the overlay can go on asking it after this method has returned. The
  // store is asked only when no order is open.
  const auto isOrdered = [] { return !passes.OpenOrders().empty() || !seasonResets.OpenOrders().empty(); };
  if (isOrdered()) WebSocketManager::Get().ShowWaitingWhile(isOrdered);
  return isOrdered() || shop::Purchases::Instance()->MustAwaitStore();
}

void PvPManager::Buy(Track paid) {
  protocol::BuySeasonPack pass;
  (paid == Track::Plus ? pass.pa : pass.ma) = true;
  // Placed before the pass is marked: from here on IsPassOrdered keeps it active through a season
  // read that doesn't show it. It also holds back ClaimLatePass until the server has confirmed the
  // pass.
  passes.Place(pass, {}, {}, Overlay::None);
  StateOf(paid).active = true;
  buyEvent.Raise(paid);
}

void PvPManager::PassConfirmed() {
  passConfirmed.Raise();
  ClaimLatePass();
}

// A pass that was bought after the season's claim pays at once, and the server is told afterwards.
void PvPManager::ClaimLatePass() {
  // One claimed track is enough for this, not all three. Before the season's first claim nothing
  // is paid here, because that claim will include the pass.
  if (!AllowShowResetBtn()) return;
  for (const Track paid : kPaidTracks) {
    if (!Owns(paid) || IsPassOrdered(paid) || Of(paid).endSeasonClaimStatus) continue;
    // Marked before paying, so that a further call, perhaps from a listener of the event, skips
    // this track.
    StateOf(paid).endSeasonClaimStatus = true;
    rewards::Rewards prize;
    TakeTrack(paid, GetOldRankIndex(), prize);
    Pay(prize);
    claimAllEvent.Raise();
    ClaimSeason(Overlay::None);
  }
}

// Adds a track's rewards up to that rank and records them as paid, unless they are already.
void PvPManager::TakeTrack(Track track, int lastRank, rewards::Rewards& prize) {
  // The mark is written before the rewards are granted, so the caller must hand the list to Pay.
  // Ranks count from 0 and the last is included: lastRank 2 adds three rewards. With the mark
  // already at this season, nothing is added.
  if (DataManager::GetDataNumber(PaidSeasonKey(track), -1) == rewardSeason) return;
  DataManager::SendSetDataAsync(PaidSeasonKey(track), rewardSeason);
  for (int rank = 0; rank <= lastRank; ++rank) prize.push_back(SeasonReward(track, rank));
}

void PvPManager::Pay(const rewards::Rewards& prize) {
  if (prize.empty()) return;
  // The goods go to the unseen arrivals as they are granted, so a screen can still show them
  // later.
  rewards::Claim(prize, ConsumeGemPos::NONE, {this, &rewards::Arrivals::Add});
}

Asked<protocol::ClaimEndSeason> PvPManager::ClaimSeason(Overlay overlay) {
  return seasonClaims.Place({}, {}, {}, overlay);
}

void PvPManager::ClaimAll(const protocol::ClaimAllArenaEndSeason& told) {
  // Reset meanwhile; or the lobby was left, and a read must tell what to pay.
  if (CheckSeasonEqual()) return void(Ask(protocol::GetSeasonData{}));
  const std::array granted{told.nr, told.pr, told.mr};
  rewards::Rewards prize;
  for (const Track track : kTracks) {
    TrackState& state = StateOf(track);
    // The server tells how many ranks it grants, and this turns that into the last index: 5
    // becomes 4 and pays ranks 0 to 4, while 0 becomes -1 and skips the track. The clamp keeps the
    // index within the ranks.
    state.rewardIndexCap = std::clamp(granted[static_cast<int>(track)], 0, kRanks) - 1;
    if (state.rewardIndexCap < 0) continue;
    state.endSeasonClaimStatus = true;
    if (Owns(track)) TakeTrack(track, state.rewardIndexCap, prize);
  }
  claimAllEvent.Raise();
  Pay(prize);
  if (!CheckClaimedAll()) Ask(protocol::GetSeasonData{});  // an earlier claim may have got through
}

void PvPManager::ResetToNewSeason() {
  // While this order is open, a read that still shows the old season as claimed leads to
  // BeginSeason again, so the player isn't put back.
  seasonResets.Place({}, {}, {}, Overlay::None);
  BeginSeason();
  resetSeasonEvent.Raise();
}

void PvPManager::BeginSeason() {
  totalPoint = oldPoint = totalWin = totalLose = 0;
  // Equal numbers are what make the season count as begun. Clearing the tracks also ends the
  // passes and the claims, which belong to one season.
  rewardSeason = seasonNow;
  tracks = {};
}

// --- The day ---

void PvPManager::GetDailyData(const protocol::ArenaRewardStruct& told) {
  dailyPoint = told.p;
  // A list shorter than the milestones leaves the rest unclaimed, and surplus entries are ignored.
  for (size_t i = 0; i < dailyRewardStatus.size(); ++i) dailyRewardStatus[i] = i < told.r.size() && told.r[i];
  // Has to run after the loop above, since it looks up the server's marks. A claim of another day,
  // or one that the server already shows, is settled; the others are marked below, so a reply that
  // is older than a claim can't offer the reward twice.
  const auto isSettled = [&](const protocol::ClaimPvPDailyReward& claim, int64_t day) {
    return day != Reports::RoundOfToday() || dailyRewardStatus.at(claim.r);
  };
  for (const auto& claim : Unlisted<protocol::ClaimPvPDailyReward>(isSettled))
    dailyRewardStatus.at(claim.r) = true;
  getDailyDataSuccess = true;
  dayTold.Raise();
}

rewards::RewardBonus PvPManager::DailyArenaReward(int index) {
  return engine::Config<rewards::SO_ListReward>("Arena/DailyArenaReward").listReward.at(index);
}

DailyStatus PvPManager::ProcessStatus(int index) const {
  // Claimed is checked first, because the points stay above the milestone after a claim. Reaching
  // the milestone exactly is enough.
  if (dailyRewardStatus.at(index)) return DailyStatus::Claimed;
  return dailyPoint >= DailyPointMileStone[index] ? DailyStatus::Claimable : DailyStatus::Locked;
}

bool PvPManager::HasDailyRewardWaiting() const {
  for (int index = 0; index < kDailyRewards; ++index) {
    if (ProcessStatus(index) == DailyStatus::Claimable) return true;
  }
  return false;
}

// Random stones and recipes are drawn anew on each call, so a caller must grant the same list that
// it shows.
rewards::Rewards PvPManager::ProcessReward(int index) {
  const auto [item, amount] = DailyArenaReward(index);
  rewards::Rewards prize{{item, amount}};
  if (item == RewardItem::RecipeRandom) prize = rewards::RandomRecipeGreater(amount);
  if (item == RewardItem::StoneRandom) prize = rewards::RandomStoneGreater(amount);
  prize.push_back({RewardItem::BP_POINT, BpRewardPoint.at(index)});
  return prize;
}

// The status isn't checked here, so the caller must have seen Claimable. The report carries the
// day's round, by which GetDailyData later tells today's claims from older ones.
void PvPManager::ClaimDailyReward(int index) {
  liveops::BattlePassManager::IncreaseBpPoint(BpRewardPoint.at(index), true);
  Report(protocol::ClaimPvPDailyReward{index}, Reports::RoundOfToday());
  dailyRewardStatus[index] = true;
}

// The streak and getDailyDataSuccess stay as they are, so the new day shows zero points until its
// read arrives.
void PvPManager::ClearDaily() {
  dailyPoint = 0;
  dailyRewardStatus = {};
  dayTold.Raise();
}

void PvPManager::CalculatePoint(bool win) {
  // The streak is updated first, because the points of a match depend on the streak that includes
  // it.
  streak = protocol::ArenaStreakAfter(streak, win);
  dailyPoint += protocol::ArenaPointsOf(win, streak);
}

void LoadScenePvPRoom() {
  WaitScene& scenes = *WaitScene::Instance();
  scenes.LoadScene(SceneName::PvP_Room, true, true,
                   {&scenes, [&scenes] { scenes.Run(ShowLobbyOnceKnown()); }});
  // Cleared before fetching, since Fetch asks only for what is missing. The streak and the
  // countdown survive.
  PvPManager::Get().ClearCache();
  PvPManager::Get().Fetch();
}

}  // namespace game::pvp
