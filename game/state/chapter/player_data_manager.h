// The chapter mode's profile: adventure experience, the chapters that are passed, and their trials. Like the
// wallet it belongs to the device, and every change is saved at once.
//
//   const auto [level, exp] = PlayerDataManager::Instance()->GetLevelAndExp();
//
// A `chapter` counts from 1, a `chapterIndex` from 0.
#pragma once

#include "game/core/singletons.h"
#include "game/state/chapter/chapter_config.h"

namespace game::chapter {

enum class ArenaStatus { Locked, Open, Cleared, Claimed };
ENUM_NAMES(ArenaStatus, Locked, Open, Cleared, Claimed);

// One trial of a chapter.
struct ArenaModeData {
  int diff = 0;  // 0 Survival, 1 Conquer, 2 Apex
  ArenaStatus status = ArenaStatus::Locked;
};

struct PlayerData {
  int characterID = 0;
  std::string characterName = "Surfero";
  int totalExp = 0;
  int chapterIndexSelect = 0;
  int chapterPass = 0;   // the highest chapter that is passed
  int chapterTold = 0;   // the last one whose passing the home has told of
  int levelRewared = 1;  // the last level whose reward was granted
  int timeLongest = 0;   // seconds survived in the chapter after `chapterPass`
  int arenaChapterIndexSelected = 0, arenaDifficultIndexSelected = 0;  // the trial that is played
  engine::OrderedMap<int, std::vector<ArenaModeData>> arenaModes;      // by index, of passed chapters

  void Default() { *this = {}; }
};

// What begins once the profile and its level table are loaded, at each start of the game:
//   static const LoadDataDoneCallback setup(&Setup);
struct LoadDataDoneCallback {
  explicit LoadDataDoneCallback(void (*begin)());
};

class PlayerDataManager : public TSingleton<PlayerDataManager> {
 public:
  struct Profile {
    engine::PictureRef avatar;
    std::string name;
    int totalExp;
  };

  const PlayerData& Data() const { return playerData; }
  static const ChapterPlanetConfigSO& Planets();

  // --- The adventure level ---
  bool isInitedProfileConfig() const { return !chapterPlayerConfigSO.chapterPlayerConfigs.empty(); }
  LevelAndExp GetLevelAndExp() const { return chapterPlayerConfigSO.GetLevelFromExp(playerData.totalExp); }
  int GetExpTarget(int levelNext) const { return chapterPlayerConfigSO.Row(levelNext).expTarget; }
  LevelReward GetLevelRewardByIndex(int index) const {
    return chapterPlayerConfigSO.GetRewardByLevel(index + 1);
  }
  int GetLevelRewarded() const { return playerData.levelRewared; }
  void UpdateLevelRewarded();
  void AddExp(int exp);
  Profile GetProfile(int index) const;  // with the avatar of that index

  // --- Chapters ---
  // Of each chapter, by index, the seconds to survive for its milestones.
  using MilestoneTimes = std::array<int, kMilestones>;
  const std::vector<MilestoneTimes>& PlanetTimeRequired() const { return planetTimeRequired; }
  int GetChapterPass() const { return playerData.chapterPass; }
  void SetChapterPass(int chapter);  // opens its first trial
  bool IsPassUntold() const;         // the player hasn't read yet what the last one has opened
  void MarkPassTold();
  int GetTimeLongest() const { return playerData.timeLongest; }
  void SetChapterLongest(int chapter, int time);  // only a longer time in a chapter that is not passed
  int GetChapterIndexSelect() const { return playerData.chapterIndexSelect; }
  void SetChapterIndexSelect(int chapterIndex);

  // --- Trials ---
  ArenaModeData GetArenaMode(int chapterIndex, int diffIndex) const;
  // A status never goes down. Clearing a trial opens the next one.
  void SetArenaModeStatus(int chapterIndex, int diffIndex, ArenaStatus status);
  void SetChapterArenaPlay(int chapterIndex, int diffIndex);  // saved with the next change

  void Created() override;

 private:
  void Save() const;

  PlayerData playerData;
  ChapterPlayerConfigSO chapterPlayerConfigSO;
  std::vector<MilestoneTimes> planetTimeRequired;
};

}  // namespace game::chapter
