/*
 * Keeps the account's side of the wheels: tickets, spin counts, progress chests, cooldowns and
 * notices. Lasting values go through DataManager under keys that KeysOf picks for each wheel,
 * while notices and the pause between end-of-match spins live in a Session that goes with the
 * account. A chest's state is worked out from the day's count and a stored claim mark. At a new
 * day SetupNewDay pays the chests left unopened before it clears the counts, and SpinDay ties this
 * to the day events.
 */
#include "game/state/liveops/spin/spin_manager.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/app/home_setup.h"
#include "game/app/new_day.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/home_reads.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops::SpinManager {
namespace {

using namespace DataManager;

constexpr char kTickets[] = "SpinTicket", kMythTickets[] = "MST", kTotal[] = "TS",
               kLastFreeSpin[] = "LaFrSpDa", kEndGameSpinsLeft[] = "SEGC";
// Smaller stored values do not count as a claim; GetRewardProgressStatus tests for this value or
// more.
constexpr int kClaimed = 2;

struct WheelKeys {
  const char *today, *status, *lastVideo, *progressRewards;
  int videoCooldown;  // seconds
};
const WheelKeys& KeysOf(SpinType wheel) {
  static constexpr WheelKeys normal{"SPON", "NSRS", "LaAdSpDa", "Spin/NormalProgressReward", 900},
      myth{"SPOM", "MSRS", "LaAdSpDaM", "Spin/MythProgressReward", 1800};
  return wheel == SpinType::SpinNormal ? normal : myth;
}
// Stored names count from 1: the normal wheel's chest 0 is under "NSRS1".
std::string StatusKey(SpinType wheel, int index) { return KeysOf(wheel).status + std::to_string(index + 1); }

struct Session : engine::Referable {
  bool notiSpinNormal = false, notiSpinMyth = false;
  bool allowShowSpinEndGame = true;
  int freeSpinState = 1;
  engine::RunningRoutine freeSpinCountdown;
};
engine::Scoped<Session> session(engine::Scope::Account);

// The chests that were reached and not opened, without those that so many spins had reached already.
void PayUnopened(SpinType wheel, int paidSpins = 0) {
  // With 7 spins of which 4 are paid for, the chest at 3 is passed over and the one at 6 is paid.
  // Nothing is marked as claimed here, so a second call on the same counts would pay again;
  // SetupNewDay clears them right after.
  for (int index = 0; index < std::ssize(kProgressSpins); ++index) {
    if (kProgressSpins[index] > paidSpins &&
        GetRewardProgressStatus(wheel, index) == ProgressStatus::Claimable)
      rewards::Claim({ProgressReward(wheel, index)}, ConsumeGemPos::NONE,
                     {&AccountData::Now(), &rewards::Arrivals::Add});
  }
}
// The device that began the new day has paid for the spins that the server knew.
void PayUntold() {
  for (const SpinType wheel : {SpinType::SpinNormal, SpinType::SpinMyth}) {
    // The pending changes hold the spins the server has not been told of. With 7 today and 3 of
    // them untold, it knew 4, and chests up to 4 spins are left out.
    const double untold = AccountData::Now().changes.Sum(KeysOf(wheel).today);
    PayUnopened(wheel, SpinTimesInOneDay(wheel) - static_cast<int>(untold));
  }
}

int VideoCooldown(SpinType wheel) {
  return TimeExtension::GetCdInSeconds(KeysOf(wheel).lastVideo, KeysOf(wheel).videoCooldown);
}

// If the free spin is ready at the start, the loop is skipped and the notice goes on at once. The
// test is the same as in LuckySpin::WhyNot, so the notice and the permission agree.
engine::Routine CountDownFreeSpin() {
  while (Cd() >= 1) co_await engine::RealSeconds(1);
  ChangeNotiSpin(SpinType::SpinNormal, true);
}

const RewardHandler spinTickets(RewardItem::SpinTicket, &ChangeSpinTicket);
const RewardHandler mythSpinTickets(RewardItem::MythSpinTicket, &ChangeMythSpinTicket);
const BrinHomeSetup::AfterTutorial firstSpins(BrinHomeSetup::Step::Spin, &SetupNewDay);
// The countdown belongs to the session, so opening the home starts it again from the stored time
// of the last free spin.
const home::AtMoment spinAtHome(home::Moment::Opened, [](home::Hub&) {
  StartCdFreeSpin();
  SetNotiSpin();
});

}  // namespace

int SpinTicket() { return GetDataInt(kTickets); }
int MythSpinTicket() { return GetDataInt(kMythTickets); }
void ChangeSpinTicket(int change) { SendChangeDataAsync(kTickets, change); }
void ChangeMythSpinTicket(int change) { SendChangeDataAsync(kMythTickets, change); }

// --- Counts ---

int SpinTimesTotal() { return GetDataInt(kTotal); }
int SpinTimesInOneDay(SpinType wheel) { return GetDataInt(KeysOf(wheel).today); }

void CountSpin(SpinType wheel) {
  // Sent as changes, not as totals, so that spins made on two devices add up instead of
  // overwriting each other.
  SendChangeDataAsync(Numbers{{kTotal, 1}, {KeysOf(wheel).today, 1}});
  deeds::Raise(deeds::WheelSpun{});
}

