#include "game/state/liveops/battle_pass/battle_pass_manager.h"

#include "engine/asset/config.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/liveops/battle_pass/new_battle_pass_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/rewards/unlisted_claims.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::liveops {
namespace BattlePassManager {
namespace {
using protocol::SaveBattlePass;

// The account's number that holds the season whose pass was paid for, so that no lost message loses it.
constexpr const char kPaidSeasonKey[] = "battlepass";
constexpr int kNextSeasonRead = -1;  // it was delivered before any season was known

struct Pass : State {
  bool isKnown = false, isBuyingLevel = false;
};
engine::Scoped<Pass> pass(engine::Scope::Account);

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

void SendClaim(int level, Track track) {
  ClaimedOf(track).push_back(level);
  rewards::ReportOnceKept(
      [=] { Ask(track == Track::Free ? SaveBattlePass{.f = level} : SaveBattlePass{.b = level}); });
}

// The pass as last saved to the server. If that message was lost, the next read restores its points from
// here.
struct SavedPass {
  static constexpr char kKey[] = "savedPass";  // of the account's single values
  int season = 0, level = 0, point = 0;
  FIELDS(season, level, point);

  static SavedPass Load() {
    const engine::Json* kept = AccountData::Now().assets.Find(kKey);
    return kept ? protocol::Read<SavedPass>(*kept) : SavedPass();
  }
  void Store() const {
    AccountData::Now().assets[kKey] = protocol::Write(*this);
    AccountData::Now().Changed();
  }
};

rewards::UnlistedClaims<> UnlistedOf(Track track) {
  return rewards::UnlistedClaims<>(track == Track::Free ? "passFree" : "passPaid");
}

void RecordClaim(int level, Track track) {
  UnlistedOf(track).Add({level, pass->season});
  SendClaim(level, track);
  UpdateUI().Raise();
}

void ResendLostClaims(Track track) {
  const auto isSettled = [track](const auto& claim) {
    return claim.round != pass->season || IsClaimed(claim.id, track);
  };
  for (const int level : UnlistedOf(track).Remaining(isSettled)) SendClaim(level, track);
}

void SetPaid(bool isPaid) {
  if (std::exchange(pass->isPaid, isPaid) == isPaid) return;
  VelmUtil::EnergyRoom() = isPaid ? PlusEnergy : 0;
  CurrencyDataSystem::energyChangeListner().Raise(0);
}

engine::Routine BuyLevel() {
  const int price = PriceOfOneLv(), points = std::exchange(pass->point, 0);
  const int bought = ++pass->level;
  pass->isBuyingLevel = true;
  const bool isSaved = static_cast<bool>(co_await Ask(SaveBattlePass{.l = bought, .p = 0}));
  pass->isBuyingLevel = false;
  if (isSaved) {
    CurrencyDataSystem::ChangeGem(-price, ConsumeGemPos::BATTLE_PASS_REWARD);
  } else if (pass->level == bought) {
    --pass->level;
    IncreaseBpPoint(points, true);
  }
  UpdateUI().Raise();
}

engine::Routine ShowButtonWhenRead(home::Hub& hub) {
  co_await engine::Until([] { return pass->readyToGetData; });
  hub.ShowButton(home::Entry::BattlePass, true);
}

const shop::ProductGrant premiumPass({shop::ShopID::battlepass}, [](shop::ShopID) {
  DataManager::SendSetDataAsync(kPaidSeasonKey, pass->isKnown ? pass->season : kNextSeasonRead);
  ActiveBattlePass();
  UpdateUI().Raise();
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, kGemsWithPass, ConsumeGemPos::BATTLE_PASS_REWARD);
});

const AfterLogin readPass(LoginRead::BattlePass, [] { Ask(protocol::GetBattlePass{}); });
const home::AtMoment readPassAtHome(home::Moment::BattlePass, [](home::Hub& hub) {
  hub.Owner().Run(ShowButtonWhenRead(hub));
  Ask(protocol::GetBattlePass{});
});
const home::AtMoment passLeftAtHome(home::Moment::Left, [](home::Hub&) { pass->readyToGetData = false; });
const OnReply<protocol::GetBattlePass> passRead([](const auto&, const auto& told) { LoginSetup(told); });
const OnReply<SaveBattlePass> passSaved([](const auto&, const auto&) {
  CurrencyDataSystem::energyChangeListner().Raise(0);
});

}  // namespace

const State& Now() { return *pass; }
engine::Event<>& ABP() { return passEvents->activated; }
engine::Event<>& UpdateUI() { return passEvents->changed; }

