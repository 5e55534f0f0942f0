#include "game/state/liveops/seasonal/halloween_event_manager.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/shop/store/owed_reports.h"

namespace game::liveops {
using protocol::InSeason;

DESCRIBE(SeasonalEvent, type);

namespace {

// The account's number: the end of the round whose paid line is bought.
constexpr char kPaidLineKey[] = "signinevent999";
constexpr int kPaidForNextRound = 1;  // it was delivered while no round was known

// A step is named by its offer and the chances that it left, or by kDayUnlock and the day.
constexpr int kDayUnlock = -1;
rewards::UnlistedClaims<> StepsOf(int offer) {
  return rewards::UnlistedClaims<>(offer == kDayUnlock ? "seasonDay" : "seasonOffer" + std::to_string(offer));
}

// From here on the manager exists, and asks for its badge after spending and chests.
const AfterLogin startSeason(LoginRead::Others, [] { HalloweenEventManager::Get(); });

template <HalloweenEventType kType>
struct SeasonalReplies {
  OnReply<protocol::GetHalloween<kType>> read{
      [](const auto&, const auto& told) { HalloweenEventManager::Get().Setup(told); }};
  OnReply<protocol::BuyHalloween<kType>> bought{
      [](const auto&, const auto&) { HalloweenEventManager::Get().ActiveSuccess(); }};
  OnReply<protocol::GetHalloweenNoti<kType>> notice{[](const auto&, const protocol::StatusStruct& told) {
    HalloweenEventManager::Get().ChangeNotiData(told.s == told.kBadgeOn);
  }};
};
const SeasonalReplies<HalloweenEventType::Hlw> halloweenReplies;
const SeasonalReplies<HalloweenEventType::Noel> christmasReplies;

template <template <HalloweenEventType> class Message, class... Fields>
void ReportInSeason(const Fields&... fields) {
  InSeason(HalloweenEventManager::Get().type,
           [&]<HalloweenEventType kType> { Report(Message<kType>{fields...}); });
}

template <class Request>
engine::Routine AwaitSeasonalReply(Asked<Request> asked, engine::Pledge pledge) {
  pledge.End(bool(co_await asked));
}

const shop::ProductGrant paidLoginLine({shop::ShopID::signinevent999},
                                       [](shop::ShopID) { HalloweenEventManager::Get().GrantPaidLine(); });

// No message tells the server of pumpkins, so they last until the next read. Socks: owed_reports.h.
const RewardHandler pumpkinRoute(RewardItem::PumpkinCoin, [](int points) {
  HalloweenEventManager& season = HalloweenEventManager::Get();
  if (season.type == HalloweenEventType::Hlw) season.AddPoints(points);
});

}  // namespace

HalloweenEventManager& HalloweenEventManager::Get() {
  static engine::Scoped<HalloweenEventManager> manager(engine::Scope::Account);
  return *manager;
}

HalloweenEventManager::HalloweenEventManager()
    : type(engine::Config<SeasonalEvent>().type),
      loginFreeReward("seasonFree",
                      [](int i) { ReportInSeason<protocol::ClaimLoginHalloween>(i, std::nullopt); }),
      loginPaidReward("seasonPaid",
                      [](int i) { ReportInSeason<protocol::ClaimLoginHalloween>(std::nullopt, i); }),
      questStatus("seasonMission", [](int i) { ReportInSeason<protocol::ClaimQuestHalloween>(i); }) {
  CurrencyDataSystem::goldChangeListner().Add(this, &HalloweenEventManager::NoteSpending);
  CurrencyDataSystem::crystalChangeListner().Add(this, &HalloweenEventManager::NoteSpending);
  WebSocketManager::Get().OnLoginDoneEvent.Add(this, [this] { stepsOfSession.clear(); });
  ships::ChestManager::Get().onChestRevealed.Add(this, [this] { ReadNoti(); });
  shop::OwedReports::Instance()->eventPointsGiven.Add(this, [this](int points) {
    if (type == HalloweenEventType::Noel) AddPoints(points);
  });
}

const EventDetailSO& HalloweenEventManager::EventSO() const {
  return EventDetailSO::Load(type == HalloweenEventType::Hlw ? "HalloweenEvent" : "NoelEvent");
}

RewardItem HalloweenEventManager::PointItem() const {
  return type == HalloweenEventType::Hlw ? RewardItem::PumpkinCoin : RewardItem::NoelSock;
}

// --- Reads ---

engine::Outcome HalloweenEventManager::Read(Overlay overlay) {
  pointsBeingConfirmed = DataManager::GetDataInt(shop::OwedReports::kUnconfirmedPoints) -
                         shop::OwedReports::UnreportedEventPoints();
  engine::Pledge pledge;
  const engine::Outcome applied = pledge.Get();
  InSeason(type, [&]<HalloweenEventType kType> {
    const protocol::GetHalloween<kType> request{TimeFromToGoogle::Instance()->Today().Year()};
    engine::App().Keep(AwaitSeasonalReply(Ask(request, overlay), std::move(pledge)));
  });
  return applied;
}

void HalloweenEventManager::Setup(protocol::HalloweenData told) {
  eventStatus = told.s;
  if (eventStatus == kEventOver) return;
  const auto& table = engine::Config<rewards::SO_RewardEndBonus>("Hlw/HlwLoginFree").GetBonus();
  days = static_cast<int>(std::min(told.fr.size(), table.size()));
  told.ex.resize(std::min(told.ex.size(), ExchangeRewards().size()));

  // Lost reports go out again in an order that the server can follow: days, claims, exchanges.
  CatchUpDays(told);
  std::vector<int> missions;
  for (const protocol::HalloweenQuest& mission : told.q) missions.push_back(mission.s);
  loginFreeReward.Setup(told.fr, told.e);
  loginPaidReward.Setup(told.pr, told.e);
  questStatus.Setup(missions, told.e);
  CatchUpPoints(told);

  endTimeSecond = told.e;
  roundEnd = RoundEnd(told.e);
  TakePoints(told.p);
  day = told.d;
  active = told.pa;
  pointCounterInOneDay = told.lp;
  questData = told.q;
  exchangeData = told.ex;
  if (eventStatus == kEventRunning) KeepPaidLine();
}

void HalloweenEventManager::MakeStep(int offer, int step) {
  StepsOf(offer).Add({step, roundEnd});
  ReportStep(offer, step);
}

void HalloweenEventManager::ReportStep(int offer, int step) {
  rewards::ReportOnceKept([=, this] {
    if (!stepsOfSession.insert({offer, step}).second) return;
    offer == kDayUnlock ? ReportInSeason<protocol::UnlockLevel>()
                        : ReportInSeason<protocol::ExchangeGift>(offer);
  });
}

std::vector<int> HalloweenEventManager::UnlistedSteps(int offer, const std::function<bool(int)>& isListed) {
  const std::vector<int> steps = StepsOf(offer).Remaining([&](const auto& step) {
    const bool isSettled = isListed(step.id) || IsRoundOver(step.round);
    if (isSettled) stepsOfSession.erase({offer, step.id});
    return isSettled;
  });
  for (const int step : steps) ReportStep(offer, step);
  return steps;
}

void HalloweenEventManager::CatchUpDays(protocol::HalloweenData& told) {
  for (size_t lost = UnlistedSteps(kDayUnlock, [&](int unlocked) { return told.d >= unlocked; }).size();
       lost > 0; --lost) {
    if (told.d < 0 || told.d + 1 >= days) return;
    told.fr[++told.d] = static_cast<int>(ClaimTrack::Status::Claimable);
    if (told.pa && told.d < std::ssize(told.pr)) told.pr[told.d] = told.fr[told.d];
  }
}

void HalloweenEventManager::CatchUpPoints(protocol::HalloweenData& told) {
  for (int i = 0; i < std::ssize(told.q); ++i) {
    if (questStatus[i] != ClaimTrack::StatusOf(told.q[i].s)) told.p += told.q[i].p;
  }
  for (int i = 0; i < std::ssize(told.ex); ++i) {
    protocol::HalloweenExchange& offer = told.ex[i];
    const auto lost = static_cast<int>(UnlistedSteps(i, [&](int left) { return offer.c <= left; }).size());
    offer.c = std::max(offer.c - lost, 0);
    told.p -= lost * offer.p;
  }
}

// Socks that were given here count until a read has confirmed them.
void HalloweenEventManager::TakePoints(int told) {
  using shop::OwedReports;
  if (type != HalloweenEventType::Noel) return void(eventPoint = std::max(told, 0));
  if (const int confirmed = std::exchange(pointsBeingConfirmed, 0); confirmed > 0)
    DataManager::SendChangeDataAsync(OwedReports::kUnconfirmedPoints, -confirmed);
  const int unconfirmed = DataManager::GetDataInt(OwedReports::kUnconfirmedPoints);
  // A report that has crossed this read may be in its number or not. The count that was kept here is sure.
  const bool hasCrossed = unconfirmed > OwedReports::UnreportedEventPoints();
  if (!hasCrossed || day < 0) eventPoint = std::max(told + unconfirmed, 0);
}

void HalloweenEventManager::ReadNoti() const {
  InSeason(type, []<HalloweenEventType kType> { Ask(protocol::GetHalloweenNoti<kType>{}); });
}

// One reward may change several balances; they share one read.
void HalloweenEventManager::NoteSpending(int) {
  if (!std::exchange(isNotiDue, true)) engine::App().Keep(ReadNotiOnce());
}
engine::Routine HalloweenEventManager::ReadNotiOnce() {
  const engine::Ref<HalloweenEventManager> account = this;
  co_await engine::NextTick();
  if (!account) co_return;
  isNotiDue = false;
  ReadNoti();
}

void HalloweenEventManager::ChangeNotiData(bool on) {
  haveNoti = on;
  UpdateNoti.Raise(on);
}

// --- The login track ---

void HalloweenEventManager::GrantPaidLine() {
  DataManager::SendSetDataAsync(kPaidLineKey, kPaidForNextRound);
  if (eventStatus == kEventRunning) ReportPaidLine(Overlay::Shown);
}

// What was paid for holds until its round ends, whatever a read says, and is reported until one lists it.
void HalloweenEventManager::KeepPaidLine() {
  const auto paidUntil = static_cast<int64_t>(DataManager::GetDataNumber(kPaidLineKey));
  if (paidUntil == kPaidForNextRound || (!active && !IsRoundOver(paidUntil))) {
    if (!active) ReportPaidLine(Overlay::None);
    ActiveSuccess();
  }
}

void HalloweenEventManager::ReportPaidLine(Overlay overlay) const {
  InSeason(type, [&]<HalloweenEventType kType> { Ask(protocol::BuyHalloween<kType>{}, overlay); });
}

void HalloweenEventManager::ActiveSuccess() {
  if (DataManager::GetDataNumber(kPaidLineKey) == kPaidForNextRound)
    DataManager::SendSetDataAsync(kPaidLineKey, roundEnd);
  active = true;
  for (int reached = 0; reached <= std::min(day, days); ++reached) loginPaidReward.Reach(reached);
  ActiveCallback.Raise();
}

void HalloweenEventManager::ClaimPaidLogin(int index) {
  if (active) loginPaidReward.Claim(index);
}

void HalloweenEventManager::UnlockDay() {
  if (day + 1 >= days || !CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gem, -kGemPriceUnlock)) return;
  MakeStep(kDayUnlock, ++day);
  loginFreeReward.Reach(day);
  if (active) loginPaidReward.Reach(day);
  UnlockDayCallback.Raise();
  CurrencyDataSystem::ChangeGem(-kGemPriceUnlock, ConsumeGemPos::HALLOWEEN);
}

// --- Points ---

void HalloweenEventManager::AddPoints(int points) {
  eventPoint += points;
  ChangePoint.Raise();
}

void HalloweenEventManager::ClaimQuest(int index) {
  if (questStatus.Claim(index)) AddPoints(questData[index].p);
}

bool HalloweenEventManager::CanExchange(int offer) const {
  return exchangeData.at(offer).c > 0 && eventPoint >= exchangeData[offer].p;
}

void HalloweenEventManager::ExchangeGift(int offer) {
  if (!CanExchange(offer)) return;
  MakeStep(offer, --exchangeData[offer].c);
  AddPoints(-exchangeData[offer].p);
}

}  // namespace game::liveops
