// Every asset of the game holds together. All rooms are linked in, so that every class is known.
#include <gtest/gtest.h>

#include "engine/asset/check.h"
#include "engine/object/game.h"

TEST(Assets, HoldTogether) {
  engine::Game game;
  for (const std::string& mistake : engine::CheckAssets()) ADD_FAILURE() << mistake;
}