void LoginSetup(const protocol::BattlePassData& told) {
  // What was gained before the first read, which may have been lost, comes on top.
  const int early = pass->isKnown ? 0 : (pass->level - 1) * MaxBpExp + pass->point;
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
  pass->isKnown = true;

  // What was gained or granted here and has not reached the server is kept, and sent again.
  const SavedPass saved = SavedPass::Load();
  if (saved.season == told.i && std::pair(saved.level, saved.point) > std::pair(told.l, told.p)) {
    pass->level = saved.level, pass->point = saved.point;
    SaveBattlePassData();
  }
  if (early > 0) IncreaseBpPoint(early, true);
  if (DataManager::GetDataNumber(kPaidSeasonKey) == kNextSeasonRead)
    DataManager::SendSetDataAsync(kPaidSeasonKey, told.i);
  SetPaid(told.a || DataManager::GetDataNumber(kPaidSeasonKey, kNextSeasonRead) == told.i);
  if (pass->isPaid && !told.a) Ask(SaveBattlePass{.a = true});
  for (const Track track : {Track::Free, Track::Paid}) ResendLostClaims(track);
  UpdateUI().Raise();
}

void IncreaseBpPoint(int value, bool saveNow) {
  pass->point += value;
  if (pass->point >= MaxBpExp) ++pass->level, pass->point -= MaxBpExp;
  UpdateUI().Raise();
  if (saveNow) SaveBattlePassData();
}

// Before the first read it would put the server's pass back to level 1.
void SaveBattlePassData() {
  if (!pass->isKnown) return;
  SavedPass{pass->season, pass->level, pass->point}.Store();
  Ask(SaveBattlePass{.l = pass->level, .p = pass->point});
}

void VisitedBattlePass() {
  pass->firstVisitSeason = true;
  Ask(SaveBattlePass{.w = true});
}

void ActiveBattlePass() {
  SetPaid(true);
  Ask(SaveBattlePass{.a = true}, Overlay::Shown);
  ABP().Raise();
}

// --- Buying a level ---

int PriceOfOneLv() { return std::max(MaxBpExp - pass->point, 0) / 10; }
bool IsBuyingLevel() { return pass->isBuyingLevel; }

void BuyPassOneLv() {
  if (pass->isKnown && !pass->isBuyingLevel && CurrencyDataSystem::Gem() >= PriceOfOneLv())
    engine::Routines::Get().Start(BuyLevel(), &AccountData::Now(), engine::Lasts::Program);
}

// --- Rewards ---

int Levels() { return static_cast<int>(Table().size()); }

const rewards::RewardBonus& RewardOf(int level, Track track) {
  return Table().at(level - 1).rewardFreeAndPaid.at(static_cast<size_t>(track));
}

bool IsClaimed(int level, Track track) { return std::ranges::count(ClaimedOf(track), level) > 0; }

bool CanClaim(int level, Track track) {
  const int reached = std::min(pass->level - pass->isBuyingLevel, Levels());
  return pass->isKnown && level >= 1 && level <= reached && !IsClaimed(level, track) &&
         (track == Track::Free ||
          (pass->isPaid && level > 1 && RewardOf(level, track).rewardItem != RewardItem::none));
}

bool AreRewardsWaiting() {
  const int reached = std::min(pass->level, Levels());
  return pass->isKnown && std::ssize(pass->freeLvClaimed) + std::ssize(pass->paidLvClaimed) <
                              (pass->isPaid ? 2 * reached - 1 : reached);
}

void ClaimFreeReward(int level) {
  if (!CanClaim(level, Track::Free)) return;
  RecordClaim(level, Track::Free);
  services::TrackingManager::Instance()->ClaimBattlePass(level);
}

void ClaimPaidReward(int level) {
  if (CanClaim(level, Track::Paid)) RecordClaim(level, Track::Paid);
}

}  // namespace BattlePassManager

// Saves the pass after each stage, and keeps the badge of its button.
class BattlePassKeeper : public engine::Component {
 public:
  void Created() override {
    NewBattlePassManager::Setup();
    deeds::On<deeds::StageSaved>().Add(
        this, [](const deeds::StageSaved&) { BattlePassManager::SaveBattlePassData(); });
    BattlePassManager::UpdateUI().Add(
        this, [] { home::SetBadge(home::Entry::BattlePass, BattlePassManager::AreRewardsWaiting()); });
  }
};
DESCRIBE(BattlePassKeeper);

}  // namespace game::liveops
