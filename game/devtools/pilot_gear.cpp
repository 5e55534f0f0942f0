// With PILOT_GEAR set, the pilot begins a chapter level with the gear and talents of a player who has just
// reached it; with PILOT_TRIAL=HARD, that level's trial with those of one who has just won the level.
// tools/balance.py sets them, on an account that it throws away.
#include <cstdlib>
#include <ranges>

#include "game/app/game_manager.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/gear/gear_draws.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game {

class PilotGear : public engine::Component {
 public:
  void Start() override {
    using enum rewards::EItemRarity;
    GameManager& choice = *GameManager::Instance();
    int levelsWon = choice.LevelPlay - 1;
    if (const char* difficulty = std::getenv("PILOT_TRIAL")) {
      choice.modePlay = GamePlayMode::Trial;
      choice.trialModePlay = engine::ReadAs<TrialModePlay>(engine::Json(difficulty));
      ++levelsWon;
    }
    if (!std::getenv("PILOT_GEAR")) return;
    if (levelsWon == 1) Own({.pieces = 4, .rarity = Common, .level = 3, .talents = {.dS = 9, .dM = 1}});
    if (levelsWon == 2) Own({.pieces = 6, .rarity = Rare, .level = 4, .talents = {.dS = 18, .dM = 2}});
    if (levelsWon == 3) Own({.pieces = 6, .rarity = Rare, .level = 8, .talents = {.dS = 27, .dM = 3}});
  }

 private:
  struct Progress {
    size_t pieces;
    rewards::EItemRarity rarity;
    int level;  // of each piece
    chapter::TalentDynamicData talents;
  };

  static void Own(const Progress& progress) {
    using enum rewards::EItemName;
    constexpr std::array kPieces{HitechGun, BlueSkateboard, CombatArmor,
                                 PlantCore, CombatShoes,    CombatGlover};
    chapter::EquipmentManager& gear = *chapter::EquipmentManager::Instance();
    for (const rewards::EItemName name : kPieces | std::views::take(progress.pieces)) {
      const chapter::Item item = chapter::GetItemSpecial(progress.rarity, name);
      gear.AddItemToBag(item);
      chapter::ItemOwner& piece = gear.equipmentData.GetItemOwners(item.eItemType)->back();
      piece.level = progress.level;
      gear.equipmentData.EquipedItem(item.eItemType, piece.id);
    }
    chapter::TalentManager& talents = *chapter::TalentManager::Instance();
    talents.UserLogOutEvent();
    QFile::SaveLocal(progress.talents);
    talents.Init();  // reads them
  }
};
DESCRIBE(PilotGear);

}  // namespace game
