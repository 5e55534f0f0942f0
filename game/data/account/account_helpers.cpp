#include "game/data/account/account_helpers.h"

#include "engine/object/scoped.h"
#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"

namespace game {

int& VelmUtil::EnergyRoom() {
  static engine::Scoped<int> room(engine::Scope::Account);
  return *room;
}
int VelmUtil::GetMaxEneryCollec() { return Const::EnergyMax + EnergyRoom(); }

void VelmUtil::ClaimListStoneRandom(const std::pair<std::vector<RewardItem>, std::vector<int>>& stones) {
  for (size_t i = 0; i < stones.first.size() && i < stones.second.size(); ++i)
    CurrencyDataSystem::ChangeCurrency(stones.first[i], stones.second[i]);
}

int TimeExtension::GetCdInSeconds(const std::string& key, int oriCd) {
  if (DataManager::GetDataString(key).empty()) return 0;
  const TimeSpan passed = TimeFromToGoogle::Instance()->Now() - DataManager::GetDataDateTime(key);
  return static_cast<int>(std::clamp(oriCd - passed.TotalSeconds(), -1.0, 1e9));  // any date may stand there
}

}  // namespace game
