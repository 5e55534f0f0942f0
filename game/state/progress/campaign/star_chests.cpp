#include "game/state/progress/campaign/star_chests.h"

#include "engine/asset/config.h"
#include "engine/value/format.h"
#include "game/data/account/data_manager.h"
#include "game/state/rewards/reward_tables.h"

namespace game::progress {
namespace {
std::string ChestKey(MapPage page, int chest) { return engine::Format("CSSC{0}{1}", page.Slide(), chest); }
}  // namespace

bool StarChests::GetChestClaim(int chest) const {
  return DataManager::GetDataInt(ChestKey(page, chest)) != 0;
}
void StarChests::SetChestClaim(int chest) const { DataManager::SendSetDataAsync(ChestKey(page, chest), 1); }
int StarChests::Next() const { return !GetChestClaim(0) ? 0 : !GetChestClaim(1) ? 1 : 2; }

const rewards::Rewards& StarChests::GetReward() const {
  const rewards::Level& chests =
      engine::Config<rewards::SO_RewardByMode>("ChestBonus/Chest10StarReward").rewardByLevel.at(page.Slide());
  return Next() == 0 ? chests.rewardNormal : Next() == 1 ? chests.rewardHard : chests.rewardCrazy;
}

}  // namespace game::progress
