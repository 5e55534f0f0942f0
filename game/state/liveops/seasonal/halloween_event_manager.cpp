#include "game/state/liveops/seasonal/halloween_event_manager.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/app/menu_hub.h"
#include "game/data/account/account_record.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::liveops {
using protocol::IncreasePointHalloween;
using protocol::InSeason;

DESCRIBE(SeasonalEvent, type, firstDay, lastDay);

namespace {

// The account's numbers.
constexpr char kPaidUntilKey[] = "signinevent999";  // the end of the round whose paid line is bought
constexpr char kPaymentsKey[] = "seasonPayments";
constexpr char kUsedPaymentsKey[] = "usedSeasonPayments";  // those that have bought a round

// An exchange and an unlocked day have no status, and the server counts each report. So a report's round
// also tells what the step has left: the offer's chances, or the days that were reached and are to come,
// which only rise by unlocking.
struct SeasonStep {
  int64_t roundEnd;
  int left;

  static SeasonStep Of(int64_t round) { return {round / kSteps, static_cast<int>(round % kSteps)}; }
  int64_t AsRound() const { return roundEnd * kSteps + left; }

 private:
  static constexpr int kSteps = 100;
};

// The account's points once the server has heard of all socks. The difference tells which reports were lost.
const AccountRecord<int> countedSocks("seasonPoints");

// From here on the manager exists, and asks for its badge after spending and chests too.
const AfterLogin readBadge(LoginRead::Others, [] { HalloweenEventManager::Get().ReadNoti(); });

template <HalloweenEventType kType>
struct SeasonalReplies {
  OnReply<protocol::GetHalloween<kType>> read{
      [](const auto&, const auto& told) { HalloweenEventManager::Get().Setup(told); }};
  OnReply<protocol::GetHalloweenNoti<kType>> notice{[](const auto&, const protocol::StatusStruct& told) {
    HalloweenEventManager::Get().ChangeNotiData(told.s == told.kBadgeOn);
  }};
  ReadIfUnlisted<protocol::BuyHalloween<kType>, protocol::ClaimLoginHalloween<kType>,
                 protocol::ClaimQuestHalloween<kType>, protocol::ExchangeGift<kType>,
                 protocol::UnlockLevel<kType>, IncreasePointHalloween>
      unlisted{[] {
        HalloweenEventManager& season = HalloweenEventManager::Get();
        if (season.type == kType) season.ReadUntilTold();
      }};
};
const SeasonalReplies<HalloweenEventType::Hlw> halloweenReplies;
const SeasonalReplies<HalloweenEventType::Noel> christmasReplies;

template <template <HalloweenEventType> class Message, class... Fields>
void ReportStep(SeasonStep step, const Fields&... fields) {
  InSeason(HalloweenEventManager::Get().type,
           [&]<HalloweenEventType kType> { Report(Message<kType>{fields...}, step.AsRound()); });
}

template <HalloweenEventType kType>
protocol::GetHalloween<kType> WholeEvent() {
  return {TimeFromToGoogle::Instance()->Today().Year()};
}

// Uses a payment that waits, unless the round is paid for. False if none waits.
bool PayFor(int64_t roundEnd) {
  const auto paidUntil =
      static_cast<int64_t>(std::clamp(DataManager::GetDataNumber(kPaidUntilKey), 0., 1e12));
  if (!IsRoundOver(paidUntil, roundEnd)) return true;
  const int used = DataManager::GetDataInt(kUsedPaymentsKey);
  if (used >= DataManager::GetDataInt(kPaymentsKey)) return false;
  // It is set, not changed by 1: two phones may do this for the same round.
  DataManager::SendSetDataAsync(kUsedPaymentsKey, used + 1);
  DataManager::SendSetDataAsync(kPaidUntilKey, static_cast<double>(roundEnd));
  return true;
}

const shop::ProductGrant paidLoginLine({shop::ShopID::signinevent999},
                                       [](shop::ShopID) { HalloweenEventManager::Get().GrantPaidLine(); });

const RewardHandler sockRoute(RewardItem::NoelSock, [](int points) {
  Report(IncreasePointHalloween{points});
  HalloweenEventManager& season = HalloweenEventManager::Get();
  if (season.type == HalloweenEventType::Noel) season.AddPoints(points);
});

// No message tells the server of pumpkins, so they last until the next read.
const RewardHandler pumpkinRoute(RewardItem::PumpkinCoin, [](int points) {
  HalloweenEventManager& season = HalloweenEventManager::Get();
  if (season.type == HalloweenEventType::Hlw) season.AddPoints(points);
});

}  // namespace

HalloweenEventManager& HalloweenEventManager::Get() {
  static engine::Scoped<HalloweenEventManager> manager(engine::Scope::Account);
  return *manager;
}

