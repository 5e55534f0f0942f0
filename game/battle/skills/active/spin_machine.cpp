// Spin machine: groups of rotors circle the character from stop to stop, and hurt whatever they touch.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "game/battle/skills/active/level_entries.h"
#include "game/battle/skills/active/zones.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

class SkillSpinPart : public Component {
 public:
  Ref<engine::Sprite> sprite;
  Ref<engine::Trail> trails;
  // Filled in by AddRotor; the part itself knows neither damage nor push.
  engine::Callback<SceneObject*> onHit;

  void Touched(const engine::Contact& contact) override { onHit(&contact.object); }
};
DESCRIBE(SkillSpinPart, sprite, trails);

// OnTriggerSkill launches the rotors, waits and takes them back. Meanwhile LateUpdate places each
// by the clock, and their contacts come in through SkillSpinPart and end in OnHit.
class SkillControlSpinMachine : public SurvivorActiveSkillControlAbstract {
 public:
  // One kind of rotor.
  struct PartDefine {
    TemplateRef prefabPart;
    bool isMoveRound = true;             // else straight from stop to stop
    float directionOffsetAlongPath = 0;  // degrees added to its facing
    // Must be at least 1, as 360 degrees are divided by it.
    int numDivisions = 1;                // stops of a revolution
    Vec3 initScale{1, 1, 1};
  };
  struct PartGroupConfig {
    // An index into partDefines; a number past its end means the last kind.
    int partType = 0;
    std::vector<float> angleOffsets;  // one for each rotor
    float radius = 1;
    float durationCycle = 1, totalDelayAtStop = 0;  // seconds of a revolution in motion, and at rest
    // The multiplier speeds up the whole cycle, rests included: at 2 a cycle of 4 seconds takes 2.
    // selfRotateSpeed is in degrees a second and not affected by it.
    float rotateSpeedMultiplier = 1, selfRotateSpeed = 0;

    int NumParts() const { return static_cast<int>(angleOffsets.size()); }
  };
  struct ConfigPerLevel {
    std::vector<PartGroupConfig> partGroupConfigs;

    int GetTotalNumParts() const {
      int parts = 0;
      for (const PartGroupConfig& group : partGroupConfigs) parts += group.NumParts();
      return parts;
    }
  };

  std::vector<PartDefine> partDefines;
  std::vector<ConfigPerLevel> configPerLevels;  // the level is the index
  Curve sizePerLevel = OverLevel(1, 1.5f), durationPerLevel = OverLevel(3, 5),
        pushForcePerLevel = OverLevel(3, 5);
  float pushDuration = 0.2f;
  int startAffectBulletFromLevel = 7;

  TemplateRef vfxHit, vfxPartDisappear;
  SoundFxToPlay sfxStart, sfxHit;
  engine::Color colorRotor{0, 0, 1}, colorRotorEvolved{1, 0, 1};
  engine::Gradient rotorTrailGradient, rotorTrailGradientEvolved;

  // With the run's buffs.
  float ModifiedSize() const { return Range(At(sizePerLevel)); }
  float ModifiedRadius() const { return Range(1); }  // times each orbit's own
  float ModifiedPushForce() const { return PushForce(At(pushForcePerLevel)); }

  void LateUpdate() override {
    for (const Rotor& rotor : rotors) {
      if (rotor.object) Place(rotor);
    }
  }

 private:
  static constexpr float kLeastPush = 0.001f;

  // kind and group point into partDefines and configPerLevels, so those lists must not change
  // while rotors are in use.
  struct Rotor {
    LifeRef<SceneObject> object;
    const PartDefine* kind;
    const PartGroupConfig* group;
    float angleOffset, radius;
  };

  bool ClearsBullets() const { return Level() >= startAffectBulletFromLevel; }
  const ConfigPerLevel& Config() const { return EntryAt(configPerLevels, Level()); }

  void OnLevelChanged() override {
    size = ModifiedSize(), orbitScale = ModifiedRadius();
    // Enough even if all groups have one kind of rotor.
    for (const PartGroupConfig& group : Config().partGroupConfigs)
      PrePool(EntryAt(partDefines, group.partType).prefabPart, Config().GetTotalNumParts());
  }

  Routine OnTriggerSkill() override {
    damage = Damage();
    pushForce = ModifiedPushForce();
    rotors.clear();
    for (const PartGroupConfig& group : Config().partGroupConfigs) {
      for (const float angleOffset : group.angleOffsets) AddRotor(group, angleOffset);
    }
    sfxStart.PlaySound();
    co_await engine::Seconds(At(durationPerLevel));

    // Noted before the rotors are handed back, while their objects can still be asked. The effects
    // then run on their own, one each tick, and do not hold up the end of the attack.
    std::vector<Vec3> places;
    for (const Rotor& rotor : rotors) places.push_back(rotor.object->WorldPosition());
    ReturnAllInFlight();
    Run(PlayFxDisappear(std::move(places)));
  }

