/*
 * Plays the effects around the ship when a level is gained, a skill is picked or a bonus is taken,
 * and keeps two texts beside it. Event handlers start the effects and switch the texts on, while
 * LateUpdate alone places the texts. The level banner and the delay before the picked effect run
 * in real time, so a stopped game clock does not hold them up.
 */
#include "game/battle/survivor/screens/character_chapter.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {

using namespace engine;

DESCRIBE(CharacterChapter, levelUpParticle, levelUpParticle2, selectedParticle, characterLevelUp, luckyTrain,
         plusExpTxt, plusExp, sfxLevelUp);

namespace {
void PlayOnShip(const TemplateRef& effect) {
  // The effect becomes a child of the ship and moves with it. An effect that is not set, or a
  // missing ship, plays nothing.
  if (effect && Ship()) Spawn(*effect, {.parent = &Ship()->Object(), .position = Vec3()});
}

// The edge of the screen cuts nothing off.
void PlaceBesideShip(Label& text, Vec3 offset) {
  // The text first goes to its wished place, because its bounds are measured there.
  text.object->SetWorldPosition(ShipPosition() + offset);
  const Rect seen = SpecialEnemyHelper::View(), covered = text.Bounds();
  // Shifts sideways only, by as much as sticks out. With a view from -5 to 5 and a text from 4 to
  // 6, the first term is 0 and the second -1, so the text moves 1 to the left.
  offset.x += std::max(0.f, seen.x - covered.x) + std::min(0.f, seen.Max().x - covered.Max().x);
  text.object->SetWorldPosition(ShipPosition() + offset);
}
}  // namespace

void CharacterChapter::Created() {
  GameEventManager::StartListening(EventString::LevelUp, this, &CharacterChapter::StartLevelUp);
  GameEventManager::StartListening(EventString::SkillPicked, this, &CharacterChapter::LeveledUp);
  GameEventManager::StartListening(EventString::LevelUpFinished, this, &CharacterChapter::LeveledUp);
  GameEventManager::StartListening(EventString::LuckyTrain, this, &CharacterChapter::LuckyTrainPar);
  GameEventManager::StartListening(EventString::TakenExpBooster, this, &CharacterChapter::PlusExp);
  characterLevelUp->object->SetActive(false);
  HidePlusExp();
}

void CharacterChapter::LuckyTrainPar() { PlayOnShip(luckyTrain); }

void CharacterChapter::PlusExp() {
  PlayOnShip(luckyTrain);
  plusExpTxt->object->SetActive(true);
  // A second booster within 0.3 seconds starts the time anew; the earlier call would otherwise
  // hide the text too soon.
  Cancel(&CharacterChapter::HidePlusExp);
  After(0.3f, &CharacterChapter::HidePlusExp);
}

void CharacterChapter::StartLevelUp() {
  PlayOnShip(levelUpParticle);
  sfxLevelUp.PlaySound();
  // Without this, the routine of an earlier level would switch off the banner of the new one.
  showing.Stop();
  showing = Run(ShowBanner());
}

void CharacterChapter::LeveledUp() { After(0.25f, &CharacterChapter::ShowPicked, TimeKind::Real); }
void CharacterChapter::ShowPicked() { PlayOnShip(selectedParticle); }

Routine CharacterChapter::ShowBanner() {
  const Ref<SceneObject> banner = characterLevelUp->object;
  // Hiding and resetting the scale also clears up after a routine that was stopped halfway, with
  // its banner visible and partly grown.
  banner->SetActive(false);
  banner->SetScale(1);
  co_await RealSeconds(0.1f);
  banner->SetActive(true);
  PlayOnShip(levelUpParticle2);
  co_await Tween(banner).ScaleTo(1.5f, 0.5f).InRealTime();
  co_await RealSeconds(0.2f);
  banner->SetActive(false);
}

void CharacterChapter::LateUpdate() {
  // Runs whether or not the texts are visible, so they are already moving along with the ship when
  // they are switched on.
  PlaceBesideShip(*characterLevelUp, {0, 1});
  PlaceBesideShip(*plusExpTxt, {0.8f, 0.4f});
}

}  // namespace game
