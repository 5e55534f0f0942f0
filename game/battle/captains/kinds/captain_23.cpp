/*
 * Fires the captain's skills and keeps lightning lines between the balls that report to it. Skill
 * maps an entry to a routine, and the inherited fight awaits it. Apart from that,
 * AddBulletLightning and RemoveBulletLightning change the list of balls, and each change discards
 * all lines and ties the remaining balls anew. Leaving and being disabled both empty the list, so
 * no line outlasts its captain.
 */
#include "game/battle/captains/kinds/captain_23.h"

#include "engine/object/game.h"
#include "engine/object/pool.h"
#include "engine/value/format.h"
#include "game/battle/captains/shots/electric.h"

namespace game::captains {

using namespace engine;

DESCRIBE(Captain23, skillIndexRandom, gobLineLightningExp);

Routine Captain23::Skill(int skill) {
  // From 0.9 seconds at fire level 0 to 1.5 at level 2.
  const float firing = static_cast<float>(fireIndex + 3) * 0.3f;
  switch (skill) {
    case 1:
      return Pump(1, 1.5f);
    case 2:
      return FireFromHatch(2, 1, Entry(0).delayStart, firing);
    case 3:
      return Pump(3, 1);
    case 4:
      return FireFromHatch(4, 3, Entry(4).delayStart, firing);
    default:
      return TripleShots();
  }
}

Routine Captain23::TripleShots() {
  co_await Seconds(Entry(0).delayStart);
  for (int count = 0; count < Entry(0).timeAction; ++count) {
    const float length = Open(0);
    // The full length is waited only after the third shot, so one round lasts 0.66 seconds more
    // than the opening animation.
    for (const float wait : std::array{0.33f, 0.33f, length}) {
      Shoot(0);
      co_await Seconds(wait);
    }
  }
  co_await Seconds(Entry(0).delayEnd);
}

// Opens and closes for every shot.
Routine Captain23::Pump(int skill, float speed) {
  co_await Seconds(Entry(skill).delayStart);
  // Each fire level adds a shot: a timeAction of 2 at level 2 gives four. The shot leaves as the
  // opening starts, not when it ends.
  for (int count = 0; count < Entry(skill).timeAction + fireIndex; ++count) {
    const float opens = Open(skill, speed);
    Shoot(skill);
    co_await Seconds(opens);
    co_await Seconds(Close(skill, speed));
  }
  if (skill == 3) skeAnim->Fade(1);
  co_await Seconds(Entry(skill).delayEnd);
}

// --- The net ---

void Captain23::AddBulletLightning(SceneObject& ball) {
  // The net has been dropped by then, and a late ball would build it again.
  if (state == EnemyState::FlyOut) return;
  bulletLightnings.emplace_back(&ball);
  ResMapLighting();
}

void Captain23::RemoveBulletLightning(SceneObject& ball) {
  const bool had =
      std::erase_if(bulletLightnings, [&](const Ref<SceneObject>& one) { return one.Get() == &ball; });
  LogInfo(Format("delete result :{0}, {1} has {2} balls left", had ? "True" : "False", object->Describe(),
                 bulletLightnings.size()));
  ResMapLighting();
}

// Each ball is tied to the one before it, or at even odds to the one before that.
void Captain23::ResMapLighting() {
  // The member is emptied before the old lines are switched off, so the loop never walks a list
  // that is being refilled.
  for (const LifeRef<SceneObject>& line : std::exchange(lineLightnings, {})) {
    if (line) line->SetActive(false);
  }
  if (App().Closing()) return;
  for (size_t k = 1; k < bulletLightnings.size(); ++k) {
    // Ball 1 can only be tied to ball 0. Four balls get three lines, such as 1-0, 2-0 and 3-2, and
    // every ball stays connected, since each is tied to an earlier one.
    const size_t partner = Rules().Below(2) == 1 && k >= 2 ? k - 2 : k - 1;
    SceneObject& line = Spawn(*gobLineLightningExp);
    lineLightnings.emplace_back(&line);
    line.Get<LineElectricCaptain23>()->AddLinePos({bulletLightnings[k], bulletLightnings[partner]});
    line.Get<ISetDamage>()->SetDamage(damage);
  }
}

void Captain23::DropNet() {
  bulletLightnings.clear();
  ResMapLighting();
}

// The net goes as soon as this is called, before the plunge's first wait.
Routine Captain23::FlyOutState() {
  DropNet();
  return RestingCaptain::FlyOutState();
}

void Captain23::Disabled() {
  DropNet();
  RestingCaptain::Disabled();
}

}  // namespace game::captains
