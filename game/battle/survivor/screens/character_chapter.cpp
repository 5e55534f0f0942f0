#include "game/battle/survivor/screens/character_chapter.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {

using namespace engine;

DESCRIBE(CharacterChapter, levelUpParticle, selectedParticle, characterLevelUp, sfxLevelUp);

namespace {
void PlayOnShip(const TemplateRef& effect) {
  if (effect && Ship()) Spawn(*effect, {.parent = &Ship()->Object(), .position = Vec3()});
}
}  // namespace

void CharacterChapter::Created() {
  GameEventManager::StartListening(EventString::LevelUp, this, &CharacterChapter::StartLevelUp);
  GameEventManager::StartListening(EventString::SkillPicked, this, &CharacterChapter::LeveledUp);
  characterLevelUp->object->SetActive(false);
}

void CharacterChapter::StartLevelUp() {
  PlayOnShip(levelUpParticle);
  sfxLevelUp.PlaySound();
  showing.Stop();
  showing = Run(ShowBanner());
}

void CharacterChapter::LeveledUp() { PlayOnShip(selectedParticle); }

Routine CharacterChapter::ShowBanner() {
  SceneObject& banner = *characterLevelUp->object;
  banner.SetActive(true);
  banner.SetScale(0.6f);
  for (int i = 0; i < 66; ++i) {
    if (Ship()) banner.SetWorldPosition(ShipPosition() + Vec3{0, 0.9f + static_cast<float>(i) * 0.006f});
    banner.SetScale(MoveTowards(banner.Scale().x, 1, 0.05f));
    co_await NextTick();
  }
  banner.SetActive(false);
}

}  // namespace game
