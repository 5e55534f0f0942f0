// Captain 31, the Aegis: once hurt it may close a shield while it fires, the longer the more it is hurt.
#include "game/battle/captains/cycles.h"
#include "game/battle/enemies/entity/enemy_health.h"

namespace game::captains {

using namespace engine;

class Captain31 : public RestingCaptain, public IGetDamage {
 public:
  Name skillShieldOn{"shield-on"}, skillShieldOnDone{"shield-on-done"};

  Captain31() : RestingCaptain({.roamsByItself = true}) {}
  int GetDamage() override { return damage; }
  void Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) override {
    RestingCaptain::Setup(std::move(data), std::move(onDisappeared));
    skeAnim->Play("move", {.loop = true});
  }

 private:
  void BeginAttack() override {
    RestingCaptain::BeginAttack();
    // A chance of 30 in 100 at each attack. The shield runs beside the skill and may outlast it,
    // so none is started while damage is blocked: the first to end would lift the block for both.
    if (!isBlockDamage && Rules().Below(100) < 30) Run(SkillShield());
  }

  Routine Skill(int skill) override {
    if (skill == 1) return OpenShootClose(1, fireIndex);
    return skill == 2 ? Salvo() : SingleShots();
  }

  Routine SingleShots() {
    for (int count = 0; count < Entry(0).timeAction; ++count) {
      const float length = Open(0);
      co_await Seconds(0.7f);
      Shoot(0);
      co_await Seconds(length);
    }
    co_await Seconds(Entry(0).delayEnd);
  }

  Routine Salvo() {
    Open(2);
    co_await Seconds(Entry(2).delayStart);
    // A timeAction of 3 at fire level 2 gives five shots, spread over 0.5 to 1.5 seconds.
    for (int count = 0; count < Entry(2).timeAction + fireIndex; ++count) {
      Shoot(2);
      co_await Seconds(Rules().Range(0.1f, 0.3f));
    }
    co_await Seconds(Entry(2).delayEnd);
  }

  // Refuses above 80% health. At 80% the upper bound is 0.6, so the shield holds for the minimum
  // of 1 second; at 50% it holds for 1 to 1.5 seconds, and near death for up to almost 3.
  // Departure stops this routine, so it cannot lift the block that FlyOutState sets.
  Routine SkillShield() {
    if (Health()->Ratio() > 0.8f) co_return;
    isBlockDamage = true;
    co_await Seconds(Animate(skillShieldOn, {.track = 2}));
    skeAnim->Play(skillShieldOnDone, {.track = 2});
    co_await Seconds(std::max(1.f, Rules().Range(0.5f, (1 - Health()->Ratio()) * 3)));
    skeAnim->Play(skillShieldOn, {.track = 2, .backwards = true});
    // Damage counts again as soon as the shield starts to open, not when it has opened.
    isBlockDamage = false;
  }
};
DESCRIBE(Captain31, skillShieldOn, skillShieldOnDone);

}  // namespace game::captains
