// The two orders in which captains fire their skills. A captain derives from one and writes its
// skills as routines. Track 0 of the skeleton carries the body, the tracks above it the skills.
#pragma once

#include "game/battle/captains/captain_base.h"

namespace game::captains {

// Transforms, then fires random skills with a rest after each; it can leave only in a rest.
// The first of its `extendDatas` says from how many skills it draws.
class RestingCaptain : public CaptainBase, public ICaptain {
 public:
  int skillRandomMaxChance = 5;

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void LoadConfig(const Floats& stats) override;
  Routine RandomSkill();  // none, while nothing is loaded
  Routine EndAttack();    // a rest

 protected:
  struct Habits {
    bool roamsByItself = false;  // all the time; else the mover roams it, in rests only
    float shortestRest = 2, longestRest = 3.5f;
  };
  explicit RestingCaptain(Habits habits) : habits(habits) {}

  Routine Fight() override;
  virtual void BeginAttack() { state = EnemyState::Attack; }  // of a skill that it has drawn
  virtual void BeginRest() { ChangeState(EnemyState::Idle); }

  // These play on track 1, and return the animation's seconds.
  float Open(int entry, float speed = 1) {
    return Animate(Entry(entry).animationName, {.track = 1, .speed = speed});
  }
  float Close(int entry, float speed = 1) {
    return Animate(Entry(entry).animationName, {.track = 1, .speed = speed, .backwards = true});
  }
  float Loop(int entry) { return Animate(Entry(entry).animationName, {.track = 1, .loop = true}); }

  // Skills that several captains have.
  // Opens with the animation of entry `hatch`, fires in a loop for so long, closes, and waits as `hatch`
  // says.
  Routine FireFromHatch(int skill, int hatch, float wait, float seconds);
  // Opens, fires once and closes.
  Routine OpenShootClose(int skill, int level);

 private:
  void HoldStill();

  Habits habits;
};

// Begins as soon as it has flown in and never rests: a random skill, its first one, a random one, and so on.
// The first of its `extendDatas` is its fire level.
class RestlessCaptain : public CaptainBase, public ICaptain {
 public:
  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void LoadConfig(const Floats& stats) override;
  Routine RandomSkill();  // the next one in its order, if it has any

  void Update() override;

 protected:
  struct SkillSet {
    int first = 0, count = 0;  // entries
  };
  Routine Fight() override;
  virtual SkillSet Skills() const = 0;
  virtual void CountLifeTime() { CaptainBase::Update(); }
  int ReadFireIndex(const EnemyBaseData&) const override { return 0; }  // LoadConfig sets it

  bool allowRotate = false;  // it turns after the ship

 private:
  bool HasSkills() const;  // that are loaded

  bool drewLast = false;  // the last skill was drawn at random: its first one follows
};

}  // namespace game::captains
