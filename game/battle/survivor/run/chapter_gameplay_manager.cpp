/*
 * Keeps the counts of a run, saves them as turns begin and settles the run when it ends. Events
 * feed the counters. Created fills them from the continue save if it fits this battle; Start then
 * sends the enemies on from the saved turn, has the skills restored and drops the boxes.
 * EnterNewTurn writes the same values back, so a field added to one side needs its partner on the
 * other. Finish leaves the Playing state, and the counters that test it stand still from then on.
 */
#include "game/battle/survivor/run/chapter_gameplay_manager.h"

#include "game/app/game_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/player/player.h"
#include "game/battle/survivor/offers/lucky_train_popup.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/gameplay_survivor_stats_and_buffs.h"
#include "game/battle/survivor/run/item_drop_manager_base.h"
#include "game/battle/survivor/skills/apply_equipment.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/numbers.h"
#include "game/data/deeds.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game {

using namespace engine;
namespace ChapterSavingManager = chapter::ChapterSavingManager;

DESCRIBE(ChapterGameplayManager, ExpSo);

namespace {

// A bonus on a single coin is a fraction, so what rounding leaves in `rest` counts for the next gain.
int Modified(Modifier GameplaySurvivorStatsAndBuffs::*modifier, int value, float& rest) {
  if (!GameplaySurvivorStatsAndBuffs::IsExistInstance()) return value;
  const Modifier& by = *GameplaySurvivorStatsAndBuffs::Instance().*modifier;
  // If the modifier turns 1 into 1.2, three single coins give 1, 1 and 2 and leave -0.4 behind, so
  // the remainder can be negative. Over five coins the gain is 6.
  rest += by.ApplyModifier(static_cast<float>(value));
  const int whole = Rounded(rest);
  rest -= static_cast<float>(whole);
  return whole;
}

}  // namespace

void ChapterGameplayManager::Created() {
  Singleton::Created();
  using Manager = ChapterGameplayManager;
  GameEventManager::StartListeningIntEvent(EventString::Kill, this, &Manager::KillEnemy);
  GameEventManager::StartListeningIntEvent(EventString::Gold, this, &Manager::IncreaseGold);
  GameEventManager::StartListeningIntEvent(EventString::Experience, this, &Manager::IncreaseExperience);
  GameEventManager::StartListening(EventString::TakenExpBooster, this, &Manager::TakeExpBooster);
  GameEventManager::StartListening(EventString::TestLevelUp, this, &Manager::TestLevelUp);
  // Counts the levels whose offer is still unanswered; EnterNewTurn subtracts them from the level
  // it saves.
  GameEventManager::StartListening(EventString::LevelUp, this, [this] { ++cardsDue; });
  GameEventManager::StartListening(EventString::SkillPicked, this, [this] { --cardsDue; });
  GameEventManager::StartListening(EventString::StartTurn, this, &Manager::StartTime);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterWin, this, &Manager::LastWaveWin);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterLose, this, &Manager::Lose);

  const chapter::PlayingSaveData& save = ChapterSavingManager::GetPlayingData();
  if (!save.HoldsRun()) return KeepFirstRun();
  // A save of another chapter, or of another trial, is left alone and the run starts from nothing.
  if (save.levelPlaying != ChapterLevelPlaying() || save.marks.trial != TrialPlaying()) return;
  // Read before the test for a begun run, so a revival or free box already used stays used even if
  // no turn was saved.
  hasRevived = save.marks.hasRevived;
  hadFreeBox = save.marks.hadFreeBox;
  if (!save.HasBegun()) return;
  restored = save;
  Gold = save.gold;
  // Skipped at zero so that the rewards don't get an empty gold entry.
  if (Gold > 0) DictRewardCollected[NewCurrency::Gold] = Gold;
  Level = save.inGameLevel;
  Exp = save.expSaving;
  EnemyKilled = save.marks.enemiesKilled;
  // The time isn't read from the save but worked out from whole turns: at turn index 3, three
  // turns' worth of seconds, up to the longest time allowed.
  Time = std::min(save.playingTurnIndex * kTurnSeconds, kLongest);
}

void ChapterGameplayManager::Start() {
  GameEventManager::TriggerEvent(EventString::HideUI);
  if (EnemyManager::instanceExists()) {
    EnemyManager::Instance()->onEnterDurationActions.Add(this, &ChapterGameplayManager::EnterNewTurn);
    if (restored) EnemyManager::Instance()->GoOnFrom(restored->playingTurnIndex, restored->marks.waves);
  }
  // Runs on in the background; EnterNewTurn tests this handle and doesn't save until it is done.
  if (restored) restoring = Run(RestoreBuild());
  DropBoxes();
  if (const Ref<Player> ship = Player::Instance())
    ship->outcomeChanged.Add(this, &ChapterGameplayManager::KeepOutcome);
  GameEventManager::TriggerEvent(EventString::GoldCounted);
}

