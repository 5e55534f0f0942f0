// The Chrysalis: has three skills in its shell and three more once it has broken out. It never leaves.
#include "engine/tween/tween.h"
#include "game/battle/captains/cycles.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/field/ship_facts.h"

namespace game::captains {

using namespace engine;

// Its form is kept in stateTwoSkillStartIndex alone: 0 in the shell, 3 afterwards. That number
// picks the idle animation and the range of skills, so both change together.
class CaptainSpecialTransform : public RestlessCaptain {
 public:
  void Enabled() override {
    RestlessCaptain::Enabled();
    stateTwoSkillStartIndex = 0;
    allowAttack = true, attacking = false;
    Health()->halfHpGone.Add(this, &CaptainSpecialTransform::TransformToStateTwo);
  }
  // Does nothing unless idle, unhurried by an earlier wound and still in the shell, so BreakOut
  // runs at most once for each time it is enabled.
  void TransformToStateTwo() {
    if (state == EnemyState::Idle && allowAttack && stateTwoSkillStartIndex == 0) Run(BreakOut());
  }

 private:
  static constexpr int kSkillsOfAForm = 3, kTrack = 2;

  void CountLifeTime() override {}
  void PlayIdle() override {
    skeAnim->Play(stateTwoSkillStartIndex == 0 ? "idle" : "idle-transform", {.loop = true});
  }
  SkillSet Skills() const override {
    // Gives the first entry and the count. With 5 entries the shell has 0 to 2 and the second form
    // 3 and 4; with 3 or fewer the second form has none, and the clamp keeps the count from going
    // below 0.
    return {stateTwoSkillStartIndex, std::clamp(EntryCount() - stateTwoSkillStartIndex, 0, kSkillsOfAForm)};
  }

  Routine Skill(int skill) override {
    Movement()->StopRandomMove();
    // The third skill of either form is the charged one: 2 % 3 and 5 % 3 both give 2.
    Routine shots = skill % kSkillsOfAForm == 2 ? ChargedShots(skill) : Shots(skill);
    co_await std::move(shots);
    co_await Seconds(Entry(skill).delayEnd);
    skeAnim->Fade(kTrack);
    // Lets a waiting BreakOut go on. The loop below then holds this skill open until the
    // transformation is over, so that no new skill starts in the middle of it.
    attacking = false;
    Tween(object).TurnTo(0, 0.25f);
    Movement()->StartRandomMove();
    do {
      co_await NextTick();
    } while (!allowAttack);
  }

  Routine Shots(int skill) {
    const CaptainSkill& entry = Entry(skill);
    for (int shot = 0; shot < entry.timeAction; ++shot) {
      co_await Seconds(entry.delayStart);
      if (entry.rotate) co_await TweenRotateToTarget(ShipPosition(), 0.25f);
      attacking = true;
      const float length = Animate(entry.animationName, {.track = kTrack});
      Shoot(skill);
      co_await Seconds(length);
      skeAnim->QueueFade(kTrack);
    }
  }

  Routine ChargedShots(int skill) {
    const CaptainSkill& entry = Entry(skill);
    if (entry.rotate) co_await TweenRotateToTarget(ShipPosition(), 0.25f);
    allowRotate = true;
    for (int shot = 0; shot < entry.timeAction; ++shot) {
      co_await Seconds(entry.delayStart);
      attacking = true;
      co_await Seconds(Animate(entry.animationName, {.track = kTrack}));
      skeAnim->Play("shoot3-hold", {.track = kTrack});
      co_await Seconds(1);
      skeAnim->Play("shoot3-shoot", {.track = kTrack});
      Shoot(skill);
      skeAnim->QueueFade(kTrack);
    }
    allowRotate = false;
  }

  Routine BreakOut() {
    allowAttack = false;
    // A wound during the shots waits here until Skill has cleared the flag. Only then does the
    // index move, and PlayIdle must come after it to pick the idle of the new form.
    co_await Until([this] { return !attacking; });
    stateTwoSkillStartIndex = kSkillsOfAForm;
    co_await Seconds(Animate("transform", {.track = 1}));
    PlayIdle();
    co_await Seconds(0.5f);
    skeAnim->QueueFade(1);
    skeAnim->QueueFade(kTrack);
    allowAttack = true;
  }

  int stateTwoSkillStartIndex = 0;  // the first entry of its present form
  bool allowAttack = true;          // off from the wound until it has transformed
  bool attacking = false;           // from a skill's first shot to its end
};
DESCRIBE(CaptainSpecialTransform, TransformToStateTwo);

}  // namespace game::captains
