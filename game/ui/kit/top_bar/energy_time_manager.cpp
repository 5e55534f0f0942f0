// The account's energy in the top bar, with the time until the next point. When it appears it collects the
// energy that has come back while the player was away.
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/data/account/account_helpers.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/state/progress/energy/restore_energy.h"
#include "game/ui/kit/widgets/countdown.h"

namespace game::kit {

class EnergyTimeManager : public engine::Component {
 public:
  engine::Ref<engine::Label> labelEnergy, txtTimeCountDown;

  void Created() override {
    CurrencyDataSystem::energyChangeListner().Add(this, &EnergyTimeManager::UpdateText);
    Login::Get().ended.Add(this, [this](bool) { UpdateText(0); });  // another account may be open now
  }
  void Enabled() override { Run(Init()); }
  void Update() override {
    const progress::RestoreEnergy& restore = *progress::RestoreEnergy::Instance();
    txtTimeCountDown->object->SetActive(restore.isTimeCounter && !restore.IsFull());
    if (std::exchange(shownSeconds, restore.timeCount) != restore.timeCount)
      txtTimeCountDown->SetText(Countdown::Usual(engine::TimeSpan::Seconds(shownSeconds)));
  }

  // Rolls to the balance from what it was before the change.
  void UpdateText(int change) {
    const int now = CurrencyDataSystem::Energy();
    Write(now - change);
    engine::Tween(this).Roll(now - change, now, 0.2f, &EnergyTimeManager::Write).InRealTime();
  }

 private:
  engine::Routine Init() {
    UpdateText(CurrencyDataSystem::Energy());
    while (!VelmManager::isDayReq()) co_await engine::NextTick();
    progress::RestoreEnergy::Instance()->CatchUp();
  }
  void Write(int energy) {
    labelEnergy->SetText(engine::Format("{0}/{1}", energy, VelmUtil::GetMaxEneryCollec()));
  }

  int shownSeconds = -1;
};
DESCRIBE(EnergyTimeManager, labelEnergy, txtTimeCountDown);

}  // namespace game::kit