void ChapterGameplayManager::DropBoxes() {
  using namespace chapter;
  if (restored) {
    for (const int levels : restored->marks.boxes) DropManager().DropLuckyTrainBox({0, 7}, levels);
  }
  const bool hasFreeBox =
      TalentManager::Instance()->GetTalentValue(TalentType::PerfectStart) == TalentManager::kUnlocked;
  // The mark is set only when a box is really dropped. It goes into the save, so a continued run
  // doesn't get a second one.
  if (hasFreeBox && !std::exchange(hadFreeBox, true)) DropManager().DropLuckyTrainBox();
}

// --- The continue save ---

std::vector<int> ChapterGameplayManager::BoxesToOpen() {
  std::vector<int> boxes;
  // Boxes that were taken but not opened come first, then those still lying on the field.
  // DropBoxes puts both kinds back on the field when the run goes on.
  if (const auto* taken = Objects().FindFirst<LuckyTrainPopUp>()) boxes = taken->Waiting();
  for (const LuckyTrainBox* box : Objects().FindAll<LuckyTrainBox>()) boxes.push_back(box->Levels());
  return boxes;
}

// The very first run was not started at home, where others are kept. It waits for the player to steer.
void ChapterGameplayManager::KeepFirstRun() const {
  ChapterSavingManager::SetPlayingData(
      {.levelPlaying = ChapterLevelPlaying(), .marks = {.trial = TrialPlaying()}});
  ChapterSavingManager::SavePlayingData();
}

Routine ChapterGameplayManager::RestoreBuild() {
  co_await Seconds(1);
  if (ShipSurvivorSkillManager::IsExistInstance()) {
    SkillManager().AddContinueSkill(*restored);
    if (auto* gear = SkillManager().Get<ApplyEquipmentOnPlayerStats>()) gear->AddStartingWeapon();
  }
  // Health is set through a change, so the difference is passed. A saved 0 counts as 1: from 100
  // the change is -99, and the ship comes back alive.
  if (IShipPowers* ship = ShipPowers())
    ship->ChangeHealthCurrent(static_cast<float>(std::max(restored->hp, 1)) - ship->HealthCurrent());
}

void ChapterGameplayManager::EnterNewTurn() {
  const IShipPowers* ship = ShipPowers();
  // While the build is being restored, the skills may be incomplete, and saving them now would
  // overwrite the full set.
  if (!Playing() || restoring.Running() || !ship || Ship()->IsDead() ||
      !ShipSurvivorSkillManager::IsExistInstance())
    return;
  // At level 7 with two unanswered offers, level 5 is saved along with the full experience. After
  // the restore each gain brings back one level, and with it its offer.
  chapter::PlayingSaveData save{.levelPlaying = ChapterLevelPlaying(),
                                .playingTurnIndex = EnemyManager::Instance()->durationIndex,
                                .gold = Gold,
                                .inGameLevel = Level - cardsDue,  // the next gain brings them again
                                .expSaving = Exp,
                                .hp = static_cast<int>(ship->HealthCurrent()),
                                .marks = {.trial = TrialPlaying(),
                                          .hadFreeBox = hadFreeBox,
                                          .boxes = BoxesToOpen(),
                                          .hasRevived = hasRevived,
                                          .enemiesKilled = EnemyKilled}};
  save.marks.waves = EnemyManager::Instance()->GetTurnCurrentIndex() + 1;
  SkillManager().WriteSkills(save);
  ChapterSavingManager::SetPlayingData(std::move(save));
  ChapterSavingManager::SavePlayingData();
  deeds::Raise(deeds::BattleKept{});
}

void ChapterGameplayManager::KeepOutcome() {
  if (!Playing()) return;
  // Without an outcome an empty one is stored, which replaces a loss kept earlier, as after a
  // revival.
  const std::optional<bool> won = Ship()->Outcome();
  ChapterSavingManager::SetOutcome(won ? std::optional(ResultOf(*won)) : std::nullopt, hasRevived);
  deeds::Raise(deeds::BattleKept{});
}

// --- Counting ---

int ChapterGameplayManager::ChapterLevelPlaying() const { return GameManager::Instance()->LevelPlay; }

