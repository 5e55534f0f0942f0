// The Spider Queen's two entrances. In the long one her children come first and each leaves a web; when the
// last is gone she screams and jumps in. In the quick one she comes at once.
#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/spider_queen/children.h"
#include "game/battle/miniboss/spider_queen/webs.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Child and web are inactive pieces of her template.
struct SpiderChildAppearConfig {
  float delay = 0;  // after the child before
  Ref<MiniBoss004SpiderChildMoveAround> spiderChild;
  Vec3 childSpawnPosition;
  Rect childMoveAreaRelative;
  Ref<MiniBoss004SpiderWeb> spiderWeb;  // may be none
  Vec3 spiderWebPosition;
};
DESCRIBE(SpiderChildAppearConfig, delay, spiderChild, childSpawnPosition, childMoveAreaRelative, spiderWeb,
         spiderWebPosition);

// The show that both end with.
class SpiderEntrance : public MiniBossActionSequence {
 public:
  float delayBossScream = 1, delayBossAppear = 1;
  Ref<Effect> effectBossScream;
  Vec3 effectBossScreamPosition{0, 1, 0};
  SoundFxToPlay sfxScream, sfxSlam;
  Ref<Effect> effectNotifyJump;  // slides along her way beforehand
  float notifyDuration = 0.5f;
  Vec3 startPositionShowBoss{0, 1, 0}, endPositionShowBoss;
  TessarSkeletalAnimStack animJump;
  float jumpDuration = 1;
  Easing easeJump = Ease::Linear;
  // With the default 0.1 and a jump of 1 second, the slam comes 0.1 seconds in and
  // SecondsAfterSlam gives 0.9.
  float timePercentageCollapse = 0.1f;  // share of the jump before the slam
  Ref<Effect> effectJumpCollapse;
  int shakeOnCollapseJump = 1;
  Ref<SceneObject> centerOfMass;  // pulls the webs

  // The scream effect and the jump warning must be set, since both are dereferenced here; the slam
  // effect may be absent.
  void SetUp(MiniBossStateMachine& boss) override {
    MiniBossActionSequence::SetUp(boss);
    Detach(*effectBossScream->object, *object);
    Detach(*effectNotifyJump->object, *object);
  }

 protected:
  // Ends at the slam, while the jump is still running. Callers have to wait SecondsAfterSlam
  // themselves before the entrance is over.
  Routine ScreamAndSlam() {
    co_await Seconds(delayBossScream);
    PlayIfExisted(effectBossScream.Get(), effectBossScreamPosition);
    sfxScream.PlaySound();
    co_await Seconds(delayBossAppear);

    PlayIfExisted(effectNotifyJump.Get(), startPositionShowBoss);
    // The slide and the wait below share notifyDuration, so the warning reaches the landing place
    // just as she jumps.
    Tween(effectNotifyJump->object).InWorld().MoveTo(endPositionShowBoss, notifyDuration);
    co_await Seconds(notifyDuration);

    effectNotifyJump->Stop();
    PlayAnim(animJump);
    // Act has put the body out of sight, so it must be set at the start for the jump to run from
    // there.
    ShipTransform().SetWorldPosition(startPositionShowBoss);
    jump = Tween(ShipTransform()).InWorld().MoveTo(endPositionShowBoss, jumpDuration).Ease(easeJump);
    co_await Seconds(jumpDuration * timePercentageCollapse);

    PlayIfExisted(effectJumpCollapse.Get());
    sfxSlam.PlaySound();
    DoShakeCamera(shakeOnCollapseJump);
  }
  float SecondsAfterSlam() const { return jumpDuration * (1 - timePercentageCollapse); }

  void ShowWeb(const SpiderChildAppearConfig& config) const {
    if (!config.spiderWeb) return;
    // Placed before it is switched on, so that it does not first show up somewhere else.
    config.spiderWeb->object->SetWorldPosition(config.spiderWebPosition);
    config.spiderWeb->object->SetActive(true);
    config.spiderWeb->effector = centerOfMass;
  }

  void CleanUp() override {
    effectNotifyJump->Stop();
    // Completing the tween takes it to its end, so an entrance cut short during the jump still
    // leaves her at endPositionShowBoss.
    jump.Complete();
  }

