// The radar bomb and the radar missile: kinds that are only placed, and stay until they are exploded.
#include "game/battle/traps/trap_base.h"

namespace game::traps {

class RadarTrap : public TrapGeneralBase {
 public:
  enum class State { NONE, FLY, PREPARE, EXPLODE };
  enum : size_t { INT_NUM_PARAMS = 0, FLOAT_NUM_PARAMS = 0 };
  State currentState = State::NONE;

  TrapType Type() const override {
    return TrapType::CrystalOilPuddle;
  }  // level files have no number for them
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override {
    TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
    Place(data);
    if (start) StartMove();
  }
  void StartMove() override { currentState = State::NONE; }

 private:
  void OnExplosion() override { Leave(); }
};

class TrapRadarBomb : public RadarTrap {};
class TrapRadarMissile : public RadarTrap {};
DESCRIBE(TrapRadarBomb);
DESCRIBE(TrapRadarMissile);

}  // namespace game::traps
