// The hangar's inventory costs what is seen of it, however many items the player has.
#include "bench/bench.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "game/app/kept.h"
#include "game/app/loading.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/upgrade_scene_manager.h"

using namespace engine;
using namespace game;
using namespace game::ships;

// A tick of scrolling 500 items against one of scrolling 20, at the speed of a fast flick.
BENCH(ScrollingTheInventory, 1.5) {
  Game game;
  game.Add<Screen>();
  PrepareApp(game);
  game.Load("Empty");
  std::vector<ItemData> items(500);
  std::ranges::generate(items, &ItemData::Random);
  UpgradeSceneManager::Get().Tab = Tab::Inventory;
  game.Load("Upgrade");
  game.Run(120);

  InventoryUI& inventory = *InventoryUI::Instance();
  ScrollView& view = *inventory.contentInventory->cells->Get<ScrollView>();
  float step = 40;
  const auto scroll = [&] {
    const float next = view.Scrolled().y + step;
    if (next < 0 || next > view.Furthest().y) step = -step;
    view.ScrollTo({0, next}, true);
    game.Tick();
  };
  // Filling the inventory is not part of what is timed.
  const auto timeWith = [&](int count) {
    InventoryRuntimeManager::SetAllItems({items.begin(), items.begin() + count});
    if (inventory.contentInventory->Count() != count)
      throw std::logic_error("The grid does not list the items");
    view.ScrollTo(view.Furthest() / 2, true);
    game.Run(30);
    return bench::TimeOf(scroll, 0.05);
  };
  bench::Times best;
  for (int round = 0; round < 8; ++round) {
    best.measured = std::min(best.measured, timeWith(500));
    best.reference = std::min(best.reference, timeWith(20));
  }
  return best.Ratio();
}
