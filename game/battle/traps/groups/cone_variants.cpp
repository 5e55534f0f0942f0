// What the cone spawners write on each trap of their kind.
#include "game/battle/traps/chain/chain_wrapper.h"
#include "game/battle/traps/groups/emitting_spawners.h"
#include "game/battle/traps/hive/missile_hive.h"
#include "game/battle/traps/kinds/crystal_kinds.h"
#include "game/battle/traps/kinds/laser_strike.h"
#include "game/battle/traps/kinds/meteorite.h"
#include "game/battle/traps/kinds/rocket.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

using engine::FloatRange;

// One of `variants` by its weight, wrapped into the `count` that the trap has.
static int DrawVariant(const std::vector<int>& variants, const std::vector<float>& weights, size_t count) {
  // A negative index would turn into a huge size_t, so it counts as the first variant.
  const size_t drawn = std::max(0, RandomUtility::GetWeightedRandomIndex(weights));
  // Two wraps: the drawn index into the list, then the listed number into what the trap has. With
  // variants {4, 7}, a draw of 1 and a count of 5, the result is 7 % 5 = 2. A list with entries
  // needs a count above 0; an empty list gives 0 without dividing.
  return variants.empty() ? 0 : variants[drawn % variants.size()] % static_cast<int>(count);
}

// Crystals that fly straight through and vanish, unless the ship touches them.
class CrystalConeSpawner : public TrapGroupConeSpawner {
 public:
  TemplateRef prefabCrystal;
  Vec2 flyNoiseStrength, flyNoiseFrequency;
  FloatRange flySpeed = 1;
  float flyDistance = 25;
  float difficultyAffectNoiseStrength = 1, speedAffectNoiseFrequency = 1;

 protected:
  // The common last step of the crystal spawners. It ends with a SetUp that starts the crystal, so
  // a subclass has to write its own fields before it calls this.
  TrapBase& Launch(TrapBossCrystal& crystal, const Order& order) const {
    crystal.isUseFlyNoise = true;
    crystal.flyNoiseStrength = flyNoiseStrength * ByDifficulty(difficultyAffectNoiseStrength);
    // Speed raises the frequency of the sway and difficulty its strength, so the two can be tuned
    // apart.
    crystal.flyNoiseSpeed = flyNoiseFrequency * BySpeed(speedAffectNoiseFrequency);
    crystal.flyDistance = flyDistance;
    crystal.actionAfterFly = TrapBossCrystal::ActionAfterFly::VANISH;
    // The speed is drawn anew for each crystal, so those of one cycle can drift apart.
    TrapData record = RecordFor(order, flySpeed.Pick(Rules()) * order.speed);
    record.distanceAttack = flyDistance;
    crystal.SetUp(record, order.onDisappeared, true);
    return crystal;
  }
};
DESCRIBE(CrystalConeSpawner, prefabCrystal, flyNoiseStrength, flyNoiseFrequency, flySpeed, flyDistance,
         difficultyAffectNoiseStrength, speedAffectNoiseFrequency);

class TrapGroupConeSpawnerCrystalBossBulletHell : public CrystalConeSpawner {
 public:
  std::vector<int> variants;
  std::vector<float> variantsRandomWeight;
  float delayExplode = 1, speedAffectDelayExplode = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& crystal = Take<TrapBossCrystalBulletHell>(prefabCrystal, order);
    crystal.object->SetScale(order.size);
    crystal.delayExplode = delayExplode / BySpeed(speedAffectDelayExplode);
    // The number of variants is read from the crystal just taken, so this can't move above Take.
    crystal.selectedVariantIndex = DrawVariant(variants, variantsRandomWeight, crystal.variantConfigs.size());
    // Difficulty and speed are handed on as the metric has them, without a weighting by one of
    // this spawner's own factors.
    crystal.bulletDifficultyScale = metric.difficulty;
    crystal.bulletSpeedScale = metric.speed;
    return Launch(crystal, order);
  }
};
DESCRIBE(TrapGroupConeSpawnerCrystalBossBulletHell, variants, variantsRandomWeight, delayExplode,
         speedAffectDelayExplode);

// Difficulty and speed don't touch the power loss itself; they act on the flight, through Launch.
class TrapGroupConeSpawnerDepowerDrop : public CrystalConeSpawner {
 public:
  int numDecreasePower = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& crystal = Take<TrapCrystalDepower>(prefabCrystal, order);
    crystal.object->SetScale(order.size);
    crystal.numPowerDecrease = numDecreasePower;
    return Launch(crystal, order);
  }
};
DESCRIBE(TrapGroupConeSpawnerDepowerDrop, numDecreasePower);

