#include "game/state/liveops/seasonal/halloween_event_manager.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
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
    const protocol::GetHalloween<kType> request{engine::Time().Local().Year()};
    engine::App().Keep(AwaitSeasonalReply(Ask(request, overlay), std::move(pledge)));
  });
  return applied;
}

void HalloweenEventManager::Setup(const protocol::HalloweenData& told) {
  eventStatus = told.s;
  if (eventStatus == kEventOver) return;
  const auto& table = engine::Config<rewards::SO_RewardEndBonus>("Hlw/HlwLoginFree").GetBonus();
  days = static_cast<int>(std::min(told.fr.size(), table.size()));
  endTimeSecond = told.e;
  TakePoints(told.p);
  day = told.d;
  active = told.pa;
  pointCounterInOneDay = told.lp;
  questData = told.q;
  exchangeData = told.ex;
  exchangeData.resize(std::min(exchangeData.size(), ExchangeRewards().size()));

  std::vector<int> missions;
  for (const protocol::HalloweenQuest& mission : questData) missions.push_back(mission.s);
  const auto secondsLeft = told.e < 0 ? std::nullopt : std::optional<int64_t>(told.e);
  loginFreeReward.Setup(told.fr, secondsLeft);
  loginPaidReward.Setup(told.pr, secondsLeft);
  questStatus.Setup(missions, secondsLeft);
  if (eventStatus == kEventRunning) KeepPaidLine();
}

// Socks that were given here count until a read has confirmed them.
void HalloweenEventManager::TakePoints(int told) {
  using shop::OwedReports;
  if (type != HalloweenEventType::Noel) return void(eventPoint = told);
  if (const int confirmed = std::exchange(pointsBeingConfirmed, 0); confirmed > 0)
    DataManager::SendChangeDataAsync(OwedReports::kUnconfirmedPoints, -confirmed);
  const int unconfirmed = DataManager::GetDataInt(OwedReports::kUnconfirmedPoints);
  // A report that has crossed this read may be in its number or not. The count that was kept here is sure.
  const bool hasCrossed = unconfirmed > OwedReports::UnreportedEventPoints();
  if (!hasCrossed || day < 0) eventPoint = told + unconfirmed;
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
    DataManager::SendSetDataAsync(kPaidLineKey, RoundEnd(endTimeSecond < 0 ? INT32_MAX : endTimeSecond));
  active = true;
  for (int reached = 0; reached <= std::min(day, days); ++reached) loginPaidReward.Reach(reached);
  ActiveCallback.Raise();
}

void HalloweenEventManager::ClaimPaidLogin(int index) {
  if (active) loginPaidReward.Claim(index);
}

void HalloweenEventManager::UnlockDay() {
  if (day + 1 >= days || !CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gem, -kGemPriceUnlock)) return;
  ReportInSeason<protocol::UnlockLevel>();
  loginFreeReward.Reach(++day);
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
  --exchangeData[offer].c;
  ReportInSeason<protocol::ExchangeGift>(offer);
  AddPoints(-exchangeData[offer].p);
}

}  // namespace game::liveops
