// What the server must hear of even if it happened offline: delivered products, and the talent cores that
// only the server counts. They wait in the account's data until the next login.
#pragma once

#include "game/core/singletons.h"

namespace game::shop {

class OwedReports : public TSingleton<OwedReports> {
 public:
  void ProductDelivered(const std::string& product);
  void IncreaseTalentCore(int plusValue);

  void Created() override;
};

}  // namespace game::shop
