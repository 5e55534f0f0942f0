/*
 * Derives the campaign's standing from the account's stored results and records new ones. Nearly
 * every question, from MaxLevel to StarTotal, walks the results afresh through
 * FindMaxLevelAndStarTotal, so ask once and keep the answer inside a loop. A win goes through
 * SetPassLevelData, which stores the stars, refreshes the standing and only then raises events.
 * Pretended levels lie over the walk's result and vanish at the next refresh.
 */
#include "game/state/progress/level_data_runtime.h"

#include "game/app/hub.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/core/constants.h"
#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"
#include "game/net/session/orders.h"
#include "game/state/progress/pretended_progress.h"

namespace game::progress {

namespace {

constexpr int kMostStars = 3;

std::string LevelKey(int level) { return "pL" + std::to_string(level); }
// Tells a level without a number from one stored as 0, which GetPassedLevel can't; the walk and
// the first-pass rule depend on it.
bool HasResult(int level) { return AccountData::Now().numbers.Find(LevelKey(level)) != nullptr; }

// A local static, because StarSource objects in other files may register before this file's own
// globals exist.
std::vector<int (*)()>& StarSources() {
  static std::vector<int (*)()> all;
  return all;
}

struct PassEvents {
  engine::Event<int> firstTime, normal;
};
engine::Scoped<PassEvents> passEvents(engine::Scope::App);
engine::Scoped<LevelDataRuntime::LastPassDataStr> lastPass(engine::Scope::Account);
engine::Scoped<std::array<std::optional<int>, kMostStars>> pretendedNext(engine::Scope::Account);
engine::Scoped<bool> hasNewWorld(engine::Scope::Account);

const AfterLogin refreshCampaign(LoginRead::Others, &LevelDataRuntime::RefreshMaxLevelAndStarTotal);

}  // namespace

// Refreshes the campaign when an account is opened, also offline.
class CampaignKeeper : public engine::Component, public AccountFeature {
 public:
  // A first login may take long, and menus ask at once whether the fleet has a home.
  void Created() override { CampaignProgress::Get().passed = LevelDataRuntime::GetLevelPassNormal(); }
  void Init() override { LevelDataRuntime::RefreshMaxLevelAndStarTotal(); }
  void UserLogOutEvent() override { LevelDataRuntime::LastPastData() = {}; }
};
DESCRIBE(CampaignKeeper);

void PretendMaxLevel(TrialModePlay mode, int nextLevel) {
  // Replaces the walk's answer for this difficulty only; the stars and the other two stay as they
  // were earned.
  pretendedNext->at(static_cast<int>(mode)) = nextLevel;
}

StarSource::StarSource(int (*count)()) { StarSources().push_back(count); }

namespace LevelDataRuntime {

engine::Event<int>& eventPassLevelFirstTime() { return passEvents->firstTime; }
engine::Event<int>& OnPassNormalLevelEvent() { return passEvents->normal; }
LastPassDataStr& LastPastData() { return *lastPass; }
bool& HasReachedNewWorld() { return *hasNewWorld; }

int GetPassedLevel(int level) { return std::clamp(DataManager::GetDataInt(LevelKey(level)), 0, kMostStars); }

// With pL1 = 3, no pL2, pL3 = 2 and pL4 = 0 the walk skips 2 and ends at 4: 5 stars, nextNormal 4,
// nextHard 4, nextCrazy 2. The hard and crazy values follow the highest such level, even if lower
// ones have fewer stars.
Standing FindMaxLevelAndStarTotal() {
  Standing standing;
  for (int level = 1; level <= KtCommonDatas::MAX_LEVEL_CLAIM; ++level) {
    if (!HasResult(level)) continue;
    const int stars = GetPassedLevel(level);
    if (stars == 0) break;
    standing.stars += stars;
    standing.nextNormal = level + 1;
    if (stars >= 2) standing.nextHard = level + 1;
    if (stars >= 3) standing.nextCrazy = level + 1;
  }
  const auto& [normal, hard, crazy] = *pretendedNext;
  return {normal.value_or(standing.nextNormal), hard.value_or(standing.nextHard),
          crazy.value_or(standing.nextCrazy), standing.stars};
}

// Pretended levels are dropped first; otherwise GetLevelPassNormal would count them, and passes
// would be stored for levels that were only pretended. In the walk's example `passed` is 3, and
// pL2 is stored as 1.
void RefreshMaxLevelAndStarTotal() {
  *pretendedNext = {};
  const int passed = GetLevelPassNormal();
  CampaignProgress::Get().passed = passed;
  Numbers skipped;
  for (int level = 1; level <= passed; ++level) {
    if (!HasResult(level)) skipped[LevelKey(level)] = 1;
  }
  if (!skipped.Empty()) DataManager::SendSetDataAsync(skipped);
}

// Gives the next level to play on this difficulty, one above the highest passed, and 1 if there is
// none.
int MaxLevel(TrialModePlay mode) {
  if (mode == TrialModePlay::NORMAL) return MaxLevelNormal();
  return mode == TrialModePlay::HARD ? MaxLevelHard() : MaxLevelCrazy();
}

int GetLevelPassNormal() { return std::clamp(MaxLevelNormal() - 1, 0, KtCommonDatas::MAX_LEVEL_CLAIM + 1); }

int StarTotal() {
  int stars = StarCampaign();
  for (const auto count : StarSources()) stars += count();
  return stars;
}

void SynchronizedLevelProcessData(const std::string& key, int star) {
  DataManager::SendSetDataAsync(key, star);
  RefreshMaxLevelAndStarTotal();
}

void SetPassLevelData(int level, TrialModePlay mode) {
  // Must be read before the result is stored. A first win on HARD stores 1, a second win on HARD
  // 2, and a NORMAL win after that changes nothing.
  const bool isFirst = !HasResult(level);
  if (isFirst) mode = TrialModePlay::NORMAL;
  const int stars = static_cast<int>(mode) + 1;
  if (stars <= GetPassedLevel(level)) return;

  SynchronizedLevelProcessData(LevelKey(level), stars);
  if (isFirst) {
    // Set before the event, so its listeners already find the level and the new world.
    LastPastData() = {level};
    if (level % kLevelsInWorld == 0) HasReachedNewWorld() = true;
    eventPassLevelFirstTime().Raise(level);
  } else if (mode == TrialModePlay::NORMAL) {
    // Reached only if the level had a number of 0, since 1 star is not more than any other stored
    // result.
    OnPassNormalLevelEvent().Raise(level);
  }
  deeds::Raise(deeds::CampaignStarWon{.level = level, .stars = stars});
}

void SetPassToLevel(int toLevel) {
  Numbers raised;
  // Stars of 0, 1 and 3 become 1, 2 and 3; a level without a result counts as 0.
  for (int level = 1; level <= std::min(toLevel, KtCommonDatas::MAX_LEVEL_CLAIM); ++level)
    raised[LevelKey(level)] = std::min(GetPassedLevel(level) + 1, kMostStars);
  const auto goHome = [](const Numbers&) {
    RefreshMaxLevelAndStarTotal();
    WaitScene::Instance()->LoadScene(SceneName::Home);
  };
  DataManager::SendSetDataSync(raised, {&AccountData::Now(), goHome}, {}, "set pass all level");
}

}  // namespace LevelDataRuntime
}  // namespace game::progress
