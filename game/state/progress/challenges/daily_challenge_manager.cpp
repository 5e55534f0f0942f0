/*
 * Keeps the side modes' progress and the coin shop in one state per account, filled from the
 * server's answers. Plays and claims are sent as reports, and purchases as orders. Those that an
 * answer does not list yet are counted on top of it, so the player's progress doesn't seem to jump
 * back. Scores are compared with milestones to tell which rewards are locked, claimable or taken.
 * Changes to the state raise Changed for whoever shows it, and a new day clears the tracks and
 * draws other modifiers.
 */
#include "game/state/progress/challenges/daily_challenge_manager.h"

#include "engine/asset/config.h"
#include "game/app/new_day.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/event_configs.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/orders.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/arrivals.h"

namespace game::progress {

DESCRIBE(SideModeChoice, mode);

namespace DailyChallengeManager {
namespace {

using Mode = DailyChallengeMode;
constexpr const char DataStringBuff[] = "DCDBU", DataStringDebuff[] = "DCDBD";
// These must equal the number of enumerators in DCBuff and DCDebuff, because stored indexes are
// cast to them after being clamped to these counts.
constexpr int kBuffs = 5, kDebuffs = 6;

struct Track {
  // For Survival1Hp the best is in milliseconds, for Protect it is the score that SidePlay gives.
  int plays = 0, best = 0;
  std::vector<bool> claimed;
};
struct ChallengeState {
  std::array<Track, 4> tracks;              // by mode
  std::array<std::vector<bool>, 3> bought;  // by period
  int coins = 0;
  // False from the start of a Fetch until its answer has been stored.
  bool isReady = false;
};
engine::Scoped<ChallengeState> state(engine::Scope::Account);

Track& TrackOf(Mode mode) { return state->tracks.at(static_cast<size_t>(mode)); }

// The server's lists may be of any length.
bool IsMarked(const std::vector<bool>& marks, size_t index) { return index < marks.size() && marks[index]; }
void Mark(std::vector<bool>& marks, size_t index) {
  // Only ever grows the list: marking index 4 in a list of 2 makes it 5 long, with the gap
  // unmarked.
  marks.resize(std::max(marks.size(), index + 1));
  marks[index] = true;
}

// Clamping keeps a stored value that is out of range from becoming an enumerator that doesn't
// exist.
int StoredIndex(const char* key, int count) { return std::clamp(DataManager::GetDataInt(key), 0, count - 1); }
void DrawAnother(const char* key, int count) {
  DataManager::SendSetDataAsync(
      key, (StoredIndex(key, count) + engine::App().random.Within(1, count - 1)) % count);
}

// --- What was reported counts here before a read lists it ---

struct SidePlay {
  // One message serves both modes: a special value of cs stands for a protected station, any other
  // is the time survived.
  SidePlay(const protocol::PlaySurvivalDc& told)
      : mode(told.cs == told.kStationProtected ? Mode::Protect : Mode::Survival1Hp),
        score(mode == Mode::Protect ? 100 : told.cs) {}
  const Mode mode;
  const int score;
};
struct MilestoneClaim {
  // The field that is filled tells the mode: rp means Protect, otherwise rs holds the Survival
  // index.
  MilestoneClaim(const protocol::ClaimDc& told)
      : mode(told.rp ? Mode::Protect : Mode::Survival1Hp), index(told.rp ? *told.rp : told.rs.value_or(0)) {}
  const Mode mode;
  const int index;
};

// Plays come before claims, since a claim counts only if the score already reaches its milestone.
void CountUnlisted() {
  const auto isPlayListed = [](const SidePlay& play, int64_t day) {
    // A play of another day is left out, and so is one that the best score already covers. Against
    // a best of 40000, a play of 30000 adds nothing, while one of 55000 adds a play and raises the
    // best.
    return day != Reports::RoundOfToday() || TrackOf(play.mode).best >= play.score;
  };
  for (const SidePlay play : Unlisted<protocol::PlaySurvivalDc>(isPlayListed)) {
    Track& track = TrackOf(play.mode);
    ++track.plays;
    track.best = std::max(track.best, play.score);
  }
  const auto isClaimSettled = [](const MilestoneClaim& claim, int64_t day) {
    // A claim that is already marked must not pay its coins a second time.
    return day != Reports::RoundOfToday() ||
           GetRewardStatus(claim.mode, claim.index) != MilestoneStatus::Claimable;
  };
  for (const MilestoneClaim claim : Unlisted<protocol::ClaimDc>(isClaimSettled)) {
    Mark(TrackOf(claim.mode).claimed, claim.index);
    // Only the challenge coins are added here, because they are the part of a reward that this
    // state holds.
    for (const auto& [item, amount] : GetSo(claim.mode).listListReward.at(claim.index).rewards)
      state->coins += item == RewardItem::ChallengeCoin ? amount : 0;
  }
}

const OnReply<protocol::GetDataDc> getData([](const auto&, const protocol::DcData& data) {
  state->bought = {data.ds, data.ws, data.ms};
  state->coins = data.c;
  state->isReady = true;
  // An answer about another day still brings valid coins and purchases, but its tracks would undo
  // the daily reset. Unlisted reports are added only on top of fresh tracks, or they would count
  // twice.
  if (Requests::Get().TellsOfToday()) {
    TrackOf(Mode::Survival1Hp) = {data.ps, data.cs, data.ss};
    TrackOf(Mode::Protect) = {data.pp, data.cp, data.sp};
    CountUnlisted();
  }
  Changed().Raise();
});
const ReadEachDay<protocol::GetDataDc> newTracks;
const ReadIfUnlisted<protocol::PlaySurvivalDc, protocol::ClaimDc> unlistedPlays([] {
  AskUntilTold(protocol::GetDataDc{});
});

// A Survivor run is reported whether won or lost, since its time is the score. A station counts
// only when it was held.
const ModeEnd survivorEnd(GamePlayMode::Survivor1HP,
                          [](StageResult& run) { ReportPlay(Mode::Survival1Hp, run.duration); });
const ModeEnd stationEnd(GamePlayMode::ProtectStation, [](StageResult& run) {
  if (run.won) ReportPlay(Mode::Protect);
});

void TakeBought(const DoneOrder<protocol::BuyShopDc, protocol::Nothing>& order) {
  const auto& [p, index] = order.asked;
  const auto period = static_cast<Enumly>(p);
  const auto& [reward, cost] = Shop(period).at(index);
  // The balance in the reply wins. Without one the cost is taken off here, unless the offer is
  // already known as bought. This has to come before Mark, after which IsBought is true.
  if (order.reply)
    state->coins = order.reply->c;
  else if (!IsBought(period, index))
    state->coins -= cost;
  Mark(state->bought.at(p), index);
  AskUntilTold(protocol::GetDataDc{});  // it may have been bought on another day
  rewards::Claim({reward}, ConsumeGemPos::NONE, {&AccountData::Now(), &rewards::Arrivals::Add});
  Changed().Raise();
}
const OrderKind<protocol::BuyShopDc> offers("challengeOffer", {.done = &TakeBought});

std::vector<protocol::BuyShopDc> BeingBought() {
  std::vector<protocol::BuyShopDc> all;
  // The purchases are decoded from the open orders themselves, so no second list has to be kept in
  // step with them.
  for (const Order& order : offers.OpenOrders())
    all.push_back(protocol::Read<protocol::BuyShopDc>(order.request));
  return all;
}

const RewardHandler coinRoute(RewardItem::ChallengeCoin, [](int value) {
  // Handles gains and, with a negative value, losses, but the balance stops at 0.
  state->coins = std::max(0, state->coins + value);
  Changed().Raise();
});

}  // namespace

engine::RunningRoutine Fetch() {
  // Cleared before asking, so that ReadyToGetData doesn't vouch for the previous answer.
  state->isReady = false;
  return AskUntilTold(protocol::GetDataDc{});
}
bool ReadyToGetData() { return state->isReady; }

engine::Event<>& Changed() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

engine::Event<>& TabWanted() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

const std::vector<int>& Milestones(Mode mode) {
  static const std::array<std::vector<int>, 4> all{protocol::kSurvivalMilestones,
                                                   protocol::kProtectedMilestones,
                                                   {1, 2, 3, 4, 5, 6, 7, 8, 9, 10},
                                                   {15, 30, 45, 60, 75, 90}};
  return all.at(static_cast<size_t>(mode));
}

const rewards::So_ListListReward& GetSo(Mode mode) {
  static constexpr std::array kTables{"SurvivalReward", "ProtectedReward", "RescueReward", "BombReward"};
  return engine::Config<rewards::So_ListListReward>(std::string("DailyChallenge/") +
                                                    kTables.at(static_cast<size_t>(mode)));
}

int HighScore(Mode mode) { return TrackOf(mode).best; }

int ConvertHighScoreToIndex(Mode mode) {
  // Without a play the score of 0 is no result, and must not reach a milestone that might lie at
  // 0.
  if (mode <= Mode::Protect && GetModePlayTime(mode) < 1) return -1;
  const std::vector<int>& milestones = Milestones(mode);
  // Finds the first milestone above the score and steps back one. With 15, 30, 45 and so on, a
  // score of 40 gives index 1, exactly 30 gives 1 as well, and 14 gives -1.
  return static_cast<int>(std::ranges::upper_bound(milestones, HighScore(mode)) - milestones.begin()) - 1;
}

MilestoneStatus GetRewardStatus(Mode mode, int index) {
  const std::vector<int>& milestones = Milestones(mode);
  // An index outside the list counts as locked, so callers may pass the -1 of
  // ConvertHighScoreToIndex.
  if (index < 0 || index >= std::ssize(milestones) || HighScore(mode) < milestones[index])
    return MilestoneStatus::Locked;
  return IsMarked(TrackOf(mode).claimed, index) ? MilestoneStatus::Taken : MilestoneStatus::Claimable;
}

bool HasRewardToClaim(Mode mode) {
  for (int index = 0; index < std::ssize(Milestones(mode)); ++index) {
    if (GetRewardStatus(mode, index) == MilestoneStatus::Claimable) return true;
  }
  return false;
}

void ClaimReward(Mode mode, int index) {
  // Doesn't look at the status, so the caller must have found it Claimable. The mark is set at
  // once and blocks another claim before the server answers. Rescue and BombMaster are marked here
  // without a report.
  Mark(TrackOf(mode).claimed, index);
  if (mode == Mode::Survival1Hp) Report(protocol::ClaimDc{.rs = index, .rp = {}}, Reports::RoundOfToday());
  if (mode == Mode::Protect) Report(protocol::ClaimDc{.rs = {}, .rp = index}, Reports::RoundOfToday());
  Changed().Raise();
}

void ReportPlay(Mode mode, int seconds) {
  using protocol::PlaySurvivalDc;
  // Survival is told in milliseconds, so 42 seconds become 42000. For a station the seconds are
  // ignored.
  const int told = mode == Mode::Protect ? PlaySurvivalDc::kStationProtected : seconds * 1000;
  Report(PlaySurvivalDc{told}, Reports::RoundOfToday());
}

int GetModePlayTime(Mode mode) { return TrackOf(mode == Mode::Protect ? mode : Mode::Survival1Hp).plays; }

std::optional<rewards::RewardBonus> PriceToPlay(Mode mode) {
  const int plays = GetModePlayTime(mode);
  // The first play costs 10 energy and the second a video. From the third on the gems double, 10,
  // 20, 40, and stay at 80 from the sixth, where the shift stops growing.
  if (plays < 1) return rewards::RewardBonus{RewardItem::Energy, 10};
  if (plays == 1) return std::nullopt;
  return rewards::RewardBonus{RewardItem::Gem, 10 << (std::min(plays, 5) - 2)};
}

// Without what is being bought.
int ChallengeCoin() {
  int coins = state->coins;
  for (const auto& [p, i] : BeingBought()) {
    if (!IsMarked(state->bought.at(p), i))  // else a read has counted it already
      coins -= Shop(static_cast<Enumly>(p)).at(i).cost;
  }
  // Orders may briefly exceed the known balance, for instance after a read has lowered it, and a
  // negative number is not to be shown.
  return std::max(0, coins);
}

const std::vector<rewards::ShopElement>& Shop(Enumly period) {
  const char* table = std::to_array(protocol::kDcShops).at(static_cast<size_t>(period));
  return engine::Config<rewards::SO_ShopListReward>(table).shopList;
}

bool IsBought(Enumly period, int index) {
  const int p = static_cast<int>(period);
  // Looks at the open orders too, so an offer is closed from the moment it is ordered.
  return IsMarked(state->bought.at(p), index) ||
         std::ranges::any_of(BeingBought(), [=](const auto& one) { return one.p == p && one.i == index; });
}

Asked<protocol::BuyShopDc> BuyShop(Enumly period, int index) {
  // ChallengeCoin() counts what is ordered as spent. As it is paid for, it can't be ordered twice.
  const auto pay = [] { Changed().Raise(); };
  // The payment step only announces the change, as the coins are taken from the state in
  // TakeBought when the order is done.
  return offers.Place({static_cast<int>(period), index}, {}, pay, Overlay::Shown);
}

DCBuff GetDailyBuff() { return static_cast<DCBuff>(StoredIndex(DataStringBuff, kBuffs)); }
DCDebuff GetDailyDebuff() { return static_cast<DCDebuff>(StoredIndex(DataStringDebuff, kDebuffs)); }
engine::Wording GetDailyBuffString() { return engine::Wording::Key("dc-" + engine::NameOf(GetDailyBuff())); }
engine::Wording GetDailyDebuffString() {
  return engine::Wording::Key("dc-" + engine::NameOf(GetDailyDebuff()));
}

void RandomDailyModifier() {
  DrawAnother(DataStringBuff, kBuffs);
  DrawAnother(DataStringDebuff, kDebuffs);
}

}  // namespace DailyChallengeManager

// Opens the map's stations again each day, and draws the day's buff and debuff.
class DailyChallengeKeeper : public engine::Component {
 public:
  void Created() override { NewDay().Add(this, &DailyChallengeKeeper::ResetDaily); }

 private:
  void ResetDaily() {
    KtEventConfigs::Instance()->ResetDailyChallengeData();
    // Only the tracks are emptied. Coins and purchases stay, since they are not bound to the day's
    // plays. Changed comes last, so listeners see the cleared tracks.
    DailyChallengeManager::state->tracks = {};
    DailyChallengeManager::RandomDailyModifier();
    DailyChallengeManager::Changed().Raise();
  }
};
DESCRIBE(DailyChallengeKeeper);

}  // namespace game::progress
