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
  timer->SetText(seconds > 0 ? Countdown::Usual(engine::TimeSpan::Seconds(seconds)) : "");
}

void WalletCounter::Changed(int balance, int change) {
  engine::Tween(this).Roll(balance - change, balance, 0.4f, &WalletCounter::Write).InRealTime();
  engine::Tween(amount->object).PunchScale(0.15f, 0.3f).InRealTime();
}

void WalletCounter::Write(int balance) {
  const bool hasCap = currency == rewards::CurrencyType::Energy;
  amount->SetText(hasCap ? engine::Format("{0}/{1}", balance, chapter::ChapterCurrency::kEnergyCap)
                         : chapter::ChapterExtension::ToStringNumber(balance));
}

DESCRIBE(WalletCounter, currency, amount, timer);

}  // namespace game::kit
