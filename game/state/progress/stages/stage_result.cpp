/*
 * Turns the outcome of a stage into payments, progress and reports. AddEndBonus raises the deed,
 * completes the gold and then runs the step that the mode has registered through a ModeEnd. Save
 * pays both reward lists and the experience, and Deliver reports from the same result. The
 * StageResult carries everything from step to step, and nothing in it marks a step as done, so
 * calling one twice would add, pay or report twice.
 */
#include "game/state/progress/stages/stage_result.h"

#include <map>
#include "game/app/hub.h"

#include "engine/asset/config.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/finished_plays.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/claim.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/messages/reports.h"

namespace game::progress {

namespace {

using CurrencyDataSystem::ChangeCurrency;

// A static inside a function is built at its first use. ModeEnd objects register themselves while
// statics are initialized, in an order across source files that C++ leaves open, so a plain global
// map might not exist yet when the first of them arrives.
std::map<GamePlayMode, void (*)(StageResult&)>& ModeEnds() {
  static std::map<GamePlayMode, void (*)(StageResult&)> all;
  return all;
}

int AmountIn(const rewards::Rewards& list, RewardItem item) {
  const auto found = std::ranges::find(list, item, &rewards::RewardBonus::rewardItem);
  return found == list.end() ? 0 : found->amount;
}

// Whoever has won the stage without getting the ship that its first win brings gets it with any later win.
void AddMissingShip(StageResult& result) {
  // Asks for the list of a first win on NORMAL, whatever was played and won before, because the
  // list of a repeated win need not name the ship.
  for (const auto& [item, amount] :
       RewardBonusManager::GetOriginRewardEndBonusCampaign(result.level, TrialModePlay::NORMAL, false)) {
    const std::optional<ShipIndex> ship = rewards::ShipOf(item);
    const bool isMissing = ship && DataManager::GetDataInt(Const::ShipLevel(*ship)) <= 0;
    // This win's own bonus may hold the ship already. Without the second test it would then be
    // added twice.
    if (isMissing && AmountIn(result.rewardEndBonus, item) == 0)
      rewards::AddUp(result.rewardEndBonus, {item, amount});
  }
}

void EndCampaignStage(StageResult& result) {
  if (!result.won) return;
  // Must be read before SetPassLevelData records this win. It counts as a first win while the
  // stored value equals the difficulty's number; with any other value, higher or lower, the bonus
  // is that of a repeated win.
  const bool passedBefore =
      LevelDataRuntime::GetPassedLevel(result.level) != static_cast<int>(result.difficulty);
  for (const auto& [item, amount] :
       RewardBonusManager::GetBonusRewardCampaign(result.level, result.difficulty, passedBefore))
    rewards::AddUp(result.rewardEndBonus, {rewards::GetRewardItem(item), amount});
  AddMissingShip(result);
  LevelDataRuntime::SetPassLevelData(result.level, result.difficulty);
}
const ModeEnd campaignEnd(GamePlayMode::Campaign, &EndCampaignStage);

void EndTutorialStage(StageResult& result) {
  if (TutorialManager::IsFinished()) return;
  // Must be read before SetTutFinish, which sets this mark itself; read later, it would always
  // look paid.
  const bool wasPaid = FirstTimeLogin::GetFirstTimeLogin() != 0;  // on another phone
  TutorialManager::SetTutFinish();
  // Joins the earned list, so that Save pays it. A lost battle gets it too, as the step doesn't
  // look at the outcome.
  if (!wasPaid) rewards::AddUp(result.allResourcesEarned, {RewardItem::Gold, 1000});
}
const ModeEnd tutorialEnd(GamePlayMode::Tutorial, &EndTutorialStage);

void TrackEarnings(const StageResult& result) {
  using namespace services;
  const bool isCampaign = result.mode == GamePlayMode::Campaign;
  if (!isCampaign && result.mode != GamePlayMode::BossMode) return;
  TrackingManager& tracking = *TrackingManager::Instance();
  // Gold is counted after AddEndBonus has doubled it, and without what rewardEndBonus holds.
  tracking.EarnGold(isCampaign ? EarnGoldPos::Campaign : EarnGoldPos::BossMode,
                    result.Earned(RewardItem::Gold));
  if (const int gems = result.Earned(RewardItem::Gem))
    tracking.EarnGem(isCampaign ? EarnGemPos::Campaign : EarnGemPos::BossMode, gems);
}

void GrantExperience(StageResult& result) {
  const int before = PlayerLevelAndExpManager::GetCurrentLevel();
  // A loss pays no experience, and paidExp then stays 0. What a win really added may be less than
  // result.exp, hence the separate field.
  if (result.won) result.paidExp = PlayerLevelAndExpManager::IncreaseExp(result.exp);
  PlayerLevelAndExpManager::SaveLevelAndExpData();
  const int level = PlayerLevelAndExpManager::GetCurrentLevel();
  if (level == before) return;
  // Looked up by the level just reached: a rise from 4 to 5 pays what stands at 5.
  const rewards::RewardBonus reward =
      engine::Config<rewards::SO_ListReward>("RewardEndBonus/RewardUpLevel").listReward.at(level);
  ChangeCurrency(reward.rewardItem, reward.amount, ConsumeGemPos::USER_LEVEL_MAIN);
  rewards::Arrivals::Add({.counted = {reward}});
  result.levelUpReward = reward;
}

void SendPlayReport(const StageResult& result) {
  // A win sends the difficulty's number plus 1, so that difficulty 0 differs from a loss, which
  // sends 0. Heroic overwrites this below with a plain 1 or 0.
  protocol::StagePlayed played{.l = result.reportedLevel.value_or(result.level),
                               .s = result.won ? static_cast<int>(result.difficulty) + 1 : 0,
                               .e = result.energy,
                               .ke = result.killEnemyCount,
                               .kb = result.killBossCount};
  switch (result.mode) {
    case GamePlayMode::Campaign:
      Report(protocol::EndCampMode{played});
      break;
    case GamePlayMode::BossMode:
      Report(protocol::EndBossMode{played});
      break;
    case GamePlayMode::Heroic:
      played.s = result.won;
      Report(protocol::TestHeroicMode{played});
      break;
    case GamePlayMode::DailyChallenge:
      Report(protocol::PlayDailyChallenge{.e = played.e, .ke = played.ke, .kb = played.kb});
      break;
    case GamePlayMode::PVP:
      Report(protocol::PlayArena{
          .e = played.e, .ke = played.ke, .kc = result.killCaptainCount, .kb = played.kb});
      break;
    default:
      break;  // the server counts no others
  }
}

}  // namespace

void StageResult::CountKill(const deeds::EnemyKilled& kill) {
  // A captain that is no boss raises two counters, killEnemyCount and killCaptainCount, so the
  // captains must not be added to the others for a total.
  ++(kill.isBoss ? killBossCount : killEnemyCount);
  killCaptainCount += kill.isCaptain;
}

int StageResult::Earned(RewardItem item) const { return AmountIn(allResourcesEarned, item); }

// One step per mode: a second registration for the same mode replaces the first.
ModeEnd::ModeEnd(GamePlayMode mode, void (*step)(StageResult&)) { ModeEnds()[mode] = step; }

bool PaysLoot(GamePlayMode mode) {
  using enum GamePlayMode;
  return mode == Campaign || mode == BossMode || mode == Heroic || mode == DailyChallenge;
}

void AddEndBonus(StageResult& result) {
  using enum GamePlayMode;
  if (IsRun(result.mode) || result.mode == PVP) throw std::out_of_range("this mode does not end as a stage");
  // Raised before the gold is completed and before the mode's step, so listeners hear of the stage
  // while its progress isn't recorded yet. The ship's number counts from 1 and is sent as an index
  // from 0.
  deeds::Raise(deeds::StageEnded{.mode = static_cast<int>(result.mode),
                                 .difficulty = static_cast<int>(result.difficulty),
                                 .level = result.level,
                                 .won = result.won,
                                 .wave = result.turn,
                                 .ship = result.ship.value - 1,
                                 .enemies = result.killEnemyCount,
                                 .captains = result.killCaptainCount,
                                 .bosses = result.killBossCount,
                                 .clearedPercent = result.clearedPercent,
                                 .exp = result.exp,
                                 .energy = result.energy,
                                 .seconds = result.timeCount});
  if (PaysLoot(result.mode)) {
    // The single gold comes before the doubling: a win with nothing ends with 2, a win with 250
    // with 500, and a loss with nothing with 1.
    if (result.Earned(RewardItem::Gold) == 0)
      rewards::AddUp(result.allResourcesEarned, {RewardItem::Gold, 1});
    if (result.won && result.mode != DailyChallenge)
      rewards::AddUp(result.allResourcesEarned, {RewardItem::Gold, result.Earned(RewardItem::Gold)});
  }
  // Comes after the doubling, so that gold added by a mode's step is paid as it stands. A mode
  // without a step is simply passed over.
  if (const auto own = ModeEnds().find(result.mode); own != ModeEnds().end()) own->second(result);
}

void Save(StageResult& result) {
  for (const auto& [item, amount] : result.allResourcesEarned)
    ChangeCurrency(item, amount, item == RewardItem::Gem ? ConsumeGemPos::IN_GAMEPLAY : ConsumeGemPos::NONE);
  TrackEarnings(result);
  rewards::Claim(result.rewardEndBonus, ConsumeGemPos::NONE);
  rewards::Arrivals::Add({.counted = result.rewardEndBonus});
  GrantExperience(result);
  deeds::Raise(deeds::StageSaved{result.mode, result.difficulty, result.level, result.won});
}

// Quests and events count the report, which is kept until it has arrived. What was finished offline also
// joins the list of plays for the next login.
void Deliver(const StageResult& result) {
  SendPlayReport(result);
  if (Login::Get().IsOnline() || result.mode == GamePlayMode::TryNow) return;
  // Gold may stand in both lists, 500 earned and 200 as a bonus making 700. A reward for a new
  // level isn't included.
  TotalDataCachedMsg::AddMessage(
      {.shipUsing = result.ship,
       .level = result.level,
       .mode = static_cast<int>(result.mode),
       .difficult = static_cast<int>(result.difficulty),
       .isWin = result.won,
       .duration = result.duration,
       .goldCollect = result.Earned(RewardItem::Gold) + AmountIn(result.rewardEndBonus, RewardItem::Gold),
       .timeCreated = result.startedAt});
}

}  // namespace game::progress