class TrapGroupConeSpawnerOilPuddle : public CrystalConeSpawner {
 public:
  float puddleExistDuration = 10, puddleSize = 1, explodeDamageScale = 1, delayExplode = 1;
  float speedAffectDelayExplode = 1, difficultyAffectPuddleExistDuration = 1, difficultyAffectPuddleSize = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& crystal = Take<TrapBossCrystalOilPuddle>(prefabCrystal, order);
    crystal.delayExplode = delayExplode * BySpeed(speedAffectDelayExplode);  // a faster one coasts longer
    // How long the puddle lasts and how large it is have separate weights: a factor of 1.5 keeps a
    // puddle of 10 seconds for 15, whatever its size. The damage scale below takes no part in
    // difficulty.
    crystal.puddleExistDuration = puddleExistDuration * ByDifficulty(difficultyAffectPuddleExistDuration);
    crystal.puddleSize = puddleSize * ByDifficulty(difficultyAffectPuddleSize);
    crystal.explodeDamageScale = explodeDamageScale;
    return Launch(crystal, order);
  }
};
DESCRIBE(TrapGroupConeSpawnerOilPuddle, puddleExistDuration, puddleSize, explodeDamageScale, delayExplode,
         speedAffectDelayExplode, difficultyAffectPuddleExistDuration, difficultyAffectPuddleSize);

class TrapGroupConeSpawnerLaserStrike : public TrapGroupConeSpawner {
 public:
  TemplateRef prefabLaserStrike;
  float laserWidth = 1, durationNotify = 1, durationShoot = 1;
  float speedAffectNotifyDuration = 1, speedAffectShootDuration = 1, difficultyAffectWidth = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& laser = Take<TrapLaserStrike>(prefabLaserStrike, order);
    // The order's size goes into the beam's width, where the crystal spawners scale the whole
    // object.
    laser.width = laserWidth * order.size * ByDifficulty(difficultyAffectWidth);
    // The speed counts twice, once by the order and once by this spawner's own factor: a notice of
    // 1 with an order speed of 2 and a factor of 1.25 lasts 0.4. The order's speed must not be 0.
    laser.durationNotify = durationNotify / order.speed / BySpeed(speedAffectNotifyDuration);
    laser.durationShoot = durationShoot / order.speed / BySpeed(speedAffectShootDuration);
    TrapData record = RecordFor(order, order.speed);
    // Like the EMP, the laser gets its angle a quarter turn behind the heading.
    record.angle -= 90;
    laser.SetUp(record, order.onDisappeared, true);
    return laser;
  }
};
DESCRIBE(TrapGroupConeSpawnerLaserStrike, prefabLaserStrike, laserWidth, durationNotify, durationShoot,
         speedAffectNotifyDuration, speedAffectShootDuration, difficultyAffectWidth);

class TrapGroupConeSpawnerMeteorite : public TrapGroupConeSpawner {
 public:
  TemplateRef prefabMeteorite;
  float distanceFly = 25;  // not used: a meteorite flies until it is below the screen
  FloatRange scaleRange = 1, speedRange = 1, healthVariant = 1;
  float healthMultiplyWithSize = 1;
  float dropBoosterRatio = 0;
  DropBoosterType dropBoosterType = DropBoosterType::Random;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& rock = Take<Meteorite>(prefabMeteorite, order);
    // Kept in a variable because the health below depends on the same draw.
    const float size = scaleRange.Pick(Rules()) * order.size;
    const float speed = speedRange.Pick(Rules()) * order.speed;
    // healthMultiplyWithSize blends between no effect of size at 0 and full proportion at 1. A
    // rock of size 3 with a weight of 0.5 has its health doubled, so 100 becomes 200.
    const float health =
        metric.health * healthVariant.Pick(Rules()) * engine::Lerp(1, size, healthMultiplyWithSize);
    rock.object->SetScale(size);
    // Written on the rock directly, since the setup call below has no parameter for damage.
    rock.damage = Rounded(metric.damage);
    // All draws are done by now, so the rock gets final numbers here in place of a TrapData
    // record.
    rock.SetupWithoutRandom(order.position.x, order.position.y, Rounded(health), speed, order.heading,
                            dropBoosterRatio, dropBoosterType, order.onDisappeared);
    return rock;
  }
};
DESCRIBE(TrapGroupConeSpawnerMeteorite, prefabMeteorite, distanceFly, scaleRange, speedRange, healthVariant,
         healthMultiplyWithSize, dropBoosterRatio, dropBoosterType);

