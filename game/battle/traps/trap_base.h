// What all traps share. A trap is a pooled object that comes from a level's record or from a trap group
// (groups/), and is over when its object is switched off: until then it holds up its turn.
//
// A further kind derives TrapGeneralBase, like kinds/emp.cpp:
//
//   void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override {
//     TrapGeneralBase::SetUp(data, onDisabled, false);
//     if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) radius = data.paramsFloat[FLOAT_RADIUS];
//     Place(data);
//     if (start) StartMove();
//   }
#pragma once

#include "engine/particles/effect.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/battle/enemies/spawn/trap_setup.h"
#include "game/battle/field/trap_facts.h"

namespace game::traps {

using engine::Effect;
using engine::LifeRef;
using engine::Ref;
using engine::Routine;
using engine::TemplateRef;

class TrapBase;
using TrapCallback = Callback<TrapBase*>;

class TrapBase : public Component, public IGetDamage, public ITrapSetup, public ITrap {
 public:
  std::optional<TrapData> trapData;  // none for a trap of a group
  int delay = 0;
  int damage = 0;
  float timeMove = 0;                  // a time, a speed or a factor, as the kind of trap has it
  bool isAddToSceneObjectList = true;  // in the main list, which a turn waits for; else in the other one

  // The level's way in: keeps the record and starts the trap.
  void SetUp(const TrapData& data) final;
  int GetDamage() override { return damage; }
  virtual void Coll() {}  // its reaction to being hit or touched

  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void StartFromLevel(const TrapData& data) = 0;
  // For values that it can't play with: logs one line and switches the trap off.
  void Reject(std::string_view why);
  void Leave() { object->SetActive(false); }

  TrapCallback callbackOnDisabled;
};

class TrapGeneralBase : public TrapBase {
 public:
  using TrapBase::SetUp;
  // Here it only copies the record's common values; a subclass also places the trap, and starts it if asked.
  virtual void SetUp(const TrapData& data, TrapCallback onDisabled, bool start);
  virtual void StartMove() = 0;
  virtual TrapType Type() const = 0;
  void Explosion() final;  // once in a life

 protected:
  virtual void OnExplosion() = 0;
  void StartFromLevel(const TrapData& data) final { SetUp(data, {}, true); }
  // Without its whole parameter block a trap keeps the values that it has.
  static bool HasBlock(const TrapData& data, size_t ints, size_t floats) {
    return data.paramsInt.size() >= ints && data.paramsFloat.size() >= floats;
  }
  void Place(const TrapData& data);
  void HidePlaceholder();  // the sprite that a wrapper may have for editing

  bool isAlive = false;
  float recordDelay = 0, dropRatio = 1;
  DropBoosterType dropType = DropBoosterType::Random;
};

}  // namespace game::traps