std::optional<int> ChapterGameplayManager::TrialPlaying() {
  const GameManager& battle = *GameManager::Instance();
  // Outside the trial mode the result is empty, so comparing it with the save also tells a trial
  // from an ordinary battle.
  if (battle.modePlay != GamePlayMode::Trial) return {};
  return static_cast<int>(battle.trialModePlay);
}

ItemDropManagerBase& ChapterGameplayManager::DropManager() const { return *ItemDropManagerBase::Instance(); }

ShipSurvivorSkillManager& ChapterGameplayManager::SkillManager() const {
  // Needs the manager to exist; RestoreBuild and EnterNewTurn test for that before they call this.
  return *ShipSurvivorSkillManager::Instance();
}

float ChapterGameplayManager::LevelProgress() const {
  const int span = CurrentMaxExp() - LastMaxExp();
  // Between 100 and 300, an Exp of 150 gives 0.25. The clamp is needed because one gain may go
  // past the next level, and a span of zero shows a full bar.
  return span > 0 ? Clamp01(static_cast<float>(Exp - LastMaxExp()) / static_cast<float>(span)) : 1;
}

void ChapterGameplayManager::StartTime() {
  // StartTurn may come more than once; a second timer would make the seconds count double.
  if (std::exchange(started, true)) return;
  Every(1, &ChapterGameplayManager::UpdateTimeCount);
}

void ChapterGameplayManager::UpdateTimeCount() {
  if (Playing() && !ControlTime().On()) Time = std::min(Time + 1, kLongest);
}

void ChapterGameplayManager::KillEnemy(int number) {
  if (!Playing()) return;
  EnemyKilled += number;
  // The plain event follows the sum, so its listeners read the new count.
  GameEventManager::TriggerEvent(EventString::Kill);
}

void ChapterGameplayManager::IncreaseGold(int value) {
  if (!Playing()) return;
  value = Modified(&GameplaySurvivorStatsAndBuffs::GoldCollectModifier, value, goldRest);
  Gold += value;
  // Both sums take the value after the bonus, so the gold shown and the gold paid out stay equal.
  DictRewardCollected[NewCurrency::Gold] += value;
}

void ChapterGameplayManager::IncreaseExperience(int value) {
  if (LockExp) return;
  Exp += Modified(&GameplaySurvivorStatsAndBuffs::ExpGainModifier, value, expRest);
  GameEventManager::TriggerEvent(EventString::Experience);
  // One level for each gain, however far it reaches. Beyond the table every gain brings one.
  if (Exp < CurrentMaxExp()) return;
  // With levels at 100 and 150, a gain from 90 to 170 brings one level; the next gain brings the
  // other, even if it is 0.
  ++Level;
  GameEventManager::TriggerEvent(EventString::LevelUp);
}

// A whole-number tenth of the current level's span, so 95 gives 9, before the experience bonus is
// applied.
void ChapterGameplayManager::TakeExpBooster() { IncreaseExperience((CurrentMaxExp() - LastMaxExp()) / 10); }

void ChapterGameplayManager::TestLevelUp() {
  Exp = CurrentMaxExp();
  // A gain of 0 is enough, as Exp already stands at the limit, and the level then comes the usual
  // way with its events.
  IncreaseExperience(0);
}

void ChapterGameplayManager::Finish(GameplayState outcome) {
  // The first outcome stands: a loss that arrives after a win is ignored.
  if (!Playing()) return;
  // Changed before the result is drawn up, so kills and gold that come in later no longer alter
  // the counts.
  State = outcome;
  LockExp = true;
  const chapter::RunResult result = ResultOf(outcome == GameplayState::Win);
  DictRewardFinish = result.finish;
  chapter::SettleRun(result);
  // Raised last, when the state and the rewards are ready for listeners to read.
  finished.Raise();
}

chapter::RunResult ChapterGameplayManager::ResultOf(bool won) const {
  // Works on copies of the rewards and of the gold remainder, because KeepOutcome also asks for a
  // result while the run may still go on; calling this twice must not pay the bosses' loot twice.
  auto collected = DictRewardCollected;
  if (won) {
    float rest = goldRest;
    for (const auto& [item, gold] : LootHeldByBosses())
      collected[NewCurrency::Gold] +=
          Modified(&GameplaySurvivorStatsAndBuffs::GoldCollectModifier, gold, rest);
  }
  return {.chapter = ChapterLevelPlaying(),
          .won = won,
          .isTrial = TrialPlaying().has_value(),
          .wave = EnemyManager::instanceExists() ? EnemyManager::Instance()->durationIndex : 0,
          .seconds = Time,
          .enemiesKilled = EnemyKilled,
          .collected = std::move(collected),
          .finish = chapter::FinishRewards(won)};
}

}  // namespace game
