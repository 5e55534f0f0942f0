#include "game/state/chapter/talents/talents_of_account.h"

#include "game/data/currency/currency_data.h"
#include "game/data/files/account_file.h"
#include "game/net/session/orders.h"
#include "game/net/session/reports.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "protocol/messages/talents.h"

namespace game::chapter {

// Of an account. The id tells the accounts of a device apart, also before the server has named them.
struct WonCores {
  int64_t id = 0;
  int cores = 0;
  FIELDS(id, cores);
};

// Of the device: how many of each account's cores have come into the wallet, by that id.
struct TakenCores {
  engine::OrderedMap<std::string, int> taken;
  void Default() {}
};
DESCRIBE(TakenCores, taken);

namespace {

// Among the account's assets. The second holds the level that it has told of, by type.
constexpr char kWonCores[] = "wonCores", kToldTalents[] = "toldTalents";

template <class T>
T KeptByAccount(const char* name) {
  const engine::Json* kept = AccountData::Now().assets.Find(name);
  return kept ? protocol::Read<T>(*kept) : T();
}
template <class T>
void KeepWithAccount(const char* name, const T& value) {
  AccountData::Now().assets[name] = protocol::Write(value);
  AccountData::Now().Changed();
}

void WinCores(int cores) {
  auto won = KeptByAccount<WonCores>(kWonCores);
  won.cores += cores;
  KeepWithAccount(kWonCores, won);
  Report(protocol::BuyTalentCore{cores});
  TakeWonCores();
}
const RewardHandler coreRoute(RewardItem::TalentCore, &WinCores);

void MarkAsTold(const protocol::TalentMap& unlocked) {
  const auto [type, level] = *unlocked.begin();
  auto told = KeptByAccount<protocol::TalentMap>(kToldTalents);
  told[type] = level;
  KeepWithAccount(kToldTalents, told);
  deeds::Raise(deeds::TalentUnlocked{level});
  TellUnlockedTalents();
}
const OrderKind<protocol::RequestPushSaveTalent> unlocks(
    "talent", {.what = OrderFor::Unasked, .done = [](const auto& order) { MarkAsTold(order.asked.d); }});

}  // namespace

void TakeWonCores() {
  struct OfDevice {
    TakenCores cores = QFile::LoadDataLocal<TakenCores>();
  };
  static engine::Scoped<OfDevice> device(engine::Scope::App);
  auto won = KeptByAccount<WonCores>(kWonCores);
  if (won.id == 0) {  // it is on the disk long before the account wins anything
    won.id = AccountData::Now().changes.NewId();
    KeepWithAccount(kWonCores, won);
  }
  int& taken = device->cores.taken[std::to_string(won.id)];
  if (taken >= won.cores) return;
  const QFile::Together set;
  ChapterCurrency::Change(CurrencyType::TalentCore, won.cores - std::exchange(taken, won.cores));
  QFile::SaveLocal(device->cores);
}

void TellUnlockedTalents() {
  if (!unlocks.OpenOrders().empty()) return;
  auto told = KeptByAccount<protocol::TalentMap>(kToldTalents);
  for (const TalentType type : engine::AllValues<TalentType>()) {
    const int index = static_cast<int>(type), next = told[index] + 1;
    if (TalentManager::Instance()->CountUnlocked(type) < next) continue;
    unlocks.Place({.d = {{index, next}}}, {}, {}, Overlay::None);
    return;
  }
}

}  // namespace game::chapter
