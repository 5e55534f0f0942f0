// The quests on the fleet's home: their reads, their badge, and what their button waits for.
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/quests.h"

namespace game::liveops {
namespace {

// Both are needed, because a mode's lists are empty before its first reply.
bool AreQuestsKnown() { return DailyQuestManager::Get().Ready1 && DailyQuestManager::Get().Ready2; }
bool IsQuestWindowReady() { return AreQuestsKnown() && AchievementManager::ReadyToGetData(); }

void SetNotiQuestAndAchievement() {
  const DailyQuestManager& quests = DailyQuestManager::Get();
  home::SetBadge(home::Entry::Quests, quests.GetNoti(DailyQuest::Daily) ||
                                          quests.GetNoti(DailyQuest::Weekly) ||
                                          AchievementManager::GetNoti());
}

engine::Routine KeepQuestBadge(engine::Component& visit) {
  co_await engine::Until(&IsQuestWindowReady);
  // The events may have been raised during the wait, so the badge is set once by hand before
  // listening.
  SetNotiQuestAndAchievement();
  DailyQuestManager::Get().UpdateDaily.Add(&visit, &SetNotiQuestAndAchievement);
  DailyQuestManager::Get().UpdateWeekly.Add(&visit, &SetNotiQuestAndAchievement);
  AchievementManager::UpdateAchievements().Add(&visit, &SetNotiQuestAndAchievement);
}

// Where the first read fails, the window waits for the next one itself, and says why.
engine::Routine AwaitQuestWindow(engine::Pledge ready) {
  // The read has to start before the wait below, which ends at once when nothing is on its way.
  if (!AreQuestsKnown()) DailyQuestManager::Read();
  // Ends on failure too, when no request is left, so that the button does not wait forever.
  co_await WaitFor([] {
    return IsQuestWindowReady() ||
           !AreOnTheirWay<protocol::GetDailyQuest, protocol::GetWeeklyQuest, protocol::ReadAchievement>();
  });
  ready.End(true);
}

const home::AtMoment keepQuestBadge(home::Moment::Opened,
                                    [](home::Hub& hub) { hub.Owner().Run(KeepQuestBadge(hub.Owner())); });
const home::AtMoment readQuests(home::Moment::Quests, [](home::Hub&) { DailyQuestManager::Read(); });
// One flag is enough, since AreQuestsKnown needs both; the next visit then waits for a new daily
// reply.
const home::AtMoment dropQuests(home::Moment::Left,
                                [](home::Hub&) { DailyQuestManager::Get().Ready1 = false; });

const home::Prepares questWindow(home::Need::Quests, [] {
  engine::Pledge ready;
  // Taken before the pledge is moved into the routine, as it can't be asked for its outcome
  // afterwards.
  const engine::Outcome outcome = ready.Get();
  home::Hub::Now()->Owner().Run(AwaitQuestWindow(std::move(ready)));
  return outcome;
});

}  // namespace
}  // namespace game::liveops
