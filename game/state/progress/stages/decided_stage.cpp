#include "game/state/progress/stages/decided_stage.h"

#include "game/app/hub.h"
#include "game/data/account/account_record.h"
#include "game/data/deeds.h"

namespace game::progress {

DESCRIBE(StageResult, mode, difficulty, level, ship, energy, won, turn, exp, killEnemyCount, killBossCount,
         killCaptainCount, clearedPercent, timeCount, duration, startedAt, allResourcesEarned);

namespace {
const AccountRecord<engine::Json> decidedStage("decidedStage");
engine::Scoped<bool> isOfThisBattle(engine::Scope::Battle);  // else decidedStage is of one that was cut short
const AccountRecord<std::vector<engine::Json>> unpaidStages("unpaidStages");

// The next battle may come before the login that pays for the one that was cut short.
void SetAsideEarlierBattle() {
  if (*isOfThisBattle || decidedStage.Get().IsNull()) return;
  std::vector<engine::Json> unpaid = unpaidStages.Get();
  unpaid.push_back(decidedStage.Take());
  unpaidStages.Set(unpaid);
}
}  // namespace

void DecidedStage::Keep(const StageResult& result) {
  SetAsideEarlierBattle();
  *isOfThisBattle = true;
  decidedStage.Set(engine::ToJson(result));
  AccountData::Now().Keep();
  deeds::Raise(deeds::BattleKept{});
}

void DecidedStage::Forget() {
  if (std::exchange(*isOfThisBattle, false)) decidedStage.Take();
}

class DecidedStageKeeper : public engine::Component, public AccountFeature {
 public:
  void Init() override {
    SetAsideEarlierBattle();
    for (const engine::Json& kept : unpaidStages.Take()) {
      auto result = engine::ReadAs<StageResult>(kept);
      AddEndBonus(result);
      if (!PaysLoot(result.mode)) continue;  // a side mode, whose end has reported it
      Save(result);
      Deliver(result);
    }
  }
  void UserLogOutEvent() override {}
};
DESCRIBE(DecidedStageKeeper);

}  // namespace game::progress
