/*
 * Lets the box sink, and on the player's touch announces its level-ups and hides it.
 */
#include "game/battle/survivor/run/lucky_train_box.h"

#include "engine/collision/contact.h"
#include "engine/time/clock.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {

DESCRIBE(LuckyTrainBox, speed);

void LuckyTrainBox::Setup(int trains) {
  trainCount = std::clamp(trains, 1, 3);
  // Cleared for a box that is used again, which may have come from a boss before.
  endsBossTurn = false;
}

void LuckyTrainBox::Update() {
  // The step follows the time scale, so a stopped clock holds the box. At full scale it takes
  // about 280 ticks from y = 7 down to 0.
  if (object->Position().y > 0)
    object->SetPosition(object->Position() - engine::Vec3(0, speed * engine::Time().scale.Now()));
}

void LuckyTrainBox::Touched(const engine::Contact& contact) {
  if (contact.object.tag != "Player") return;
  // With the number it grants the level-ups; the same name without one, sent last, tells the
  // screens to redraw. The boss's event goes between them.
  GameEventManager::TriggerIntEvent(EventString::LuckyTrain, trainCount);
  if (endsBossTurn) GameEventManager::TriggerEvent(EventString::BossBoxTaken);
  GameEventManager::TriggerEvent(EventString::LuckyTrain);
  object->SetActive(false);
}

}  // namespace game