HalloweenEventManager::HalloweenEventManager() : type(engine::Config<SeasonalEvent>().type) {
  CurrencyDataSystem::goldChangeListner().Add(this, &HalloweenEventManager::ReadNoti);
  CurrencyDataSystem::crystalChangeListner().Add(this, &HalloweenEventManager::ReadNoti);
  ships::ChestManager::Get().onChestRevealed.Add(this, &HalloweenEventManager::ReadNoti);
  if (type == HalloweenEventType::Noel) eventPoint = countedSocks.Get();
}

const EventDetailSO& HalloweenEventManager::EventSO() const {
  return EventDetailSO::Load(type == HalloweenEventType::Hlw ? "HalloweenEvent" : "NoelEvent");
}

// --- Reads ---

engine::Outcome HalloweenEventManager::Read(Overlay overlay) {
  return InSeason(type, [overlay]<HalloweenEventType kType>() -> engine::Outcome {
    return Ask(WholeEvent<kType>(), overlay);
  });
}

engine::RunningRoutine HalloweenEventManager::ReadUntilTold() {
  return InSeason(type, []<HalloweenEventType kType> { return AskUntilTold(WholeEvent<kType>()); });
}

void HalloweenEventManager::Setup(protocol::HalloweenData told) {
  ReadNoti();
  eventStatus = told.s;
  active = told.pa;
  roundEnd = RoundEnd(told.e);
  if (eventStatus == kEventOver) {
    VelmOther::AddAsset("e1", 0);  // its packs are no longer on sale
    return KeepPaidLine();
  }
  const auto& table = engine::Config<rewards::SO_RewardEndBonus>("Hlw/HlwLoginFree").GetBonus();
  days = static_cast<int>(std::min(told.fr.size(), table.size()));
  told.ex.resize(std::min(told.ex.size(), ExchangeRewards().size()));

  CatchUpDays(told);
  std::vector<int> missions;
  for (const protocol::HalloweenQuest& mission : told.q) missions.push_back(mission.s);
  InSeason(type, [this]<HalloweenEventType kType> {
    loginFreeReward = ClaimTrack(&protocol::ClaimLoginHalloween<kType>::fr);
    loginPaidReward = ClaimTrack(&protocol::ClaimLoginHalloween<kType>::pr);
    questStatus = ClaimTrack(&protocol::ClaimQuestHalloween<kType>::i);
  });
  loginFreeReward.Setup(told.fr, told.e);
  loginPaidReward.Setup(told.pr, told.e);
  questStatus.Setup(missions, told.e);
  CatchUpPoints(told);

  endTimeSecond = told.e;
  SetPoints(told.p + LostSocks(told.p));
  day = told.d;
  daysAhead = DaysAhead(told);
  pointCounterInOneDay = told.lp;
  questData = told.q;
  exchangeData = told.ex;
  if (eventStatus == kEventRunning) KeepPaidLine();
}

void HalloweenEventManager::CatchUpDays(protocol::HalloweenData& told) {
  const int listed = DaysAhead(told);
  const auto isSettled = [&](const auto&, int64_t round) {
    const SeasonStep step = SeasonStep::Of(round);
    return IsRoundOver(step.roundEnd, roundEnd) || step.left <= listed;
  };
  size_t lost = 0;
  InSeason(type, [&]<HalloweenEventType kType> {
    lost = Unlisted<protocol::UnlockLevel<kType>>(isSettled).size();
  });
  for (; lost > 0 && told.d >= 0 && told.d + 1 < days; --lost) {
    told.fr[++told.d] = static_cast<int>(ClaimTrack::Status::Claimable);
    if (told.pa && told.d < std::ssize(told.pr)) told.pr[told.d] = told.fr[told.d];
  }
}

void HalloweenEventManager::CatchUpPoints(protocol::HalloweenData& told) {
  for (int i = 0; i < std::ssize(told.q); ++i) {
    if (questStatus[i] != ClaimTrack::StatusOf(told.q[i].s)) told.p += told.q[i].p;
  }
  const auto isSettled = [&](const auto& exchange, int64_t round) {
    const SeasonStep step = SeasonStep::Of(round);
    return IsRoundOver(step.roundEnd, roundEnd) || exchange.i >= std::ssize(told.ex) ||
           told.ex[exchange.i].c <= step.left;
  };
  InSeason(type, [&]<HalloweenEventType kType> {
    for (const auto& lost : Unlisted<protocol::ExchangeGift<kType>>(isSettled)) {
      protocol::HalloweenExchange& offer = told.ex[lost.i];
      offer.c = std::max(offer.c - 1, 0);
      told.p -= offer.p;
    }
  });
}

