// Lets the kills of a stage drop the seasonal event's points, within a battle's and a day's limit.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/enemy_facts.h"
#include "game/core/singletons.h"

namespace game {

class EventPointDropManager : public Singleton<EventPointDropManager> {
 public:
  engine::TemplateRef hlwPointName{"loot/GameplayHlwPoint"}, noelPointName{"loot/GameplayNoelPoint"};
  int eventDropMax = 15, eventPointDropCount = 0;  // in this battle

  void DropHlwPoint();  // only counts; no kill calls it, since no message could report the point
  // The limits are looked at before the draw, so the last drop may pass them. Throws std::out_of_range for
  // EnemyType::None.
  void DropNoelPoint(engine::Vec3 at, EnemyType type);

  void Created() override;

 private:
  bool MayDrop() const;
  void Count(int points);
  void OnKill(IEnemy* enemy, engine::Vec3 at);
};

}  // namespace game
