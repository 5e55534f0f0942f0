#include <gtest/gtest.h>

#include "engine/value/log.h"
#include "standin/server/stand_in.h"
#include "tests/game/net/player.h"

using namespace game;
using standin::StandIn;

namespace {

using DataManager::GetDataInt;

double OnServer(StandIn& server, const std::string& key, const std::string& id = "100001") {
  double value = 0;
  server.With([&](standin::Accounts& accounts) {
    const engine::Json* found = accounts.Find(id)->numbers.Find(key);
    value = found ? found->Number() : 0;
  });
  return value;
}

TEST(Session, WhatWasEarnedOfflineArrives) {
  const Folder device("device");
  StandIn server({});
  {
    Player player(device.path, "");
    DataManager::SendChangeDataAsync("gold", 50);
    DataManager::SendChangeDataAsync("gold", -20);
    DataManager::SendChangeGemAsync(7, ConsumeGemPos::ADS_DAILY_REWARD);
    DataManager::SendSetDataStringAsync("tlce", "20260105120000");
    EXPECT_EQ(AccountData::Now().changes.All().size(), 3u) << "later changes join the first";
  }
  Player player(device.path, server.Gate(), 1);
  EXPECT_EQ(GetDataInt("gold"), 30);
  DataManager::SendChangeDataAsync("gold", 1);
  ASSERT_TRUE(player.GoOnline());
  EXPECT_EQ(GetDataInt("gold"), 31);
  EXPECT_EQ(GetDataInt("crystal"), 7);
  EXPECT_EQ(GetDataInt("energy"), 100) << "what the server gives to new players";
  EXPECT_TRUE(AccountData::Now().applied);
  EXPECT_TRUE(AccountData::Now().changes.Empty());
  EXPECT_EQ(OnServer(server, "gold"), 31);
  DataManager::SendChangeDataAsync("gold", 4);
  EXPECT_EQ(GetDataInt("gold"), 35) << "at once";
  EXPECT_TRUE(player.Settled());
  EXPECT_EQ(OnServer(server, "gold"), 35);
}

}  // namespace
