// The missile hive as a level brings it: it starts one by a record's parameters, and ends with it.
#include "engine/object/pool.h"
#include "game/battle/traps/hive/missile_hive.h"

namespace game::traps {

// Stands in for a hive in a level's records. SetUp turns the record into fields and spawns the
// chosen hive, StartMove hands it those fields, and the hive's disappearance sets off this trap's
// own Explosion. Fields the record does not fill keep the values they have.
class TrapMissileHiveWrapper : public TrapGeneralBase {
 public:
  using ShootDirection = TrapMissileHive::ShootDirection;
  // Places in the record's paramsInt, with the count last for HasBlock. Changing the order changes
  // the meaning of existing records.
  enum : size_t { INT_VARIANT_INDEX, INT_NUM_LAYER, INT_SHOOT_DIRECTION, INT_IS_AUTO_BREAK, INT_NUM_PARAMS };
  // The same for paramsFloat.
  enum : size_t {
    FLOAT_HIVE_ROTATION_SPEED,
    FLOAT_MISSILE_SPEED_MULTIPLIER,
    FLOAT_AUTO_BREAK_DISTANCE,
    FLOAT_AUTO_BREAK_DELAY,
    FLOAT_NUM_PARAMS
  };
  struct TrapVariant {
    std::string name;
    TemplateRef prefabs;
  };

  std::vector<TrapVariant> trapVariants;
  int selectedVariantIndex = 0, numLayers = 0;
  ShootDirection shootDirection = ShootDirection::MISSILE_TO_PLAYER;
  float hiveMoveSpeed = 1, hiveRotationSpeed = 90, missileMoveSpeedMultiplier = 1;
  bool isAutoBreak = false;
  float autoBreakDistance = 5, autoBreakDelay = 3;

  TrapType Type() const override { return TrapType::MissileHive; }
  void Created() override { HidePlaceholder(); }

  // A record's angle of 0 is straight down. Each of the two arrays is read if it is whole.
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override {
    // Passes false because the hive that StartMove needs is spawned only further down; the start
    // is made at the end.
    TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
    // Dropped before anything can be rejected, so that StartMove finds no hive after a bad record.
    trap = nullptr;
    if (HasBlock(data, INT_NUM_PARAMS, 0)) {
      const int direction = data.paramsInt[INT_SHOOT_DIRECTION];
      // Checked before the cast, which would accept any number; DOWN is the highest value allowed.
      if (direction < 0 || direction > static_cast<int>(ShootDirection::DOWN))
        return Reject(engine::Format("it has no shoot direction {0}", direction));
      selectedVariantIndex = data.paramsInt[INT_VARIANT_INDEX];
      numLayers = data.paramsInt[INT_NUM_LAYER];
      shootDirection = static_cast<ShootDirection>(direction);
      isAutoBreak = data.paramsInt[INT_IS_AUTO_BREAK] > 0;
    }
    if (HasBlock(data, 0, FLOAT_NUM_PARAMS)) {
      // The hive's move speed has no place in the array: it comes from timeMove, and only if the
      // array is whole.
      hiveMoveSpeed = timeMove;
      hiveRotationSpeed = data.paramsFloat[FLOAT_HIVE_ROTATION_SPEED];
      missileMoveSpeedMultiplier = data.paramsFloat[FLOAT_MISSILE_SPEED_MULTIPLIER];
      autoBreakDistance = data.paramsFloat[FLOAT_AUTO_BREAK_DISTANCE];
      autoBreakDelay = data.paramsFloat[FLOAT_AUTO_BREAK_DELAY];
    }
    Place(data);
    // Checked outside the block above, since the index may also be the component's own value. With
    // two variants, 0 and 1 pass and 2 is rejected.
    if (selectedVariantIndex < 0 || selectedVariantIndex >= std::ssize(trapVariants))
      return Reject(engine::Format("it has no hive {0}", selectedVariantIndex));
    TrapData turned = data;
    // Turns the record's zero, straight down, into -90 for the hive; a record's 90 becomes 0. Only
    // the copy is turned, as Place has used the record's own angle.
    turned.angle -= 90;
    trap = engine::Spawn(*trapVariants[selectedVariantIndex].prefabs).Get<TrapMissileHive>();
    trap->SetUp(turned, {this, &TrapMissileHiveWrapper::OnSpawnedTrapDisappeared}, false);
    if (start) StartMove();
  }

  void StartMove() override {
    if (!trap) return;  // its record was rejected
    // Filled by position, so the order must match the parameters the hive declares.
    trap->StartMove({numLayers,
                     hiveMoveSpeed,
                     hiveRotationSpeed,
                     missileMoveSpeedMultiplier,
                     {shootDirection},
                     isAutoBreak,
                     autoBreakDistance,
                     autoBreakDelay});
  }

  // The hive of an earlier life must not end this one.
  void OnSpawnedTrapDisappeared(TrapBase* gone) {
    if (gone == trap.Get()) Explosion();
  }

 private:
  void OnExplosion() override { Leave(); }

  // The hive of the present life; null from the start of SetUp until one is spawned, and after a
  // rejected record.
  Ref<TrapMissileHive> trap;
};
DESCRIBE(TrapMissileHiveWrapper::TrapVariant, name, prefabs);
DESCRIBE(TrapMissileHiveWrapper, trapVariants, selectedVariantIndex, numLayers, shootDirection, hiveMoveSpeed,
         hiveRotationSpeed, missileMoveSpeedMultiplier, isAutoBreak, autoBreakDistance, autoBreakDelay,
         OnSpawnedTrapDisappeared);

}  // namespace game::traps