// The socks that this phone has gained and the server has not counted. The server tells only a sum, to which
// another phone may have added: a report that was never sent is missing, however high the sum is.
int HalloweenEventManager::LostSocks(int told) const {
  if (type != HalloweenEventType::Noel) return 0;
  const auto pointsOf = [](const Told& report) {
    return protocol::FromFrame<IncreasePointHalloween>(engine::Json::Parse(report.frame)).p;
  };
  const auto isUnsent = [](const Told& report) { return report.state == Told::State::Due; };
  int open = 0, sent = 0;
  for (const Told& report : Reports::Remaining(IncreasePointHalloween::kCode, {})) {
    open += pointsOf(report);
    if (!isUnsent(report)) sent += pointsOf(report);
  }
  int arrived = std::clamp(told - (eventPoint - open), 0, sent), lost = 0;
  const auto hasArrived = [&](const Told& report) {
    if (isUnsent(report) || pointsOf(report) > arrived) return false;
    arrived -= pointsOf(report);
    return true;
  };
  for (const Told& report : Reports::Remaining(IncreasePointHalloween::kCode, hasArrived))
    lost += pointsOf(report);
  return lost;
}

// One reward may change several balances; they share one read.
void HalloweenEventManager::ReadNoti() {
  if (!std::exchange(isNotiDue, true)) engine::App().Keep(ReadNotiOnce());
}
engine::Routine HalloweenEventManager::ReadNotiOnce() {
  const engine::Ref<HalloweenEventManager> account = this;
  co_await engine::NextTick();
  co_await engine::Until([] { return !Reports::AreAnyDue(); });  // it would count what is claimed already
  if (!account) co_return;
  isNotiDue = false;
  InSeason(type, []<HalloweenEventType kType> { Ask(protocol::GetHalloweenNoti<kType>{}); });
}

void HalloweenEventManager::ChangeNotiData(bool on) {
  haveNoti = on;
  UpdateNoti.Raise(on);
}

// --- The login track ---

void HalloweenEventManager::GrantPaidLine() {
  DataManager::SendChangeDataAsync(kPaymentsKey, 1);
  if (active) return;
  if (eventStatus == kEventRunning) return KeepPaidLine();
  ReadUntilTold();
}

// What was paid for holds until its round ends, whatever a read says, and is reported until one lists it. If
// the server hears of it after the end, its gifts come by mail.
void HalloweenEventManager::KeepPaidLine() {
  InSeason(type, [&]<HalloweenEventType kType> {
    using Bought = protocol::BuyHalloween<kType>;
    const auto isSettled = [&](const Bought&, int64_t round) {
      return active || (eventStatus == kEventRunning && IsRoundOver(round, roundEnd));
    };
    const bool isReported = !Unlisted<Bought>(isSettled).empty();
    if (!active && !isReported) {
      if (!PayFor(roundEnd)) return;
      Report(Bought{}, roundEnd);
    }
    ActiveSuccess();
  });
}

void HalloweenEventManager::ActiveSuccess() {
  active = true;
  for (int reached = 0; reached <= std::min(day, days); ++reached) loginPaidReward.Reach(reached);
  ActiveCallback.Raise();
  ReadNoti();
}

void HalloweenEventManager::ClaimFreeLogin(int index) {
  loginFreeReward.Claim(index);
  ReadNoti();
}
void HalloweenEventManager::ClaimPaidLogin(int index) {
  if (active) loginPaidReward.Claim(index);
  ReadNoti();
}

void HalloweenEventManager::UnlockDay() {
  if (day + 1 >= days || !CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gem, -kGemPriceUnlock)) return;
  ++day;
  ReportStep<protocol::UnlockLevel>({roundEnd, ++daysAhead});
  loginFreeReward.Reach(day);
  if (active) loginPaidReward.Reach(day);
  UnlockDayCallback.Raise();
  CurrencyDataSystem::ChangeGem(-kGemPriceUnlock, ConsumeGemPos::HALLOWEEN);
}

// --- Points ---

void HalloweenEventManager::SetPoints(int points) {
  eventPoint = std::max(points, 0);
  if (type == HalloweenEventType::Noel) countedSocks.Set(eventPoint);
}

void HalloweenEventManager::AddPoints(int points) {
  SetPoints(eventPoint + points);
  ChangePoint.Raise();
}

void HalloweenEventManager::ClaimQuest(int index) {
  if (questStatus.Claim(index)) AddPoints(questData[index].p);
  ReadNoti();
}

bool HalloweenEventManager::CanExchange(int offer) const {
  return exchangeData.at(offer).c > 0 && eventPoint >= exchangeData[offer].p;
}

void HalloweenEventManager::ExchangeGift(int offer) {
  if (!CanExchange(offer)) return;
  ReportStep<protocol::ExchangeGift>({roundEnd, --exchangeData[offer].c}, offer);
  AddPoints(-exchangeData[offer].p);
}

}  // namespace game::liveops
