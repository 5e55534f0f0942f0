/*
 * Shows the gold or gem balance in a label and follows it through the change listeners that Start
 * adds. The balance is read anew for each roll, while the change passed in only tells where the
 * roll begins. ShowBuyMore hands the currency to whoever listens to the shared event.
 */
#include "game/ui/kit/widgets/currency_ui.h"

#include "engine/value/log.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"

namespace game::kit {
namespace {
engine::Scoped<engine::Event<CurrencyType>> buyMore(engine::Scope::App);
constexpr float kFirstRoll = 0.5f, kRoll = 0.2f;  // seconds
}  // namespace

engine::Event<CurrencyType>& CurrencyUI::OnBuyMore() { return *buyMore; }

void CurrencyUI::Start() {
  // Energy gets no listener and no first roll here, so its label is left alone.
  if (currencyType == CurrencyType::Energy) return;
  const bool gold = currencyType == CurrencyType::Gold;
  (gold ? CurrencyDataSystem::goldChangeListner() : CurrencyDataSystem::crystalChangeListner())
      .Add(this, &CurrencyUI::UpdateCurrency);
  // A change of 0 makes the roll start and end at the present balance, which simply writes it.
  // This happens whether or not the login succeeded.
  Login::Get().ended.Add(this, [this](bool) { UpdateCurrency(0); });  // another account may be open now
  const int now = gold ? CurrencyDataSystem::Gold() : CurrencyDataSystem::Gem();
  UITextExtension::LinearIntN0(*labelCurrency, 0, now, kFirstRoll);
}

void CurrencyUI::UpdateCurrency(int change) {
  const bool gold = currencyType == CurrencyType::Gold;
  if (gold) engine::LogInfo("UpdateCurrency: gold changes by " + std::to_string(change));
  const int now = gold ? CurrencyDataSystem::Gold() : CurrencyDataSystem::Gem();
  // The balance must already include the change: after a gain of 20 to 100, the label rolls from
  // 80 to 100.
  UITextExtension::LinearIntN0(*labelCurrency, now - change, now, kRoll);
}

void CurrencyUI::ShowBuyMore() { OnBuyMore().Raise(currencyType); }

DESCRIBE(CurrencyUI, currencyType, labelCurrency, ShowBuyMore);

}  // namespace game::kit
