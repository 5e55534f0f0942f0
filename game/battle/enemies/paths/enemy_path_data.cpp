/*
 * Swaps the skeleton shown by the object's own Skeleton component, which must be there. Each
 * setter picks an entry from its list, and Show notes the kind.
 */
#include "engine/skeleton/skeleton.h"
#include "engine/value/log.h"

namespace game {

// Shows an enemy's skeleton on its object, without the enemy: for laying out paths.
class EnemyPathData : public engine::Component {
 public:
  enum class Kind { Basic, Special, BeetleContainer };
  enum class EnemySpecialType { Tanker, Suicide, Laser, Fire_3_Line, Support_Healing };
  Kind enemyType = Kind::Basic;
  EnemySpecialType enemySpecialType = EnemySpecialType::Tanker;  // stored only
  std::vector<engine::SkeletonRef> basicEnemies, specialEnemies, beetleContainerEnemies;

  // Despite its name, the argument is an index into basicEnemies from 0; one outside the list
  // throws.
  void SetBasicEnemy(int skin) { Show(Kind::Basic, basicEnemies.at(skin)); }
  // `specialType` counts from 1.
  void SetSpecialEnemy(int specialType) {
    engine::LogInfo("special enemy " + std::to_string(specialType));
    // Type 1 takes entry 0. Type 0 becomes a huge index, so at() throws.
    Show(Kind::Special, specialEnemies.at(specialType - 1));
  }
  void SetBeetleContainerEnemy(int skinIndex) {
    Show(Kind::BeetleContainer, beetleContainerEnemies.at(0));
    // The skin comes after the skeleton, because its name is looked up in the skeleton now shown.
    Get<engine::Skeleton>()->SetSkin(engine::Name(std::to_string(skinIndex)));
  }

 private:
  void Show(Kind kind, const engine::SkeletonRef& data) {
    enemyType = kind;
    Get<engine::Skeleton>()->SetSkeleton(data);
  }
};
ENUM_NAMES(EnemyPathData::Kind, Basic, Special, BeetleContainer);
ENUM_NAMES(EnemyPathData::EnemySpecialType, Tanker, Suicide, Laser, Fire_3_Line, Support_Healing);
DESCRIBE(EnemyPathData, enemyType, enemySpecialType, basicEnemies, specialEnemies, beetleContainerEnemies,
         SetBasicEnemy, SetSpecialEnemy, SetBeetleContainerEnemy);

}  // namespace game