// The order's size isn't applied, so the group's size layout leaves rockets as their prefab has
// them.
class TrapGroupConeSpawnerRocket : public TrapGroupConeSpawner {
 public:
  TemplateRef prefabRocket;
  float distanceFly = 25;
  FloatRange speedRange = 1;  // whole flights in a second

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& rocket = Take<RocketTrap>(prefabRocket, order);
    rocket.damage = Rounded(metric.damage);
    // Turns flights per second into seconds per flight: 0.5 with an order speed of 2 gives 1
    // second. Unlike the timeMove of the records above, this one is a time, and the product must
    // not be 0.
    rocket.timeMove = 1 / (speedRange.Pick(Rules()) * order.speed);
    rocket.Setup(order.position.x, order.position.y, distanceFly, order.heading, order.onDisappeared);
    return rocket;
  }
};
DESCRIBE(TrapGroupConeSpawnerRocket, prefabRocket, distanceFly, speedRange);

class TrapGroupConeSpawnerDeadlyChain : public TrapGroupConeSpawner {
 public:
  TemplateRef prefabTrap;
  std::vector<int> randomTrapVariants;
  std::vector<float> randomWeights;
  float baseSpeed = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    auto& chain = Take<TrapDeadlyChainWrapper>(prefabTrap, order);
    // Chosen before SetUp, which starts the chain. The draw is wrapped by the number of variants
    // in the wrapper's own config, so a longer list here can't point past its end.
    chain.selectedVariantIndex =
        DrawVariant(randomTrapVariants, randomWeights, chain.config->trapVariants.size());
    // The heading goes in without the quarter turn that lasers and hives get, which fits a
    // TrapDeadlyChain: it takes the record's angle as its way.
    chain.SetUp(RecordFor(order, baseSpeed * order.speed), order.onDisappeared, true);
    return chain;
  }
};
DESCRIBE(TrapGroupConeSpawnerDeadlyChain, prefabTrap, randomTrapVariants, randomWeights, baseSpeed);

class TrapGroupConeSpawnerMissileHive : public TrapGroupConeSpawner {
 public:
  // A draw settles the prefab and the layer count together, so the two always match.
  struct TrapVariant {
    std::string name;
    TemplateRef prefab;
    int numLayers = 0;
  };

  std::vector<TrapVariant> trapVariants;
  TrapMissileHive::ShootDirection shootDirection = {};
  FloatRange hiveRotationSpeed = 0, missileMoveSpeedMultiplier = 1, healthVariant = 1, speedRange = 1;
  float scale = 0.7f;
  float dropBoosterRatio = 0;
  DropBoosterType dropBoosterType = DropBoosterType::Random;

 private:
  TrapBase& SpawnTrap(const Order& order, float) override {
    // Drawn without weights, unlike the variants of the crystal and chain spawners. It comes first
    // because Take needs the variant's prefab.
    const TrapVariant& variant = Rules().Pick(trapVariants);
    auto& hive = Take<TrapMissileHive>(variant.prefab, order);
    hive.object->SetScale(scale * order.size);
    const int health = Rounded(healthVariant.Pick(Rules()) * metric.health);
    TrapData record = RecordFor(order, speedRange.Pick(Rules()) * order.speed);
    record.angle -= 90;
    // RecordFor fills in a health of 1 and the Super drop, so a trap with its own values has to
    // replace them before SetUp.
    record.health = health;
    record.dropRatio = dropBoosterRatio;
    record.dropType = dropBoosterType;
    // Not started here, because the layers, the rotation and the missile speed have no place in
    // the record and reach the hive through StartMove.
    hive.SetUp(record, order.onDisappeared, false);
    hive.StartMove({.numLayers = variant.numLayers,
                    .speed = record.timeMove,
                    .rotationSpeed = hiveRotationSpeed.Pick(Rules()),
                    .missileSpeedMultiplier = missileMoveSpeedMultiplier.Pick(Rules()),
                    .shootDirections = {shootDirection}});
    return hive;
  }
};
DESCRIBE(TrapGroupConeSpawnerMissileHive::TrapVariant, name, prefab, numLayers);
DESCRIBE(TrapGroupConeSpawnerMissileHive, trapVariants, shootDirection, hiveRotationSpeed,
         missileMoveSpeedMultiplier, healthVariant, scale, speedRange, dropBoosterRatio, dropBoosterType);

}  // namespace game::traps
