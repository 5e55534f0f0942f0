/*
 * Hands out rewards by kind: a currency goes to the wallet, a material to the route registered for
 * it, and gear is passed over. A batch pays gift by gift and then lists the whole span, while a
 * bare currency amount is paid without being listed.
 */
#include "game/state/chapter/currency_converter.h"

#include "game/data/files/account_file.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter::CurrencyConverter {

static void Pay(const rewards::GiftData& gift) {
  switch (gift.giftType) {
    case rewards::GiftType::Currency:
      return ChapterCurrency::Change(gift.currencyType, gift.currencyNum);
    case rewards::GiftType::Equipment:
      return;
    case rewards::GiftType::Material:
      if (const rewards::GiftRoute* route = rewards::GiftRoute::Of(gift.materialType))
        return route->grant(gift);
      return engine::LogError("no room grants gifts of " + engine::NameOf(gift.materialType));
  }
  throw std::out_of_range("giftType");
}

void ChangeCurrency(rewards::NewCurrency currency, int val) {
  if (currency == rewards::NewCurrency::Exp) return PlayerDataManager::Instance()->AddExp(val);
  // The two enums are matched by the names of their members, not by number, so a currency that
  // CurrencyType does not spell alike throws below.
  const std::optional<CurrencyType> type = engine::FromName<CurrencyType>(engine::NameOf(currency));
  if (!type) throw std::out_of_range("currency");
  ChapterCurrency::Change(*type, val);
}

void ChangeCurrency(const rewards::GiftData& gift) { ChangeCurrency({&gift, 1}); }

void ChangeCurrency(std::span<const rewards::GiftData> gifts) {
  const engine::Files::Together set;
  // An unknown giftType throws here, before the batch reaches Arrivals.
  for (const rewards::GiftData& gift : gifts) Pay(gift);
  Arrivals::Add(gifts);
}

}  // namespace game::chapter::CurrencyConverter
