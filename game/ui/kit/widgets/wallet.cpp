#include "game/ui/kit/widgets/wallet.h"

#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/ui/kit/widgets/countdown.h"

namespace game::kit {

void WalletCounter::Start() {
  chapter::ChapterCurrency::actChange(currency).Add(this, [this](int balance, int) { Write(balance); });
  Write(chapter::ChapterCurrency::Get(currency));
}

void WalletCounter::Update() {
  if (!timer) return;
  const int seconds = chapter::ChapterCurrency::recoverSecond();
  timer->SetText(seconds > 0 ? Countdown::Usual(engine::TimeSpan::Seconds(seconds)) : "");
}

void WalletCounter::Write(int balance) {
  std::string text = currency == rewards::CurrencyType::Crystal
                         ? std::to_string(balance)
                         : chapter::ChapterExtension::ToStringNumber(balance);
  if (currency == rewards::CurrencyType::Energy)
    text += "/" + std::to_string(chapter::ChapterCurrency::kEnergyCap);
  amount->SetText(text);
}

DESCRIBE(WalletCounter, currency, amount, timer);

}  // namespace game::kit