void SetupNewDay() {
  Numbers fresh{{kEndGameSpinsLeft, kEndGameSpinsADay}};
  for (const SpinType wheel : {SpinType::SpinNormal, SpinType::SpinMyth}) {
    // This must come before the zeros are sent, since it reads the count and the claim marks that
    // they wipe out.
    PayUnopened(wheel);
    fresh[KeysOf(wheel).today] = 0;
    for (int index = 0; index < std::ssize(kProgressSpins); ++index) fresh[StatusKey(wheel, index)] = 0;
  }
  SendSetDataAsync(fresh);
}

void ChangeFreeSpinState(int change) {
  session->freeSpinState = std::clamp(session->freeSpinState + change, 0, 2);
  SendSetDataAsync("FreeSpinState", session->freeSpinState);
}

void ResetSpin() {
  SendSetDataAsync(kTotal, 0);
  // A step of -5 is larger than the whole range, so the clamp brings any state to 0.
  ChangeFreeSpinState(-5);
}

// --- Progress ---

// Only a claim is stored: the spins of two phones may reach a chest together.
ProgressStatus GetRewardProgressStatus(SpinType wheel, int index) {
  if (GetDataInt(StatusKey(wheel, index)) >= kClaimed) return ProgressStatus::Claimed;
  return SpinTimesInOneDay(wheel) >= kProgressSpins[index] ? ProgressStatus::Claimable
                                                           : ProgressStatus::NotReached;
}

rewards::RewardBonus ProgressReward(SpinType wheel, int index) {
  return engine::Config<rewards::SO_ListReward>(KeysOf(wheel).progressRewards).listReward.at(index);
}

void MarkProgressClaimed(SpinType wheel, int index) {
  // The mark is added, not set. If two devices claim the same chest the sum is 4, which still
  // reads as claimed. A chest that is not reached or already claimed is left alone.
  if (GetRewardProgressStatus(wheel, index) == ProgressStatus::Claimable)
    SendChangeDataAsync(StatusKey(wheel, index), kClaimed);
}

// --- Cooldowns ---

int Cd() { return TimeExtension::GetCdInSeconds(kLastFreeSpin, VipManager::GetVip() < 2 ? 3600 : 2700); }
int CdAdBtn() { return VideoCooldown(SpinType::SpinNormal); }
int CdAdMysticBtn() { return VideoCooldown(SpinType::SpinMyth); }
void StampFreeSpin() { TimeExtension::NoteTime(kLastFreeSpin); }
void StampVideoSpin(SpinType wheel) { TimeExtension::NoteTime(KeysOf(wheel).lastVideo); }

// --- Notices ---

void StartCdFreeSpin() {
  // Stopping the old countdown first keeps a single one running, however often the home is opened
  // or a free spin taken.
  session->freeSpinCountdown.Stop();
  session->freeSpinCountdown =
      engine::Routines::Get().Start(CountDownFreeSpin(), &*session, engine::Lasts::Program);
}

void ChangeNotiSpin(SpinType wheel, bool on) {
  (wheel == SpinType::SpinNormal ? session->notiSpinNormal : session->notiSpinMyth) = on;
  // Listeners get the state of both wheels together: switching one off still raises true while the
  // other is on.
  SetNotiAllSpin().Raise(session->notiSpinNormal || session->notiSpinMyth);
}

// The event lasts as long as the app, while the flags behind it go with the account, so listeners
// need not join again after a change of account.
engine::Event<bool>& SetNotiAllSpin() {
  static engine::Scoped<engine::Event<bool>> event(engine::Scope::App);
  return *event;
}

void SetNotiSpin() {
  // One normal ticket or either video being ready is enough. The free spin is announced through
  // ChangeNotiSpin instead.
  home::SetBadge(home::Entry::Spin, SpinTicket() >= 1 || CdAdBtn() <= 0 || CdAdMysticBtn() <= 0);
}

// --- The end-of-match spin ---

int SpinEndGameRemain() { return GetDataInt(kEndGameSpinsLeft, kEndGameSpinsADay); }

// The full day's allowance is passed as the starting value, the same that SpinEndGameRemain reads
// when nothing is stored.
void ChangeSpinEndGameRemain(int change) { ChangeAllowance(kEndGameSpinsLeft, change, kEndGameSpinsADay); }

bool GetAllowShowSpinEndGame() { return session->allowShowSpinEndGame && SpinEndGameRemain() > 0; }
void SetAllowSpinEndGame(bool isAllowed) { session->allowShowSpinEndGame = isAllowed; }

}  // namespace game::liveops::SpinManager

namespace game::liveops {

// Joins the wheels to the two ways a day can end. If it ends here, chests are paid and counts
// cleared; if another device began the new day, only the chests reached by untold spins are paid
// and no counts are reset.
class SpinDay : public engine::Component {
 public:
  void Created() override {
    NewDay().Add(this, &SpinManager::SetupNewDay);
    DayOverElsewhere().Add(this, &SpinManager::PayUntold);
  }
};
DESCRIBE(SpinDay);

}  // namespace game::liveops
