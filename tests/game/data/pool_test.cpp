#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/value/log.h"
#include "game/data/assets/addressable_pool.h"
#include "game/data/assets/release.h"

using namespace game;

namespace {

TEST(AddressablePool, HandsOutByKeyAndTakesBack) {
  engine::Game game({.assets = "tests/game/data/assets"});
  KtAddressablePool& pool = *KtAddressablePool::Instance();
  const engine::TemplateRef spark("spark");
  pool.LinkAssetRef("b_ship_1", spark, 3);
  EXPECT_FALSE(pool.HavePool("b_ship_1")) << "it loads while the game goes on";
  engine::SceneObject* first = pool.GetPrefabSync("b_ship_1");
  ASSERT_TRUE(first && first->Awake());
  game.Run(30);
  EXPECT_NE(pool.GetPrefabSync("b_ship_1"), first);
  EXPECT_EQ(engine::PoolOf(*spark).Count(), 10) << "the load that came second made nothing";
  game.Run(31);  // half a second of life
  EXPECT_EQ(engine::PoolOf(*spark).Free(), 10);
  engine::LogCapture log;
  EXPECT_EQ(pool.GetPrefabSync("unknown"), nullptr);
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
}

}  // namespace
