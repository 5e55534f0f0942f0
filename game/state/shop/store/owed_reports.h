// What the server must hear of even if it happened offline: delivered products, and the talent cores and
// seasonal event points that only the server counts. They wait in the account's data until the next login.
#pragma once

#include "game/core/singletons.h"

namespace game::shop {

class OwedReports : public TSingleton<OwedReports> {
 public:
  // The account's number of event points that were given here. The seasonal event adds it to the server's
  // balance, and lowers it when a read has confirmed them.
  static constexpr char kUnconfirmedPoints[] = "mysticEventPoints";
  engine::Event<int> eventPointsGiven;

  static int UnreportedEventPoints();
  void IncreaseEventPoints(int points);
  void ProductDelivered(const std::string& product);
  void IncreaseTalentCore(int plusValue);

  void Created() override;
};

}  // namespace game::shop
