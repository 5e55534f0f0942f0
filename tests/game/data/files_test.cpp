/*
 * Stores game state through the account, device and preference classes, then reads it back after a
 * change of account or device, a blocked write, or content that does not fit. LogInAs switches the
 * account, and the tests look at the outcome through the storage classes or raw through
 * engine::Files. Reads of content that cannot be used are expected to give the type's default, or
 * an older good set, instead of half-read values.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/file/preferences.h"
#include "engine/file/save.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/account_file.h"
#include "game/data/files/encrypted_preferences.h"

using namespace game;

namespace {

// A fresh Wallet has 0 coins but a defaulted one has 10, so reading 10 proves that nothing usable
// was loaded and Default() ran.
struct Wallet {
  int coins = 0;
  void Default() { coins = 10; }
};
DESCRIBE(Wallet, coins);
struct Outfit {
  std::string color;
};
DESCRIBE(Outfit, color);

// The open account is closed before the login answer for the next one is fed in. The id is pasted
// into the JSON as it is, so it must not hold quotes or backslashes.
void LogInAs(const std::string& id) {
  AccountData::Close();
  AccountInfomation::SetLoginData(R"({"status":0,"data":{"id":")" + id +
                                  R"(","token":"t","wsUrls":["ws://x"],"aT":4}})");
}

TEST(AccountFiles, NeverReachAnotherAccountOrDevice) {
  engine::Game game;
  LogInAs("ada");
  EXPECT_NE(FileDataPath::GetPath<Wallet>(), QFile::GetPath("Wallet")) << "and asking changes neither";
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 10);
  QFile::SaveLocal(Wallet{25});
  // The runtime object is changed through the reference that is returned, and the second call
  // hands the same changed object to Saving.
  LocalSaving::GetFileDataRuntime<Outfit>().color = "red";
  LocalSaving::Saving(LocalSaving::GetFileDataRuntime<Outfit>());
  BrinJsonUtil::CreateFile("BPData", "{}");

  LogInAs("bob");
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 25) << "a sealed file is the device's";
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "");
  EXPECT_EQ(BrinJsonUtil::ReadFile("BPData"), "null");
  // Only ada created BPData. For bob it reads as the text "null", and WriteToFile throws instead
  // of creating it.
  EXPECT_THROW(BrinJsonUtil::WriteToFile("BPData", "{}"), std::invalid_argument);

  LogInAs("ada");
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 25);
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "red");
  EXPECT_EQ(BrinJsonUtil::ReadFile("BPData"), "{}");
  // Both paths are taken while ada is logged in, so that bob can use them below.
  const std::string outfit = FileDataPath::GetPath<Outfit>();
  const std::string file = QFile::GetPath("Wallet");
  // The raw file does not even show the field's name, so its content is not plain JSON.
  EXPECT_EQ(engine::Files::Get().Read(file)->find("coins"), std::string::npos);

  LogInAs("bob");
  EXPECT_EQ(LocalSaving::GetData<Outfit>(outfit).color, "red") << "another account's, asked for by its path";
  EXPECT_EQ(LocalSaving::GetData<Outfit>(file).color, "") << "a file of another class";
  LogInAs("ada");

  engine::LogCapture log;
  // The wallet was sealed under the earlier device id. With a new id it cannot be opened, so the
  // coins fall from 25 to the default 10 and the file is kept under another name.
  engine::Device::Get().id = "another device";
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 10);
  EXPECT_TRUE(engine::Files::Get().Exists(file + ".damaged")) << "not lost, should it come back";
  // Removing the file also drops the object in memory, otherwise the color would still be "red".
  LocalSaving::RemoveFileData<Outfit>();
  EXPECT_EQ(LocalSaving::GetFileDataRuntime<Outfit>().color, "");
}

TEST(AccountFiles, ASetIsOnTheDiskAllOrNotAtAll) {
  // The process id keeps test processes that run side by side out of each other's folders.
  const std::string phone = testing::TempDir() + "starveil-phone-" + std::to_string(getpid());
  const std::string copy = phone + "-copy";
  const auto clear = [&] { std::filesystem::remove_all(phone), std::filesystem::remove_all(copy); };
  clear();
  // Opens a second game on a copy of the folder, so only what has reached the disk counts and the
  // first game's files stay untouched.
  const auto saved = [&] {  // as a game that was killed would find it
    std::filesystem::remove_all(copy);
    std::filesystem::copy(phone, copy, std::filesystem::copy_options::recursive);
    engine::Game killed({.data = copy});
    // The wallet needs the id it was sealed under. With another one the coins would read 10 even
    // after a good save.
    engine::Device::Get().id = "phone";
    return std::tuple(QFile::LoadDataLocal<Wallet>().coins, engine::Prefs().Text("gift"),
                      BrinJsonUtil::ReadFile("Materials"), DataManager::GetDataInt("gold"));
  };
  {
    engine::Game game({.data = phone});
    const engine::LogCapture log;
    engine::Device::Get().id = "phone";
    const std::string obstacle = phone + "/" + BrinJsonUtil::GetFilePath("Materials") + ".new";
    // A folder blocks the name under which the new Materials file is first written. The inner
    // folder keeps it from being empty, so a plain remove does not clear the way.
    std::filesystem::create_directories(obstacle + "/folder");
    {
      const engine::Files::Together set;
      QFile::SaveLocal(Wallet{7});
      engine::Prefs().Set("gift", "taken");
      BrinJsonUtil::CreateFile("Materials", "[1]");
      DataManager::SendChangeDataAsync("gold", 40);
      AccountData::Now().Keep();
    }
    // One blocked file holds back the whole set: the wallet, the preference and the number still
    // read as 10, "" and 0, though nothing stood in their own way.
    EXPECT_FALSE(game.files.Finish());
    EXPECT_EQ(saved(), std::tuple(10, "", "null", 0));
    std::filesystem::remove_all(obstacle);
    // The set is still pending after the failure, so a second Finish writes it without the changes
    // being made again.
    EXPECT_TRUE(game.files.Finish());
    EXPECT_EQ(saved(), std::tuple(7, "taken", "[1]", 40));
  }
  clear();
}

TEST(EncryptedPreferences, ComeBack) {
  engine::Game game;
  const std::string sealed = MGCryptography::Encrypt("a secret");
  // The same text is sealed differently each time, so sealed texts cannot be compared to find out
  // whether their contents match.
  EXPECT_NE(sealed, MGCryptography::Encrypt("a secret"));
  EXPECT_EQ(MGCryptography::Decrypt(sealed), "a secret");
  EXPECT_FALSE(MGCryptography::Decrypt("not one of ours"));
  EXPECT_FALSE(MGCryptography::Decrypt("c2hvcnQ="));
  MGEncryptedData::ResetToEncrypt().ints["level"] = 7;
  MGEncryptedData::Save();
  const std::string stored = engine::Prefs().Text(MGEncryptedData::CRYPTO_DATA_KEY);
  // The JSON starts after the first six characters of the decrypted text.
  EXPECT_EQ(MGCryptography::Decrypt(stored)->substr(6), R"({"floats":{},"ints":{"level":7},"strings":{}})");
  // With true as the second argument, a failed Decrypt also removes the stored preferences, as the
  // next line checks.
  EXPECT_FALSE(MGCryptography::Decrypt("not one of ours", true));
  EXPECT_FALSE(engine::Prefs().Has(MGEncryptedData::CRYPTO_DATA_KEY));
  // Negative numbers come back as 0, large ones unchanged. The fallback 9 equals none of the
  // expected results, so a value that was not stored would show.
  const struct { int set, got; } cases[] = {{5, 5}, {0, 0}, {-1, 0}, {2'000'000'000, 2'000'000'000}};
  for (const auto& c : cases) {
    DecodeData::Set("FirstBuyInapp", c.set);
    EXPECT_EQ(DecodeData::Get("FirstBuyInapp", 9), c.got);
  }
  EXPECT_EQ(DecodeData::Get("never", 9), 9);
}

// Each pair has one half of the wrong shape, stored through engine::Save so that its checksum is
// right. The two halves stand or fall together: in the last two rows only the changes are wrong,
// yet userInfoData is set aside too.
TEST(Saves, WhatIsWrongUnderARightChecksumIsSetAside) {
  using engine::Json;
  const char* const wrong[][2] = {
      {R"({"Datas":{"gold":"much"}})", R"({"last":1,"changes":[]})"},
      {R"({"DataString":{"name":4}})", R"({"last":1,"changes":[]})"},
      {"[1]", R"({"last":1,"changes":[]})"},
      {"{}", R"({"last":"x","changes":[]})"},
      {"{}", R"({"last":1,"changes":[{"c":"s","d":{"gold":[]}}]})"},
  };
  for (const auto& [user, changes] : wrong) {
    engine::Game game;
    const engine::LogCapture log;
    LogInAs("ada");
    DataManager::SendChangeDataAsync("gold", 40);
    // Closing makes the later GetDataInt open the account from the files again. The 40 can then
    // only come from the ".old" set, as none of the wrong pairs holds it.
    AccountData::Close();
    // Files in memory keep no predecessor, so the good set is put there by hand.
    engine::Save save("ada", {{"userInfoData", 1}, {"LocalBehaviourCaching", 1}});
    for (const char* kind : {"userInfoData", "LocalBehaviourCaching"})
      game.files.Write(save.FileOf(kind) + ".old", *game.files.Read(save.FileOf(kind)));
    save.Store({{"userInfoData", Json::Parse(user)}, {"LocalBehaviourCaching", Json::Parse(changes)}});
    EXPECT_EQ(DataManager::GetDataInt("gold"), 40) << user << changes;
    EXPECT_TRUE(game.files.Exists(save.FileOf("userInfoData") + ".damaged"));
  }

  engine::Game game;
  const engine::LogCapture log;
  LogInAs("ada");
  AccountFiles::Write(engine::ClassOf<Wallet>(), Json::Map{{"coins", "many"}}, true);
  EXPECT_EQ(QFile::LoadDataLocal<Wallet>().coins, 10);
  LocalSaving::Saving(Outfit{"red"});
  const std::string file = engine::Save("ada", {}).FileOf("Outfit");
  Json copy = Json::Parse(*game.files.Read(file)), repainted = copy;
  repainted["data"]["color"] = "blue";
  game.files.Write("repainted.json", repainted.Write());
  EXPECT_EQ(LocalSaving::GetData<Outfit>("repainted.json").color, "") << "its checksum is wrong";
  // The data still says "red" here and only the value under "with" is spoiled, which is enough for
  // the outfit not to load.
  copy["with"] = Json::List{1};
  game.files.Write(file, copy.Write());
  EXPECT_EQ(LocalSaving::GetData<Outfit>().color, "");
  // The length 5 is needed because of the zero byte in the middle. Without it the string would end
  // after the first "{}", which is valid JSON.
  EXPECT_THROW(Json::Parse(std::string("{}\0{}", 5)), engine::JsonError);
}

}  // namespace
