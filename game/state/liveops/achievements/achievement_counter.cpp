// Which deed counts for which achievement. Friends (14) have none.
#include "engine/object/component.h"
#include "game/data/currency/reward_item.h"
#include "game/net/session/ask.h"
#include "game/state/chapter/talents/talents_of_account.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/ships/equipment/item_deeds.h"

namespace game::liveops {

// Subscribes in Created and hands each deed on to AchievementManager, either as an addition (Add)
// or as a total (RaiseTo). What comes often in battle is counted with saveNow false and pushed
// later in one list, while rarer deeds push their own achievement at once.
class AchievementCounter : public engine::Component {
 public:
  void Created() override {
    using namespace deeds;
    CountEach<CampaignWaveEntered>(kWaves, false);
    CountEach<BoosterUsed>(kBoosters, false);
    CountEach<ShipUpgraded>(kShipUpgrades, true);
    CountEach<WheelSpun>(kSpins, true);
    CountEach<ItemUpgraded>(kItemUpgrades, true);
    deeds::On<EnemyKilled>().Add(this, &CountKill);
    // Pushes what the battle counted without saving: waves, boosters and kills. It is generic
    // because its three events hand over different argument types.
    const auto save = [](const auto&) { AchievementManager::SaveAllAchievementData(); };
    deeds::On<BattleKept>().Add(this, save);
    deeds::On<StageEnded>().Add(this, save);
    engine::App().scenes.leaving.Add(this, save);  // a battle that is given up has no end
    deeds::On<StageSaved>().Add(this, &CountStage);
    deeds::On<ItemGained>().Add(this, &CountItem);
    deeds::On<ItemListClaimed>().Add(this, &CountItemList);
    deeds::On<ChestOpened>().Add(this, &CountChests);
    // The first level counts as a new talent and each later one as a talent level. Raised step by
    // step to level 3, a talent adds 1 to kTalents and 2 to kTalentLevels.
    deeds::On<TalentUnlocked>().Add(this, [](const TalentUnlocked& talent) {
      Add(talent.level == 1 ? kTalents : kTalentLevels, 1, true);
    });
    deeds::On<CampaignStarWon>().Add(this, [](const CampaignStarWon& won) {
      if (won.stars == 3) Add(kThreeStars, 1, true);
    });
  }

 private:
  // Positions in the list that the config and the server share, so they must not shift. 19 to 23
  // are missing because AchievementManager counts equipment by its rarity.
  enum Index {
    kStagePassed = 0,
    kBossModeNormal = 1,  // hard and crazy follow
    kVictories = 4,
    kWaves = 5,
    kAliens = 6,
    kCaptains = 7,
    kBosses = 8,
    kBoosters = 9,
    kShipUpgrades = 10,
    kSpins = 11,
    kStars = 12,
    kThreeStars = 13,
    kTalents = 15,
    kTalentLevels = 16,  // but the first of each
    kChests = 17,
    kItemUpgrades = 18,
    kClearedNormal = 24,  // hard and crazy follow
  };
  // ChangeAchievementPassValue is overloaded for ItemRarity, so the pointer type has to pick the
  // version that takes an index; auto could not.
  static constexpr void (*Add)(int, int, bool) = &AchievementManager::ChangeAchievementPassValue;
  static constexpr auto RaiseTo = &AchievementManager::SetAchievementPassValue;

  template <class Deed>
  void CountEach(Index index, bool saveNow) {
    deeds::On<Deed>().Add(this, [=](const Deed&) { Add(index, 1, saveNow); });
  }

  static void CountKill(const deeds::EnemyKilled& kill) {
    Add(kAliens, 1, false);
    if (kill.isCaptain) Add(kCaptains, 1, false);
    if (!kill.isBoss) return;
    Add(kBosses, 1, false);
    const GameManager& battle = *GameManager::Instance();
    const int index = kBossModeNormal + static_cast<int>(battle.trialModePlay);
    // The level must be the boss of the milestone now open. With two milestones claimed that is
    // the third entry of `require`, and the win raises the progress to 3.
    if (battle.modePlay == GamePlayMode::BossMode &&
        battle.LevelPlay == AchievementManager::GetAchievementCurrentRequiredValue(index, true))
      // Milestones are counted, and each has a boss of its own: beating one again is worth nothing.
      RaiseTo(index, AchievementManager::GetAchievementDoneState(index) + 1, false);
  }

  static void CountStage(const deeds::StageSaved& stage) {
    using namespace progress;
    if (!stage.won || stage.mode != GamePlayMode::Campaign) return;
    // Totals are set, not added, so a replay that improves nothing counts only as one more
    // victory.
    RaiseTo(kStagePassed, LevelDataRuntime::GetLevelPassNormal(), false);
    Add(kVictories, 1, false);
    RaiseTo(kStars, LevelDataRuntime::StarCampaign(), false);
    RaiseTo(kClearedNormal + static_cast<int>(stage.difficulty),
            ClearEnemyDataRuntime::GetCountTotalClearAll(stage.difficulty), false);
    AchievementManager::SaveAllAchievementData();
  }

  // A chest's epic and mythical items are pushed when it is counted, once for all of them.
  static constexpr std::array kPushedByChest{ItemRarity::Epic, ItemRarity::Mythical};

  static void CountItem(const deeds::ItemGained& item) {
    const auto rarity = static_cast<ItemRarity>(item.rarity);
    // Chest items of these two rarities are counted without a push, which CountChests makes up
    // for. Other items are pushed at once.
    const bool waits =
        item.source == deeds::ItemGained::Source::Chest && std::ranges::count(kPushedByChest, rarity) > 0;
    AchievementManager::ChangeAchievementPassValue(rarity, 1, !waits);
  }
  static void CountItemList(const deeds::ItemListClaimed& list) {
    AchievementManager::ChangeListAchievementPassValue(list.rarities);
  }
  static void CountChests(const deeds::ChestOpened& opened) {
    // Adding 0 changes no count but pushes it, so ten epic items from one opening cost one message
    // instead of ten.
    for (const ItemRarity rarity : kPushedByChest)
      AchievementManager::ChangeAchievementPassValue(rarity, 0, true);
    Add(kChests, opened.count, true);
  }
};
DESCRIBE(AchievementCounter);

}  // namespace game::liveops
