/*
 * Sets the daily challenge's ten numbers, whose keys end in 1 to 10, to zero in one batch that
 * counts at once and is queued for the server.
 */
#include "game/data/account/event_configs.h"

#include "game/data/account/data_manager.h"

namespace game {

void KtEventConfigs::ResetDailyChallengeData() {
  Numbers values;
  for (int i = 1; i <= 10; ++i) values[DBF::DAILY_CHALLENGE + std::to_string(i)] = 0;
  DataManager::SendSetDataAsync(values);
  engine::LogInfo("Reset Daily Challenge");
}
DESCRIBE(KtEventConfigs, tutorialType, tutStep, ResetDailyChallengeData);

}  // namespace game
