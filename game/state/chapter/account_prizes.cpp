/*
 * Adds up winnings in an account record, then moves them to the device's wallet in a routine that
 * resumes once the frame has ended. WinForDevice records and starts that routine; PayWhatIsWon
 * alone starts it for what is already recorded.
 */
#include "game/state/chapter/account_prizes.h"

#include "engine/object/game.h"
#include "game/data/account/account_record.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"

namespace game::chapter {

struct WonForDevice {
  engine::OrderedMap<rewards::NewCurrency, int> unpaid;
  FIELDS(unpaid);
};

namespace {

const AccountRecord<WonForDevice> wonForDevice("wonForDevice");

engine::Routine PayAtEndOfTick() {
  co_await engine::EndOfFrame();  // the rest of a claim joins the same set
  // Opened before the record is taken, so that the wallet's changes and the account's Keep fall
  // within one set.
  const engine::Files::Together set;
  for (const auto& [currency, amount] : wonForDevice.Take().unpaid)
    CurrencyConverter::ChangeCurrency(currency, amount);
  AccountData::Now().Keep();
}

}  // namespace

void WinForDevice(rewards::NewCurrency currency, int amount) {
  WonForDevice won = wonForDevice.Get();
  // Wins of one currency add up: 2000 and then 500 leave 2500 to pay.
  won.unpaid[currency] += amount;
  wonForDevice.Set(won);
  PayWhatIsWon();
}

void PayWhatIsWon() {
  engine::Routines::Get().Start(PayAtEndOfTick(), &AccountData::Now(), engine::Lasts::Program);
}

}  // namespace game::chapter
