#include <ranges>

#include "engine/object/world.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/special/older/special_enemy.h"
#include "game/battle/enemies/special/older/split_ring.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"

namespace game {

// Fires its shots while it lives. Killed, it breaks into a circle of children around the ship's height.
// Stats: ..., children, whether they auto-link, one that is not read, whether they roam, their health, their
// laser's seconds on and off.
class SpecialEnemySplit : public SpecialEnemyAttackBase {
 public:
  int fatherBulletNum = 1;  // how many of the shots below it are fired
  TemplateRef child;
  float radiusSplit = 2, gobRotateSpeed = 30;
  int fatherHp = 0;  // stored only, like the next two
  float gobTweenToDesSpeed = 0;
  bool haveLeader = false;

  size_t OwnStats() const override { return 7; }

  void Enabled() override {
    SpecialEnemyAttackBase::Enabled();
    specialEnemy->skeletalAnimation->PlayAnim("move", {.loop = true});
    specialEnemy->overrideDieInvoke = true;
    specialEnemy->overrideOnDieAction.Add(this, [this] { Run(DelayDie()); });
    auto& splits = SpecialEnemySplitController::Instance()->splits;
    myIndex = splits.size();
    splits.emplace_back(this);
  }

  void Disabled() override {
    SpecialEnemyAttackBase::Disabled();
    if (!SpecialEnemySplitController::instanceExists()) return;
    std::erase_if(SpecialEnemySplitController::Instance()->splits,
                  [this](const auto& split) { return split.Get() == this; });
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    haveLeader = false;
    splitNum = std::clamp(WholeFromEnd(stats, 7), 0, 360);
    autoLinkLaser = FromEnd(stats, 6) == 1;
    birth.roams = WholeFromEnd(stats, 4) == 1;
    birth.hp = WholeFromEnd(stats, 3);
    birth.rhythm = {std::trunc(FromEnd(stats, 2)), std::trunc(FromEnd(stats, 1))};
    birth.damage = static_cast<int>(SpecialEnemyHelper::TickDamage(Damage(), 10));
    attackCd = 1;
  }

  Routine Attack() override {
    older::SkeletalAnimation& animation = *specialEnemy->skeletalAnimation;
    animation.PlayAnim("attack-1", {.track = 1, .setEmpty = true});
    co_await engine::Seconds(animation.GetAnimDuration("attack-1") - 1);
    for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>(true) | std::views::take(fatherBulletNum)) {
      shot->SetDamage(Damage());
      shot->Shot();
    }
  }

 private:
  // Those that are killed in one tick split one after the other.
  Routine DelayDie() {
    for (size_t tick = 0; tick <= myIndex; ++tick) co_await engine::EndOfFrame();
    if (splitNum > 0) Split();
    specialEnemy->ChangeState(EnemyState::Die);
  }

  void Split() {
    SceneObject& holder = InstatiateParentGOB();
    SpecialEnemySplitController::Instance()->Init(PutChildsToParentGOB(holder, GetPosForChilds(holder)),
                                                  autoLinkLaser);
  }

  SceneObject& InstatiateParentGOB() const {
    const float y = std::clamp(ShipPosition().y + Rules().Range(-0.5f, 0.5f), -2.f, 2.f);
    SceneObject& holder = engine::MakeObject("SpecialEnemySplitGOB", {.position = Vec3{0, y}});
    holder.Add<SpecialEnemySplitGOBChase>().Init(gobRotateSpeed, radiusSplit, birth.roams);
    return holder;
  }

  // Turns the holder to its last one.
  std::vector<Vec3> GetPosForChilds(SceneObject& holder) const {
    std::vector<Vec3> landings;
    const int first = Rules().Below(360), step = 360 / splitNum;  // whole degrees
    for (int i = 0; i < splitNum; ++i) {
      holder.SetAngle(static_cast<float>(first + i * step));
      landings.push_back(holder.WorldPosition() + holder.Up() * radiusSplit);
    }
    return landings;
  }

  SpecialEnemySplitController::Children PutChildsToParentGOB(SceneObject& holder,
                                                             const std::vector<Vec3>& landings) {
    SpecialEnemySplitController::Children children;
    birth.holder = &holder;
    for (const Vec3 landing : landings) {
      birth.landing = landing;
      children.emplace_back(engine::Clone(*child, {.inWorld = Position()}).Get<SpecialEnemySplitChild>());
      children.back()->Init(birth);
    }
    return children;
  }

  int splitNum = 0;
  bool autoLinkLaser = false;
  SpecialEnemySplitChild::Birth birth;
  size_t myIndex = 0;  // among the split enemies that lived when it came
};
DESCRIBE(SpecialEnemySplit, fatherBulletNum, child, radiusSplit, gobRotateSpeed, fatherHp, gobTweenToDesSpeed,
         haveLeader);

}  // namespace game
