// The account's energy in the top bar, beside the gold and gems that CurrencyUI shows.
#include "engine/ui/label.h"
#include "engine/value/format.h"
#include "game/core/constants.h"
#include "game/data/currency/currency_data.h"

namespace game::kit {

class EnergyBalance : public engine::Component {
 public:
  engine::Ref<engine::Label> amount;

  void Start() override {
    CurrencyDataSystem::energyChangeListner().Add(this, &EnergyBalance::Write);
    Write();
  }

 private:
  void Write() { amount->SetText(engine::Format("{0}/{1}", CurrencyDataSystem::Energy(), Const::EnergyMax)); }
};
DESCRIBE(EnergyBalance, amount);

}  // namespace game::kit