 private:
  RunningTween jump;
};
DESCRIBE(SpiderEntrance, delayBossScream, delayBossAppear, effectBossScream, effectBossScreamPosition,
         sfxScream, sfxSlam, effectNotifyJump, notifyDuration, startPositionShowBoss, endPositionShowBoss,
         animJump, jumpDuration, easeJump, timePercentageCollapse, effectJumpCollapse, shakeOnCollapseJump,
         centerOfMass);

class MiniBoss004ActionAppear : public SpiderEntrance {
 public:
  std::vector<SpiderChildAppearConfig> spiderChildAppearConfigs;
  // With the default childHPScale of 0.01, a spiderHP of 200 gives a child 2 hit points.
  float spiderChildDamage = 1, spiderHP = 200;  // what each child takes its share of
  Event<> onAllSpiderChildDead;

  void SetUp(MiniBossStateMachine& boss) override {
    SpiderEntrance::SetUp(boss);
    for (const SpiderChildAppearConfig& config : spiderChildAppearConfigs) {
      Detach(*config.spiderChild->object, *object);
      if (config.spiderWeb) Detach(*config.spiderWeb->object, *object);
    }
  }

  void DestroyWeb() {
    for (const SpiderChildAppearConfig& config : spiderChildAppearConfigs) {
      if (config.spiderWeb) config.spiderWeb->Tear();
    }
  }

 protected:
  Routine Act() override {
    countChildGone = 0;
    PlaceBodyOutOfSight();
    // Each delay runs from the release before it, whatever became of that child: delays of 1 and 2
    // release at 1 and 3 seconds. With no children configured, the wait after the loop passes at
    // once.
    for (const SpiderChildAppearConfig& config : spiderChildAppearConfigs) {
      co_await Seconds(config.delay);
      Release(config);
    }
    co_await Until([this] { return countChildGone >= spiderChildAppearConfigs.size(); });
    onAllSpiderChildDead.Raise();
    co_await ScreamAndSlam();
    co_await Seconds(SecondsAfterSlam());
  }

 private:
  // One that runs away counts like one that dies: else she would never come.
  void Release(const SpiderChildAppearConfig& config) {
    // The callback keeps a reference into spiderChildAppearConfigs, so that vector must not be
    // resized while a child can still report.
    const engine::Callback<> onGone(this, [this, &config] {
      ShowWeb(config);
      ++countChildGone;
    });
    // Set before Spawn, which resets the timers so that a following Update soon picks a
    // destination from this area.
    config.spiderChild->moveAreaRelative = config.childMoveAreaRelative;
    config.spiderChild->object->SetActive(true);
    config.spiderChild->Spawn(config.childSpawnPosition, spiderChildDamage, spiderHP, onGone, onGone);
  }

  size_t countChildGone = 0;
};
DESCRIBE(MiniBoss004ActionAppear, spiderChildAppearConfigs, spiderChildDamage, spiderHP, onAllSpiderChildDead,
         DestroyWeb);

class MiniBoss004ActionAppearQuickAppear : public SpiderEntrance {
 public:
  // Detaching the children and webs is left to that action's SetUp.
  Ref<MiniBoss004ActionAppear> miniBoss004ActionAppear;  // whose children and webs it uses
  Event<> onStart;

 protected:
  Routine Act() override {
    onStart.Raise();
    PlaceBodyOutOfSight();
    co_await ScreamAndSlam();
    for (const SpiderChildAppearConfig& config : miniBoss004ActionAppear->spiderChildAppearConfigs) {
      // Die works on a child that was never spawned, but does nothing for one already dead. The
      // web is therefore shown directly below and does not depend on a callback.
      config.spiderChild->Die();
      ShowWeb(config);
      // One child per tick spreads the blasts out. These ticks come on top of the rest of the
      // jump, which is waited for in full below.
      co_await NextTick();
    }
    co_await Seconds(SecondsAfterSlam());
  }
};
DESCRIBE(MiniBoss004ActionAppearQuickAppear, miniBoss004ActionAppear, onStart);

}  // namespace
}  // namespace game::miniboss
