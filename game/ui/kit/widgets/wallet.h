// What the chapter mode's wallet holds: "kit/wallet" (#gem, #energy). The number rolls to its new value.
#pragma once

#include "engine/ui/label.h"
#include "game/state/rewards/gift_data.h"

namespace game::kit {

class WalletCounter : public engine::Component {
 public:
  rewards::CurrencyType currency = rewards::CurrencyType::Gold;
  engine::Ref<engine::Label> amount;
  engine::Ref<engine::Label> timer;  // until the next point of energy; optional

  void Start() override;
  void Update() override;

 private:
  void Changed(int balance, int change);
  void Write(int balance);
};

}  // namespace game::kit
