#include "engine/draw/picture.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/social/avatars.h"
#include "game/state/social/flags.h"
#include "standin/server/messages/home.h"
#include "tests/game/online.h"

using namespace game;
using namespace game::social;

namespace {

struct Social : OnlineTest, engine::Referable {};

TEST_F(Social, AnUnlockedAvatarIsChosenOfflineAndReachesTheProfile) {
  constexpr int kFirstBossAvatar = 30;  // of level 5
  ASSERT_TRUE(GoOnline());
  GoOffline();
  Clone(*engine::TemplateRef("app/features/social"));
  for (int level = 1; level <= 5; ++level) {
    EXPECT_FALSE(AvatarManager::Choose(kFirstBossAvatar) || AvatarManager::HasUnlockNotice());
    progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  }
  EXPECT_TRUE(AvatarManager::HasUnlockNotice());
  EXPECT_EQ(AvatarManager::avaID(), kDefaultAvatar);
  EXPECT_TRUE(AvatarManager::Choose(kFirstBossAvatar));

  Restart();
  EXPECT_EQ(AvatarManager::GetAvatarCurrent().name, AvatarManager::GetAvatarDefault(kFirstBossAvatar).name);
  ASSERT_TRUE(GoOnline() && Settle());
  const auto pushed = server.Kept<standin::PublicProfile>().pushed;
  ASSERT_TRUE(pushed);
  EXPECT_EQ(pushed->a, kFirstBossAvatar);
  EXPECT_EQ(pushed->str, 5);
}

TEST_F(Social, AccountsAndUnknownIdsHaveTheirAvatar) {
  AccountInfomation::SetConnect(AccountInfomation::ConnectStatus::Google);
  EXPECT_EQ(AvatarManager::avaID(), kGoogleAvatar);
  EXPECT_EQ(AvatarManager::avatarConfs().front().idAva, kGoogleAvatar);
  const std::string plain = AvatarManager::GetAvatarDefault(kDefaultAvatar).name.Text();
  for (const auto& [id, picture] : {std::pair{0, plain}, {777, plain}, {kAppleAvatar, ""}}) {
    std::string shown = "no answer";
    AvatarManager::GetAvatarOther("ada", id,
                                  {this, [&](engine::PictureRef face) { shown = face.name.Text(); }});
    EXPECT_EQ(shown, picture);
  }
}

TEST_F(Social, CountriesHaveFlagsAndNames) {
  EXPECT_EQ(FlagManager::GetCountryNane("vn"), "Vietnam");
  EXPECT_TRUE(engine::Pictures::Has(FlagManager::GetCountryFlag("br").name));
  EXPECT_TRUE(engine::Pictures::Has(FlagManager::GetCountryFlag("").name));
  EXPECT_FALSE(FlagManager::GetCountryFlag("../ui/logo"));
  EXPECT_EQ(FlagManager::GetCountryNane("zz"), "unknown");
}

TEST_F(Social, AnUnreadableCountryIsNotSaved) {
  int ended = 0;
  const engine::Callback<> count(this, [&] { ++ended; });
  MGEncryptedData::SetString("countryIpUrl", server.Gate());  // answers, but names no country
  FlagManager::LoadCountryCode(count);
  FlagManager::LoadCountryCode(count);
  ASSERT_TRUE(TickUntil([&] { return ended > 0; }));
  EXPECT_EQ(FlagManager::GetMyContryCode(), "unknown");
  EXPECT_EQ(FlagManager::GetSaveCountryCode(), "");

  FlagManager::SaveCountryCode("de");
  FlagManager::LoadCountryCode(count);
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(FlagManager::GetMyContryName(), "Germany");
}

}  // namespace
