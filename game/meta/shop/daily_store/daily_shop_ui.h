// The shop's daily store, "offers/daily_store": six cards and the time to the next refresh.
#pragma once

#include "engine/object/component.h"

namespace game::shop {

class DailyShopUI : public engine::Component {
 public:
  void Init();  // draws every card anew
  void ShowRefreshTime();

  void Created() override;
  void Start() override { ShowRefreshTime(); }
};

}  // namespace game::shop
