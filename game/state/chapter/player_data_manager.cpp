/*
 * Loads the chapter mode's profile, answers questions about it and saves its changes. Created
 * reads the save and the level table, gathers the milestone times, and then runs the functions
 * that LoadDataDoneCallback objects have registered. Setters for passes, times and trials only
 * move forward, so reporting an old result again does no harm.
 */
#include "game/state/chapter/player_data_manager.h"

#include "engine/asset/config.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/chapter_currency.h"

namespace game::chapter {

DESCRIBE(ArenaModeData, diff, status);
DESCRIBE(PlayerData, characterID, characterName, totalExp, chapterIndexSelect, chapterPass, chapterTold,
         levelRewared, timeLongest, arenaChapterIndexSelected, arenaDifficultIndexSelected, arenaModes);
DESCRIBE(PlayerDataManager);

// The list is built on first use, because static objects in other source files may register before
// the statics of this one are initialized.
static std::vector<void (*)()>& WaitingForProfile() {
  static std::vector<void (*)()> all;
  return all;
}
LoadDataDoneCallback::LoadDataDoneCallback(void (*begin)()) { WaitingForProfile().push_back(begin); }

void PlayerDataManager::Created() {
  TSingleton::Created();
  ChapterCurrency::Create();
  playerData = QFile::LoadDataLocal<PlayerData>();
  chapterPlayerConfigSO = engine::Config<ChapterPlayerConfigSO>();
  chapterPlayerConfigSO.Create();
  for (const ChapterConfig& planet : Planets().chapterConfigs) {
    MilestoneTimes& times = planetTimeRequired.emplace_back();
    std::ranges::transform(planet.chapterRewards, times.begin(), &ChapterReward::time);
  }
  // Comes last, so that these functions find the profile, level table and milestone times filled.
  for (const auto begin : WaitingForProfile()) begin();
}

const ChapterPlanetConfigSO& PlayerDataManager::Planets() { return engine::Config<ChapterPlanetConfigSO>(); }

void PlayerDataManager::Save() const { QFile::SaveLocal(playerData); }

void PlayerDataManager::UpdateLevelRewarded() {
  playerData.levelRewared = GetLevelAndExp().level;
  Save();
}

void PlayerDataManager::AddExp(int exp) {
  playerData.totalExp += exp;
  Save();
}

PlayerDataManager::Profile PlayerDataManager::GetProfile(int index) const {
  const std::vector<AvatarSO>& avatars = chapterPlayerConfigSO.avatarSOs;
  // An index outside the list falls back to the first avatar.
  const AvatarSO& avatar = avatars.at(index >= 0 && index < std::ssize(avatars) ? index : 0);
  return {avatar.sprAva, playerData.characterName, playerData.totalExp};
}

void PlayerDataManager::SetChapterPass(int chapter) {
  // Passing a chapter again must stop here, or its trials would lose their statuses.
  if (chapter <= playerData.chapterPass) return;
  playerData.chapterPass = chapter;
  // Trials are stored by index: passing chapter 3 fills entry 2, with the first trial open and the
  // other two locked by default. The longest time restarts, since it now belongs to the next
  // chapter.
  playerData.arenaModes[chapter - 1] = {{0, ArenaStatus::Open}, {1}, {2}};
  playerData.timeLongest = 0;
  Save();
}

bool PlayerDataManager::IsPassUntold() const { return playerData.chapterTold < playerData.chapterPass; }

void PlayerDataManager::MarkPassTold() {
  playerData.chapterTold = playerData.chapterPass;
  Save();
}

void PlayerDataManager::SetChapterLongest(int chapter, int time) {
  if (chapter <= playerData.chapterPass || time <= playerData.timeLongest) return;
  playerData.timeLongest = time;
  Save();
}

void PlayerDataManager::SetChapterIndexSelect(int chapterIndex) {
  playerData.chapterIndexSelect = chapterIndex;
  Save();
}

ArenaModeData PlayerDataManager::GetArenaMode(int chapterIndex, int diffIndex) const {
  const std::vector<ArenaModeData>* trials = playerData.arenaModes.Find(chapterIndex);
  const bool isStored = trials && diffIndex >= 0 && diffIndex < std::ssize(*trials);
  // A chapter that is not passed has no entry, so its trials read as Locked, and nothing is
  // stored.
  return isStored ? (*trials)[diffIndex] : ArenaModeData{diffIndex};
}

void PlayerDataManager::SetArenaModeStatus(int chapterIndex, int diffIndex, ArenaStatus status) {
  std::vector<ArenaModeData>* trials = playerData.arenaModes.Find(chapterIndex);
  if (!trials) return;
  for (ArenaModeData& trial : *trials) {
    // std::max relies on the order of ArenaStatus, from Locked up to Claimed. Clearing trial 0
    // lifts trial 1 from Locked to Open, but leaves it alone if it is already Cleared.
    if (trial.diff == diffIndex) trial.status = std::max(trial.status, status);
    if (trial.diff == diffIndex + 1 && status == ArenaStatus::Cleared)
      trial.status = std::max(trial.status, ArenaStatus::Open);
  }
  Save();
}

void PlayerDataManager::SetChapterArenaPlay(int chapterIndex, int diffIndex) {
  playerData.arenaChapterIndexSelected = chapterIndex;
  playerData.arenaDifficultIndexSelected = diffIndex;
}

}  // namespace game::chapter
