// A balance on the screen that rolls to its new value, with a button to get more.
#pragma once

#include "engine/ui/label.h"

namespace game::kit {

enum class CurrencyType { Energy, Gold, Crystal };
ENUM_NAMES(CurrencyType, Energy, Gold, Crystal);

class CurrencyUI : public engine::Component {
 public:
  CurrencyType currencyType = CurrencyType::Gold;
  engine::Ref<engine::Label> labelCurrency;

  void Start() override;
  void UpdateCurrency(int change);
  void ShowBuyMore();  // for the button

  // Raised by ShowBuyMore; the shop for that currency listens.
  static engine::Event<CurrencyType>& OnBuyMore();
};

}  // namespace game::kit
