// Markers for drafting a level: a trap and an enemy, whose fields are set in their template
// (assets/templates/gallery/level_markers.json). Each shows its record as level files have it, and copies it.
#include "engine/draw/line.h"
#include "engine/ui/label.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/core/util/motion.h"
#include "game/devtools/levels/moved_by_finger.h"

namespace game::devtools {

using namespace engine;

// Turns the fields of a marker into the JSON of a level record. The derived classes build it in
// Record, and the base class writes it to the label each frame and to the clipboard on Copy. Since
// Record starts from the present fields at every call, a copy has the values of that moment. A
// derived class with its own Update has to call the one here too, or its label is no longer
// refreshed.
class LevelMarker : public MovedByFinger {
 public:
  Ref<Label> record;

  void Update() override { record->SetText(Record().Write()); }
  void Copy() { ClipboardExtension::CopyToClipboard(Record().Write()); }

 protected:
  virtual Json Record() const = 0;
};

// Its line shows how far the trap reaches.
class TrapDataBaseTool : public LevelMarker {
 public:
  TrapType trapType = TrapType::Rocket;
  int damage = 0, health = 0;
  float delay = 0, timeMove = 0, angle = 0, distanceAttack = 0, dropRatio = 0;
  DropBoosterType dropType = DropBoosterType::Random;
  std::vector<int> paramsInt;
  Floats paramsFloat;
  std::vector<std::string> paramsString;
  Ref<Line> reach;

  void Update() override {
    LevelMarker::Update();
    const Vec3 from = object->WorldPosition();
    // The line runs against the object's own up, so it turns with the object. At (1, 2) with up at
    // (0, 1) and a distance of 3, it ends at (1, -1). The field angle goes into the record only.
    reach->points = {from, from - object->Up() * distanceAttack};
  }

 private:
  Json Record() const override {
    const Vec3 at = object->WorldPosition();
    // The place comes from the object, so dragging the marker changes the record; z is always
    // written as 0. The values are given by position and must follow the order of TrapData's
    // fields: health and damage could change places here without a compile error.
    return ToJson(TrapData{trapType,
                           {at.x, at.y, 0},
                           angle,
                           health,
                           damage,
                           delay,
                           timeMove,
                           distanceAttack,
                           dropRatio,
                           dropType,
                           paramsInt,
                           paramsFloat,
                           paramsString});
  }
};
DESCRIBE(TrapDataBaseTool, record, trapType, damage, health, delay, timeMove, angle, distanceAttack,
         dropRatio, dropType, paramsInt, paramsFloat, paramsString, reach, Copy);

// Holds the fields of several enemy kinds side by side; enemyType and skinIndex decide which of
// them reach otherDatas. The marker's place isn't part of what it fills in, so dragging it leaves
// the record alone.
class EnemyDataBaseTool : public LevelMarker {
 public:
  EnemyType enemyType = EnemyType::Normal;
  int skinIndex = 0, HP = 0, Damage = 0, element = 0;
  float delaySpawn = 0, dropRatio = 0;
  DropBoosterType dropType = DropBoosterType::Random;
  bool isGolden = false;
  // Bullets that fly from its wreck.
  bool isExpBullet = false;
  int expBulletNumber = 0, expBulletIndex = 0;
  float expBulletSpeed = 0;
  // Of a beetle, which holds others.
  EnemyType enemyHolding = EnemyType::Normal;
  int enemyHoldingSkin = 0, enemyHoldingHP = 0, enemyHoldingDamage = 0, enemyHoldingNumber = 0;
  float enemyHoldingSpeed = 0;
  int otherSkinIndex = 0;
  bool customSortBeetle = false;
  std::vector<Vec3Custom> sortPosBeetle;
  // Of a captain.
  int fireIndex = 0;
  float timelife = 0, attackDelay = 0;
  // By kind.
  Floats otherDatas, extendDatas;

  // What belongs to no enemy of its kind stays as it was.
  void CopyTo(EnemyBaseData& data) const {
    constexpr int kBeetle = 6;
    // A braced list of floats refuses an int variable as narrowing, hence the cast. A bool becomes
    // 0 or 1.
    const auto number = [](auto value) { return static_cast<float>(value); };
    data.spawnDelay = delaySpawn, data.dropRatio = dropRatio, data.dropType = dropType;
    data.hp = HP, data.damage = Damage, data.enemyType = enemyType, data.skinIndex = skinIndex;
    data.isGolden = isGolden, data.element = element;
    data.sortPosBeetle = sortPosBeetle, data.extendDatas = extendDatas;
    // Without the flag the list is empty, even if the numbers are set. With it, a number of 5, an
    // index of 2 and a speed of 1.5 give {5, 2, 1.5}.
    data.expBulletDatas =
        isExpBullet ? Floats{number(expBulletNumber), number(expBulletIndex), expBulletSpeed} : Floats();
    // The values are told apart by position alone. Speed comes before number here, though the
    // fields are declared the other way round.
    if (enemyType == EnemyType::Special && skinIndex == kBeetle)
      data.otherDatas = {number(enemyHolding),       number(enemyHoldingSkin), number(enemyHoldingHP),
                         number(enemyHoldingDamage), enemyHoldingSpeed,        number(enemyHoldingNumber),
                         number(otherSkinIndex),     number(customSortBeetle)};
    if (enemyType == EnemyType::Captain) data.otherDatas = {number(fireIndex), timelife, attackDelay};
  }

 private:
  Json Record() const override {
    // Starts with the raw otherDatas, which CopyTo replaces for a beetle or a captain and leaves
    // as they are for other enemies.
    EnemyBaseData data{.otherDatas = otherDatas};
    CopyTo(data);
    return ToJson(data);
  }
};
DESCRIBE(EnemyDataBaseTool, record, enemyType, skinIndex, HP, Damage, element, delaySpawn, dropRatio,
         dropType, isGolden, isExpBullet, expBulletNumber, expBulletIndex, expBulletSpeed, enemyHolding,
         enemyHoldingSkin, enemyHoldingHP, enemyHoldingDamage, enemyHoldingNumber, enemyHoldingSpeed,
         otherSkinIndex, customSortBeetle, sortPosBeetle, fireIndex, timelife, attackDelay, otherDatas,
         extendDatas, Copy);

}  // namespace game::devtools
