/*
 * Shows one currency's balance and follows its changes. Start subscribes and writes the current
 * balance without a roll; after that each change rolls the label through Write, so the steps in
 * between are formatted like the final number.
 */
#include "game/ui/kit/widgets/wallet.h"

#include "engine/tween/tween.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/ui/kit/widgets/countdown.h"

namespace game::kit {

void WalletCounter::Start() {
  chapter::ChapterCurrency::actChange(currency).Add(this, &WalletCounter::Changed);
  Write(chapter::ChapterCurrency::Get(currency));
}

void WalletCounter::Update() {
  if (!timer) return;
  const int seconds = chapter::ChapterCurrency::recoverSecond();
  // Empties the label when no recovery time is left, instead of showing a zero.
  timer->SetText(seconds > 0 ? Countdown::Usual(engine::TimeSpan::Seconds(seconds)) : "");
}

void WalletCounter::Changed(int balance, int change) {
  // The old balance is worked out from the change: 120 after a gain of 20 rolls from 100.
  engine::Tween(this).Roll(balance - change, balance, 0.4f, &WalletCounter::Write).InRealTime();
  engine::Tween(amount->object).PunchScale(0.15f, 0.3f).InRealTime();
}

void WalletCounter::Write(int balance) {
  std::string text = currency == rewards::CurrencyType::Crystal
                         ? engine::Format("{0:N0}", balance)
                         : chapter::ChapterExtension::ToStringNumber(balance);
  if (currency == rewards::CurrencyType::Energy)
    text += "/" + std::to_string(chapter::ChapterCurrency::kEnergyCap);
  amount->SetText(text);
}

DESCRIBE(WalletCounter, currency, amount, timer);

}  // namespace game::kit
