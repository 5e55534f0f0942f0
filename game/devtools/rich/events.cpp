// Without a server the rich account still finds its events half done. A read replaces all of it.
#include "game/devtools/rich/rich_account.h"
#include "game/net/login/login.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"

namespace game::liveops {
namespace {

const RichShare halfDoneEvents([] {
  if (Login::Get().IsOnline()) return;
  // Five days in seconds, 432'000. EventPurchaseManager gets the same span times 1000,
  // 432'000'000, which still fits an int.
  constexpr int kLeft = 5 * 86'400;
  const std::vector<int> begun{2, 2, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0};
  EventPurchaseManager::Get().Setup({.r = begun, .c = 25, .e = kLeft * 1000});
  EventSpendGemManager::Get().Setup({{{2, 100}, {1, 300}, {0, 1000}, {0, 2500}, {0, 5000}}, 640, kLeft});
  EventMainStageManager::Get().Setup({.c = 22, .r1 = {1, 1, 1, 1}});
  EventUserLevelManager::Get().Setup({.c = 14, .r0 = begun, .r1 = begun, .p1 = true, .r2 = {1, 1, 1, 1}});

  protocol::HalloweenData season{.p = 260, .fr = begun, .d = 3, .e = kLeft};
  // The second value grows by 2 and stops at the fourth, 20, which it reaches at i = 10. Up to i =
  // 9, with 18 of 20, the third stays 0; from there it is 1, 2 and 1 for i = 10, 11 and 12.
  for (int i = 0; i < 13; ++i) season.q.push_back({80, std::min(20, 2 * i), i < 10 ? 0 : 1 + i % 2, 20});
  season.ex = {{1800, 1, 1}, {600, 1, 1}, {240, 3, 3}, {80, 0, 5}, {100, 2, 3}, {60, 10, 10}};
  HalloweenEventManager::Get().Setup(season);
});

}  // namespace
}  // namespace game::liveops
