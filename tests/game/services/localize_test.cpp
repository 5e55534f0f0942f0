/*
 * Checks that a chosen language is stored and restored at the start, and that labels on the screen
 * follow a change. ChangeLanguage works on Texts and Prefs, which StartServices reads again.
 */
#include "game/core/constants.h"
#include "game/services/texts/localize_manager.h"
#include "tests/game/services/services_fixture.h"

namespace game::services {
namespace {

TEST_F(ServicesTest, TheChosenLanguageIsKeptAsItsNumberAndAFailedChangeChangesNothing) {
  EXPECT_EQ(OfferedLanguages(), engine::AllValues<LanguageSetting>());
  EXPECT_TRUE(LocalizeManager::ChangeLanguage(LanguageSetting::Vietnamese));
  const engine::LogCapture log;
  // 99 is no language: the call returns false and the stored number stays 2, Vietnamese.
  EXPECT_FALSE(LocalizeManager::ChangeLanguage(static_cast<LanguageSetting>(99)));
  EXPECT_EQ(engine::Prefs().Int("language"), 2);

  engine::Texts::Get().SetLanguage("en");  // as at the next start
  StartServices(0);
  EXPECT_EQ(LocalizeManager::lang(), LanguageSetting::Vietnamese);
  EXPECT_EQ(Const::CONGRATULATION, "Chúc mừng!");
}

TEST_F(ServicesTest, ALabelFollowsTheLanguageWithItsLatestKey) {
  const auto model = engine::Templates::Get().Build("label", engine::Json::Parse(R"({"Frame": {}, "Label": {},
      "LocalizeTextLabelWithParams": {"skey": "run-survival-time", "values": ["12:34"]}})"));
  engine::Label& label = *Clone(*model).Get<engine::Label>();
  EXPECT_EQ(label.Words(), engine::Texts::Of("run-survival-time", "12:34"));
  EXPECT_EQ(ChapterLocalize::TextLocalize(label, "no such key"), "No define.");
  // The label must forget the template's key and its value, so the German text belongs to this
  // key.
  ChapterLocalize::TextLocalize(label, "services-ad");
  LocalizeManager::ChangeLanguage(LanguageSetting::Germany);
  EXPECT_EQ(label.Words(), "Werbung");
}

}  // namespace
}  // namespace game::services
