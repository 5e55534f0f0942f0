// A big boss that fights like a mini-boss, and has parts in every phase that can be shot away. See
// assets/templates/bosses/shared/big_machine.json.
#include "engine/asset/config.h"
#include "game/battle/bosses/framework/boss_parts.h"
#include "game/battle/fight/companions/boss_part_thrower.h"
#include "game/battle/fight/machine/mini_boss_state_machine.h"
#include "game/fx/skeletal_animation_custom.h"

namespace game::bosses {
namespace {

class BigBossPart : public MiniBossPart {};
DESCRIBE(BigBossPart);

class BigBossStateMachine : public MiniBossStateMachine {
 public:
  struct BossPartCollection {
    std::vector<Ref<BigBossPart>> parts;
  };
  std::vector<BossPartCollection> phaseParts;
  ConfigRef<BossInfoSO> infoDataSO;                   // the parts' shares; may be none
  Ref<SceneObject> center;                            // tells on which side a part lies; none: itself
  Ref<SceneObject> shakeContainer;                    // tilts to a destroyed part; none: itself
  TemplateRef prefabFxDestroyPart;                    // for parts without an effect of their own
  std::vector<Ref<SceneObject>> activateOnDestroyed;  // at the end of every phase
  int partDestroyTrackIndex = 5;

  void Created() override {
    MiniBossStateMachine::Created();
    if (!center) center = object;
    if (!shakeContainer) shakeContainer = object;
  }

  void Start() override {
    MiniBossStateMachine::Start();
    if (infoDataSO) SetPartInfo();
  }

  void OnPartDestroyed(MiniBossPart& part) override {
    auto* animation = object->GetBelow<SkeletalAnimationCustom>();
    if (!part.expIdleAnim.Empty() && animation)
      animation->PlayAnimation(part.expIdleAnim, {.track = partDestroyTrackIndex++, .isLoop = false});
    tilting.Stop();
    tilting = Run(Tilt(center->ToLocal(part.object->WorldPosition()).x < 0 ? -20 : 20));
    if (!part.partThrower) part.partThrower = part.object->GetBelow<BossPartThrower>(true);
    if (part.partThrower)
      part.partThrower->ThrowPart({RandomUtility::OnEitherSide(0.5f, 1), Rules().Range(0.5f, 1.f)});
  }

  void Die() override {
    MiniBossStateMachine::Die();
    if (IsDead()) DisablePartColliders();
    for (const Ref<SceneObject>& one : activateOnDestroyed) {
      if (one) one->SetActive(true);
    }
  }

 protected:
  void SetMiniBossPartInfo() override {}  // their shares come when it starts
  // Nothing: a part plays its own animation when it is hit.
  virtual void TakedDamageAnim(BigBossPart&) {}

  virtual void SetPartInfo() {
    for (size_t phase = 0; phase < phaseParts.size(); ++phase) {
      for (int index = 0; const Ref<BigBossPart>& part : phaseParts[phase].parts) {
        part->partIndex = index;
        part->SetInfo(infoDataSO->infos.at(phase).partInfos.at(index++), *this);
        if (!part->prefabFxDestroy) part->prefabFxDestroy = prefabFxDestroyPart;
      }
    }
  }

 private:
  // Else they would still stop shots, and show their bars, where the boss has burst.
  void DisablePartColliders() const {
    for (const BossPartCollection& phase : phaseParts) {
      for (const Ref<BigBossPart>& part : phase.parts) part->Get<Collider>()->SetEnabled(false);
    }
  }

  Routine Tilt(float degrees) {
    co_await Owned(Tween(shakeContainer).PunchAngle(degrees, 0.6f, 5, 1));
    co_await Owned(Tween(shakeContainer).TurnTo(0, 0.3f));
  }

  RunningRoutine tilting;
};
DESCRIBE(BigBossStateMachine::BossPartCollection, parts);
DESCRIBE(BigBossStateMachine, phaseParts, infoDataSO, center, shakeContainer, prefabFxDestroyPart,
         activateOnDestroyed, partDestroyTrackIndex);

}  // namespace
}  // namespace game::bosses
