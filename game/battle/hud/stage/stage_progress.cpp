/*
 * Measures a stage's progress in three ways, all read from the enemy manager or its enemies. The
 * level bar moves when a turn is left, the heroic timer polls the time left in each update, and
 * the kill counter adds up deaths and works out a percentage only when asked.
 */
#include "game/battle/hud/stage/stage_progress.h"

#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"

namespace game {

DESCRIBE(ProcessLevelUI, processText, fill, percentStr);
DESCRIBE(ProcessTimeUI, text, lastWaveText);
DESCRIBE(StageKills);

// --- Turns ---

void ProcessLevelUI::Created() {
  GameEventManager::StartListening(KtCommonDatas::ExitTurn, this, &ProcessLevelUI::TurnEnded);
}

void ProcessLevelUI::TurnEnded() {
  const EnemyManager& enemies = *EnemyManager::Instance();
  if (!enemies.levelDataCurrent) return;
  // The index starts at 0, so 1 is added for the turn just left: index 2 of 8 turns gives 3 / 8 =
  // 0.375, shown as 37.
  RefreshProcessUI(static_cast<float>(enemies.GetTurnCurrentIndex() + 1) /
                   static_cast<float>(enemies.levelDataCurrent->turns.size()));
}

void ProcessLevelUI::RefreshProcessUI(float fraction) {
  if (!object->Awake()) return;
  // The cast cuts the decimals, so 0.999 still shows 99. The clamp keeps the text within 0 to 100
  // whatever fraction comes in.
  processText->SetText(std::to_string(std::clamp(static_cast<int>(fraction * 100), 0, 100)) +
                       percentStr.Now());
  // Has to follow SetText(), as the preferred width depends on the new text.
  processText->Get<engine::Frame>()->SetSize({processText->PreferredWidth(), 57});
  engine::Tween(fill).To(&engine::Image::filled, std::clamp(fraction, 0.f, 1.f), 0.3f);
}

// --- Time ---

void ProcessTimeUI::Created() {
  if (GameManager::Instance()->modePlay != GamePlayMode::Heroic) return object->SetActive(false);
  // The enemy manager counts the turn on the same event, and may hear it later.
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this,
                                   [this] { After(0, &ProcessTimeUI::TurnBegan); });
}

void ProcessTimeUI::Show() { UIExtension::ShowCanvas(Get<FadeGroup>()); }

void ProcessTimeUI::TurnBegan() {
  if (!EnemyManager::Instance()->IsLastWave()) return;
  lastWaveText->SetActive(true);
  object->SetActive(false);
}

void ProcessTimeUI::Update() {
  // Rounded up: 4.2 seconds show as 5, and 0 appears only when the time is over.
  const int left = static_cast<int>(std::ceil(EnemyManager::Instance()->TurnTimeLeft()));
  // The text is touched only when the whole second changes. The starting -1 differs from a real
  // time, so the first value gets written.
  if (std::exchange(shown, left) == left) return;
  text->SetText(std::to_string(left));
  // From 5 down each new number flashes from red to white and shrinks from 50 to 27.5.
  if (left > 5) return;
  engine::Tween(text).To(&Label::color, {1, 1, 1}, 1).From(engine::Color{1, 0, 0});
  engine::Tween(text).To(&Label::size, 27.5f, 1).From(50.f).InRealTime();
}

// --- Kills ---

void StageKills::Created() {
  OSingeton::Created();
  EnemyKilled().Add(this, &StageKills::OnKill);
}

void StageKills::OnKill(IEnemy* enemy, Vec3) {
  // Any other kind of enemy leaves the record null and then counts only if it is a boss.
  const auto* entity = dynamic_cast<EnemyEntity*>(enemy);
  const EnemyData* record = entity ? entity->enemyData.get() : nullptr;
  const bool hasWay = record && (record->movementData || record->milionEnemyData);  // only a turn gives one
  // Adds 0 or 1, so a boss with a way of its own counts once.
  cleared += hasWay || IsBoss(enemy->Type());
}

int StageKills::ClearedPercent() const {
  const engine::Asset<LevelData>& stage = EnemyManager::Instance()->levelDataCurrent;
  if (!stage) return 0;
  size_t all = 0;
  for (const TurnData& turn : stage->turns)
    all += turn.baseEnemy.size() + turn.specialEnemy.size() + turn.captainEnemy.size() +
           turn.bossData.has_value();
  // Multiplied before the division, or the integers would give 0 until the end: 7 of 9 is 700 / 9
  // = 77. Turns that name nobody count as fully cleared.
  return all == 0 ? 100 : std::min(cleared * 100 / static_cast<int>(all), 100);
}

}  // namespace game