  void AddRotor(const PartGroupConfig& group, float angleOffset) {
    const PartDefine& kind = EntryAt(partDefines, group.partType);
    auto& part = Launch<SkillSpinPart>(kind.prefabPart, Position());
    part.object->SetScale(kind.initScale * size);
    part.sprite->color = ByForm(colorRotor, colorRotorEvolved);
    part.trails->colors = ByForm(rotorTrailGradient, rotorTrailGradientEvolved);
    part.onHit = {this, &SkillControlSpinMachine::OnHit};
    // Every part prefab needs a BulletSweeper. It is set on or off at each launch, because a
    // pooled part may still have the state of an earlier one.
    part.Get<BulletSweeper>()->SetEnabled(ClearsBullets());
    rotors.push_back({part.object, &kind, &group, angleOffset, orbitScale * group.radius});
    // Moves the rotor to its orbit at once; only then is the trail cleared, or a streak from the
    // character to the orbit could show.
    Place(rotors.back());
    part.trails->Clear();
  }

  // By the game's clock, so that a new attack takes up the turning where it would be by now.
  void Place(const Rotor& rotor) const {
    const PartGroupConfig& group = *rotor.group;
    const double now = engine::Time().time, period = group.durationCycle + group.totalDelayAtStop;
    // With 3 seconds of motion, 1 of rest and 4 stops, the period is 4. At a time of 4.5 and a
    // multiplier of 1 the fraction is 0.125, which makes 0.5 stops: step 0, half over.
    const double stops = std::fmod(now * group.rotateSpeedMultiplier / period, 1) * rotor.kind->numDivisions;
    // Motion fills the first part of a step, and the cap at 1 makes the rest. In the example t =
    // 0.5 * 4 / 3 = 0.67, or 60 of the 90 degrees; from 0.75 of the step on the rotor stands
    // still.
    const double step = std::floor(stops), t = std::min(1.0, (stops - step) * period / group.durationCycle);
    const double between = 360.0 / rotor.kind->numDivisions;
    // The straight path is the chord between two stops. Its distance from the centre is
    // cos(between / 2) over the cosine of the angle from its middle: with 4 stops 0.71 halfway,
    // and 1 at either stop.
    const double inwards = rotor.kind->isMoveRound ? 1
                                                   : std::cos(between / 2 * engine::kRadians) /
                                                         std::cos((t - 0.5) * between * engine::kRadians);
    const auto angle = static_cast<float>((step + t) * between + rotor.angleOffset);
    rotor.object->SetPosition(object->WorldPosition() +
                              engine::Direction(angle) * static_cast<float>(rotor.radius * inwards));
    // The remainder is taken as a double, before the cast: a float would lose fractions of a
    // degree as the clock grows.
    rotor.object->SetAngle(angle + rotor.kind->directionOffsetAlongPath +
                           static_cast<float>(std::fmod(group.selfRotateSpeed * now, 360)));
  }

  void OnHit(SceneObject* target) {
    // Push and effect both start from the character's present place. A push of kLeastPush or less
    // counts as none.
    const Blow blow{.damage = damage,
                    .pushAway = pushForce > kLeastPush ? pushForce : 0,
                    .center = Position(),
                    .pushDuration = pushDuration,
                    .clearsBullets = ClearsBullets(),
                    .vfxHit = &vfxHit,
                    .vfxHitUp = target->WorldPosition().XY() - Position()};
    // A blow for which Strike returns false makes no sound.
    if (Strike(*target, blow)) sfxHit.PlaySound();
  }

  Routine PlayFxDisappear(std::vector<Vec3> places) {
    for (const Vec3& place : places) {
      PlayEffect(vfxPartDisappear, place);
      co_await engine::NextTick();
    }
  }

  std::vector<Rotor> rotors;
  float size = 1, orbitScale = 1;   // a wider range counts from the next level on
  float damage = 0, pushForce = 0;  // of the running attack
};
DESCRIBE_AS("SpinPartDefine", SkillControlSpinMachine::PartDefine, prefabPart, isMoveRound,
            directionOffsetAlongPath, numDivisions, initScale);
DESCRIBE_AS("SpinPartGroupConfig", SkillControlSpinMachine::PartGroupConfig, partType, angleOffsets, radius,
            durationCycle, totalDelayAtStop, rotateSpeedMultiplier, selfRotateSpeed);
DESCRIBE_AS("SpinConfigPerLevel", SkillControlSpinMachine::ConfigPerLevel, partGroupConfigs);
DESCRIBE(SkillControlSpinMachine, partDefines, configPerLevels, sizePerLevel, durationPerLevel,
         pushForcePerLevel, pushDuration, startAffectBulletFromLevel, vfxHit, vfxPartDisappear, sfxStart,
         sfxHit, colorRotor, colorRotorEvolved, rotorTrailGradient, rotorTrailGradientEvolved);

}  // namespace game::skills
