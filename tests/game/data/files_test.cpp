#include <gtest/gtest.h>

#include "engine/file/save.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/files/account_file.h"
#include "game/data/files/encrypted_preferences.h"

using namespace game;

namespace {

struct Wallet {
  int coins = 0;
  void Default() { coins = 10; }
};
DESCRIBE(Wallet, coins);
struct Outfit {
  std::string color;
};
DESCRIBE(Outfit, color);

void LogInAs(const std::string& id) {
  AccountData::Close();
  AccountInfomation::SetLoginData(R"({"status":0,"data":{"id":")" + id +
                                  R"(","token":"t","wsUrls":["ws://x"],"aT":4}})");
}

TEST(AccountFiles, NeverReachAnotherAccountOrDevice) {
  engine::Game game;
  LogInAs("ada");
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 10);
  QFile::SaveLocal(Wallet{25});
  LocalSaving::GetFileDataRuntime<Outfit>().color = "red";
  LocalSaving::Saving(LocalSaving::GetFileDataRuntime<Outfit>());
  BrinJsonUtil::CreateFile("BPData", "{}");

  LogInAs("bob");
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 25) << "a sealed file is the device's";
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "");
  EXPECT_EQ(BrinJsonUtil::ReadFile("BPData"), "null");
  EXPECT_THROW(BrinJsonUtil::WriteToFile("BPData", "{}"), std::invalid_argument);

  LogInAs("ada");
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 25);
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "red");
  EXPECT_EQ(BrinJsonUtil::ReadFile("BPData"), "{}");
  const std::string file = engine::Save("", {{"Wallet", 1}}).FileOf("Wallet");
  EXPECT_EQ(engine::Files::Get().Read(file)->find("coins"), std::string::npos);

  engine::LogCapture log;
  engine::Device::Get().id = "another device";
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 10);
  EXPECT_TRUE(engine::Files::Get().Exists(file + ".foreign")) << "not lost, should it come back";
  LocalSaving::RemoveFileData<Outfit>();
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "");
}

TEST(EncryptedPreferences, ComeBack) {
  engine::Game game;
  const std::string sealed = MGCryptography::Encrypt("a secret");
  EXPECT_NE(sealed, MGCryptography::Encrypt("a secret"));
  EXPECT_EQ(MGCryptography::Decrypt(sealed), "a secret");
  EXPECT_FALSE(MGCryptography::Decrypt("not one of ours"));
  EXPECT_FALSE(MGCryptography::Decrypt("c2hvcnQ="));
  const struct { int set, got; } cases[] = {{5, 5}, {0, 0}, {-1, 0}, {2'000'000'000, 2'000'000'000}};
  for (const auto& c : cases) {
    DecodeData::Set("FirstBuyInapp", c.set);
    EXPECT_EQ(DecodeData::Get("FirstBuyInapp", 9), c.got);
  }
  EXPECT_EQ(DecodeData::Get("never", 9), 9);
}

}  // namespace
