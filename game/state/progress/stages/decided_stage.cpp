#include "game/state/progress/stages/decided_stage.h"

#include "game/app/hub.h"
#include "game/data/deeds.h"

namespace game::progress {

DESCRIBE(StageResult, mode, difficulty, level, ship, energy, won, turn, exp, killEnemyCount, killBossCount,
         killCaptainCount, clearedPercent, timeCount, duration, startedAt, allResourcesEarned);

namespace {
constexpr char kDecided[] = "decidedStage";  // a single value of the account, saved with its balances
}  // namespace

void DecidedStage::Keep(const StageResult& result) {
  AccountData::Now().assets[kDecided] = engine::ToJson(result);
  AccountData::Now().Changed();
  AccountData::Now().Keep();
  deeds::Raise(deeds::BattleKept{});
}

void DecidedStage::Forget() {
  if (AccountData::Now().assets.Remove(kDecided)) AccountData::Now().Changed();
}

class DecidedStageKeeper : public engine::Component, public AccountFeature {
 public:
  void Init() override {
    const engine::Json* kept = AccountData::Now().assets.Find(kDecided);
    if (!kept) return;
    auto result = engine::ReadAs<StageResult>(*kept);
    AddEndBonus(result);
    if (!PaysLoot(result.mode)) return;  // a side mode, whose end has reported it
    Save(result);
    Deliver(result);
  }
  void UserLogOutEvent() override {}
};
DESCRIBE(DecidedStageKeeper);

}  // namespace game::progress
