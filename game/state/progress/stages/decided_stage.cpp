#include "game/state/progress/stages/decided_stage.h"

#include "game/app/hub.h"
#include "game/data/account/account_record.h"
#include "game/data/deeds.h"

namespace game::progress {

DESCRIBE(StageResult, mode, difficulty, level, ship, energy, won, turn, exp, killEnemyCount, killBossCount,
         killCaptainCount, clearedPercent, timeCount, duration, startedAt, allResourcesEarned);

namespace {
const AccountRecord<engine::Json> decidedStage("decidedStage");
}  // namespace

void DecidedStage::Keep(const StageResult& result) {
  decidedStage.Set(engine::ToJson(result));
  AccountData::Now().Keep();
  deeds::Raise(deeds::BattleKept{});
}

void DecidedStage::Forget() { decidedStage.Take(); }

class DecidedStageKeeper : public engine::Component, public AccountFeature {
 public:
  void Init() override {
    const engine::Json kept = decidedStage.Get();
    if (kept.IsNull()) return;
    auto result = engine::ReadAs<StageResult>(kept);
    AddEndBonus(result);
    if (!PaysLoot(result.mode)) return;  // a side mode, whose end has reported it
    Save(result);
    Deliver(result);
  }
  void UserLogOutEvent() override {}
};
DESCRIBE(DecidedStageKeeper);

}  // namespace game::progress
