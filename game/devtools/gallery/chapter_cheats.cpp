// The gallery page with the chapter mode's cheats.
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

class ChapterCheats : public engine::Component {
 public:
  void CheatExp() { PlayerDataManager::Instance()->AddExp(200); }
  void CheatGem() { ChapterCurrency::Change(CurrencyType::Crystal, 1000); }
};
DESCRIBE(ChapterCheats, CheatExp, CheatGem);

}  // namespace game::chapter
