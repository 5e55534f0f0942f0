// The game's analytics events outside the chapter mode: one operation for each, so that their names stand
// only here. They are what the reports are filed under, odd spellings included.
//
//   TrackingManager::Instance()->SpinSelect("Free");
//
// What is raised as a deed (game/data/deeds.h) is reported by itself: see ListenToDeeds.
#pragma once

#include "game/app/game_manager.h"
#include "game/data/currency/consume_gem_pos.h"
#include "game/data/currency/reward_item.h"
#include "game/data/deeds.h"
#include "game/services/ads/placements.h"
#include "game/services/analytics/reasons.h"
#include "game/services/analytics/tracker.h"

namespace game {
enum class LoginType;
}

namespace game::services {

class TrackingManager : public Tracker<TrackingManager> {
 public:
  void Start() override;
  void AttributionTrackEvent(const std::string& name) const;  // to the service that credits installs to ads

  // --- Battle modes. The campaign's are sent only for a level that has not been passed yet ---
  void CampaignPlay(int level);
  void CampaignWin(int level);
  void CampaignLose(int level, int wave);
  void HeroicPlay(int level);
  void HeroicWin(int level);
  void HeroicLose(int level, int wave);
  void DailyChallengePlay(int level);
  void BossModePlay(int level);
  void BossModeWin(int level);
  void BossModeLose(int level);
  void PlayMode(GamePlayMode mode);
  void PlayShipLevel(int level, ShipNumber ship);
  void ForceNextTurn(int level, int turn);
  void Play1v1(const std::string& mode);  // "Private" or "Public"

  // --- Tutorial and intro ---
  void PlayTutorial();
  void CompleteTutorial();
  void SkipIntro(int time);
  void IntroStart();
  void IntroEnd();

  // --- Ads ---
  void ClickVideo(VideoPosOls placement);
  void ShowVideo(VideoPosOls placement);
  void VideoWatched(VideoPosOls placement);  // also counts it in the account
  void ShowInters(VideoPosOls placement);
  void IntersWatched(VideoPosOls placement);
  void ShowVideoFailed(VideoPosOls placement);

  // --- Economy ---
  void EarnGold(EarnGoldPos reason, int value);
  void SpendGold(SpendGoldPos reason, int value);
  void EarnGem(EarnGemPos reason, int value);
  void SpendGem(int value, ConsumeGemPos reason);
  void CollectStone(int index, StonePos reason, int value);

  // --- Purchases, by the store's product id ---
  void InappSuccess(const std::string& product);
  void InappSuccessByLevelCampaign();
  void FirstIap(const std::string& sku);
  void Day1Inapp(const std::string& sku);

  // --- Progress and unlocks ---
  void UnlockShip(ShipIndex ship, UnlockShipPos reason);
  void UnlockShip(const std::string& shipNumber);
  void UserLevelUp(int level);
  void TalentUpgrade(const std::string& talent, int level);  // the name of its type
  void AchivementCompleted(int index, int stars);

  // --- Live operations ---
  void GetDailyGift(int day);
  void QuestDay1Completed(int id) { QuestDayCompleted(1, id); }
  void QuestDay2Completed(int id) { QuestDayCompleted(2, id); }
  void QuestDay3Completed(int id) { QuestDayCompleted(3, id); }
  void QuestDay4Completed(int id) { QuestDayCompleted(4, id); }
  void QuestDay5Completed(int id) { QuestDayCompleted(5, id); }
  void SpinSelect(const std::string& kind);  // "Ticket", "Free", "Video", "Gem" or "SpinEndGame"
  void SpinReward(RewardItem item);
  void ClaimBattlePass(int level);
  void OpenRareChest(const std::string& kind);
  void OpenMythChest(const std::string& kind);

  // --- Account ---
  void FirstLoginAccountType(const std::string& kind);
  void SetConnectType(LoginType type);
  void LoginFailStep(int step);

 private:
  void ListenToDeeds();
  void ReportStage(const deeds::StageEnded& stage);
  void QuestDayCompleted(int day, int id);
};

}  // namespace game::services
