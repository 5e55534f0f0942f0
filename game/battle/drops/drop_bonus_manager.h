// Decides whether a bonus falls where something died or broke, and which.
//
//   if (DropBonus()) DropBonus()->DropItem(DropBoosterType::Power, at, 20);      a chance of 20 %
//
// A guaranteed drop (100 % or more) is refused only by PreventDrop. Others also wait for their type's
// cooldown.
#pragma once

#include "engine/object/template.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/drops/ship_booster_randomizer.h"
#include "game/core/singletons.h"

namespace game {

struct GameplayBonusItemType {
  DropBoosterType boosterType = DropBoosterType::Power;
  TemplateRef prefabItemDrop;
  float weight = 1;  // among the items of its kind
  int index = 0;     // for whoever wants to number them
};
struct RandomTypeDropConfig {
  DropBoosterType dropType = DropBoosterType::Power;
  float weight = 1;
};
using DropTable = std::vector<RandomTypeDropConfig>;

class DropBonusManager : public TessarSingleton<DropBonusManager>, public IDropBonus {
 public:
  std::vector<GameplayBonusItemType> allItemTypes;
  engine::OrderedMap<DropBoosterType, float> durationCapping;  // seconds between two of a kind
  bool isUseTimeCap = true;
  DropTable randomDropBonusOnCampaign, randomDropBonusOnBossFight, randomDropBonusOnPvP2v2,
      randomDropBonusOnChapter;
  std::vector<DropBoosterType> allowBoosterOnChapterMode;  // empty: all
  bool isDropShipChangeToDropBomb = true;
  ShipBoosterRandomizer shipBoosterRandomizer;
  std::vector<ShipIndex> shipCappingList{ShipIndex(0), ShipIndex(1)};  // offered in campaign levels 2 and 3
  std::optional<std::vector<ShipNumber>>
      pvpShipUsings;  // the loadout of a PvP battle: no ships drop without it
  // Drop chance multipliers from the ship's equipment.
  float AllBoosterDropRateMultiplier = 1, DroneDropRateMultiplier = 1;
  float HealMultiplier = 1;  // also multiplies what a heart heals

  void DropItem(DropBoosterType type, Vec3 position, float percent) override;
  void DropLuckyTrainBox(Vec3 position, int trains) override { luckyTrainBoxAsked.Raise(position, trains); }
  engine::Event<Vec3, int> luckyTrainBoxAsked;  // a run listens
  engine::LifeRef<BonusItemObject> lastBonusDropped;
  // Returns the pickup, or nullptr if none fell.
  BonusItemObject* DropItem(const GameplayBonusItemType& item, Vec3 position, float percent);
  void DropSpecificBomb(int bombTypeIndex, Vec2 position, float percent);
  void DropSpecialShip(ShipIndex ship, Vec2 position, float percent);  // a pickup for it, unlocked or not
  void DropRandom(Vec3 position, const DropTable& table) {
    DropItem(GetRandomBoosterType(table), position, 100);
  }
  void DropBonusOnFightingBoss(Vec3 position, const DropTable& table = {}) {
    DropRandom(position, table.empty() ? randomDropBonusOnBossFight : table);
  }
  DropBoosterType GetRandomBoosterType(const DropTable& table) const;
  const DropTable& RandomDropConfigByGameMode() const;
  void SetupOnEnterWave();  // power drops at its full rate again
  // Called when a ship's pickup is collected.
  void OnPlayerCollectedItem(DropBoosterType) { ++shipBoosterRandomizer.collectedCount; }

  void PreventDrop(DropBoosterType type);
  void AllowDrop(DropBoosterType type) { std::erase(blocked, type); }
  bool IsBoosterBlockedDrop(DropBoosterType type) const;
  const std::vector<DropBoosterType>& ListPreventDropTypes() const { return blocked; }
  void SetAllowDropByMask(int dropTypeMask);  // a bit for each kind

  // A pause does it too. Coins, tokens and equipment stay: the ship still gets them when a stage has ended.
  void HideActiveItems();
  void ShowHiddenActiveItems() { hidden.Show(); }

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  const GameplayBonusItemType* Choose(DropBoosterType type) const;
  std::vector<const GameplayBonusItemType*> KindsOf(DropBoosterType type) const;
  std::vector<ShipIndex> ShipCandidates() const;
  void DropShip(const GameplayBonusItemType& item, ShipIndex ship, Vec3 position, float percent);
  bool PassesTimeCap(DropBoosterType type) const;
  void Remember(DropBoosterType type);

  std::vector<DropBoosterType> blocked;
  std::vector<std::pair<DropBoosterType, double>> lastDrops;  // real time
  HiddenItems hidden;
  int powersInWave = 0;
  int wave = -1;        // the turn's index, as the spawner counts it
  float powerRate = 1;  // power drops grow rarer within a wave
};

}  // namespace game
