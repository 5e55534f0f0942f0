/*
 * Supplies the loops by which captains choose and time their skills. Both Setups run the base's
 * first, read their own number from the record, and let the end of the fly-in start Fight. The
 * resting loop alternates between EnemyState::Attack and Idle, so the base's life time check can
 * act only between skills; the restless one stays Idle and alternates its first skill with random
 * others. Skills are awaited, so the next draw comes after the last one has ended.
 */
#include "game/battle/captains/cycles.h"

#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"

namespace game::captains {

using namespace engine;

namespace {

// `otherwise` is used unclamped, so the caller must pass a value that is already in range.
int FirstStat(const Component& reader, std::string_view what, const Floats& stats, int most, int otherwise) {
  if (!stats.empty()) return WithinRange(reader, what, EnemyExtension::WholeAt(stats, 0), most);
  LogWarning(Format("{0}: the record has no {1}, {2} is used", reader.Describe(), what, otherwise));
  return otherwise;
}

}  // namespace

// --- With rests ---

void RestingCaptain::Setup(std::shared_ptr<const EnemyData> data,
                           engine::Callback<EnemyEntity*> onDisappeared) {
  CaptainBase::Setup(std::move(data), std::move(onDisappeared));
  LoadConfig(enemyData->baseData.extendDatas);
  Movement()->onDoneStartActionExtension.Add(this, &RestingCaptain::TransformToAttack);
}

void RestingCaptain::LoadConfig(const Floats& stats) {
  skillRandomMaxChance = FirstStat(*this, "number of skills", stats, EntryCount(), EntryCount());
}

// Damage is let through before the transformation plays, so the captain can be hurt during it and
// during attackDelay, although it does not fire yet.
Routine RestingCaptain::Fight() {
  co_await Tween(object).TurnTo(0, 0.2f);
  isReadyToRandomMove = habits.roamsByItself;
  if (isReadyToRandomMove) RandomMoveCaptain();
  isBlockDamage = false;
  HoldStill();
  co_await Seconds(Animate("transform", {}));
  PlayIdle();
  co_await Seconds(attackDelay);
  while (true) {
    HoldStill();
    co_await RandomSkill();
    co_await EndAttack();
  }
}

Routine RestingCaptain::RandomSkill() {
  // The state is left alone here, and the rest that Fight awaits next lets time pass before it
  // tries again.
  if (!isCaptainReadyAttack) co_return;
  // A record may give 0 skills; at least the first is then still drawn from, provided it is
  // loaded.
  const std::optional<int> skill = DrawSkill(0, std::max(skillRandomMaxChance, 1));
  if (!skill) co_return;
  BeginAttack();
  PlayIdle();
  co_await Skill(*skill);
}

Routine RestingCaptain::EndAttack() {
  BeginRest();
  if (!habits.roamsByItself) Movement()->StartRandomMove();
  co_await Seconds(Rules().Range(habits.shortestRest, habits.longestRest));
}

void RestingCaptain::HoldStill() {
  if (!habits.roamsByItself) Movement()->StopRandomMove();
}

// `skill` supplies the shot and the looped animation, `hatch` the opening, the closing and the
// final delay. All use track 1, so each step waits for the one before it instead of cutting it
// short.
Routine RestingCaptain::FireFromHatch(int skill, int hatch, float wait, float seconds) {
  co_await Seconds(wait);
  co_await Seconds(Open(hatch));
  Loop(skill);
  Shoot(skill);
  co_await Seconds(seconds);
  co_await Seconds(Close(hatch));
  co_await Seconds(Entry(hatch).delayEnd);
}

Routine RestingCaptain::OpenShootClose(int skill, int level) {
  // The same delay is used twice: once before the opening starts, and once between that start and
  // the shot.
  co_await Seconds(Entry(skill).delayStart);
  Open(skill);
  co_await Seconds(Entry(skill).delayStart);
  Shoot(skill, level);
  skeAnim->Fade(1);
  co_await Seconds(Close(skill));
  co_await Seconds(Entry(skill).delayEnd);
}

// --- Without ---

void RestlessCaptain::Setup(std::shared_ptr<const EnemyData> data,
                            engine::Callback<EnemyEntity*> onDisappeared) {
  CaptainBase::Setup(std::move(data), std::move(onDisappeared));
  // Has to follow the base's Setup, which fills enemyData and resets fireIndex to 0 through
  // ReadFireIndex.
  LoadConfig(enemyData->baseData.extendDatas);
  state = EnemyState::Idle;  // for its whole life, so it may leave in the middle of a skill
  isBlockDamage = allowRotate = false;
  Movement()->onDoneStartActionExtension.Add(this, &RestlessCaptain::TransformToAttack);
}

void RestlessCaptain::LoadConfig(const Floats& stats) {
  fireIndex = FirstStat(*this, "fire level", stats, kHighestFireIndex, 0);
}

void RestlessCaptain::Update() {
  CountLifeTime();
  if (allowRotate && state == EnemyState::Idle) RotateToPlayerUpdate(0.05f);
}

Routine RestlessCaptain::Fight() {
  PlayIdle();
  // Without this wait HasSkills could find nothing loaded yet, and the captain would idle and
  // leave without having fired.
  if (!isCaptainReadyAttack) co_await Until([this] { return isCaptainReadyAttack; });
  drewLast = false;
  while (HasSkills()) co_await RandomSkill();
  // With nothing to fire it idles for its life time, even if it is of a kind that never leaves.
  co_await Seconds(aliveTime);
  ChangeState(EnemyState::FlyOut);
}

bool RestlessCaptain::HasSkills() const {
  const auto [first, count] = Skills();
  for (int skill = first; skill < first + count; ++skill) {
    if (CanUse(skill)) return true;
  }
  return false;
}

// With entries 0 to 2 loaded, the order is 1 or 2, then 0, then 1 or 2 again. If only the first is
// loaded it repeats; if only the others are, each draw is random. With none it returns without
// waiting, so Fight checks HasSkills before each call.
Routine RestlessCaptain::RandomSkill() {
  const auto [first, count] = Skills();
  std::optional<int> skill = DrawSkill(first + 1, first + count);
  if ((drewLast || !skill) && count > 0 && CanUse(first)) skill = first;
  if (!skill) co_return;
  drewLast = *skill != first;
  co_await Skill(*skill);
}

}  // namespace game::captains
