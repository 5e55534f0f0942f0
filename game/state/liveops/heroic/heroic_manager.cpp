/*
 * Tracks progress on the heroic ladder, the claims of its pass and its two leaderboards. The
 * cleared stage comes from a number of the account, while the pass and its claims live in data. A
 * claim or a bought pass goes through Save, which changes data at once and then reports it. Each
 * reply or push replaces data in Setup, which then applies again the reported changes that the
 * server doesn't list yet. Nothing can be claimed before the first such message.
 */
#include "game/state/liveops/heroic/heroic_manager.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/server_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::liveops {
using protocol::SaveHeroicReward;

DESCRIBE(HeroicMap, columns, shipRequire);
DESCRIBE(HeroicChoice, level);

namespace {

// The number under this key is the next stage to win, one above the highest cleared. Without it
// the default of 1 makes Stage() 0.
constexpr const char kNextHeroicStageKey[] = "dD";

const std::vector<rewards::HeroicPassReward>& HeroicRows() {
  return engine::Config<rewards::SO_HeroicReward>("Heroic/HeroicReward").rewards;
}

void EndHeroicStage(progress::StageResult& result) {
  // The win is recorded before Stage() is read for reportedLevel.
  if (result.won) HeroicManager::RecordWin(result.level, result.timeCount);
  result.reportedLevel = HeroicManager::Stage() + 1;
}

const progress::ModeEnd heroicEnd(GamePlayMode::Heroic, &EndHeroicStage);
const progress::StarSource heroicStars(&HeroicManager::Stage);

const shop::ProductGrant heroicPass({shop::ShopID::heroicpass},
                                    [](shop::ShopID) { HeroicManager::Get().GrantPass(); });

const AfterLogin readHeroic(LoginRead::Others, [] { AskUntilTold(protocol::GetHeroicReward{}); });
const home::AtMoment readHeroicAtHome(home::Moment::Heroic, [](home::Hub&) {
  // Asks again only while the account's number shows no cleared stage; Setup then takes over the
  // stage the server tells.
  if (HeroicManager::Stage() == 0) AskUntilTold(protocol::GetHeroicReward{});
});
const OnReply<protocol::GetHeroicReward> heroicRead([](const auto&, const auto& told) {
  HeroicManager::Get().Setup(told);
});
const OnPush<protocol::HeroicRewardSaved> heroicSaved([](const auto& told) {
  HeroicManager::Get().Setup(told);
});
const OnReply<protocol::GetRankingGlobal> globalRead([](const auto&, const auto& told) {
  HeroicManager::Get().GetGlobal(told);
});
const OnReply<protocol::GetRankingCountry> countryRead([](const auto&, const auto& told) {
  HeroicManager::Get().GetCountry(told);
});

}  // namespace

const HeroicMap& HeroicMap::Get() { return engine::Config<HeroicMap>("Heroic/HeroicMap"); }

std::optional<ShipIndex> HeroicMap::ShipOf(int stage) const {
  // The config's keys are stage numbers as text. A stage without an entry demands no particular
  // ship.
  const int* index = shipRequire.Find(std::to_string(stage));
  return index ? std::optional(ShipIndex(*index)) : std::nullopt;
}

HeroicManager& HeroicManager::Get() {
  static engine::Scoped<HeroicManager> manager(engine::Scope::Account);
  return *manager;
}

// --- The ladder ---

int HeroicManager::Stage() { return std::max(DataManager::GetDataInt(kNextHeroicStageKey, 1) - 1, 0); }

// The account's number is queued, so a win also counts if the report of its time is lost.
void HeroicManager::RecordWin(int stage, float seconds) {
  // With 4 stages cleared only stage 5 passes. It stores 6, from which Stage() gets 5. Replays and
  // skipped stages are neither stored nor reported.
  if (stage != Stage() + 1) return;
  DataManager::SendSetDataAsync(kNextHeroicStageKey, stage + 1);
  // The cast drops the fraction before multiplying, so 83.7 seconds are reported as 83000.
  Report(protocol::SaveHeroicStage{{.s = stage, .t = static_cast<int64_t>(seconds) * 1000}});
  services::TrackingManager::Instance()->HeroicWin(stage);
}

// --- The pass ---

int HeroicManager::Rows() { return static_cast<int>(HeroicRows().size()); }

const rewards::Rewards& HeroicManager::RewardOf(int stage, HeroicTrack track) {
  // Stages count from 1 and rows from 0. A stage outside 1 to Rows() throws std::out_of_range.
  const rewards::HeroicPassReward& row = HeroicRows().at(stage - 1);
  return track == HeroicTrack::Free ? row.free : row.paid;
}

bool HeroicManager::IsClaimed(int stage, HeroicTrack track) const {
  if (track == HeroicTrack::Free) return std::ranges::count(data.f, stage) > 0;
  return Active() && std::ranges::count(data.p, stage) > 0;
}

bool HeroicManager::CanClaim(int stage, HeroicTrack track) const {
  return isKnown && stage <= Stage() && (track == HeroicTrack::Free || Active()) && !IsClaimed(stage, track);
}

// Compares counts instead of checking each stage. With 5 cleared and the pass, 10 rewards are due,
// so 5 free and 3 paid claims leave some waiting. This needs each stage to stand at most once in
// data.f and data.p.
bool HeroicManager::AreRewardsWaiting() const {
  return isKnown &&
         (Active() ? std::ssize(data.p) + std::ssize(data.f) < 2 * Stage() : std::ssize(data.f) < Stage());
}

void HeroicManager::ClaimReward(int stage, HeroicTrack track) {
  if (CanClaim(stage, track))
    Save(track == HeroicTrack::Free ? SaveHeroicReward{.f = stage} : SaveHeroicReward{.p = stage});
}

void HeroicManager::GrantPass() {
  Save({.a = SaveHeroicReward::kPass});
  UpdateUI.Raise();
}

void HeroicManager::Save(const SaveHeroicReward& change) {
  Take(change);
  Report(change);
}

// Only adds, and never withdraws the pass or a claim. It doesn't look for duplicates: ClaimReward
// checks CanClaim first, and Setup passes on only what isn't listed.
void HeroicManager::Take(const SaveHeroicReward& change) {
  data.a |= change.a.has_value();
  if (change.f) data.f.push_back(*change.f);
  if (change.p) data.p.push_back(*change.p);
}

void HeroicManager::Setup(const protocol::HeroicData& told) {
  // This also drops claims made here that the server hasn't listed; the loop at the end puts them
  // back. Without it their rewards could be claimed a second time.
  data = told;
  isKnown = true;
  // A win whose number is still on its way stays.
  if (told.s != Stage()) ServerData::SetNumbers(engine::Json::Map{{kNextHeroicStageKey, told.s + 1}});

  const auto isListed = [&](const SaveHeroicReward& change, int64_t) {
    // One match is enough, because each change built in ClaimReward or GrantPass carries a single
    // field.
    return (change.a && told.a) || (change.f && std::ranges::count(told.f, *change.f) > 0) ||
           (change.p && std::ranges::count(told.p, *change.p) > 0);
  };
  for (const SaveHeroicReward& change : Unlisted<SaveHeroicReward>(isListed)) Take(change);
  UpdateUI.Raise();
}

// --- The leaderboards ---

void HeroicManager::Take(const protocol::HeroicRespondGlobalArr& told, HeroicBoard& board) {
  // entries is set even when the list is empty, which sets an empty board apart from one that was
  // never told.
  board = {told.arr, told.ue};
  boardsChanged.Raise();
}

}  // namespace game::liveops
