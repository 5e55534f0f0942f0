/*
 * Turns chapter runs, ads and purchases into analytics events. Start schedules the wait for the
 * service and subscribes to StageEnded, from which ReportRun makes a run's events; the other
 * operations wait for a caller. They go through Send, so whatever happens before the service is
 * ready is lost.
 */
#include "game/services/analytics/chapter_tracking_manager.h"

namespace game::services {

DESCRIBE(ChapterTrackingManager);

void ChapterTrackingManager::Start() {
  // The subscription below does not wait for this delay, so a run that ends earlier is heard but
  // not sent.
  After<ChapterTrackingManager>(0.2f, &ChapterTrackingManager::Init, engine::TimeKind::Real);
  deeds::On<deeds::StageEnded>().Add(this, &ChapterTrackingManager::ReportRun);
}

void ChapterTrackingManager::ReportRun(const deeds::StageEnded& run) {
  if (!IsRun(static_cast<GamePlayMode>(run.mode))) return;
  // A win carries the number of earlier plays, a loss the wave it ended on.
  run.won ? Chapter_Win(run.level, run.playedBefore) : ChapterLose(run.level, run.wave);
  // The play is counted when the run ends, after its result. Losing chapter 3 on wave 5 sends
  // Chapter_Lose3 with StageLose 5, then Campaign_Play3.
  ChapterPlay(run.level);
}

// --- Runs ---

void ChapterTrackingManager::ChapterPlay(int chapter) { Send(Numbered("Campaign_Play", chapter)); }
void ChapterTrackingManager::ChapterLose(int chapter, int stage) {
  Send(Numbered("Chapter_Lose", chapter), With("StageLose", stage));
}
void ChapterTrackingManager::Chapter_Win(int chapter, int playTurn) {
  Send(Numbered("Chapter_Win", chapter), With("PlayTurn", playTurn));
}
void ChapterTrackingManager::Trials_Play(int level, TrialModePlay difficulty) {
  // The difficulty is sent as its number, so reordering TrialModePlay would change what the
  // reports mean.
  Send(Numbered("Trials_Play", level), With("TrialsMode", static_cast<int>(difficulty)));
}
void ChapterTrackingManager::Trials_Lose(int level, TrialModePlay difficulty) {
  Send(Numbered("Trials_Lose", level), With("TrialsMode", static_cast<int>(difficulty)));
}
void ChapterTrackingManager::Trials_Win(int level, TrialModePlay difficulty) {
  Send(Numbered("Trials_Win", level), With("TrialsMode", static_cast<int>(difficulty)));
}

// --- Ads ---

void ChapterTrackingManager::Video_Click(VideoPos placement) {
  Send("Video_Click", With("VideoPos", placement));
}
void ChapterTrackingManager::Video_Show(VideoPos placement) {
  Send("Video_Show", With("VideoPos", placement));
}
void ChapterTrackingManager::Inter_Show(VideoPos placement) {
  Send("Inter_Show", With("VideoPos", placement));
}
void ChapterTrackingManager::Video_Watched(VideoPos placement) {
  Send("Video_Watched", With("VideoPos", placement));
}
void ChapterTrackingManager::Inter_Watched(VideoPos placement) {
  Send("Inter_Watched", With("VideoPos", placement));
}

// --- Profile and shop ---

void ChapterTrackingManager::User_Level_Up(int level) { Send("User_Level_Up", With("UserLevel", level)); }
void ChapterTrackingManager::Day1_Inapp(const std::string& product) {
  Send("Day1_Inapp", With("Sku", product));
}
void ChapterTrackingManager::First_Inapp(const std::string& product) {
  Send("First_Inapp", With("Sku", product));
}
void ChapterTrackingManager::Inapp_Success(const std::string& product) {
  Send("Inapp_Success", With("Sku", product));
}
void ChapterTrackingManager::Daily_Gift(int day) { Send("Daily_Gift", With("DayGift", day)); }

}  // namespace game::services
