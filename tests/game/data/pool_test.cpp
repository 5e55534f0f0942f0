/*
 * Makes scene objects from asset templates, through a pool found by its key or directly under a
 * parent, at once or some frames later. Every test opens a game on the folder of test assets and
 * calls Run to let pending loads end before it checks them. A template that cannot be read gives
 * null and a logged error.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/value/log.h"
#include "game/data/assets/addressable_pool.h"
#include "game/data/assets/loading.h"
#include "game/data/assets/release.h"

using namespace game;

namespace {

TEST(AddressablePool, HandsOutByKeyAndTakesBack) {
  engine::Game game({.assets = "tests/game/data/assets"});
  KtAddressablePool& pool = *KtAddressablePool::Instance();
  const engine::TemplateRef spark("spark");
  pool.LinkAssetRef("b_ship_1", spark, 3);
  EXPECT_FALSE(pool.HavePool("b_ship_1")) << "it loads while the game goes on";
  // This take does not wait for the load begun by LinkAssetRef but finishes one itself, so two
  // loads for the same key meet.
  engine::SceneObject* first = pool.GetPrefabSync("b_ship_1");
  ASSERT_TRUE(first && first->Awake());
  game.Run(30);
  EXPECT_NE(pool.GetPrefabSync("b_ship_1"), first);
  EXPECT_EQ(engine::PoolOf(*spark).Count(), 10) << "the load that came second made nothing";
  // The second spark was taken after the first 30 frames, so 31 more are needed until both are
  // back and all 10 are free.
  game.Run(31);  // half a second of life
  EXPECT_EQ(engine::PoolOf(*spark).Free(), 10);
  engine::LogCapture log;
  EXPECT_EQ(pool.GetPrefabSync("unknown"), nullptr);
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
}

TEST(AddressablePool, AnUnreadableTemplateMakesNoPoolAndEveryTakeEnds) {
  engine::Game game({.assets = "tests/game/data/assets"});
  engine::LogCapture log;
  KtAddressablePool& pool = *KtAddressablePool::Instance();
  pool.LinkAssetRef("broken", engine::TemplateRef("unreadable"), 3);
  EXPECT_EQ(pool.GetPrefabSync("broken"), nullptr);
  int refusals = 0;
  // Adds 1 for each call that brings null, so a sum of 1 means that the refusal arrived, and
  // arrived once.
  pool.GetPrefabAsync("broken", {&game, [&](engine::SceneObject* made) { refusals += !made; }});
  game.Run(30);
  EXPECT_EQ(refusals, 1);
  EXPECT_FALSE(pool.HavePool("broken"));
  EXPECT_TRUE(log.Has("Error when load asset direct by WaitForCompletion!"));
}

TEST(AddressableUtils, InstantiatesWithoutACallbackButNotUnderALostParent) {
  using AddressableUtils::InstantiateAssetByReference;
  engine::Game game({.assets = "tests/game/data/assets"});
  SceneObject &parent = engine::MakeObject("parent"), &lost = engine::MakeObject("lost");
  const KtPushToPool* atOnce = InstantiateAssetByReference<KtPushToPool>("spark", &parent, true);
  ASSERT_TRUE(atOnce);
  EXPECT_EQ(atOnce->object->Parent(), &parent);
  // With false the object comes in a later frame, so null here is no failure.
  EXPECT_EQ(InstantiateAssetByReference("spark", &parent, false), nullptr);
  InstantiateAssetByReference("spark", &lost, false);
  // The parent goes before the load ends. Two objects in all, both under the other parent, prove
  // that none was left loose.
  Destroy(lost);
  game.Run(10);
  EXPECT_EQ(parent.Children().size(), 2u);
  EXPECT_EQ(engine::Objects().FindAll<KtPushToPool>().size(), 2u);

  engine::LogCapture log;
  EXPECT_EQ(InstantiateAssetByReference("unreadable", &parent, true), nullptr);
  EXPECT_TRUE(log.Has("Error when instantiate unreadable!"));
}

}  // namespace
