// The chapter mode's analytics events: one operation for each. A run's end is reported by itself, from its
// deed.
#pragma once

#include "game/app/game_manager.h"
#include "game/data/deeds.h"
#include "game/services/ads/placements.h"
#include "game/services/analytics/tracker.h"

namespace game::services {

class ChapterTrackingManager : public Tracker<ChapterTrackingManager> {
 public:
  void Start() override;

  // --- Runs ---
  void ChapterPlay(int chapter);
  void ChapterLose(int chapter, int stage);
  void Chapter_Win(int chapter, int playTurn);
  void Trials_Play(int level, TrialModePlay difficulty);
  void Trials_Lose(int level, TrialModePlay difficulty);
  void Trials_Win(int level, TrialModePlay difficulty);

  // --- Ads ---
  void Video_Click(VideoPos placement);
  void Video_Show(VideoPos placement);
  void Inter_Show(VideoPos placement);
  void Video_Watched(VideoPos placement);
  void Inter_Watched(VideoPos placement);

  // --- Profile and shop ---
  void User_Level_Up(int level);
  void Day1_Inapp(const std::string& product);
  void First_Inapp(const std::string& product);
  void Inapp_Success(const std::string& product);
  void Daily_Gift(int day);

 private:
  void ReportRun(const deeds::StageEnded& run);
};

}  // namespace game::services
