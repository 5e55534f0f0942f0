/*
 * Keeps a status for every milestone of every chapter and pays the gift when one is claimed. The
 * table is kept as JSON in the preferences, read on first use and written back whole after a
 * change. FindStatus guards the indexes for reading and writing alike, and SetRewardStatus never
 * lowers a status. GetNoti and the search for the next milestone share FirstMilestone.
 */
#include "game/state/chapter/milestones.h"

#include "engine/file/preferences.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter::RewardChapterManager {

namespace {

constexpr const char kStatusKey[] = "MilestoneRewardStatus";
using StatusTable = std::vector<std::array<MilestoneStatus, kMilestones>>;  // by chapter index

void WriteStatuses(const StatusTable& table) {
  engine::Prefs().Set(kStatusKey, engine::ToJson(table).Write());
}

// With a row for every planet.
StatusTable ReadStatuses() {
  StatusTable table;
  const std::string kept = engine::Prefs().Text(kStatusKey);
  try {
    if (!kept.empty()) table = engine::ReadAs<StatusTable>(engine::Json::Parse(kept));
  } catch (const engine::JsonError&) {
    engine::LogWarning(std::string(kStatusKey) + " can't be read; all milestones are locked");
  }
  const size_t chapters = PlayerDataManager::Planets().chapterConfigs.size();
  // A longer table is kept as it is, so statuses beyond the current planets are not lost.
  if (table.size() >= chapters) return table;
  // Only grows here: with 3 rows kept and 5 planets, two rows of zero-valued statuses are added. A
  // text that could not be read leaves no rows, so all of them are new.
  table.resize(chapters);
  WriteStatuses(table);
  return table;
}

engine::Scoped<std::optional<StatusTable>> statuses(engine::Scope::App);

StatusTable& Statuses() {
  // Loaded on the first call, not at startup, because ReadStatuses asks PlayerDataManager for the
  // number of planets.
  if (!*statuses) *statuses = ReadStatuses();
  return **statuses;
}

int PlanetCount() { return static_cast<int>(PlayerDataManager::Planets().chapterConfigs.size()); }

MilestoneStatus* FindStatus(int chapterIndex, int milestone) {
  // Measured against the planets, not the table, which can be longer; ReadStatuses has made sure
  // that each planet has a row.
  const bool exists =
      chapterIndex >= 0 && chapterIndex < PlanetCount() && milestone >= 0 && milestone < kMilestones;
  return exists ? &Statuses()[chapterIndex][milestone] : nullptr;
}

template <class Test>
std::optional<std::pair<int, int>> FirstMilestone(Test fits) {
  // Chapters go first to last, and the milestones of one chapter are done before the next begins.
  for (int chapterIndex = 0; chapterIndex < PlanetCount(); ++chapterIndex) {
    for (int milestone = 0; milestone < kMilestones; ++milestone) {
      if (fits(GetStatus(chapterIndex, milestone))) return {{chapterIndex, milestone}};
    }
  }
  return {};
}

}  // namespace

MilestoneStatus GetStatus(int chapterIndex, int milestone) {
  const MilestoneStatus* status = FindStatus(chapterIndex, milestone);
  return status ? *status : MilestoneStatus::Locked;
}

void SetRewardStatus(int chapterIndex, int milestone, MilestoneStatus value) {
  MilestoneStatus* status = FindStatus(chapterIndex, milestone);
  // A locked milestone must become Claimable before it can be Claimed. The std::max below relies
  // on the enum rising in that order, so setting Claimable on a claimed one changes nothing.
  if (!status || (value == MilestoneStatus::Claimed && *status == MilestoneStatus::Locked)) return;
  *status = std::max(*status, value);
  WriteStatuses(Statuses());
}

void ClaimReward(int chapterIndex, int milestone) {
  // Stops a second claim, and also indexes out of range, which GetStatus reports as Locked, before
  // they are used below.
  if (GetStatus(chapterIndex, milestone) != MilestoneStatus::Claimable) return;
  const engine::Files::Together set;
  CurrencyConverter::ChangeCurrency(
      PlayerDataManager::Planets().Planet(chapterIndex).chapterRewards[milestone].giftData);
  // Comes after the payment: if that throws, the milestone is still Claimable.
  SetRewardStatus(chapterIndex, milestone, MilestoneStatus::Claimed);
}

std::pair<int, int> GetNextIndexChapterAndMilestoneCanClaim() {
  // A locked milestone is a match too. With all of them claimed the answer is chapter 0, milestone
  // 0.
  return FirstMilestone([](MilestoneStatus status) { return status != MilestoneStatus::Claimed; })
      .value_or(std::pair(0, 0));
}

bool GetNoti() {
  return FirstMilestone([](MilestoneStatus status) { return status == MilestoneStatus::Claimable; })
      .has_value();
}

}  // namespace game::chapter::RewardChapterManager
