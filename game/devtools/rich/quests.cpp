// The rich account's quests and newbie event, where no server tells them: some open, claimable and claimed.
#include "game/devtools/rich/rich_account.h"
#include "game/net/login/login.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"

namespace game::liveops {
namespace {

const RichShare questsUnderWay([] {
  if (Login::Get().IsOnline()) return;
  DailyQuestManager::Get().GetData({.p = 50,
                                    .q = {2, 2, 0, 1, 0, 2, 0, 2, 0, 2, 0, 0, 0, 0, 1, 0},
                                    .r = {2, 1, 0, 0, 0},
                                    .c = {1, 1, 0, 1, 2, 1, 0, 1, 0, 1, 0, 0, 0, 640, 3, 0}});
  DailyQuestManager::Get().GetWeeklyData(
      {.p = 20, .q = {2, 0, 1, 0, 0, 0}, .r = {1, 0, 0, 0, 0}, .c = {2, 11250, 30, 8, 3, 14}});

  protocol::NewbieData newbie{.p = 410, .r = {{100, 2}, {200, 2}, {300, 1}}, .d = 2};
  // Days count from 0 and newbie.d is included, so d = 2 fills three days.
  for (int day = 0; day <= newbie.d; ++day) {
    auto& quests = newbie.q.emplace_back();
    // A day ends at the first index for which NewbieQuestAt finds nothing, so days may differ in
    // length.
    for (int index = 0; protocol::NewbieQuestAt(day, index); ++index) {
      // The status runs 1, 2, 0 along the day. Quests with status 0 have come as far as their
      // index, so index 2 stands at 2 of 12 and index 5 at 5 of 12; the others stand at their
      // target.
      const int status = (index + 1) % 3, target = index == 0 ? 1 : 12;
      quests.push_back({.p = 25, .c = status == 0 ? index : target, .s = status, .m = target, .g = 5});
    }
  }
  NewbieEventManager::Get().SetupData(newbie);
  NewbieEventManager::Get().SetupNoti({.q = {1, 2}, .r = {2}, .d = newbie.d, .e = 5 * 86'400 + 7'200});
});

}  // namespace
}  // namespace game::liveops
