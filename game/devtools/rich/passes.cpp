// Without a server, the rich account is well into its battle pass and achievements, and has mail.
#include "game/core/time/time_texts.h"
#include "game/devtools/rich/rich_account.h"
#include "game/net/login/login.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/mail/mail_manager.h"

namespace game::liveops {
namespace {

const RichShare passesAndMail([] {
  if (Login::Get().IsOnline()) return;
  BattlePassManager::LoginSetup({.e = 12,
                                 .p = 1800,
                                 .l = 5,
                                 .b = {2, 3},
                                 .f = {1, 2, 3, 4},
                                 .a = true,
                                 .n = "pass-name-1",
                                 .i = 1,
                                 .w = true});

  // The list is loaded twice: GetAchievementCurrentRequiredValue is given just an index, so the
  // milestones in cm have to be in the manager before the required values can be asked for.
  protocol::AchievementRespArr achievements;
  for (int index = 0; index < AchievementManager::kTotalAchievement; ++index)
    achievements.arr.push_back({.cm = index % 7, .i = index});
  AchievementManager::LoadAll(achievements);
  for (protocol::AchievementRespData& one : achievements.arr) {
    // s is 2 where cm equals kMilestones; otherwise it is 1 for an index that 11 divides, such as
    // 22, and 0 for the rest.
    one.s = one.cm == AchievementManager::kMilestones ? 2 : one.i % 11 == 0;
    // A non-zero s gets the full value, 0 gets two thirds: of 300, 600 / 3 = 200. The
    // multiplication has to come first, since 2 / 3 in integers is 0.
    one.c = AchievementManager::GetAchievementCurrentRequiredValue(one.i, false) * (one.s ? 3 : 2) / 3;
  }
  AchievementManager::LoadAll(achievements);

  // Three hours ago in milliseconds, as text; both mails share it.
  const std::string sent = std::to_string(TimeExtension::GetUnixTimeCurrent() - 3 * 3'600'000);
  MailManager::Setup(
      {{{.id = "1", .t = "Hangar\nRepairs are done", .m = "She flies again.", .st = sent, .ir = true},
        {.id = "2", .t = "Fleet Command\nSupplies", .m = "Use them well.", .st = sent, .g = {{"Gem", 50}}}}});
});

}  // namespace
}  // namespace game::liveops
