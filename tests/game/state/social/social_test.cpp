#include "engine/draw/picture.h"
#include "engine/file/cipher.h"
#include "engine/platform/sign_in.h"
#include "engine/value/text.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/settings.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/social/avatars.h"
#include "game/state/social/flags.h"
#include "standin/server/line.h"
#include "standin/server/messages/home.h"
#include "tests/game/online.h"

using namespace game;
using namespace game::social;

namespace {

// Also Referable, so that the fixture itself can be the owner of the callbacks the tests hand out.
struct Social : OnlineTest, engine::Referable {};

TEST_F(Social, AnUnlockedAvatarIsChosenOfflineAndReachesTheProfile) {
  constexpr int kFirstBossAvatar = 30;  // of level 5
  ASSERT_TRUE(GoOnline());
  GoOffline();
  Clone(*engine::TemplateRef("app/features/social"));
  AvatarManager::NoteNewShip(ShipIndex(3));  // not owned
  // The checks come before each level is passed, so the last of them runs with levels 1 to 4 done
  // and the avatar still locked. Only the fifth pass brings the notice.
  for (int level = 1; level <= 5; ++level) {
    EXPECT_FALSE(AvatarManager::Choose(kFirstBossAvatar) || AvatarManager::HasUnlockNotice());
    progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  }
  EXPECT_TRUE(AvatarManager::HasUnlockNotice());
  AvatarManager::ClearUnlockNotice();
  // The notice was cleared just before, so the one checked next can only come from this ship.
  AvatarManager::NoteNewShip(ShipIndex(0));
  EXPECT_TRUE(AvatarManager::HasUnlockNotice());
  EXPECT_EQ(AvatarManager::avaID(), kDefaultAvatar);
  EXPECT_TRUE(AvatarManager::Choose(kFirstBossAvatar));

  // The choice was made offline, so it has to survive the restart on the device and reach the
  // server's profile with the login that follows.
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
  EXPECT_EQ(AvatarManager::GetAvatarCurrent().name.Text(), plain) << "until the own picture has come";
  for (const auto& [id, picture] : {std::pair{0, plain}, {777, plain}, {kAppleAvatar, plain}}) {
    // This start value makes a callback that never runs fail the check. No tick lies between the
    // call and the check, so for these ids the answer must come within the call.
    std::string shown = "no answer";
    AvatarManager::GetAvatarOther("ada", id,
                                  {this, [&](engine::PictureRef face) { shown = face.name.Text(); }});
    EXPECT_EQ(shown, picture);
  }
  // The saved choice is the picture of a Google login, but the player is now a guest, so the
  // default has to be shown.
  DataManager::SetData("kpai", kGoogleAvatar);
  AccountInfomation::SetConnect(AccountInfomation::ConnectStatus::Guest);
  EXPECT_EQ(AvatarManager::GetAvatarCurrent().name.Text(), plain)
      << "the picture of another login was chosen";
}

TEST_F(Social, AGoogleAccountShowsItsGooglePicture) {
  constexpr char kPixel[] =
      "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==";
  std::string url, asked;
  // Port 0 lets the system pick a free port, which is known only once the line exists. The
  // callback therefore holds url by reference and reads it when a request comes. The path of the
  // picture is not noted, or its download would overwrite the first request, which is checked
  // below.
  standin::Line google(0, {.posted = [&](const std::string& path, const std::string&) {
                         if (path != "/face.png") asked = path;
                         return path == "/face.png" ? *engine::FromBase64(kPixel)
                                                    : R"({"photos":[{"url":")" + url + "/face.png\"}]}";
                       }});
  url = "http://127.0.0.1:" + std::to_string(google.Port());
  TheSettings().googlePeople = url + "/people/";
  bool changed = false;
  AvatarManager::changed().Add(this, [&] { changed = true; });
  Login::Get().WithGoogle();
  ASSERT_TRUE(TickUntil([&] { return changed; }));
  EXPECT_TRUE(asked.starts_with("/people/" + engine::SignIn::Get().State("Google").id + "?")) << asked;
  // The callback alone would not prove that a picture came, so the shown one must also differ from
  // the default.
  EXPECT_NE(AvatarManager::GetAvatarCurrent().name, AvatarManager::GetAvatarDefault(kDefaultAvatar).name);
}

TEST_F(Social, CountriesHaveFlagsAndNames) {
  EXPECT_EQ(FlagManager::GetCountryNane("vn"), "Vietnam");
  EXPECT_TRUE(engine::Pictures::Has(FlagManager::GetCountryFlag("br").name));
  EXPECT_TRUE(engine::Pictures::Has(FlagManager::GetCountryFlag("").name));
  // A code is not a path: one that leads out of the folder gives no picture, while an empty code
  // still gets one.
  EXPECT_FALSE(FlagManager::GetCountryFlag("../ui/logo"));
  EXPECT_EQ(FlagManager::GetCountryNane("zz"), "unknown");
}

TEST_F(Social, OnlyAReadableCountryIsSaved) {
  int ended = 0;
  const engine::Callback<> count(this, [&] { ++ended; });
  MGEncryptedData::SetString("countryIpUrl", server.Gate());  // answers, but names no country
  FlagManager::LoadCountryCode(count, true);
  FlagManager::LoadCountryCode(count);
  ASSERT_TRUE(TickUntil([&] { return ended > 0; }));
  // A failed answer ends the wait but saves nothing, so a later load asks again.
  EXPECT_FALSE(FlagManager::GetIsReady());
  EXPECT_EQ(FlagManager::GetMyContryCode(), "unknown");
  EXPECT_EQ(FlagManager::GetSaveCountryCode(), "");

  standin::Line service(0, {.posted = [](const std::string&, const std::string&) {
                          return std::string(R"({"country":"DE"})");
                        }});
  MGEncryptedData::SetString("countryIpUrl", "http://127.0.0.1:" + std::to_string(service.Port()));
  FlagManager::LoadCountryCode(count);
  // The two loads above counted once between them, so this one makes 2. The last load makes 3
  // without a tick, because the country is saved by then.
  ASSERT_TRUE(TickUntil([&] { return ended == 2; }));
  FlagManager::LoadCountryCode(count);
  EXPECT_EQ(ended, 3) << "a saved country needs no request";
  EXPECT_EQ(FlagManager::GetMyContryName(), "Germany");
}

}  // namespace
