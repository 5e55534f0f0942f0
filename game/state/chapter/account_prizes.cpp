#include "game/state/chapter/account_prizes.h"

#include "engine/object/game.h"
#include "game/data/account/account_record.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"

namespace game::chapter {

using Totals = engine::OrderedMap<rewards::NewCurrency, int>;

// The account's. The id tells the accounts of a device apart, also before the server has named them.
struct WonForDevice {
  std::string id;
  Totals won;
  FIELDS(id, won);
};

// The device's, by that id.
struct PaidForAccounts {
  engine::OrderedMap<std::string, Totals> paid;
  void Default() {}
};
DESCRIBE(PaidForAccounts, paid);

namespace {

const AccountRecord<WonForDevice> wonForDevice("wonForDevice");

void Pay(const WonForDevice& account) {
  auto device = QFile::LoadDataLocal<PaidForAccounts>();
  Totals& paid = device.paid[account.id];
  if (paid == account.won) return;
  const QFile::Together set;
  for (const auto& [currency, won] : account.won) {
    if (won > paid[currency])
      CurrencyConverter::ChangeCurrency(currency, won - std::exchange(paid[currency], won));
  }
  QFile::SaveLocal(device);
}

engine::Routine PayOnceSaved() {
  co_await engine::EndOfFrame();  // the rest of a claim joins the same write
  const WonForDevice account = wonForDevice.Get();
  if (co_await AccountData::Now().Keep()) Pay(account);
}

}  // namespace

void WinForDevice(rewards::NewCurrency currency, int amount) {
  WonForDevice account = wonForDevice.Get();
  if (account.id.empty()) account.id = std::to_string(AccountData::Now().changes.NewId());
  account.won[currency] += amount;
  wonForDevice.Set(account);
  PayWhatIsWon();
}

void PayWhatIsWon() {
  engine::Routines::Get().Start(PayOnceSaved(), &AccountData::Now(), engine::Lasts::Program);
}

}  // namespace game::chapter
